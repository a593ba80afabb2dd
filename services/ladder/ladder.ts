import { seasonAt, seasonStart, type EventPeriod } from '../calendar';
import type { Db } from '../database';
import { ApiError } from '../routes';
import { Group, leave, newGroup, ladderErrors, type GroupRecord, type LogEntry, type Rules } from './group';
import type { PublicProfile } from './bots';
import { strengthOf } from './strength';

/** Identifies a group. `number` is its number within the grade. */
interface GroupKey {
  ladder: string;
  season: number;
  grade: number;
  number: number;
}
const BY_GROUP_KEY = 'ladder = ? AND season = ? AND grade = ? AND number = ?';

/** A player on a ladder, with his team and his group. His rank is stored in the group. */
interface Duelist extends GroupKey {
  player: number;
  face: PublicProfile;
  /**
   * The team as the player's game sent it, and the team that he had at the end of the last round. His ghost uses the
   * second one.
   */
  data: string;
  past: string;
  uploads: number;
  uploadDay: number;
}

export interface Entry extends PublicProfile {
  rank: number;
  userId: number;
  /** The team as JSON. */
  data: string;
}

export interface LadderView {
  season: EventPeriod;
  /** The current round, starting at 1. After the season, it is the number of rounds plus 1. */
  round: number;
  grade: number;
  rank: number;
  lastRank: number;
  /** The factor by which the player fights better than a bot whose team is equally strong. */
  edge: number;
  /** The player's own team as JSON. */
  data: string;
  entries: Entry[];
}

const UPLOADS_PER_DAY = 10;
const DAY = 86_400_000;
/** Players only join a group if no member is stronger or weaker than them by more than this factor. */
const LIKE_FACTOR = 1.3;
/** Players who end a season at this rank or better play the next one a grade higher. */
const PROMOTED_RANKS = 10;

function recordAt(db: Db, { ladder, season, grade, number }: GroupKey): GroupRecord | null {
  const found = db.one<{ record: string }>(
    `SELECT record FROM groups WHERE ${BY_GROUP_KEY}`,
    ...[ladder, season, grade, number],
  );
  return found ? (JSON.parse(found.record) as GroupRecord) : null;
}

/** Removes a player from his groups on both ladders of duels. His other data is deleted together with his account. */
export function leaveLadders(db: Db, id: number): void {
  for (const at of db.all<GroupKey>('SELECT ladder, season, grade, number FROM duelists WHERE player = ?', id)) {
    const record = recordAt(db, at);
    if (!record) continue;
    leave(record, id);
    const { ladder, season, grade, number } = at;
    db.run(`UPDATE groups SET record = ? WHERE ${BY_GROUP_KEY}`, JSON.stringify(record), ladder, season, grade, number);
  }
}

/** One ladder with all its groups, for the duration of one request. */
export class DuelLadder {
  constructor(
    private readonly db: Db,
    private readonly now: number,
    private readonly ladder: string,
    private readonly rules: Rules,
  ) {}

  private get season(): EventPeriod {
    return seasonAt(this.now);
  }
  /**
   * Returns the season in which the player takes part. On ladders with only one season per player, that season may have
   * ended long ago.
   */
  private seasonOf({ season: number }: Duelist): EventPeriod {
    return { ...this.season, number, start: seasonStart(number) };
  }
  private roundOf({ start }: EventPeriod): number {
    const { rounds, roundDays } = this.rules;
    return Math.min(Math.floor((this.now - start) / (roundDays * DAY)), rounds) + 1;
  }
  /** Throws if the season's last round is over. */
  private requireActiveSeason(season = this.season): void {
    if (this.roundOf(season) > this.rules.rounds) throw new ApiError(ladderErrors.seasonOver, '');
  }

  private find(id: number): Duelist | null {
    const found = this.db.one<Omit<Duelist, 'face'> & { face: string }>(
      'SELECT * FROM duelists WHERE player = ? AND ladder = ?',
      ...[id, this.ladder],
    );
    return found ? { ...found, face: JSON.parse(found.face) as PublicProfile } : null;
  }
  private save({ past: _, face, ...duelist }: Duelist): void {
    return this.db.put('duelists', { ...duelist, face: JSON.stringify(face) });
  }

  private group({ season, grade, number }: Omit<GroupKey, 'ladder'>): LoadedGroup {
    const key = { ladder: this.ladder, season, grade, number };
    const start = seasonStart(season);
    const record = recordAt(this.db, key) ?? newGroup(this.rules, grade, start);
    const group = new Group(record, this.rules, grade, start, this.now);
    const saveGroup = (): void =>
      this.db.put('groups', { ...key, isFull: Number(group.isFull), record: JSON.stringify(record) });
    if (group.hasJustClosedRound) {
      // A ghost shows its owner as he was in the last round, so the owner's team of that time must be kept.
      const owners = JSON.stringify(group.createGhosts());
      this.db.run(
        'UPDATE duelists SET past = data WHERE ladder = ? AND player IN (SELECT value FROM json_each(?))',
        ...[this.ladder, owners],
      );
      saveGroup();
    }
    return { group, saveGroup };
  }

  /**
   * Moves a player with his team into the current season. If his rank in the last season was good enough, he plays one
   * grade higher.
   */
  private joinSeason(duelist: Duelist): void {
    const { number } = this.season;
    if (duelist.season === number || (duelist.season && this.rules.isOneSeasonOnly)) return;
    let { grade } = duelist;
    if (duelist.season) {
      const rank = this.group(duelist).group.rankOf(duelist.player);
      if (rank && rank <= PROMOTED_RANKS) grade = Math.min(grade + 1, this.rules.grades - 1);
    }
    Object.assign(duelist, { season: number, grade, number: this.freeGroup(number, grade, strengthOf(duelist.data)) });
    this.joinGroup(duelist);
  }

