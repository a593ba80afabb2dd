/*
 * Runs the whole game without a screen and checks the camp: the people who stroll in it, the
 * camera, touch input, buildings, nights and gaps in the data tables. Each test boots its own game
 * through start, which stores it in the shared variable that the helpers read, so no helper works
 * before start has finished. Tests then send input or events, advance time with game.step, and
 * look at nodes, manager state or recorded events. Changes to the viewport and settings outlive a
 * game, so they are undone after each test.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { UnorderedTeam } from '../../src/center/actions/unorderedTeam';
import { CAMERA_FIXED, CAMERA_FOLLOW } from '../../src/center/gameMgr/state';
import { enums, settings } from '../../src/configs';
import {
  Camera,
  input,
  Node,
  PolygonCollider,
  polygonOverlapsCircle,
  Skeleton,
  Sprite,
  viewport,
  type Point,
} from '../../src/engine';
import { game as scene } from '../../src/scenes/game';
import type { pre_mon } from '../../src/views/units/zombie/pre_mon';
import { CampBuilding } from '../../src/views/world/pre_campBuild/campBuilding';
import { boot, type GameOptions, type TestGame } from '../../headless/harness';

let game: TestGame;
async function start(options: GameOptions = {}): Promise<void> {
  game = await boot({ scene, ...options });
  await game.until(() => game.find('ui_gameTop'), 'start of play');
  // Wait for the server's time.
  await game.wait(0.3);
}
// These two objects are shared by all tests here. Without the reset, the tablet's size or the
// defence lines would leak into the tests that follow.
afterEach(() => {
  Object.assign(viewport, { width: 720, height: 1280 });
  settings.defenceLines = false;
});

const content = () => game.node('pre_camp/layer_content');
const building = (type: number) => game.view(`pre_campBuild_${type}`, CampBuilding);
/** Returns the point on the ground below a finger. */
const groundAt = ({ x, y }: Point): Point => Camera.toWorld(x, y);

