import { expect, it } from 'vitest';
import { Monkey } from './monkey';

/** Minutes of game time. Set `MINUTES=600 SEED=7` for a much longer run. */
const MINUTES = Number(process.env.MINUTES ?? 6);
const SEED = Number(process.env.SEED ?? 1);

it.each([undefined, 'middle', 'rich'])(
  'random taps never cause an error, a dead end or lost progress (save: %s)',
  async (save) => {
    const monkey = new Monkey(SEED, save);
    await monkey.play(MINUTES);
    expect(monkey.launches).toBeGreaterThan(1);
    expect(monkey.screens.size).toBeGreaterThan(5);
  },
  600_000 + MINUTES * 20_000,
);
