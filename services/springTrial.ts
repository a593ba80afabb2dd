import { seededRandom } from '../content/world/random';
import type { Player } from './accounts';
import { springTrialAt } from './calendar';
import type { Db } from './database';
import { dayAt } from './ladder/group';
import { profileOf, BOT_COUNT } from './ladder/bots';
import { errorCode, fieldOf, numberOf, ApiError, requestIdOf, type ServiceContext, type RouteGroup } from './routes';
import { nicknameOf } from './wordFilter';

/** Error codes. */
const SEASON_CLOSED = 1510;
const NO_ATTEMPTS = 1701;
const MAX_ATTEMPTS = 3;
const MAX_ENTRIES = 100;

/** Health of each of a day's five bosses, as a multiple of the damage of a good run. */
const BOSS_HEALTH_IN_RUNS = [8, 10, 12, 15, 20];
/**
 * The bosses' health is based on at least this damage per run. Otherwise, the bosses on a new server would be too weak.
 */
const MIN_RUN_DAMAGE = 1e6;
/** Maximum damage of a run. Even four heroes with the best equipment can't deal this much in three minutes. */
export const MAX_RUN_DAMAGE = 1e11;
/**
 * The next bosses' health is based on the damage that 1 in 20 players reaches in a run, so that a few very strong
 * players don't determine it.
 */
const HUNTERS_PER_MEASURE = 20;
/** Fraction of the bosses' total health that the other camps remove each day. */
const OTHER_CAMPS_SHARE = 0.9;
const DAY = 86_400_000;

interface BossDay {
  day: string;
  /** Initial health of each boss. */
  ohps: number[];
  /** Damage that players have dealt to each boss. Damage by other camps isn't included. */
  hurt: number[];
  /** Id of each player's last request. A repeated request only counts once. */
  heard?: Record<number, number>;
}

interface Hunter {
  nickname: string;
  headicon: number;
  avatarFrame: number;
  roleTitle: number;
  roleSkinId: number;
  /** Row id of the melee weapon. */
  meleeWid: number;
  damage: number;
  /** Damage of the best run. */
  best: number;
  /** Number of attempts on `day`. */
  tries: number;
  day: number;
}

type Ranked = Omit<Hunter, 'best' | 'tries' | 'day'> & { userId: number };

/**
 * The spring trial. All players of a season fight the same bosses, five per day. Simulated camps help, so that even a
 * single player can win.
 */