describe('people who walk through the camp', () => {
  it('come and go for ten minutes, take breaks, and never walk into a wall', async () => {
    await start({ prepare: (gd) => [2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12].forEach((hero) => gd.addFriend(hero)) });
    const { allloadNpc } = game.gd.mgr_game;
    const walls = content()
      .children.map((piece) => piece.getComponent(PolygonCollider)!)
      .filter((wall) => wall?.world.points.length);
    // Guards the wall check below, which would pass without testing anything if no colliders were
    // found.
    expect(walls.length).toBeGreaterThan(60);

    const TICK = 0.05;
    const faults = new Set<string>();
    const walks = new Map<string, { x: number; y: number; still: number }>();
    let [homecomings, rests, maxStrollers] = [0, 0, 0];
    for (let tick = 0; tick < 600 / TICK; tick++) {
      game.step(TICK);
      maxStrollers = Math.max(maxStrollers, allloadNpc.size);
      // A stroller who is no longer in allloadNpc has gone home. Map.delete returns true for a
      // known id, so each departure adds 1, and a later return of the same id starts a new record.
      for (const id of walks.keys()) if (!allloadNpc.has(id)) homecomings += Number(walks.delete(id));
      for (const { Id, ts } of allloadNpc.values()) {
        const { x, y } = ts.node;
        // A newcomer is compared with their own position, so the first tick counts as one tick of
        // standing still and never as a jump.
        const before = walks.get(Id) ?? { x, y, still: 0 };
        const distance = Math.hypot(before.x - x, before.y - y);
        const still = distance ? 0 : before.still + 1;
        walks.set(Id, { x, y, still });
        // 18 ticks of 0.05 s are 0.9 s of standing still. The test for equality counts a long
        // break once, not again on every further tick.
        if (still === 18) rests++;
        if (still * TICK > 5.5) faults.add(`${Id} is stuck at ${x}, ${y}`);
        if (distance > 5) faults.add(`${Id} jumps at ${x}, ${y}`);
        for (const { world } of walls) {
          const { box, points } = world;
          // A cheap filter before the exact test. The circle has radius 14 and its centre is 6
          // above the node, so it reaches at most 20 from the node, upwards. A margin of 20
          // therefore can't skip a wall that the circle touches.
          const isNear = x > box.x - 20 && x < box.x + box.width + 20 && y > box.y - 20 && y < box.y + box.height + 20;
          if (isNear && polygonOverlapsCircle(points, { x, y: y + 6 }, 14))
            faults.add(`${Id} is in a wall at ${x}, ${y}`);
        }
      }
    }
    expect([...faults]).toEqual([]);
    expect(homecomings).toBeGreaterThan(50);
    expect(rests).toBeGreaterThan(30);
    // Eleven friends were added before the start, enough to exceed ten if nothing limited the
    // number of strollers.
    expect(maxStrollers).toBeLessThanOrEqual(10);
  });

  it("include only the player's hero in a new game", async () => {
    await start();
    game.step(4);
    expect([...game.gd.mgr_game.allloadNpc.keys()]).toEqual(['npc_0']);
  });

  it("don't restart their walking animation before it has ended", async () => {
    await start();
    game.step(2);
    const { node } = game.gd.mgr_game.allloadNpc.get('npc_0')!.ts;
    const body = node.getChildByName('sp_body')!.getComponent(Skeleton)!;
    await game.until(() => body.data);
    let steps = 0;
    // An animation that was started again on every frame would never complete, and the count would
    // stay at 0.
    body.onComplete = () => steps++;
    game.step(3);
    expect(steps).toBeGreaterThan(1);
  });

  it('change their appearance immediately when they get a new skin', async () => {
    await start();
    game.step(2);
    const { gd } = game;
    const body = gd.mgr_game.allloadNpc.get('npc_0')!.ts.node.getChildByName('sp_body')!.getComponent(Skeleton)!;
    await game.until(() => body.data);
    const before = body.data!.source.name;
    const skin = Number(Object.keys(gd.mgr_table.getT_roleSkinConfig())[0]);
    gd.useRoleSkinToRoleUID(0, skin);
    await game.until(() => body.data!.source.name !== before, 'the skin');
  });

  it('stop during a pause, and are removed together with the camp', async () => {
    await start();
    const { mgr_game, mgr_event } = game.gd;
    game.step(2);
    const { node } = mgr_game.allloadNpc.get('npc_0')!.ts;
    mgr_game.pauseGame();
    // Copies the numbers, because the node itself would show its new position after the step.
    const { x, y } = node;
    game.step(2);
    expect([node.x, node.y]).toEqual([x, y]);
    mgr_game.resumeGame();
    // Leaving for map 1 must empty the camp, and the return to map 0 further down must fill it
    // again.
    mgr_event.emit('onInitShowMap', { targeMapId: 1, fromId: enums.mapType.camp });
    game.step(1);
    expect(mgr_game.allloadNpc.size).toBe(0);
    expect(content().children).toEqual([]);
    mgr_event.emit('onInitShowMap', { targeMapId: 0, fromId: enums.mapType.outMap });
    game.step(1);
    expect(mgr_game.allloadNpc.size).toBe(1);
  });
});

