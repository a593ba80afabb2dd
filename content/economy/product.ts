/** The format of paid products, and functions that create them. */
import { itemInfo } from '../gear/items';
import type { Item } from './items';
import { ITEM, roundAmount } from './items';
import { gearValue, itemValue } from './gem-values';

export interface ProductRow {
  productId: string;
  productName: string;
  /** Price in hundredths of a yuan. */
  price: number;
  productDesc: string;
  /** Contents in the format "itemId*name*count". */
  itemList: string[];
}

/** Maps the item ids that products use to the game's items. */
const ITEM_OF_PRODUCT_ITEM = {
  diamond: 'gem',
  extradiamond: 'gem',
  bullet: 'bullet',
  material: 'material',
  hammer: 'openBoxHammer',
  /** A ticket for the wheel. The chips that heroes wear are called slugs in the code. */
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
  /** Purchases deliver `openBoxTwoKey`, which is the same key but has no value in gems. */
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

/** A piece of gear, a chip or a hero that a product refers to by id. */
export interface NamedItem {
  /** For example "lrW_13", "slug_7" or "role_15". */
  itemId: string;
  name: string;
  quality: number;
}

export type PackEntry = [what: ProductItemId | NamedItem, count: number];

const entryValue = ([what, count]: PackEntry): number =>
  typeof what === 'string' ? itemValue(ITEM_OF_PRODUCT_ITEM[what]) * count : gearValue(what.quality) * count;

export type Product = Omit<ProductRow, 'productId'> & { worth: number };

/**
 * `desc` is the description on the host's payment page: the number of gems or vouchers in the pack or, by default, its
 * name.
 */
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

/**
 * A product that provides only a name and a price. Its contents are defined elsewhere, and its single item is never
 * delivered.
 */
export const priceOnlyProduct = (productName: string, yuan: number): Product =>
  pack(productName, yuan, [['diamond', 1]]);

/** Gems per yuan in the ordinary shop. */
const GEMS_PER_YUAN = 10;

/**
 * The value in gems that a pack should have for its price. It is `valueFactor` times the value in the ordinary shop,
 * and slightly more for larger packs.
 */
export const fairValue = (yuan: number, valueFactor: number): number =>
  yuan * GEMS_PER_YUAN * valueFactor * (yuan / 6) ** 0.06;

const roundCount = (n: number): number => (n < 20 ? Math.max(1, Math.round(n)) : roundAmount(n));

/**
 * Creates a pack with the fair value for its price. `shares` contains the fraction of this value for each item. The
 * last item absorbs the rounding error.
 */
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
