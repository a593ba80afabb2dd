/*
 * Checks with a square crate of 100 units which shots an obstacle stops, and on which maps an
 * obstacle counts. Bodies are registered in a BodyMgr under an id and a map type, and a shot is a
 * line between two points. Each test builds its own manager, so no obstacle carries over.
 */
import { expect, test } from 'vitest';
import { BodyMgr } from '../../src/center/bodyMgr';
import { enums } from '../../src/configs';

const { camp, outMap, room, defBuild } = enums.mapType;
const p = (x: number, y: number) => ({ x, y });
const crate = [p(0, 0), p(100, 0), p(100, 100), p(0, 100)];

// A shot is stopped even if it misses the crate narrowly: 8 units beside it is a hit, 12 units is
// not. The diagonal shot passes the corner at (0, 100) at a distance of about 14 units.
test.each([
  ['through the middle', p(-50, 50), p(150, 50), true],
  ['short of it', p(-50, 50), p(-15, 50), false],
  ['close to its side', p(-50, 108), p(150, 108), true],
  ['farther from its side', p(-50, 112), p(150, 112), false],
  ['past its corner, although their bounding boxes overlap', p(-60, 60), p(60, 180), false],
  ['from inside', p(50, 50), p(50, 50.1), true],
])('a crate stops only shots that touch it: %s', (_, from, to, stopped) => {
  const bodies = new BodyMgr();
  bodies.addBodyBox('crate', crate, outMap);
  expect(bodies.isStopBullet(from, to, outMap)).toBe(stopped);
});

test('the camp, the streets and houses have separate obstacles, and all other maps use those of the streets', () => {
  const bodies = new BodyMgr();
  const stops = () => [camp, outMap, room, defBuild].map((map) => bodies.isStopBullet(p(-50, 50), p(150, 50), map));
  bodies.addBodyBox('hut', crate, camp);
  expect(stops()).toEqual([true, false, false, false]);
  bodies.addBodyBox('crate', crate, outMap);
  // The crate was added only for outMap, and defBuild reports it as well because it uses the same
  // obstacles.
  expect(stops()).toEqual([true, true, false, true]);
  expect([bodies.isCollisionBody('hut', camp), bodies.isCollisionBody('hut', room)]).toEqual([true, false]);
  bodies.delBodyBox('hut', camp);
  expect([bodies.isCollisionBody('hut', camp), ...stops()]).toEqual([false, false, true, false, true]);
});
