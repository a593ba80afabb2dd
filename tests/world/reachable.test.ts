import { beforeEach, describe, expect, it } from 'vitest';
import { exampleBuildingsAndRooms, rooms, streets } from '../../content/world/index';
import { enums } from '../../src/configs';
import { BoxCollider, PolygonCollider, polygonOverlapsCircle, type Node, type Point } from '../../src/engine';
import { game as scene } from '../../src/scenes/game';
import { boot, copyTables, type TestGame } from '../../headless/harness';

const { camp, outMap, room } = enums.mapType;

/** Cell size of the pathfinding grid. */
const CELL = 16;
/** Maximum distance from which a container can be searched. */
const SEARCH_REACH = 100;
/** The hero's collider, slightly enlarged. `up` is the height of its centre above the hero's position. */
const BODY = { radius: 23, up: 14 };

let game: TestGame;
const hero = (): Node => game.gd.mgr_game.playerTs!.node;
const content = (layer: string): Node => game.node(`${layer}/layer_content`);

/** Simulates a player who knows where all walls are, and moves the hero only with the joystick. */
class Walker {
  private readonly free = new Map<string, boolean>();
  private readonly doors: readonly Node[];
  private readonly walls: readonly (readonly Point[])[];

  constructor(private readonly layer: string) {
    const { x, y } = game.node(layer);
    this.doors = content(layer).children.filter((piece) => piece.name === 'pre_door');
    this.walls = content(layer)
      .children.map((piece) => piece.getComponent(PolygonCollider))
      .filter((wall) => wall?.enabled && wall.points.length && wall.node.name !== 'pre_door')
      .map((wall) => wall!.world.points.map((p) => ({ x: p.x - x, y: p.y - y })));
  }

  private isFree(i: number, j: number): boolean {
    const key = `${i},${j}`;
    const known = this.free.get(key);
    if (known !== undefined) return known;
    const { minX, maxX, minY, maxY } = game.gd.mgr_game.limitPos;
    const at = { x: i * CELL, y: j * CELL };
    const inside = at.x >= minX && at.x <= maxX && at.y >= minY && at.y <= maxY;
    const free =
      inside && !this.walls.some((wall) => polygonOverlapsCircle(wall, { x: at.x, y: at.y + BODY.up }, BODY.radius));
    this.free.set(key, free);
    return free;
  }

  /** Returns the shortest path on the grid to a cell for which `hasArrived` returns true, or null if there is none. */
  private route(hasArrived: (at: Point) => boolean): Point[] | null {
    const start = [Math.round(hero().x / CELL), Math.round(hero().y / CELL)] as const;
    const from = new Map<string, string | null>([[start.join(), null]]);
    const open: (readonly [number, number])[] = [start];
    for (const [i, j] of open) {
      if (hasArrived({ x: i * CELL, y: j * CELL })) {
        const way: Point[] = [];
        for (let key: string | null = `${i},${j}`; key; key = from.get(key)!) {
          const [x, y] = key.split(',').map((n) => Number(n) * CELL);
          way.unshift({ x, y });
        }
        return way;
      }
      for (const [x, y] of [
        [1, 0],
        [-1, 0],
        [0, 1],
        [0, -1],
      ]) {
        const next = [i + x, j + y] as const;
        if (from.has(next.join())) continue;
        // The cells around the hero always count as free, because he stands close to a wall after coming through a
        // door.
        const isNear = Math.abs(next[0] - start[0]) + Math.abs(next[1] - start[1]) < 4;
        if (!isNear && !this.isFree(...next)) continue;
        from.set(next.join(), `${i},${j}`);
        open.push(next);
      }
    }
    return null;
  }

  /**
   * Walks to a cell for which `hasArrived` returns true, or until `isDone` returns true. Returns the last result of
   * `isDone`. Closes all doors except `door`.
   */
  go(hasArrived: (at: Point) => boolean, isDone = (): boolean => hasArrived(hero()), door?: Node): boolean {
    for (const piece of this.doors) piece.getComponent(BoxCollider)!.enabled = piece === door;
    const path = this.route(hasArrived);
    if (!path) return false;
    for (const goal of path) {
      for (let patience = 120; patience && !isDone(); patience--) {
        const [dx, dy] = [goal.x - hero().x, goal.y - hero().y];
        const far = Math.hypot(dx, dy);
        if (far < 8) break;
        game.gd.mgr_event.emit('onGameControlAct', { x: dx / far, y: dy / far });
        game.step();
      }
    }
    game.gd.mgr_event.emit('onGameControlAct', { x: 0, y: 0 });
    return isDone();
  }

  /** Searches all containers of the layer, and returns descriptions of those that the hero can't reach. */
  search(): string[] {
    const { allloadCol } = game.gd.mgr_game;
    const faults: string[] = [];
    for (const { Id, ts, mapId } of [...allloadCol.values()]) {
      if (!mapId.startsWith(this.layer === 'pre_room' ? 'room' : 'map')) continue;
      const { x, y } = ts.node;
      const isWithin = (reach: number, at: Point): boolean => Math.hypot(at.x - x, at.y - y) < reach;
      if (
        !this.go(
          (at) => isWithin(SEARCH_REACH - 10, at),
          () => isWithin(SEARCH_REACH, hero()),
        )
      )
        faults.push(`${Id} of type ${(ts as { curType?: number }).curType} at ${x}, ${y}`);
      else game.gd.mgr_event.emit('onSendCollection', Id);
    }
    return faults;
  }

