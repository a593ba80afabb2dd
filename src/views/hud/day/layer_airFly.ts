/*
 * Lists the rewards as cells when the popup starts, then ends in one of two ways: a claim after a
 * seen video, or closing without one. Either way, the popup closes first and then calls the
 * matching callback stored by `show`. One flag blocks both buttons while a video or claim is
 * pending.
 */
import { airDropRewards, claimAirDrop } from '../../../center/actions/claims';
import { enums } from '../../../configs';
import { component, Layout } from '../../../engine';
import type { CommonGetDt } from '../../../libs/payloads';
import { button, CELL, label, node, popup } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { openRewardTip } from '../../rewards/pre_rewardShow';
import { cellMode, pre_commonGet } from '../../rewards/pre_commonGet';

/**
 * Gives the contents of an air drop to players who watch a video. Currently unused, like the air drops themselves
 * (`pre_airFly`).
 */
export class layer_airFly extends BaseView {
  static readonly prefab = popup({ name: 'layer_airFly', w: 680, title: '空投物资' }, [
    label('lbl_hint', '看完一段视频，这箱物资就归营地。'),
    node('n_list', { h: CELL + 20 }, [], [component(Layout, { type: 'row', spacingX: 10 })]),
    button('btn_yes', '领取', { size: 'large', icon: 'film' }),
  ]);

  private rewards: CommonGetDt[] = [];
  /** Whether a video is playing or its rewards are being claimed. */
  private isVideo = false;
  private onTaken: (() => void) | undefined;
  private onLeft: (() => void) | undefined;

  override onLoad(): void {
    this.bindBtn(this.find('btn_yes'), this.btn_yes_cb);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
  }

  /** `onTaken` is called if the player takes the contents, and `onLeft` if he doesn't. */
  show(_?: unknown, onTaken?: () => void, onLeft?: () => void): void {
    this.onTaken = onTaken;
    this.onLeft = onLeft;
  }

  override start(): void {
    const { gd } = this;
    // This list only fills the cells. `claimAirDrop` receives `gd`, not these rewards.
    this.rewards = airDropRewards(gd);
    for (const reward of this.rewards) {
      const cell = gd.mgr_pool.createN_commonGet();
      this.find('n_list').addChild(cell);
      cell.getComponent(pre_commonGet)!.initShowRewardInfo(reward, cellMode.plain);
    }
  }

  private btn_yes_cb(): void {
    if (this.isVideo) return;
    this.isVideo = true;
    const { gd } = this;
    const { curLayerName, videoPoint } = enums;
    gd.ad.showVideo(curLayerName.layerAirFly, videoPoint.getAirFlyInAirFly, (isSeen) => {
      // An unseen video clears the flag, so the player can try again or close the popup. After a
      // seen video, the flag stays set during the claim. Then either the first callback closes the
      // popup, or the second one unlocks the buttons.
      if (!isSeen) this.isVideo = false;
      else
        claimAirDrop(
          gd,
          () => this.closeTaken(),
          () => (this.isVideo = false),
        );
    });
  }

  private closeTaken(): void {
    const { onTaken } = this;
    this.closeSelf();
    onTaken?.();
  }

  private btn_close_cb(): void {
    // Without this check, closing during a video would call `onLeft`, although a claim could still
    // follow and call `onTaken`.
    if (this.isVideo) return;
    const { onLeft } = this;
    this.closeSelf();
    onLeft?.();
  }
}
