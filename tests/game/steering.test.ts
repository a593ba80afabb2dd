/*
 * Checks the geometry that steers units around walls and trees, and keeps them inside the map and
 * on its paths. Most cases make a single call and compare it with a result that can be worked out
 * by hand. The walk around the house is a small simulation instead: each direction the tool
 * returns moves the walker, and is handed back to the tool at the next contact.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { GameTool } from '../../src/center/gameTool/GameTool';
import { env, polygonMeetsCircle, Vec, type Point } from '../../src/engine';
import { hubWith } from './field';

/** 200 x 100 around the origin. */
const house = [new Vec(-100, -50), new Vec(100, -50), new Vec(100, 50), new Vec(-100, 50)];
const down = new Vec(0, -1);

let tool: GameTool;
beforeEach(() => {
  tool = hubWith().gameTool;
});

// The radius is 15 and the top side lies at y 50, so (0, 60) touches it and (0, 80) doesn't.
// Contact removes the part of the speed that points into the wall. At (110, 60) the corner is
// about 14.1 away on the diagonal, so (0, -1) keeps only (0.5, -0.5).
describe('who touches a wall', () => {
  it.each<[what: string, at: Point, speed: Vec, slide: Vec]>([
    ['slides along it', new Vec(0, 60), new Vec(1, -1), new Vec(1, 0)],
    ['stops when pushing straight in', new Vec(0, 60), down, new Vec()],
    ['is turned away at a corner', new Vec(110, 60), down, new Vec(0.5, -0.5)],
    ['is turned away at a corner in line with a side', new Vec(110, 50), new Vec(-1, -1), down],
    ['finds nothing when it is out of reach', new Vec(0, 80), down, new Vec()],
  ])('%s', (_, at, speed, slide) => {
    const { x, y } = tool.getDirInPolygon_circle(15, at, house, speed);
    // A comparison by closeness also accepts rounding errors and negative zero.
    expect(x).toBeCloseTo(slide.x);
    expect(y).toBeCloseTo(slide.y);
  });

  it.each([
    ['one way', house],
    ['the other way', [...house].reverse()],
  ])('gets around a house whose corners run %s, wherever it comes from and goes', (_, corners) => {
    const lost: string[] = [];
    for (let from = 0; from < 360; from += 20) {
      for (let to = 0; to < 360; to += 20) {
        const target = new Vec(250, 0).rotate(to);
        let at = new Vec(250, 0).rotate(from);
        let dir = new Vec();
        // Number of steps for which the last direction from the tool is still kept.
        let held = 0;
        let steps = 0;
        // A step is 3 long and the goal zone is 10 wide, so a walker heading for the goal can't
        // jump over it. The limit of 1500 steps ends walks that circle or get stuck.
        for (; steps < 1500 && at.sub(target).length > 5; steps++) {
          held--;
          // Looks one step ahead, so that the walker turns before it enters the wall.
          if (polygonMeetsCircle(corners, at.add(dir.scale(3)), 20)) {
            ({ dir } = tool.getBestDirInPolygon_circle({ position: at, radius: 20 }, corners, target, dir));
            // After a contact, 11 free steps keep the direction, and the next one aims at the
            // target again.
            held = 12;
          } else if (held <= 0) dir = target.sub(at).normalize();
          at = at.add(dir.scale(3));
        }
        // Collects the failed pairs, so that one run names them all.
        if (steps === 1500) lost.push(`${from} to ${to}`);
      }
    }
    expect(lost).toEqual([]);
  });

  it('passes a tree on the side of its target', () => {
    const tree = { position: new Vec(), radius: 10 };
    const right = new Vec(1, 0);
    const from = new Vec(-20, -2);
    const above = tool.getBestDirInCircle_circle(tree, new Vec(50, 40), right, from);
    const below = tool.getBestDirInCircle_circle(tree, new Vec(50, -40), right, from);
    expect([above.type, below.type]).toEqual([1, 2]);
    expect(above.dir.length).toBeCloseTo(1);
    // The direction is at a right angle to the line to the tree's centre, so the walker neither
    // approaches nor leaves it at first.
    expect(above.dir.dot(tree.position.sub(from))).toBeCloseTo(0);
  });
});

// The nearest place is limited to the segment. For (13, 4) it is the end (10, 0), which is 3 and 4
// away along the axes, and so 5 in all.
it.each<[what: string, at: Point, away: number, nearest: Point, isBetween: boolean]>([
  ['beside it', new Vec(4, 3), 3, new Vec(4, 0), true],
  ['beyond its end', new Vec(13, 4), 5, new Vec(10, 0), false],
  ['on its line, before its beginning', new Vec(-2, 0), 2, new Vec(), false],
])('the nearest place of a segment for who stands %s', (_, at, away, place, isBetween) => {
  expect(tool.pointToLineDistance3(at, new Vec(), new Vec(10, 0))).toEqual([away, place, isBetween]);
});

// Beyond the walls, the centre needs at least x 115 or y 65. If the pusher stands on the same
// spot, there is no direction away from it, and the way out is upwards.
it('who stands in a wall is pushed out, away from what pushes', () => {
  const inside = { position: new Vec(80, 0), radius: 15 };
  expect(tool.getPosOutPolygonBody(house, inside, new Vec())).toEqual(new Vec(120, 0));
  expect(tool.getPosOutPolygonBody(house, inside, inside.position)).toEqual(new Vec(80, 80));
});

it('a step ends inside the map', () => {
  tool.gd.mgr_game.setLimitPosInCurMap([-50, 50, -20, 20]);
  expect(tool.getNextPos({ x: 45, y: 0 }, { x: 9, y: -30 })).toEqual({ x: 50, y: -20 });
});

describe('a stroll through the camp', () => {
  const points = Object.fromEntries(
    Object.entries({ 1: [2], 2: [1, 3, 4], 3: [2], 4: [2, 5], 5: [4, 6], 6: [5], 7: [1] }).map(([id, neighbor]) => [
      id,
      { id, neighbor, x: 0, y: 0 },
    ]),
  );

  it('leads from neighbour to neighbour, dead ends left out', () => {
    for (let i = 0; i < 50; i++) expect(tool.findWayInPosList('1', '6', points)).toEqual(['1', '2', '4', '5', '6']);
  });

  // Point 7 leads to 1, but no point leads to 7.
  it('to where no way leads is the goal alone', () => {
    const told: unknown[] = [];
    env.error = (...words) => void told.push(words);
    expect(tool.findWayInPosList('1', '7', points)).toEqual(['7']);
    expect(told).toHaveLength(1);
  });
});
