import { enums, type GameMode } from '../../configs';
import { env } from '../../engine';
import type { GD } from '../GD';
import { newCrystalBoard, type EndlessRecord, type GameModeRecord, type Time } from '../record';
import { succeeded } from './account';
import { BOARD_FIELDS } from './crystals';
import { gear, type GearField } from './gear';
import { handleResponse, type LadderCallback } from './ladders';
import { COUNTED_RECORDS } from './modeTeams';
import type { ProgressEntry, ProgressBoard } from './scoreLadder';
import { hubMixin, withFirstArgument } from './mixin';

const fieldGetter = (at: GearField) =>
  function (this: GD, uid = 0): number {
    return this.heroOf(uid)[at];
  };
const fieldSetter = (at: GearField) =>
  function (this: GD, key: number, uid = 0): void {
    this.wear(at, key, uid);
  };
const cardClaimer = (card: 'normalMonthCard' | 'superMonthCard' | 'eternityCard') =>
  function (this: GD): void {
    this.claimCard(this.netData[card]);
  };

const COUNTS = ['curUseNum', 'maxRecordNum', 'maxRecordNum2', 'maxRecordNum3', 'maxRecordNum4', 'lastTime'] as const;
/** Number of free draws per day for watching videos, by crate. */
const FREE_DRAWS = [2, 1];
/** Number of days for which the newcomers' ladder used to be open, counted from the first sign-in. */
const NEWCOMER_DAYS = 5;

/** Currently unused methods. Some have newer equivalents, and others belong to features that are switched off. */
export const hubLegacy = hubMixin({
  // Gear

  delWeapon: withFirstArgument('weaponBag', gear.delPiece),
  delArmor: withFirstArgument('armorBag', gear.delPiece),
  delOrnament: withFirstArgument('ornamentsBag', gear.delPiece),
  delBelt: withFirstArgument('beltBag', gear.delPiece),
  delHelmet: withFirstArgument('helmetBag', gear.delPiece),
  delSlug: withFirstArgument('slugsBag', gear.delPiece),
  useArmor: fieldSetter('armor'),
  useOrnaments: fieldSetter('ornaments'),
  useBelt: fieldSetter('belt'),
  useHelmet: fieldSetter('helmet'),
  getRoleArmorId: fieldGetter('armor'),
  getRoleOrnamentId: fieldGetter('ornaments'),
  getRoleBeltId: fieldGetter('belt'),
  getRoleHelmetId: fieldGetter('helmet'),

  // Crystals

  /** Clears the crystal grids of the player's own hero, but keeps each board's level and list of crystals. */
  initCrystalEmbt(): void {
    for (const field of BOARD_FIELDS) this.netData.playerInfo[field].embedDt = newCrystalBoard().embedDt;
    this.sendNetData();
  },
  setAutoCrystalNum(n: number): void {
    this.netData.autoComposeCrystalNum = n;
    this.sendNetData();
  },
  addCrystalTicketPoint(n: number): void {
    this.addTopValue(n, enums.topValueType.crystalGachaPoint);
  },

  // Shop and cards

  upNormalMonthCard: cardClaimer('normalMonthCard'),
  upSuperMonthCard: cardClaimer('superMonthCard'),
  upEntrnalCard: cardClaimer('eternityCard'),
  resetShopVideoToBuyGold(time: Time): void {
    this.netData.shopVideoToBuyGold = time;
    this.sendNetData();
  },
  /** Counts a free draw from the crate. */
  setVideoGachaTime(crate: number, time: Time): void {
    const draws = this.netData.videoGachaTimeList[crate];
    if (!draws) return;
    const { num, lastTime } = draws;
    this.setFreeDrawsUsed(crate, this.mgr_tool.isToday(lastTime, time) ? num + 1 : 1, time);
  },
  /** Whether the crate has a free draw left. */
  isFreeVideoGacha(crate: number, time: Time): boolean {
    const draws = this.netData.videoGachaTimeList[crate];
    if (!draws) return false;
    const { num, lastTime } = draws;
    if (this.mgr_tool.isToday(lastTime, time)) return num < (FREE_DRAWS[crate] ?? 0);
    this.setFreeDrawsUsed(crate, 0, time);
    return true;
  },

  // Modes and their rankings

  /** Copies the attempts and best results into the mode's record. The mode's team is kept. */
  setGameMode(mode: GameMode, counts: GameModeRecord | EndlessRecord): void {
    if (mode === enums.gameMode.normal) return;
    const name = COUNTED_RECORDS[mode];
    const record: Partial<EndlessRecord> = name ? this.netData[name] : {};
    for (const field of COUNTS)
      if (field in record && field in counts) record[field] = (counts as EndlessRecord)[field];
    this.sendNetData();
  },
  isInNewPvPSeason(time: number): boolean {
    const isOn = this.mgr_tool.sixDayStartNum(this.netData.firstSignInTime, time) <= NEWCOMER_DAYS;
    env.log('是否处于rank赛季活动中', isOn);
    return isOn;
  },
  /**
   * Scores of the cataclysm can't be sent, so `done` always receives 2 (refused). The service reads the player's best
   * level from the save.
   */
  updateSaveRankDt_cataclysm(_score: number, done: (code: number) => void): void {
    done(2);
  },
  /** Rankings of two modes that no longer send scores. */
  getCurRankListDt_BossTest(
    period: number,
    done: LadderCallback<ProgressBoard<ProgressEntry & { damage: number }>>,
  ): void {
    const body = { openid: this.openId(), start: 1, size: 100, period };
    this.askGameService<ProgressBoard<ProgressEntry & { damage: number }>>(
      '/default/qorvGradeChallenge/reqBossHellRank',
      body,
      (response) => handleResponse(this, response, done),
    );
  },
  getCurRankListDt_cataclysm(done: LadderCallback<ProgressBoard<ProgressEntry & { maxLevel: number }>>): void {
    const body = { openid: this.openId(), start: 1, size: 100 };
    this.askGameService<ProgressBoard<ProgressEntry & { maxLevel: number }>>(
      '/default/qorvGradeChallenge/reqRank2',
      body,
      (response) => handleResponse(this, response, done),
    );
  },

  // Save, account, sign-in

  /** The text of the save in the device's storage. */
  getCache(): string | null {
    return this.getItem(this.cacheName) || null;
  },
  getCacheProcess(): unknown {
    return JSON.parse(this.getItem('qsProcess') ?? 'null');
  },
  /**
   * Replaces the single quotes in text from `getObjStr` with double quotes. The result is valid JSON only if the value
   * contains no strings or lists.
   */
  getStrObj(text: string): string {
    const json = text.replaceAll("'", '"');
    env.log('返回的信息= ', json);
    return json;
  },
  upDateUserInfo_req(done: (accepted: boolean) => void): void {
    if (!this.ad.hasServices) return done(true);
    const { playerHeadId, playerHeadFrameId, curUseRoleTitle } = this.netData;
    const profile = {
      username: this.ad.channel.userInfo?.username,
      avatar_id: playerHeadId,
      avatar_frame_id: playerHeadFrameId,
      title_id: curUseRoleTitle,
    };
    this.askAccountService('/api/updateUserInfo', profile, (response) => done(succeeded(response)));
  },
  /** `done` receives whether the service has a table with this key. */
  vornGetConfigsByKey_req(key: string, done: (known: boolean) => void): void {
    this.askAccountService('/api/getNewConfigs', { key, version: '1' }, (response) => done(succeeded(response)));
  },
  addSignInNum(): void {
    Object.assign(this.netData.signInRecord, { num: 1, lastRecord: this.serverTime });
    this.sendNetData();
  },
});
