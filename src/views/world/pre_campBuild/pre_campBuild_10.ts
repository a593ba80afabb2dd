/*
 * Badges its signboard from the isHaveComposeCrystal flag, read once on placement and again after
 * each update event.
 */
import { CampBuilding } from './campBuilding';

/** The crystal workshop. */
export class pre_campBuild_10 extends CampBuilding {
  protected override onPlaced(): void {
    const { mgr_game } = this.gd;
    this.bindSignboardBadge('onUpdateCrystalBuildRed_crystal', () => mgr_game.isHaveComposeCrystal);
  }

  protected open(): void {
    this.gd.open('ui_crystal');
  }
}
