import { seededRandom, type SeededRandom } from '../../content/world/random';
import { ApiError } from '../routes';
import { profileOf, BOT_COUNT, botTeam, dayOfStrength, usualEdgeAt, usualStrengthOn, type PublicProfile } from './bots';
import { oddsOf, strengthOf } from './strength';

const HOUR = 3_600_000;
/** Offset of the time zone in which the players' days begin at midnight. */
const ZONE = 8 * HOUR;
export const dayAt = (time: number): number => Math.floor((time + ZONE) / (24 * HOUR));

export const ladderErrors = {
  self: 25,
  seasonNotOpen: 1510,
  seasonOver: 1511,
  tooManyUploads: 1610,
  noTriesLeft: 1611,
  unknownFight: 1612,
  busy: 1613,
  noTeam: 1614,
  /** The challenged player has a lower rank than the challenger, or the swept player has a higher one. */
  below: 1615,
  above: 1616,
  /** The opponent no longer has the rank that the request contains, or his rank is too high for a challenge. */
  moved: 1617,
} as const;
const ladderError = (code: number): ApiError => new ApiError(code, '');

/** An entry in a player's log of fights. */
export interface LogEntry {
  userId: number;
  rank: number;
  target: number;
  targetRank: number;
  nickname: string;
  headIcon: number;
  avatarFrame: number;
  winner: number;
  time: number;
}

interface Fight {
  id: number;
  target: number;
  targetRank: number;
  time: number;
}

interface Member {
  face: PublicProfile;
  strength: number;
  /** Strength of the player's previous team. Other players may still see that team or fight against it. */
  strengthBefore?: number;
  tries: number;
  tryDay: number;
  fight: Fight | null;
  /** Id of the last sweep that was counted. */
  swept?: number;
  log: LogEntry[];
  /** Rank at the end of the last round. 0 if the player had not joined yet. */
  lastRank: number;
  /**
   * Base strength of the player's bots. `BOT_SHARES` are fractions of it. Undefined if the player's season began before
   * this field was introduced.
   */
  level?: number;
  /**
   * Learned from the player's duels: how much better he fights than players usually do with his strength, as a factor.
   * Undefined before his first duel.
   */
  form?: number;
}

/**
 * A copy of a player as he was at the end of a round. In the next rounds, other players and the player himself can
 * fight against it.
 */
interface Ghost {
  owner: number;
  /** The player's public profile, with a different name. */
  face: PublicProfile;
  strength: number;
}

/** A group of players who can fight each other, as stored in the database. */
export interface GroupRecord {
  /** Ids of players, bots and ghosts, ordered by rank. The best one is first. 0 means that the player has left. */
  seats: number[];
  members: Record<number, Member>;
  /** Ghosts by id. Stored groups use the old name "shadows". */
  shadows: Record<number, Ghost>;
  /** Number of completed rounds. */
  rounds: number;
  /** Time up to which the bots' fights have been simulated. */
  time: number;
  /** Id of the last fight. */
  lastFight: number;
}

/** The rules that differ between the ladders. */
export interface Rules {
  /** Initial number of bots, and maximum total size of a group. */
  bots: number;
  maxSize: number;
  /** A player can challenge opponents up to this many ranks above. */
  maxChallengeDistance: number;
  rounds: number;
  roundDays: number;
  /** Number of grades. The best players of a grade play the next season one grade higher. */
  grades: number;
  /** The game day on which the ladder unlocks. */
  firstDay: number;
  /** If true, each player only takes part in one season. */
  isOneSeasonOnly?: boolean;
}

/** Maximum number of a player's fights and sweeps per day. */
const MAX_FIGHTS = 15;
const MAX_LOG_ENTRIES = 20;
const LOG_DAYS = 7;
/** Maximum time in milliseconds for which a player who is being challenged can't be challenged by others. */
const BUSY_TIME = 5 * 60_000;
/** Number of fights per hour that the bots and ghosts of a group try to start. */
const BOT_FIGHTS_PER_HOUR = 16;
/**
 * Distance between the ranks of consecutive attacks. After the last rank, counting continues at the first one. Every
 * rank is reached, because this is a prime number larger than any group.
 */
