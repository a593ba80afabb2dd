import { GD } from '../../../center/GD';
import type { GameMgr } from '../../../center/gameMgr/GameMgr';
import type { LoadedUnit } from '../../../center/gameMgr/state';
import { enums } from '../../../configs';
import type { Point } from '../../../engine';

/** Finds the enemies of one side. */
export interface Foes {
  get(id: string): LoadedUnit | undefined;
  /** `onlyInSight` excludes enemies behind walls. */
  nearest(range: number, from: Point, onlyInSight?: boolean): string | null;
  isInReach(from: Point, range: number, id: string): boolean;
  /** `map` defaults to the hero's map. */
  within(range: number, from: Point, map?: string): string[];
  /** Returns the ids of all enemies whose bodies touch the polygon. */
  touching(polygon: readonly Point[]): string[];
}

/** `monState.die` has the same value, so this works for heroes and zombies. */
const DEAD = enums.roleState.die;

const game = (): GameMgr => GD.instance.mgr_game;

/** The zombies on the hero's map, or the rival's side in a duel. */
const zombies: Foes = {
  get: (id) => game().allloadMon.get(id),
  nearest: (range, from, onlyInSight) => game().getMonByNearest(range, from, game().inMapType, onlyInSight),
  isInReach: (from, range, id) => game().isMonInAtkRange(from, range, id),
  within: (range, from, map = game().inMapType) => game().getAllMonByRange(range, from, map),
  touching: (polygon) => game().getAllMonByPointList(polygon, game().inMapType, true),
};

/** The player's side of a duel. */
const heroes: Foes = {
  get: (id) => game().allloadFriend.get(id),
  nearest: (range, from, onlyInSight) => game().getPvPMonByNearest(range, from, onlyInSight),
  isInReach: (from, range, id) => game().isPvPMonInAtkRange(from, range, id),
  within: (range, from) => game().getPvPAllMonByRange(range, from),
  touching: (polygon) => game().getPvPAllMonByPointList(polygon, true),
};

/**
 * The side for which a hero, summoned zombie, familiar or pet fights. In duels, the player's side has its own number.
 */
export const sides = { player: 0, playerInDuel: 1, rival: 2 } as const;
export type Side = (typeof sides)[keyof typeof sides];

export const foesOf = (side: Side): Foes => (side === sides.rival ? heroes : zombies);

/**
 * Returns the position of the hero that a pet or familiar follows: in a duel, the hero with this id, otherwise the
 * player's own hero.
 */
export function leaderOf(side: Side, id: string): Point | null {
  const { playerTs, allloadFriend, allloadMon } = game();
  if (side === sides.player) return playerTs?.circlePos ?? null;
  return (side === sides.playerInDuel ? allloadFriend : allloadMon).get(id)?.ts.circlePos ?? null;
}

/** Returns the enemy with this id if it is still alive. */
export function livingFoe(foes: Foes, id: string | null): LoadedUnit['ts'] | null {
  const ts = id === null ? undefined : foes.get(id)?.ts;
  return ts && ts.roleState !== DEAD ? ts : null;
}
