import type { Area } from '../../../center/gameMgr/area';
import { defines } from '../../../configs';
import { env, pointInPolygon, type CircleCollider, type Collider, type Point, type WorldShape } from '../../../engine';

/** Units and objects that a walker ignores, and those that it avoids but can pass through, by node name or group. */
export interface BlockingRules {
  readonly ignores: readonly string[];
  readonly separatesFrom: readonly string[];
}

/** A collider or a fire. */
export interface Obstacle {
  readonly node: { readonly name: string };
  readonly world: Pick<WorldShape, 'center' | 'radius' | 'points'>;
}

/** Sensors, doors and shots never block a unit. */
const IGNORED_GROUPS = ['playerRes', 'response', 'bullet'];

export const BLOCKING_RULES = {
  zombie: { ignores: ['pre_otherOne'], separatesFrom: ['pre_mon'] },
  summoned: {
    ignores: ['gamePlayer', 'pre_friend', 'pre_otherOne'],
    separatesFrom: ['pre_callZombie', 'pre_pvpRole', 'pre_pvpEnemy'],
  },
  companion: { ignores: ['gamePlayer', 'pre_callZombie', 'pre_otherOne'], separatesFrom: ['pre_friend'] },
  duelist: { ignores: ['pre_callZombie', 'pre_otherOne'], separatesFrom: ['pre_pvpRole', 'pre_pvpEnemy'] },
  familiar: {
    ignores: [
      ...['gamePlayer', 'pre_friend', 'pre_mon', 'pre_callZombie', 'pre_pvpRole', 'pre_pvpEnemy'],
      ...['pre_col', 'pre_dec', 'pre_build'],
    ],
    separatesFrom: ['pre_otherOne'],
  },
} as const satisfies Record<string, BlockingRules>;

/** How strongly neighbours push a walker aside. */
const SEPARATION_WEIGHT = 1.6;
/**
 * A standing unit moves away from a neighbour that is closer than this fraction of the sum of their radii.
 * `SHUFFLE_SPEED` is its speed relative to the overlap.
 */
const STANDING_DISTANCE_RATIO = 0.9;
const SHUFFLE_SPEED = 0.8;
/** Minimum weight of the direction towards the goal, even in a dense crowd. */
const MIN_ADVANCE = 0.4;
/**
 * A unit that follows a wall turns towards it if the gap is larger than this. `WALL_PULL` is the strength of the turn.
 */
const WALL_DISTANCE = 2;
const WALL_PULL = 0.25;
/** A direction counts as leading into a wall only if its component towards the wall is larger than this. */
const GRAZE_TOLERANCE = 0.05;
/** If a goal has moved farther than this, it counts as a new goal. */
const NEW_GOAL_DISTANCE = 120;
const TAU = 2 * Math.PI;
/** A wall can push a unit back by at most this many pixels plus the length of the unit's step. */
const MAX_PUSH = 4;

/**
 * Set by `gapTo`: the unit vector from the shape to the point. If the point is inside the shape, the vector points out
 * of it.
 */
const normal: Point = { x: 0, y: 0 };

/**
 * Returns the distance from a point to the edge of a shape. It is negative if the point is inside. Also sets `normal`.
 */
function gapTo({ center, radius, points }: Obstacle['world'], x: number, y: number): number {
  let nx = x - center.x;
  let ny = y - center.y;
  let inside = false;
  if (!radius) {
    let nearest = Infinity;
    for (let i = 0, j = points.length - 1; i < points.length; j = i++) {
      const a = points[j];
      const dx = points[i].x - a.x;
      const dy = points[i].y - a.y;
      const t = Math.min(Math.max(((x - a.x) * dx + (y - a.y) * dy) / (dx * dx + dy * dy || 1), 0), 1);
      const ex = x - a.x - t * dx;
      const ey = y - a.y - t * dy;
      const away = ex * ex + ey * ey;
      if (away >= nearest) continue;
      nearest = away;
      nx = ex;
      ny = ey;
    }
    inside = pointInPolygon(x, y, points);
  }
  const length = Math.sqrt(nx * nx + ny * ny);
  const sign = inside ? -1 : 1;
  normal.x = length ? (nx / length) * sign : 0;
  normal.y = length ? (ny / length) * sign : 1;
  return length * sign - radius;
}

/**
 * Steers a unit around obstacles. The unit reports its contacts, asks `steerTowards` for a direction, and moves with
 * `walk`.
 */