const ATTACK_STRIDE = 113;
/** Strength of the last and the first bot, as fractions of a player's strength at the start of his season. */
const BOT_SHARES = { last: 0.5, first: 1.5 };
/** A player can become stronger than his bots by this factor per day. If he grows faster, the bots grow as well. */
const LEAD_PER_DAY = 1.035;
/**
 * Some teams win more duels than their strength suggests, for example because their skills match. So each result
 * changes a player's `form`, by up to `step`. Unexpected results change it most. As a result, all players win about half
 * of their duels against the opponents that the game recommends.
 */
const FORM = { step: 0.025, min: 0.85, max: 1.2 };
/**
 * For players without a stored `level`, this fraction of their strength is used instead. Bots and ghosts can't take
 * ranks from these players until the end of the season.
 */
const OLD_SEASON_LEVEL = 0.3;
/** Minimum `level` of a player, as a fraction of the typical strength on the day when the ladder unlocks. */
const MIN_LEVEL = 0.5;

/**
 * Minimum duration of a duel between equal teams, in milliseconds. Such duels usually take four times as long. A duel
 * against a rival with a quarter of the strength takes ten seconds.
 */
const SHORTEST_EVEN_DUEL = 8000;
/**
 * No team can beat a rival who is this many times as strong. In 700 duels between random teams, no winner's rival was
 * more than 3.5 times as strong.
 */
const HOPELESS_RATIO = 5;
const FIRST_GHOST_ID = 500;
/** Number of top ranks that never go to ghosts. */
const RANKS_WITHOUT_GHOSTS = 3;

/** Cache of the bots' teams as JSON, by bot and game day. Groups share it. */
const teams = new Map<string, string>();
const MAX_TEAMS = 5000;
function teamAt(id: number, day: number): string {
  const key = `${id} ${day}`;
  let team = teams.get(key);
  if (!team) {
    if (teams.size >= MAX_TEAMS) teams.clear();
    teams.set(key, (team = JSON.stringify(botTeam(id, day))));
  }
  return team;
}

export const newGroup = (rules: Rules, grade: number, start: number): GroupRecord => ({
  seats: Array.from({ length: rules.bots }, (_, i) => botAt(i, grade)),
  members: {},
  shadows: {},
  rounds: 0,
  time: start,
  lastFight: 0,
});

/** Returns the bot that starts at this index. Each grade starts with different bots if there are enough. */
const botAt = (index: number, grade: number): number => ((index + grade * 50) % BOT_COUNT) + 1;
const indexOfBot = (bot: number, grade: number): number =>
  (bot - 1 - ((grade * 50) % BOT_COUNT) + BOT_COUNT) % BOT_COUNT;

export function leave({ members, shadows, seats }: GroupRecord, id: number): void {
  const removedIds = [id, ...Object.keys(shadows).map(Number)].filter((one) => one === id || shadows[one].owner === id);
  seats.forEach((one, i) => {
    if (removedIds.includes(one)) seats[i] = 0;
  });
  for (const one of removedIds) {
    delete members[one];
    delete shadows[one];
  }
}

/** A group with its rules: which fights are allowed, and how ranks change. */
export class Group {
  /** Whether this request has closed a round, because it is the first one after the end of the round. */
  hasJustClosedRound = false;

  constructor(
    private readonly record: GroupRecord,
    private readonly rules: Rules,
    readonly grade: number,
    private readonly start: number,
    private readonly now: number,
  ) {
    this.catchUp();
  }

  get isFull(): boolean {
    return this.record.seats.length >= this.rules.maxSize;
  }
  get seats(): readonly number[] {
    return this.record.seats;
  }
  rankOf(id: number): number {
    return this.record.seats.indexOf(id) + 1;
  }
  member(id: number): Member {
    return this.record.members[id];
  }

