import { defines, enums, type GameMode } from '../../configs';
import { callResult } from '../../libs/network/http';
import type { GD } from '../GD';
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

  /**
   * A formation without anybody is filled with the party and the best others; at the bridge those with guns come first.
   */
  fillIfEmpty(): void {
    const { gd } = this;
    const { followList, loadfollowList } = gd.teamOf(this.mode)!;
    if ([...followList, ...loadfollowList].some((uid) => uid !== EMPTY)) return;
    const best = gd.gameTool.getHeroUids().sort((a, b) => this.sortKeyOf(b) - this.sortKeyOf(a));
    const all = [...gd.netData.followFriends, ...best].sort((a, b) => +this.isUseless(a) - +this.isUseless(b));
    for (const uid of [LEADER_UID, ...all]) {
      if (uid === LEADER_UID || gd.heroOf(uid).hp > 0) gd.addGameModeList(this.mode, uid);
    }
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
