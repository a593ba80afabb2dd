import { rewardState as state } from '../../center/record';
import type { TrackReward } from '../../center/rewardTracks';
import { component, Label, Sprite } from '../../engine';
import { COLOR, image, label, node, sprite, type PictureName } from '../../ui';
import { BaseView } from '../host/baseView';
import { cellMode, pre_commonGet } from './pre_commonGet';

/** Minimum scale of the texts, so that they stay readable on small cells. */
const MIN_COUNT_SCALE = 0.9;
export const TRACK_CELL = { w: 150, h: 186 };

/** A reward on a track. A tap claims all available rewards of the same step and track. */
export class TrackCell extends BaseView {
  static readonly prefab = node('n_trackCell', TRACK_CELL, [
    image('img_bg', null, TRACK_CELL),
    { ...pre_commonGet.prefab, name: 'n_reward', y: 24, components: [component(pre_commonGet)] },
    node('n_mask', { ...TRACK_CELL, opacity: 80 }, [], [sprite('dark')]),
    image('n_unLock', 'locked', { y: -62, scale: 0.9 }),
    node(
      'btn_get',
      { y: -64, w: 132, h: 48 },
      [label('lbl', '领 取', { style: 'outlined', y: 3 })],
      [sprite('small_green')],
    ),
    label('lab_desc', '', { style: 'outlined', size: 24, y: -64 }),
  ]);

  private readonly reward = this.find('n_reward', pre_commonGet);
  private readonly lab_desc = this.find('lab_desc', Label);
  private state: number = state.locked;
  private lockedTip = '';
  private claim = (): void => {};
  private buy = (): void => {};

  override onLoad(): void {
    this.bindBtn(this.node, this.onTap);
  }

  /**
   * A tap calls `claim` if the reward can be claimed, or `buy` if the track hasn't been bought. It shows `lockedTip` if
   * the step hasn't been reached.
   */
  show(
    { reward, state: newState, byVideo }: TrackReward,
    background: PictureName,
    claim: () => void,
    buy: () => void,
    lockedTip: string,
  ): void {
    this.claim = claim;
    this.lockedTip = lockedTip;
    this.buy = buy;
    this.state = newState;
    this.find('img_bg', Sprite).picture = background;
    this.reward.show({ ...reward }, cellMode.plain);
    const { lab_desc } = this;
    lab_desc.text = newState === state.notBought ? '未激活' : newState === state.claimed ? '已领取' : '';
    lab_desc.node.color = newState === state.claimed ? COLOR.lime : COLOR.light;
    this.find('btn_get').active = newState === state.claimable;
    this.find('lbl', Label).text = byVideo ? '看视频' : '领 取';
    this.find('n_unLock').active = newState === state.locked;
    this.find('n_mask').active = newState < state.claimable;
  }

  /** Scales the cell, but keeps its texts readable. */
  setScale(scale: number): void {
    this.node.scale = scale;
    const larger = Math.max(1, MIN_COUNT_SCALE / scale);
    for (const name of ['lbl_num', 'lab_desc', 'lbl']) this.find(name).scale = larger;
  }

  private onTap(): void {
    if (this.state === state.claimable) this.claim();
    else if (this.state === state.locked) this.showTip(this.lockedTip);
    else if (this.state === state.notBought) this.buy();
  }
}