export class Steer {
  /** Current walking direction as a unit vector, or a zero vector if the unit stands still. */
  readonly dir: Point = { x: 0, y: 0 };
  /** Obstacles that the unit touches, and neighbours that it avoids but can pass through. */
  private readonly responseList: Obstacle[] = [];
  private readonly neighbours: Obstacle[] = [];
  /**
   * 1 if the wall that the unit is following is on its right, -1 if it is on its left, and 0 if it isn't following a
   * wall.
   */
  private wallSide = 0;
  /** The wall that started the detour. Null after the unit has reached another wall. */
  private wall: Obstacle | null = null;
  /** Distance to the goal at the start of the detour, and position of the goal. */
  private startDistance = 0;
  private goalX = 0;
  private goalY = 0;
  /** Angle in radians by which the unit has turned along the wall. After a full circle, it may leave the wall. */
  private wallAngle = 0;
  /** The side on which the unit passes others: 1 or -1. */
  private passingSide = 1;
  /** Node name of the units that this unit can push through, or "" for none. */
  pushed = '';

  constructor(
    private readonly circle: CircleCollider,
    private readonly rules: BlockingRules,
  ) {}

  /** Whether the unit touches any obstacle, even one that isn't in its way. */
  get isTouch(): boolean {
    return this.responseList.length > 0;
  }

  /** Whether the unit touches an obstacle with this node name. */
  isBlockedBy(name: string): boolean {
    for (let i = 0; i < this.responseList.length; i++) if (this.responseList[i].node.name === name) return true;
    return false;
  }

  /** Whether an obstacle that the unit touches is in this direction. */
  isBarred(x: number, y: number): boolean {
    const length = Math.hypot(x, y) || 1;
    return !!this.barrier(x / length, y / length);
  }

  /** Whether the unit touches any neighbours. */
  get isCrowded(): boolean {
    return this.neighbours.length > 0;
  }

  /** Whether the direct path to the goal is blocked. */
  get isDetour(): boolean {
    return this.wallSide !== 0 || (!this.dir.x && !this.dir.y);
  }

  /** Prepares a unit from the pool, which has no contacts yet. */
  reset(): void {
    this.responseList.length = this.neighbours.length = 0;
    this.wallSide = 0;
    this.passingSide = env.random() < 0.5 ? 1 : -1;
  }

  /**
   * Adds a contact. Call it from `onCollisionEnter`. Dead units don't block others, because their colliders are
   * disabled.
   */
  toInResponseList(other: Collider): void {
    const { name, group } = other.node;
    const { ignores, separatesFrom } = this.rules;
    if (IGNORED_GROUPS.includes(group) || ignores.includes(name) || ignores.includes(group)) return;
    const list = separatesFrom.includes(name) || separatesFrom.includes(group) ? this.neighbours : this.responseList;
    if (!list.includes(other)) list.push(other);
  }

  /** Adds an obstacle that isn't a collider. */
  addObstacle(obstacle: Obstacle): void {
    if (!this.responseList.includes(obstacle)) this.responseList.push(obstacle);
  }

  /** Removes a contact. Call it from `onCollisionExit`. */
  outInResponseList(other: Obstacle): void {
    for (const list of [this.responseList, this.neighbours]) {
      const i = list.indexOf(other);
      if (i >= 0) list.splice(i, 1);
    }
    if (!this.responseList.length) this.wallSide = 0;
  }

  /**
   * Sets `dir` for a goal at this offset from the unit, and returns it. If a detour would leave the bounds, the unit
   * turns back.
   */
  steerTowards(dx: number, dy: number, bounds: Area | null = null): Point {
    const { dir } = this;
    const distance = Math.sqrt(dx * dx + dy * dy);
    if (!distance) return this.setDirection(0, 0);
    const x = dx / distance;
    const y = dy / distance;
    if (!this.wallSide) {
      this.setDirection(x, y);
      const wall = this.barrier(x, y);
      if (!wall) {
        if (this.neighbours.length) this.passNeighbours(x, y);
        // Neighbours may push the unit into a wall that the direct path avoids.
        const isBarred = this.barrier(dir.x, dir.y) || (bounds && this.leavesArea(bounds));
        return isBarred ? this.setDirection(x, y) : dir;
      }
      const { center } = this.circle.world;
      if (containsPoint(wall.world, center.x + dx, center.y + dy)) return this.setDirection(0, 0);
      this.startDetour(wall, dx, dy, distance);
    } else if (!this.barrier(x, y) && (this.wall || distance < this.startDistance)) {
      this.wallSide = 0;
      return this.setDirection(x, y);
    }
    this.followWall(dx, dy, distance, bounds);
    return dir;
  }