  /**
   * Returns a bot's profile, and its team as JSON in the format that the game uploads. The bot's strength depends on
   * the player who sees it.
   */
  bot(id: number, player: number): { profile: PublicProfile; data: string } {
    const day = this.dayOf(id, player);
    return { profile: profileOf(id, day), data: teamAt(id, day) };
  }
  ghost(id: number): Ghost | undefined {
    return this.record.shadows[id];
  }

  /**
   * Returns how strong a player must be to fight as well as this bot. Bots grow with the players, so the same bot has a
   * different strength for each player.
   */
  private botStrength(bot: number, player: number): number {
    const { level, strength } = this.record.members[player];
    return (level ?? strength * OLD_SEASON_LEVEL) * this.shareOf(bot);
  }
  /** Returns the factor by which a player fights better than a bot whose team is equally strong. */
  edgeOf(player: number): number {
    const { strength, form = 1 } = this.record.members[player];
    return form * usualEdgeAt(strength);
  }
  private shareOf(bot: number): number {
    const { last, first } = BOT_SHARES;
    return first - ((first - last) * indexOfBot(bot, this.grade)) / (this.rules.bots - 1);
  }
  private dayOf(bot: number, player: number): number {
    return dayOfStrength(this.botStrength(bot, player) * this.edgeOf(player));
  }

  private profileOf(id: number, player: number): PublicProfile {
    const { members, shadows } = this.record;
    return members[id]?.face ?? shadows[id]?.face ?? profileOf(id, this.dayOf(id, player));
  }

  /** Adds a player, or updates his team. */
  join(id: number, face: PublicProfile, data: string): void {
    const { members, seats } = this.record;
    const strength = strengthOf(data);
    const lead = LEAD_PER_DAY ** ((this.now - this.start) / (24 * HOUR));
    const me = members[id];
    const minLevel = me ? (me.level ?? 0) : MIN_LEVEL * usualStrengthOn(this.rules.firstDay);
    const level = Math.max(strength / lead, minLevel);
    if (!me) members[id] = { face, strength, level, tries: 0, tryDay: 0, fight: null, log: [], lastRank: 0 };
    else Object.assign(me, { face, strength, strengthBefore: me.strength }, me.level !== undefined && { level });
    if (!seats.includes(id)) seats.push(id);
  }

  // Fights

  private triesOf(member: Member): number {
    const today = dayAt(this.now);
    if (member.tryDay !== today) Object.assign(member, { tries: 0, tryDay: today });
    return member.tries;
  }

  private check(id: number, target: number, targetRank: number, isSweep: boolean): void {
    const { seats, members } = this.record;
    if (this.triesOf(members[id]) >= MAX_FIGHTS) throw ladderError(ladderErrors.noTriesLeft);
    if (target === id) throw ladderError(ladderErrors.self);
    if (seats[targetRank - 1] !== target) throw ladderError(ladderErrors.moved);
    const above = this.rankOf(id) - targetRank;
    if (isSweep ? above > 0 : above < 0) throw ladderError(isSweep ? ladderErrors.above : ladderErrors.below);
    if (!isSweep && above > this.rules.maxChallengeDistance) throw ladderError(ladderErrors.moved);
  }

  /**
   * Starts a fight and returns its id, which must be passed to `end`. A repeated request doesn't start a second fight.
   */
  begin(id: number, target: number, targetRank: number): number {
    this.check(id, target, targetRank, false);
    const { members } = this.record;
    const open = members[id].fight;
    if (open?.target === target && open.targetRank === targetRank && this.now - open.time < BUSY_TIME) return open.id;
    const isBusy = Object.entries(members).some(
      ([other, { fight }]) => Number(other) !== id && fight?.target === target && this.now - fight.time < BUSY_TIME,
    );
    if (isBusy && members[target]) throw ladderError(ladderErrors.busy);
    const fight: Fight = { id: ++this.record.lastFight, target, targetRank, time: this.now };
    members[id].fight = fight;
    return fight.id;
  }

