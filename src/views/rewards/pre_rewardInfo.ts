import { Label, Sprite } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { getBigNumString } from '../../libs/tool/values';
import { cell, label, picturePath } from '../../ui';
import { BaseView } from '../host/baseView';
import { tipPosition } from './tipPosition';

/** A reward of a level or an event, with its count or a note. A tick shows that the player already has it. */
export class pre_rewardInfo extends BaseView {
  static readonly prefab = cell('pre_rewardInfo', {
    frame: 'img_bg',
    icon: 'img_icon',
    count: 'lbl_num',
    mask: 'img_mask',
    tick: 'img_gou',
    children: [label('lbl_pro', '', { style: 'name', y: -74 })],
  });

  private readonly img_bg = this.find('img_bg', Sprite);
  private readonly img_icon = this.find('img_icon', Sprite);
  private readonly img_mask = this.find('img_mask', Sprite);
  private readonly img_gou = this.find('img_gou');
  private readonly lbl_num = this.find('lbl_num', Label);
  private readonly lbl_pro = this.find('lbl_pro', Label);

  commonGetDt: CommonGetDt | null = null;
  /** Name of the screen that describes the reward. Only needed if several open screens could describe it. */
  private showRewardDec = '';

  override start(): void {
    this.bindBtn(this.node, this.showReward);
  }

  /** `note` replaces the count, for example with the drop chance. */
  show(reward: CommonGetDt, isGot: boolean, note = ''): void {
    this.commonGetDt = reward;
    const { gameTool } = this.gd;
    gameTool.showRewardImg(reward.cType, gameTool.getRewardInfo(reward.cType, reward.cId), this.img_icon, this.img_bg);
    if (isGot) this.img_mask.picture = picturePath('img/ui_frame/frame_0');
    else this.img_mask.frame = null;
    this.img_gou.opacity = isGot ? 255 : 0;
    this.lbl_pro.text = note;
    this.lbl_num.text = note || !reward.cNum ? '' : `x${getBigNumString(reward.cNum)}`;
  }

  /** Sets the screen that describes the reward when it is tapped. */
  initShowRewardDec(screen: string): void {
    this.showRewardDec = screen;
  }

  private showReward(): void {
    const { node, commonGetDt } = this;
    if (!commonGetDt || !node.parent) return;
    this.emit('showGiftRewardDesc', [tipPosition(node), commonGetDt.cType, commonGetDt.cId, this.showRewardDec]);
  }
}
