/** Odds of the hero draw as the catalogue shows them, promises included. */
import { odds } from './odds';

export const heroOdds = (): number[] =>
  odds(
    [80, 17, 3, 0, 0, 0, 0],
    [
      { every: 50, tier: 2, resetBy: [2] },
      { every: 24, tier: 1, resetBy: [1, 2] },
    ],
  );
