import { enums } from '../../../configs';
import { CampBuilding } from './campBuilding';

const { addHp } = enums.responseGuide;

/** Where wounds are treated. */
export class pre_campBuild_7 extends CampBuilding {
  protected readonly screen = 'layer_clinic';
  protected override readonly visit = 'Medical_Room';
  protected override readonly signHeight = 10;

  /** A hint leads here after the first day. */
  protected override onPlaced(): void {
    const { mgr_game } = this.gd;
    if (!this.gd.isDoneResponseGuide(addHp)) {
      mgr_game.guideMaskPos[addHp] = this.node.toWorld(0, this.node.height / 2);
    }
  }
}
