import { OFFERS } from '../../../center/offers/table';
import { offerPopup, OfferScreen } from '../../shop/offer';

/** Sells what research costs. */
export class layer_cardGift extends OfferScreen {
  static readonly prefab = offerPopup('layer_cardGift');

  override start(): void {
    this.addProducts(OFFERS.cardSupplies.products, { background: 1 });
  }

  protected override btn_close_cb(): void {
    const { gd } = this;
    super.btn_close_cb();
    // Open screens draw their balances anew.
    gd.emit('upDateTurnTableTicket');
  }
}
