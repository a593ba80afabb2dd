/*
 * Shows a product's contents and price on a card and sells it in one of three ways. The caller
 * picks `show`, `initShowCelebration` or `initShowLimit`; each calls `fill` first and then binds
 * the buy button to its own checks. Payments with money go through `Till`, and the card refreshes
 * when `onUpdateDiscountReward` reports its product. Free gifts and purchases for gems are handed
 * out here through `getCommonReward`, whose callbacks update the saved counters.
 */
import type { PayProduct } from '../../../center/offers/products';
import { defines, enums } from '../../../configs';
import { Label, Sprite } from '../../../engine';
import type { CommonGetDt } from '../../../libs/payloads';
import { button, image, label, node } from '../../../ui';
import { screenPictures, screenTexts } from '../../../ui/screen-pictures';
import { BaseView } from '../../host/baseView';
import { light } from '../../hud/top/dots';
import { cellMode, pre_commonGet } from '../../rewards/pre_commonGet';
import { Till } from '../till';

const { tipStr } = enums;
const PICTURES = screenPictures.pre_discountGift.bg_list;
export const GIFT = { w: 206, h: 276 };

/**
 * The only mode that this class treats differently: a product with price 0 can be taken for free
 * in it.
 */
const TURNTABLE = 3;
/** Text on the badge, by place on the shelf. */
const BADGES = [0, 0, 1, 1, 2, 2, 5, 3, 4, 3, 3, 3, 4, 4, 4, 6, 6, 6, 3, 3, 3];
const SMALL = 0.7;

/** One gift of any list: what lies in it, and what it costs. */
export class pre_discountGift extends BaseView {
  static readonly prefab = node('pre_discountGift', GIFT, [
    image('img_bg', PICTURES[0], GIFT),
    label('lbl_name', '', { style: 'count', y: 106, w: 176 }),
    node('n_cells', { y: 22 }),
    label('lbl_left', '', { style: 'note', y: -44 }),
    button('btn_buy', '', {
      size: 'small',
      y: -92,
      w: 172,
      red: true,
      price: { icon: 'img/item/img_item_5', text: '' },
    }),
    image('img_badge', 'burst', {
      x: 84,
      y: 118,
      scale: 0.82,
      active: false,
      on: [label('lbl_badge', '', { style: 'count', angle: 10, w: 66 })],
    }),
  ]);

  private readonly btn_buy = this.find('btn_buy');
  private readonly cells: pre_commonGet[] = [];
  /**
   * Set by `fill`, so one of the three show methods has to run before a tap or an order event
   * reads it.
   */
  private product!: PayProduct;
  private rewards: readonly CommonGetDt[] = [];
  private shopType = 0;
  /** Shows how often it can still be had. */
  private showLeft = (): void => {};
  private readonly till = new Till(this);
  /** What came last is still being shown: a quick second tap buys nothing. */
  private isShowing = false;

  override onLoad(): void {
    this.on('onUpdateDiscountReward', this.onUpdateDiscountReward);
  }

  /** A daily offer; `index` is its place on the shelf. */
  show(product: PayProduct, index: number, _bought: number, rewards: readonly CommonGetDt[], mode = 0): void {
    const limit = defines.discountGiftLimitNum[index];
    // The saved counters are shifted by one: the offer at index 0 is counted in entry 1. A missing
    // entry counts as 0, and the result never drops below 0. With a limit of 3 and 1 bought, the
    // label reads "2/3".
    const left = (): number => Math.max(limit - (this.gd.netData.discountGift[index + 1] ?? 0), 0);
    this.fill(product, rewards, mode, 0);
    this.showLeft = () => (this.find('lbl_left', Label).text = `${left()}/${limit}`);
    this.showLeft();
    this.find('img_badge').active = true;
    this.find('lbl_badge', Label).text = screenTexts.pre_discountGift.img_list[BADGES[index]];
    // `left` is evaluated at each tap, so purchases made since the card was shown count.
    this.bindBtn(this.btn_buy, () => (left() ? this.pay() : this.showTip(tipStr.payLimit)));
  }

  /** An event's, or a feature's. */
  initShowCelebration(product: PayProduct, rewards: readonly CommonGetDt[], mode = 1, background = 0): void {
    this.fill(product, rewards, mode, background);
    // Has to follow `fill`, which writes the text for a free product; `showFree` replaces it if
    // the gift has already been taken.
    if (product.price <= 0 && mode === TURNTABLE) this.showFree();
    this.bindBtn(this.btn_buy, this.btn_celebration_cb, undefined, { silent: true });
  }

