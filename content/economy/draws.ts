/** Lists that events draw from. */
import type { Check } from '../table';
import type { Item } from './items';
import { text } from './items';

/** [low, high] of the progress in which a row serves. */
export type Span = [low: number, high: number];
export const FOR_EVER = 999999;

/** "kind_id_count_weight" of items: `pool([100, 'gem', 20], …)`. */
export const pool = (...entries: readonly (readonly [weight: number, name: Item, n?: number])[]): string[] =>
  entries.map(([weight, name, n = 1]) => `${text(name, n)}_${weight}`);

const weightOf = (entry: string): number => Number(entry.split('_')[3]);
const rewardOf = (entry: string): string => entry.split('_').slice(0, 3).join('_');

/** "kind_id" of everything that the lists hold, each once. */
export const kindsIn = (lists: string[][]): string[] => [
  ...new Set(lists.flat().map((entry) => entry.split('_').slice(0, 2).join('_'))),
];

export function checkPool(list: string[], at: Check, reader: string): void {
  for (const entry of list) {
    at.reward(rewardOf(entry), reader);
    at.that(Number.isInteger(weightOf(entry)) && weightOf(entry) >= 0, `bad weight in ${entry}`);
  }
  at.that(
    list.some((entry) => weightOf(entry) > 0),
    'nothing can be drawn',
  );
}

/** Rows serve one after the other, without a gap, from `start` for ever. */
export function checkSpans(rows: Record<number, { drawTime: Span }>, at: Check, id: number, start: number): void {
  const [low, high] = rows[id].drawTime;
  at.that(low === (rows[id - 1] ? rows[id - 1].drawTime[1] + 1 : start), `leaves a gap before ${low}`);
  at.that(low <= high && (rows[id + 1] !== undefined || high === FOR_EVER), 'the last row serves for ever');
}