  private setDirection(x: number, y: number): Point {
    const length = Math.sqrt(x * x + y * y) || 1;
    this.dir.x = x / length;
    this.dir.y = y / length;
    return this.dir;
  }

  /**
   * Sets `dir` so that the unit keeps its distance from neighbours and passes those ahead, but still approaches the
   * goal.
   */
  private passNeighbours(x: number, y: number): void {
    const { circle, neighbours, passingSide } = this;
    const { center, radius } = circle.world;
    let back = 0;
    let aside = 0;
    for (let i = 0; i < neighbours.length; i++) {
      const other = neighbours[i].world;
      const awayX = center.x - other.center.x;
      const awayY = center.y - other.center.y;
      const gap = Math.sqrt(awayX * awayX + awayY * awayY);
      const overlap = 1 - gap / (radius + other.radius);
      if (overlap <= 0) continue;
      const weight = gap ? overlap / gap : 0;
      const along = gap ? (awayX * x + awayY * y) * weight : -overlap;
      back += along;
      aside += (awayY * x - awayX * y) * weight - passingSide * Math.min(along, 0);
    }
    const ahead = Math.max(1 + back * SEPARATION_WEIGHT, MIN_ADVANCE);
    this.setDirection(x * ahead - y * aside * SEPARATION_WEIGHT, y * ahead + x * aside * SEPARATION_WEIGHT);
  }

  /** Moves a standing unit away from neighbours that it overlaps. */
  makeRoom(framesAt60: number, bounds: Area | null = null): void {
    const { circle, neighbours } = this;
    const { center, radius } = circle.world;
    let x = 0;
    let y = 0;
    for (let i = 0; i < neighbours.length; i++) {
      const other = neighbours[i].world;
      const awayX = center.x - other.center.x;
      const awayY = center.y - other.center.y;
      const gap = Math.sqrt(awayX * awayX + awayY * awayY);
      const overlap = STANDING_DISTANCE_RATIO - gap / (radius + other.radius);
      if (overlap <= 0) continue;
      x += gap ? (awayX / gap) * overlap : this.passingSide * overlap;
      y += gap ? (awayY / gap) * overlap : 0;
    }
    if (x || y) this.walk(x * SHUFFLE_SPEED * framesAt60, y * SHUFFLE_SPEED * framesAt60, bounds);
  }

  /** Returns the obstacle that a step in this direction would hit, or null if there is none. */
  private barrier(x: number, y: number): Obstacle | null {
    const { responseList } = this;
    const { center } = this.circle.world;
    for (let i = 0; i < responseList.length; i++) {
      gapTo(responseList[i].world, center.x, center.y);
      if (normal.x * x + normal.y * y < -GRAZE_TOLERANCE) return responseList[i];
    }
    return null;
  }

  /** Chooses the shorter way around an obstacle. If both are similar, the choice is random. */
  private startDetour(wall: Obstacle, dx: number, dy: number, distance: number): void {
    const { center } = this.circle.world;
    const { points } = wall.world;
    let left = 0;
    let right = 0;
    for (let i = 0; i < points.length; i++) {
      const px = points[i].x - center.x;
      const py = points[i].y - center.y;
      const aside = (dx * py - dy * px) / distance;
      const detour = Math.hypot(px, py) + Math.hypot(dx - px, dy - py) - distance;
      if (aside > 0) left = Math.max(left, detour);
      else right = Math.max(right, detour);
    }
    if (!points.length) {
      // The unit passes a round obstacle on the nearer side.
      const aside = dx * (wall.world.center.y - center.y) - dy * (wall.world.center.x - center.x);
      left = aside > 0 ? 1 : 0;
      right = 1 - left;
    }
    const isLeft = left * (0.8 + 0.4 * env.random()) < right;
    // If the unit goes left, the wall is on its right.
    this.wallSide = isLeft ? 1 : -1;
    this.wallAngle = 0;
    this.wall = wall;
    this.startDistance = distance;
    this.goalX = center.x + dx;
    this.goalY = center.y + dy;
  }

