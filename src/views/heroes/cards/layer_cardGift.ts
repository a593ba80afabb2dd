import { OFFERS } from '../../../center/offers/table';
import { offerPopup, OfferScreen } from '../../shop/offer';

/** Sells what the lab's draws of zombie cards cost, and the cards' levels. */
export class layer_cardGift extends OfferScreen {
  static readonly prefab = offerPopup('layer_cardGift');

  override start(): void {
    this.addProducts(OFFERS.cardSupplies.products, { background: 1 });
  }

  protected override btn_close_cb(): void {
    const { gd } = this;
    super.btn_close_cb();
    // Only screens of events listen to it, and none of them lies below this one.
    gd.emit('upDateTurnTableTicket');
  }
}
