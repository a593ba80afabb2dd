/** Everything that is paid with money. */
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
  ids: number[];
  /** Words that its screen can show; another one would be an empty cell. */
  words: string[];
  /** Cells on its card. */
  cells: number;
}

const span = (first: number, last: number): number[] => Array.from({ length: last - first + 1 }, (_, i) => first + i);

const FAMILIES: Family[] = [
  { ids: span(1, 6), words: ['diamond', 'extradiamond'], cells: 2 },
  { ids: span(7, 13), words: ['diamond'], cells: 1 },
  {
    ids: span(18, 24),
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
  {
    ids: [...span(25, 30), 33, 34, ...span(98, 128)],
    words: [...GEMS_AND_SUPPLIES, ...PIECES, 'randomPurpleSlug'],
    cells: 2,
  },
  { ids: [...span(39, 42), 57, 58], words: [...GEMS_AND_SUPPLIES, 'ticket'], cells: 2 },
  { ids: span(44, 49), words: [...GEMS_AND_SUPPLIES, 'hammer'], cells: 2 },
  {
    ids: [...span(50, 54), ...span(171, 176)],
    words: [...GEMS_AND_SUPPLIES, ...EVENT, 'specialKey', 'newYearTicket'],
    cells: 2,
  },
  {
    ids: [...span(59, 62), ...span(67, 81)],
    words: [...GEMS_AND_SUPPLIES, ...EVENT, ...KEYS, ...PIECES, 'talkPhone', 'purpleEquip'],
    cells: 4,
  },
  { ids: span(90, 93), words: [...GEMS_AND_SUPPLIES, 'hammer', 'cup'], cells: 2 },
  { ids: span(95, 97), words: [...GEMS_AND_SUPPLIES, ...EVENT, ...KEYS], cells: 4 },
  { ids: span(130, 133), words: [...GEMS_AND_SUPPLIES, ...EVENT, ...LAB], cells: 2 },
  { ids: span(134, 137), words: [...GEMS_AND_SUPPLIES, 'partMoney'], cells: 2 },
  {
    ids: [...span(138, 141), ...span(161, 164), ...span(166, 169)],
    words: [...GEMS_AND_SUPPLIES, ...EVENT, ...LAB, ...GROWTH],
    cells: 2,
  },
  { ids: span(155, 160), words: [...GEMS_AND_SUPPLIES, 'ticket', 'blindBoxTicket'], cells: 2 },
  { ids: span(179, 182), words: [...GEMS_AND_SUPPLIES, ...EVENT, ...LAB, ...GROWTH, 'block'], cells: 2 },
];

/** A larger pack of these shelves gives at least as much for a yuan as the one before it. */
const RISING = [
  span(1, 6),
  span(7, 13),
  span(19, 24),
  [39, 40, 41, 42, 57, 58],
  span(44, 49),
  span(50, 54),
  span(90, 93),
  span(130, 133),
  span(138, 141),
  span(143, 148),
  span(155, 160),
  span(161, 164),
  span(166, 169),
  span(171, 176),
  span(179, 182),
  span(183, 194),
];

/** Prices that buttons carry as a text or a picture of their own, in yuan. */
const WRITTEN: Record<number, number> = {
  31: 128,
  32: 328,
  36: 128,
  37: 328,
  55: 128,
  56: 328,
  150: 128,
  151: 328,
  152: 30,
  165: 68,
  178: 168,
};

/** Prices that the chapter pack has a badge for. */
const CHAPTER_PRICES = [12, 18, 30, 68, 98, 128, 168, 198, 328];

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

const perYuan = (id: number): number => products[id].worth / products[id].price;

export const productTable: Table<ProductRow> = table(
  'gameCfg_payItemInfo',
  Object.fromEntries(
    Object.entries(products).map(([productId, { worth: _, ...row }]): [string, ProductRow] => [
      productId,
      { productId, ...row },
    ]),
  ),
  (row, at, id) => {
    if (id === 1) for (const n of span(1, 195)) at.that(n === 35 || n in products, `product ${n} is missing`);
    at.that(id !== 35, 'nothing delivers product 35');
    at.that(row.price > 0 && row.price % 100 === 0, 'a price is whole yuan');
    at.that(!WRITTEN[id] || row.price === WRITTEN[id] * 100, `its button says ${WRITTEN[id]} yuan`);
    at.that(row.itemList.length > 0, 'a product without an item is not sold');
    const family = FAMILIES.find((f) => f.ids.includes(id));
    if (family) at.that(row.itemList.length <= family.cells, `no room for ${row.itemList.length} items`);
    for (const text of row.itemList) {
      const [word, , count] = text.split('*');
      at.that(Number.isInteger(Number(count)) && Number(count) > 0, `bad count in ${text}`);
      const shown = pieceOf(word)?.[0] ?? word;
      if (family) at.that(family.words.includes(shown), `its screen can't show "${word}"`);
      checkItem(word, at);
    }
    const shelf = RISING.find((ids) => ids.includes(id));
    const before = shelf?.[shelf.indexOf(id) - 1];
    if (before) at.that(perYuan(id) >= perYuan(before) * 0.97, `a worse buy than product ${before}, the smaller one`);
    if (id === 177) at.that(row.price === products[142].price, 'stands for product 142 and costs the same');
    if (id === 18) at.that(row.itemList[0].startsWith('role_15*'), 'the first gift leads with hero 15');
    else at.that(!row.itemList.some((t) => t.startsWith('role_15*')), 'hero 15 belongs to the first gift');
    if (FAMILIES[7].ids.includes(id)) at.that(CHAPTER_PRICES.includes(row.price / 100), 'no badge for this price');
  },
);
