/** All products that are sold for money. */
import { defines } from '../../src/configs';
import { products as productIds } from '../../src/configs/defines/products';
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

interface ProductGroup {
  ids: readonly string[];
  /** Items that its screen can show; another one would be an empty cell. */
  allowedItems: readonly string[];
  /** Cells on its card. */
  maxItems: number;
}

/** Groups such as "weapon_1" stand for products that are listed by themselves. */
const LISTED_PRODUCTS = Object.values(productIds)
  .flat(2)
  .filter((id) => !id.includes('_'));

const PRODUCT_GROUPS: ProductGroup[] = [
  { ids: defines.shopDoubleList, allowedItems: ['diamond', 'extradiamond'], maxItems: 2 },
  { ids: defines.newPlayerGift, allowedItems: ['diamond'], maxItems: 1 },
  {
    ids: defines.firstGiftIDList,
    allowedItems: [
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
    maxItems: 3,
  },
  {
    ids: defines.allDiscountGiftList,
    allowedItems: [...GEMS_AND_SUPPLIES, ...PIECES, 'randomPurpleSlug'],
    maxItems: 2,
  },
  { ids: defines.celebrateGiftList, allowedItems: [...GEMS_AND_SUPPLIES, 'ticket'], maxItems: 2 },
  { ids: defines.openBoxGiftList, allowedItems: [...GEMS_AND_SUPPLIES, 'hammer'], maxItems: 2 },
  {
    ids: [...defines.turnTableGiftList, ...defines.newYearGift],
    allowedItems: [...GEMS_AND_SUPPLIES, ...EVENT, 'specialKey', 'newYearTicket'],
    maxItems: 2,
  },
  {
    ids: defines.chapterGiftList,
    allowedItems: [...GEMS_AND_SUPPLIES, ...EVENT, ...KEYS, ...PIECES, 'talkPhone', 'purpleEquip'],
    maxItems: 4,
  },
  { ids: defines.carnivalGiftList, allowedItems: [...GEMS_AND_SUPPLIES, 'hammer', 'cup'], maxItems: 2 },
  { ids: defines.dailyDealGiftList, allowedItems: [...GEMS_AND_SUPPLIES, ...EVENT, ...KEYS], maxItems: 4 },
  { ids: defines.cardGiftList, allowedItems: [...GEMS_AND_SUPPLIES, ...EVENT, ...LAB], maxItems: 2 },
  { ids: defines.killGiftList, allowedItems: [...GEMS_AND_SUPPLIES, 'partMoney'], maxItems: 2 },
  {
    ids: [...defines.breakGiftList, ...defines.propGiftList, ...defines.refineGiftList],
    allowedItems: [...GEMS_AND_SUPPLIES, ...EVENT, ...LAB, ...GROWTH],
    maxItems: 2,
  },
  { ids: defines.openBlindBoxGiftList, allowedItems: [...GEMS_AND_SUPPLIES, 'ticket', 'blindBoxTicket'], maxItems: 2 },
  {
    ids: defines.crystalGiftList,
    allowedItems: [...GEMS_AND_SUPPLIES, ...EVENT, ...LAB, ...GROWTH, 'block'],
    maxItems: 2,
  },
];

/** A larger pack of these shelves gives at least as much for a yuan as the one before it. */
const PACKS_BY_SIZE: readonly (readonly string[])[] = [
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

/** Prices in yuan that buttons show as a fixed text or picture. */
const FIXED_PRICES: Record<string, number> = {
  ...Object.fromEntries(defines.growthFundList.map((fund, i) => [fund, i % 2 ? 328 : 128])),
  [defines.selfChooseGiftId]: 30,
  [defines.propEquityCard]: 68,
  [defines.propPassCheck]: 168,
};

const products: Record<number, Product> = { ...shopProducts, ...giftProducts };

/** "lrW_13" is a piece of gear; "selectEpic_s" isn't. */
const pieceOf = (itemId: string): [kind: string, id: string] | undefined => {
  const [kind, id] = itemId.split('_');
  return PIECES.includes(kind) && id ? [kind, id] : undefined;
};

function checkItem(itemId: string, check: Check): void {
  const piece = pieceOf(itemId);
  if (!piece) return;
  const [kind, id] = piece;
  if (kind === 'role') check.row('gameCfg_playerInfo', id);
  else if (kind === 'slug') check.row('gameCfg_slugInfo', id);
  else check.row(`gameCfg_${GEAR[kind as keyof typeof GEAR]}Info`, id);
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
  (row, check) => {
    const { productId: id, price, itemList } = row;
    const isFirst = id === defines.firstGiftIDList[0];
    if (isFirst) for (const listed of LISTED_PRODUCTS) check.assert(listed in products, `product ${listed} is missing`);
    check.assert(price > 0 && price % 100 === 0, 'a price is whole yuan');
    check.assert(!FIXED_PRICES[id] || price === FIXED_PRICES[id] * 100, `its button says ${FIXED_PRICES[id]} yuan`);
    check.assert(itemList.length > 0, 'a product without an item is not sold');
    const group = PRODUCT_GROUPS.find(({ ids }) => ids.includes(id));
    if (group) check.assert(itemList.length <= group.maxItems, `no room for ${itemList.length} items`);
    for (const text of itemList) {
      const [itemId, , count] = text.split('*');
      check.assert(Number.isInteger(Number(count)) && Number(count) > 0, `bad count in ${text}`);
      const shown = pieceOf(itemId)?.[0] ?? itemId;
      if (group) check.assert(group.allowedItems.includes(shown), `its screen can't show "${itemId}"`);
      checkItem(itemId, check);
    }
    const packs = PACKS_BY_SIZE.find((ids) => ids.includes(id));
    const before = packs?.[packs.indexOf(id) - 1];
    if (before)
      check.assert(perYuan(id) >= perYuan(before) * 0.97, `a worse buy than product ${before}, the smaller one`);
    const { newOpenBoxGift, openBoxTwoSignGift: other } = defines;
    if (id === newOpenBoxGift)
      check.assert(price === products[Number(other)].price, `opens the same as product ${other}`);
    if (isFirst) check.assert(itemList[0].startsWith('role_15*'), 'the first gift leads with hero 15');
    else check.assert(!itemList.some((text) => text.startsWith('role_15*')), 'hero 15 belongs to the first gift');
    if (defines.chapterGiftList.includes(id))
      check.assert(
        (defines.chapterDiscountList as readonly number[]).includes(price / 100),
        'no discount text for this price',
      );
  },
);
