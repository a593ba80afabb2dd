/** How a paid product is written: a name, a price in yuan, and what one gets for it. */
import { itemInfo } from '../gear/items';
import type { Item } from './items';
import { ITEM, round } from './items';
import { gearWorth, worthOfItem } from './worth';

export interface ProductRow {
  productId: string;
  productName: string;
  /** Hundredths of a yuan. */
  price: number;
  productDesc: string;
  /** "word*name*count" */
  itemList: string[];
}

/** What products call the items they hold. */
const WORD = {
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
export type Word = keyof typeof WORD;

/** A piece that a product names by id. */
export interface Piece {
  /** "lrW_13", "slug_7", "role_15" */
  word: string;
  name: string;
  quality: number;
}

export type Entry = [what: Word | Piece, count: number];

const worthOfEntry = ([what, count]: Entry): number =>
  typeof what === 'string' ? worthOfItem(WORD[what]) * count : gearWorth(what.quality) * count;

export type Product = Omit<ProductRow, 'productId'> & { worth: number };

/** `desc` is what cards of gems and vouchers show as their amount. */
export function pack(productName: string, yuan: number, entries: Entry[], desc = ''): Product {
  return {
    productName,
    price: yuan * 100,
    productDesc: desc || productName,
    itemList: entries.map(([what, count]) =>
      typeof what === 'string'
        ? `${what}*${itemInfo.rows[ITEM[WORD[what]]].name}*${count}`
        : `${what.word}*${what.name}*${count}`,
    ),
    worth: entries.reduce((sum, entry) => sum + worthOfEntry(entry), 0),
  };
}

/** A product whose goods are laid down elsewhere; its one item is never paid out. */
export const token = (productName: string, yuan: number): Product => pack(productName, yuan, [['diamond', 1]]);

/** Gems a yuan buys in the plain shop. */
const GEMS_PER_YUAN = 10;

/** The worth that a price should bring: `times` the plain shop's, a little more with every larger pack. */
export const fairWorth = (yuan: number, times: number): number => yuan * GEMS_PER_YUAN * times * (yuan / 6) ** 0.06;

/** A handful is counted, a heap is rounded. */
const tidy = (n: number): number => (n < 20 ? Math.max(1, Math.round(n)) : round(n));

/** A pack filled to its fair worth, in the given shares; the last word takes up what rounding left. */
export function filled(name: string, yuan: number, times: number, shares: Partial<Record<Word, number>>): Product {
  let left = fairWorth(yuan, times);
  const whole = left;
  const words = Object.entries(shares) as [Word, number][];
  const entries = words.map(([word, share], i): Entry => {
    const price = worthOfItem(WORD[word]) || 1;
    const count = tidy((i === words.length - 1 ? left : whole * share) / price);
    left -= count * price;
    return [word, count];
  });
  return pack(name, yuan, entries);
}
