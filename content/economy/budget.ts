/**
 * Where a day's gold comes from. `gold(day)` of the curve is the whole; whoever pays gold anywhere writes to a share of
 * it, so that all of them together make the day.
 */
import { gold } from '../curve';

export const GOLD_SHARE = {
  /** Reward of a won day. */
  day: 0.15,
  /** Carried by the day's zombies, all together. */
  zombies: 0.4,
  /** The exchange in the camp, from a day of collecting and a night away. */
  camp: 0.15,
  /** Daily challenges, two cards; until they open, the first days' tasks and gifts stand in. */
  challenges: 0.12,
  /** Chests of daily and weekly tasks, sign-in, battle pass, main tasks, passing events. */
  tasks: 0.18,
} as const;

export const goldOf = (source: keyof typeof GOLD_SHARE, day: number): number => gold(day) * GOLD_SHARE[source];
