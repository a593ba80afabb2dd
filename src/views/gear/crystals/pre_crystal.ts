/*
 * Draws a single crystal cell and returns it to the pool after use.
 */
import type { CrystalCell } from '../../../center/record/heroes';
import { defines } from '../../../configs';
import { Sprite } from '../../../engine';
import { node, sprite } from '../../../ui';
import { pictureVariants } from '../../../ui/picture-variants';
import { BaseView } from '../../host/baseView';

const PICTURES = pictureVariants.pre_crystal.img_List;
const SIZE = defines.crystalCentrlPointx;

/** One cell of a crystal, in the colour of the stat that it raises. */
export class pre_crystal extends BaseView {
  static readonly prefab = node('pre_crystal', { w: SIZE, h: SIZE }, [], [sprite(PICTURES[0])]);

  private readonly sprite = this.getComponent(Sprite)!;

  show({ attribute }: Pick<CrystalCell, 'attribute'>): void {
    // Attributes count from 1, so attribute 3 takes the picture at index 2. A number without a
    // picture leaves the current one.
    const picture = PICTURES[attribute - 1];
    if (picture) this.sprite.picture = picture;
  }

  /**
   * Undoes what users of the cell may have changed, such as opacity 0 during a drag, before the
   * node is reused.
   */
  clearSelf(): void {
    const { node } = this;
    node.scale = 1;
    node.setPosition(0, 0);
    node.anchorX = node.anchorY = 0.5;
    node.opacity = 255;
    this.gd.mgr_pool.delCrystalToPool(node);
  }
}
