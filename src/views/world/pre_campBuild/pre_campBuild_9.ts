import { CampBuilding } from './campBuilding';

/** The building where the player refines the stats of all heroes. */
export class pre_campBuild_9 extends CampBuilding {
  protected open(): void {
    this.gd.open('ui_refine');
  }
}
