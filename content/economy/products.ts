/** Everything that is paid with money. */
import { defines } from '../../src/configs';
import { products as features } from '../../src/configs/defines/products';
import type { Check, Table } from '../table';
import { table } from '../table';
import type { Product, ProductRow } from './product';
import { giftProducts } from './products-gifts';
import { shopProducts } from './products-shop';

const GEMS_AND_SUPPLIES = ['diamond', 'bullet', 'material'];
const EVENT = ['hammer', 'chip'];
const LAB = ['institutePower', 'instituteCore', 'instituteDNA'];
const GROWTH = ['breakUpLevelItem', 'breakItem', 'propPurpleKey', 'propGoldKey', 'refineItem', 'refineLockItem'];
const KEYS = ['blueKey', 'purpleKey', 'goldKey'];
const GEAR = { meleeW: 'weapon', lrW: 'weapon', armor: 'armor', belt: 'belt', helmet: 'helmet', ornament: 'ornament' };
const PIECES = [...Object.keys(GEAR), 'role', 'slug'];

interface Family {
  ids: readonly string[];
  /** Words that its screen can show; another one would be an empty cell. */
  words: readonly string[];
  /** Cells on its card. */
  cells: number;
}

/** Groups such as "weapon_1" stand for products that are listed by themselves. */
const SOLD = Object.values(features)
  .flat(2)
  .filter((id) => !id.includes('_'));

const FAMILIES: Family[] = [
  { ids: defines.shopDoubleList, words: ['diamond', 'extradiamond'], cells: 2 },
  { ids: defines.newPlayerGift, words: ['diamond'], cells: 1 },
  {
    ids: defines.firstGiftIDList,
    words: [
      ...GEMS_AND_SUPPLIES,
      'role',
      'randomPurpleWeapon_S',
      'randomGoldWeapon',
      'selectEpic',
      'selectEpic_s',
      'selectLegend',
      'selectZhiZhen',
      'selectZhiZhen_s',
      'seletJinSEZhizhen',
    ],
    cells: 3,
  },
  { ids: defines.allDiscountGiftList, words: [...GEMS_AND_SUPPLIES, ...PIECES, 'randomPurpleSlug'], cells: 2 },
  { ids: defines.celebrateGiftList, words: [...GEMS_AND_SUPPLIES, 'ticket'], cells: 2 },
  { ids: defines.openBoxGiftList, words: [...GEMS_AND_SUPPLIES, 'hammer'], cells: 2 },
  {
    ids: [...defines.turnTableGiftList, ...defines.newYearGift],
    words: [...GEMS_AND_SUPPLIES, ...EVENT, 'specialKey', 'newYearTicket'],
    cells: 2,
  },
  {
    ids: defines.chapterGiftList,
    words: [...GEMS_AND_SUPPLIES, ...EVENT, ...KEYS, ...PIECES, 'talkPhone', 'purpleEquip'],
    cells: 4,
  },
  { ids: defines.carnivalGiftList, words: [...GEMS_AND_SUPPLIES, 'hammer', 'cup'], cells: 2 },
  { ids: defines.dailyDealGiftList, words: [...GEMS_AND_SUPPLIES, ...EVENT, ...KEYS], cells: 4 },
  { ids: defines.cardGiftList, words: [...GEMS_AND_SUPPLIES, ...EVENT, ...LAB], cells: 2 },
  { ids: defines.killGiftList, words: [...GEMS_AND_SUPPLIES, 'partMoney'], cells: 2 },
  {
    ids: [...defines.breakGiftList, ...defines.propGiftList, ...defines.refineGiftList],
    words: [...GEMS_AND_SUPPLIES, ...EVENT, ...LAB, ...GROWTH],
    cells: 2,
  },
  { ids: defines.openBlindBoxGiftList, words: [...GEMS_AND_SUPPLIES, 'ticket', 'blindBoxTicket'], cells: 2 },
  { ids: defines.crystalGiftList, words: [...GEMS_AND_SUPPLIES, ...EVENT, ...LAB, ...GROWTH, 'block'], cells: 2 },
];