describe('the camera', () => {
  it.each([
    ['a phone', 720, 1280],
    ['a narrow phone', 720, 1600],
    ['a tablet', 960, 1280],
  ])(
    'can show every part of the camp between the bars, but nothing beyond its edges, on %s',
    async (_, width, height) => {
      await start();
      Object.assign(viewport, { width, height });
      game.step();
      const { limitPos, campUiTopY, campUiBottomY } = game.gd.mgr_game;
      const { minX, maxX, minY, maxY } = limitPos;
      expect(campUiTopY - campUiBottomY).toBeLessThan(height - 200);
      // The first round uses the initial zoom. The second turns the wheel 20 times first, which
      // must end at the limit of 1.5.
      for (const zoomed of [false, true]) {
        for (let i = 0; zoomed && i < 20; i++) {
          input.wheel(0, 0, 0, -100);
          game.step(0.1);
        }
        // Far more dragging than the camp needs, so the camera is stopped by its limits. Moving
        // the finger up and right brings the lower left corner into view, and the opposite drags
        // below bring the upper right one.
        for (let i = 0; i < 16; i++) game.drag({ x: -200, y: -400 }, { x: 200, y: 400 }, 0.05);
        const low = groundAt({ x: -width / 2, y: campUiBottomY });
        for (let i = 0; i < 16; i++) game.drag({ x: 200, y: 400 }, { x: -200, y: -400 }, 0.05);
        const high = groundAt({ x: width / 2, y: campUiTopY });
        // Zero is required from both sides: a gap in one direction would leave part of the camp
        // out of reach, and a gap in the other would show ground beyond its edge.
        [low.x - minX, low.y - minY, high.x - maxX, high.y - maxY].forEach((gap) => expect(gap).toBeCloseTo(0));
      }
      expect(Camera.main!.zoom).toBeCloseTo(1.5);
    },
  );

  it('keeps the same point of the ground under the finger, at every zoom level and at any speed', async () => {
    await start();
    for (const zoom of [1, 1.25]) {
      Camera.main!.zoom = zoom;
      const finger = { x: -100, y: 200 };
      input.down(1, finger.x, finger.y);
      const ground = groundAt(finger);
      // The steps below one unit reveal movement that is rounded away or ignored. In total the
      // finger goes from -100, 200 to -148.8, 251, and the ground below it must still be the same.
      for (const [dx, dy] of [
        [40, -10],
        [0.4, 0.3],
        [0.4, 0.3],
        [0.4, 0.4],
        [-90, 60],
      ]) {
        input.move(1, (finger.x += dx), (finger.y += dy));
        game.step();
      }
      input.up(1);
      expect(groundAt(finger).x).toBeCloseTo(ground.x);
      expect(groundAt(finger).y).toBeCloseTo(ground.y);
    }
  });

  // The fingers start 200 apart. Distances of 220 and 210 both give 1.1, so the zoom changes by
  // 0.05 here and not in proportion to the distance. Moving up and down makes the distance about
  // 204, which must not change the zoom.
  it.each([
    ['apart', [-10, 0], [10, 0], 1.1],
    ['apart while one of them stays in place', [-10, 0], [0, 0], 1.1],
    ['together', [10, 0], [-10, 0], 1],
    ['both to the right', [10, 0], [10, 0], 1.05],
    ['up and down', [0, 20], [0, -20], 1.05],
  ])('has the right zoom after two fingers have moved %s', async (_, left, right, zoom) => {
    await start();
    Camera.main!.zoom = 1.05;
    for (const [first, second] of [
      [1, 2],
      [2, 1],
    ]) {
      // The result must not depend on which finger touches the screen first.
      input.down(first, first === 1 ? -100 : 100, 0);
      input.down(second, second === 1 ? -100 : 100, 0);
      // Finger 1 is the left one in both rounds; only the order of touching differs.
      input.move(1, -100 + left[0], left[1]);
      input.move(2, 100 + right[0], right[1]);
      game.step(0.2);
      expect(Camera.main!.zoom).toBeCloseTo(zoom);
      input.cancelAll();
      Camera.main!.zoom = 1.05;
    }
  });

  it('follows the hero, and has a fixed position in duels', async () => {
    await start();
    const { mgr_game, mgr_event } = game.gd;
    const hero = new Node('gamePlayer');
    game.node('pre_map').addChild(hero);
    hero.setPosition(5000, -300);
    Camera.main!.zoom = 1.3;
    const place = (): number[] => [Camera.main!.node.x, Camera.main!.node.y, mgr_game.cameraPos.x];
    mgr_game.setCameraType(CAMERA_FOLLOW);
    mgr_event.emit('onGameCameraFollow', hero);
    game.step();
    expect([...place(), Camera.main!.zoom]).toEqual([5000, -300, 5000, 1]);
    // Half the viewport's width of 720, plus a margin of 50, to the right of the hero.
    expect(mgr_game.viewLimitPos.maxX).toBe(5000 + 360 + 50);
    game.drag({ x: 0, y: 0 }, { x: 100, y: 100 });
    expect(place()).toEqual([5000, -300, 5000]);
    // When the hero is gone, the camera must stay where it was and not fail or jump.
    hero.destroy();
    game.step();
    expect(place()).toEqual([5000, -300, 5000]);
    mgr_game.camarePos = { x: 40, y: 50 };
    mgr_game.setCameraType(CAMERA_FIXED);
    game.step();
    expect(place()).toEqual([40, 50, 40]);
  });

  it("doesn't move while the tutorial points at something", async () => {
    await start();
    const { node } = Camera.main!;
    const at = [node.x, node.y];
    game.gd.mgr_game.curResponseGuideIndex = enums.responseGuide.addHp;
    game.drag({ x: 0, y: 0 }, { x: 100, y: 100 });
    input.wheel(0, 0, 0, -100);
    game.step(0.2);
    expect([node.x, node.y, Camera.main!.zoom]).toEqual([...at, 1]);
  });
});