  /**
   * Returns the number of a group with free places and players of similar strength. If there is none, returns the
   * number for a new group.
   */
  private freeGroup(season: number, grade: number, strength: number): number {
    const found = this.db.one<{ number: number }>(
      `SELECT coalesce(
         min(number) FILTER (WHERE NOT isFull AND NOT EXISTS (
           SELECT 1 FROM json_each(record, '$.members') WHERE value ->> 'strength' NOT BETWEEN ? AND ?
         )),
         max(number) + 1, 1
       ) AS number FROM groups WHERE ladder = ? AND season = ? AND grade = ?`,
      ...[strength / LIKE_FACTOR, strength * LIKE_FACTOR, this.ladder, season, grade],
    );
    return found!.number;
  }

  private joinGroup(duelist: Duelist): void {
    const { group, saveGroup } = this.group(duelist);
    group.join(duelist.player, duelist.face, duelist.data);
    saveGroup();
    this.save(duelist);
  }

  /** Returns a player's group. If necessary, first moves him into the current season. Throws if he has no team. */
  private currentGroup(id: number): LoadedGroup & { duelist: Duelist } {
    const duelist = this.find(id);
    if (!duelist) throw new ApiError(ladderErrors.noTeam, '');
    this.joinSeason(duelist);
    return { duelist, ...this.group(duelist) };
  }

  /** Returns a player's group. Throws if the player has no team or his season is over. */
  private requireActiveGroup(id: number): ReturnType<DuelLadder['currentGroup']> {
    const found = this.currentGroup(id);
    this.requireActiveSeason(this.seasonOf(found.duelist));
    return found;
  }

  enterSeason(id: number): void {
    const duelist = this.find(id);
    if (duelist) this.joinSeason(duelist);
  }

  /**
   * Stores a team that a player's game has uploaded. If `isFree` is true, the upload was automatic and doesn't count
   * towards the daily limit.
   */
  upload(player: number, profile: PublicProfile, data: string, today: number, isFree = false): void {
    this.requireActiveSeason();
    const existing = this.find(player);
    // On ladders with only one season per player, nobody should begin on the last day. New players wait for the next
    // season.
    const { start, days } = this.season;
    if (!existing && this.rules.isOneSeasonOnly && this.now >= start + (days - 1) * DAY)
      throw new ApiError(ladderErrors.seasonOver, '');
    const newDuelist = { past: '', uploads: 0, uploadDay: today, season: 0, grade: 0, number: 0 };
    const duelist = { ladder: this.ladder, player, ...(existing ?? newDuelist), face: profile, data };
    if (duelist.uploadDay !== today) Object.assign(duelist, { uploads: 0, uploadDay: today });
    if (!isFree && duelist.uploads++ >= UPLOADS_PER_DAY) throw new ApiError(ladderErrors.tooManyUploads, '');
    this.joinSeason(duelist);
    this.requireActiveSeason(this.seasonOf(duelist));
    this.joinGroup(duelist);
  }

  view(id: number, limit: number): LadderView {
    const { duelist, group } = this.currentGroup(id);
    const season = this.seasonOf(duelist);
    const seats = group.seats.slice(0, limit);
    const owners = seats.map((one) => group.ghost(one)?.owner ?? one);
    const teams = this.db.all<Pick<Duelist, 'player' | 'data' | 'past'>>(
      'SELECT player, data, past FROM duelists WHERE ladder = ? AND player IN (SELECT value FROM json_each(?))',
      ...[this.ladder, JSON.stringify(owners)],
    );
    const entry = (userId: number, i: number): Entry => {
      const at = { rank: i + 1, userId };
      const ghost = group.ghost(userId);
      const own = teams.find(({ player }) => player === owners[i]);
      if (own) return { ...at, ...(ghost ?? group.member(userId)).face, data: ghost ? own.past : own.data };
      if (!userId || ghost || group.member(userId)) return { ...NOBODY, ...at, userId: 0 };
      const { profile, data } = group.bot(userId, id);
      return { ...at, ...profile, data };
    };
    return {
      season,
      round: this.roundOf(season),
      grade: duelist.grade,
      rank: group.rankOf(id),
      lastRank: group.member(id).lastRank,
      edge: group.edgeOf(id),
      data: duelist.data,
      entries: seats.map(entry),
    };
  }

  begin(id: number, target: number, rank: number): number {
    const { group, saveGroup } = this.requireActiveGroup(id);
    const fight = group.begin(id, target, rank);
    saveGroup();
    return fight;
  }
  end(id: number, fight: number | null, isWon: boolean): void {
    const { group, saveGroup } = this.requireActiveGroup(id);
    group.end(id, fight, isWon);
    saveGroup();
  }
  sweep(id: number, target: number, rank: number, sweepId: number): void {
    const { group, saveGroup } = this.requireActiveGroup(id);
    group.sweep(id, target, rank, sweepId);
    saveGroup();
  }

  log(id: number): LogEntry[] {
    return this.requireActiveGroup(id).group.logOf(id);
  }
}

interface LoadedGroup {
  group: Group;
  saveGroup: () => void;
}

const NOBODY: Omit<Entry, 'rank' | 'userId'> = {
  nickname: '',
  headicon: 1,
  avatar_frame: 1,
  role_title: 0,
  role_skin_id: 0,
  data: '',
};
