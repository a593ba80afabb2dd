/*
 * Steers the hero with a simulated joystick and checks where he ends up among walls, companions
 * and zombies. Each test starts in a new street, adds its obstacles, pushes the stick and then
 * runs frames. The stick keeps its direction until it is pushed again, so a test can change the
 * surroundings while the hero keeps walking.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { enums } from '../../src/configs';
import { director, polygonOverlapsCircle, type Point } from '../../src/engine';
import { openStreet, type TestStreet } from './street';

let street: TestStreet;
beforeEach(async () => {
  street = await openStreet();
});
const heroPosition = (): Point => ({ x: street.hero.node.x, y: street.hero.node.y });
/**
 * Runs whole frames of equal length, so the time is rounded to the frame rate. For example, `2 /
 * rate` seconds are exactly two frames at each rate.
 */
const playFor = (seconds: number, rate: number): void => {
  for (let i = 0; i < Math.round(seconds * rate); i++) director.step(1 / rate);
};

describe.each([30, 60, 120])('the hero at %i frames per second', (rate) => {
  it('moves as soon as the joystick is used, keeps a constant speed, and stops when it is released', () => {
    const { speed } = street.hero.curRoleDt;
    street.pushStick(1, 0);
    playFor(2 / rate, rate);
    expect(heroPosition().x).toBeGreaterThan(0);
    playFor(2, rate);
    // Speed is measured in units per sixtieth of a second. Two seconds plus the two frames above
    // give 120 + 4 = 124 at 30 frames per second, and 121 at 120.
    expect(heroPosition().x / speed).toBeGreaterThan(120);
    expect(heroPosition().x / speed).toBeLessThan(130);
    street.pushStick(0, 0);
    const { x } = heroPosition();
    playFor(0.5, rate);
    expect(heroPosition().x).toBe(x);
  });

  it('slides along straight and sloping walls at almost full speed, and never enters them', () => {
    // The lower edge of this wall is flat at y = 100, climbs at 45 degrees from x = 0 to 300, and
    // is flat again at y = 400.
    street.addWall([-900, 100], [0, 100], [300, 400], [900, 400], [900, 700], [-900, 700]);
    const wall = [...director.scene!.findDeep('pre_build')!.components].find((c) => 'points' in c) as never as {
      world: { points: Point[] };
    };
    street.hero.teleport({ x: -300, y: 0 });
    const { speed } = street.hero.curRoleDt;
    street.pushStick(Math.SQRT1_2, Math.SQRT1_2);
    for (let second = 0; second < 4; second++) {
      const before = heroPosition();
      playFor(1, rate);
      const distance = Math.hypot(heroPosition().x - before.x, heroPosition().y - before.y);
      // The stick points 45 degrees into the flat parts. Keeping only the part of the movement
      // along the wall would give about 0.71 of full speed, which is too slow here.
      expect(distance / speed / 60, `second ${second}`).toBeGreaterThan(0.85);
      // The circle is made 8 units smaller for this check, so a slight overlap with the wall is
      // accepted and a deeper one is not.
      const { center, radius } = street.hero.circle.world;
      expect(polygonOverlapsCircle(wall.world.points, center, radius - 8)).toBe(false);
    }
  });

  it('can leave a corner immediately', () => {
    // The inner corner is at (100, 450), and the stick pushes the hero into both arms at once.
    street.addWall([100, -500], [150, -500], [150, 500], [-500, 500], [-500, 450], [100, 450]);
    street.pushStick(0.8, 0.6);
    playFor(6, rate);
    const corner = heroPosition();
    expect(corner.x).toBeLessThan(100);
    expect(corner.y).toBeLessThan(450);
    playFor(0.5, rate);
    // Held in the corner, the hero must rest almost still and not shake between the two walls.
    expect(Math.hypot(heroPosition().x - corner.x, heroPosition().y - corner.y)).toBeLessThan(2);
    street.pushStick(-1, 0);
    playFor(0.1, rate);
    expect(corner.x - heroPosition().x).toBeGreaterThan(8);
  });

  it("can't pass a thin fence, but walks through companions and around zombies", async () => {
    // The fence is only 6 units thick, so a long frame at 30 frames per second must not carry the
    // hero across it.
    street.addWall([60, -900], [66, -900], [66, 900], [60, 900]);
    street.pushStick(1, 0);
    playFor(2, rate);
    expect(heroPosition().x).toBeLessThan(60);
    street.hero.teleport({ x: 0, y: 0 });
    await street.addFriend(2, -60, 0);
    street.pushStick(-1, 0);
    playFor(1.5, rate);
    expect(heroPosition().x).toBeLessThan(-150);
    const zombie = street.addDummyEnemy(-400, 0).node;
    let nearest = Infinity;
    for (let i = 0; i < 3 * rate; i++) {
      playFor(1 / rate, rate);
      // Measured after every single frame, because the closest moment lies somewhere in the middle
      // of the walk.
      nearest = Math.min(nearest, Math.hypot(heroPosition().x - zombie.x, heroPosition().y + 8 - zombie.y));
    }
    expect(nearest).toBeGreaterThan(18 + 20 - 9);
    // The zombie stands at x = -400, directly in the way. Getting past -500 shows that the hero
    // went around it instead of stopping at a distance.
    expect(heroPosition().x).toBeLessThan(-500);
  });
});

it("a closed ring of zombies can't hold the hero for long", () => {
  // Ten zombies on a circle of radius 48 are only about 30 units apart, and the first one stands
  // right in the hero's path.
  for (let i = 0; i < 10; i++)
    street.addDummyEnemy(48 * Math.cos((i * Math.PI) / 5), 8 + 48 * Math.sin((i * Math.PI) / 5));
  playFor(0.1, 60);
  street.pushStick(1, 0);
  playFor(0.3, 60);
  // This shows that the ring does hold him at first. Without it, the last check would also pass if
  // zombies never blocked anyone.
  expect(heroPosition().x).toBeLessThan(25);
  playFor(2, 60);
  expect(heroPosition().x).toBeGreaterThan(150);
});

it('the hero walks on after a stun, but stands still after going through a door until the joystick moves', () => {
  street.pushStick(1, 0);
  street.game.step(0.2);
  street.hit(street.hero, 10, { giddyTime: 0.5 });
  const { x } = heroPosition();
  street.game.step(0.4);
  expect(heroPosition().x).toBe(x);
  // This brings the time to 0.8 seconds, which is 0.3 after the stun. The stick wasn't pushed
  // again, so its old direction must still count.
  street.game.step(0.4);
  expect(heroPosition().x).toBeGreaterThan(x + 20);

  const { hero, gd } = street;
  const move = { roleId: 0, type: 1, mapId: 'room_b5', n_parent: hero.node.parent!, initPos: { x: -200, y: 50 } };
  gd.mgr_event.emit('onTransmitNewMapDt', move);
  street.game.step(0.3);
  expect(heroPosition()).toEqual({ x: -200, y: 50 });
  expect(gd.mgr_game.curMapType).toBe(enums.mapType.room);
  // The direction is the same as before the door. Pushing the stick again is what starts the hero,
  // not a different direction.
  street.pushStick(1, 0);
  street.game.step(0.1);
  expect(heroPosition().x).toBeGreaterThan(-200);
});
