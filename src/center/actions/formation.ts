import { defines, enums, type GameMode } from '../../configs';
import type { GD } from '../GD';
import type { LadderRecord } from '../record';
import { failure, type ActionResult } from './result';

const { gameMode: mode, roleHeadType: state, tipStr } = enums;

const LEADER_UID = 0;
const EMPTY = -1;
/** Of each ladder, a day. */
export const UPLOADS_PER_DAY = 10;

/** By the number with which a screen asks for them: the bridge, the arena, the newcomers' ladder. */
const MODES: Readonly<Record<number, GameMode>> = { 1: mode.brokenBridge, 2: mode.pvp, 3: mode.newPlayerPvp };

/** What became of an upload: 1 taken, 2 refused, which the player has been told, 3 not reached. */
type UploadCallback = (code: number) => void;

/** Six fixed places. Every change is made in the save at once; what a ladder hasn't taken is undone at the end. */
export class Formation {
  private readonly mode: GameMode;

  constructor(
    private readonly gd: GD,
    window: number,
  ) {
    this.mode = MODES[window];
  }

  /** It is sent to others, who fight against it. */
  get isSent(): boolean {
    return this.mode !== mode.brokenBridge;
  }
  /** A hero's uid, 0 for the player's own, -1 for nobody. */
  get members(): readonly number[] {
    return this.gd.teamOf(this.mode)!.followList;
  }
  /** Of today. */
  get uploads(): number {
    return this.ladder.everyDayUpLoadNum;
  }
  private get ladder(): LadderRecord {
    const { pvpModeDt, newPvpModeDt } = this.gd.netData;
    return this.mode === mode.pvp ? pvpModeDt : newPvpModeDt;
  }

  /** Nobody walks on the bridge: whoever has no gun stands there in vain. */
  isUseless(uid: number): boolean {
    return !this.isSent && uid > EMPTY && !this.gd.heroOf(uid).weapon_lr;
  }

  /** Whoever has never put one together finds his party in it, and the best of the others; at the bridge those with guns first. */
  fillIfNew(): void {
    const { gd } = this;
    const { followList, loadfollowList } = gd.teamOf(this.mode)!;
    if ([...followList, ...loadfollowList].some((uid) => uid !== EMPTY)) return;
    const best = gd.gameTool.getHeroUids().sort((a, b) => this.sortKeyOf(b) - this.sortKeyOf(a));
    const all = [...gd.netData.followFriends, ...best].sort((a, b) => +this.isUseless(a) - +this.isUseless(b));
    for (const uid of [LEADER_UID, ...all]) {
      if (uid === LEADER_UID || gd.heroOf(uid).hp > 0) gd.addGameModeList(this.mode, uid);
    }
  }

  /** Takes the first free place, or leaves his. */
  toggle(uid: number): ActionResult {
    if (this.members.includes(uid)) this.remove(uid);
    else if (this.members.includes(EMPTY)) this.gd.addGameModeList(this.mode, uid);
    else return failure(tipStr.followLimit);
    return { ok: true };
  }
  remove(uid: number): void {
    this.gd.delGameModeList(this.mode, uid);
  }

  /** The player has finished. */
  close(): void {
    const team = this.gd.teamOf(this.mode)!;
    if (this.isSent) team.followList = [...team.loadfollowList];
    else team.loadfollowList = [...team.followList];
    this.gd.sendNetData();
  }

  /** Sends it. What the ladder has taken is the line-up as it was sent, whatever the places hold by then. */
  upload(done: UploadCallback): ActionResult {
    const { gd, ladder, mode: which } = this;
    const { gameTool } = gd;
    if (!this.members.includes(LEADER_UID)) return failure(tipStr.playerNotUp);
    if (ladder.everyDayUpLoadNum >= UPLOADS_PER_DAY) return failure('每日上传次数到达上限！');
    const sent = [...this.members];
    const settle: UploadCallback = (code) => {
      if (code === 1) {
        Object.assign(ladder, { followList: [...sent], loadfollowList: [...sent] });
        ladder.everyDayUpLoadNum++;
        gd.sendNetData();
      }
      done(code);
    };
    if (which === mode.pvp) {
      gameTool.initPvPDate();
      gd.upLoadPvPDt(gameTool.pvpUpLoadInfo, true, settle);
    } else {
      gameTool.initNewPvPDate();
      gd.upLoadNewPvPDt(0, gameTool.newPvpUpLoadInfo, true, settle);
    }
    return { ok: true };
  }

  /** Order of the list: favourites first, the dead last. */
  sortKeyOf(uid: number): number {
    const { gameTool } = this.gd;
    const isDown = gameTool.getHeroState(uid) === state.death && !gameTool.isFavouriteHero(uid);
    return gameTool.getHeroSortKey(uid) / (isDown ? defines.roleSubSortNum[2] : 1);
  }
}
