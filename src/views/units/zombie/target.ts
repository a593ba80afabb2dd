import { GD } from '../../../center/GD';
import type { FieldUnit } from '../../../center/gameMgr/state';
import { enums } from '../../../configs';
import { distance, polygonOverlapsCircle, type Point } from '../../../engine';

/** What a zombie knows of its target. */
export interface Target {
  /** The point to which distances are measured. */
  at: Point;
  /** Where shots are aimed at. */
  body: Point;
  /** Where bombs are thrown. */
  bombPoint: Point;
  /** Its velocity, to aim ahead; null when it can't move. */
  speed: Point | null;
  /** Of a building, which is reached where its walls are; null for units. */
  outline: readonly Point[] | null;
  /** The recruitment office: it draws zombies into the camp, but is not attacked. */
  isOnlyLure: boolean;
}

const ORIGIN: Point = { x: 0, y: 0 };
/** Every zombie asks many times a second, so one object is reused: copy what you keep. */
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

/** The target of that id, if it is still on the field; `from` is where the zombie stands. */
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
