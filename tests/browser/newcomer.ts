import type { Page } from 'playwright-core';
import type { GD } from '../../src/center/GD';
import type { Node, Point, PolygonCollider } from '../../src/engine';
import type { gamePlayer } from '../../src/views/units/gamePlayer';
import { tapAt } from './served';

declare const androidSDK: { getInstance(): { gd: GD } };

interface Sight {
  /** What he is shown to tap: by the hand, or as the only way on. */
  tap: Point | null;
  /** Where his thumb pulls the hero; nowhere while he fights. */
  walk: Point | null;
  window: number;
  day: number;
  isPaused: boolean;
  hero: Point | null;
}

/** Where the thumb lies, and how far it pulls. */
const REST: Point = { x: 90, y: 480 };
const PULL = 45;

/**
 * Somebody who plays for the first time, with real touches: he taps what he is shown, and walks, fights and goes home as
 * the arrows lead. Plays until something holds.
 */
export async function play(page: Page, isThere: (now: Sight) => boolean, seconds: number): Promise<Sight> {
  const phone = await page.context().newCDPSession(page);
  let isPulling = false;
  const touch = async (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]): Promise<void> => {
    isPulling = type !== 'touchEnd';
    await phone.send('Input.dispatchTouchEvent', { type, touchPoints });
  };
  for (const end = Date.now() + seconds * 1000; ; await page.waitForTimeout(60)) {
    const now = await page.evaluate(look);
    const isDone = isThere(now);
    const { tap, walk } = now;
    const length = walk && !tap && !isDone ? Math.hypot(walk.x, walk.y) : 0;
    if (isPulling && !length) await touch('touchEnd');
    if (isDone) return now;
    if (Date.now() > end) throw new Error(`lost: ${JSON.stringify(now)}`);
    if (tap) {
      await tapAt(page, tap.x, tap.y);
      await page.waitForTimeout(250);
    } else if (walk && length) {
      if (!isPulling) await touch('touchStart', REST);
      await touch('touchMove', {
        x: REST.x + (walk.x / length) * PULL,
        y: REST.y - (walk.y / length) * PULL,
      });
    }
  }
}

