import { enums, type Dir } from '../../configs';
import {
  distance,
  env,
  pointInPolygon,
  pointSegmentDistance,
  polygonOverlapsCircle,
  polygonsOverlap,
} from '../../engine';
import type { Point } from '../../engine';
import { getDestination } from '../../libs/tool/geometry';
import { clampToArea } from './area';
import type { GameMgr } from './GameMgr';
import { gameMixin } from './mixin';
import type { LoadedMon, LoadedUnit } from './state';

const { gameMode, mapType, hurtFromId, dir } = enums;
const DEAD = enums.roleState.die;

/** Radius of a unit in area attacks. */
const BODY_RADIUS = 10;

type Polygon = readonly Point[];
/** A possible target. Heroes on the player's side have no map and no type. */
type Target = LoadedUnit & Partial<Pick<LoadedMon, 'mapId' | 'type'>>;
type Targets = ReadonlyMap<string, Target>;

/** Additional range at which a zombie can be hit, depending on its size. In duels, it is 0. */
function extraHitRange(game: GameMgr, { type }: Target): number {
  if (type === undefined || game.isDuel()) return 0;
  return game.gd.mgr_table.getT_monConfig()[type]?.hitRange ?? 0;
}

function isInRange(game: GameMgr, target: Target | undefined, from: Point, range: number): boolean {
  const at = target?.ts.circlePos;
  return !!at && distance(from, at) <= range + extraHitRange(game, target);
}

function isInArea(game: GameMgr, target: Target, area: Polygon, byBody: boolean): boolean {
  const at = byBody ? target.ts.bodyPos : target.ts.circlePos;
  return !!at && polygonOverlapsCircle(area, at, BODY_RADIUS + extraHitRange(game, target));
}

function nearestOf(
  game: GameMgr,
  targets: Targets,
  range: number,
  from: Point,
  onlyInSight: boolean,
  map?: string,
): string | null {
  let found: string | null = null;
  let nearest = Infinity;
  for (const target of targets.values()) {
    const { ts, mapId } = target;
    if (mapId !== map || ts.roleState === DEAD || !ts.isInitFinish) continue;
    const at = onlyInSight ? ts.bodyPos : ts.circlePos;
    if (!at) continue;
    const gap = distance(from, at);
    if (gap >= nearest || gap > range + extraHitRange(game, target)) continue;
    if (onlyInSight && game.gd.mgr_body.isWallBetween(from, at, game.curMapType)) continue;
    nearest = gap;
    found = target.Id;
  }
  return found;
}

/** Returns the ids of the living targets for which `isHit` returns true. */
function livingIds(targets: Targets, isHit: (target: Target) => boolean, map?: string): string[] {
  const found: string[] = [];
  for (const [id, target] of targets) {
    if (target.mapId === map && target.ts.roleState !== DEAD && isHit(target)) found.push(id);
  }
  return found;
}

function distanceToWall(from: Point, body: Polygon): number {
  let nearest = Infinity;
  for (let i = 0; i < body.length; i++) {
    nearest = Math.min(nearest, pointSegmentDistance(from, body[i], body[(i + 1) % body.length]));
  }
  return nearest;
}

/**
 * Returns the ids of the player's units and buildings in an area: the hero, companions, raised zombies and buildings.
 * Destroyed buildings are included.
 */
function playersIn(
  game: GameMgr,
  isUnitIn: (at: Point) => boolean,
  isWallIn: (body: Polygon) => boolean,
  withCamp: boolean,
): string[] {
  const found: string[] = [];
  const look = (id: string, { roleState, circlePos }: LoadedUnit['ts']): void => {
    if (roleState !== DEAD && circlePos && isUnitIn(circlePos)) found.push(id);
  };
  if (game.playerTs) look(hurtFromId.gamePlayer, game.playerTs);
  if (game.gameModeType === gameMode.brokenBridge) {
    for (const [id, { body }] of game.allloadDefBulid) if (isWallIn(body)) found.push(id);
  }
  if (withCamp) for (const [id, { body }] of game.allloadCampBuild) if (isWallIn(body)) found.push(id);
  for (const [id, { ts }] of game.allloadFriend) look(id, ts);
  for (const [id, { ts }] of game.allloadCallMon) look(id, ts);
  return found;
}

