import { CampBuilding } from './campBuilding';

/** Crystals. */
export class pre_campBuild_10 extends CampBuilding {
  protected readonly screen = 'ui_crystal';

  protected override onBuilt(): void {
    const { mgr_game } = this.gd;
    this.showDot('onUpdateCrystalBuildRed_crystal', () => mgr_game.isHaveComposeCrystal);
  }
}
