import { OFFERS } from '../../../center/offers/table';
import { offerPopup, OfferScreen } from '../../shop/offer';

/** Sells items for drawing and upgrading zombie cards. */
export class layer_cardGift extends OfferScreen {
  static readonly prefab = offerPopup('layer_cardGift');

  override start(): void {
    this.addProducts(OFFERS.cardSupplies.products, { background: 1 });
  }

  protected override btn_close_cb(): void {
    const { gd } = this;
    super.btn_close_cb();
    // Currently has no effect, because all screens that listen for this event are closed at this point.
    gd.emit('upDateTurnTableTicket');
  }
}