  /** Follows the wall, even out of a dead end. */
  private followWall(dx: number, dy: number, distance: number, bounds: Area | null): void {
    const { dir, responseList, circle } = this;
    const { center, radius } = circle.world;
    const shiftX = center.x + dx - this.goalX;
    const shiftY = center.y + dy - this.goalY;
    if (shiftX * shiftX + shiftY * shiftY > NEW_GOAL_DISTANCE * NEW_GOAL_DISTANCE) {
      this.startDistance = distance;
      this.goalX = center.x + dx;
      this.goalY = center.y + dy;
    }
    for (let attempt = 0; attempt < 2; attempt++) {
      let best = -Infinity;
      let bestX = 0;
      let bestY = 0;
      for (let i = 0; i < responseList.length; i++) {
        const gap = gapTo(responseList[i].world, center.x, center.y) - radius + defines.circleBodyErrorNum;
        const x = normal.y * this.wallSide;
        const y = -normal.x * this.wallSide;
        const lean = gap > WALL_DISTANCE ? -WALL_PULL : 0;
        const leanX = normal.x * lean;
        const leanY = normal.y * lean;
        const straight = x * dir.x + y * dir.y;
        if (straight <= best || this.barrier(x, y)) continue;
        best = straight;
        bestX = x + leanX;
        bestY = y + leanY;
        if (responseList[i] !== this.wall) this.wall = null;
      }
      if (best === -Infinity) break;
      const { x, y } = dir;
      this.setDirection(bestX, bestY);
      // Around a corner, the direction changes gradually. A sudden sharp turn towards the wall is actually a reversal
      // in a dead end, so it counts as a turn away from the wall.
      const angle = Math.atan2(x * dir.y - y * dir.x, x * dir.x + y * dir.y) * this.wallSide;
      this.wallAngle += angle < -TAU / 4 ? angle + TAU : angle;
      if (this.wallAngle < -TAU) {
        this.wallAngle = 0;
        this.startDistance = Infinity;
      }
      if (!bounds || !this.leavesArea(bounds)) return;
      this.wallSide = -this.wallSide;
      this.setDirection(-dir.x, -dir.y);
    }
  }

  private leavesArea({ minX, maxX, minY, maxY }: Area): boolean {
    const { dir } = this;
    const { x, y } = this.circle.node;
    return (
      (x <= minX && dir.x < -GRAZE_TOLERANCE) ||
      (x >= maxX && dir.x > GRAZE_TOLERANCE) ||
      (y <= minY && dir.y < -GRAZE_TOLERANCE) ||
      (y >= maxY && dir.y > GRAZE_TOLERANCE)
    );
  }

  /** Moves the unit by this offset and slides along obstacles. Returns whether its position has changed. */
  walk(dx: number, dy: number, bounds: Area | null = null): boolean {
    const { responseList, circle, pushed } = this;
    const { node } = circle;
    if (responseList.length) {
      const { center, radius } = circle.world;
      const body = radius - defines.circleBodyErrorNum;
      for (let i = 0; i < responseList.length; i++) {
        if (responseList[i].node.name === pushed) continue;
        const shape = responseList[i].world;
        const inside = body - gapTo(shape, center.x + dx, center.y + dy);
        if (inside <= 0) continue;
        const push = Math.min(inside, MAX_PUSH + Math.sqrt(dx * dx + dy * dy));
        dx += normal.x * push;
        dy += normal.y * push;
      }
      // If the unit can't avoid entering one of two walls, it stands still.
      for (let i = 0; i < responseList.length; i++) {
        if (responseList[i].node.name === pushed) continue;
        const shape = responseList[i].world;
        const gap = gapTo(shape, center.x + dx, center.y + dy);
        if (gap < body - 0.5 && gap < gapTo(shape, center.x, center.y)) return false;
      }
    }
    let x = node.x + dx;
    let y = node.y + dy;
    if (bounds) {
      x = Math.min(Math.max(x, bounds.minX), bounds.maxX);
      y = Math.min(Math.max(y, bounds.minY), bounds.maxY);
    }
    const hasMoved = x !== node.x || y !== node.y;
    node.setPosition(x, y);
    return hasMoved;
  }
}

const containsPoint = ({ center, radius, points }: Obstacle['world'], x: number, y: number): boolean =>
  radius ? Math.hypot(x - center.x, y - center.y) < radius : pointInPolygon(x, y, points);
