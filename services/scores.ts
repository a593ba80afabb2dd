import { scoreLadderTiers } from '../content/economy/ladders';
import { pointsPerSecondLeft } from '../src/configs';
import type { Player } from './accounts';
import { ROUND_DAYS, ROUNDS, seasonAt, seasonStart, type EventPeriod } from './calendar';
import type { Db } from './database';
import { ladderErrors } from './ladder/group';
import { profileOf, BOT_COUNT } from './ladder/bots';
import { errorCode, numberOf, readJson, ApiError, textOf, type ServiceContext, type RouteGroup } from './routes';
import { MAX_RUN_DAMAGE } from './springTrial';
import { nicknameOf } from './wordFilter';

const DAY = 86_400_000;
const MAX_ENTRIES = 100;
const MAX_DATA_LENGTH = 1000;
const GRADES = Object.keys(scoreLadderTiers).length;
/** Players who end a season at this rank or better play the next one a grade higher. */
const PROMOTED_RANKS = 20;
/** The bots' score on a season's first day, as a fraction of their final score. */
const START_RATIO = 0.55;
/**
 * At the end of a season, the best bot has the score for the last reward, plus the score for finishing with this many
 * seconds left.
 */
const TOP_SECONDS_LEFT = 110;
/** Maximum number of seconds that can be left at the end of a run. */
const MAX_SECONDS_LEFT = 180;
/** Maximum score for kills in a run, as a multiple of the score for the last reward. */
const MAX_KILLS_IN_LAST_REWARDS = 2;
const CATACLYSM_LEVELS = 120;
/**
 * The best bot's score on the other boards, before it is converted to their units. The game doesn't send scores for
 * these boards.
 */
const TOP_OTHER_SCORE = 144;

/** A player or bot on a board. */
interface Ranked {
  userId: number;
  nickname: string;
  headpic: number;
  avatarFrame: number;
  roleTitle: number;
  /** Skin and melee weapon as JSON, in the format that the game uses. */
  data: string;
  score: number;
}
/**
 * A player's position on the score ladder. `lastRank` is his rank at the end of the last round, or 0 if he had no
 * score.
 */
interface BoardPlace {
  season: number;
  /** The grade, starting at 0. Players only compete within their grade. */
  grade: number;
  score: number;
  lastRank: number;
}

/** The fields of a save that are needed for the boards. Any of them may be missing. */
interface SaveExcerpt {
  playerName?: unknown;
  playerHeadId?: unknown;
  playerHeadFrameId?: unknown;
  curUseRoleTitle?: unknown;
  playerInfo?: { curUseSkin?: unknown; weapon_melee?: number };
  weaponBag?: Record<number, { type?: unknown } | undefined>;
  bossTestDt?: { maxRecordNum?: unknown };
  gameModeCataclysmDt?: { curLevelId?: unknown };
}

function appearanceOf({
  playerName,
  playerInfo,
  weaponBag,
  ...of
}: SaveExcerpt): Record<AppearanceField, number> & { nickname: string } {
  return {
    nickname: typeof playerName === 'string' ? playerName : '',
    headicon: Number(of.playerHeadId) || 1,
    avatarFrame: Number(of.playerHeadFrameId) || 1,
    roleTitle: Number(of.curUseRoleTitle) || 0,
    roleSkinId: Number(playerInfo?.curUseSkin) || 1,
    meleeWid: Number(weaponBag?.[playerInfo?.weapon_melee ?? 0]?.type) || 0,
  };
}
/** An entry of a board. The field for the score has a different name on each board. */
type BoardEntry = Record<string, number | string>;
type AppearanceField = 'headicon' | 'avatarFrame' | 'roleTitle' | 'roleSkinId' | 'meleeWid';

/**
 * Returns the score for a run with `secondsLeft` seconds left, plus `lastRewards` times the score for the last reward.
 */
function scoreOf(grade: number, secondsLeft: number, lastRewards = 1): number {
  const { killReward, ratioNum } = scoreLadderTiers[grade + 1];
  return lastRewards * killReward.at(-1)![0] + secondsLeft * pointsPerSecondLeft(grade + 1) * ratioNum;
}
/** Score of the best bot at the end of a season. */
const topScore = (grade: number): number => scoreOf(grade, TOP_SECONDS_LEFT);
/**
 * Returns a score that no player can reach. Uses the next grade, because after a backup is restored, a player may be
 * one grade higher than the database says.
 */
