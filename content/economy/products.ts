/** All products that are sold for money. */
import { defines } from '../../src/configs';
import { products as productIds } from '../../src/configs/defines/products';
import type { Check, Table } from '../table';
import { table } from '../table';
import type { Product, ProductRow } from './product';
import { giftProducts } from './products-gifts';
import { shopProducts } from './products-shop';

const GEAR = { meleeW: 'weapon', lrW: 'weapon', armor: 'armor', belt: 'belt', helmet: 'helmet', ornament: 'ornament' };
const PIECES = [...Object.keys(GEAR), 'role', 'slug'];

/** Ids of all products that need a row. Ids such as "weapon_1" are groups of products that are listed individually. */
const LISTED_PRODUCTS = Object.values(productIds)
  .flat(2)
  .filter((id) => !id.includes('_'));

/** Maximum number of rewards that a product card can show. */
const MAX_REWARDS = 4;
/** Packs of gems and vouchers deliver only these items. Other contents would be ignored. */
const AMOUNTS_ONLY: readonly (readonly [ids: readonly string[], items: readonly string[]])[] = [
  [defines.shopDoubleList, ['diamond', 'extradiamond']],
  [[...defines.newPlayerGift, ...defines.daiJinQuanList], ['diamond']],
];

/** In each of these lists, a larger pack gives at least as much per yuan as the one before it, apart from rounding. */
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

const products: Record<number, Product> = { ...shopProducts, ...giftProducts };

/** Splits the id of a piece, such as "lrW_13". Returns undefined for items such as "selectEpic_s". */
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
    check.assert(price > 0 && price % 100 === 0, 'the price must be a whole number of yuan');
    check.assert(itemList.length > 0, 'has no items');
    check.assert(itemList.length <= MAX_REWARDS, `has ${itemList.length} items, but a card only shows ${MAX_REWARDS}`);
    for (const text of itemList) {
      const [itemId, , count] = text.split('*');
      check.assert(
        Number.isInteger(Number(count)) && Number(count) > 0,
        `the count in ${text} must be a positive integer`,
      );
      checkItem(itemId, check);
    }
    const brought = AMOUNTS_ONLY.find(([ids]) => ids.includes(id))?.[1];
    for (const [i, text] of itemList.entries())
      check.assert(!brought || text.startsWith(`${brought[i]}*`), `${text} is never delivered`);
    const packs = PACKS_BY_SIZE.find((ids) => ids.includes(id));
    const before = packs?.[packs.indexOf(id) - 1];
    if (before)
      check.assert(perYuan(id) >= perYuan(before) * 0.97, `gives less per yuan than the smaller product ${before}`);
    const { newOpenBoxGift, openBoxTwoSignGift: other } = defines;
    if (id === newOpenBoxGift)
      check.assert(
        price === products[Number(other)].price,
        `must cost the same as product ${other}, because both unlock the same rewards`,
      );
    if (isFirst) check.assert(itemList[0].startsWith('role_15*'), 'the first item of the first gift must be hero 15');
    else check.assert(!itemList.some((text) => text.startsWith('role_15*')), 'only the first gift may contain hero 15');
    if (defines.chapterGiftList.includes(id))
      check.assert(
        (defines.chapterDiscountList as readonly number[]).includes(price / 100),
        'there is no discount text for this price',
      );
  },
);
