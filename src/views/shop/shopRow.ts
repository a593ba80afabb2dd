import { balanceOf } from '../../center/actions/result';
import type { ExchangeGoods } from '../../center/events/events';
import { component, Label, Sprite } from '../../engine';
import { getBigNumString } from '../../libs/tool/values';
import { button, card, COLOR, label, setAvailableLook, setButtonText, showName } from '../../ui';
import { BaseView } from '../host/baseView';
import { cellMode, pre_commonGet } from '../rewards/pre_commonGet';

export const SHOP_ROW_SIZE = { w: 616, h: 128 };

/**
 * A row in the shops of events and duels. It shows the goods, their price, and how many of the allowed purchases have
 * been made.
 */
export class ShopRow extends BaseView {
  static readonly prefab = card('n_goods', SHOP_ROW_SIZE, [
    {
      ...pre_commonGet.prefab,
      name: 'n_reward',
      x: -238,
      y: 4,
      scale: 0.84,
      components: [component(pre_commonGet)],
    },
    label('lbl_name', '', { style: 'heading', size: 28, x: -168, y: 24, w: 250, align: 'left' }),
    label('lbl_limit', '', { style: 'note', x: -168, y: -24, align: 'left' }),
    button('btn_buy', '兑换', { x: 204, w: 180, h: 100, price: { icon: 'img/item/img_item_5', text: '' } }),
  ]);

  private readonly cell = this.find('n_reward', pre_commonGet);
  private readonly btn_buy = this.find('btn_buy');
  private buy = (): void => {};

  override onLoad(): void {
    this.cell.needBindShowReward();
    this.bindBtn(this.btn_buy, () => this.buy());
  }

  show(goods: ExchangeGoods, buy: () => void): void {
    const { reward, coin, price, taken, limit } = goods;
    const { gameTool } = this.gd;
    this.buy = buy;
    this.cell.show({ ...reward }, cellMode.plain);
    const { name, nameColorQuality } = gameTool.getRewardInfo(reward.cType, reward.cId);
    // Titles have no name in the table, because their picture contains it.
    showName(this.find('lbl_name', Label), name || '专属称号', nameColorQuality);
    this.find('lbl_limit', Label).text = `已兑换 ${taken}/${limit}`;
    gameTool.getImgByMaterial(coin, this.find('img_cost', Sprite));
    this.find('lbl_cost', Label).text = `x${getBigNumString(price)}`;

    const isSoldOut = taken >= limit;
    const canBuy = !isSoldOut && balanceOf(this.gd, coin) >= price;
    setButtonText(this.btn_buy, isSoldOut ? '已兑换' : '兑换');
    setAvailableLook(this.btn_buy, canBuy);
    // If the player can't pay, the button still responds and says so.
    this.setBtnCanClick(this.btn_buy, !isSoldOut, false);
    this.node.color = isSoldOut ? COLOR.muted : COLOR.card;
  }
}
