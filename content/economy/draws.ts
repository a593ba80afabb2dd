/** Reward pools of the draw events. */
import type { Check } from '../table';
import type { Item } from './items';
import { rewardText } from './items';

/** [low, high]: the range of draws in which a row applies. */
export type DrawRange = [low: number, high: number];
export const FOR_EVER = 999999;

/**
 * Creates a pool of items in the format "kind_id_count_weight". For example, `pool([100, 'gem', 20])` contains 20 gems
 * with a weight of 100.
 */
export const pool = (...entries: readonly (readonly [weight: number, name: Item, n?: number])[]): string[] =>
  entries.map(([weight, name, n = 1]) => `${rewardText(name, n)}_${weight}`);

const weightOf = (entry: string): number => Number(entry.split('_')[3]);
const rewardOf = (entry: string): string => entry.split('_').slice(0, 3).join('_');

/** All rewards in `lists` in the format "kind_id", without duplicates. */
export const distinctRewards = (lists: string[][]): string[] => [
  ...new Set(lists.flat().map((entry) => entry.split('_').slice(0, 2).join('_'))),
];

export function checkPool(list: string[], check: Check, rewardTable: string): void {
  for (const entry of list) {
    check.reward(rewardOf(entry), rewardTable);
    check.assert(
      Number.isInteger(weightOf(entry)) && weightOf(entry) >= 0,
      `the weight in ${entry} must be an integer and not negative`,
    );
  }
  check.assert(
    list.some((entry) => weightOf(entry) > 0),
    'has no reward with a weight above 0',
  );
}

/** Checks that the rows cover all draws from `start` on without a gap. */
export function checkDrawRanges(
  rows: Record<number, { drawTime: DrawRange }>,
  check: Check,
  id: number,
  start: number,
): void {
  const [low, high] = rows[id].drawTime;
  check.assert(low === (rows[id - 1] ? rows[id - 1].drawTime[1] + 1 : start), `has a gap or overlap before ${low}`);
  check.assert(
    low <= high && (rows[id + 1] !== undefined || high === FOR_EVER),
    'the range is empty, or the last row has an upper limit',
  );
}
