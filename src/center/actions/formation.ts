import { defines, enums, type GameMode } from '../../configs';
import { callResult } from '../../libs/network/http';
import { duelStrength } from '../duelStrength';
import type { GD } from '../GD';
import { computeHeroStats, statSourcesOf } from '../heroBuild';
import { UPLOADED_BY } from '../hub/ladders';
import type { LadderRecord } from '../record';
import { failure, type ActionResult } from './result';

const { gameMode: mode, roleHeadType: state, tipStr } = enums;

const LEADER_UID = 0;
const EMPTY = -1;
/** Of each ladder, a day. */
export const UPLOADS_PER_DAY = 10;

/** The numbers with which screens ask for a formation. An `UnorderedTeam` has numbers of its own. */
export const BRIDGE_FORMATION_ID = 1;
export const DUELS_FORMATION_ID = 2;
export const NEWCOMERS_FORMATION_ID = 3;
const MODES: Readonly<Record<number, GameMode>> = {
  [BRIDGE_FORMATION_ID]: mode.brokenBridge,
  [DUELS_FORMATION_ID]: mode.pvp,
  [NEWCOMERS_FORMATION_ID]: mode.newPlayerPvp,
};

/** What became of an upload: 1 taken, 2 refused, which the player has been told, 3 not reached. */
type UploadCallback = (result: number) => void;

/**
 * A team of six fixed places. Changes are saved at once; on a ladder they are undone at the end unless they were
 * uploaded.
 */
export class Formation {
  private readonly mode: GameMode;

  constructor(
    private readonly gd: GD,
    formationId: number,
  ) {
    this.mode = MODES[formationId];
  }

  /** It is uploaded, and other players fight against it. */
  get isForLadder(): boolean {
    return this.mode !== mode.brokenBridge;
  }
  /** A hero's uid, 0 for the player's own, -1 for nobody. */
  get members(): readonly number[] {
    return this.gd.teamOf(this.mode)!.followList;
  }
  /** Uploads of today. */
  get uploads(): number {
    return this.ladder.everyDayUpLoadNum;
  }
  private get ladder(): LadderRecord {
    const { pvpModeDt, newPvpModeDt } = this.gd.netData;
    return this.mode === mode.pvp ? pvpModeDt : newPvpModeDt;
  }

  /** On the bridge nobody moves, so heroes without a gun can't fight. */
  isUseless(uid: number): boolean {
    return !this.isForLadder && uid > EMPTY && !this.gd.heroOf(uid).weapon_lr;
  }

  /** A formation that nobody belongs to yet is filled. The player changes it as he likes. */
  fillIfEmpty(): void {
    const { followList, loadfollowList } = this.gd.teamOf(this.mode)!;
    if ([...followList, ...loadfollowList].every((uid) => uid === EMPTY)) this.fill();
  }
  /** Fills the free places. */
  fill(): void {
    for (const uid of this.isForLadder ? this.bestDuelists() : this.bestGunners())
      this.gd.addGameModeList(this.mode, uid);
  }
  private isFit(uid: number): boolean {
    return uid === LEADER_UID || this.gd.heroOf(uid).hp > 0;
  }
  /** The party and the best others, those with guns first. */
  private bestGunners(): number[] {
    const { gameTool, netData } = this.gd;
    const best = gameTool.getHeroUids().sort((a, b) => this.sortKeyOf(b) - this.sortKeyOf(a));
    const all = [...netData.followFriends, ...best].sort((a, b) => +this.isUseless(a) - +this.isUseless(b));
    return [LEADER_UID, ...all].filter((uid) => this.isFit(uid));
  }
  /** The strongest six as they are now. The first three places are in front: there the strongest belong. */
  private bestDuelists(): number[] {
    const { gd } = this;
    const uids = gd.gameTool.getHeroUids().filter((uid) => this.isFit(uid));
    const strengthOf = (uid: number): number =>
      duelStrength(computeHeroStats(gd, { ...statSourcesOf(gd, uid), fightsAs: 'duel' }));
    const strengths = new Map(uids.map((uid) => [uid, strengthOf(uid)]));
    const strongestFirst = (a: number, b: number): number => strengths.get(b)! - strengths.get(a)!;
    const companions = uids.filter((uid) => uid !== LEADER_UID).sort(strongestFirst);
    return [LEADER_UID, ...companions.slice(0, this.members.length - 1)].sort(strongestFirst);
  }

  /** Puts the hero on the first free place, or takes him out. */
  toggle(uid: number): ActionResult {
    if (this.members.includes(uid)) this.remove(uid);
    else if (this.members.includes(EMPTY)) this.gd.addGameModeList(this.mode, uid);
    else return failure(tipStr.followLimit);
    return { ok: true };
  }
  remove(uid: number): void {
    this.gd.delGameModeList(this.mode, uid);
  }

  /** The player has closed the screen. */
  finishEditing(): void {
    const team = this.gd.teamOf(this.mode)!;
    if (this.isForLadder) team.followList = [...team.loadfollowList];
    else team.loadfollowList = [...team.followList];
    this.gd.sendNetData();
  }

  /** Uploads the team. When the ladder accepts it, the save gets the line-up as it was sent, not later changes. */
  upload(done: UploadCallback): ActionResult {
    const { gd, ladder, mode: which } = this;
    const { gameTool } = gd;
    if (!this.members.includes(LEADER_UID)) return failure(tipStr.playerNotUp);
    if (ladder.everyDayUpLoadNum >= UPLOADS_PER_DAY) return failure('每日上传次数到达上限！');
    const sent = [...this.members];
    const settle: UploadCallback = (result) => {
      if (result === callResult.success) {
        Object.assign(ladder, { followList: [...sent], loadfollowList: [...sent] });
        ladder.everyDayUpLoadNum++;
        gd.sendNetData();
      }
      done(result);
    };
    if (which === mode.pvp) {
      gameTool.initPvPDate();
      gd.upLoadPvPDt(gameTool.pvpUpLoadInfo, true, settle);
    } else {
      gameTool.initNewPvPDate();
      gd.upLoadNewPvPDt(UPLOADED_BY.player, gameTool.newPvpUpLoadInfo, true, settle);
    }
    return { ok: true };
  }

  /** Larger comes first in the list: the player's own hero, favourites, all others; of these the dead last. */
  sortKeyOf(uid: number): number {
    const { gameTool } = this.gd;
    const isDown = gameTool.getHeroState(uid) === state.death && !gameTool.isFavouriteHero(uid);
    return gameTool.getHeroSortKey(uid) / (isDown ? defines.roleSubSortNum[2] : 1);
  }
}
