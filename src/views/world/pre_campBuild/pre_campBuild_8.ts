import { CampBuilding } from './campBuilding';

/** The research lab. */
export class pre_campBuild_8 extends CampBuilding {
  protected readonly screen = 'ui_institute';
  protected override readonly visit = 'Research_Lab';
}