  /** Ends a fight. `fightId` is null on the newcomers' ladder, where requests don't contain it. */
  end(id: number, fightId: number | null, isWon: boolean): void {
    const me = this.member(id);
    const { fight } = me;
    if (!fight || (fightId !== null && fight.id !== fightId)) throw ladderError(ladderErrors.unknownFight);
    if (isWon && !this.canHaveWon(id, fight)) throw ladderError(ladderErrors.unknownFight);
    me.fight = null;
    this.triesOf(me);
    me.tries++;
    if (fight.target) this.learn(id, fight.target, isWon);
    this.settle(id, fight.target, fight.targetRank, isWon, this.now);
  }

  private learn(id: number, target: number, isWon: boolean): void {
    const { members, shadows } = this.record;
    const me = members[id];
    const rival = (members[target] ?? shadows[target])?.strength ?? this.botStrength(target, id);
    const surprise = Number(isWon) - oddsOf(me.strength, rival);
    me.form = Math.min(Math.max((me.form ?? 1) * (1 + FORM.step * surprise), FORM.min), FORM.max);
  }

  /**
   * Whether a reported win is possible. The rival mustn't be too strong, and the fight mustn't be too short. A vacant
   * rank can always be won.
   */
  private canHaveWon(id: number, { target, time }: Fight): boolean {
    if (!target) return true;
    const { members, shadows } = this.record;
    const strengthsOf = ({ strength, strengthBefore = strength }: Member): number[] => [strength, strengthBefore];
    const rival = members[target]
      ? Math.min(...strengthsOf(members[target]))
      : (shadows[target]?.strength ?? this.botStrength(target, id));
    const ratio = rival / Math.max(...strengthsOf(members[id]));
    const duration = this.now - time;
    // The duration is negative if the server's clock was set back in the meantime.
    return ratio < HOPELESS_RATIO && (duration < 0 || duration >= SHORTEST_EVEN_DUEL * Math.min(ratio, 1));
  }

  /**
   * Sweeps a weaker opponent. If the game gets no response, it repeats the request with the same `sweepId`. The sweep
   * only counts once.
   */
  sweep(id: number, target: number, targetRank: number, sweepId = 0): void {
    const me = this.member(id);
    if (sweepId && me.swept === sweepId) return;
    this.check(id, target, targetRank, true);
    me.tries++;
    me.swept = sweepId;
  }

  /** Logs a fight. If the winner fought for a rank above his own, he swaps ranks with its current holder. */
  private settle(id: number, target: number, targetRank: number, isWon: boolean, time: number): void {
    const { seats } = this.record;
    const rank = this.rankOf(id);
    this.addLogEntry(id, rank, target, targetRank, isWon ? id : target, time);
    this.addLogEntry(target, targetRank, id, rank, isWon ? id : target, time);
    if (!isWon || targetRank >= rank) return;
    seats[rank - 1] = seats[targetRank - 1];
    seats[targetRank - 1] = id;
  }

  private addLogEntry(
    id: number,
    rank: number,
    target: number,
    targetRank: number,
    winner: number,
    time: number,
  ): void {
    const me = this.member(id);
    if (!me) return;
    const { nickname, headicon, avatar_frame } = target ? this.profileOf(target, id) : UNKNOWN_PLAYER;
    const other = { nickname, headIcon: headicon, avatarFrame: avatar_frame };
    me.log = [{ userId: id, rank, target, targetRank, ...other, winner, time }, ...me.log].slice(0, MAX_LOG_ENTRIES);
  }

  logOf(id: number): LogEntry[] {
    return this.member(id).log.filter(({ time }) => this.now - time < LOG_DAYS * 24 * HOUR);
  }

  // Time

  private endOf(round: number): number {
    return this.start + round * this.rules.roundDays * 24 * HOUR;
  }