describe('a finger in battle', () => {
  it("steers the hero until it is lifted, even while it doesn't move", async () => {
    await start();
    const { mgr_game } = game.gd;
    mgr_game.setCameraType(CAMERA_FOLLOW);
    const [starts, moves, ends] = (['onGameTouchStart', 'onGameTouchMove', 'onGameTouchEnd'] as const).map((event) =>
      game.hear(event),
    );
    input.down(1, 10, 20);
    input.move(1, 30, 40);
    game.step(0.22);
    // One input.move leads to five move events, because the last position is sent again while the
    // finger stays down. The arrays from game.hear keep growing, so they can be checked again
    // later.
    expect([starts, moves.length, moves.at(-1)]).toEqual([[{ x: 10, y: 20 }], 5, { x: 30, y: 40 }]);
    mgr_game.pauseGame();
    // Lifting the finger must be reported even during a pause, or the hero would keep walking
    // afterwards. No further moves may follow.
    input.up(1, 50, 60);
    game.step(0.2);
    expect([moves.length, ends]).toEqual([5, [{ x: 50, y: 60 }]]);
  });
});

describe('buildings', () => {
  it('open with a tap, but a drag that starts on a building moves the camp', async () => {
    await start();
    // Prevent screens from opening, so that the next tap reaches the camp.
    game.gd.mgr_event.removeListener('onShowUI');
    const opened = game.hear('onShowUI');
    const weapons = building(2).node;
    const from = game.screenPosition(weapons);
    game.drag(from, { x: from.x + 80, y: from.y });
    game.step();
    // The camera moves against the finger: 80 to the right shifts it to -80.
    expect(Camera.main!.node.x).toBeCloseTo(-80);
    expect(opened).toEqual([]);
    for (const target of [weapons, weapons.getChildByName('btn_click')!]) game.tap(target);
    expect(opened.map(({ name }) => name)).toEqual(['ui_weaponWorkshop', 'ui_weaponWorkshop']);
    expect(weapons.scale).toBe(1);
  });

  it('are grey until the day on which they unlock, which is announced only once', async () => {
    await start();
    const { gd } = game;
    const food = building(3);
    const { unLockDay } = food;
    const look = () => [food.node.getComponent(Sprite)!.grey, food.node.getChildByName('btn_click')!.active];
    expect([unLockDay > 1, ...look()]).toEqual([true, true, false]);
    game.tap(food.node);
    game.step(0.1);
    expect(await game.until(() => game.texts().find((text) => text.includes('解锁')))).toBe(`第${unLockDay}天解锁!`);

    gd.mgr_game.toDayTime(unLockDay - 1);
    expect(look()).toEqual([false, true]);
    expect(gd.mgr_game.passDayTipStr).toBe('食品工坊已经解锁了!');
    expect(gd.netData.campBuilds.campBuild_3).toMatchObject({ level: 1, type: 3 });
    // Cleared so that a second announcement on a later day would be noticed.
    gd.mgr_game.passDayTipStr = '';
    gd.mgr_game.toDayTime(1);
    expect(gd.mgr_game.passDayTipStr).toBe('');
  });

  it('are brought into view on the morning when they unlock, if they would be off screen', async () => {
    await start();
    const { mgr_game } = game.gd;
    const lab = building(8);
    const isLabSeen = (): boolean => Math.abs(Camera.main!.node.x - lab.node.x) < 100;
    // Stores the half day before the given day and then ends the night. For day 6 that is 5.5, the
    // value that the first test of nights expects to become day 6 in daylight.
    const beginDay = (day: number): void => {
      mgr_game.curDay = 0;
      game.gd.netData.surviveDay = day - 0.5;
      mgr_game.updateDay();
      mgr_game.endNight();
      game.step(0.2);
    };
    beginDay(lab.unLockDay - 1);
    expect(isLabSeen()).toBe(false);
    beginDay(lab.unLockDay);
    expect(isLabSeen()).toBe(true);
    // On the day after, the camera must not be drawn to the lab again.
    beginDay(lab.unLockDay + 1);
    expect(isLabSeen()).toBe(false);
  });

  it("can't be tapped during an attack on the camp", async () => {
    await start();
    const opened = game.hear('onShowUI');
    const { mgr_game } = game.gd;
    mgr_game.setCurUiWindow(enums.uiWindowType.campMonWave);
    game.tap(building(1).node);
    expect(opened).toEqual([]);
    // The same tap works again in the camp window, which proves that the first one was ignored and
    // didn't just miss the building.
    mgr_game.setCurUiWindow(enums.uiWindowType.camp);
    game.tap(building(1).node);
    expect(opened).toHaveLength(1);
  });
});

