import type { Outcome } from '../../center/actions/outcome';
import type { GD } from '../../center/GD';
import { offerOf } from '../../center/offers/table';
import { enums } from '../../configs';
import { instantiate, Label, Sprite, type NodeSpec } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { button, image, label, list, node, popup } from '../../ui';
import { screenPictures } from '../../ui/screen-pictures';
import { BaseView } from '../host/baseView';
import { light } from '../hud/top/dots';
import { cellMode, pre_commonGet } from '../rewards/pre_commonGet';
import { openRewardTip } from '../rewards/pre_rewardShow';
import { sayWhy } from './sayWhy';
import { Till } from './till';

const PAPERS = screenPictures.pre_discountGift.bg_list;
export const OFFER = { w: 206, h: 276 };
const SMALL = 0.7;
const APART = 90;
const BALANCES = [
  'upDateTurnTableTicket',
  'upDateCarnivalTicket',
  'onUpdtKillRewardInfo',
  'upDateRefineInfo_ui',
] as const;

/** What is offered, and for what. All of it is looked at again whenever something was bought. */
export interface Deal {
  name: string;
  contents: readonly CommonGetDt[];
  /** A text such as "30元", or so many gems. */
  price(): string | number;
  /** How often it can still be had, such as "4/5". */
  left?(): string;
  /** Corner of the card: "6折". */
  badge?: string;
  /** 0 to 3, its colour. */
  paper?: number;
  /** Something of it is free and waits. */
  isWaiting?(): boolean;
  /** In place of paying for a product; `done` when nothing of it is open any more. */
  take?(done: () => void): Outcome;
  product?: string;
}

/** What a product shows before it is bought: which chip it brings is decided later. */
function contentsOf(gd: GD, product: string): CommonGetDt[] {
  const { commonType, topValueType } = enums;
  const { itemList } = gd.productIdToReward[product];
  return gd.readProduct(product).map((reward, i) => {
    if (itemList[i].itemId !== 'randomPurpleSlug') return reward;
    return { cType: commonType.item, cId: topValueType.randomPurpleSlug, cNum: reward.cNum };
  });
}

/** A product as the catalogue has it; null when it lacks it. `more` says what else the card shows. */
export function dealOf(gd: GD, product: string, more: Partial<Deal> = {}): Deal | null {
  const row = gd.productIdToReward[product];
  if (!row) return null;
  const limit = offerOf(product).offer?.limit?.(product);
  return {
    product,
    name: row.productName,
    contents: contentsOf(gd, product),
    price: () => `${row.price / 100}元`,
    left: limit ? () => `${gd.productsLeft(product)}/${limit}` : undefined,
    ...more,
  };
}

/** One offer of any list: what lies in it, how often it can be had, and what it costs. */
export class Offer extends BaseView {
  static readonly prefab = node('n_offer', OFFER, [
    image('img_bg', PAPERS[0], OFFER),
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

  private readonly cells: pre_commonGet[] = [];
  private readonly till = new Till(this);
  private deal!: Deal;
  /** What came last is still being shown: a quick second tap takes nothing. */
  private isShowing = false;

  override onLoad(): void {
    this.on('onUpdateDiscountReward', this.onUpdateDiscountReward);
    this.bindBtn(this.find('btn_buy'), this.btn_buy_cb);
  }

  show(deal: Deal): void {
    this.deal = deal;
    const { name, contents, badge = '', paper = 0 } = deal;
    this.find('img_bg', Sprite).picture = PAPERS[paper];
    this.find('lbl_name', Label).text = name;
    this.find('img_badge').active = !!badge;
    this.find('lbl_badge', Label).text = badge;
    this.showContents(contents);
    this.refresh();
  }

  private showContents(contents: readonly CommonGetDt[]): void {
    this.clear();
    const scale = Math.min(SMALL, (2 * SMALL) / contents.length);
    contents.forEach((reward, i) => {
      const cell = this.gd.mgr_pool.createN_commonGet().getComponent(pre_commonGet)!;
      cell.shrink(scale);
      cell.node.x = ((i - (contents.length - 1) / 2) * APART * scale) / SMALL;
      this.find('n_cells').addChild(cell.node);
      cell.needBindShowReward();
      cell.show({ ...reward }, cellMode.plain);
      this.cells.push(cell);
    });
  }

  private refresh(): void {
    const { price, left, isWaiting } = this.deal;
    const cost = price();
    this.find('lbl_cost', Label).text = String(cost);
    this.find('img_cost').active = typeof cost === 'number';
    this.find('lbl_left', Label).text = left?.() ?? '';
    light(this.find('btn_buy'), !!isWaiting?.());
  }

  /** Something was bought and is credited: whoever shows what the player has looks again. */
  private onUpdateDiscountReward([, product]: readonly [readonly CommonGetDt[], string]): void {
    this.refresh();
    if (product === this.deal.product) for (const event of BALANCES) this.emit(event);
  }

  private btn_buy_cb(): void {
    const { product, take } = this.deal;
    if (take) {
      this.take(take);
      return;
    }
    const why = product && this.gd.whyNotSold(product);
    if (why) this.showTip(why);
    else this.till.pay(product);
  }

  private take(take: NonNullable<Deal['take']>): void {
    if (this.isShowing) return;
    this.isShowing = true;
    const done = (): void => void (this.isShowing = false);
    const outcome = take(done);
    if (!outcome.ok) {
      done();
      sayWhy(this, outcome);
    }
    this.refresh();
  }

  /** Gives its cells back. */
  clear(): void {
    for (const cell of this.cells.splice(0)) cell.closeMySelf();
  }
}

const HEIGHT = 612;
const GAP = 14;

/** Where offers stand: so many side by side. */
export const offerList = (
  name: string,
  columns: number,
  place: { h?: number; top?: number; bottom?: number },
): NodeSpec =>
  list(name, {
    w: columns * (OFFER.w + GAP) + 4,
    y: -(place.h ?? 0) / 2,
    columns,
    cell: OFFER.w,
    gap: GAP,
    pad: 12,
    content: 'n_offers',
    ...place,
  });

/** A pop-up that sells: four offers stand two by two; who has more asks for three columns. */
export const offerPopup = (name: string, columns = 2, title = '超值礼包'): NodeSpec =>
  popup({ name, w: columns * (OFFER.w + GAP) + 44, title }, [offerList('n_list', columns, { h: HEIGHT })]);

/** `offerPopup` lays it out. What was bought is listed wherever the player is by then. */
export class OfferScreen extends BaseView {
  private readonly offers: Offer[] = [];

  override onLoad(): void {
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  protected add(deal: Deal): void {
    const card = instantiate(Offer.prefab, Offer);
    this.find('n_offers').addChild(card);
    const offer = card.getComponent(Offer)!;
    offer.show(deal);
    this.offers.push(offer);
  }

  /** Products that the catalogue lacks are left out. */
  protected sell(products: readonly string[], more?: Partial<Deal>): void {
    for (const product of products) {
      const deal = dealOf(this.gd, product, more);
      if (deal) this.add(deal);
    }
  }

  /** For the next page. */
  protected clear(): void {
    for (const offer of this.offers.splice(0)) {
      offer.clear();
      offer.node.destroy();
    }
  }

  protected btn_close_cb(): void {
    this.clear();
    this.closeSelf();
  }
}
