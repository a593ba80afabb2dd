import { BaseData } from '../baseData';

/** The grid and its obstacles for each kind of map. It is intended for path finding, which isn't implemented. */
export class AStarMgr extends BaseData {
  gridSizeX = 30;
  gridSizeY = 30;

  campNavMesh: object | null = null;
  outMapNavMesh: object | null = null;
  readonly roomNavMesh: Record<string, object> = {};

  initMapNavMesh(): void {}
}
