import { Sprite } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { cell } from '../../ui';
import { BaseView } from '../host/baseView';
import { tipPosition } from './tipPosition';

/** A possible reward from a box. */
export class pre_showBoxReward extends BaseView {
  static readonly prefab = cell('pre_showBoxReward', { frame: 'img_bg', icon: 'img_icon' });

  private readonly img_bg = this.find('img_bg', Sprite);
  private readonly img_icon = this.find('img_icon', Sprite);
  private commonGetDt: CommonGetDt | null = null;
  private type = 0;

  override onLoad(): void {
    this.bindBtn(this.node, this.showReward);
  }

  /**
   * `type` determines which screen describes the reward when it is tapped: 0 for `layer_showBoxReward`, 1 for any other
   * screen that contains the cell.
   */
  show(reward: CommonGetDt, type = 0): void {
    this.commonGetDt = reward;
    this.type = type;
    const { gameTool } = this.gd;
    gameTool.showRewardImg(reward.cType, gameTool.getRewardInfo(reward.cType, reward.cId), this.img_icon, this.img_bg);
  }

  private showReward(): void {
    const { node, commonGetDt: reward } = this;
    if (!reward || !node.parent) return;
    this.emit(this.type ? 'showGiftRewardDesc' : 'showSecondLayerDesc', [tipPosition(node), reward.cType, reward.cId]);
  }
}
