import { GD } from '../../../center/GD';
import type { FieldUnit } from '../../../center/gameMgr/state';
import { enums } from '../../../configs';
import { distance, polygonOverlapsCircle, type Point } from '../../../engine';

/** What a zombie knows of whom it hunts. */
export interface Prey {
  /** From here to there it counts how far it is. */
  at: Point;
  /** Where shots are aimed at, and where bombs are. */
  body: Point;
  feet: Point;
  /** Who runs is met where he will be. */
  speed: Point | null;
  /** A building is reached where its walls are. */
  walls: readonly Point[] | null;
  /** Buildings of the camp draw zombies into it, but are not attacked. */
  isCamp: boolean;
}

const NOWHERE: Point = { x: 0, y: 0 };
/** Asked for by every zombie many times a second: one record serves them all. Whoever keeps something copies it. */
const prey: Prey = { at: NOWHERE, body: NOWHERE, feet: NOWHERE, speed: null, walls: null, isCamp: false };

function unit({ circlePos, bodyPos, node, curSpeedDir }: FieldUnit, isRaised: boolean): Prey | null {
  if (!circlePos || !bodyPos) return null;
  prey.at = circlePos;
  prey.body = bodyPos;
  prey.feet = isRaised ? bodyPos : node;
  prey.speed = curSpeedDir ?? null;
  prey.walls = null;
  prey.isCamp = false;
  return prey;
}

function building(at: Point | null | undefined, walls: readonly Point[], isCamp: boolean): Prey | null {
  if (!at) return null;
  prey.at = prey.body = prey.feet = at;
  prey.speed = null;
  prey.walls = walls;
  prey.isCamp = isCamp;
  return prey;
}

/** Whoever has that id and is still there; `from` is where the zombie stands. */
export function preyOf(id: string | null, from: Point): Prey | null {
  if (id === null) return null;
  const { mgr_game } = GD.instance;
  if (id === enums.hurtFromId.gamePlayer) return mgr_game.playerTs && unit(mgr_game.playerTs, false);
  const friend = mgr_game.allloadFriend.get(id);
  if (friend) return unit(friend.ts, false);
  const raised = mgr_game.allloadCallMon.get(id);
  if (raised) return unit(raised.ts, true);
  const tower = mgr_game.allloadDefBulid.get(id);
  if (tower) return building(mgr_game.findNearstPos(from, tower.ts.posList ?? []), tower.body, false);
  const house = mgr_game.allloadCampBuild.get(id);
  return house ? building(house.ts.circlePos, house.body, true) : null;
}

export const isInReach = ({ at, walls }: Prey, from: Point, reach: number): boolean =>
  walls ? polygonOverlapsCircle(walls, from, reach) : distance(from, at) <= reach;
