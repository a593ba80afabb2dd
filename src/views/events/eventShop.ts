/*
 * Builds an event's exchange pop-up and keeps its coin balances current. The factory creates one
 * pill for each coin of the event, and the class finds those pills again through the same
 * `lbl_coin` names, so a subclass must give both the same event id. Balances are written on start
 * and again on every `onTopValueChange`, while the goods list is handed the event once and handles
 * its purchases itself.
 */
import { balanceOf } from '../../center/actions/result';
import { EVENTS, type ShopEventId } from '../../center/events/table';
import { Label, type NodeSpec } from '../../engine';
import { getBigNumString } from '../../libs/tool/values';
import { pill, popup, type PictureName } from '../../ui';
import { BaseView } from '../host/baseView';
import { openRewardTip } from '../rewards/pre_rewardShow';
import { ExchangeList, exchangeList } from './exchangeList';

export const eventShop = (name: string, event: ShopEventId): NodeSpec =>
  popup({ name, w: 672, title: '兑换' }, [
    EVENTS[event].shop.coins.map((coin) => pill(`lbl_coin${coin}`, `img/item/img_item_${coin}` as PictureName)),
    exchangeList('n_goods', { h: 770 }),
  ]);

/** Base class of the event shops. They sell goods for the event's coins. */
export abstract class EventShop extends BaseView {
  protected abstract readonly event: ShopEventId;

  override onLoad(): void {
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
    this.on('onTopValueChange', this.showCoins);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    this.find('n_goods', ExchangeList).show(this.event);
    this.showCoins();
  }

  private showCoins(): void {
    for (const coin of EVENTS[this.event].shop.coins) {
      this.find(`lbl_coin${coin}`, Label).text = getBigNumString(balanceOf(this.gd, coin));
    }
  }

  private btn_close_cb(): void {
    // Both are read before the view closes, because the event's `onClose` messages are sent only
    // after closeSelf.
    const { gd, event } = this;
    this.closeSelf();
    for (const busEvent of EVENTS[event].shop.onClose) gd.emit(busEvent as 'upDateActiveTime');
  }
}
