import { balanceOf, type ActionResult } from '../../center/actions/result';
import type { GD } from '../../center/GD';
import { defines, enums, type TopValueType } from '../../configs';
import { instantiate, Label, Sprite, type Node, type NodeSpec } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { getBigNumString } from '../../libs/tool/values';
import {
  button,
  CELL,
  image,
  label,
  list,
  node,
  picturePath,
  popup,
  setAvailableLook,
  setButtonTone,
  toneOfButtonText,
  type LabelOptions,
  type ListOptions,
  type PictureName,
  type LayoutProps,
} from '../../ui';
import { pictureVariants, labelVariants } from '../../ui/picture-variants';
import { BaseView } from '../host/baseView';
import { showButtonBadge } from '../hud/top/badges';
import { cellMode, pre_commonGet } from '../rewards/pre_commonGet';
import { openRewardTip } from '../rewards/pre_rewardShow';
import { showFailure } from './showFailure';
import { priceOf, Checkout } from './checkout';

const CARD_BACKGROUNDS = pictureVariants.pre_discountGift.bg_list;
const WIDE_BACKGROUNDS = pictureVariants.pre_shopItem0.img_bgList;
export const OFFER_SIZE = { w: 206, h: 276 };
export const WIDE_OFFER_SIZE = { w: 620, h: 290 };
const TITLE_WIDTH = 176;
/** Distance by which a title moves to the left to make room for a discount. */
const TITLE_SHIFT = 22;
const CELLS_SCALE = 0.7;
/** Scale of the contents if there is only one reward. */
const SINGLE_CELL_SCALE = 1.2;
const TWO_ROWS_SCALE = 0.78;
/** Distance by which the contents move down towards the button if they have two rows. */
const TWO_ROWS_SHIFT = 16;
const GAP = 12;
const BALANCE_EVENTS = [
  'upDateTurnTableTicket',
  'upDateCarnivalTicket',
  'onUpdtKillRewardInfo',
  'upDateRefineInfo_ui',
] as const;

/** Describes an offer. The functions are called again after every purchase, because their results may change. */
export interface OfferInfo {
  name: string;
  contents: readonly CommonGetDt[];
  /** Returns a text such as "30元", or an amount of `coin`, which defaults to gems. */
  price(): string | number;
  coin?: TopValueType;
  /** Returns the text below the contents: the number of purchases left, such as "4/5", or another note. */
  note?(): string;
  /** Text in the corner of the card, such as "6折". */
  discount?: string;
  /** Index of the card's colour. It wraps around after the last one. */
  background?: number;
  /** Picture that replaces the contents. `amount` is shown below it. */
  pictureInsteadOfContents?: PictureName;
  amount?: string;
  /** Whether the offer is free or already paid for, and can be claimed. */
  isClaimable?(): boolean;
  isSoldOut?(): boolean;
  /**
   * Buys the offer with coins, or claims it for free. Calls `done` after the rewards have been shown. Returns null if
   * the player must pay real money first.
   */
  claim?(done: () => void): ActionResult | null;
  product?: string;
}

/**
 * Returns the contents that a product shows before the purchase. A random chip isn't drawn until the player has paid.
 */
function contentsOf(gd: GD, product: string): CommonGetDt[] {
  const { commonType, topValueType } = enums;
  const { itemList } = gd.productIdToReward[product];
  return gd.readProduct(product).map((reward, i) => {
    if (itemList[i].itemId !== 'randomPurpleSlug') return reward;
    return { cType: commonType.item, cId: topValueType.randomPurpleSlug, cNum: reward.cNum };
  });
}

/**
 * Describes a product from the catalogue. `extra` adds or overrides properties. Returns null if the catalogue doesn't
 * contain the product.
 */
export function offerInfoOf(gd: GD, product: string, extra: Partial<OfferInfo> = {}): OfferInfo | null {
  const row = gd.productIdToReward[product];
  if (!row) return null;
  const limit = gd.productLimit(product);
  return {
    product,
    name: row.productName,
    contents: contentsOf(gd, product),
    price: () => priceOf(gd, product),
    note: Number.isFinite(limit) ? () => `${gd.productsLeft(product)}/${limit}` : undefined,
    isSoldOut: () => !gd.productsLeft(product),
    ...extra,
  };
}

/** Describes a chapter's pack, including its discount, for `OfferCard.wide`. */
export function chapterPackOf(gd: GD, product: string, background: number): OfferInfo | null {
  const price = (gd.productIdToReward[product]?.price ?? 0) / 100;
  const { img_discountList } = labelVariants.pre_shopItem0;
  const chapter = defines.chapterGiftList.indexOf(product) + 1;
  return offerInfoOf(gd, product, {
    background,
    discount: img_discountList[defines.chapterDiscountList.indexOf(price)],
    note: () => `第${chapter}章 限购1次`,
  });
}

