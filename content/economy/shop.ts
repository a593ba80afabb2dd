/** The goods shop, supplies for gems, and the shop for arena points. Amounts and prices in gold grow with the game day. */
import { CHAPTER_DAYS, plannedGold } from '../curve';
import type { Check, Table } from '../table';
import { table } from '../table';
import { dayGold } from './budget';
import { FOR_EVER } from './draws';
import type { Item, Reward } from './items';
import { ITEM, item, KIND, roundAmount } from './items';
import { SHOP_GEAR, TITLE } from './goods-and-prizes';
import { gearValue, itemValue } from './gem-values';

export interface GoodsRow {
  /** "kind_id" */
  itemId: string;
  num: number;
  /** Currency: 1 gold, 2 gems, 3 free. */
  costType: 1 | 2 | 3;
  cost: number;
  weight: number;
  /** First and last game day on which the goods are available. */
  dayList: [number, number];
}

export interface SupplyRow {
  id: number;
  title: string;
  /** Price in gems of the first purchase of the day. */
  gemCost: number;
  /** Added to the price with each further purchase, up to `gemAddMaxNum` times. */
  gemAddCost: number;
  gemAddMaxNum: number;
  /** Amount per purchase. */
  gemRes: number;
  /** Amount for watching a video instead of paying gems. Currently disabled. */
  videoRes: number;
  videoMaxNum: number;
}

export interface PointGoodsRow {
  id: number;
  reward: Reward;
  sort: number;
  costNum: number;
  /** Maximum number of purchases per season. */
  exchangeNum: number;
}

const LAST_DAY = CHAPTER_DAYS[CHAPTER_DAYS.length - 1][1];
const DAY_RANGES: [first: number, last: number][] = [
  [1, 9],
  [10, 29],
  [30, 69],
  [70, 139],
  [140, 259],
  [260, 429],
  [430, FOR_EVER],
];

/**
 * Supplies sold for a fraction of a day's gold. Small packs of bandages are nearly always on offer, and food often is.
 */
const GOODS_FOR_GOLD: [
  name: Item,
  partOfDay: number,
  n: (rangeIndex: number, day: number) => number,
  weight: number,
][] = [
  ['food', 0.018, (rangeIndex) => 150 + 100 * rangeIndex, 200],
  ['bullet', 0.044, (rangeIndex) => 100 + 60 * rangeIndex, 100],
  ['bandage', 0.009, (rangeIndex) => 5 + 5 * rangeIndex, 500],
  ['material', 0.026, (_, day) => 20 + plannedGold(day) * 0.006, 100],
  ['material', 0.065, (_, day) => 60 + plannedGold(day) * 0.016, 60],
];

const GOODS_FOR_GEMS: [name: Item, n: number, weight: number, fromDay: number][] = [
  ['blueKey', 1, 80, 1],
  ['purpleKey', 1, 60, 1],
  ['talkPhone', 1, 50, 1],
  ['goldKey', 1, 40, 10],
  ['oil', 10, 60, 1],
  ['institutePower', 20, 50, 10],
  ['instituteDNA', 50, 40, 10],
  ['propPurpleKey', 1, 40, 30],
  ['moneyBox3', 1, 60, 30],
  ['propGoldKey', 1, 20, 70],
  ['refineItem', 10, 40, 30],
  ['breakItem', 60, 40, 70],
  ['breakUpLevelItem', 120, 40, 140],
];

/** Factor for prices in gems. It makes keys and phones slightly cheaper here than on their own screens. */
const SHOP_DISCOUNT = 0.9;

/** Gear of this quality and above appears more often, so that players who save gems can buy it. */
const GOLD_QUALITY = 5;

const goodsRow = (
  name: Item,
  num: number,
  costType: 1 | 2 | 3,
  cost: number,
  weight: number,
  dayList: [number, number],
): GoodsRow => ({
  itemId: `${KIND.item}_${ITEM[name]}`,
  num,
  costType,
  cost,
  weight,
  dayList,
});

const goods: GoodsRow[] = DAY_RANGES.flatMap(([first, last], rangeIndex) => {
  const day = (first + Math.min(last, LAST_DAY)) / 2;
  const dailyGold = dayGold(day);
  return [
    goodsRow('bandage', 2 + rangeIndex, 3, 0, 25, [first, last]),
    ...GOODS_FOR_GOLD.map(([name, part, n, weight]) =>
      goodsRow(name, roundAmount(n(rangeIndex, day)), 1, roundAmount(dailyGold * part), weight, [first, last]),
    ),
    ...GOODS_FOR_GEMS.filter(([, , , from]) => from <= first).map(([name, n, weight]) =>
      goodsRow(name, n, 2, Math.ceil(itemValue(name) * n * SHOP_DISCOUNT), weight, [first, last]),
    ),
    ...SHOP_GEAR[rangeIndex].map(({ kind, id, quality }): GoodsRow => ({
      itemId: `${kind}_${id}`,
      num: 1,
      costType: quality < 3 ? 1 : 2,
      cost: quality < 3 ? roundAmount(dailyGold * 0.087) : Math.round(gearValue(quality) * SHOP_DISCOUNT),
      weight: quality < GOLD_QUALITY ? 40 : 90,
      dayList: [first, last],
    })),
  ];
});

