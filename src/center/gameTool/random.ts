import { env } from '../../engine';

/** Draws an index from a list of weights. Returns 0 if all weights are 0. */
export function pickByWeight(weights: readonly number[]): number {
  let remaining = env.random() * weights.reduce((sum, weight) => sum + weight, 0);
  const picked = weights.findIndex((weight) => (remaining -= weight) < 0);
  return Math.max(picked, 0);
}

/** The last number of a text such as "7_5_20_100" is its weight. */
export const weightOf = (text: string): number => Number(text.slice(text.lastIndexOf('_') + 1));

/** Shuffles the list in place. */
export function shuffle<T>(list: T[]): T[] {
  for (let i = list.length - 1; i > 0; i--) {
    const j = Math.floor(env.random() * (i + 1));
    [list[i], list[j]] = [list[j], list[i]];
  }
  return list;
}
