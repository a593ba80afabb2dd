import { defines, enums, modeGroups, type GameMode } from '../../configs';
import type { GD } from '../GD';
import { PARTY_SIZE } from '../gameTool/heroRules';
import { failure, type ActionResult } from './result';

const { gameMode: mode, roleHeadType: state, team, tipStr } = enums;

/** One of the teams that the player can edit. */
interface TeamKind {
  title: string;
  /** Whether confirming the team starts the run. */
  startsRun?: boolean;
  /**
   * Game modes that share this team. The save contains a copy of the team for each mode, and `members` reads the first
   * copy. The team with neither `modes` nor `line` is the party.
   */
  modes?: readonly GameMode[];
  /** The defence line that this team guards: 1 north, 2 east. */
  line?: 1 | 2;
}

const KINDS: Readonly<Record<number, TeamKind>> = {
  [team.party]: { title: '探索阵容' },
  [team.northLine]: { title: '北部防线', line: 1 },
  [team.eastLine]: { title: '东部防线', line: 2 },
  [team.challenge]: { title: '挑战阵容', startsRun: true, modes: [...modeGroups.challenges, ...modeGroups.endless] },
  [team.rank]: { title: '挑战阵容', startsRun: true, modes: [mode.rank] },
  [team.cataclysm]: { title: '探索阵容', modes: [mode.cataclysm] },
  [team.bossTest]: { title: '试炼阵容', startsRun: true, modes: [mode.bossTest] },
  [team.newYearBossTest]: { title: '挑战阵容', startsRun: true, modes: [mode.newYearBossTest] },
};

/** Maximum number of companions in a side mode's own team. `LINE_SIZE` is the maximum for a defence line. */
const TEAM_SIZE = 5;
const LINE_SIZE = 6;

/**
 * A team without fixed places, for the streets, most side modes and the camp's defence lines. Every change is saved
 * immediately. For teams with six fixed places, see `Formation`.
 */
export class UnorderedTeam {
  private readonly kind: TeamKind;

  constructor(
    private readonly gd: GD,
    teamId: number,
  ) {
    this.kind = KINDS[teamId];
  }

  get title(): string {
    return this.kind.title;
  }
  get startsRun(): boolean {
    return !!this.kind.startsRun;
  }
  /** Whether this is the party, not a team for a side mode or a defence line. */
  get isMainLineTeam(): boolean {
    return !this.kind.modes && !this.kind.line;
  }
  /** The player's own hero is in every team except the camp's defence lines. */
  get hasLeader(): boolean {
    return !this.kind.line;
  }
  /** Whether companions who work, guard the camp or belong to the party are excluded. Side modes allow them. */
  get needsFreeHeroes(): boolean {
    return !this.kind.modes;
  }
  get limit(): number {
    return this.kind.line ? LINE_SIZE : this.kind.modes ? TEAM_SIZE : PARTY_SIZE;
  }

  get members(): readonly number[] {
    const { line, modes } = this.kind;
    const { followFriends, northLines, eastLines } = this.gd.netData;
    if (modes) return this.gd.teamOf(modes[0])!.followList;
    return line ? [northLines, eastLines][line - 1] : followFriends;
  }

  /**
   * Fills an empty team of a side mode with the party, so that the player doesn't start alone by mistake. The team is
   * saved without confirmation.
   */
  fillIfEmpty(): void {
    const { modes } = this.kind;
    if (!modes || this.gd.teamOf(modes[0])!.loadfollowList.length) return;
    if (!this.members.length) for (const uid of this.gd.netData.followFriends) this.add(uid);
    this.rememberMembers();
  }

  /** The reason why a hero can't join, or undefined if he can join or is already a member. */
  private refusal(uid: number): string | undefined {
    const { members, limit } = this;
    if (members.includes(uid)) return undefined;
    if (this.needsFreeHeroes) {
      const heroState = this.gd.gameTool.getHeroState(uid);
      if (heroState === state.work) return tipStr.workOver;
      if (heroState === state.follow) return tipStr.followOver;
      if (heroState === state.defense) return tipStr.defenseOver;
    }
    if (members.length < limit) return undefined;
    return this.kind.line ? tipStr.defenseLimit : tipStr.followLimit;
  }

  /** Adds the hero to the team or removes him. */
  toggle(uid: number): ActionResult {
    const why = this.refusal(uid);
    if (why) return failure(why);
    if (this.members.includes(uid)) this.remove(uid);
    else this.add(uid);
    return { ok: true };
  }

  private add(uid: number): void {
    const { line, modes } = this.kind;
    if (line) this.gd.addLineFriends(line, uid);
    else if (modes) for (const one of modes) this.gd.addGameModeList(one, uid);
    else this.gd.addFollowFriend(uid);
  }

  remove(uid: number): void {
    const { line, modes } = this.kind;
    if (line) this.gd.delLineFriends(uid);
    else if (modes) for (const one of modes) this.gd.delGameModeList(one, uid);
    else this.gd.delFollowFriend(uid);
  }

  /** Saves the team, so that members who are defeated rejoin it after they are healed. */
  rememberMembers(): void {
    const { line, modes } = this.kind;
    if (modes) for (const one of modes) this.gd.setGameModeLoadfollowList(one, [...this.members]);
    else if (!line) this.gd.setLoadfollowFriends([...this.members]);
  }

  /**
   * Sort key of a hero. Larger keys are listed first, in this order: the player's own hero, favourites, members, free
   * heroes, busy heroes, dead heroes. In side modes, no hero counts as busy, and members aren't moved to the top.
   */
  sortKeyOf(uid: number): number {
    const { gameTool } = this.gd;
    const sortKey = gameTool.getHeroSortKey(uid);
    const [, , , member] = defines.roleSortNum;
    const [busy, working, dead] = defines.roleSubSortNum;
    if (gameTool.isFavouriteHero(uid)) return sortKey;
    const heroState = gameTool.getHeroState(uid);
    if (heroState === state.death) return sortKey / dead;
    if (!this.needsFreeHeroes) return sortKey;
    if (heroState === state.work) return sortKey / working;
    if (this.isMainLineTeam ? heroState === state.follow : this.members.includes(uid)) return sortKey + member;
    return heroState === state.normal ? sortKey : sortKey / busy;
  }
}
