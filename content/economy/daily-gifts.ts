/** The daily gift chain, the three-day gift and the free daily deal. */
import type { Table } from '../table';
import { table } from '../table';
import type { Item } from './items';
import { rewardTexts } from './items';

export interface ChainGiftRow {
  /** Rewards of each step, in order. The player pays for the first step and gets the others for free. */
  reward: string[][];
}

type ItemAmounts = Partial<Record<Item, number>>;

/** The first steps of these chains cost 1, 3, 6, 12, 18, 30, 45 and 68 yuan. */
const CHAIN_GIFTS: ItemAmounts[][] = [
  [{ gem: 25 }, { bullet: 50 }, { food: 100 }],
  [{ gem: 90 }, { material: 100 }, { moneyBox1: 1 }],
  [{ gem: 120, blueKey: 1 }, { bullet: 200 }, { institutePower: 10 }],
  [{ gem: 200, purpleKey: 1 }, { material: 300 }, { moneyBox2: 1 }],
  [{ gem: 350, talkPhone: 1 }, { oil: 15 }, { instituteCore: 3 }],
  [{ gem: 550, goldKey: 2 }, { institutePower: 30 }, { moneyBox3: 1 }],
  [{ gem: 700, talkPhone: 3 }, { propPurpleKey: 1 }, { randomBlueWeapon: 1 }],
  [{ gem: 1000, randomPurpleWeapon: 1, goldKey: 3 }, { talkPhone: 1 }, { moneyBox3: 3 }],
];

const rows: Record<number, ChainGiftRow> = Object.fromEntries(
  CHAIN_GIFTS.map((steps, i) => [i + 1, { reward: steps.map(rewardTexts) }]),
);

/** The three-day gift. Each of its three tiers has one reward per day. */
const THREE_DAYS: ItemAmounts[][] = [
  [
    { gem: 100, blueKey: 1, bullet: 200 },
    { gem: 60, blueKey: 1, food: 500 },
    { gem: 100, purpleKey: 1, material: 300 },
  ],
  [
    { gem: 300, talkPhone: 1, bullet: 500 },
    { gem: 200, goldKey: 1, moneyBox3: 1 },
    { gem: 300, randomBlueWeapon: 1, material: 1000 },
  ],
  [
    { gem: 700, talkPhone: 2, moneyBox3: 1 },
    { gem: 600, goldKey: 2, bullet: 2000 },
    { gem: 700, randomPurpleWeapon: 1, material: 3000 },
  ],
];

export const threeDayGift = THREE_DAYS.map((tier) => tier.map(rewardTexts));

export const freeDailyDeal = rewardTexts({ gem: 20, food: 100, bullet: 50 });

export const chainGiftTable: Table = table('gameCfg_snakeGift', rows, (row, check, id) => {
  check.assert(id >= 1 && id <= 8, 'the id must be from 1 to 8, because there are eight products');
  check.assert(row.reward.length > 0, 'has no paid step');
  for (const reward of row.reward.flat()) check.reward(reward, 'gameCfg_snakeGift');
});
