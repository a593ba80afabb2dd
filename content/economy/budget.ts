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
