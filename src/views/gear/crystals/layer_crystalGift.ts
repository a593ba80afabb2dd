/*
 * Fills a shop pop-up with the crystal pack offers.
 */
import { OFFERS } from '../../../center/offers/table';
import { offerPopup, OfferScreen } from '../../shop/offer';

/** Sells crystal tickets and other items. */
export class layer_crystalGift extends OfferScreen {
  static readonly prefab = offerPopup('layer_crystalGift');

  override start(): void {
    this.addProducts(OFFERS.crystalPacks.products, { background: 2 });
  }

  protected override btn_close_cb(): void {
    // The draw pop-up listens for this and shows its ticket count again.
    this.emit('onUpdateCrystalGachaTicket');
    super.btn_close_cb();
  }
}
