import { beforeEach, describe, expect, it } from 'vitest';
import { enums } from '../../src/configs';
import { director, polygonOverlapsCircle, type Point } from '../../src/engine';
import { street, type Street } from './street';

let town: Street;
beforeEach(async () => {
  town = await street();
});
const at = (): Point => ({ x: town.hero.node.x, y: town.hero.node.y });
/** Plays that long at that many frames a second. */
const run = (seconds: number, rate: number): void => {
  for (let i = 0; i < Math.round(seconds * rate); i++) director.step(1 / rate);
};

describe.each([30, 60, 120])('at %i frames a second', (rate) => {
  it('moves at the touch, keeps its pace, stops when let go', () => {
    const { speed } = town.hero.curRoleDt;
    town.push(1, 0);
    run(2 / rate, rate);
    expect(at().x).toBeGreaterThan(0);
    run(2, rate);
    expect(at().x / speed).toBeGreaterThan(120);
    expect(at().x / speed).toBeLessThan(130);
    town.push(0, 0);
    const { x } = at();
    run(0.5, rate);
    expect(at().x).toBe(x);
  });

  it('glides along walls of every slope at full pace and never enters them', () => {
    town.wall([-900, 100], [0, 100], [300, 400], [900, 400], [900, 700], [-900, 700]);
    const wall = [...director.scene!.findDeep('pre_build')!.components].find((c) => 'points' in c) as never as {
      world: { points: Point[] };
    };
    town.hero.teleport({ x: -300, y: 0 });
    const { speed } = town.hero.curRoleDt;
    town.push(Math.SQRT1_2, Math.SQRT1_2);
    for (let second = 0; second < 4; second++) {
      const before = at();
      run(1, rate);
      const way = Math.hypot(at().x - before.x, at().y - before.y);
      expect(way / speed / 60, `second ${second}`).toBeGreaterThan(0.85);
      const { center, radius } = town.hero.circle.world;
      expect(polygonOverlapsCircle(wall.world.points, center, radius - 8)).toBe(false);
    }
  });

  it('gets free at once from a corner, and from any place along a wall', () => {
    town.wall([100, -500], [150, -500], [150, 500], [-500, 500], [-500, 450], [100, 450]);
    town.push(0.8, 0.6);
    run(6, rate);
    const corner = at();
    expect(corner.x).toBeLessThan(100);
    expect(corner.y).toBeLessThan(450);
    run(0.5, rate);
    expect(Math.hypot(at().x - corner.x, at().y - corner.y)).toBeLessThan(2);
    town.push(-1, 0);
    run(0.1, rate);
    expect(corner.x - at().x).toBeGreaterThan(8);
  });

  it('passes no thin fence, walks through friends and around zombies', async () => {
    town.wall([60, -900], [66, -900], [66, 900], [60, 900]);
    town.push(1, 0);
    run(2, rate);
    expect(at().x).toBeLessThan(60);
    town.hero.teleport({ x: 0, y: 0 });
    await town.friend(2, -60, 0);
    town.push(-1, 0);
    run(1.5, rate);
    expect(at().x).toBeLessThan(-150);
    const zombie = town.target(-400, 0).node;
    let least = Infinity;
    for (let i = 0; i < 3 * rate; i++) {
      run(1 / rate, rate);
      least = Math.min(least, Math.hypot(at().x - zombie.x, at().y + 8 - zombie.y));
    }
    expect(least).toBeGreaterThan(18 + 20 - 9);
    expect(at().x).toBeLessThan(-500);
  });
});

it('a closed ring of zombies holds nobody for long', () => {
  for (let i = 0; i < 10; i++) town.target(48 * Math.cos((i * Math.PI) / 5), 8 + 48 * Math.sin((i * Math.PI) / 5));
  run(0.1, 60);
  town.push(1, 0);
  run(0.3, 60);
  expect(at().x).toBeLessThan(25);
  run(2, 60);
  expect(at().x).toBeGreaterThan(150);
});

it('waits for the thumb after a door, not after a stun', () => {
  town.push(1, 0);
  town.play.step(0.2);
  town.hit(town.hero, 10, { giddyTime: 0.5 });
  const { x } = at();
  town.play.step(0.4);
  expect(at().x).toBe(x);
  town.play.step(0.4);
  expect(at().x).toBeGreaterThan(x + 20);

  const { hero, gd } = town;
  const move = { roleId: 0, type: 1, mapId: 'room_b5', n_parent: hero.node.parent!, initPos: { x: -200, y: 50 } };
  gd.mgr_event.emit('onTransmitNewMapDt', move);
  town.play.step(0.3);
  expect(at()).toEqual({ x: -200, y: 50 });
  expect(gd.mgr_game.curMapType).toBe(enums.mapType.room);
  town.push(1, 0);
  town.play.step(0.1);
  expect(at().x).toBeGreaterThan(-200);
});
