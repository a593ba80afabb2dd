/** Daily and weekly tasks, and the chests that their points open. */
import { enums, rowsById, type LinkTarget } from '../../src/configs';
import type { Table } from '../table';
import { table } from '../table';
import type { Item } from './items';
import { idsWithCounts } from './items';

export interface RecurringTaskRow {
  id: number;
  info: string;
  targetNum: number;
  /** Points for completing the task. The five chests open at 20, 40, 60, 80 and 100 points. */
  reward: number;
  /** The screen opened by the task's button. */
  place?: LinkTarget;
}

const { dayTaskType, weekTaskType } = enums;

type TaskLine = readonly [info: string, targetNum: number, reward: number, place: LinkTarget | null];
const rows = <Name extends string>(
  numbers: Readonly<Record<Name, number>>,
  lines: Readonly<Record<Name, TaskLine>>,
): Record<number, RecurringTaskRow> =>
  rowsById(numbers, lines, ([info, targetNum, reward, place], id) => ({
    id,
    info,
    targetNum,
    reward,
    ...(place && { place }),
  }));

/** Players can open all chests without the tasks that require a purchase. */
const DAY = rows(dayTaskType, {
  signIn: ['到营地点个名', 1, 10, null],
  goOut: ['外出探索3次', 3, 20, 'streets'],
  pass: ['通关1天', 1, 20, 'streets'],
  getOil: ['补充燃料1次', 1, 10, 'oil'],
  upWeapon: ['升级装备3次', 3, 15, 'gear'],
  upRole: ['升级人物1次', 1, 15, 'heroes'],
  gacha: ['招募或开箱2次', 2, 20, 'crates'],
  buyShop: ['商店购物1次', 1, 15, 'shop'],
  topUp: ['充值任意金额', 1, 10, 'shop'],
});

const WEEK = rows(weekTaskType, {
  pass: ['外出探索25次', 25, 20, 'streets'],
  kill: ['击杀丧尸1000只', 1000, 20, 'streets'],
  upRoleQuality: ['人物升阶1次', 1, 15, 'heroes'],
  mergeEquip: ['合成10次', 10, 20, 'gear'],
  gacha: ['招募或开箱15次', 15, 20, 'crates'],
  buyShop: ['商店购物8次', 8, 20, 'shop'],
  hardMode: ['困难模式10次', 10, 10, 'hard'],
});

type Chests = Partial<Record<Item, number>>[];

/** Gold packs contain more on later game days, which keeps these chests worth opening. */
const DAY_CHESTS: Chests = [
  { moneyBox1: 1, food: 100 },
  { gem: 20, material: 100 },
  { blueKey: 1, oil: 5 },
  { moneyBox2: 1, bullet: 100 },
  { gem: 50, food: 100 },
];

const WEEK_CHESTS: Chests = [
  { gem: 50, moneyBox2: 1 },
  { purpleKey: 1, material: 500 },
  { gem: 100, instituteCore: 3 },
  { talkPhone: 1, institutePower: 30 },
  { goldKey: 1, talkPhone: 1, moneyBox3: 2 },
];

export const chestsOfDay = DAY_CHESTS.map(idsWithCounts);
export const chestsOfWeek = WEEK_CHESTS.map(idsWithCounts);

/** The total points of all tasks except `ids`. */
const pointsWithout = (tasks: Record<number, RecurringTaskRow>, ...ids: number[]): number =>
  Object.values(tasks).reduce((points, { id, reward }) => points + (ids.includes(id) ? 0 : reward), 0);

export const dailyTaskTables: Table[] = [
  table('gameCfg_dayTaskInfo', DAY, (row, check, id) => {
    check.assert(row.targetNum > 0, 'targetNum must be above 0');
    const { getOil, buyShop, topUp } = dayTaskType;
    if (id === 1)
      check.assert(
        pointsWithout(DAY, getOil, buyShop, topUp) >= 100,
        'the last chest cannot be opened without a purchase',
      );
  }),
  table('gameCfg_weekTaskInfo', WEEK, (row, check, id) => {
    check.assert(row.targetNum > 0, 'targetNum must be above 0');
    if (id === 1)
      check.assert(
        pointsWithout(WEEK, weekTaskType.hardMode) >= 100,
        'the last chest cannot be opened before hard mode is unlocked',
      );
  }),
];
