/** The daily tasks of events, and the carnival's tasks and shop. */
import { enums, rowsById, type LinkTarget } from '../../src/configs';
import type { Table } from '../table';
import { table } from '../table';
import type { Reward } from './items';
import { item } from './items';
import { rewardValue } from './gem-values';

export interface EventTaskRow {
  info: string;
  targetNum: number;
  /** The points fill a box that contains a ticket for one draw. A box needs 300 points, or 100 in the celebration. */
  reward: [gems: number, points: number];
  /** The screen opened by the task's button. */
  place?: LinkTarget;
}

export interface CarnivalTaskRow {
  id: number;
  type: number;
  targetNum: number;
  /** Number of cups, the carnival's currency. */
  reward: number;
  info: string;
  place: LinkTarget;
}

export interface CarnivalGoodsRow {
  reward: Reward;
  costNum: number;
  /** Maximum number of purchases per player. */
  exchangeNum: number;
  /** Goods with a higher number are shown first. */
  sort: number;
}

/** Every event with daily tasks uses these. Together, they pay for four draws a day, or twelve in the celebration. */
const eventTasks: Record<keyof typeof enums.eventTaskType, EventTaskRow> = {
  signIn: { info: '回营地看看', targetNum: 1, reward: [5, 150] },
  gachaProp: { info: '抽取道具1次', targetNum: 1, reward: [5, 100], place: 'props' },
  challenge: { info: '每日挑战1次', targetNum: 1, reward: [5, 150], place: 'modes' },
  endlessDefense: { info: '无尽防守1次', targetNum: 1, reward: [5, 100], place: 'modes' },
  hardMode: { info: '困难模式1次', targetNum: 1, reward: [5, 100], place: 'hard' },
  buyShop: { info: '商店购物1次', targetNum: 1, reward: [5, 150], place: 'shop' },
  gachaRole: { info: '招募伙伴1次', targetNum: 1, reward: [10, 150], place: 'recruits' },
  gacha: { info: '开物资箱2次', targetNum: 2, reward: [5, 150], place: 'crates' },
  compose: { info: '合成1次', targetNum: 1, reward: [5, 100], place: 'gear' },
  studyCard: { info: '研究卡牌3次', targetNum: 3, reward: [5, 100], place: 'lab' },
};

/**
 * A series of carnival tasks with rising goals. The carnival lasts ten days, and only very active players reach the
 * last goal.
 */
interface CarnivalLine {
  info(n: number): string;
  place: LinkTarget;
  goals: [targetNum: number, cups: number][];
}
const carnivalLines: Record<keyof typeof enums.carnivalTaskType, CarnivalLine> = {
  costOil: {
    info: (n) => `消耗燃料${n}`,
    place: 'streets',
    goals: [
      [50, 20],
      [150, 30],
      [300, 40],
      [600, 60],
    ],
  },
  kill: {
    info: (n) => `击杀丧尸${n}只`,
    place: 'streets',
    goals: [
      [200, 20],
      [800, 30],
      [2000, 40],
      [5000, 60],
    ],
  },
  gachaRole: {
    info: (n) => `招募伙伴${n}次`,
    place: 'recruits',
    goals: [
      [3, 20],
      [10, 40],
      [25, 60],
    ],
  },
  gachaNormal: {
    info: (n) => `开普通物资箱${n}次`,
    place: 'crates',
    goals: [
      [5, 20],
      [15, 30],
      [40, 50],
    ],
  },
  gachaJunYong: {
    info: (n) => `开军用物资箱${n}次`,
    place: 'crates',
    goals: [
      [2, 20],
      [8, 40],
      [20, 60],
    ],
  },
  gachaZhiZhen: {
    info: (n) => `开超级或至臻箱${n}次`,
    place: 'crates',
    goals: [
      [2, 30],
      [6, 50],
      [20, 80],
    ],
  },
  buyShop: {
    info: (n) => `商店购物${n}次`,
    place: 'shop',
    goals: [
      [3, 20],
      [10, 30],
      [25, 40],
    ],
  },
};

const carnivalTasks: Record<number, CarnivalTaskRow> = Object.fromEntries(
  Object.entries(rowsById(enums.carnivalTaskType, carnivalLines))
    .flatMap(([type, { info, place, goals }]) =>
      goals.map(([targetNum, reward]) => ({ type: Number(type), targetNum, reward, info: info(targetNum), place })),
    )
    .map((row, i) => [i + 1, { id: i + 1, ...row }]),
);

const allCups = Object.values(carnivalTasks).reduce((sum, row) => sum + row.reward, 0);

const GEMS_PER_CUP = 5;
const goods: Record<number, CarnivalGoodsRow> = Object.fromEntries(
  (
    [
      [item('selectLegend'), 1],
      [item('selectZhiZhen'), 1],
      [item('selectEpic'), 1],
      [item('randomPurpleWeapon'), 2],
      [item('randomPurpleSlug'), 2],
      [item('talkPhone'), 5],
      [item('goldKey'), 5],
      [item('purpleKey'), 5],
      [item('randomBlueWeapon'), 5],
      [item('randomSlug_blue'), 5],
      [item('propGoldKey'), 3],
      [item('moneyBox3'), 10],
      [item('refineItem', 10), 5],
      [item('instituteCore', 5), 5],
      [item('breakItem', 100), 5],
      [item('gem', 50), 10],
    ] as [Reward, number][]
  ).map(([reward, exchangeNum], i, all) => [
    i + 1,
    {
      reward,
      costNum: Math.round(rewardValue(reward.join('_')) / GEMS_PER_CUP),
      exchangeNum,
      sort: all.length - i,
    },
  ]),
);

export const eventTaskTables: Table[] = [
  table(
    'gameCfg_blindBoxTaskInfo',
    Object.fromEntries(
      Object.entries(rowsById(enums.eventTaskType, eventTasks)).map(([type, row]) => [Number(type) + 1, row]),
    ),
    (row, check) => {
      check.assert(row.reward[1] <= 300, 'gives more points than a box needs');
      check.assert(row.targetNum > 0, 'has no goal');
    },
  ),
  table('gameCfg_carnivalTask', carnivalTasks),
  table('gameCfg_carnivalReward', goods, (row, check) => {
    check.reward(row.reward.join('_'), 'gameCfg_carnivalReward');
    check.assert(row.costNum <= allCups, `costs ${row.costNum} cups, but all tasks of a carnival only pay ${allCups}`);
  }),
];
