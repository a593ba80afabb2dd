import { enums, type TopValueType } from '../../../configs';
import { component, Label, type NodeSpec } from '../../../engine';
import { pill, type PillOptions } from '../../../ui';
import { BaseView } from '../../host/baseView';

const { topValueType: item } = enums;

/** Resources whose balance can be shown, with the names of their fields in the save. */
const FIELDS = {
  [item.food]: 'food',
  [item.material]: 'material',
  [item.bullet]: 'bullet',
  [item.gold]: 'gold',
  [item.gem]: 'gem',
  [item.oil]: 'oil',
  [item.daiJinQuan]: 'djq',
} as const;
export type ShownResource = keyof typeof FIELDS;

/** Gold packs change the gold balance, but `onTopValueChange` reports them under their own ids. */
const GOLD_PACKS: readonly TopValueType[] = [item.moneyBox1, item.moneyBox2, item.moneyBox3];

/** Shows the player's current balance of one resource. */
export class Balance extends BaseView {
  type: ShownResource = item.gold;
  private readonly text = this.node.children.find((child) => child.getComponent(Label))!.getComponent(Label)!;

  override onLoad(): void {
    this.on('onTopValueChange', this.onTopValueChange);
    if (this.type === item.oil) {
      this.on('onOilChange', this.show);
      // A month card raises the maximum amount of fuel.
      this.on('onUpdateAllCanMonthCardReward_cb', this.show);
    }
    this.show();
  }

  private onTopValueChange(type: number): void {
    const isMine = type === this.type || type === item.all;
    if (isMine || (this.type === item.gold && GOLD_PACKS.includes(type as TopValueType))) this.show();
  }

  private show(): void {
    const { gd, type } = this;
    const amount = gd.netData[FIELDS[type]];
    const shown = gd.mgr_tool.getBigNumString(amount);
    this.text.text = type === item.oil ? `${shown}/${gd.getMaxOil()}` : shown;
  }
}

/** Shows the balance of a resource on any screen: `balance('lbl_gemNum', 5, { x, y })`. */
export const balance = (textName: string, type: ShownResource, options: PillOptions = {}): NodeSpec =>
  pill(textName, `img/item/img_item_${type}`, { ...options, components: [component(Balance, { type })] });
