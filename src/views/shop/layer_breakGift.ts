import { OFFERS } from '../../center/offers/table';
import { offerPopup, OfferScreen } from './offer';

/** Sells what breakthroughs, battle props or refining cost. */
export class layer_breakGift extends OfferScreen {
  static readonly prefab = offerPopup('layer_breakGift');

  show(kind = 0): void {
    const { breakthroughPacks, propPacks, refinePacks } = OFFERS;
    this.addProducts(([breakthroughPacks, propPacks, refinePacks][kind] ?? breakthroughPacks).products, {
      background: 2,
    });
  }

  protected override btn_close_cb(): void {
    const { gd } = this;
    super.btn_close_cb();
    gd.emit('onUpdateRoleUpStar');
  }
}
