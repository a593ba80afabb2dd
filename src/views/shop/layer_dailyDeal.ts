/*
 * Builds a card for each deal plus one card for the bundle, all driven by
 * `gd.netData.dailyDealInfo`. `start` calls `updateOffersForToday` before it reads any deal, then
 * adds the cards. `stateOf` hands each card functions rather than values, so a card can redraw
 * itself after a purchase, while `refresh` redraws the bundle card. Single deals are paid through
 * their card's own checkout, the bundle through the checkout held here.
 */
import { claimDailyDeal, dailyDealRewards, isDailyDealUnlocked } from '../../center/actions/offers';
import { OFFERS } from '../../center/offers/table';
import { Label } from '../../engine';
import { button, card, COLOR, label, popup, setButtonTone } from '../../ui';
import { offerInfoOf, OFFER_SIZE, offerList, OfferScreen, type OfferInfo } from './offer';
import { priceOf, Checkout } from './checkout';

const FREE_GIFT = { name: '每日免费礼包' };
/** Number of days for which all deals are free after the player has bought them together. */
const DAYS = 7;
const WIDTH = 2 * (OFFER_SIZE.w + 14) + 4;
const HEIGHT = 2 * OFFER_SIZE.h + 38;

/** Sells four deals every day, the first of which is free. The player can also buy all deals for seven days at once. */
export class layer_dailyDeal extends OfferScreen {
  static readonly prefab = popup({ name: 'layer_dailyDeal', w: WIDTH + 44, title: '每日特惠' }, [
    offerList('n_list', 2, { h: HEIGHT }),
    card('n_all', { w: WIDTH - 10, h: 200, color: COLOR.sunny }, [
      label('lbl_all', '七天全包', { style: 'heading', y: 70 }),
      label('lab_dayNum', '', { style: 'note', y: 30, w: WIDTH - 40 }),
      button('btn_buyAll', '', { y: -36, w: 280, price: { text: '', name: 'lab_all' } }),
    ]),
  ]);

  private readonly checkout = new Checkout(this);
  /**
   * Index 0 of the product list is the bundle, but deal 0 is the free gift. That is why `start`
   * treats index 0 separately instead of describing this product.
   */
  private readonly buyAll = OFFERS.dailyDeal.products[0];

  override onLoad(): void {
    super.onLoad();
    this.on('onPurchasesChange', this.refresh);
    this.bindBtn(this.find('btn_buyAll'), () => this.checkout.pay(this.buyAll));
  }

  override start(): void {
    this.gd.updateOffersForToday();
    OFFERS.dailyDeal.products.forEach((product, index) => {
      const info = index ? offerInfoOf(this.gd, product, this.stateOf(index)) : this.freeOffer();
      if (info) this.addOffer(info);
    });
    this.refresh();
  }

  private freeOffer(): OfferInfo {
    // `stateOf(0)` is spread last, so its `price` replaces the empty one. The empty one is needed
    // for the type, because `stateOf` returns a partial description.
    return { ...FREE_GIFT, contents: dailyDealRewards(this.gd, 0), price: () => '', ...this.stateOf(0) };
  }

  /** Describes the state of a deal. A deal that has been paid for must still be claimed. */
  private stateOf(index: number): Partial<OfferInfo> {
    const { gd } = this;
    const product = OFFERS.dailyDeal.products[index];
    const isTaken = (): boolean => gd.netData.dailyDealInfo.getOverReward.includes(index);
    const isOpen = (): boolean => isDailyDealUnlocked(gd, index);
    return {
      background: index ? 2 : 3,
      // The claimed state is tested first, since an unlocked deal can already have been claimed.
      price: () => (isTaken() ? '已领取' : isOpen() ? '免费' : priceOf(gd, product)),
      isClaimable: () => isOpen() && !isTaken(),
      isSoldOut: isTaken,
      // Null tells the card that the deal isn't unlocked yet, and the card then starts the
      // payment.
      claim: (done) => (isOpen() ? claimDailyDeal(gd, index, done) : null),
    };
  }

  private refresh(): void {
    const { gd, buyAll } = this;
    const { isBuyAll, dayNum, buyGiftList } = gd.netData.dailyDealInfo;
    const row = gd.productIdToReward[buyAll];
    // One deal bought singly is enough to block the bundle.
    const isForSale = !isBuyAll && !buyGiftList.length;
    // With `dayNum` 2, the text shows 7 - 2 = 5 days left.
    this.find('lab_dayNum', Label).text = isBuyAll
      ? `剩余奖励天数：${DAYS - dayNum}`
      : `立得${row?.rewardNum ?? 0}钻石，${DAYS}天内四张卡免费`;
    this.find('lab_all', Label).text = isBuyAll ? '已购买' : isForSale ? priceOf(gd, buyAll) : '今日已单买';
    setButtonTone(this.find('btn_buyAll'), isForSale ? 'green' : isBuyAll ? 'on' : 'grey');
    this.setBtnCanClick(this.find('btn_buyAll'), isForSale, false);
  }

  protected override btn_close_cb(): void {
    this.gd.gameTool.isHaveDailyDealGiftRed();
    super.btn_close_cb();
  }
}
