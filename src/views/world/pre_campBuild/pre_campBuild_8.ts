/*
 * Opens the ui_institute window on a tap once unlocked; CampBuilding handles the rest.
 */
import { CampBuilding } from './campBuilding';

/** The research lab. */
export class pre_campBuild_8 extends CampBuilding {
  protected override readonly analyticsName = 'Research_Lab';

  protected open(): void {
    this.gd.open('ui_institute');
  }
}
