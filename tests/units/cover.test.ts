/*
 * Checks that cover is fair: the hero and a zombie are pinned at chosen spots near an obstacle,
 * and the hits on both are recorded for about six seconds. addCover places the obstacle and
 * returns its corners, whoIsHit runs one duel and returns the names of those who were hit, and the
 * tests compare that string. A new street is opened before each test, so an obstacle never carries
 * over to the next one.
 */
import { beforeEach, expect, it } from 'vitest';
import { enums } from '../../src/configs';
import { polygonOverlapsCircle, type Point } from '../../src/engine';
import { pre_dec } from '../../src/views/world/pre_dec';
import { putZombie } from '../../src/views/world/zombies';
import { openStreet, type TestStreet } from './street';

const { mapType, weaponType } = enums;

const RIFLE = 12;
/** Type of a decoration that stops shots. */
const SANDBAGS = 25;
const IMMORTAL = 1e12;

let street: TestStreet;
beforeEach(async () => {
  street = await openStreet(({ netData }) => {
    netData.weaponBag[77] = { type: RIFLE, level: 1 } as never;
    netData.playerInfo.weapon_lr = 77;
  });
  street.gd.setWeapomAtkType(weaponType.ranged);
});

/** Adds sandbags in the middle of the street, and returns their corners. */
function addCover(width: number, depth: number): Point[] {
  const node = street.gd.mgr_pool.createN_dec();
  street.hero.node.parent!.addChild(node);
  node.setPosition(0, 0);
  // The factor x in the second coordinate makes the corners follow the outline instead of crossing
  // it. For 156 by 32 they are (-78, 16), (-78, -16), (78, -16) and (78, 16).
  const arrPoint = [-1, 1].flatMap((x) => [-1, 1].map((y) => ({ x: (x * width) / 2, y: (x * y * depth) / 2 })));
  const place = { type: SANDBAGS, x: 0, y: 0, w: width, h: depth, arrPoint };
  node.getComponent(pre_dec)!.initInfo(SANDBAGS, 'dec_cover', mapType.outMap, place);
  return arrPoint;
}

/** Keeps the hero and a zombie in their places for a while, and returns which of them were hit. */
async function whoIsHit(type: number, heroAt: Point, at: Point): Promise<string> {
  const { gd, game, hero } = street;
  const Id = 'map_1_b1_1';
  const zombie = putZombie(gd, hero.node.parent!, { Id, type, at, mapId: 'map_1', mapType: mapType.outMap });
  await game.until(() => zombie.isInitFinish, 'the zombie');
  const hits = [game.hear('onGameAtkgamePlayer'), game.hear(`onGameAtk${Id}`)];
  // Places, health and bullets are restored before each step of 0.1, so that neither movement nor
  // a death nor an empty gun decides the result.
  for (let time = 0; time < 6; time += 0.1) {
    gd.netData.bullet = 1000;
    hero.curRoleDt.hp = hero.maxRoleHp = zombie.curRoleDt.hp = IMMORTAL;
    hero.teleport(heroAt);
    zombie.node.setPosition(at.x, at.y);
    zombie.resetCirclePos();
    game.step(0.1);
  }
  for (const heard of hits) gd.mgr_event.targetOff(heard);
  zombie.clearMySelf();
  game.step(1);
  return ['hero', 'zombie'].filter((_, i) => hits[i].length).join(' and ');
}

it.each([
  ['bites', 1, 55],
  ['throws', 4, 220],
  ['shoots', 9, 220],
  ['slams the ground', 12, 110],
])('beside sandbags, a zombie that %s can hit an armed hero if and only if he can hit it', async (_, type, gap) => {
  const sandbags = addCover(156, 32);
  const isFree = ({ x, y }: Point): boolean => !polygonOverlapsCircle(sandbags, { x, y: y + 14 }, 24);
  const seen = new Set<string>();
  for (const hero of [
    { x: 0, y: -56 },
    { x: 0, y: 28 },
    { x: 104, y: -14 },
  ]) {
    for (let angle = 0; angle < 2 * Math.PI; angle += Math.PI / 6) {
      const zombie = { x: hero.x + gap * Math.cos(angle), y: hero.y + gap * Math.sin(angle) };
      if (!isFree(zombie)) continue;
      seen.add(await whoIsHit(type, hero, zombie));
    }
  }
  // Places where nobody was hit are allowed. A one-sided result would stay in the set and fail the
  // test, and so would a set without any hits.
  seen.delete('');
  expect([...seen]).toEqual(['hero and zombie']);
});

it('a zombie that throws from outside the map can be hit there', async () => {
  street.gd.mgr_game.setLimitPosInCurMap([-100, 100, -100, 100]);
  for (const [x, y] of [
    [220, 0],
    [-220, 0],
    [0, -220],
  ])
    expect(await whoIsHit(4, { x: 0, y: 0 }, { x, y })).toBe('hero and zombie');
});

it('a hero with his back to a wall can shoot along it, and can hit a zombie around its corner', async () => {
  addCover(600, 32);
  expect(await whoIsHit(9, { x: 0, y: 17 }, { x: 200, y: 21 })).toBe('hero and zombie');
  // The wall ends at x = 300 and its upper edge is at y = 16: the hero stands just above that
  // edge, the zombie beyond the end and below the edge.
  expect(await whoIsHit(1, { x: 288, y: 17 }, { x: 319, y: -11 })).toBe('hero and zombie');
});

it('a house between the hero and a zombie protects both', async () => {
  addCover(300, 140);
  for (const type of [4, 9]) expect(await whoIsHit(type, { x: 0, y: -120 }, { x: 0, y: 100 })).toBe('');
});
