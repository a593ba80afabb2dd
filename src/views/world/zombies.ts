import type { GD } from '../../center/GD';
import type { MapType } from '../../configs';
import type { Node, Point } from '../../engine';
import { pre_mon } from '../units/zombie/pre_mon';

export interface ZombieSpawn {
  Id: string;
  /** Id in the monster table. */
  type: number;
  at: Point;
  /** The map's key (see `mapKey`) and type. */
  mapId: string;
  mapType: MapType;
  /** Remaining health. Defaults to full health. */
  hp?: number;
  /** Defaults to the level of the current day. */
  level?: number;
}

/** Places a zombie from the pool on a layer and registers it. */
export function putZombie(gd: GD, layer: Node, { Id, type, at, mapId, mapType, hp, level }: ZombieSpawn): pre_mon {
  const node = gd.mgr_pool.createN_mon();
  layer.addChild(node);
  node.setPosition(at.x, at.y);
  const ts = node.getComponent(pre_mon)!;
  ts.initInfo(type, Id, hp, level);
  gd.mgr_game.allloadMon.set(Id, { Id, mapId, type, ts, mapType });
  return ts;
}

/**
 * Removes all zombies before their map is cleared. Otherwise, fires and falling objects that are still active could hit
 * them.
 */
export function removeZombies({ mgr_game }: GD): void {
  for (const { ts } of [...mgr_game.allloadMon.values()]) if (ts instanceof pre_mon) ts.clearMySelf();
}
