import { BaseData } from '../baseData';

/** The grid and obstacles of each kind of map, intended for pathfinding, which isn't implemented. */
export class AStarMgr extends BaseData {
  gridSizeX = 30;
  gridSizeY = 30;

  campNavMesh: object | null = null;
  outMapNavMesh: object | null = null;
  readonly roomNavMesh: Record<string, object> = {};

  initMapNavMesh(): void {}
}