interface CardLayout {
  /** Width and vertical position of the contents, and the scale of their cells. */
  cells: { w: number; y: number; scale: number };
  name: LabelOptions;
  note: LabelOptions;
  button: LayoutProps;
  discount: LayoutProps;
}

/** Creates the parts that all offer cards have. Only their layout differs. */
const offerParts = ({ cells, name, note, button: buy, discount }: CardLayout): readonly NodeSpec[] => [
  label('lbl_name', '', { style: 'outlined', ...name }),
  node('n_cells', { w: cells.w, y: cells.y, scale: cells.scale }),
  label('lbl_left', '', { style: 'note', ...note }),
  button('btn_buy', '', { size: 'small', badge: true, price: { icon: 'img/item/img_item_5', text: '' }, ...buy }),
  image('img_discount', 'discount_badge', {
    scale: 0.82,
    active: false,
    children: [label('lbl_discount', '', { style: 'outlined', angle: 10, w: 66 })],
    ...discount,
  }),
];

/** Shows one offer with its contents, its price, and how many times it can still be bought. */
export class OfferCard extends BaseView {
  static readonly prefab = node('n_offer', OFFER_SIZE, [
    image('img_bg', CARD_BACKGROUNDS[0], OFFER_SIZE),
    image('img_picture', null, { y: 36, scale: 0.74, active: false }),
    label('lbl_amount', '', { style: 'outlined', size: 28, y: -18, w: 180 }),
    ...offerParts({
      cells: { w: 2 * CELL, y: 22, scale: CELLS_SCALE },
      name: { y: 106, w: TITLE_WIDTH },
      note: { y: -44, w: 190 },
      button: { y: -92, w: 172 },
      discount: { x: 77, y: 120 },
    }),
  ]);
  /** Layout for chapter packs, which fill a whole row. */
  static readonly wide = node('n_offer', WIDE_OFFER_SIZE, [
    image('img_bg', WIDE_BACKGROUNDS[0], WIDE_OFFER_SIZE),
    ...offerParts({
      cells: { w: 4 * (CELL + GAP), y: 14, scale: 0.9 },
      name: { x: -280, y: 104, w: 400, align: 'left', size: 36 },
      note: { y: -84, x: -280, w: 320, align: 'left', style: 'name' },
      button: { x: 180, y: -92, w: 200, h: 72 },
      discount: { x: 268, y: 104, scale: 1 },
    }),
  ]);

  private readonly cells: pre_commonGet[] = [];
  private readonly checkout = new Checkout(this);
  /** Name of the screen that shows descriptions when the player touches the contents. */
  screen?: string;
  private info!: OfferInfo;
  /** True while the rewards of a claim are being shown. It prevents a quick second tap from claiming again. */
  private isShowing = false;

  override onLoad(): void {
    this.on('onPurchasesChange', this.refresh);
    this.on('onTopValueChange', this.refresh);
    this.on('onUpdateDiscountReward', this.onUpdateDiscountReward);
    this.bindBtn(this.find('btn_buy'), this.btn_buy_cb);
  }

  show(info: OfferInfo): void {
    this.info = info;
    const { name, contents, discount = '', background, pictureInsteadOfContents, amount } = info;
    const { backgrounds } = this;
    if (background !== undefined) this.find('img_bg', Sprite).picture = backgrounds[background % backgrounds.length];
    this.showTitle(name, !!discount);
    this.find('img_discount').active = !!discount;
    this.find('lbl_discount', Label).text = discount;
    if (pictureInsteadOfContents) {
      this.find('img_picture', Sprite).picture = picturePath(pictureInsteadOfContents);
      this.find('img_picture').active = true;
      this.find('lbl_amount', Label).text = amount ?? '';
    }
    this.showContents(pictureInsteadOfContents ? [] : contents);
    this.refresh();
  }

  /** Shows the title, which is narrower if there is a discount. */
  private showTitle(name: string, hasDiscount: boolean): void {
    const title = this.find('lbl_name', Label);
    if (this.node.width === OFFER_SIZE.w) {
      title.node.width = hasDiscount ? TITLE_WIDTH - 2 * TITLE_SHIFT : TITLE_WIDTH;
      title.node.x = hasDiscount ? -TITLE_SHIFT : 0;
    }
    title.text = name;
  }

  private get backgrounds(): readonly string[] {
    return this.node.width === WIDE_OFFER_SIZE.w ? WIDE_BACKGROUNDS : CARD_BACKGROUNDS;
  }

