/** The gold that players earn on a day, based on the curve's `plannedGold(day)`. */
import { plannedGold } from '../curve';

/** Shares of `plannedGold`. On later days, zombies drop up to four times as much (`dropFactor`). */
const GOLD_SHARE = {
  /** Reward for winning the day, before the factors of `wonGold`. */
  day: 0.1,
  /** Total gold dropped by all zombies of the day. */
  zombies: 0.35,
} as const;

export const goldOf = (source: keyof typeof GOLD_SHARE, day: number): number => plannedGold(day) * GOLD_SHARE[source];

/** Factor for the rewards of later days. It compensates for level prices, which rise faster than the curve's gold. */
export const inflation = (day: number): number =>
  Math.min(7, 1 + Math.max(0, day - 30) / 40 + Math.max(0, day - 60) / 20);

/**
 * Factor for the gold that players get for winning a day. New players win many game days per calendar day and depend on
 * this gold. Later, they win fewer days, and get the rest from the camp, tasks and challenges.
 */
const newcomerFactor = (day: number): number => 3 + 9 * Math.exp(-Math.max(0, day - 100) / 120);

/** Gold for winning an ordinary day. Bosses and the last day of each act pay more. */
export const wonGold = (day: number): number => goldOf('day', day) * newcomerFactor(day) * inflation(day);

/**
 * The total gold that a player earns on a day, as measured in playtests: the day's reward and the loot in its streets.
 * Other modes pay a fraction of this, so that they stay worth playing.
 */
export const dayGold = (day: number): number => plannedGold(day) + 1.1 * wonGold(day);

/**
 * Gold in a small, a medium and a large pack. The unit is 1000 gold, plus another 1000 for every ten game days that the
 * player has reached.
 */
export const PACK_GOLD = [0.25, 0.5, 1.25] as const;
const [, , LARGE_PACK] = PACK_GOLD;
const DAYS_PER_STEP = 10;
/**
 * How many gold packs the player gets for each pack in a reward table, indexed by the game day divided by ten. The
 * numbers are chosen so that a large pack in a table is always worth about a quarter of a day's gold.
 */
export const goldPackCounts = Array.from({ length: 71 }, (_, i) =>
  i ? Math.round(dayGold((i + 0.5) * DAYS_PER_STEP) / 4 / ((i + 1) * LARGE_PACK * 1000)) : 1,
);
export const goldPackCount = (day: number): number =>
  goldPackCounts[Math.min(goldPackCounts.length - 1, Math.floor(day / DAYS_PER_STEP))];