  /** Walks through a door and avoids all other doors. Returns whether `isThrough` is true afterwards. */
  enter(door: Node, isThrough: () => boolean): boolean {
    const { x, y, width, height } = door;
    const isOn = (at: Point): boolean => Math.abs(at.x - x) < width / 2 - 8 && Math.abs(at.y - y) < height / 2 - 8;
    return this.go(isOn, isThrough, door);
  }
}

/** Opens a street with the given houses and without any zombies. */
async function openStreet(mapId: number, builds: string[]): Promise<void> {
  const { mgr_table, mgr_game, mgr_event } = game.gd;
  const nobody = { monsters: [0] as [number], monstersRate: [], monList: [] };
  Object.assign(mgr_table.getT_mapLoadConfig()[mgr_game.curDay], { mapId, builds, response: [], ...nobody });
  const editId = rooms.map((r) => r.id);
  const row = { editId, monsters: editId.map(() => [0]), monstersRate: editId.map(() => []) };
  Object.assign(mgr_table.getT_roomConfig(), { [mgr_game.curDay]: row });
  let isThere = false;
  mgr_event.on('onClearCrossStage', () => (isThere = true), game);
  mgr_event.emit('onInitShowMap', { targeMapId: mapId, fromId: camp });
  await game.until(() => isThere, `map ${mapId}`);
  mgr_event.targetOff(game);
  await game.until(() => mgr_game.playerTs?.isInitFinish, 'the hero');
}

beforeEach(async () => {
  game = await boot({ scene, prepare: (gd) => gd.doneAllGuide() });
  await game.until(() => game.find('ui_gameTop'), 'start of play');
  copyTables(game.gd);
});

/**
 * Leaves the room, and returns whether this worked. The hero first walks away from the door, because a door ignores a
 * hero who has just come through it.
 */
function leaveRoom(inside = new Walker('pre_room')): boolean {
  const out = content('pre_room').children.find((piece) => piece.name === 'pre_door')!;
  inside.go(({ y }) => y > out.y + 80);
  return inside.enter(out, () => game.gd.mgr_game.curMapType === outMap);
}

describe('the hero can reach', () => {
  it.each(streets.map(({ id }) => id))('every container and house of street %i, and its exit', async (id) => {
    await openStreet(id, exampleBuildingsAndRooms(id));
    const { mgr_game, mgr_event } = game.gd;
    const faults = new Walker('pre_map').search();
    const doors = content('pre_map').children.filter((piece) => piece.name === 'pre_door' && piece.opacity);
    expect(doors.length).toBeGreaterThan(0);
    for (const door of doors) {
      const gotIn = new Walker('pre_map').enter(door, () => mgr_game.curMapType === room);
      game.step(1.1);
      if (!gotIn || !leaveRoom()) faults.push(`door at ${door.x}, ${door.y}`);
      game.step(2.1);
    }
    expect(faults).toEqual([]);

    const asked: string[] = [];
    mgr_event.on('onShowUI', ({ name }) => void asked.push(name), game);
    mgr_event.emit('onShowGoCampDoor');
    const home = mgr_game.mapDoorPos!;
    const exit = content('pre_map').children.find((piece) => piece.x === home.x && piece.y === home.y)!;
    new Walker('pre_map').enter(exit, () => asked.includes('layer_dayEnd'));
    expect(asked).toContain('layer_dayEnd');
  });

  it('a house with an inactive door, as soon as the door is active again', async () => {
    await openStreet(1, exampleBuildingsAndRooms(1));
    const { mgr_game } = game.gd;
    const isIn = (): boolean => mgr_game.curMapType === room;
    mgr_game.isCanTransmit = false;
    const door = content('pre_map').children.find((piece) => piece.name === 'pre_door' && piece.opacity)!;
    expect(new Walker('pre_map').enter(door, isIn)).toBe(false);
    mgr_game.isCanTransmit = true;
    game.step(0.1);
    expect(isIn()).toBe(true);
  });

  it('every container in every room, and its door', async () => {
    await openStreet(1, exampleBuildingsAndRooms(1));
    const { mgr_game, mgr_event } = game.gd;
    const faults: string[] = [];
    for (const { id, name } of rooms) {
      mgr_game.delAllLoadCol_room();
      mgr_game.isCanTransmit = false;
      mgr_event.emit('onTransmitDoor', { targetType: room, targetId: 1, buildId: 'b1', editID: id });
      game.step(1.1);
      const inside = new Walker('pre_room');
      faults.push(...inside.search().map((fault) => `${name}: ${fault}`));
      if (!leaveRoom(inside)) faults.push(`${name}: no way out`);
    }
    expect(faults).toEqual([]);
  });
});
