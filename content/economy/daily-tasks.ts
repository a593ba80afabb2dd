/** What a day and a week ask for, and the chests that their points open. */
import type { Table } from '../table';
import { table } from '../table';
import type { Item } from './items';
import { stock } from './items';

export interface TaskRow {
  id: number;
  info: string;
  targetNum: number;
  /** Points towards the five chests at 20, 40 … 100. */
  reward: number;
}

type Line = [info: string, targetNum: number, reward: number];
const rows = (lines: Line[]): Record<number, TaskRow> =>
  Object.fromEntries(lines.map(([info, targetNum, reward], i) => [i + 1, { id: i + 1, info, targetNum, reward }]));

/** All chests open for whoever plays as usual: fuel, goods and payments only make up for something else. */
const DAY = rows([
  ['到营地点个名', 1, 10],
  ['外出探索3次', 3, 20],
  ['通关1天', 1, 20],
  ['补充燃料1次', 1, 10],
  ['升级装备3次', 3, 15],
  ['升级人物1次', 1, 15],
  ['招募或开箱2次', 2, 20],
  ['商店购物1次', 1, 15],
  ['充值任意金额', 1, 10],
]);

const WEEK = rows([
  ['外出探索25次', 25, 20],
  ['击杀丧尸1000只', 1000, 20],
  ['人物升阶1次', 1, 15],
  ['合成10次', 10, 20],
  ['招募或开箱15次', 15, 20],
  ['商店购物8次', 8, 20],
  ['困难模式10次', 10, 10],
]);

type Chests = Partial<Record<Item, number>>[];

/** Purses grow with the game day, so these chests never turn stale. */
const DAY_CHESTS: Chests = [
  { purseS: 1, food: 100 },
  { gem: 20, material: 100 },
  { blueKey: 1, oil: 5 },
  { purseM: 1, bullet: 100 },
  { gem: 50, serum: 10 },
];

const WEEK_CHESTS: Chests = [
  { gem: 50, purseM: 1 },
  { purpleKey: 1, material: 500 },
  { gem: 100, labCore: 3 },
  { phone: 1, serum: 30 },
  { goldKey: 1, phone: 1, purseL: 1, crystalTicket: 10 },
];

export const chestsOfDay = DAY_CHESTS.map(stock);
export const chestsOfWeek = WEEK_CHESTS.map(stock);

const sum = (tasks: Record<number, TaskRow>, ids: readonly number[]): number =>
  ids.reduce((points, id) => points + tasks[id].reward, 0);

export const dailyTaskTables: Table[] = [
  table('gameCfg_dayTaskInfo', DAY, (row, at, id) => {
    at.that(row.id === id && row.targetNum > 0, 'counts nothing');
    at.that(id <= 9, 'nothing counts a tenth daily task');
    if (id === 1) at.that(sum(DAY, [1, 2, 3, 5, 6, 7]) >= 100, 'the last chest needs a purchase');
  }),
  table('gameCfg_weekTaskInfo', WEEK, (row, at, id) => {
    at.that(row.id === id && row.targetNum > 0, 'counts nothing');
    at.that(id <= 7, 'nothing counts an eighth weekly task');
    if (id === 1) at.that(sum(WEEK, [1, 2, 3, 4, 5, 6]) >= 100, 'the last chest waits for hard mode');
  }),
];
