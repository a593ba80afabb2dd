/** How a paid product is written: a name, a price in yuan, and what one gets for it. */
import { itemInfo } from '../gear/items';
import type { Item } from './items';
import { ITEM, roundAmount } from './items';
import { gearValue, itemValue } from './gem-values';

export interface ProductRow {
  productId: string;
  productName: string;
  /** Hundredths of a yuan. */
  price: number;
  productDesc: string;
  /** "itemId*name*count" */
  itemList: string[];
}

/** Items by the ids that products use for them. */
const ITEM_OF_PRODUCT_ITEM = {
  diamond: 'gem',
  extradiamond: 'gem',
  bullet: 'bullet',
  material: 'material',
  hammer: 'openBoxHammer',
  /** A ticket of the wheel; chips that are worn are slugs. */
  chip: 'turnTabelCoin',
  institutePower: 'institutePower',
  instituteCore: 'instituteCore',
  instituteDNA: 'instituteDNA',
  breakUpLevelItem: 'breakUpLevelItem',
  breakItem: 'breakItem',
  propPurpleKey: 'propPurpleKey',
  propGoldKey: 'propGoldKey',
  refineItem: 'refineItem',
  refineLockItem: 'refineLockItem',
  blueKey: 'blueKey',
  purpleKey: 'purpleKey',
  goldKey: 'goldKey',
  talkPhone: 'talkPhone',
  purpleEquip: 'randomPurpleWeapon',
  randomPurpleSlug: 'randomPurpleSlug',
  ticket: 'ticket',
  blindBoxTicket: 'blindBoxTicket',
  cup: 'gift',
  partMoney: 'partKillReward',
  /** Comes as `openBoxTwoKey`, which is the same key; the price stands with this one. */
  specialKey: 'openBoxThreeKey',
  newYearTicket: 'openBoxThreeKey',
  block: 'crystalGachaPoint',
  selectEpic: 'selectEpic',
  selectEpic_s: 'selectEpic_s',
  selectLegend: 'selectLegend',
  selectZhiZhen: 'selectZhiZhen',
  selectZhiZhen_s: 'selectZhiZhen_s',
  seletJinSEZhizhen: 'seletJinSEZhizhen',
  randomPurpleWeapon_S: 'randomPurpleWeapon_S',
  randomGoldWeapon: 'randomGoldWeapon',
} as const satisfies Record<string, Item>;
export type ProductItemId = keyof typeof ITEM_OF_PRODUCT_ITEM;

/** A piece of gear, a chip or a hero that a product names by id. */
export interface NamedItem {
  /** "lrW_13", "slug_7", "role_15" */
  itemId: string;
  name: string;
  quality: number;
}

export type PackEntry = [what: ProductItemId | NamedItem, count: number];

const entryValue = ([what, count]: PackEntry): number =>
  typeof what === 'string' ? itemValue(ITEM_OF_PRODUCT_ITEM[what]) * count : gearValue(what.quality) * count;

export type Product = Omit<ProductRow, 'productId'> & { worth: number };

/** `desc` is what the host's payment page describes it with: its name, or for gems and vouchers their number. */
export function pack(productName: string, yuan: number, entries: PackEntry[], desc = ''): Product {
  return {
    productName,
    price: yuan * 100,
    productDesc: desc || productName,
    itemList: entries.map(([what, count]) =>
      typeof what === 'string'
        ? `${what}*${itemInfo.rows[ITEM[ITEM_OF_PRODUCT_ITEM[what]]].name}*${count}`
        : `${what.itemId}*${what.name}*${count}`,
    ),
    worth: entries.reduce((sum, entry) => sum + entryValue(entry), 0),
  };
}

/** Only its name and price count: what it brings is defined elsewhere, and its one item is never paid out. */
export const priceOnlyProduct = (productName: string, yuan: number): Product =>
  pack(productName, yuan, [['diamond', 1]]);

/** Gems a yuan buys in the plain shop. */
const GEMS_PER_YUAN = 10;

/** The value in gems that a price should bring: `valueFactor` times the plain shop's, and a little more in larger packs. */
export const fairValue = (yuan: number, valueFactor: number): number =>
  yuan * GEMS_PER_YUAN * valueFactor * (yuan / 6) ** 0.06;

/** Small numbers stay exact, large ones are rounded. */
const roundCount = (n: number): number => (n < 20 ? Math.max(1, Math.round(n)) : roundAmount(n));

/** A pack of the fair value for its price, split by these parts; the last item takes up what rounding has left. */
export function packOfValue(
  name: string,
  yuan: number,
  valueFactor: number,
  shares: Partial<Record<ProductItemId, number>>,
): Product {
  let left = fairValue(yuan, valueFactor);
  const totalWorth = left;
  const ids = Object.entries(shares) as [ProductItemId, number][];
  const entries = ids.map(([id, ratio], i): PackEntry => {
    const price = itemValue(ITEM_OF_PRODUCT_ITEM[id]) || 1;
    const count = roundCount((i === ids.length - 1 ? left : totalWorth * ratio) / price);
    left -= count * price;
    return [id, count];
  });
  return pack(name, yuan, entries);
}
