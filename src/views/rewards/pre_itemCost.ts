import { component, Label, Sprite, type Frame } from '../../engine';
import { getBigNumString } from '../../libs/tool/values';
import { COLOR, cost } from '../../ui';
import type { NodeSpec } from '../../engine';
import { BaseView } from '../host/baseView';

/**
 * A price, shown as the amount that the player has and the amount that he needs. The first number is red if he doesn't
 * have enough.
 */
export class pre_itemCost extends BaseView {
  static readonly prefab = cost('pre_itemCost');

  private readonly lbl_curNum = this.find('lbl_curNum', Label);
  private readonly lbl_maxNum = this.find('lbl_maxNum', Label);
  private readonly img_item = this.find('img_item', Sprite);

  show(have: number, need: number, icon?: Frame | null, scale = 1): void {
    if (icon) {
      this.img_item.frame = icon;
      this.img_item.node.scale = scale;
    }
    this.lbl_curNum.text = getBigNumString(have);
    this.lbl_curNum.node.color = have < need ? COLOR.unaffordable : COLOR.light;
    this.lbl_maxNum.text = `/${getBigNumString(need)}`;
  }
}

/** A price as part of a screen. To access it, call `this.find(name, pre_itemCost)`. */
export const itemCost = (name: string, layout: Parameters<typeof cost>[1] = {}): NodeSpec =>
  cost(name, { ...layout, components: [...(layout.components ?? []), component(pre_itemCost)] });
