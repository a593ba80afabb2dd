import { defines } from '../../../configs';
import { GiftList, giftPopup } from '../../shop/gifts/giftList';

/** Tickets for crystals, and more. */
export class layer_crystalGift extends GiftList {
  static readonly prefab = giftPopup('layer_crystalGift');

  override start(): void {
    this.sell(defines.crystalGiftList, 5, 2);
  }

  protected override btn_close_cb(): void {
    this.emit('onUpdateCrystalGachaTicket');
    super.btn_close_cb();
  }
}
