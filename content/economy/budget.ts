/** Where a day's gold comes from. `gold(day)` of the curve is what the first days bring, all sources together. */
import { gold } from '../curve';

const GOLD_SHARE = {
  /** Reward of a won day. */
  day: 0.1,
  /** Carried by the day's zombies, all together. */
  zombies: 0.35,
} as const;

export const goldOf = (source: keyof typeof GOLD_SHARE, day: number): number => gold(day) * GOLD_SHARE[source];

/** Levels become dearer faster than the curve's gold grows: from the second month on a day pays more, and most from the third. */
export const inflation = (day: number): number =>
  Math.min(7, 1 + Math.max(0, day - 30) / 40 + Math.max(0, day - 60) / 20);

/**
 * Whoever has just come plays many days at a stretch, and nearly everything he grows by comes from them. Later he takes
 * a few a day, and the camp, its tasks and challenges pay the rest.
 */
const newcomerFactor = (day: number): number => 3 + 9 * Math.exp(-Math.max(0, day - 100) / 120);

/** A won day's gold, but for a boss's or the last one's of an act. */
export const wonGold = (day: number): number => goldOf('day', day) * newcomerFactor(day) * inflation(day);

/**
 * All that a day really brings, as the playtests say: its reward, and what lies in the streets. Whatever is earned beside the
 * days is a part of it, or it would soon not be worth the way.
 */
export const dayGold = (day: number): number => gold(day) + 1.1 * wonGold(day);

/** Thousands of gold in a pack, for each ten days: a day's gold grows faster. */
export const PACK_GOLD = [0.25, 0.5, 1.25] as const;
const [, , LARGE_PACK] = PACK_GOLD;
const PERIOD = 10;
/** So many come where one is promised, by tens of days: a large one is a quarter of all that a day brings. */
export const packCounts = Array.from({ length: 71 }, (_, i) =>
  i ? Math.round(dayGold((i + 0.5) * PERIOD) / 4 / ((i + 1) * LARGE_PACK * 1000)) : 1,
);
export const packCountOn = (day: number): number =>
  packCounts[Math.min(packCounts.length - 1, Math.floor(day / PERIOD))];
