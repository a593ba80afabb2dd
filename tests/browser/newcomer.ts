import type { CDPSession, Page, Request } from 'playwright-core';
import type { GD } from '../../src/center/GD';
import type { Node, Point, PolygonCollider } from '../../src/engine';
import type { gamePlayer } from '../../src/views/units/gamePlayer';
import type { pre_door } from '../../src/views/world/pre_door';
import { tapAt } from './game-browser';

declare const androidSDK: { getInstance(): { gd: GD } };

interface ScreenState {
  /** The next point to tap, such as the target of the tutorial's hand or the button that closes a pop-up. */
  tap: Point | null;
  /**
   * The direction in which to walk. (0, 0) means standing still, for example in a fight. Null means that the hero isn't
   * on the field.
   */
  walk: Point | null;
  /** A `uiWindowType`: a tab of the camp, the streets, or the night. */
  uiWindow: number;
  day: number;
  isPaused: boolean;
  heroOnField: Point | null;
}

/** Where the thumb touches the joystick, and how far it drags the stick. */
const STICK_CENTER: Point = { x: -180, y: -320 };
const STICK_PULL = 90;

/**
 * Returns a function that chooses the direction for the joystick. If the hero gets stuck, it steers sideways for a
 * while.
 */
function createSteering(): (now: ScreenState) => Point | null {
  let from: Point = { x: 0, y: 0 };
  let stood = 0;
  let aside = 0;
  let side = 1;
  return ({ heroOnField, walk }) => {
    if (!heroOnField || !walk || !(walk.x || walk.y)) return null;
    stood = Math.hypot(heroOnField.x - from.x, heroOnField.y - from.y) > 6 ? 0 : stood + 1;
    from = heroOnField;
    if (stood > 2 && !aside) {
      aside = 5;
      side = -side;
    }
    if (!aside) return walk;
    aside--;
    return { x: walk.y * side - walk.x / 2, y: -walk.x * side - walk.y / 2 };
  };
}

/** Milliseconds per step, and milliseconds until a tap has taken effect. */
const FRAME = 100;
const TAP_EFFECT = 300;

/** Controls the game in any browser. Points are in design units from the middle of the screen, with y pointing up. */
export interface GameControls {
  /** Runs a function in the page. */
  evaluate<T>(look: () => T): Promise<T>;
  tap(at: Point): Promise<void>;
  /** Touches the screen at `to`, or moves the thumb there. Without `to`, lifts the thumb. */
  thumb(to?: Point): Promise<void>;
  /** Lets the given number of milliseconds of game time pass. */
  wait(time: number): Promise<void>;
}

/** Simulates a new player who follows the tutorial, walks, fights and goes home. */
export class Newcomer {
  private isPulling = false;
  private readonly pull = createSteering();

  constructor(private readonly controls: GameControls) {}

  /**
   * Plays until the condition holds. Throws if this takes more than `seconds`, not counting the extra waiting time
   * after taps.
   */
  async play(isThere: (now: ScreenState) => boolean, seconds: number): Promise<ScreenState> {
    const { controls } = this;
    for (let passed = 0; ; passed += FRAME) {
      const now = await controls.evaluate(readScreen);
      const isDone = isThere(now);
      const { tap } = now;
      const way = tap || isDone ? null : this.pull(now);
      if (this.isPulling && !way) {
        await controls.thumb();
        this.isPulling = false;
      }
      if (isDone) return now;
      if (passed > seconds * 1000) throw new Error(`timed out: ${JSON.stringify(now)}`);
      if (tap) {
        await controls.tap(tap);
        await controls.wait(TAP_EFFECT - FRAME);
      } else if (way) {
        const by = STICK_PULL / Math.hypot(way.x, way.y);
        if (!this.isPulling) await controls.thumb(STICK_CENTER);
        this.isPulling = true;
        await controls.thumb({ x: STICK_CENTER.x + way.x * by, y: STICK_CENTER.y + way.y * by });
      }
      await controls.wait(FRAME);
    }
  }
}

/**
 * A phone whose clock is advanced by the test. The clock stops while files load, so the test also works on a busy
 * machine.
 */
export class ManualClockPhone implements GameControls {
  private readonly openRequests = new Set<Request>();
  private isHeld = false;

  private constructor(
    private readonly page: Page,
    private readonly touches: CDPSession,
  ) {
    page.on('request', (one) => this.openRequests.add(one));
    page.on('requestfinished', (one) => this.openRequests.delete(one));
    page.on('requestfailed', (one) => this.openRequests.delete(one));
  }

