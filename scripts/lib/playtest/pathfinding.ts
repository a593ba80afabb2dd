import { PolygonCollider, polygonOverlapsCircle, type Node, type Point } from '../../../src/engine';
import type { TestGame } from '../../../headless/harness';

/** Width and height of a grid cell. */
export const CELL = 16;
/**
 * The circle around the hero that must be free: its radius, and the height of its centre above his feet. It is slightly
 * larger than his collider.
 */
const BODY = { radius: 23, up: 14 };
const UNKNOWN = 0;
const FREE = 1;
const WALL = 2;
/**
 * Maximum number of blocked cells that a path may cross at its start, if the hero is too close to a wall or in front of
 * a door.
 */
const WALL_CELLS = 3;
const DOOR_CELLS = 6;
const NEIGHBOURS = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
] as const;

/** Within this distance of a door, the hero may enter it. */
const DOOR_MARGIN = 24;
export const touchesDoor = (door: Node, { x, y }: Point): boolean =>
  Math.abs(door.x - x) < door.width / 2 + DOOR_MARGIN && Math.abs(door.y - y - BODY.up) < door.height / 2 + DOOR_MARGIN;

interface Wall {
  points: readonly Point[];
  box: readonly [minX: number, maxX: number, minY: number, maxY: number];
}

/** The walkable area of a map, with pathfinding. */
export class WalkGrid {
  readonly minX: number;
  readonly minY: number;
  readonly columns: number;
  readonly rows: number;
  private readonly cells: Uint8Array;
  private readonly cameFrom: Int32Array;
  private readonly queue: Int32Array;
  private readonly walls: Wall[];
  /** The doors of the map. Paths avoid them, except for a door that is the goal. */
  readonly doors: readonly Node[];

  constructor(game: TestGame, layer: Node) {
    const { minX, maxX, minY, maxY } = game.gd.mgr_game.limitPos;
    this.minX = minX;
    this.minY = minY;
    this.columns = Math.max(1, Math.floor((maxX - minX) / CELL) + 1);
    this.rows = Math.max(1, Math.floor((maxY - minY) / CELL) + 1);
    this.cells = new Uint8Array(this.columns * this.rows);
    this.cameFrom = new Int32Array(this.cells.length);
    this.queue = new Int32Array(this.cells.length);
    const content = layer.getChildByName('layer_content')!;
    this.doors = content.children.filter((piece) => piece.name === 'pre_door');
    this.walls = content.children.flatMap((piece) => {
      const wall = piece.name === 'pre_door' ? null : piece.getComponent(PolygonCollider);
      if (!wall?.enabled || !wall.points.length) return [];
      const points = wall.world.points.map((p) => ({ x: p.x - layer.x, y: p.y - layer.y }));
      const xs = points.map((p) => p.x);
      const ys = points.map((p) => p.y);
      const { radius } = BODY;
      return {
        points,
        box: [
          Math.min(...xs) - radius,
          Math.max(...xs) + radius,
          Math.min(...ys) - radius,
          Math.max(...ys) + radius,
        ] as const,
      };
    });
  }

  private cellOf({ x, y }: Point): number {
    const i = Math.min(Math.max(Math.round((x - this.minX) / CELL), 0), this.columns - 1);
    const j = Math.min(Math.max(Math.round((y - this.minY) / CELL), 0), this.rows - 1);
    return j * this.columns + i;
  }
  private pointOf(cell: number): Point {
    return { x: this.minX + (cell % this.columns) * CELL, y: this.minY + Math.floor(cell / this.columns) * CELL };
  }

  private isOpen(cell: number): boolean {
    if (this.cells[cell] === UNKNOWN) this.cells[cell] = this.isFree(this.pointOf(cell)) ? FREE : WALL;
    return this.cells[cell] === FREE;
  }

  /** Whether the hero can stand at this point without touching a wall or a door. */
  isFree({ x, y }: Point): boolean {
    const { minX, minY, columns, rows } = this;
    if (x < minX || y < minY || x > minX + (columns - 1) * CELL || y > minY + (rows - 1) * CELL) return false;
    const at = { x, y: y + BODY.up };
    return (
      !this.doors.some((door) => touchesDoor(door, { x, y })) &&
      !this.walls.some(
        ({ points, box }) =>
          at.x > box[0] &&
          at.x < box[1] &&
          at.y > box[2] &&
          at.y < box[3] &&
          polygonOverlapsCircle(points, at, BODY.radius),
      )
    );
  }

  /** Whether there is no obstacle between two points. */
  isLineFree(a: Point, b: Point): boolean {
    const steps = Math.ceil(Math.hypot(b.x - a.x, b.y - a.y) / (CELL / 2));
    for (let i = 1; i < steps; i++) {
      const t = i / steps;
      if (!this.isFree({ x: a.x + (b.x - a.x) * t, y: a.y + (b.y - a.y) * t })) return false;
    }
    return true;
  }

  /**
   * Returns the shortest path to a goal, or null if there is none. The path doesn't include the start. If `isDoor` is
   * true, it may end in a door.
   */
  findPath(from: Point, isGoal: (at: Point) => boolean, isDoor = false): Point[] | null {
    const start = this.cellOf(from);
    // After passing a door or being pushed, the hero may be closer to a wall than the grid allows. In that case, the
    // path may cross blocked cells, but as few as possible.
    const max = this.doors.some((door) => touchesDoor(door, from)) ? DOOR_CELLS : this.isOpen(start) ? 0 : WALL_CELLS;
    for (let escapeCells = Math.min(max, 1); ; escapeCells++) {
      const path = this.search(start, isGoal, isDoor, escapeCells);
      if (path || escapeCells >= max) return path;
    }
  }

  private search(start: number, isGoal: (at: Point) => boolean, isDoor: boolean, escapeCells: number): Point[] | null {
    const { columns, rows, queue } = this;
    this.cameFrom.fill(-1);
    this.cameFrom[start] = start;
    queue[0] = start;
    for (let head = 0, tail = 1; head < tail; head++) {
      const cell = queue[head];
      const at = this.pointOf(cell);
      if ((isDoor || cell === start || this.isOpen(cell)) && isGoal(at)) return this.trace(cell, start);
      const i = cell % columns;
      const j = Math.floor(cell / columns);
      for (const [x, y] of NEIGHBOURS) {
        const next = cell + x + y * columns;
        if (i + x < 0 || i + x >= columns || j + y < 0 || j + y >= rows || this.cameFrom[next] >= 0) continue;
        const isNear =
          Math.abs(i + x - (start % columns)) + Math.abs(j + y - Math.floor(start / columns)) < escapeCells;
        if (!isNear && !this.isOpen(next) && !(isDoor && isGoal(this.pointOf(next)))) continue;
        this.cameFrom[next] = cell;
        queue[tail++] = next;
      }
    }
    return null;
  }

  private trace(cell: number, start: number): Point[] {
    const path: Point[] = [];
    for (let at = cell; at !== start; at = this.cameFrom[at]) path.unshift(this.pointOf(at));
    return path;
  }
}
