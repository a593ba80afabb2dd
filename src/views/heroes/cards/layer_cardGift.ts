import { defines } from '../../../configs';
import { GiftList, giftPopup } from '../../shop/gifts/giftList';

/** What research takes. */
export class layer_cardGift extends GiftList {
  static readonly prefab = giftPopup('layer_cardGift');

  override start(): void {
    this.sell(defines.cardGiftList, 5, 1);
  }

  protected override btn_close_cb(): void {
    const { gd } = this;
    super.btn_close_cb();
    gd.emit('upDateTurnTableTicket');
  }
}