describe('a night', () => {
  // Checks that nothing of the night is left: it is day, isSaveCache is on, the hero strolls
  // again, and a tap opens a building.
  const expectUsableCamp = async (): Promise<void> => {
    const { gd } = game;
    game.step(1);
    expect([gd.mgr_game.isNight, gd.isSaveCache, gd.mgr_game.allloadNpc.size]).toEqual([false, true, 1]);
    const opened = game.hear('onShowUI');
    game.tap(building(2).node);
    expect(opened).toHaveLength(1);
  };

  it('is over at the next start if the game was closed before its end', async () => {
    await start({ prepare: (gd) => void (gd.netData.surviveDay = 5.5) });
    expect([game.text('lbl_dayNum'), game.text('lbl_timeSlot')]).toEqual(['6', '白天']);
    await expectUsableCamp();
  });

  it('ends automatically if there are no zombies', async () => {
    await start({ prepare: (gd) => void (gd.netData.surviveDay = 5) });
    const { gd } = game;
    gd.mgr_event.emit('onInitShowMap', { targeMapId: 1, fromId: enums.mapType.camp });
    gd.mgr_game.setCurUiWindow(enums.uiWindowType.outMap);
    // Night falls while the player is on the outdoor map. The table of zombies is emptied before
    // the return, so the camp finds nobody to fight and must end the night by itself.
    gd.mgr_game.toNight();
    Object.defineProperty(gd.mgr_table, 'getT_campMonConfig', { value: () => ({}), configurable: true });
    const closings = game.hear('onClearCrossStage');
    gd.mgr_event.emit('onInitShowMap', { targeMapId: 0, fromId: enums.mapType.outMap });
    await expectUsableCamp();
    expect([closings.length, gd.mgr_game.curDay]).toEqual([1, 6]);
  });

  it('is fought by the heroes of a defence line, which the player can set up at a sign', async () => {
    settings.defenceLines = true;
    await start({ prepare: (gd) => void (gd.addFriend(2), (gd.netData.surviveDay = 2)) });
    const { gd } = game;
    const opened = game.hear('onShowUI');
    game.tap('btn_northBtn');
    expect(opened).toMatchObject([{ name: 'layer_roleFollow', args: [2] }]);
    const [uid] = Object.keys(gd.netData.friendInfo).map(Number);
    // The 2 is the same number that the sign passed to layer_roleFollow, so the friend joins the
    // line that belongs to this sign.
    new UnorderedTeam(gd, 2).toggle(uid);

    gd.mgr_event.emit('onInitShowMap', { targeMapId: 1, fromId: enums.mapType.camp });
    gd.mgr_game.toNight();
    gd.mgr_event.emit('onInitShowMap', { targeMapId: 0, fromId: enums.mapType.outMap });
    await game.until(() => gd.mgr_game.isNightWave, 'night');
    expect([game.node('btn_northBtn').active, gd.mgr_game.allloadFriend.has(`fri_${uid}`)]).toEqual([false, true]);
  });

  it('attracts zombies to the walls of a house', async () => {
    await start();
    const { mgr_game, mgr_pool } = game.gd;
    mgr_game.setCurUiWindow(enums.uiWindowType.campMonWave);
    const house = building(1).node;
    // One zombie starts 150 below the house and one 150 above it. To end within 110, each must
    // come at least 40 closer.
    const zombies = [-150, 150].map((away, i) => {
      const node = mgr_pool.createN_mon();
      content().addChild(node);
      node.setPosition(house.x, house.y + away);
      const ts = node.getComponent<pre_mon>('pre_mon')!;
      const Id = `camp_1_${i}_1`;
      ts.initInfo(1, Id);
      // The zombie is created by hand and not by a wave, so it must also be entered in allloadMon
      // under the id that initInfo received.
      mgr_game.allloadMon.set(Id, { Id, mapId: 'camp_1', type: 1, ts, mapType: enums.mapType.camp });
      return ts;
    });
    await game.until(() => zombies.every((ts) => ts.isInitFinish), 'two zombies');
    game.step(10);
    for (const { node } of zombies) expect(Math.hypot(node.x - house.x, node.y - house.y)).toBeLessThan(110);
  });
});

