import { BaseData } from '../baseData';

/** Where ways are to be found one day: a grid and what blocks it, by kind of map. */
export class AStarMgr extends BaseData {
  gridSizeX = 30;
  gridSizeY = 30;

  campNavMesh: object | null = null;
  outMapNavMesh: object | null = null;
  readonly roomNavMesh: Record<string, object> = {};

  initMapNavMesh(): void {}
}
