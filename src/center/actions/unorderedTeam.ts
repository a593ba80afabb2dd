import { defines, enums, modeGroups, type GameMode } from '../../configs';
import type { GD } from '../GD';
import { PARTY_SIZE } from '../gameTool/heroRules';
import { failure, type ActionResult } from './result';

const { gameMode: mode, roleHeadType: state, team, tipStr } = enums;

/** One of the teams that a player puts together. */
interface TeamKind {
  title: string;
  /** Confirming it starts the run. */
  startsRun?: boolean;
  /** Modes that share this team; the record of the first one is read. Without modes and a line it is the party. */
  modes?: readonly GameMode[];
  /** Or a defence line of the camp: 1 north, 2 east. */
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

/** Companions in a side mode's own team, and on a line of the camp. */
const TEAM_SIZE = 5;
const LINE_SIZE = 6;

/**
 * A team without fixed places: for the streets, most side modes and the camp's lines. Every change is saved at once. A
 * team of six fixed places is a `Formation`.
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
  /** The party of the main line. */
  get isMainLineTeam(): boolean {
    return !this.kind.modes && !this.kind.line;
  }
  /** The player's own hero goes along everywhere but to the camp's lines. */
  get hasLeader(): boolean {
    return !this.kind.line;
  }
  /** Companions who work, guard the camp or are in the party can't join. Side modes allow them. */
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
   * A mode without a team begins with the party, so that nobody starts alone by mistake. It is saved without a
   * confirmation.
   */
  fillIfEmpty(): void {
    const { modes } = this.kind;
    if (!modes || this.gd.teamOf(modes[0])!.loadfollowList.length) return;
    if (!this.members.length) for (const uid of this.gd.netData.followFriends) this.add(uid);
    this.rememberMembers();
  }

  /** Why that hero can't join; undefined when he can, or is a member. */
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

  /** Adds the hero to the team, or removes him. */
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

  /** Saves the team, so that members who go down rejoin it once they are healed. */
  rememberMembers(): void {
    const { line, modes } = this.kind;
    if (modes) for (const one of modes) this.gd.setGameModeLoadfollowList(one, [...this.members]);
    else if (!line) this.gd.setLoadfollowFriends([...this.members]);
  }

  /**
   * Larger comes first in the list: the player's own hero, favourites, members, free heroes, busy ones, the dead. In side
   * modes nobody is busy, and members stay among the others.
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
