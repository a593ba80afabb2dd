/*
 * Lets one simulated player visit a ladder for the chosen number of days, then compares the
 * rewards he was paid with the rewards he was owed.
 */
import { afterAll, expect, it } from 'vitest';
import { settings } from '../../src/configs/settings';
import { Climber, type LadderName } from './ladder';

const { DAYS = '7', SEED = '1', LADDER = 'duels' } = process.env;
afterAll(() => void (settings.newcomersLadder = false));

it(`in ${DAYS} days on a bad connection, each reward for a rank is paid exactly once, even if the page is closed at any moment`, async () => {
  const climber = new Climber(Number(SEED), LADDER as LadderName);
  await climber.play(Number(DAYS));
  const { paid, owed, ranks, timesAttacked, fights, seasons } = climber;
  if (process.env.DAYS) console.log({ paid, owed, ranks, timesAttacked, fights, seasons });
  expect(new Set(paid).size).toBe(paid.length);
  expect(paid.length).toBeGreaterThan(0);
  // Checked in this direction only, because a visit that ends early can pay a reward without
  // noting it as owed.
  expect([...owed].filter((round) => !paid.includes(round))).toEqual([]);
  expect([fights > 0, timesAttacked > 0]).toEqual([true, true]);
  expect(Math.min(...ranks)).toBeLessThan(LADDER === 'duels' ? 50 : 100);
});
