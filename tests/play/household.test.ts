import { expect, it } from 'vitest';
import { Household } from './household';

/** Number of random stories, with consecutive seeds starting at `SEED`. Set `RUNS=200` for a much longer run. */
const RUNS = Number(process.env.RUNS ?? 8);
const SEED = Number(process.env.SEED ?? 1);

it(
  'every purchase arrives exactly once, even with two phones and a bad connection',
  async () => {
    let paid = 0;
    for (let seed = SEED; seed < SEED + RUNS; seed++) paid += await new Household(seed).play();
    expect(paid).toBeGreaterThan(RUNS);
  },
  60_000 + RUNS * 60_000,
);
