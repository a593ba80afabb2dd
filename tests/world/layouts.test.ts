/*
 * Turns table rows into houses, zombies, floors and decorations, and checks the results. The first
 * group passes hand-made rows to plain functions and replaces the random numbers with fixed ones.
 * The second group boots a real scene and puts pieces into a fresh layer of the room. It then
 * reads opacity, zIndex, colliders and pool state, which the game updates when the camera moves or
 * a map is cleared.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { InitialSpawns } from '../../content/levels/main-line';
import type { DecPiece } from '../../content/world/layout';
import { CAMERA_FIXED } from '../../src/center/gameMgr/state';
import { enums } from '../../src/configs';
import { env, Node, PolygonCollider, Sprite } from '../../src/engine';
import { game as scene } from '../../src/scenes/game';
import { planMonsters, readBuilds } from '../../src/views/world/mapData';
import { putDecs, putFloors } from '../../src/views/world/pieces';
import { boot, type TestGame } from '../../headless/harness';

describe('level rows', () => {
  it('use the last house that is listed for a slot', () => {
    // Both b5 rows write to one key. A Map keeps the position of the first insertion and the value
    // of the last, so b5 stays ahead of b1 but holds kind 9 and layout 12.
    const houses = readBuilds(['7_b5_29', '3_b1_0', '9_b5_12']);
    expect([...houses]).toEqual([
      ['b5', { kind: '9', layoutId: 12 }],
      ['b1', { kind: '3', layoutId: 0 }],
    ]);
  });

  const points = Object.fromEntries(['m1', 'm2', 'm3'].map((id) => [id, { id, x: 0, y: 0 }]));
  // The weights add up to 2100. In the first case 0 selects type 1, 0.5 gives 1050, which lies in
  // the range 800 to 1600 of type 7, and 0.9999 gives 2099.79, which belongs to type 14. Type 5
  // has weight 0 and can't be drawn.
  const rates = ['1_800', '7_800', '2_300', '14_200', '5_0'];
  afterEach(() => vi.restoreAllMocks());
  /**
   * The fourth value of each row contains the random numbers. For each free point, the first number decides whether a
   * zombie is placed there, and the second one selects the zombie.
   */
  it.each<[string, InitialSpawns, string[], number[], object]>([
    ['by weight, in the order of the list', [500], rates, [0.5, 0, 0.2, 0.5, 0.1, 0.9999], { m1: 1, m2: 7, m3: 14 }],
    ['no zombie if the random number exceeds the chance', [500], rates, [0.501, 0.6, 0.7], {}],
    ['a fixed zombie without a random number', [500, 'm2_4'], rates, [0.9, 0.9], { m2: 4 }],
    ['no zombie at a point with the value 0', [0, 'm1_0', 'm2_9', 'm9_3'], rates, [0.9], { m2: 9 }],
    ['no zombie if there are no types to choose from', [1000], [], [0, 0.5, 0, 0.5, 0, 0.5], {}],
  ])('fill the spawn points correctly (%s)', (_, monsters, weights, draws, expected) => {
    const random = vi.spyOn(env, 'random').mockImplementation(() => draws.shift()!);
    const planned = planMonsters(points, monsters, weights);
    expect(Object.fromEntries(planned.map(({ point, monster }) => [point.id, monster]))).toEqual(expected);
    // An empty list returns undefined, so this fails if more numbers are drawn than the row
    // provides. Fixed points and points with the value 0 must not use up a number.
    expect(random.mock.results.every(({ value }) => value !== undefined)).toBe(true);
  });
});

