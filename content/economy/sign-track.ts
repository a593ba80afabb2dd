/** Check-in rewards of an event, with a free and a paid track. */
import type { Check } from '../table';
import type { Item } from './items';
import { rewardTexts } from './items';

export interface SignTrackRow {
  /** One reward per day, for all players. */
  freeReward: string[];
  /** Up to three rewards per day, for players who have bought the paid track. */
  moneyReward: string[][];
}

type ItemAmounts = Partial<Record<Item, number>>;
const PAID_SLOTS = 3;

export const signTrack = (days: readonly (readonly [free: ItemAmounts, paid: ItemAmounts])[]): SignTrackRow => ({
  freeReward: days.map(([free]) => rewardTexts(free)[0]),
  moneyReward: days.map(([, paid]) => rewardTexts(paid)),
});

export function checkTrack(row: SignTrackRow, check: Check, rewardTable: string): void {
  check.length(row.moneyReward, row.freeReward.length, 'paid track');
  for (const reward of [...row.freeReward, ...row.moneyReward.flat()]) check.reward(reward, rewardTable);
  for (const day of row.moneyReward) {
    check.assert(
      day.length > 0 && day.length <= PAID_SLOTS,
      `each day of the paid track must have 1 to ${PAID_SLOTS} rewards`,
    );
  }
}

/** Converts milestones to the format "threshold_kind_id_count". Thresholds must be in ascending order. */
export const milestones = (list: [threshold: number, reward: string][]): string[] =>
  list.map(([threshold, reward]) => `${threshold}_${reward}`);

export function checkMilestones(list: string[], check: Check, rewardTable: string): void {
  let last = 0;
  for (const entry of list) {
    const threshold = Number(entry.slice(0, entry.indexOf('_')));
    check.assert(threshold > last, `milestone ${threshold} isn't higher than the previous one`);
    last = threshold;
    check.reward(entry.slice(entry.indexOf('_') + 1), rewardTable);
  }
}
