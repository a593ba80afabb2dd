/*
 * Shows one wide offer card for the pack that belongs to the stored chapter number, and closes as
 * soon as that pack can no longer be sold.
 */
import { OFFERS } from '../../center/offers/table';
import { defines } from '../../configs';
import { instantiate } from '../../engine';
import { label, node, popup } from '../../ui';
import { OfferCard, OfferScreen, chapterPackOf, WIDE_OFFER_SIZE } from './offer';

/** Offers the pack of a new chapter. The pack also remains available in the shop. */
export class layer_showChapter extends OfferScreen {
  static readonly prefab = popup({ name: 'layer_showChapter', w: 700, title: '新章节礼包' }, [
    label('lbl_hint', '新的街区，新的补给', { style: 'heading' }),
    node('n_pack', WIDE_OFFER_SIZE),
    label('lbl_later', '之后也能在商城里找到它', { style: 'note' }),
  ]);

  private product = '';

  override onLoad(): void {
    super.onLoad();
    this.on('onPurchasesChange', this.leaveWhenBought);
  }

  override start(): void {
    const { gd } = this;
    const { mgr_game } = gd;
    // The index comes from the chapter number stored before the next line updates it, so the order
    // of the two matters. With five packs, a stored 2 picks index 2, and a stored 7 is limited to
    // 4.
    const packIndex = Math.min(mgr_game.curGameChapter, defines.chapterGiftList.length - 1);
    mgr_game.curGameChapter = mgr_game.getCurChapter();
    this.product = OFFERS.chapterPacks.products[packIndex];
    const info = chapterPackOf(gd, this.product, packIndex);
    if (!info) return;
    const card = instantiate(OfferCard.wide, OfferCard);
    this.find('n_pack').addChild(card);
    this.fillOffer(card, info);
  }

  private leaveWhenBought(): void {
    // `whyNotSold` gives a reason if the pack can't be bought, so an unrelated purchase leaves the
    // pop-up open.
    if (this.gd.whyNotSold(this.product)) this.btn_close_cb();
  }
}
