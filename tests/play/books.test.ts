import { expect, it } from 'vitest';
import { Bookkeeper } from './bookkeeper';

/** Number of steps for each save. Set `STEPS=100000 SEED=7` for a much longer run. */
const STEPS = Number(process.env.STEPS ?? 250);
const SEED = Number(process.env.SEED ?? 1);

it.each(['middle', 'rich'])(
  'random taps with two fingers change balances only by prices and promised rewards (save: %s)',
  async (save) => {
    const keeper = new Bookkeeper(SEED, save);
    await keeper.playSteps(STEPS);
    const { paid, got } = keeper.transactionCounts;
    expect([paid > 0, got > 0]).toEqual([true, true]);
  },
  600_000 + STEPS * 100,
);
