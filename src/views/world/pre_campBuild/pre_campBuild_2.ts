import { CampBuilding } from './campBuilding';

/** Where gear comes from. */
export class pre_campBuild_2 extends CampBuilding {
  protected readonly screen = 'ui_weaponWorkshop';
  protected override readonly signHeight = 5;

  protected override get shownLevel(): number {
    return this.level;
  }
}
