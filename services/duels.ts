/*
 * Serves two ladders on which players fight each other's uploaded teams: the regular duels and one
 * for newcomers. Both route groups pass their own rules to the same `DuelLadder` class, and differ
 * mainly in paths, field names and the shape of the replies. A handler checks the body with the
 * helpers at the top, creates a ladder on the request's transaction, and returns plain data.
 * Errors thrown on the way undo the whole transaction, so a refused request leaves no partial
 * changes.
 */
import { defines } from '../src/configs';
import type { Player } from './accounts';
import { ROUND_DAYS, ROUNDS } from './calendar';
import type { Db } from './database';
import { dayAt, type Rules } from './ladder/group';
import { DuelLadder, type Entry } from './ladder/ladder';
import type { PublicProfile } from './ladder/bots';
import { strengthOf } from './ladder/strength';
import {
  errorCode,
  fieldOf,
  numberOf,
  ApiError,
  requestIdOf,
  textOf,
  type ServiceContext,
  type RouteGroup,
} from './routes';
import { nicknameOf } from './wordFilter';

/**
 * Maximum length of the JSON text of an uploaded team. A team of six heroes with all their crystals needs a tenth of
 * this.
 */
const MAX_TEAM_LENGTH = 500_000;
/**
 * Limit that the duels pass to `view`. It is below `maxSize`, so a full group of 55 has more
 * members than this.
 */
const MAX_ENTRIES = 50;

/** Types of reports that the game sends about duels. */
const BEGINS = 0;
const ENDS = 1;
const SWEEPS = 2;

/**
 * The text reaches the client as `msg`.
 */
const badRequest = (): ApiError => new ApiError(errorCode.badRequest, '接口body参数异常!');

/** Returns an id from the body. The game sends ids as numbers or as text. */
function idOf(body: unknown, name: string): number {
  const value = fieldOf(body, name);
  // Blank text stays a string and is refused below, because `Number('')` would turn it into the
  // valid id 0. For example, "42" becomes 42, while "1.5", "-1" and null are refused.
  const id = typeof value === 'string' && value.trim() ? Number(value) : value;
  if (typeof id !== 'number' || !Number.isSafeInteger(id) || id < 0) throw badRequest();
  return id;
}

/** Returns the team exactly as the game sent it. Throws if other players' games couldn't read it. */
function teamOf(body: unknown): string {
  const data = textOf(body, 'data', MAX_TEAM_LENGTH);
  // A strength of 0 is refused too, not only unreadable data.
  if (!strengthOf(data)) throw badRequest();
  return data;
}

/** Names of the profile's fields in a request. They differ between the ladders. */
type Names = Record<Exclude<keyof PublicProfile, 'nickname'>, string>;
/**
 * `names` maps each profile field to its name in the body. The nickname isn't in it, because
 * `nicknameOf` reads it from the body itself.
 */
const publicProfileOf = (context: ServiceContext, player: Player, body: unknown, names: Names): PublicProfile => ({
  nickname: nicknameOf(context, player, body),
  headicon: idOf(body, names.headicon),
  avatar_frame: idOf(body, names.avatar_frame),
  role_title: idOf(body, names.role_title),
  role_skin_id: idOf(body, names.role_skin_id),
});

/**
 * Renames the fields for the reply and leaves out `role_skin_id`.
 */
const entryOf = ({ rank, userId, nickname, headicon, avatar_frame, role_title, data }: Entry): object => ({
  rank,
  userId,
  nickname,
  headpic: headicon,
  avatarFrame: avatar_frame,
  roleTitle: role_title,
  data,
});

/**
 * Handles all three report types. `fight` is null on the newcomers' ladder, whose requests carry
 * no fight id.
 */
function report(ladder: DuelLadder, id: number, body: unknown, rank: number, fight: number | null): object | void {
  const type = numberOf(body, 'type');
  // Read before the type is checked, so even a report of an ended duel needs a valid target.
  const target = idOf(body, 'target');
  if (type === BEGINS) return { id: ladder.begin(id, target, rank) };
  // Any result other than 1 is passed on as false.
  if (type === ENDS) return ladder.end(id, fight, numberOf(body, 'result') === 1);
  if (type === SWEEPS) return ladder.sweep(id, target, rank, requestIdOf(body));
  throw badRequest();
}