  /** Call this method before opening the game. */
  static async with(page: Page): Promise<ManualClockPhone> {
    await page.clock.install();
    // The fake clock doesn't support performance marks.
    await page.addInitScript(() => {
      const marks: string[] = [];
      const kept = {
        mark: (name: string) => marks.push(name),
        getEntriesByName: (name: string) => marks.filter((mark) => mark === name),
      };
      Object.assign(performance, kept);
    });
    return new ManualClockPhone(page, await page.context().newCDPSession(page));
  }

  /**
   * After this call, time passes only in `wait`. Playwright can only stop the clock at a future time, so the clock
   * jumps ahead by a minute.
   */
  async stopClock(): Promise<void> {
    await this.page.clock.pauseAt((await this.page.evaluate(() => Date.now())) + 60_000);
  }

  evaluate<T>(question: () => T): Promise<T> {
    return this.page.evaluate(question);
  }

  tap({ x, y }: Point): Promise<void> {
    return tapAt(this.page, x, y);
  }

  async thumb(to?: Point): Promise<void> {
    const type = !to ? 'touchEnd' : this.isHeld ? 'touchMove' : 'touchStart';
    this.isHeld = !!to;
    const touchPoints = to ? [{ x: 180 + to.x / 2, y: 320 - to.y / 2 }] : [];
    await this.touches.send('Input.dispatchTouchEvent', { type, touchPoints });
  }

  async wait(time: number): Promise<void> {
    for (; time > 0; time -= FRAME) {
      while (this.openRequests.size) await new Promise((go) => setTimeout(go, 5));
      await this.page.clock.fastForward(FRAME);
    }
  }
}

