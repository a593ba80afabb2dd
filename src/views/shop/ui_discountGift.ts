import { markDiscountsSeen } from '../../center/actions/offers';
import { defines } from '../../configs';
import { instantiate, Label, Layout, ScrollView, viewport } from '../../engine';
import { countdown, HEADER, showFirstTabs, label, node, selectTab, screen, tabs } from '../../ui';
import { labelVariants } from '../../ui/picture-variants';
import { startCountdown } from '../host/countdown';
import { OFFER_SIZE, offerList, OfferScreen } from './offer';

/** Index of the first slot on each tab. The last number is the end of the last tab. */
const FIRST_SLOTS = [0, 9, 15, 21];
/** Tab that is open at the start. The tabs are supplies, gear and chips. */
const FIRST_TAB = 1;
const CHIPS_TAB = 2;
/** Discount of each slot, as an index in `img_list`. */
const DISCOUNT_LABELS = [0, 0, 1, 1, 2, 2, 5, 3, 4, 3, 3, 3, 4, 4, 4, 6, 6, 6, 3, 3, 3];

const TOP = HEADER + 152;
const BOTTOM = 24;
const GAP = 12;
const COLUMNS = 3;
/** The offers are shown in two columns if they fit at `MIN_SCALE` or larger, and otherwise in three. */
const MIN_SCALE = 1.2;
const MAX_SCALE = 1.5;

/** Returns the largest scale at which this number of offers fits on the screen in two columns. */
function scaleInTwoColumns(count: number): number {
  const rows = Math.ceil(count / 2);
  const room = viewport.height - TOP - BOTTOM - GAP;
  return Math.min(room / rows / (OFFER_SIZE.h + GAP), MAX_SCALE);
}

/**
 * Sells discounted offers, each of which can be bought five times a day. The weapons and chips on offer change every
 * three days.
 */
export class ui_discountGift extends OfferScreen {
  static readonly prefab = screen({ name: 'ui_discountGift', title: '限时礼包' }, [
    tabs(
      'n_tabs',
      [
        ['btn_showList0', '物资'],
        ['btn_showList1', '装备'],
        ['btn_showList2', '芯片'],
      ],
      { top: HEADER + 14, w: 620 },
    ),
    countdown('lab_time', '', { x: -328, top: HEADER + 100, align: 'left' }),
    label('lbl_note', '限购次数每日刷新', { style: 'note', x: 324, top: HEADER + 108, align: 'right' }),
    offerList('n_list', COLUMNS, { top: TOP, bottom: BOTTOM, gap: GAP }),
  ]);

  private readonly tabs = this.find('n_tabs').children;
  private page = -1;

  override onLoad(): void {
    super.onLoad();
    // This event is also emitted on a new day, when the offers may change.
    this.on('onPurchasesChange', this.refresh);
    this.tabs.forEach((tab, i) => this.bindBtn(tab, () => this.pick(i)));
  }

  override start(): void {
    const { gd } = this;
    if (gd.mgr_game.curDay < defines.discount3GiftUnLockDay) showFirstTabs(this.find('n_tabs'), CHIPS_TAB);
    startCountdown(this.find('lab_time', Label), () => `剩余${gd.discountListTime()}`);
    this.pick(FIRST_TAB);
    markDiscountsSeen(gd);
  }

  private pick(page: number): void {
    if (page === this.page) return;
    this.page = page;
    selectTab(this.tabs, page);
    this.showPage();
    this.find('n_list', ScrollView).scrollToTop();
  }

  private refresh(): void {
    if (this.soldNow.join() !== this.shownOffers) this.showPage();
  }

  private shownOffers = '';
  /** The offers of the open tab. Gear is omitted if every party member already wears something better. */
  private get soldNow(): readonly (readonly [slot: number, product: string])[] {
    const { gd } = this;
    return defines.discountGiftList
      .map((name, slot) => [slot, gd.discountedProduct(name)] as const)
      .slice(FIRST_SLOTS[this.page], FIRST_SLOTS[this.page + 1])
      .filter(([, product]) => !gd.isDiscountOutgrown(product));
  }

  private showPage(): void {
    this.clear();
    const { soldNow } = this;
    this.shownOffers = soldNow.join();
    const largeScale = scaleInTwoColumns(soldNow.length);
    const isLarge = largeScale >= MIN_SCALE;
    const [scale, columns] = isLarge ? [largeScale, 2] : [1, COLUMNS];
    const offers = this.find('n_offers');
    const margin = (offers.width - columns * OFFER_SIZE.w * scale - (columns - 1) * GAP) / 2;
    offers.getComponent(Layout)!.set({ left: margin, right: margin });
    for (const [slot, product] of soldNow) {
      const discount = labelVariants.pre_discountGift.img_list[DISCOUNT_LABELS[slot]];
      const place = instantiate(node('n_place', { w: OFFER_SIZE.w * scale, h: OFFER_SIZE.h * scale }));
      offers.addChild(place);
      this.addProducts([product], { discount, background: this.page }, place);
      for (const card of place.children) card.scale = scale;
    }
  }

  protected override clear(): void {
    super.clear();
    this.find('n_offers').destroyAllChildren();
  }

  protected override btn_close_cb(): void {
    this.gd.gameTool.isHaveDiscountRed_point();
    super.btn_close_cb();
  }
}
