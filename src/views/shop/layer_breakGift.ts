import { OFFERS } from '../../center/offers/table';
import { enums, type EnumValue } from '../../configs';
import { offerPopup, OfferScreen } from './offer';

const { packs } = enums;
const OFFER_OF = {
  [packs.breakthrough]: OFFERS.breakthroughPacks,
  [packs.props]: OFFERS.propPacks,
  [packs.refining]: OFFERS.refinePacks,
};

/** Sells packs of one kind: items for breakthroughs, keys for prop crates, or items for refining. */
export class layer_breakGift extends OfferScreen {
  static readonly prefab = offerPopup('layer_breakGift');

  show(kind: EnumValue<'packs'> = packs.breakthrough): void {
    this.addProducts(OFFER_OF[kind].products, { background: 2 });
  }

  protected override btn_close_cb(): void {
    const { gd } = this;
    super.btn_close_cb();
    gd.emit('onUpdateRoleUpStar');
  }
}
