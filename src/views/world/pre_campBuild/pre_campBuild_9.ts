import { CampBuilding } from './campBuilding';

/** Where gear is refined. */
export class pre_campBuild_9 extends CampBuilding {
  protected open(): void {
    this.gd.open('ui_refine');
  }
}
