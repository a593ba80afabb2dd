import { CampBuilding } from './campBuilding';

/** Where companions are called. */
export class pre_campBuild_1 extends CampBuilding {
  protected readonly screen = 'layer_roleGacha';
  protected override readonly signHeight = 5;

  protected override get shownLevel(): number {
    return this.level;
  }
}