const maxScore = (grade: number): number =>
  scoreOf(Math.min(grade + 1, GRADES - 1), MAX_SECONDS_LEFT, MAX_KILLS_IN_LAST_REWARDS);

/** Returns the bots with their scores, the best first. The scores increase every day. */
function botEntries(grade: number, { start }: EventPeriod, time: number, bestScore = topScore(grade)): Ranked[] {
  const days = Math.min(Math.floor((time - start) / DAY), ROUNDS * ROUND_DAYS - 1);
  const progress = START_RATIO + ((1 - START_RATIO) * days) / (ROUNDS * ROUND_DAYS - 1);
  return Array.from({ length: BOT_COUNT }, (_, i) => {
    const id = ((i * 37 + grade * 11) % BOT_COUNT) + 1;
    const { nickname, headicon, avatar_frame, role_title, role_skin_id } = profileOf(id, 60 + 40 * grade);
    return {
      userId: id,
      ...{ nickname, headpic: headicon, avatarFrame: avatar_frame, roleTitle: role_title },
      score: Math.round(bestScore * progress * (0.05 + 0.95 * (1 - i / BOT_COUNT) ** 1.6)),
      data: JSON.stringify({ meleeWId: 1 + (id % 9), roleSkinId: role_skin_id }),
    };
  });
}

