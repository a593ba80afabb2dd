import { CampBuilding } from './campBuilding';

/** Crystals. */
export class pre_campBuild_10 extends CampBuilding {
  protected readonly screen = 'ui_crystal';
}
