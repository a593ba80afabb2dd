import { seededRandom, type SeededRandom } from '../../content/world/random';
import { ApiError } from '../routes';
import { profileOf, BOT_COUNT, botTeam, dayOfStrength, usualStrengthOn, type PublicProfile } from './bots';
import { oddsOf, strengthOf } from './strength';

const HOUR = 3_600_000;
/** Offset of the players' time zone: their days begin at midnight there. */
const ZONE = 8 * HOUR;
export const dayAt = (time: number): number => Math.floor((time + ZONE) / (24 * HOUR));

/** Error codes of the ladders. */
export const ladderErrors = {
  self: 25,
  seasonNotOpen: 1510,
  seasonOver: 1511,
  tooManyUploads: 1610,
  noTriesLeft: 1611,
  unknownFight: 1612,
  busy: 1613,
  noTeam: 1614,
  /** A challenge of somebody below, a sweep of somebody above. */
  below: 1615,
  above: 1616,
  /** The opponent stands at another rank than the request says, or too far up. */
  moved: 1617,
} as const;
const ladderError = (code: number): ApiError => new ApiError(code, '');

/** A fight in the log of one of its two players. */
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
  /** What others see of him: name, portrait, frame, title, skin. */
  face: PublicProfile;
  strength: number;
  /** Of the team before: somebody may still see or fight with that one. */
  strengthBefore?: number;
  tries: number;
  tryDay: number;
  fight: Fight | null;
  /** The last sweep that was counted. */
  swept?: number;
  log: LogEntry[];
  /** Rank at the end of the last round; 0 for who wasn't there. */
  lastRank: number;
  /** The strength that is 1 in `BOT_SHARES`. Whoever began his season before there was this lacks it. */
  level?: number;
}

/** A player as he was at the end of a round: an opponent for himself in the next ones. */
interface Ghost {
  owner: number;
  /** What others see of him, under a name of its own. */
  face: PublicProfile;
  strength: number;
}

/** A group of players who can fight each other, as it is stored. */
export interface GroupRecord {
  /** Ids by rank, the best first. 0: that player has left. */
  seats: number[];
  members: Record<number, Member>;
  /** Ghosts by their ids; stored groups call them shadows. */
  shadows: Record<number, Ghost>;
  /** Rounds that were closed. */
  rounds: number;
  /** The bots' fights are simulated up to this time. */
  time: number;
  /** Number of the last fight. */
  lastFight: number;
}

/** In what the ladders differ. */
export interface Rules {
  /** Made-up players at the start, and the places of a group. */
  bots: number;
  maxSize: number;
  /** So many ranks above his own may a player challenge. */
  maxChallengeDistance: number;
  rounds: number;
  roundDays: number;
  /** Tiers of the ladder: the best players of one play the next season a grade higher. */
  grades: number;
  /** The game day on which the ladder opens. */
  firstDay: number;
  /** Everybody plays one season, and no other. */
  isOneSeasonOnly?: boolean;
}

/** Fights and sweeps of a player in a day. */
const MAX_FIGHTS = 15;
const MAX_LOG_ENTRIES = 20;
const LOG_DAYS = 7;
/** Milliseconds for which a player whom somebody fights can't be challenged by another, at most. */
const BUSY_TIME = 5 * 60_000;
/** Fights that a group's bots and ghosts begin in an hour, at most. */
const BOT_FIGHTS_PER_HOUR = 16;
/** Ranks from one who is attacked to the next, round and round: a prime above any group's size leaves nobody out. */
const ATTACK_STRIDE = 113;
/** Strength of the last and the first bot. A player has 1 when his season begins. */
const BOT_SHARES = { last: 0.5, first: 1.5 };
/** By this factor a day a player can get ahead of his bots: when he grows faster, so do they. */
const LEAD_PER_DAY = 1.035;
/** The level of a player who has none yet. Until his season is over he also loses no rank to bots and ghosts. */
const OLD_SEASON_LEVEL = 0.3;
/** A level is never lower than this part of the strength that is usual when the ladder opens. */
const MIN_LEVEL = 0.5;

/** Milliseconds. An even duel takes four times as long, one against a rival with a quarter of the strength ten seconds. */
const SHORTEST_EVEN_DUEL = 8000;
/** No team wins against one that is so many times as strong: in 700 duels between teams made by chance the most was 3.5. */
const HOPELESS_RATIO = 5;
const FIRST_GHOST_ID = 500;
/** The first ranks get no ghosts. */
const RANKS_WITHOUT_GHOSTS = 3;

