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

/** The area that a building covers. Buildings must not overlap. */
interface Obstacle {
  body: readonly Point[];
}

/** Half the width of the path that a shot needs. */
const SHOT_HALF_WIDTH = 10;
/**
 * Half the width of the path that must be free between two units for them to hit each other. It must be less than 8,
 * because the body point of a hero with his back against a wall is only 8 pixels away from the wall.
 */
const UNIT_HALF_WIDTH = 7;
/** Units closer than this are touching and can fight even around a corner. */
const TOUCH_DISTANCE = 48;

const { camp, outMap, room } = enums.mapType;

/**
 * Outlines of the map pieces that stop shots, by the id of the piece. Positions are relative to the layer that contains
 * the pieces.
 */
export class BodyMgr {
  private readonly bodies = {
    [camp]: new Map<string, Body>(),
    [outMap]: new Map<string, Body>(),
    [room]: new Map<string, Body>(),
  };

  /** Areas of the placed buildings, by id. Currently always empty. */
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

  /** Whether the map piece stops shots. */
  isCollisionBody(id: string, mapType: MapType): boolean {
    return this.bodiesOn(mapType)?.has(id) ?? false;
  }

  /** Returns the id of a building that overlaps the outline, or 0 if there is none. Currently unused. */
  getBuildBodyId(outline: readonly Point[]): number {
    for (const [id, { body }] of this.allBuildBox) if (this.isBuildOverlap(outline, body)) return id;
    return 0;
  }
  isBuildOverlap(a: readonly Point[], b: readonly Point[]): boolean {
    return polygonsOverlap(a, b);
  }

  /**
   * Whether a wall separates two units. Aiming, shots, throws and bites all use this check, with the body points of
   * both units. An attacker can therefore only hurt units that could also shoot back. Units that touch can always
   * fight, because they can't get any closer.
   */
  isWallBetween(one: Point, other: Point, mapType: MapType): boolean {
    const isTouching = (one.x - other.x) ** 2 + (one.y - other.y) ** 2 < TOUCH_DISTANCE ** 2;
    return !isTouching && this.isStopBullet(one, other, mapType, UNIT_HALF_WIDTH);
  }

  /**
   * Whether an obstacle between two points stops a shot. This is called for every possible target, so obstacles that
   * are too far away are skipped first.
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
