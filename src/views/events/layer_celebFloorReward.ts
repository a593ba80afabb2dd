import { Milestones, milestones } from './milestones';

/** The celebration's rewards for reaching certain numbers of draws. */
export class layer_celebFloorReward extends Milestones {
  static readonly prefab = milestones('layer_celebFloorReward', '阶段奖励');

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
  }

  override start(): void {
    this.fill('celebration', '当前抽奖次数：');
  }
}
