import { CampBuilding } from './campBuilding';

/** The four that bring something in every hour: food, gold, bullets, material. */
export abstract class Workshop extends CampBuilding {
  protected readonly screen = 'layer_workBuild';

  protected override open(): void {
    this.gd.showFilled(this.screen, this.curId);
  }
}
