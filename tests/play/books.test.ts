import { expect, it } from 'vitest';
import { Bookkeeper } from './bookkeeper';

/** Steps of each player. `STEPS=100000 SEED=7` for a long night. */
const STEPS = Number(process.env.STEPS ?? 250);
const SEED = Number(process.env.SEED ?? 1);

it.each(['middle', 'rich'])(
  'whatever two thumbs tap, nothing appears or disappears but by a price or a promise (save: %s)',
  async (save) => {
    const keeper = new Bookkeeper(SEED, save);
    await keeper.playSteps(STEPS);
    const { paid, got } = keeper.transactionCounts;
    expect([paid > 0, got > 0]).toEqual([true, true]);
  },
  600_000 + STEPS * 100,
);