/** Runs in the page: what somebody sees who looks at the screen, and where he would walk. */
function look(): Sight {
  const { gd } = androidSDK.getInstance();
  const { mgr_game } = gd;
  let scene: Node = gd.uiRes.node;
  while (scene.parent) scene = scene.parent;
  const seen = (name: string, under: Node | null = scene): Node | null => {
    const node = under?.findDeep(name);
    return node?.live && node.opacity ? node : null;
  };
  const middle = (node: Node | null): Point | null =>
    node && node.toWorld((0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height);

  const hero = mgr_game.playerTs as gamePlayer | null;
  const isOut = !!hero?.isInitFinish && !hero.isDead && !mgr_game.isPause;
  const isHurt = isOut && hero.curRoleDt.hp < hero.maxRoleHp / 2 && gd.netData.bandage > 0;
  const received = seen('layer_commonGet');
  const next =
    seen('n_finger') ||
    seen('btn_close', seen('layer_dayEnd')) ||
    (seen('btn_close', received) && seen('n_bg', received)) ||
    seen('n_bg', seen('layer_gachaEffect')) ||
    (isHurt ? seen('btn_treat') : null);
  return {
    tap: seen('nodeTouchLimit') ? null : middle(next),
    walk: isOut ? findWay(hero) : null,
    window: mgr_game.curUiWindow,
    day: gd.netData.surviveDay,
    isPaused: mgr_game.isPause,
    hero: isOut ? { x: hero.node.x, y: hero.node.y } : null,
  };

  /** To the next zombie, to what can be searched while he learns it, then out of the house and home. */
  function findWay({ node, curWeaponInfo, atkTarget }: gamePlayer): Point {
    const pieces = node.parent!.children;
    const doors = pieces.filter(({ name, opacity }) => name === 'pre_door' && opacity);
    const near = (a: Point, b: Point): number => Math.hypot(a.x - b.x, a.y - b.y);
    const nearest = (units: Iterable<{ mapId: string; ts: { node: Node } }>): Node | undefined =>
      [...units]
        .filter(({ mapId, ts }) => mapId === mgr_game.inMapType && ts.node?.live)
        .map(({ ts }) => ts.node)
        .sort((a, b) => near(a, node) - near(b, node))[0];

    const isLearning = mgr_game.curResponseGuideIndex === 102;
    const isInside = mgr_game.inMapType.startsWith('room');
    const foe = nearest(mgr_game.allloadMon.values());
    const home = mgr_game.mapDoorPos;
    const reach = Math.max(curWeaponInfo.atkRange, 60) * 0.8;
    if (foe && near(foe, node) < reach && atkTarget !== null) return { x: 0, y: 0 };
    const thing = isLearning ? nearest(mgr_game.allloadCol.values()) : undefined;
    const goal = thing ?? (isInside ? doors[0] : (home ?? foe));
    if (!goal) return { x: 0, y: 0 };
    const isDoor = !thing && (isInside || !!home);
    return walkTo(node, goal, thing ? 80 : isDoor ? 20 : reach * 0.8, pieces);
  }

  /** The first steps of the shortest way over a grid. */
  function walkTo(from: Node, goal: Point, reach: number, pieces: readonly Node[]): Point {
    const CELL = 24;
    const BODY = 24;
    const origin = from.parent!.toWorld(0, 0);
    const walls = pieces.flatMap((piece) => {
      const wall = piece.name === 'pre_door' ? null : piece.getComponent<PolygonCollider>('PolygonCollider');
      if (!wall?.enabled || !wall.points.length) return [];
      const points = wall.world.points.map(({ x, y }) => ({ x: x - origin.x, y: y - origin.y }));
      const [xs, ys] = [points.map(({ x }) => x), points.map(({ y }) => y)];
      return [{ left: Math.min(...xs), right: Math.max(...xs), low: Math.min(...ys), high: Math.max(...ys) }];
    });
    const { minX, maxX, minY, maxY } = mgr_game.limitPos;
    const isFree = (x: number, y: number): boolean =>
      x > minX &&
      x < maxX &&
      y > minY &&
      y < maxY &&
      !walls.some(
        ({ left, right, low, high }) =>
          x > left - BODY && x < right + BODY && y + 14 > low - BODY && y + 14 < high + BODY,
      ) &&
      !pieces.some(
        (door) =>
          door.name === 'pre_door' &&
          (door.x !== goal.x || door.y !== goal.y) &&
          Math.abs(door.x - x) < door.width / 2 + BODY &&
          Math.abs(door.y - y) < door.height / 2 + BODY,
      );
    const start = { x: from.x, y: from.y, first: null as Point | null, steps: 0 };
    const queue = [start];
    const been = new Set(['0,0']);
    for (const at of queue) {
      if (Math.hypot(at.x - goal.x, at.y - goal.y) < reach + CELL) {
        const to = at.first ?? goal;
        return { x: to.x - from.x, y: to.y - from.y };
      }
      for (const [i, j] of [
        [1, 0],
        [-1, 0],
        [0, 1],
        [0, -1],
        [1, 1],
        [1, -1],
        [-1, 1],
        [-1, -1],
      ]) {
        const [x, y] = [at.x + i * CELL, at.y + j * CELL];
        const key = `${Math.round((x - from.x) / CELL)},${Math.round((y - from.y) / CELL)}`;
        // Who stands close to a wall gets away from it all the same.
        if (been.has(key) || !(at.steps < 2 || isFree(x, y))) continue;
        been.add(key);
        queue.push({ x, y, first: at.steps < 2 ? { x, y } : at.first, steps: at.steps + 1 });
      }
    }
    return { x: goal.x - from.x, y: goal.y - from.y };
  }
}
