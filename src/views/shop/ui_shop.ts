/*
 * Builds the sections of the shop by turning products and goods into `OfferInfo` objects, which
 * offer cards then display. `start` draws the chapter packs and the changing goods at once, but
 * queues the rows of vouchers, gems and gold, which `update` works off one per frame. A purchase
 * redraws packs and goods. A timer updates the countdown every second and asks for new goods when
 * they are due. `shownPacks` and `shownGoods` remember what is on screen, so that a redraw can
 * skip unchanged packs and animate only new goods.
 */
import {
  buyGold,
  buyGoods,
  goodsAt,
  timeUntilNewGoods,
  goldPack,
  refreshesLeft,
  refreshGoodsForVideo,
  rotateGoodsIfDue,
} from '../../center/actions/goods';
import { OFFERS } from '../../center/offers/table';
import type { NetData } from '../../center/record';
import { defines, enums } from '../../configs';
import { input, component, instantiate, Label, Layout, PageView, type Node, type NodeSpec } from '../../engine';
import { getBigNumString } from '../../libs/tool/values';
import {
  pageArrows,
  button,
  countdown,
  HUD,
  image,
  list,
  node,
  screen,
  section,
  setAvailableLook,
  slideIn,
} from '../../ui';
import { pictureVariants } from '../../ui/picture-variants';
import {
  offerInfoOf,
  OfferCard,
  OFFER_SIZE,
  OfferScreen,
  chapterPackOf,
  WIDE_OFFER_SIZE,
  type OfferInfo,
} from './offer';
import { ClaimGuard } from './claimGuard';

/**
 * Sets both the width of the shelves and the number of offers in a queued row, so each frame fills
 * exactly one visible row.
 */
const COLUMNS = 3;
const GAP = 14;
const GEMS = pictureVariants.pre_shopItem2.img_iconList;
const GOLD = pictureVariants.pre_shopItem3.img_iconList;
const VOUCHER = 'img/item/img_item_78';
const MINUTE = 60_000;

/** Creates a heading with content below it. */
const shopSection = (name: string, title: string, children: readonly NodeSpec[]): NodeSpec =>
  node(
    name,
    { w: 720 },
    [section('lbl_title', title, { h: 56 }), ...children],
    [component(Layout, { type: 'column', spacingY: 8 })],
  );

/**
 * Three cards have two gaps between them, so one gap is subtracted. The grid then has room for
 * exactly three cards in a row.
 */
const shelf = (name: string): NodeSpec =>
  node(
    name,
    { w: COLUMNS * (OFFER_SIZE.w + GAP) - GAP },
    [],
    [component(Layout, { type: 'grid', spacingX: GAP, spacingY: GAP })],
  );

/** The shop. It sells chapter packs, vouchers, gems, gold, and goods that change every half hour. */
export class ui_shop extends OfferScreen {
  static readonly prefab = screen({ name: 'ui_shop', hud: true, background: 'n_ditu' }, [
    list('n_shopList', { w: 720, top: HUD.top, bottom: HUD.bottom, gap: 16, content: 'n_eListContent' }, [
      shopSection('pre_shopWindow0', '章节礼包', [
        node('n_packs', { w: 720, h: WIDE_OFFER_SIZE.h + 28 }, [
          node(
            'n_page',
            { w: 720, h: WIDE_OFFER_SIZE.h, y: 14 },
            [node('n_view', { w: 720, h: WIDE_OFFER_SIZE.h }, [node('n_context')])],
            [component(PageView)],
          ),
          node('n_dots', { y: -WIDE_OFFER_SIZE.h / 2 - 2 }, [image('img_dot', 'round', { w: 16, h: 16 })]),
          ...pageArrows('btn_left', 'btn_right', 636, { y: 14 }),
        ]),
      ]),
      shopSection('pre_shopWindow1', '商店', [
        node('n_clock', { w: 656, h: 64 }, [
          countdown('lbl_timeRefresh', '', { x: -328, align: 'left' }),
          button('btn_refresh', '', { size: 'small', icon: 'refresh', x: 222, w: 212 }),
        ]),
        shelf('n_goods'),
      ]),
      shopSection('pre_shopWindow4', '代金券', [shelf('n_vouchers')]),
      shopSection('pre_shopWindow2', '钻石', [shelf('n_gems')]),
      shopSection('pre_shopWindow3', '金钱', [shelf('n_gold')]),
    ]),
  ]);

  private readonly packs = this.find('n_page', PageView);
  private readonly btn_refresh = this.find('btn_refresh');
  /**
   * Cards are reused when the goods change. The list never shrinks, and cards that aren't needed
   * are hidden.
   */
  private readonly goodsCards: OfferCard[] = [];
  /**
   * Product IDs of the packs on screen, joined into one string for a quick comparison.
   */
  private shownPacks = '';
  /**
   * Functions that each add a row of offers. One is called per frame, which is fast enough because most rows start off
   * screen.
   */
  private readonly pendingRows: (() => void)[] = [];
  /** The goods that are currently shown. Whenever the goods change, `netData` gets a new array. */
  private shownGoods: NetData['refreshShopDt'] | null = null;
  /**
   * True while a request for new goods is running. It keeps the timer from starting another one
   * every second.
   */
  private isRotating = false;
  private readonly videos = new ClaimGuard(this);

