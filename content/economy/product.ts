/** How a paid product is written: a name, a price in yuan, and what one gets for it. */
import { itemInfo } from '../gear/items';
import type { Item } from './items';
import { ITEM, roundPrice } from './items';
import { gearWorth, worthOfItem } from './worth';

export interface ProductRow {
  productId: string;
  productName: string;
  /** Hundredths of a yuan. */
  price: number;
  productDesc: string;
  /** "itemKey*name*count" */
  itemList: string[];
}

/** What products call the items they hold. */
const ITEM_OF_KEY = {
  diamond: 'gem',
  extradiamond: 'gem',
  bullet: 'bullet',
  material: 'material',
  hammer: 'openBoxHammer',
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
export type ItemKey = keyof typeof ITEM_OF_KEY;

/** A piece that a product names by id. */
export interface GearItem {
  /** "lrW_13", "slug_7", "role_15" */
  itemKey: string;
  name: string;
  quality: number;
}

export type Entry = [what: ItemKey | GearItem, count: number];

const worthOfEntry = ([what, count]: Entry): number =>
  typeof what === 'string' ? worthOfItem(ITEM_OF_KEY[what]) * count : gearWorth(what.quality) * count;

export type Product = Omit<ProductRow, 'productId'> & { worth: number };

/** `desc` is what cards of gems and vouchers show as their amount. */
export function pack(productName: string, yuan: number, entries: Entry[], desc = ''): Product {
  return {
    productName,
    price: yuan * 100,
    productDesc: desc || productName,
    itemList: entries.map(([what, count]) =>
      typeof what === 'string'
        ? `${what}*${itemInfo.rows[ITEM[ITEM_OF_KEY[what]]].name}*${count}`
        : `${what.itemKey}*${what.name}*${count}`,
    ),
    worth: entries.reduce((sum, entry) => sum + worthOfEntry(entry), 0),
  };
}

/** A product whose goods are laid down elsewhere; its one item is never paid out. */
export const placeholderProduct = (productName: string, yuan: number): Product =>
  pack(productName, yuan, [['diamond', 1]]);

/** Gems a yuan buys in the plain shop. */
const GEMS_PER_YUAN = 10;

/** The worth that a price should bring: `times` the plain shop's, a little more with every larger pack. */
export const fairWorth = (yuan: number, times: number): number => yuan * GEMS_PER_YUAN * times * (yuan / 6) ** 0.06;

/** A handful is counted, a heap is rounded. */
const roundCount = (n: number): number => (n < 20 ? Math.max(1, Math.round(n)) : roundPrice(n));

/** A pack filled to its fair worth, in the given shares; the last item takes up what rounding left. */
export function filled(name: string, yuan: number, times: number, shares: Partial<Record<ItemKey, number>>): Product {
  let left = fairWorth(yuan, times);
  const totalWorth = left;
  const keys = Object.entries(shares) as [ItemKey, number][];
  const entries = keys.map(([key, ratio], i): Entry => {
    const price = worthOfItem(ITEM_OF_KEY[key]) || 1;
    const count = roundCount((i === keys.length - 1 ? left : totalWorth * ratio) / price);
    left -= count * price;
    return [key, count];
  });
  return pack(name, yuan, entries);
}
