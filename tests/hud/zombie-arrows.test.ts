/*
 * Places dummy zombies on a street and reads the arrows that point to those outside the screen.
 * Each test works through one street step by step, so zombies placed earlier still count in later
 * checks. The helper shown lets the game run for half a second first, and reduces each visible
 * arrow to its side of the screen and its rounded angle.
 */
import { expect, it } from 'vitest';
import { enums } from '../../src/configs';
import type { Node } from '../../src/engine';
import { openStreet, type TestStreet } from '../units/street';

const shown = ({ game }: TestStreet): number[][] => {
  game.step(0.5);
  const marks: readonly Node[] = game.node('n_zombieArrows').children;
  return marks.filter(({ live }) => live).map(({ x, y, angle }) => [Math.sign(x), Math.sign(y), Math.round(angle)]);
};

it('arrows at the edge of the screen point to the last zombies, and always to a boss', async () => {
  const street = await openStreet();
  const boss = Object.entries(street.gd.mgr_table.getT_monConfig()).find(
    ([, { isBoss }]) => isBoss === enums.monRank.boss,
  )!;
  street.addDummyEnemy(100, 0);
  expect(shown(street)).toEqual([]);
  street.addDummyEnemy(900, 0);
  expect(shown(street)).toEqual([[1, expect.any(Number), expect.closeTo(0, -1)]]);
  // Five zombies are too many for arrows, although four of them are out of sight.
  for (const x of [-900, -800, -700]) street.addDummyEnemy(x, 0);
  expect(shown(street)).toEqual([]);
  street.addDummyEnemy(0, 950, Number(boss[0]));
  expect(shown(street)).toEqual([[expect.any(Number), 1, 90]]);
});

it('if no zombie is visible, one arrow points to the nearest one', async () => {
  const street = await openStreet();
  const [right] = [900, -700, -900, -1100].map((x) => street.addDummyEnemy(x, 0).node);
  const toTheLeft = [[-1, expect.any(Number), expect.closeTo(180, -1)]];
  expect(shown(street)).toEqual(toTheLeft);
  // The arrow turns only if another zombie is clearly nearer.
  right.x = 650;
  // 650 is nearer than 700 by only 50, which isn't enough to turn the arrow. At 450 the lead is
  // 250, and it turns.
  expect(shown(street)).toEqual(toTheLeft);
  right.x = 450;
  expect(shown(street)).toEqual([[1, expect.any(Number), expect.any(Number)]]);
  street.addDummyEnemy(100, 0);
  expect(shown(street)).toEqual([]);
});

it('an arrow moves up to avoid the buttons', async () => {
  const street = await openStreet();
  const { node } = street.addDummyEnemy(100, -900);
  street.game.step(0.3);
  const arrow = street.game.node('n_foe');
  const edge = arrow.y;
  node.x += 250;
  street.game.step(1 / 60);
  // After one frame the arrow has risen by less than 100 of the more than 250 units, so it glides
  // instead of jumping.
  expect(arrow.y - edge).toBeGreaterThan(0);
  expect(arrow.y - edge).toBeLessThan(100);
  street.game.step(0.5);
  expect(arrow.y - edge).toBeGreaterThan(250);
});