const supply = (
  id: number,
  title: string,
  gemCost: number,
  gemAddCost: number,
  gemAddMaxNum: number,
  gemRes: number,
): SupplyRow => ({
  id,
  title,
  gemCost,
  gemAddCost,
  gemAddMaxNum,
  gemRes,
  videoRes: 0,
  videoMaxNum: 0,
});

const supplies: Record<number, SupplyRow> = {
  [ITEM.food]: supply(ITEM.food, '补充食物', 10, 5, 6, 500),
  [ITEM.material]: supply(ITEM.material, '补充材料', 20, 10, 6, 500),
  [ITEM.bullet]: supply(ITEM.bullet, '补充子弹', 20, 10, 6, 250),
  [ITEM.oil]: supply(ITEM.oil, '补充燃料', 40, 40, 5, 20),
};

/**
 * Goods for arena points. A season lasts fourteen days, in which a player who fights every day earns about three
 * thousand points.
 */
const GOODS_FOR_POINTS: [reward: Reward, cost: number, times: number][] = [
  [[KIND.title, TITLE.pointsShop[0], 1], 3000, 1],
  [[KIND.title, TITLE.pointsShop[1], 1], 2400, 1],
  [item('selectZhiZhen'), 1800, 1],
  [item('selectEpic'), 1000, 1],
  [item('randomPurpleWeapon'), 600, 2],
  [item('rSuiPianBox_gold', 5), 300, 3],
  [item('talkPhone'), 180, 5],
  [item('goldKey'), 180, 5],
  [item('purpleKey'), 130, 5],
  [item('propGoldKey'), 150, 3],
  [item('randomSlug_blue'), 150, 3],
  [item('refineItem', 10), 80, 5],
  [item('instituteCore', 5), 80, 5],
  [item('breakItem', 100), 80, 5],
  [item('rSuiPianBox', 5), 80, 5],
  [item('moneyBox3'), 60, 10],
  [item('gem', 50), 50, 10],
  [[KIND.title, TITLE.bossTrial, 1], 3600, 1],
  [item('refineLockItem'), 300, 2],
  // Goods for advanced players. The points for the first one take two seasons to earn, and players always need more of
  // the second.
  [item('seletJinSEZhizhen'), 5000, 1],
  [item('propUpLevelItem', 100), 80, 5],
];
/** Higher than any price, so that `sort` stays positive. */
const MAX_COST = 10_000;

const pointGoods: Record<number, PointGoodsRow> = Object.fromEntries(
  GOODS_FOR_POINTS.map(([reward, costNum, exchangeNum], i) => [
    i + 1,
    // Titles are shown first, then the most expensive goods. Keep the ids, because saves count purchases by them.
    { id: i + 1, reward, sort: reward[0] === KIND.title ? 0 : MAX_COST - costNum, costNum, exchangeNum },
  ]),
);

const SLOTS = 6;

function checkGoods(row: GoodsRow, check: Check, id: number): void {
  check.reward(`${row.itemId}_${row.num}`, 'gameCfg_shopInfo');
  check.assert(row.weight > 0, 'is never drawn');
  check.assert(
    row.costType === 3 ? row.cost === 0 : row.cost > 0,
    'the price must be 0 for free goods, and above 0 for all others',
  );
  if (id > 1) return;
  for (const [first] of DAY_RANGES) {
    const open = goods.filter((o) => o.dayList[0] <= first && first <= o.dayList[1]);
    check.assert(open.length >= SLOTS, `there are only ${open.length} goods on day ${first}`);
  }
  DAY_RANGES.forEach(([first], i) =>
    check.assert(
      first === (DAY_RANGES[i - 1]?.[1] ?? 0) + 1,
      `there is a gap between the day ranges before day ${first}`,
    ),
  );
}

export const shopTables: Table[] = [
  table('gameCfg_shopInfo', Object.fromEntries(goods.map((row, i) => [i + 1, row])), checkGoods),
  table('gameCfg_addResInfo', supplies, (row, check, id) => {
    check.assert(
      row.id === id && row.gemRes > 0 && row.gemCost > 0,
      'the id must equal the key, and the amount and the price must be above 0',
    );
  }),
  table('gameCfg_pvpShop', pointGoods, (row, check) => {
    check.reward(row.reward.join('_'), 'gameCfg_pvpShop');
    check.assert(row.costNum > 0 && row.exchangeNum > 0, 'costNum and exchangeNum must be above 0');
  }),
];