  /** Simulates the fights of bots and ghosts since the last request. Closes all rounds that have ended. */
  private catchUp(): void {
    const { record, rules, now, start } = this;
    // This happens if the server's clock was ahead and has been corrected.
    if (record.time > now) {
      const hours = Math.max(0, Math.floor((now - start) / HOUR));
      record.time = start + hours * HOUR;
      record.rounds = Math.min(record.rounds, Math.floor(hours / (24 * rules.roundDays)));
    }
    while (record.rounds < rules.rounds) {
      const end = this.endOf(record.rounds + 1);
      for (; record.time + HOUR <= Math.min(end, now); record.time += HOUR) this.playHour();
      if (now < end) return;
      record.rounds++;
      this.closeRound();
    }
  }

  private playHour(): void {
    const { seats, members, time } = this.record;
    const hour = Math.floor(time / HOUR);
    const random = seededRandom(hour * 100 + this.grade);
    for (let i = 0; i < BOT_FIGHTS_PER_HOUR; i++) {
      // Go through all ranks, so that each one is attacked equally often.
      const targetRank = 1 + (((hour * BOT_FIGHTS_PER_HOUR + i) * ATTACK_STRIDE) % (seats.length - 1));
      const rank = random.int(targetRank + 1, Math.min(targetRank + this.rules.maxChallengeDistance, seats.length));
      const [id, target] = [seats[rank - 1], seats[targetRank - 1]];
      if (!id || id in members) continue;
      this.settle(id, target, targetRank, this.isWon(random, id, target), time);
    }
  }

  private isWon(random: SeededRandom, id: number, target: number): boolean {
    if (!target) return true;
    const { members, shadows } = this.record;
    if (members[target] && members[target].level === undefined) return false;
    // A bot's strength is relative to a player, who may also be the owner of a ghost. If two bots fight, comparing
    // their fractions is enough.
    const player = [id, target].map((one) => shadows[one]?.owner ?? one).find((one) => one in members);
    const [own, other] = [id, target].map(
      (one) => (members[one] ?? shadows[one])?.strength ?? (player ? this.botStrength(one, player) : this.shareOf(one)),
    );
    return random() < oddsOf(own, other);
  }

  /** Stores the ranks at the end of a round. They determine the rewards. */
  private closeRound(): void {
    this.hasJustClosedRound = true;
    for (const [id, member] of Object.entries(this.record.members)) member.lastRank = this.rankOf(Number(id));
  }

  /**
   * Gives each player a ghost with the strength that he had at the end of the last round. The ghost replaces the next
   * bot above the player. The top ranks get no ghosts, and there are none after a season's last round. Returns the ids
   * of the players with a new ghost.
   */
  createGhosts(): number[] {
    const { members, shadows, seats, rounds } = this.record;
    const owners: number[] = [];
    for (const [key, { face, strength, lastRank }] of Object.entries(members)) {
      const owner = Number(key);
      if (!lastRank || rounds >= this.rules.rounds) continue;
      const ghostIds = Object.keys(shadows).map(Number);
      const own = ghostIds.find((id) => shadows[id].owner === owner);
      const id = own ?? Math.max(FIRST_GHOST_ID, ...ghostIds.map((one) => one + 1));
      let rank = this.rankOf(owner) - 1;
      while (rank > RANKS_WITHOUT_GHOSTS && seats[rank - 1] !== id && !this.isBot(seats[rank - 1])) rank--;
      if (rank <= RANKS_WITHOUT_GHOSTS) continue;
      if (own) {
        const before = seats.indexOf(own);
        if (before >= 0) seats[before] = seats[rank - 1];
      }
      seats[rank - 1] = id;
      shadows[id] = { owner, strength, face: { ...face, nickname: `昔日的${face.nickname}` } };
      owners.push(owner);
    }
    return owners;
  }
  private isBot(id: number): boolean {
    return id > 0 && !(id in this.record.members) && !(id in this.record.shadows);
  }
}

const UNKNOWN_PLAYER = { nickname: '', headicon: 1, avatar_frame: 1 };