/** A larger pack of these shelves gives at least as much for a yuan as the one before it. */
const RISING: readonly (readonly string[])[] = [
  defines.shopDoubleList,
  defines.newPlayerGift,
  defines.firstGiftIDList.slice(1),
  defines.celebrateGiftList,
  defines.openBoxGiftList,
  defines.turnTableGiftList,
  defines.carnivalGiftList,
  defines.cardGiftList,
  defines.breakGiftList,
  defines.openBoxTwoGiftList,
  defines.openBlindBoxGiftList,
  defines.propGiftList,
  defines.refineGiftList,
  defines.newYearGift,
  defines.crystalGiftList,
  defines.daiJinQuanList,
];

/** Prices that buttons carry as a text or a picture of their own, in yuan. */
const WRITTEN: Record<string, number> = {
  ...Object.fromEntries(defines.growthFundList.map((fund, i) => [fund, i % 2 ? 328 : 128])),
  [defines.selfChooseGiftId]: 30,
  [defines.propEquityCard]: 68,
  [defines.propPassCheck]: 168,
};

const products: Record<number, Product> = { ...shopProducts, ...giftProducts };

/** "lrW_13" names a piece; "selectEpic_s" doesn't. */
const pieceOf = (word: string): [kind: string, id: string] | undefined => {
  const [kind, id] = word.split('_');
  return PIECES.includes(kind) && id ? [kind, id] : undefined;
};

function checkItem(word: string, at: Check): void {
  const piece = pieceOf(word);
  if (!piece) return;
  const [kind, id] = piece;
  if (kind === 'role') at.row('gameCfg_playerInfo', id);
  else if (kind === 'slug') at.row('gameCfg_slugInfo', id);
  else at.row(`gameCfg_${GEAR[kind as keyof typeof GEAR]}Info`, id);
}

const perYuan = (id: string): number => products[Number(id)].worth / products[Number(id)].price;

export const productTable: Table<ProductRow> = table(
  'gameCfg_payItemInfo',
  Object.fromEntries(
    Object.entries(products).map(([productId, { worth: _, ...row }]): [string, ProductRow] => [
      productId,
      { productId, ...row },
    ]),
  ),
  (row, at) => {
    const { productId: id, price, itemList } = row;
    const isFirst = id === defines.firstGiftIDList[0];
    if (isFirst) for (const sold of SOLD) at.that(sold in products, `product ${sold} is missing`);
    at.that(price > 0 && price % 100 === 0, 'a price is whole yuan');
    at.that(!WRITTEN[id] || price === WRITTEN[id] * 100, `its button says ${WRITTEN[id]} yuan`);
    at.that(itemList.length > 0, 'a product without an item is not sold');
    const family = FAMILIES.find(({ ids }) => ids.includes(id));
    if (family) at.that(itemList.length <= family.cells, `no room for ${itemList.length} items`);
    for (const text of itemList) {
      const [word, , count] = text.split('*');
      at.that(Number.isInteger(Number(count)) && Number(count) > 0, `bad count in ${text}`);
      const shown = pieceOf(word)?.[0] ?? word;
      if (family) at.that(family.words.includes(shown), `its screen can't show "${word}"`);
      checkItem(word, at);
    }
    const shelf = RISING.find((ids) => ids.includes(id));
    const before = shelf?.[shelf.indexOf(id) - 1];
    if (before) at.that(perYuan(id) >= perYuan(before) * 0.97, `a worse buy than product ${before}, the smaller one`);
    const { newOpenBoxGift, openBoxTwoSignGift: other } = defines;
    if (id === newOpenBoxGift) at.that(price === products[Number(other)].price, `opens the same as product ${other}`);
    if (isFirst) at.that(itemList[0].startsWith('role_15*'), 'the first gift leads with hero 15');
    else at.that(!itemList.some((text) => text.startsWith('role_15*')), 'hero 15 belongs to the first gift');
    if (defines.chapterGiftList.includes(id))
      at.that((defines.chapterDiscountList as readonly number[]).includes(price / 100), 'no badge for this price');
  },
);
