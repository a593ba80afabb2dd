/*
 * Adds two limited offers from `REFINE_OFFERS`, then the products of `refinePacks`, to the pop-up
 * that `OfferScreen` manages.
 */
import { buyRefineOffer, REFINE_OFFERS } from '../../../center/actions/shop';
import { OFFERS } from '../../../center/offers/table';
import { enums } from '../../../configs';
import { offerPopup, OfferScreen } from '../../shop/offer';

/** Sells items for refining: a limited number per day for gems, and packs for money. */
export class layer_refineGift extends OfferScreen {
  static readonly prefab = offerPopup('layer_refineGift', 3);

  override start(): void {
    const { gd } = this;
    for (const slot of [0, 1] as const) {
      const { name, price, limit, reward } = REFINE_OFFERS[slot];
      this.addOffer({
        name,
        contents: [{ cType: enums.commonType.item, ...reward }],
        price: () => price,
        // Reads the count on each call, so the note follows purchases. With a limit of 5 and 2
        // bought it shows 3/5, and it never drops below 0.
        note: () => `${Math.max(limit - gd.netData.refineGfitLimit[slot], 0)}/${limit}`,
        claim: (done) => buyRefineOffer(gd, slot, done),
        background: 3,
      });
    }
    this.addProducts(OFFERS.refinePacks.products, { background: 2 });
  }
}
