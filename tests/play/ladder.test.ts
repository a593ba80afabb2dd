import { expect, it } from 'vitest';
import { Climber } from './ladder';

const { DAYS = '7', SEED = '1' } = process.env;

it(`${DAYS} days on the ladder pay each round once, whatever the line does and whenever the page is closed`, async () => {
  const climber = new Climber(Number(SEED));
  await climber.play(Number(DAYS));
  const { paid, ranks, attacked, fights, seasons } = climber;
  if (process.env.DAYS) console.log({ paid, ranks, attacked, fights, seasons });
  expect(new Set(paid).size).toBe(paid.length);
  expect(paid.length).toBeGreaterThan(0);
  expect([fights > 0, attacked > 0]).toEqual([true, true]);
  expect(Math.min(...ranks)).toBeLessThan(50);
});
