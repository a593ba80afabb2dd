import { enums } from '../../configs';
import { Sprite, tween } from '../../engine';
import { image, node } from '../../ui';
import { pictureVariants } from '../../ui/picture-variants';
import { playEffect } from '../effects/pre_effect';
import { BaseView } from '../host/baseView';
import { cellMode, pre_commonGet } from '../rewards/pre_commonGet';

const { sp_box, sp_end } = pictureVariants.pre_openBlindBox;
export const BOX_SIZE = 96;
const REWARD_SCALE = 0.72;

/**
 * Returns the ring of a cell, which is the hundreds digit of its number. Ring 0 is the outermost. Saves call the rings
 * floors, and count them from 1.
 */
const ringOf = (cell: number): number => Math.floor(cell / 100);

/**
 * A box on the blind box board. It is closed, shows its reward, or is empty. One box in each ring is the exit. It
 * contains no reward, and drawing it completes the ring.
 */
export class pre_openBlindBox extends BaseView {
  static readonly prefab = node('pre_openBlindBox', { w: BOX_SIZE, h: BOX_SIZE }, [
    image('img_item', sp_box[0], { w: BOX_SIZE, h: BOX_SIZE }),
    node('n_comGet'),
  ]);

  private readonly img_item = this.find('img_item', Sprite);
  private reward: pre_commonGet | null = null;
  private cell = 0;
  private isExit = false;

  show(cell: number, isExit: boolean): void {
    this.cell = cell;
    this.isExit = isExit;
    this.clearComGet();
    this.img_item.picture = isExit ? sp_end[ringOf(cell) === 2 ? 1 : 0] : sp_box[ringOf(cell)];
    this.revealIfOpened(false);
  }

  /** Shows the box's reward if the save contains one that hasn't been collected. `isNew` adds an effect. */
  revealIfOpened(isNew = true): void {
    const storedReward = this.gd.netData.openBlindBoxDt.getReward[this.cell];
    this.img_item.node.active = this.isExit || !storedReward;
    if (this.isExit || !storedReward || this.reward) return;
    if (storedReward.isGet) return;
    const reward = (this.reward = this.gd.mgr_pool.createN_commonGet().getComponent(pre_commonGet)!);
    this.find('n_comGet').addChild(reward.node);
    reward.setScale(REWARD_SCALE);
    reward.show({ cType: storedReward.type, cId: storedReward.id, cNum: storedReward.num }, cellMode.plain);
    if (!isNew) return;
    reward.node.scale = 0.2;
    tween(reward.node)
      .to(0.12, { scale: REWARD_SCALE * 1.25 })
      .to(0.1, { scale: REWARD_SCALE })
      .start();
    const { effectType, mapType } = enums;
    playEffect(this.node, { x: 0, y: 0 }, effectType.blindBoxOpen, { mapType: mapType.camp, zIndex: 2 });
  }

  clearComGet(): void {
    this.reward?.closeMySelf();
    this.reward = null;
  }

  closeMySelf(): void {
    this.clearComGet();
    this.clearBindBtn(this.node);
    this.gd.mgr_pool.delOpenBlindBoxToPool(this.node);
  }
}
