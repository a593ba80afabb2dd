import { enums } from '../../../configs';
import { preloadTextures } from '../../../engine';
import { CampBuilding } from './campBuilding';

const { game1 } = enums.guide;
const CRATES = [1, 2, 3, 4];

/** The building where crates with gear are opened. */
export class pre_campBuild_2 extends CampBuilding {
  protected override readonly analyticsName = 'Weapon_Workshop';
  protected override readonly signboardGap = 5;

  protected override get pictureLevel(): number {
    return this.level;
  }

  protected override onPlaced(): void {
    const { gameTool, mgr_game } = this.gd;
    gameTool.isHaveFreeGachaRed_equip();
    this.bindSignboardBadge('onUpdateUpFreeGachaRed_equip', () => mgr_game.isShowCampRed_weapon);
  }

  /** Starts the tutorial for new players. Its first step points at this building. */
  protected override onPictureLoaded(): void {
    const { gd } = this;
    const { mgr_game, mgr_res } = gd;
    if (mgr_game.isDoneGuide(game1) || gd.isDoneAllGuide()) return;
    // The player opens a crate next, so preload the crates.
    for (const crate of CRATES) mgr_res.getSpineByCb(`chest${crate}`, preloadTextures, 'ui/');
    mgr_game.guideMaskPos[game1] = this.node.toWorld(0, this.node.height / 2);
    mgr_game.inGuide(game1);
    this.gd.open('ui_guide');
  }

  protected open(): void {
    this.gd.open('ui_weaponWorkshop');
  }
}
