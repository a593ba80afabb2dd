/** Event shops, where players spend the events' coins. */
import type { Check, Table } from '../table';
import { table } from '../table';
import type { Item, Reward } from './items';
import { ITEM, item, KIND } from './items';
import { EVENT_PETS, EVENT_SKINS } from './goods-and-prizes';
import { rewardValue, itemValue } from './gem-values';

export interface ExchangeRow {
  /** [unused, currency, amount] */
  costNum: [number, number, number];
  reward: Reward;
  /** Maximum number of exchanges while the event runs. */
  exchangeNum: number;
}

/**
 * Without `cost`, the price follows from the gem values of the reward and the currency. The skins
 * and pets below all set their own.
 */
export type ExchangeLine = [currency: Item, reward: Reward, limit: number, cost?: number];

const skin = (id: number): Reward => [KIND.skin, id, 1];
const pet = (id: number): Reward => [KIND.pet, id, 1];

/**
 * Row ids are positions in the list, starting at 1. Inserting or removing a line therefore
 * renumbers all rows after it, including lines that come from `commonGoods`.
 */
export const exchangeRows = (list: ExchangeLine[]): Record<number, ExchangeRow> =>
  Object.fromEntries(
    list.map(([currency, reward, exchangeNum, cost], i) => {
      // With a reward worth 300 gems and a coin worth 40, 7.5 rounds to a price of 8. A reward
      // worth 10 would round to 0, so the minimum of 1 keeps it from being free.
      const fairPrice = Math.max(1, Math.round(rewardValue(reward.join('_')) / itemValue(currency)));
      return [i + 1, { costNum: [KIND.item, ITEM[currency], cost ?? fairPrice], reward, exchangeNum }];
    }),
  );

/** Goods that every event shop sells for its common coin. */
export const commonGoods = (coin: Item): ExchangeLine[] => [
  [coin, item('talkPhone'), 5],
  [coin, item('goldKey'), 5],
  [coin, item('purpleKey'), 5],
  [coin, item('randomBlueWeapon'), 3],
  [coin, item('randomPurpleWeapon'), 2],
  [coin, item('instituteCore', 5), 5],
  [coin, item('refineItem', 10), 5],
  [coin, item('breakItem', 100), 5],
  [coin, item('institutePower', 50), 5],
  [coin, item('moneyBox3'), 10],
];

/**
 * The common goods take rows 4 to 13 and the skins after them start at row 14. A new entry in
 * `commonGoods` would shift those skins, so it is not an addition at the end for this shop.
 */
const wheel = exchangeRows([
  ['turnTableShopStar', skin(EVENT_SKINS.wheel), 1, 220],
  ['turnTableShopStar', item('selectZhiZhen'), 1],
  ['turnTableShopStar', item('selectEpic'), 2],
  ...commonGoods('turnTableShopStar'),
  // Add new goods at the end, because saves count purchases by row.
  ['turnTableShopStar', skin(1003), 1, 200],
  ['turnTableShopStar', skin(1006), 1, 200],
  ['turnTableShopStar', skin(1001), 1, 140],
  ['turnTableShopStar', skin(1002), 1, 140],
  ['turnTableShopStar', skin(EVENT_SKINS.celebration), 1, 200],
]);

/**
 * Two currencies are in use: the common goods cost `blindBoxZiCoin`, and everything else costs
 * `blindBoxGoldCoin`. The common goods fill rows 6 to 15, between the two groups of gold coin
 * goods.
 */
const blindBox = exchangeRows([
  ['blindBoxGoldCoin', skin(EVENT_SKINS.blindBox), 1, 6],
  ['blindBoxGoldCoin', pet(EVENT_PETS.blindBox), 1, 5],
  ['blindBoxGoldCoin', item('selectRedChip'), 1],
  ['blindBoxGoldCoin', item('selectRedProp'), 1],
  ['blindBoxGoldCoin', item('selectZhiZhen'), 2],
  ...commonGoods('blindBoxZiCoin'),
  ['blindBoxGoldCoin', skin(1008), 1, 5],
  ['blindBoxGoldCoin', skin(1009), 1, 5],
  ['blindBoxGoldCoin', skin(1005), 1, 5],
]);

const celebration = exchangeRows([
  ['celebrationGoldCoin', skin(EVENT_SKINS.celebration), 1, 6],
  ['celebrationGoldCoin', pet(EVENT_PETS.celebration), 1, 5],
  ['celebrationGoldCoin', item('seletJinSEZhizhen'), 1],
  ['celebrationGoldCoin', item('selectZhiZhen'), 2],
  ...commonGoods('celebrationSilverCoin'),
]);

/**
 * Takes the shop's key and coins once and returns the check that `table` runs with a row.
 */
const checkExchange =
  (rewardTable: string, coins: Item[]) =>
  (row: ExchangeRow, check: Check): void => {
    check.reward(row.reward.join('_'), rewardTable);
    // Rows store the currency as a numeric id, so the coin names are translated through `ITEM`
    // before comparing.
    check.assert(
      coins.some((coin) => ITEM[coin] === row.costNum[1]),
      `costs item ${row.costNum[1]}, which the event doesn't give`,
    );
    // Calculated prices are at least 1, so the price check matters for a `cost` set by hand: `??`
    // keeps a 0 instead of replacing it.
    check.assert(row.costNum[2] > 0 && row.exchangeNum > 0, 'the price and exchangeNum must be above 0');
  };

export const shop = (key: string, rows: Record<number, ExchangeRow>, coins: Item[]): Table =>
  table(key, rows, checkExchange(key, coins));

/**
 * The coins listed for a shop must include every currency that its rows use, or `checkExchange`
 * reports the row.
 */
export const exchangeTables: Table[] = [
  shop('gameCfg_turnTableShop', wheel, ['turnTableShopStar']),
  shop('gameCfg_blindBoxShop', blindBox, ['blindBoxZiCoin', 'blindBoxGoldCoin']),
  shop('gameCfg_celebrationShop', celebration, ['celebrationSilverCoin', 'celebrationGoldCoin']),
];
