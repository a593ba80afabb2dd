import { CampBuilding } from './campBuilding';

/** Here gear is refined. */
export class pre_campBuild_9 extends CampBuilding {
  protected open(): void {
    this.gd.open('ui_refine');
  }
}