  override onLoad(): void {
    this.bindCellTips();
    this.on('onClearUiWindow', this.onClearUiWindow);
    this.on('onPurchasesChange', this.onPurchasesChange);
    this.bindBtn(this.find('btn_left'), () => this.turnPacks(-1));
    this.bindBtn(this.find('btn_right'), () => this.turnPacks(1));
    this.bindBtn(this.btn_refresh, this.btn_refresh_cb);
    this.packs.indicator = this.find('n_dots');
    // The page can also change without `turnPacks`, so the arrows follow the event of the page
    // view too.
    this.packs.node.on('pageturned', this.showArrows, this);
  }

  override start(): void {
    const { gd } = this;
    this.showPacks();
    this.showGoods();
    this.updateCountdown();
    this.schedule(this.updateCountdown, 1);
    // Purchases are disabled during the app store's review.
    const isForSale = !gd.ad.disanfang.headInfo.iospb;
    for (const name of ['pre_shopWindow4', 'pre_shopWindow2']) this.find(name).active = isForSale;
    if (isForSale) {
      this.fill(
        this.find('n_vouchers'),
        OFFERS.vouchers.products.map((id) => this.voucherOffer(id)),
      );
      this.fill(
        this.find('n_gems'),
        OFFERS.gems.products.map((id, i) => this.gemOffer(id, i)),
      );
    }
    // Gold is always listed because it goes through `buyGold` instead of a store product.
    this.fill(
      this.find('n_gold'),
      GOLD.map((_, size) => this.goldOffer(size)),
    );
  }

  override update(): void {
    // Rows come out in the order in which they were queued. Once the queue is empty, `shift`
    // returns undefined and nothing happens.
    this.pendingRows.shift()?.();
  }

  /**
   * Missing offers are dropped before the rows are cut, so they leave no holes. Six infos with one
   * null become five offers, in rows of three and two.
   */
  private fill(shelf: Node, infos: readonly (OfferInfo | null)[]): void {
    const sold = infos.filter((info) => info !== null);
    for (let i = 0; i < sold.length; i += COLUMNS) {
      this.pendingRows.push(() => sold.slice(i, i + COLUMNS).forEach((info) => this.addOffer(info, shelf)));
    }
  }

  private onClearUiWindow(): void {
    // The event also arrives when the shop itself is the current window, and then it must stay
    // open.
    if (this.gd.mgr_game.curUiWindow === enums.uiWindowType.shop) return;
    this.clear();
    this.closeSelf();
  }

  private onPurchasesChange(): void {
    this.showPacks();
    this.showGoods();
  }

  // Chapter packs

  private showPacks(): void {
    const { gd } = this;
    const { chapterPacks } = OFFERS;
    const isForSale = gd.ad.hasServices && !gd.ad.disanfang.headInfo.iospb && gd.isFeatureOpen('chapterPacks');
    // A player in chapter 5 can get the first five packs. As the slice starts at 0, the index in
    // the filter below is still the position in the full table.
    const reached = isForSale ? chapterPacks.products.slice(0, gd.mgr_game.getCurChapter()) : [];
    const open = reached.filter((product, i) => !chapterPacks.isSoldOut!(gd, product, i));
    this.find('pre_shopWindow0').active = open.length > 0;
    // If the same packs are open, the pages are left alone, and the player stays on the current
    // page after an unrelated purchase.
    if (this.shownPacks === open.join()) return;
    this.shownPacks = open.join();
    // Must run before `removeAllPages`, while `pages` still lists the old cards.
    for (const page of this.packs.pages) page.getComponent(OfferCard)!.clear();
    this.packs.removeAllPages();
    open.forEach((product, page) => {
      const info = chapterPackOf(this.gd, product, page);
      if (!info) return;
      const node = instantiate(OfferCard.wide, OfferCard);
      this.packs.addPage(node);
      this.fillOffer(node, info);
    });
    this.showArrows();
  }

  private turnPacks(step: number): void {
    this.packs.showPage(this.packs.page + step);
    this.showArrows();
  }

  /**
   * Hides the arrow that would lead past an end. With a single page, both conditions are false and
   * both arrows disappear.
   */
  private showArrows(): void {
    const { page, pages } = this.packs;
    this.find('btn_left').active = page > 0;
    this.find('btn_right').active = page < pages.length - 1;
  }

  // Goods that change every half hour