describe('pieces of a layer', () => {
  const { camp, room } = enums.mapType;
  const triangle = [
    { x: -10, y: 0 },
    { x: 30, y: 0 },
    { x: 30, y: 20 },
  ];
  let game: TestGame;
  let layer: Node;
  beforeEach(async () => {
    game = await boot({ scene });
    await game.until(() => game.find('ui_gameTop'));
    const room = game.node('pre_room');
    // Far from the origin, a piece is shown only if its visibility is worked out from its world
    // position and not from its position in the room.
    room.setPosition(10_000, 10_000);
    room.addChild((layer = new Node('pieces')));
  });
  const put = (piece: Partial<DecPiece>, mapType = room as typeof room | typeof camp): Node => {
    const dec = { type: 24, x: 100, y: 50, w: 80, h: 60, ...piece };
    // The name is built before the piece is added, so the first piece in an empty layer is dec_0.
    putDecs(layer, { 1: dec }, mapType, () => `dec_${layer.children.length}`);
    return layer.children.at(-1)!;
  };
  const moveCamera = (x: number, y: number): void => {
    const { mgr_game, mgr_event } = game.gd;
    mgr_game.setCameraType(CAMERA_FIXED);
    mgr_event.emit('onGameCameraPos', { x, y });
    game.step(0.05);
  };

  it('match the season, or keep their normal look if there is no picture for it', async () => {
    const { gd } = game;
    const rows = gd.mgr_table.getT_mapLoadConfig();
    const day = Number(Object.keys(rows).find((key) => rows[+key].season === 'winter'));
    const shown = (): (string | undefined)[] => {
      // Two more floors are added on each call, so only the last two belong to the current season.
      putFloors(layer, { 1: { id: 1, x: 0, y: 0, w: 400, h: 400 }, 2: { id: 23, x: 0, y: 0, w: 400, h: 10 } });
      return layer.children.slice(-2).map((floor) => floor.getComponent(Sprite)?.frame?.path);
    };
    const kitchen: (string | undefined)[] = [];
    const loadKitchen = (): void => gd.gameTool.getImgByCampBuild(3, 1, (frame) => kitchen.push(frame?.path));
    expect(shown()).toEqual(['img/floor_1', 'img/floor_23']);
    loadKitchen();
    // One kitchen picture is requested before the day changes and one after it, so the order of
    // the results shows which season each request used.
    gd.mgr_game.curDay = day;
    expect(shown()).toEqual(['img/floor_1_winter', 'img/floor_23']);
    loadKitchen();
    await game.until(() => kitchen.length > 1);
    expect(kitchen).toEqual(['img/campBuild/camp_build_3_1', 'img/campBuild/camp_build_3_1_winter']);
  });

  it("are visible while they are in the camera's view, even in a distant room, and lower pieces are drawn in front", () => {
    const [far, near, light] = [put({ y: 90 }), put({ sX: -1 }), put({ type: 10_001 })];
    putFloors(layer, { 1: { id: 1, x: 0, y: 0, w: 400, h: 400 } });
    const seen = (): number[] => layer.children.map(({ opacity }) => opacity);
    moveCamera(10_000, 10_000);
    expect(seen()).toEqual([255, 255, 255, 255]);
    // The two pieces differ in y by 90 - 50 = 40, and the one with the smaller y gets the higher
    // zIndex.
    expect(near.zIndex - far.zIndex).toBe(40);
    expect(light.zIndex).toBeGreaterThan(20_020);
    moveCamera(10_000, 10_690);
    expect(seen()).toEqual([255, 255, 255, 255]);
    moveCamera(10_000, 10_000 + 200 + 640 + 31);
    expect(seen()).toEqual([0, 0, 0, 0]);
  });

  it('stop shots with their own outline, or with that of their type if they have none; mirrored pieces have mirrored outlines', () => {
    const { mgr_body } = game.gd;
    put({ arrPoint: triangle, sX: -1 });
    const stops = (x: number): boolean => mgr_body.isStopBullet({ x, y: 0 }, { x, y: 100 }, room);
    // Mirroring turns the outline's x range from -10..30 into -30..10, which is 70..110 around x =
    // 100. Without mirroring it would be 90..130, and both results would be swapped.
    expect([stops(75), stops(125)]).toEqual([true, false]);
    put({ x: 500 });
    expect([stops(500), stops(700)]).toEqual([true, false]);
    put({ x: 900, type: 1 });
    expect(stops(900)).toBe(false);
  });

  it('are removed together with their map, and reset before they are reused', () => {
    const { mgr_event, mgr_body, mgr_pool } = game.gd;
    // These values differ from the defaults, so a property that isn't reset shows up when the pool
    // hands out the node again.
    const gone = put({ arrPoint: triangle, sX: -1, offsetX: 5, anchorX: 0 });
    const stays = put({}, camp);
    mgr_event.emit('onClearMapNode', { curInMap: room });
    expect(layer.children).toEqual([stays]);
    expect(mgr_body.isCollisionBody('dec_0', room)).toBe(false);
    expect(mgr_pool.createN_dec()).toBe(gone);
    const { anchorX, anchorY, scaleX, angle } = gone;
    expect({ anchorX, anchorY, scaleX, angle }).toEqual({ anchorX: 0.5, anchorY: 0, scaleX: 1, angle: 0 });
    // If the old outline stayed active, the next piece made from this node would stop shots in the
    // wrong place.
    expect(gone.getComponent(PolygonCollider)).toMatchObject({ enabled: false, points: [], offsetX: 0 });
  });
});
