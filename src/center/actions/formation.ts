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
/** Maximum number of uploads per ladder and day. */
export const UPLOADS_PER_DAY = 10;

/** Ids that the screens pass to `Formation`. `UnorderedTeam` uses different ids. */
export const BRIDGE_FORMATION_ID = 1;
export const DUELS_FORMATION_ID = 2;
export const NEWCOMERS_FORMATION_ID = 3;
const MODES: Readonly<Record<number, GameMode>> = {
  [BRIDGE_FORMATION_ID]: mode.brokenBridge,
  [DUELS_FORMATION_ID]: mode.pvp,
  [NEWCOMERS_FORMATION_ID]: mode.newPlayerPvp,
};

/**
 * Result of an upload: 1 if accepted, 2 if rejected (the player has already been told), 3 if the ladder can't be
 * reached.
 */
type UploadCallback = (result: number) => void;

/**
 * A team with six fixed places. Changes are saved immediately, but for ladders they are undone if the player closes the
 * screen without uploading the team.
 */
export class Formation {
  private readonly mode: GameMode;

  constructor(
    private readonly gd: GD,
    formationId: number,
  ) {
    this.mode = MODES[formationId];
  }

  /** Whether the team is for a ladder, where it is uploaded so that other players can fight it. */
  get isForLadder(): boolean {
    return this.mode !== mode.brokenBridge;
  }
  /** The uids of the heroes. 0 is the player's own hero, and -1 is an empty place. */
  get members(): readonly number[] {
    return this.gd.teamOf(this.mode)!.followList;
  }
  /** Number of uploads today. */
  get uploads(): number {
    return this.ladder.everyDayUpLoadNum;
  }
  private get ladder(): LadderRecord {
    const { pvpModeDt, newPvpModeDt } = this.gd.netData;
    return this.mode === mode.pvp ? pvpModeDt : newPvpModeDt;
  }

  /** Whether the hero can't fight on the bridge. Heroes don't move there, so they need a gun. */
  isUseless(uid: number): boolean {
    return !this.isForLadder && uid > EMPTY && !this.gd.heroOf(uid).weapon_lr;
  }

  /** Fills the formation if it has no members yet. */
  fillIfEmpty(): void {
    const { followList, loadfollowList } = this.gd.teamOf(this.mode)!;
    if ([...followList, ...loadfollowList].every((uid) => uid === EMPTY)) this.fill();
  }
  /** Fills the empty places with the best heroes. */
  fill(): void {
    for (const uid of this.isForLadder ? this.bestDuelists() : this.bestGunners())
      this.gd.addGameModeList(this.mode, uid);
  }
  private isFit(uid: number): boolean {
    return uid === LEADER_UID || this.gd.heroOf(uid).hp > 0;
  }
  /**
   * The player's own hero, followed by the party and all other heroes. Heroes with guns are listed before those
   * without.
   */
  private bestGunners(): number[] {
    const { gameTool, netData } = this.gd;
    const best = gameTool.getHeroUids().sort((a, b) => this.sortKeyOf(b) - this.sortKeyOf(a));
    const all = [...netData.followFriends, ...best].sort((a, b) => +this.isUseless(a) - +this.isUseless(b));
    return [LEADER_UID, ...all].filter((uid) => this.isFit(uid));
  }
  /**
   * The player's own hero and the five strongest companions. The strongest are first, because the first three places
   * are the front row.
   */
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

  /** Puts the hero in the first empty place, or removes him if he is a member. */
  toggle(uid: number): ActionResult {
    if (this.members.includes(uid)) this.remove(uid);
    else if (this.members.includes(EMPTY)) this.gd.addGameModeList(this.mode, uid);
    else return failure(tipStr.followLimit);
    return { ok: true };
  }
  remove(uid: number): void {
    this.gd.delGameModeList(this.mode, uid);
  }

  /** Called when the player closes the screen. On ladders, undoes changes that haven't been uploaded. */
  finishEditing(): void {
    const team = this.gd.teamOf(this.mode)!;
    if (this.isForLadder) team.followList = [...team.loadfollowList];
    else team.loadfollowList = [...team.followList];
    this.gd.sendNetData();
  }

  /**
   * Uploads the team. If the ladder accepts it, the uploaded team is saved, even if the player has changed the team in
   * the meantime.
   */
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

  /**
   * Sort key of a hero. Larger keys are listed first, in this order: the player's own hero, favourites, other heroes,
   * dead heroes that aren't favourites.
   */
  sortKeyOf(uid: number): number {
    const { gameTool } = this.gd;
    const isDown = gameTool.getHeroState(uid) === state.death && !gameTool.isFavouriteHero(uid);
    return gameTool.getHeroSortKey(uid) / (isDown ? defines.roleSubSortNum[2] : 1);
  }
}
