/**
 * Where a day's gold comes from. `gold(day)` of the curve is the whole; whoever pays gold anywhere writes to a share of
 * it, so that all of them together make the day.
 */
import { gold } from '../curve';

const GOLD_SHARE = {
  /** Reward of a won day. */
  day: 0.1,
  /** Carried by the day's zombies, all together. */
  zombies: 0.35,
  /** The exchange in the camp, from a day of collecting and a night away. */
  camp: 0.15,
  /** Daily challenges, two cards. */
  challenges: 0.1,
  /** Chests of daily and weekly tasks, sign-in, battle pass, main tasks, passing events; more in the first days. */
  tasks: 0.3,
} as const;

export const goldOf = (source: keyof typeof GOLD_SHARE, day: number): number => gold(day) * GOLD_SHARE[source];

/** Levels become dearer faster than the curve's gold grows: from the second month on a day pays more, and most from the third. */
export const inflation = (day: number): number =>
  Math.min(7, 1 + Math.max(0, day - 30) / 40 + Math.max(0, day - 60) / 20);

/** What is earned beside the days grows along with what they pay, or it would soon not be worth the way. */
export const sideGold = (day: number): number => gold(day) * inflation(day);