export const springTrial = (context: ServiceContext): RouteGroup => {
  const { now } = context;
  function daysOf(db: Db, season: number): BossDay[] {
    const found = db.one<{ days: string }>('SELECT days FROM trials WHERE season = ?', season);
    return found ? (JSON.parse(found.days) as BossDay[]) : [];
  }
  const storeDays = (db: Db, season: number, days: BossDay[]): void =>
    db.put('trials', { season, days: JSON.stringify(days) });

  /** Returns the current or last season, with all its days so far. */
  function currentSeason(db: Db): { days: BossDay[]; number: number; isOpen: boolean } {
    const { number, start, days: length } = springTrialAt(now());
    const days = daysOf(db, number);
    const passed = Math.floor((now() - start) / DAY);
    const begun = Math.min(passed + 1, length);
    if (days.length < begun) {
      const measure = db.one<{ best: number }>(
        `SELECT best FROM hunters WHERE season >= ?1 ORDER BY best DESC
           LIMIT 1 OFFSET (SELECT count(*) / ${HUNTERS_PER_MEASURE} FROM hunters WHERE season >= ?1)`,
        number - 1,
      );
      const runDamage = Math.min(Math.max(MIN_RUN_DAMAGE, measure?.best ?? 0), MAX_RUN_DAMAGE);
      const ohps = BOSS_HEALTH_IN_RUNS.map((runs) => runs * runDamage);
      for (let day = days.length; day < begun; day++) {
        days.push({ day: String(dayAt(start) + day), ohps, hurt: BOSS_HEALTH_IN_RUNS.map(() => 0) });
      }
      storeDays(db, number, days);
    }
    return { days, number, isOpen: passed < length };
  }

  /** The other camps attack all day, from the first boss to the last. */
  function healthLeftOf({ day, ohps, hurt }: BossDay): number[] {
    const passed = Math.min(Math.max(now() / DAY + 1 / 3 - Number(day), 0), 1);
    let damageByOthers = OTHER_CAMPS_SHARE * passed * ohps.reduce((sum, hp) => sum + hp, 0);
    return ohps.map((hp, boss) => {
      const left = Math.max(hp - hurt[boss], 0);
      const taken = Math.min(left, damageByOthers);
      damageByOthers -= taken;
      return Math.round(left - taken);
    });
  }

  /** Returns all players and bots who have dealt damage, the best first. */
  function rankingOf(db: Db, days: BossDay[], number: number): Ranked[] {
    const [first] = days;
    if (!first) return [];
    const passed = Math.min(now() / DAY + 1 / 3 - Number(first.day), days.length);
    const bestRunDamage = first.ohps[0] / BOSS_HEALTH_IN_RUNS[0];
    const bots = Array.from({ length: BOT_COUNT }, (_, i): Ranked => {
      const { nickname, headicon, avatar_frame, role_title, role_skin_id } = profileOf(i + 1, 60);
      const strength = 0.02 + 1.2 * seededRandom(1000 * number + i)() ** 2;
      return {
        userId: i + 1,
        ...{ nickname, headicon, avatarFrame: avatar_frame, roleTitle: role_title, roleSkinId: role_skin_id },
        meleeWid: 1 + (i % 20),
        damage: Math.round(bestRunDamage * MAX_ATTEMPTS * passed * strength),
      };
    });
    const players = db.all<Ranked>(
      `SELECT userId, nickname, headicon, avatarFrame, roleTitle, roleSkinId, meleeWid, damage FROM hunters
         WHERE season = ? ORDER BY damage DESC`,
      number,
    );
    return [...players, ...bots].filter(({ damage }) => damage > 0).sort((a, b) => b.damage - a.damage);
  }

  function save(player: Player, body: unknown, db: Db): void {
    const { id } = player;
    const { days, number, isOpen } = currentSeason(db);
    if (!isOpen) throw new ApiError(SEASON_CLOSED, '赛季未开放!');
    const damage = numberOf(body, 'damage');
    const boss = numberOf(body, 'boss') - 1;
    const bossDay = days.find(({ day }) => day === String(fieldOf(body, 'day')));
    if (!bossDay || !(boss in BOSS_HEALTH_IN_RUNS) || damage < 0 || damage > MAX_RUN_DAMAGE)
      throw new ApiError(errorCode.badRequest, '接口body参数异常!');
    const requestId = requestIdOf(body);
    if (requestId && bossDay.heard?.[id] === requestId) return;
    const today = dayAt(now());
    const existing = db.one<Hunter>('SELECT * FROM hunters WHERE season = ? AND userId = ?', number, id);
    const tries = existing?.day === today ? existing.tries : 0;
    if (tries >= MAX_ATTEMPTS) throw new ApiError(NO_ATTEMPTS, '到达次数上限！');
    db.put('hunters', {
      season: number,
      userId: id,
      nickname: nicknameOf(context, player, body),
      headicon: numberOf(body, 'headicon'),
      avatarFrame: numberOf(body, 'avatarFrame'),
      roleTitle: numberOf(body, 'roleTitle'),
      roleSkinId: numberOf(body, 'roleSkinId'),
      meleeWid: numberOf(body, 'meleeWid'),
      damage: (existing?.damage ?? 0) + damage,
      best: Math.max(existing?.best ?? 0, damage),
      // The game doesn't count a run without damage either.
      tries: tries + (damage ? 1 : 0),
      day: today,
    });
    bossDay.hurt[boss] += damage;
    bossDay.heard = { ...bossDay.heard, [id]: requestId };
    storeDays(db, number, days);
  }

  return {
    personal: {
      'POST /default/qorvNian/reqNianBoss': (_player, _, db) => ({
        bossInfos: currentSeason(db).days.map((bossDay) => ({
          day: bossDay.day,
          hps: healthLeftOf(bossDay),
          ohps: bossDay.ohps,
        })),
      }),
      'POST /default/qorvNian/saveNian': save,
      'POST /default/qorvNian/reqNianRank': ({ id }, body, db) => {
        const { days, number } = currentSeason(db);
        const isLast = body instanceof Object && (body as { period?: unknown }).period === 1;
        const all = isLast ? rankingOf(db, daysOf(db, number - 1), number - 1) : rankingOf(db, days, number);
        const at = all.findIndex(({ userId }) => userId === id);
        return { userRank: at + 1, userDamage: all[at]?.damage ?? 0, rankList: all.slice(0, MAX_ENTRIES) };
      },
    },
  };
};