/** Cache of bots' teams as text, by bot and game day: groups of the same level need the same ones. */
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

/** The bot with this rank at the start. The next grade has others, as far as there are enough. */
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

/** The rules of one group: who may fight whom, and what becomes of the ranks. */
export class Group {
  /** This request is the first since the end of a round, and has closed it. */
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

  /** A bot's profile and his team as text, as a player's game would send it: as strong as he is for that player. */
  bot(id: number, player: number): { profile: PublicProfile; data: string } {
    const day = this.dayOf(id, player);
    return { profile: profileOf(id, day), data: teamAt(id, day) };
  }
  ghost(id: number): Ghost | undefined {
    return this.record.shadows[id];
  }

  /** Bots grow with the players: each player meets them as strong as it suits him. */
  private botStrength(bot: number, player: number): number {
    const { level, strength } = this.record.members[player];
    return (level ?? strength * OLD_SEASON_LEVEL) * this.shareOf(bot);
  }
  private shareOf(bot: number): number {
    const { last, first } = BOT_SHARES;
    return first - ((first - last) * indexOfBot(bot, this.grade)) / (this.rules.bots - 1);
  }
  private dayOf(bot: number, player: number): number {
    return dayOfStrength(this.botStrength(bot, player));
  }

  private profileOf(id: number, player: number): PublicProfile {
    const { members, shadows } = this.record;
    return members[id]?.face ?? shadows[id]?.face ?? profileOf(id, this.dayOf(id, player));
  }

  /** New, or with another team than before. */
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

  /** Returns the number of the fight, with which `end` is called. A request that comes twice begins one fight. */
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

  /** `fightId`: null where fights have no numbers. */
  end(id: number, fightId: number | null, isWon: boolean): void {
    const me = this.member(id);
    const { fight } = me;
    if (!fight || (fightId !== null && fight.id !== fightId)) throw ladderError(ladderErrors.unknownFight);
    if (isWon && !this.canHaveWon(id, fight)) throw ladderError(ladderErrors.unknownFight);
    me.fight = null;
    this.triesOf(me);
    me.tries++;
    this.settle(id, fight.target, fight.targetRank, isWon, this.now);
  }

  /** A win takes a rival whom he can beat, and time. Places that nobody holds are easy. */
  private canHaveWon(id: number, { target, time }: Fight): boolean {
    if (!target) return true;
    const { members, shadows } = this.record;
    const strengthsOf = ({ strength, strengthBefore = strength }: Member): number[] => [strength, strengthBefore];
    const rival = members[target]
      ? Math.min(...strengthsOf(members[target]))
      : (shadows[target]?.strength ?? this.botStrength(target, id));
    const ratio = rival / Math.max(...strengthsOf(members[id]));
    const duration = this.now - time;
    // The server's clock may have been put back meanwhile.
    return ratio < HOPELESS_RATIO && (duration < 0 || duration >= SHORTEST_EVEN_DUEL * Math.min(ratio, 1));
  }

  /** `sweepId` is its number: a game that got no answer repeats it, and it counts once. */
  sweep(id: number, target: number, targetRank: number, sweepId = 0): void {
    const me = this.member(id);
    if (sweepId && me.swept === sweepId) return;
    this.check(id, target, targetRank, true);
    me.tries++;
    me.swept = sweepId;
  }

  /** Logs a fight. A winner changes places with whoever holds the rank that he fought for, if that is above his own. */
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

  /** Simulates the fights of bots and ghosts since the last request, and closes the rounds that have ended. */
  private catchUp(): void {
    const { record, rules, now, start } = this;
    // The server's clock was ahead, and has been put right.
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
      // In turns, so that everybody is attacked equally often.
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
    // How strong a bot is, is known beside a player or his ghost. Among themselves their shares will do.
    const player = [id, target].map((one) => shadows[one]?.owner ?? one).find((one) => one in members);
    const [own, other] = [id, target].map(
      (one) => (members[one] ?? shadows[one])?.strength ?? (player ? this.botStrength(one, player) : this.shareOf(one)),
    );
    return random() < oddsOf(own, other);
  }

  /** A round has ended: its ranks are those that pay. */
  private closeRound(): void {
    this.hasJustClosedRound = true;
    for (const [id, member] of Object.entries(this.record.members)) member.lastRank = this.rankOf(Number(id));
  }

  /**
   * Puts a ghost of each player in the place of the next bot above him, as strong as he was in the last round. There
   * are none on the first ranks, nor after a season's last round. Returns the ids of the players who got one.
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
