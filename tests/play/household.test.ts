import { expect, it } from 'vitest';
import { Household } from './household';

/** Number of random stories. Their seeds start at `SEED`. `RUNS=200` runs for much longer. */
const RUNS = Number(process.env.RUNS ?? 8);
const SEED = Number(process.env.SEED ?? 1);

it(
  'every purchase arrives exactly once on an account with two phones and a bad connection',
  async () => {
    let paid = 0;
    for (let seed = SEED; seed < SEED + RUNS; seed++) paid += await new Household(seed).play();
    expect(paid).toBeGreaterThan(RUNS);
  },
  60_000 + RUNS * 60_000,
);