/** Searches for targets. If several targets are equally near, the methods return the one that was added first. */
export const targeting = gameMixin({
  isDuel(): boolean {
    return this.gameModeType === gameMode.pvp || this.gameModeType === gameMode.newPlayerPvp;
  },

  // Targets for the player's side. Methods with "PvP" in their name find targets for the rival's side in a duel

  /**
   * Returns the nearest living zombie. With `onlyInSight`, zombies behind walls are skipped, and distances are measured
   * between body points. `from` must then be a body point too.
   */
  getMonByNearest(range: number, from: Point, map: string, onlyInSight = false): string | null {
    return nearestOf(this, this.allloadMon, range, from, onlyInSight, map);
  },
  getPvPMonByNearest(range: number, from: Point, onlyInSight = false): string | null {
    return nearestOf(this, this.allloadFriend, range, from, onlyInSight);
  },

  isMonInAtkRange(from: Point, range: number, id: string): boolean {
    return isInRange(this, this.allloadMon.get(id), from, range);
  },
  isPvPMonInAtkRange(from: Point, range: number, id: string): boolean {
    return isInRange(this, this.allloadFriend.get(id), from, range);
  },

  getAllMonByRange(range: number, from: Point, map: string): string[] {
    return livingIds(this.allloadMon, (target) => isInRange(this, target, from, range), map);
  },
  getPvPAllMonByRange(range: number, from: Point): string[] {
    return livingIds(this.allloadFriend, (target) => isInRange(this, target, from, range));
  },

  getAllMonByPointList(sweep: Polygon, map: string, byBody = false): string[] {
    return livingIds(this.allloadMon, (target) => isInArea(this, target, sweep, byBody), map);
  },
  getPvPAllMonByPointList(sweep: Polygon, byBody = false): string[] {
    return livingIds(this.allloadFriend, (target) => isInArea(this, target, sweep, byBody));
  },

  // Targets for zombies

  /**
   * Returns the nearest target for a zombie. This can be the hero, even if the hero is dead. With `withCamp`, it can
   * also be a building of the camp. On the bridge, only the defended buildings are targets.
   */
  getNearestPlayerNodeByPos(from: Point | null, range: number, map: string, withCamp = true): string | null {
    if (!from || map !== this.inMapType) return null;
    let found: string | null = null;
    let nearest = Infinity;
    const consider = (id: string, away: number): void => {
      if (away > range || away >= nearest) return;
      nearest = away;
      found = id;
    };
    const lookAt = (id: string, { node }: LoadedUnit['ts']): void => consider(id, distance(from, node));
    if (this.gameModeType === gameMode.brokenBridge) {
      for (const [id, { ts, body }] of this.allloadDefBulid) if (ts.buildHp) consider(id, distanceToWall(from, body));
      return found;
    }
    if (this.playerTs) lookAt(hurtFromId.gamePlayer, this.playerTs);
    if (withCamp) {
      for (const [id, { ts, body }] of this.allloadCampBuild) if (ts.curHp) consider(id, distanceToWall(from, body));
    }
    for (const [id, { ts }] of this.allloadFriend) if (ts.roleState !== DEAD) lookAt(id, ts);
    for (const [id, { ts }] of this.allloadCallMon) if (ts.roleState !== DEAD) lookAt(id, ts);
    return found;
  },

  getAllPlayerByRange(range: number, from: Point, map: string, withCamp = false): string[] {
    if (map !== this.inMapType) return [];
    return playersIn(
      this,
      (at) => distance(from, at) <= range,
      (body) => polygonOverlapsCircle(body, from, range),
      withCamp,
    );
  },
  getAllPlayerByPointList(sweep: Polygon, map: string, withCamp = false): string[] {
    if (map !== this.inMapType) return [];
    return playersIn(
      this,
      (at) => pointInPolygon(at.x, at.y, sweep),
      (body) => polygonsOverlap(body, sweep),
      withCamp,
    );
  },

  // Containers and places

  /** Returns the nearest container that isn't empty. */
  getColByNearest(from: Point, map: string): string | null {
    let found: string | null = null;
    let nearest = Infinity;
    for (const [id, { ts }] of this.allloadCol) {
      if (ts.mapId !== map || ts.curHp <= 0 || !ts.searchPos) continue;
      const gap = distance(from, ts.searchPos);
      if (gap >= nearest) continue;
      nearest = gap;
      found = id;
    }
    return found;
  },

  /** Returns the nearest of the points. If several are equally near, it returns the last one. */
  findNearstPos(from: Point, points: readonly Point[]): Point | null {
    let found: Point | null = null;
    for (const point of points) if (!found || distance(from, point) <= distance(from, found)) found = point;
    return found;
  },

  /** Returns the direction from `from` to `to`, or 0 if one of them is missing. */
  getDirForCurPos(from: Point | null | undefined, to: Point | null | undefined): Dir | 0 {
    if (!from || !to) return 0;
    return to.x > from.x ? dir.right : dir.left;
  },

  /** Returns a random point within the radius. The point is always inside the map. */
  getRanPosInPlayer(center: Point, radius: number): Point {
    const bounds = this.curMapType === mapType.outMap ? this.maplimitPos : this.limitPos;
    return clampToArea(bounds, this.getRanPosInMoveRange(center, env.random() * radius));
  },
  /** Returns a point at the given distance in a random direction. The point may be outside the map. */
  getRanPosInMoveRange(center: Point, radius: number): Point {
    return getDestination(center, env.random() * 360, radius);
  },
});