/** The ladder of duels, with seven grades and seven rounds per season. */
export const duels = (context: ServiceContext): RouteGroup => {
  const { now } = context;
  // `importOldSaves` repeats this `maxSize` when it marks imported groups as full, so the two
  // numbers must agree.
  const rules: Rules = {
    bots: 50,
    maxSize: 55,
    maxChallengeDistance: 5,
    rounds: ROUNDS,
    roundDays: ROUND_DAYS,
    grades: 7,
    firstDay: defines.pvpModeUnlockDay,
  };
  // Created anew for each request, so that it gets the current time and the request's transaction.
  // `importOldSaves` stores its rows under the same ladder name.
  const ladder = (db: Db): DuelLadder => new DuelLadder(db, now(), 'duels', rules);
  const names = {
    headicon: 'headicon',
    avatar_frame: 'avatar_frame',
    role_title: 'role_title',
    role_skin_id: 'role_skin_id',
  };
  return {
    personal: {
      'POST /api/reportUpgradeLevel': ({ id }, _, db) => ladder(db).enterSeason(id),
      'POST /api/reportLineUpData': (player, body, db) =>
        ladder(db).upload(player.id, publicProfileOf(context, player, body, names), teamOf(body), dayAt(now())),
      'GET /api/getUserCompetitionDetail': ({ id }, _, db) => {
        const { season, round, grade, rank, lastRank, edge, data, entries } = ladder(db).view(id, MAX_ENTRIES);
        const userRank = { rank, lastRank, lastGrade: grade, edge, data };
        return { grade, season: season.number, period: round, userRank, rankList: entries.map(entryOf) };
      },
      'POST /api/reportChallengeData': ({ id }, body, db) =>
        report(ladder(db), id, body, idOf(body, 'target_rank'), idOf(body, 'id')),
      'GET /api/getChallengeReport': ({ id }, _, db) => ladder(db).log(id),
    },
  };
};

const GROUP_SIZE = 100;

/** The newcomers' ladder. It has one grade, and players get a single reward at the end. */
export const newcomersLadder = (context: ServiceContext): RouteGroup => {
  const { now } = context;
  // The single round lasts as long as all rounds of a duel season together.
  const rules: Rules = {
    bots: GROUP_SIZE,
    maxSize: GROUP_SIZE + 10,
    maxChallengeDistance: 10,
    rounds: 1,
    roundDays: ROUNDS * ROUND_DAYS,
    grades: 1,
    firstDay: defines.newPlayerPvpModeUnlockDay,
    isOneSeasonOnly: true,
  };
  const ladder = (db: Db): DuelLadder => new DuelLadder(db, now(), 'newcomers', rules);
  const names = {
    headicon: 'headicon',
    avatar_frame: 'avatarFrame',
    role_title: 'roleTitle',
    role_skin_id: 'roleSkinId',
  };
  return {
    personal: {
      'POST /default/QorvXrcb/reportHeroData': (player, body, db) => {
        const profile = publicProfileOf(context, player, body, names);
        // The result isn't returned, so the client gets null as data. Only `force` with the value
        // 1 counts as true.
        ladder(db).upload(player.id, profile, teamOf(body), dayAt(now()), numberOf(body, 'force') === 1);
      },
      'POST /default/QorvXrcb/reqRank': ({ id }, _, db) => {
        const { season, round, rank, lastRank, edge, data, entries } = ladder(db).view(id, GROUP_SIZE);
        // `endDate` is in milliseconds: a season of 14 days ends 1,209,600,000 after its start.
        // `status` is 1 during the only round and 0 once the round number exceeds 1.
        return {
          season: season.number,
          endDate: season.start + season.days * 86_400_000,
          status: round > 1 ? 0 : 1,
          userRank: { rank, lastRank, edge, data },
          rankList: entries.map((entry) => ({ ...entryOf(entry), openid: String(entry.userId) })),
        };
      },
      'POST /default/QorvXrcb/reportHeroFight': ({ id }, body, db) =>
        report(ladder(db), id, body, idOf(body, 'targetRank'), null),
      'POST /default/QorvXrcb/reqFightLog': ({ id }, _, db) => ladder(db).log(id),
    },
  };
};