  /** For gems, so many times a day. */
  initShowLimit(product: PayProduct, rewards: readonly CommonGetDt[], mode = 1, background = 0, slot: 0 | 1 = 0): void {
    const { netData } = this.gd;
    const limit = defines.refineLimitNum[slot];
    this.fill(product, rewards, mode, background);
    // Overrides the money price that `fill` has just written. For a price of 300, `fill` writes
    // "3元", and this turns it into "300" with the gem icon.
    this.setPrice(String(product.price), true);
    // Unlike the label in `show`, this one counts up: "(1/5)" means one bought out of five.
    this.showLeft = () => (this.find('lbl_left', Label).text = `(${netData.refineGfitLimit[slot]}/${limit})`);
    this.showLeft();
    this.bindBtn(this.btn_buy, () => {
      if (this.isShowing) return;
      if (netData.refineGfitLimit[slot] >= limit) this.showTip(tipStr.payLimit);
      else if (netData.gem < product.price) this.showTip(tipStr.gemNotEnough);
      else this.buyForGems(slot);
    });
  }

  private fill(product: PayProduct, rewards: readonly CommonGetDt[], mode: number, background: number): void {
    this.product = product;
    this.rewards = rewards;
    this.shopType = mode;
    this.find('img_bg', Sprite).picture = PICTURES[background];
    this.find('lbl_name', Label).text = product.productName;
    // Money prices are in hundredths of a yuan, so 600 reads as "6元".
    this.setPrice(product.price > 0 ? `${product.price / 100}元` : '免费', false);
    rewards.forEach((reward, i) => {
      const cell = this.gd.mgr_pool.createN_commonGet().getComponent(pre_commonGet)!;
      cell.shrink(SMALL);
      // There is room for two rewards: a single one is centred, and a pair stands at -45 and 45. A
      // third would land on the second.
      cell.node.setPosition(rewards.length === 1 ? 0 : i ? 45 : -45, 0);
      this.find('n_cells').addChild(cell.node);
      // The cell gets its own copy, so the entry in `rewards`, which is handed out later, stays
      // separate.
      cell.show({ ...reward }, cellMode.plain);
      this.bindBtn(cell.node, () =>
        this.emit('showGiftRewardDesc', [cell.node.toWorld(0, 50), reward.cType, reward.cId]),
      );
      this.cells.push(cell);
    });
  }

  private setPrice(text: string, isGems: boolean): void {
    this.find('lbl_cost', Label).text = text;
    this.find('img_cost').active = isGems;
  }

  // Buying

  private btn_celebration_cb(): void {
    const { gd, shopType, product } = this;
    const why = gd.whyNotSold(product.productId);
    if (why) this.showTip(why);
    else if (product.price > 0) this.pay();
    else if (shopType === TURNTABLE) this.takeFree();
  }

  private pay(): void {
    this.till.pay(this.product.productId);
  }

  private takeFree(): void {
    const { turnTableInfo } = this.gd.netData;
    if (turnTableInfo.freeGiftNum < 1) {
      this.showTip(tipStr.getOver);
      return;
    }
    // The counter falls in the callback, not at the tap, and `showFree` runs after it because it
    // reads the new count.
    this.gd.gameTool.getCommonReward([...this.rewards], () => {
      turnTableInfo.freeGiftNum--;
      this.showFree();
      this.emit('upDateTurnTableTicket');
    });
  }
  private showFree(): void {
    const isWaiting = this.gd.netData.turnTableInfo.freeGiftNum > 0;
    if (!isWaiting) this.setPrice('已领取', false);
    light(this.btn_buy, isWaiting);
    this.emit('upDateTurnTableRedPoint');
  }

  private buyForGems(slot: 0 | 1): void {
    const { gd, product } = this;
    // Gems are deducted and the purchase is counted and saved together in this callback. The price
    // and the limit were checked at the tap.
    const got = (): void => {
      gd.costTopValue(product.price, enums.topValueType.gem);
      gd.netData.refineGfitLimit[slot]++;
      gd.sendNetData();
      this.showLeft();
      this.emit('upDateRefineInfo_ui');
    };
    // Set before the call. If the callback that clears it ran at once, setting it afterwards would
    // block the button for good.
    this.isShowing = true;
    gd.gameTool.getCommonReward([...this.rewards], got, () => (this.isShowing = false));
  }

  /** The order was paid: all is credited. */
  private onUpdateDiscountReward([, productId]: readonly [readonly CommonGetDt[], string]): void {
    // Each open card receives the event, so a card skips orders for other products.
    if (productId !== this.product.productId) return;
    this.showLeft();
    // The card doesn't know which feature it was opened from, so it notifies all of them.
    for (const event of [
      'upDateTurnTableTicket',
      'upDateCarnivalTicket',
      'onUpdtKillRewardInfo',
      'upDateRefineInfo_ui',
    ] as const)
      this.emit(event);
  }

  closeMySelf(): void {
    // The cells come from the pool and hang below this node, so they are closed before it is
    // destroyed. `splice` empties the list, so no cell is closed twice.
    for (const cell of this.cells.splice(0)) cell.closeMySelf();
    this.node.destroy();
  }
}
