import { GD } from '../../../center/GD';
import type { FieldUnit } from '../../../center/gameMgr/state';
import { enums } from '../../../configs';
import { distance, polygonOverlapsCircle, type Point } from '../../../engine';

/** The target of a zombie: a unit or a building. */
export interface Target {
  /** The point from which distances are measured. */
  at: Point;
  /** The point that shots aim at. */
  body: Point;
  /** The point that bombs are thrown at. */
  bombPoint: Point;
  /** Velocity of the target, used to aim ahead of it. Null if the target can't move. */
  speed: Point | null;
  /** Outline of a building, used to measure the distance to its walls. Null for units. */
  outline: readonly Point[] | null;
  /** Whether the target only attracts zombies, which don't attack it. This is true for the recruitment office. */
  isOnlyLure: boolean;
}

const ORIGIN: Point = { x: 0, y: 0 };
/**
 * This object is reused, because zombies query their targets many times per second. Copy any values that you want to
 * keep.
 */
const target: Target = { at: ORIGIN, body: ORIGIN, bombPoint: ORIGIN, speed: null, outline: null, isOnlyLure: false };

function unitTarget({ circlePos, bodyPos, node, curSpeedDir }: FieldUnit, isSummoned: boolean): Target | null {
  if (!circlePos || !bodyPos) return null;
  target.at = circlePos;
  target.body = bodyPos;
  target.bombPoint = isSummoned ? bodyPos : node;
  target.speed = curSpeedDir ?? null;
  target.outline = null;
  target.isOnlyLure = false;
  return target;
}

function buildingTarget(at: Point | null | undefined, walls: readonly Point[], isCamp: boolean): Target | null {
  if (!at) return null;
  target.at = target.body = target.bombPoint = at;
  target.speed = null;
  target.outline = walls;
  target.isOnlyLure = isCamp;
  return target;
}

/** Returns the target with this id, or null if it has left the field. `from` is the position of the zombie. */
export function targetOf(id: string | null, from: Point): Target | null {
  if (id === null) return null;
  const { mgr_game } = GD.instance;
  if (id === enums.hurtFromId.gamePlayer) return mgr_game.playerTs && unitTarget(mgr_game.playerTs, false);
  const friend = mgr_game.allloadFriend.get(id);
  if (friend) return unitTarget(friend.ts, false);
  const summoned = mgr_game.allloadCallMon.get(id);
  if (summoned) return unitTarget(summoned.ts, true);
  const tower = mgr_game.allloadDefBulid.get(id);
  if (tower) return buildingTarget(mgr_game.findNearstPos(from, tower.ts.posList ?? []), tower.body, false);
  const house = mgr_game.allloadCampBuild.get(id);
  return house ? buildingTarget(house.ts.circlePos, house.body, true) : null;
}

export const isInReach = ({ at, outline }: Target, from: Point, reach: number): boolean =>
  outline ? polygonOverlapsCircle(outline, from, reach) : distance(from, at) <= reach;
