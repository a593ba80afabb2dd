/** Tasks that fill the passing events, and the trophies of the carnival. */
import type { Table } from '../table';
import { table } from '../table';
import type { Reward } from './items';
import { item } from './items';
import { worthOf } from './worth';

export interface EventTaskRow {
  info: string;
  targetNum: number;
  /** [gems, event points]; 300 points make one draw. */
  reward: [gems: number, points: number];
}

export interface CarnivalTaskRow {
  id: number;
  type: number;
  targetNum: number;
  /** Cups. */
  reward: number;
  info: string;
}

export interface CarnivalOfferRow {
  reward: Reward;
  costNum: number;
  exchangeNum: number;
  /** Higher stands first. */
  sort: number;
}

/** One list for every event that runs; all ten together are four draws a day. */
const daily: EventTaskRow[] = [
  { info: '回营地看看', targetNum: 1, reward: [5, 150] },
  { info: '抽取道具1次', targetNum: 1, reward: [5, 100] },
  { info: '每日挑战1次', targetNum: 1, reward: [5, 150] },
  { info: '无尽防守1次', targetNum: 1, reward: [5, 100] },
  { info: '困难模式1次', targetNum: 1, reward: [5, 100] },
  { info: '商店购物1次', targetNum: 1, reward: [5, 150] },
  { info: '招募伙伴1次', targetNum: 1, reward: [10, 150] },
  { info: '开物资箱2次', targetNum: 2, reward: [5, 150] },
  { info: '合成1次', targetNum: 1, reward: [5, 100] },
  { info: '研究卡牌3次', targetNum: 3, reward: [5, 100] },
];

const COUNT = { oil: 1, kill: 2, recruit: 3, common: 4, military: 5, great: 6, shop: 7 } as const;

/** Ten days for all of them; the last goal of a line is for the eager. */
const lines: [type: keyof typeof COUNT, info: (n: number) => string, goals: [targetNum: number, cups: number][]][] = [
  [
    'oil',
    (n) => `消耗燃料${n}`,
    [
      [50, 20],
      [150, 30],
      [300, 40],
      [600, 60],
    ],
  ],
  [
    'kill',
    (n) => `击杀丧尸${n}只`,
    [
      [200, 20],
      [800, 30],
      [2000, 40],
      [5000, 60],
    ],
  ],
  [
    'recruit',
    (n) => `招募伙伴${n}次`,
    [
      [3, 20],
      [10, 40],
      [25, 60],
    ],
  ],
  [
    'common',
    (n) => `开普通物资箱${n}次`,
    [
      [5, 20],
      [15, 30],
      [40, 50],
    ],
  ],
  [
    'military',
    (n) => `开军用物资箱${n}次`,
    [
      [2, 20],
      [8, 40],
      [20, 60],
    ],
  ],
  [
    'great',
    (n) => `开超级或至臻箱${n}次`,
    [
      [2, 30],
      [6, 50],
      [20, 80],
    ],
  ],
  [
    'shop',
    (n) => `商店购物${n}次`,
    [
      [3, 20],
      [10, 30],
      [25, 40],
    ],
  ],
];

const carnivalTasks: Record<number, CarnivalTaskRow> = Object.fromEntries(
  lines
    .flatMap(([type, info, goals]) =>
      goals.map(([targetNum, reward]) => ({ type: COUNT[type], targetNum, reward, info: info(targetNum) })),
    )
    .map((row, i) => [i + 1, { id: i + 1, ...row }]),
);

const allCups = Object.values(carnivalTasks).reduce((sum, row) => sum + row.reward, 0);

const GEMS_PER_CUP = 5;
const offers: Record<number, CarnivalOfferRow> = Object.fromEntries(
  (
    [
      [item('pickLegend'), 1],
      [item('pickTopPurple'), 1],
      [item('pickEpic'), 1],
      [item('gearPurple'), 2],
      [item('chipPurple'), 2],
      [item('phone'), 5],
      [item('goldKey'), 5],
      [item('purpleKey'), 5],
      [item('gearBlue'), 5],
      [item('chipBlue'), 5],
      [item('propGoldKey'), 3],
      [item('purseL'), 10],
      [item('refineItem', 10), 5],
      [item('labCore', 5), 5],
      [item('breakItem', 100), 5],
      [item('gem', 50), 10],
    ] as [Reward, number][]
  ).map(([reward, exchangeNum], i, all) => [
    i + 1,
    {
      reward,
      costNum: Math.round(worthOf(reward.join('_')) / GEMS_PER_CUP),
      exchangeNum,
      sort: all.length - i,
    },
  ]),
);

export const eventTaskTables: Table[] = [
  table('gameCfg_blindBoxTaskInfo', Object.fromEntries(daily.map((row, i) => [i + 1, row])), (row, at, id) => {
    at.that(id <= 10, 'nothing counts an eleventh task');
    at.that(row.reward[1] <= 300, 'one claim fills at most one box');
    at.that(row.targetNum > 0, 'counts nothing');
  }),
  table('gameCfg_carnivalTask', carnivalTasks, (row, at, id) => {
    at.that(row.id === id && row.type >= 1 && row.type <= 7, 'nothing counts this');
  }),
  table('gameCfg_carnivalReward', offers, (row, at) => {
    at.reward(row.reward.join('_'), 'gameCfg_carnivalReward');
    at.that(row.costNum <= allCups, `costs ${row.costNum} cups, and all tasks of a period pay ${allCups}`);
  }),
];
