/*
 * Offers goods for duel points and shows the current balance. ExchangeList handles the display and
 * the purchases through the two functions passed in start, while the balance label follows a
 * separate event.
 */
import { buyForPoints, pointShopGoods } from '../../center/actions/duels';
import { balanceOf } from '../../center/actions/result';
import { enums } from '../../configs';
import { Label } from '../../engine';
import { getBigNumString } from '../../libs/tool/values';
import { pill, popup } from '../../ui';
import { ExchangeList, exchangeList } from '../events/exchangeList';
import { BaseView } from '../host/baseView';
import { openRewardTip } from '../rewards/pre_rewardShow';

/** Shop for duel points. Purchase limits are reset every season, except for titles, which can only be bought once. */
export class layer_pvpShop extends BaseView {
  static readonly prefab = popup({ name: 'layer_pvpShop', w: 672, title: '竞技商店' }, [
    pill('lab_pvpPoint', 'img/item/img_item_59'),
    exchangeList('n_goods', { h: 770 }),
  ]);

  override onLoad(): void {
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
    // The balance is redrawn on this event rather than after a purchase, so changes from elsewhere
    // are shown too.
    this.on('onTopValueChange', this.showPoints);
    this.addCloseBtn(this.find('btn_close'));
  }

  override start(): void {
    const { gd } = this;
    this.find('n_goods', ExchangeList).show({
      // Passed as a function, so the list can fetch the goods anew instead of keeping the first
      // result.
      goods: () => pointShopGoods(gd),
      buy: (id, done) => buyForPoints(gd, id, done),
    });
    this.showPoints();
  }

  private showPoints(): void {
    this.find('lab_pvpPoint', Label).text = getBigNumString(balanceOf(this.gd, enums.topValueType.pvpPoint));
  }
}
