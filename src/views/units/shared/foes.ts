import { GD } from '../../../center/GD';
import type { GameMgr } from '../../../center/gameMgr/GameMgr';
import type { LoadedUnit } from '../../../center/gameMgr/state';
import { enums } from '../../../configs';
import type { Point } from '../../../engine';

/** The enemies of one side, and all searches for them. */
export interface Foes {
  get(id: string): LoadedUnit | undefined;
  /** With `onlyInSight` only enemies that no wall hides. */
  nearest(range: number, from: Point, onlyInSight?: boolean): string | null;
  isInReach(from: Point, range: number, id: string): boolean;
  /** On the hero's map unless another one is named. */
  within(range: number, from: Point, map?: string): string[];
  /** Those whose bodies touch the polygon. */
  touching(polygon: readonly Point[]): string[];
}

/** The same number for heroes and zombies. */
const DEAD = enums.roleState.die;

const game = (): GameMgr => GD.instance.mgr_game;

/** Zombies on the hero's map; in a duel the rival's side. */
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

/** For whom a hero, a summoned zombie, a familiar or a pet fights. In a duel the player's side has a number of its own. */
export const sides = { player: 0, playerInDuel: 1, rival: 2 } as const;
export type Side = (typeof sides)[keyof typeof sides];

export const foesOf = (side: Side): Foes => (side === sides.rival ? heroes : zombies);

/** Position of the hero that a pet or familiar follows: the player's own, or in a duel the one of that id. */
export function leaderOf(side: Side, id: string): Point | null {
  const { playerTs, allloadFriend, allloadMon } = game();
  if (side === sides.player) return playerTs?.circlePos ?? null;
  return (side === sides.playerInDuel ? allloadFriend : allloadMon).get(id)?.ts.circlePos ?? null;
}

/** The enemy of that id, if he can still be hit. */
export function livingFoe(foes: Foes, id: string | null): LoadedUnit['ts'] | null {
  const ts = id === null ? undefined : foes.get(id)?.ts;
  return ts && ts.roleState !== DEAD ? ts : null;
}