/** Runs in the page. Reads the state of the game, and decides where to tap or walk. */
function readScreen(): ScreenState {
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
  const isOnField = !!hero?.isInitFinish && !hero.isDead && !mgr_game.isPause;
  const isHurt = isOnField && hero.curRoleDt.hp < hero.maxRoleHp / 2 && gd.netData.bandage > 0;
  const received = seen('layer_commonGet');
  const isLed = gd.isNewGuide || !!mgr_game.curResponseGuideIndex;
  const isHome = mgr_game.curUiWindow === 3 || mgr_game.curUiWindow === 5;
  const next =
    seen('n_finger') ||
    seen('btn_close', seen('layer_dayEnd')) ||
    seen('btn_close', seen('layer_updateNotice')) ||
    (seen('btn_close', received) && seen('n_bg', received)) ||
    seen('n_bg', seen('layer_gachaEffect')) ||
    (isHurt ? seen('btn_treat') : null) ||
    // After the tutorial, the hand no longer points to the buttons for the next sortie.
    (isHome && !isLed && !seen('ui_dayRun')
      ? seen('btn_goOut', seen('layer_goOutMap')) || seen('btn_goOut', seen('ui_map')) || seen('btn_map')
      : null);
  return {
    tap: seen('nodeTouchLimit') ? null : middle(next),
    walk: isOnField ? findWay(hero) : null,
    uiWindow: mgr_game.curUiWindow,
    day: gd.netData.surviveDay,
    isPaused: mgr_game.isPause,
    heroOnField: isOnField ? { x: hero.node.x, y: hero.node.y } : null,
  };

  /**
   * Returns the direction in which to walk: to containers while the tutorial explains them, home once the exit is open,
   * and otherwise to the nearest zombies or into a house with zombies.
   */
  function findWay({ node, curWeaponInfo, atkTarget }: gamePlayer): Point {
    const { inMapType, allloadMon, allloadCol, allloadMon_room, mapDoorPos } = mgr_game;
    const pieces = node.parent!.children;
    const away = (at: Point): number => Math.hypot(at.x - node.x, at.y - node.y);
    const here = (units: Iterable<{ mapId: string; ts: { node: Node } }>): Node[] =>
      [...units].filter(({ mapId, ts }) => mapId === inMapType && ts.node?.valid).map(({ ts }) => ts.node);

    const foes = here(allloadMon.values());
    const reach = Math.max(curWeaponInfo.atkRange, 60) * 0.8;
    if (atkTarget !== null && foes.some((foe) => away(foe) < reach)) return { x: 0, y: 0 };
    const things = mgr_game.curResponseGuideIndex === 102 ? here(allloadCol.values()) : [];
    if (things.length) return walkTo(node, things, 80, pieces);
    const isInside = inMapType.startsWith('room');
    const home = isInside ? null : mapDoorPos;
    if (foes.length && !home) return walkTo(node, foes, reach * 0.8, pieces);
    const isWorthIt = (door: Node): boolean => {
      const { buildId } = door.getComponent<pre_door>('pre_door')!;
      return isInside || [...(allloadMon_room.get(`room_${buildId}`)?.values() ?? [])].some(({ hp }) => hp > 0);
    };
    const door = home ?? pieces.find((piece) => piece.name === 'pre_door' && piece.opacity && isWorthIt(piece));
    if (!door) return { x: 0, y: 0 };
    // The door may not react until the hero has moved away from it, so he steps back during every fourth second.
    if (isInside && away(door) < 100 && mgr_game.allTimeCallNum % 4 === 0) return { x: 0, y: 1 };
    return walkTo(node, [door], 0, pieces);
  }

  /** Finds the shortest path on a grid, and returns the direction of its first steps. */
  function walkTo(from: Node, goals: readonly Point[], reach: number, pieces: readonly Node[]): Point {
    const CELL = 20;
    const BODY = 23;
    /** Height of the body's centre above the feet, in design units. */
    const UP = 14;
    const origin = from.parent!.toWorld(0, 0);
    const walls = pieces.flatMap((piece) => {
      const wall = piece.name === 'pre_door' ? null : piece.getComponent<PolygonCollider>('PolygonCollider');
      if (!wall?.enabled || !wall.points.length) return [];
      const outline = wall.world.points.map((point) => ({ x: point.x - origin.x, y: point.y - origin.y - UP }));
      const [xs, ys] = [outline.map(({ x }) => x), outline.map(({ y }) => y)];
      const [left, right] = [Math.min(...xs) - BODY, Math.max(...xs) + BODY];
      return [{ outline, left, right, low: Math.min(...ys) - BODY, high: Math.max(...ys) + BODY }];
    });
    /** Whether a point is inside the outline, or so close that the body touches it. */
    const meets = (outline: readonly Point[], x: number, y: number): boolean => {
      let isIn = false;
      for (const [i, a] of outline.entries()) {
        const b = outline[(i + 1) % outline.length];
        if (a.y > y !== b.y > y && x < a.x + ((y - a.y) / (b.y - a.y)) * (b.x - a.x)) isIn = !isIn;
        const [w, h] = [b.x - a.x, b.y - a.y];
        const t = Math.max(0, Math.min(1, ((x - a.x) * w + (y - a.y) * h) / (w * w + h * h || 1)));
        if (Math.hypot(a.x + t * w - x, a.y + t * h - y) < BODY) return true;
      }
      return isIn;
    };
    const doors = pieces.filter(({ name }) => name === 'pre_door');
    const { minX, maxX, minY, maxY } = mgr_game.limitPos;
    const isFree = (x: number, y: number): boolean =>
      x > minX &&
      x < maxX &&
      y > minY &&
      y < maxY &&
      !walls.some((w) => x > w.left && x < w.right && y > w.low && y < w.high && meets(w.outline, x, y)) &&
      !doors.some(
        (door) =>
          !goals.some((goal) => goal.x === door.x && goal.y === door.y) &&
          Math.abs(door.x - x) < door.width / 2 + BODY &&
          Math.abs(door.y - y) < door.height / 2 + BODY,
      );
    // The grid doesn't move with the hero, who would otherwise keep switching between paths.
    const start = {
      x: CELL * Math.round(from.x / CELL),
      y: CELL * Math.round(from.y / CELL),
      first: null as Point | null,
      steps: 0,
    };
    const isCaught = !isFree(start.x, start.y);
    const queue = [start];
    const been = new Set([`${start.x},${start.y}`]);
    for (const at of queue) {
      const goal = goals.find(({ x, y }) => Math.hypot(at.x - x, at.y - y) < reach + CELL);
      if (goal) {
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
        const key = `${x},${y}`;
        // If the hero is right next to a wall, the first steps may lead through blocked cells.
        if (been.has(key) || !((isCaught && at.steps < 2) || isFree(x, y))) continue;
        been.add(key);
        queue.push({ x, y, first: at.steps < 2 ? { x, y } : at.first, steps: at.steps + 1 });
      }
    }
    return { x: goals[0].x - from.x, y: goals[0].y - from.y };
  }
}