describe('missing data', () => {
  beforeEach(() => start());

  it('is reported with its id and skipped, and the loading screen still closes', () => {
    const { mgr_event, mgr_table } = game.gd;
    const go = (targeMapId: number, fromId: 1 | 3): unknown => mgr_event.emit('onInitShowMap', { targeMapId, fromId });
    const closings = game.hear('onClearCrossStage');
    const buildings = mgr_table.getT_campBuildConfig();
    const { 8: _lab, ...others } = buildings;
    Object.defineProperty(mgr_table, 'getT_campBuildConfig', { value: () => others, configurable: true });
    // Leaving the camp and coming back builds it again, this time from the changed table.
    go(1, 3);
    go(0, 1);
    game.step(0.5);
    expect(game.errors.filter((e) => e.includes('缺少'))).toEqual(['缺少营地建筑数据: 8']);
    // Building 9 comes after the gap, so its presence shows that the missing entry didn't stop the
    // rest.
    expect([game.find('pre_campBuild_8'), game.find('pre_campBuild_9')?.name]).toEqual([null, 'pre_campBuild_9']);
    expect(closings).toHaveLength(1);

    Object.defineProperty(mgr_table, 'getT_editerConfig', { value: () => ({}), configurable: true });
    go(1, 3);
    go(0, 1);
    game.step(0.5);
    expect(game.errors.at(-1)).toBe('缺少营地数据: 1');
    // The count goes from 1 to 2: the loading screen closes once per return, even when the camp
    // has no data at all.
    expect(closings).toHaveLength(2);
  });
});