  private showGoods(): void {
    const { gd, goodsCards } = this;
    // The cards are about to be reused. Without this, a touch that began on the old goods could
    // end as a tap on the new ones.
    input.cancelTouchesOn(this.find('n_goods'));
    // `offerAt` gets the index before empty places are filtered out. If place 1 is empty, the
    // second card shows place 2 and still buys place 2.
    const infos = gd.netData.refreshShopDt.map((_, index) => this.offerAt(index)).filter((info) => info !== null);
    infos.forEach((info, i) => {
      if (goodsCards[i]) goodsCards[i].show(info);
      else goodsCards.push(this.addOffer(info, this.find('n_goods')));
    });
    goodsCards.forEach((offer, i) => (offer.node.active = i < infos.length));
    const { refreshShopDt } = gd.netData;
    // Nothing slides in when the shop opens, as `shownGoods` is null, or after a purchase that
    // leaves the array the same. Only a new array starts the animation.
    if (this.shownGoods && this.shownGoods !== refreshShopDt)
      slideIn(
        goodsCards.map(({ node }) => node),
        this.node,
      );
    this.shownGoods = refreshShopDt;
    const left = refreshesLeft(gd);
    this.btn_refresh.findDeep('lbl')!.getComponent(Label)!.text = `换一批(${left}/${defines.refreshRefreShopNum})`;
    setAvailableLook(this.btn_refresh, left > 0);
  }

  /**
   * Returns null for an empty place. Goods without a `coin` are free. A `priceTenths` of 8 gives
   * the label "8折", meaning 80% of the full price, while 10 gives no label.
   */
  private offerAt(index: number): OfferInfo | null {
    const { gd } = this;
    const goods = goodsAt(gd, index);
    if (!goods) return null;
    const { reward, coin, price, priceTenths, isBought } = goods;
    const cost = coin ? price : '免费';
    return {
      name: gd.gameTool.getRewardInfo(reward.cType, reward.cId).name,
      contents: [reward],
      coin,
      // `isBought` and `cost` are fixed when the info is created. A card therefore shows a
      // purchase once `showGoods` has given it a new info.
      price: () => (isBought ? '已购买' : cost),
      discount: coin && priceTenths < 10 ? `${priceTenths}折` : '',
      background: 3,
      isClaimable: () => !coin && !isBought,
      isSoldOut: () => isBought,
      claim: (done) => buyGoods(gd, index, done),
    };
  }

  private updateCountdown(): void {
    const left = this.showCountdown();
    // Goods are due when no time is left. They are also due when more than a full period seems to
    // be left, which can happen if the clock was set back.
    if (this.isRotating || (left > 0 && left <= defines.refreshShopTime)) return;
    this.isRotating = true;
    rotateGoodsIfDue(this.gd, () => {
      this.isRotating = false;
      // The shop may have been closed in the meantime. This updates only the label, so if goods
      // are still due, the next tick of the timer tries again.
      if (this.valid) this.showCountdown();
    });
  }

  /**
   * Rounds up, so 61 seconds show as 2 minutes and 0 appears only when the time is over. The
   * result is the unrounded time in milliseconds, which can be negative, because `updateCountdown`
   * needs it to notice that goods are due.
   */
  private showCountdown(): number {
    const left = timeUntilNewGoods(this.gd);
    const minutes = Math.max(Math.ceil(left / MINUTE), 0);
    this.find('lbl_timeRefresh', Label).text = `刷新倒计时: ${minutes}分钟`;
    return left;
  }

  private btn_refresh_cb(): void {
    this.videos.run((done) => refreshGoodsForVideo(this.gd, done));
  }

  // Vouchers, gems, gold

  private voucherOffer(product: string): OfferInfo | null {
    const row = this.gd.productIdToReward[product];
    return offerInfoOf(this.gd, product, {
      pictureInsteadOfContents: VOUCHER,
      amount: `x${row?.rewardNum}`,
      background: 0,
    });
  }

  /** The first purchase of each size gives twice the gems. Later purchases give a small bonus. */
  private gemOffer(product: string, size: number): OfferInfo | null {
    const { gd } = this;
    const row = gd.productIdToReward[product];
    const extra = row?.itemList.find(({ itemId }) => itemId === 'extradiamond')?.itemNum ?? 0;
    return offerInfoOf(gd, product, {
      pictureInsteadOfContents: GEMS[size],
      amount: `x${row?.rewardNum}`,
      background: 1,
      // A product in `doubleGemList` has already used up its double purchase. For a size of 60
      // gems, the note promises 60 more until then, and `extra` afterwards. As a function, it can
      // read the list anew after a purchase.
      note: () => (gd.netData.doubleGemList.includes(product) ? `充值额外 +${extra}` : `充值双倍 +${row.rewardNum}`),
    });
  }

  private goldOffer(size: number): OfferInfo {
    const { gd } = this;
    const { price, reward } = goldPack(gd, size);
    return {
      name: defines.shopGoldNameList[size],
      contents: [],
      pictureInsteadOfContents: GOLD[size],
      amount: `x${getBigNumString(reward.cNum)}`,
      background: 2,
      price: () => price,
      claim: (done) => buyGold(gd, size, done),
    };
  }
}
