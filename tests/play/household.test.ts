import { expect, it } from 'vitest';
import { Household } from './household';

/** How many random stories to play, each with a seed of its own from `SEED` on. `RUNS=200` for a long night. */
const RUNS = Number(process.env.RUNS ?? 8);
const SEED = Number(process.env.SEED ?? 1);

it(
  'two phones, one account, a bad line: whatever is paid for comes, and comes once',
  async () => {
    let paid = 0;
    for (let seed = SEED; seed < SEED + RUNS; seed++) paid += await new Household(seed).play();
    expect(paid).toBeGreaterThan(RUNS);
  },
  60_000 + RUNS * 60_000,
);
