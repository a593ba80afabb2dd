import { CampBuilding } from './campBuilding';

/** Where wounds are treated. */
export class pre_campBuild_7 extends CampBuilding {
  protected readonly screen = 'layer_clinic';
  protected override readonly signHeight = 10;
}
