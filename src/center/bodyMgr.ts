import { enums, type MapType } from '../configs';
import { polygonsOverlap, type Point } from '../engine';
import { getRectangleByVec } from '../libs/tool/geometry';

interface Body {
  readonly points: readonly Point[];
  readonly left: number;
  readonly right: number;
  readonly bottom: number;
  readonly top: number;
}

/** A building on whose ground no other may stand. */
interface Obstacle {
  body: readonly Point[];
}

/** Half the width of the band that a shot sweeps. */
const SHOT_HALF_WIDTH = 10;
/** The same between two units. A hero's body point is 8 above a wall at his back: he has room to shoot along it. */
const UNIT_HALF_WIDTH = 7;
/** Units that are nearer than this touch each other, if need be around a corner. */
const TOUCH_DISTANCE = 48;

const { camp, outMap, room } = enums.mapType;

/** Outlines of the map pieces that stop shots, in the space of the layer they stand on, by the pieces' ids. */
export class BodyMgr {
  private readonly bodies = {
    [camp]: new Map<string, Body>(),
    [outMap]: new Map<string, Body>(),
    [room]: new Map<string, Body>(),
  };

  /** Ground of the placed buildings, by id. Nothing fills it. */
  readonly allBuildBox = new Map<number, Obstacle>();

  private bodiesOn(mapType: MapType): Map<string, Body> | undefined {
    return (this.bodies as Partial<Record<MapType, Map<string, Body>>>)[mapType];
  }

  addBodyBox(id: string, points: readonly Point[], mapType: MapType): void {
    const xs = points.map((p) => p.x);
    const ys = points.map((p) => p.y);
    this.bodiesOn(mapType)?.set(id, {
      points,
      left: Math.min(...xs),
      right: Math.max(...xs),
      bottom: Math.min(...ys),
      top: Math.max(...ys),
    });
  }

  delBodyBox(id: string, mapType: MapType): void {
    this.bodiesOn(mapType)?.delete(id);
  }

  /** Whether the piece stops shots. */
  isCollisionBody(id: string, mapType: MapType): boolean {
    return this.bodiesOn(mapType)?.has(id) ?? false;
  }

  /** The building on whose ground the outline lies; 0 for none. Nobody calls it. */
  getBuildBodyId(outline: readonly Point[]): number {
    for (const [id, { body }] of this.allBuildBox) if (this.isBuildOverlap(outline, body)) return id;
    return 0;
  }
  isBuildOverlap(a: readonly Point[], b: readonly Point[]): boolean {
    return polygonsOverlap(a, b);
  }

  /**
   * Whether a wall separates two units. Whoever aims, shoots, throws or bites asks it with the body points of both: so
   * nobody is hurt by somebody whom he couldn't shoot. Those who touch can always fight: they couldn't come any nearer.
   */
  isWallBetween(one: Point, other: Point, mapType: MapType): boolean {
    const isTouching = (one.x - other.x) ** 2 + (one.y - other.y) ** 2 < TOUCH_DISTANCE ** 2;
    return !isTouching && this.isStopBullet(one, other, mapType, UNIT_HALF_WIDTH);
  }

  /**
   * Whether something between the two points stops a shot. Called for every possible target, so far bodies are skipped
   * first.
   */
  isStopBullet(from: Point, to: Point, mapType: MapType, halfWidth = SHOT_HALF_WIDTH): boolean {
    const left = Math.min(from.x, to.x) - halfWidth;
    const right = Math.max(from.x, to.x) + halfWidth;
    const bottom = Math.min(from.y, to.y) - halfWidth;
    const top = Math.max(from.y, to.y) + halfWidth;
    let shotArea: Point[] | null = null;
    for (const body of (this.bodiesOn(mapType) ?? this.bodies[outMap]).values()) {
      if (body.right < left || body.left > right || body.top < bottom || body.bottom > top) continue;
      shotArea ??= getRectangleByVec(from, to, halfWidth);
      if (polygonsOverlap(shotArea, body.points)) return true;
    }
    return false;
  }
}
