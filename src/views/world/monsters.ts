import type { GD } from '../../center/GD';
import type { MapType } from '../../configs';
import type { Node, Point } from '../../engine';
import { pre_mon } from '../units/zombie/pre_mon';

export interface MonsterSpawn {
  Id: string;
  /** Row of the monster table. */
  type: number;
  at: Point;
  /** Key and kind of the map. */
  mapId: string;
  mapType: MapType;
  /** Health that is left, when it isn't all. */
  hp?: number;
  /** As strong as the day makes it, unless given. */
  level?: number;
}

/** A zombie out of its pool onto a layer, known to everybody who looks for one. */
export function putMonster(gd: GD, layer: Node, { Id, type, at, mapId, mapType, hp, level }: MonsterSpawn): pre_mon {
  const node = gd.mgr_pool.createN_mon();
  layer.addChild(node);
  node.setPosition(at.x, at.y);
  const ts = node.getComponent(pre_mon)!;
  ts.initInfo(type, Id, hp, level);
  gd.mgr_game.allloadMon.set(Id, { Id, mapId, type, ts, mapType });
  return ts;
}

/** The fight is over: they go before their map does, so that nothing which still burns or falls there strikes them. */
export function dismissMonsters({ mgr_game }: GD): void {
  for (const { ts } of [...mgr_game.allloadMon.values()]) if (ts instanceof pre_mon) ts.clearMySelf();
}