  /** Shows the contents side by side, or in two rows if they don't fit in one. */
  private showContents(contents: readonly CommonGetDt[]): void {
    this.clear();
    const list = this.find('n_cells');
    const step = CELL + GAP;
    const inRow = contents.length * step <= list.width + 2 * GAP ? contents.length : Math.ceil(contents.length / 2);
    const rows = Math.ceil(contents.length / inRow);
    const scale = rows > 1 ? TWO_ROWS_SCALE : contents.length > 1 ? 1 : SINGLE_CELL_SCALE;
    contents.forEach((reward, i) => {
      const cell = this.gd.mgr_pool.createN_commonGet().getComponent(pre_commonGet)!;
      const row = Math.floor(i / inRow);
      const inThisRow = Math.min(inRow, contents.length - row * inRow);
      cell.setScale(scale, list.scale);
      const x = ((i % inRow) - (inThisRow - 1) / 2) * step * scale;
      cell.node.setPosition(x, rows > 1 ? (0.5 - row) * (CELL + 2) * scale - TWO_ROWS_SHIFT : 0);
      list.addChild(cell.node);
      cell.needBindShowReward(this.screen);
      cell.show({ ...reward }, cellMode.plain);
      this.cells.push(cell);
    });
  }

  private refresh(): void {
    const { price, coin = enums.topValueType.gem, note, isClaimable, isSoldOut } = this.info;
    const cost = price();
    const isCoin = typeof cost === 'number';
    this.find('lbl_cost', Label).text = isCoin ? getBigNumString(cost) : cost;
    this.find('img_cost').active = isCoin;
    if (isCoin) this.gd.gameTool.getImgByMaterial(coin, this.find('img_cost', Sprite));
    this.find('lbl_left', Label).text = note?.() ?? '';
    showButtonBadge(this.find('btn_buy'), !!isClaimable?.());
    setButtonTone(this.find('btn_buy'), toneOfButtonText(String(cost), isSoldOut?.() ? 'grey' : 'green'));
    // If the player has too few coins, the button looks unavailable, but a tap on it still says what is missing.
    if (isCoin) setAvailableLook(this.find('btn_buy'), balanceOf(this.gd, coin) >= cost);
  }

  /** Called when a purchase has been credited. Notifies the screens that show balances. */
  private onUpdateDiscountReward([, product]: readonly [readonly CommonGetDt[], string]): void {
    if (product === this.info.product) for (const event of BALANCE_EVENTS) this.emit(event);
  }

  private btn_buy_cb(): void {
    if (!this.tryClaim()) this.checkout.pay(this.info.product);
  }

  /** Returns false if the player must pay real money. */
  private tryClaim(): boolean {
    const { claim } = this.info;
    if (!claim) return false;
    if (this.isShowing) return true;
    this.isShowing = true;
    const done = (): void => void (this.isShowing = false);
    const result = claim(done);
    if (!result?.ok) done();
    if (result && !result.ok) showFailure(this, result);
    if (this.valid) this.refresh();
    return result !== null;
  }

  /** Returns the cells to their pool. */
  clear(): void {
    for (const cell of this.cells.splice(0)) cell.closeMySelf();
  }
}

const HEIGHT = 2 * OFFER_SIZE.h + 3 * GAP;

export const offerList = (name: string, columns: number, layout: Partial<ListOptions>): NodeSpec =>
  list(name, {
    // Leave room for the discount badges, which extend beyond the edges of their cards.
    w: columns * (OFFER_SIZE.w + GAP) + 24,
    y: -(layout.h ?? 0) / 2,
    columns,
    cell: OFFER_SIZE.w,
    gap: GAP,
    pad: 12,
    fillHeight: true,
    content: 'n_offers',
    ...layout,
  });

/** Creates a pop-up that sells offers. Two columns have room for four offers; use three columns for more. */
export const offerPopup = (name: string, columns = 2, title = '超值礼包'): NodeSpec =>
  popup({ name, w: columns * (OFFER_SIZE.w + GAP) + 44, title }, [offerList('n_list', columns, { h: HEIGHT })]);

/** Base class of screens that sell offers. `offerPopup` creates a suitable layout. */
export class OfferScreen extends BaseView {
  private readonly offers: OfferCard[] = [];

  override onLoad(): void {
    this.bindCellTips();
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  /** Shows descriptions only for this screen's own cells, because other open screens may contain reward cells, too. */
  protected bindCellTips(): void {
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip, this.node.name));
  }

  protected addOffer(info: OfferInfo, shelf: Node = this.find('n_offers')): OfferCard {
    const card = instantiate(OfferCard.prefab, OfferCard);
    shelf.addChild(card);
    return this.fillOffer(card, info);
  }

  protected fillOffer(card: Node, info: OfferInfo): OfferCard {
    const offer = card.getComponent(OfferCard)!;
    offer.screen = this.node.name;
    offer.show(info);
    this.offers.push(offer);
    return offer;
  }

  /** Adds an offer for each product that is in the catalogue. */
  protected addProducts(products: readonly string[], more?: Partial<OfferInfo>, shelf?: Node): void {
    for (const product of products) {
      const info = offerInfoOf(this.gd, product, more);
      if (info) this.addOffer(info, shelf);
    }
  }

  /** Removes all offers. Call this before adding others or closing the screen. */
  protected clear(): void {
    for (const offer of this.offers.splice(0)) {
      if (!offer.valid) continue;
      offer.clear();
      offer.node.destroy();
    }
  }

  protected btn_close_cb(): void {
    this.clear();
    this.closeSelf();
  }
}
