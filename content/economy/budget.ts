/** How much gold a day pays, by the curve's `plannedGold(day)`. */
import { plannedGold } from '../curve';

/** Parts of `plannedGold`. Zombies of later days drop up to four times as much, see `dropFactor`. */
const GOLD_SHARE = {
  /** Reward of a won day, before the factors of `wonGold`. */
  day: 0.1,
  /** Carried by the day's zombies, all together. */
  zombies: 0.35,
} as const;

export const goldOf = (source: keyof typeof GOLD_SHARE, day: number): number => plannedGold(day) * GOLD_SHARE[source];

/** Levels become dearer faster than the curve's gold grows, so winning a later day pays this many times as much. */
export const inflation = (day: number): number =>
  Math.min(7, 1 + Math.max(0, day - 30) / 40 + Math.max(0, day - 60) / 20);

/**
 * New players play many game days on one date and live on their rewards. Later they play a few, and the camp, tasks and
 * challenges pay the rest.
 */
const newcomerFactor = (day: number): number => 3 + 9 * Math.exp(-Math.max(0, day - 100) / 120);

/** Gold for winning an ordinary day; bosses and the last days of a third of a chapter pay more. */
export const wonGold = (day: number): number => goldOf('day', day) * newcomerFactor(day) * inflation(day);

/**
 * All gold of a day as the playtests measure it, from its reward and from the streets. What other modes pay is a part of this, so
 * that they stay worth playing.
 */
export const dayGold = (day: number): number => plannedGold(day) + 1.1 * wonGold(day);

/** Gold in a small, a usual and a large pack: so many thousands for each ten days that the player has reached. */
export const PACK_GOLD = [0.25, 0.5, 1.25] as const;
const [, , LARGE_PACK] = PACK_GOLD;
const DAYS_PER_STEP = 10;
/** How many gold packs come for each one that a table promises, by tens of days: a large one stays a quarter of a day's gold. */
export const goldPackCounts = Array.from({ length: 71 }, (_, i) =>
  i ? Math.round(dayGold((i + 0.5) * DAYS_PER_STEP) / 4 / ((i + 1) * LARGE_PACK * 1000)) : 1,
);
export const goldPackCount = (day: number): number =>
  goldPackCounts[Math.min(goldPackCounts.length - 1, Math.floor(day / DAYS_PER_STEP))];