/** The score ladder. Each player's best run of the season counts. Players only compete within their grade. */
export const scores = (context: ServiceContext): RouteGroup => {
  const { now } = context;
  /** Closes all rounds that have ended, and returns the number of closed rounds. */
  function closeRounds(db: Db, { season, grade }: BoardPlace, seasonPeriod: EventPeriod): number {
    const roundsOver = Math.min(Math.floor((now() - seasonPeriod.start) / (ROUND_DAYS * DAY)), ROUNDS);
    const board = db.one<{ rounds: number }>('SELECT rounds FROM boards WHERE season = ? AND grade = ?', season, grade);
    // If the stored number is larger, the clock was ahead and has been corrected.
    if (board?.rounds === roundsOver) return roundsOver;
    db.put('boards', { season, grade, rounds: roundsOver });
    const bots = botEntries(grade, seasonPeriod, seasonPeriod.start + roundsOver * ROUND_DAYS * DAY - 1).map(
      ({ score }) => score,
    );
    db.run(
      `UPDATE scorers SET lastRank = place + (SELECT count(*) FROM json_each(?) WHERE value > score)
         FROM (SELECT player AS who, rank() OVER (ORDER BY score DESC) AS place FROM scorers
               WHERE season = ? AND grade = ? AND score > 0)
         WHERE player = who`,
      ...[JSON.stringify(bots), season, grade],
    );
    return roundsOver;
  }

  /** Moves a player into the latest season, which may already be over, and returns his position there. */
  function enter(db: Db, { id }: Player): { seasonPeriod: EventPeriod; place: BoardPlace; rounds: number } {
    const seasonPeriod = seasonAt(now());
    const fresh = { season: seasonPeriod.number, grade: 0, score: 0, lastRank: 0 };
    const loadPlace = (): BoardPlace | undefined =>
      db.one<BoardPlace>('SELECT season, grade, score, lastRank FROM scorers WHERE player = ?', id);
    let place = loadPlace();
    if (place && place.season !== seasonPeriod.number) {
      closeRounds(db, place, { ...seasonPeriod, start: seasonStart(place.season) });
      const { grade, lastRank } = loadPlace()!;
      const isPromoted = lastRank > 0 && lastRank <= PROMOTED_RANKS;
      place = { ...fresh, grade: Math.min(grade + (isPromoted ? 1 : 0), GRADES - 1) };
      db.put('scorers', { player: id, ...place });
    }
    const rounds = closeRounds(db, place ?? fresh, seasonPeriod);
    return { seasonPeriod, place: loadPlace() ?? fresh, rounds };
  }

  function save(player: Player, body: unknown, db: Db): object {
    const { seasonPeriod, place, rounds } = enter(db, player);
    if (rounds >= ROUNDS) throw new ApiError(ladderErrors.seasonOver, '新赛季未开始!');
    const run = Math.floor(numberOf(body, 'score'));
    if (run > maxScore(place.grade)) throw new ApiError(errorCode.badRequest, '分数异常!');
    const score = Math.max(place.score, run);
    db.put('scorers', {
      ...place,
      player: player.id,
      score,
      nickname: nicknameOf(context, player, body),
      headpic: numberOf(body, 'headicon'),
      avatarFrame: numberOf(body, 'avatarFrame'),
      roleTitle: numberOf(body, 'roleTitle'),
      data: textOf(body, 'data', MAX_DATA_LENGTH),
    });
    return { timestamp: now(), grade: place.grade, score, season: seasonPeriod.number };
  }

  function getBoard(player: Player, _: unknown, db: Db): object {
    const { seasonPeriod, place, rounds } = enter(db, player);
    const { season, grade, score, lastRank } = place;
    const bots = botEntries(grade, seasonPeriod, now());
    const best = db.all<Ranked>(
      `SELECT player AS userId, nickname, headpic, avatarFrame, roleTitle, data, score FROM scorers
         WHERE season = ? AND grade = ? AND score > 0 ORDER BY score DESC LIMIT ${MAX_ENTRIES}`,
      ...[season, grade],
    );
    const above = db.one<{ count: number }>(
      'SELECT count(*) AS count FROM scorers WHERE season = ? AND grade = ? AND score > ?',
      ...[season, grade, score],
    );
    return {
      season: seasonPeriod.number,
      // The current round, starting at 1. If it is above 7, the season is over.
      period: rounds + 1,
      userRank: {
        rank: score > 0 ? 1 + above!.count + bots.filter((one) => one.score > score).length : 0,
        score,
        // The grade in the last round, starting at 0. It is the same as the current one, because grades don't change
        // during a season.
        lastGrade: grade,
        lastRank,
      },
      rankList: [...best, ...bots].sort((a, b) => b.score - a.score).slice(0, MAX_ENTRIES),
    };
  }

  /** Creates a board for scores that the game doesn't send. The player's own score is read from his save. */
  const boardFromSave =
    (field: string, max: number, valueOf: (score: number) => number, ownValue: (record: SaveExcerpt) => unknown) =>
    ({ id }: Player, _: unknown, db: Db): object => {
      const save = db.one<{ text: string }>('SELECT text FROM saves WHERE player = ?', id);
      const record = (readJson(save?.text ?? '') as { netData?: SaveExcerpt } | undefined)?.netData ?? {};
      const entries: BoardEntry[] = botEntries(0, seasonAt(now()), now(), TOP_OTHER_SCORE).map(
        ({ data, headpic: headicon, score, ...one }) => {
          const { meleeWId: meleeWid, roleSkinId } = JSON.parse(data);
          return { ...one, headicon, meleeWid, roleSkinId, [field]: valueOf(score) };
        },
      );
      const best = Number(ownValue(record)) || 0;
      if (best > 0 && best <= max) entries.push({ userId: id, ...appearanceOf(record), [field]: best });
      entries.sort((a, b) => Number(b[field]) - Number(a[field]));
      return {
        userRank: entries.findIndex(({ userId }) => userId === id) + 1,
        rankList: entries.slice(0, MAX_ENTRIES),
      };
    };

  return {
    personal: {
      'POST /default/qorvGradeChallenge/saveRank': save,
      'POST /default/qorvGradeChallenge/reqRank': getBoard,
      'POST /default/qorvGradeChallenge/reqBossHellRank': boardFromSave(
        'damage',
        MAX_RUN_DAMAGE,
        (score) => score * 100_000,
        ({ bossTestDt }) => bossTestDt?.maxRecordNum,
      ),
      'POST /default/qorvGradeChallenge/reqRank2': boardFromSave(
        'maxLevel',
        CATACLYSM_LEVELS,
        (score) => 1 + Math.floor(score / 4),
        ({ gameModeCataclysmDt }) => gameModeCataclysmDt?.curLevelId,
      ),
    },
  };
};
