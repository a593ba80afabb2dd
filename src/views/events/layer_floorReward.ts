import { Label } from '../../engine';
import { Milestones, milestones } from './milestones';

/** Milestones of the pots (`openBox`) and of the blind box. */
export class layer_floorReward extends Milestones {
  static readonly prefab = milestones('layer_floorReward', '抽数奖励');

  override onLoad(): void {
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  /** What counts: 0 the floors reached in the pots event, 1 the draws of the blind box. */
  show(kind: 0 | 1): void {
    this.find('lbl_title', Label).text = kind ? '抽数奖励' : '层数奖励';
    if (kind) this.fill('blindBox', '当前抽数：');
    else this.fill('openBox', '当前层数：');
  }

  private btn_close_cb(): void {
    this.emit('upDateOpenBlindBoxLayerRed');
    this.closeSelf();
  }
}
