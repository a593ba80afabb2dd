/*
 * Shows milestone rewards for one of two events, chosen by the kind passed to `show`. The draws
 * kind selects the blind box, and every other kind selects the pot event. Closing sends a message
 * on which the blind box screen refreshes itself.
 */
import { enums, type EnumValue } from '../../configs';
import { Label } from '../../engine';
import { Milestones, milestones } from './milestones';

/** Shows the milestones of the pot event (`openBox`) or of the blind box event. */
export class layer_floorReward extends Milestones {
  static readonly prefab = milestones('layer_floorReward', '抽数奖励');

  override onLoad(): void {
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  show(kind: EnumValue<'milestones'>): void {
    const countsDraws = kind === enums.milestones.draws;
    this.find('lbl_title', Label).text = countsDraws ? '抽数奖励' : '层数奖励';
    if (countsDraws) this.fill('blindBox', '当前抽数：');
    else this.fill('openBox', '当前层数：');
  }

  private btn_close_cb(): void {
    this.emit('upDateOpenBlindBoxLayerRed');
    this.closeSelf();
  }
}
