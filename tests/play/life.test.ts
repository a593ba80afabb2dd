/*
 * Runs one simulated player for four days and checks the logs that he hands over day by day.
 */
import { expect, it } from 'vitest';
import type { DayLog } from '../../scripts/lib/playtest/diary';
import { Player } from '../../scripts/lib/playtest/player';

it('a simulated player uses all basic features within four days', async () => {
  const days: DayLog[] = [];
  const tell = (day: DayLog): void => void days.push(day);
  await new Player('usual', 'all', 1, tell, () => {}).play(4);
  expect(days.map(({ day }) => day)).toEqual([1, 2, 3, 4]);
  // Merges the actions of all days, so a feature counts even if it was used on one day only.
  const actions = new Set(days.flatMap((day) => Object.keys(day.routineActions)));
  expect([...actions]).toEqual(
    expect.arrayContaining(['task', 'claim', 'crate', 'recruit', 'companion', 'gear levels', 'hero level']),
  );
  expect(days.every(({ time, kills, searched }) => time > 30 && kills > 5 && searched > 0)).toBe(true);
});
