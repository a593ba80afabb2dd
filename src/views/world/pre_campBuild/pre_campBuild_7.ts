import { partyWithFallen } from '../../../center/bestParty';
import { enums } from '../../../configs';
import { CampBuilding } from './campBuilding';

const { addHp } = enums.responseGuide;
const { food } = enums.topValueType;

/** A hero with less than this fraction of health should be treated before the next sortie. */
const HURT_RATIO = 0.7;

/** The clinic. */
export class pre_campBuild_7 extends CampBuilding {
  protected override readonly analyticsName = 'Medical_Room';
  protected override readonly signboardGap = 10;

  /** Stores the position of the clinic for the hint that leads the player here. */
  protected override onPictureLoaded(): void {
    const { mgr_game } = this.gd;
    this.bindSignboardBadge('onMainTime', () => this.isNeeded());
    if (!this.gd.isDoneResponseGuide(addHp)) {
      mgr_game.guideMaskPos[addHp] = this.node.toWorld(0, this.node.height / 2);
    }
  }

  /** Whether a hero of the party is badly hurt and there is food to heal him. */
  private isNeeded(): boolean {
    const { gd } = this;
    const isHurt = (uid: number): boolean => gd.heroOf(uid).hp < gd.heroOf(uid).maxHp * HURT_RATIO;
    return gd.getTopValueNumByType(food) > 0 && [0, ...partyWithFallen(gd)].some(isHurt);
  }

  protected open(): void {
    this.gd.open('layer_clinic');
  }
}
