import { BaseData } from '../baseData';

/** For path finding, which isn't implemented: a grid and its obstacles, by kind of map. */
export class AStarMgr extends BaseData {
  gridSizeX = 30;
  gridSizeY = 30;

  campNavMesh: object | null = null;
  outMapNavMesh: object | null = null;
  readonly roomNavMesh: Record<string, object> = {};

  initMapNavMesh(): void {}
}
