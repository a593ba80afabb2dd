import { CampBuilding } from './campBuilding';

/** The building where gear is refined. */
export class pre_campBuild_9 extends CampBuilding {
  protected open(): void {
    this.gd.open('ui_refine');
  }
}
