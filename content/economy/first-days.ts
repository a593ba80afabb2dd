/** The event for a player's first six days, and the seven-day check-in, which restarts after the seventh day. */
import { enums, rowsById } from '../../src/configs';
import type { Table } from '../table';
import { table } from '../table';
import type { Item, Reward } from './items';
import { item, idsWithCounts } from './items';
import { SIX_DAY_PRIZE } from './goods-and-prizes';

export interface FirstDaysRow {
  /** The goal of each task. Progress counts from the first start of the game. */
  target: number[];
  /** Event points for each task. */
  reward: number[];
  boxReward: Reward;
}

/**
 * The points of a task, and its goal on each day of the event. Goals rise because progress accumulates. The last chest
 * requires about four fifths of all points, so the player can skip a task every day.
 */
type Goals = readonly [points: number, goals: readonly [number, number, number, number, number, number]];
const TASKS: Record<keyof typeof enums.sixDayTaskType, Goals> = {
  signIn: [10, [1, 2, 3, 4, 5, 6]],
  pass: [15, [2, 5, 8, 11, 14, 18]],
  kill: [15, [60, 180, 350, 550, 800, 1100]],
  buyShop: [15, [1, 2, 4, 6, 8, 10]],
  openBox: [15, [2, 5, 8, 12, 16, 22]],
  costGold: [15, [800, 3000, 7000, 13000, 22000, 35000]],
  costD: [20, [60, 200, 450, 800, 1200, 1800]],
  gachaRole: [20, [1, 2, 3, 5, 7, 10]],
  costOil: [15, [15, 50, 100, 150, 200, 260]],
  upWeapon: [15, [3, 8, 15, 25, 35, 50]],
  upRole: [15, [2, 5, 9, 13, 17, 22]],
};
/** All tasks, ordered by their ids. */
const tasks = Object.values(rowsById(enums.sixDayTaskType, TASKS));

const CHESTS: Reward[] = [
  item('talkPhone', 1),
  item('purpleKey', 2),
  item('gem', 300),
  item('talkPhone', 3),
  item('goldKey', 3),
  SIX_DAY_PRIZE,
];

const days: Record<number, FirstDaysRow> = Object.fromEntries(
  CHESTS.map((boxReward, day) => [
    day + 1,
    { target: tasks.map(([, goals]) => goals[day]), reward: tasks.map(([points]) => points), boxReward },
  ]),
);

type Week = Partial<Record<Item, number>>[];
const signIn = (week: Week): (string | string[])[] =>
  week.map((day, i) => (i === 6 ? idsWithCounts(day) : idsWithCounts(day)[0]));

export const firstWeekSignInRewards = signIn([
  { talkPhone: 1 },
  { gem: 100 },
  { purpleKey: 2 },
  { talkPhone: 2 },
  { moneyBox3: 2 },
  { goldKey: 2 },
  { gem: 300, talkPhone: 2, goldKey: 1, moneyBox3: 2 },
]);

export const laterSignInRewards = signIn([
  { moneyBox2: 1 },
  { gem: 50 },
  { blueKey: 2 },
  { oil: 15 },
  { purpleKey: 1 },
  { moneyBox3: 1 },
  { gem: 100, talkPhone: 1, goldKey: 1, moneyBox3: 1 },
]);

export const firstDaysTable: Table = table('gameCfg_sixDayActivityInfo', days, (row, check, id) => {
  check.reward(row.boxReward.join('_'), 'gameCfg_sixDayActivityInfo');
  check.assert(row.target[0] <= id, 'requires more logins than days have passed');
  const before = days[id - 1];
  if (before)
    check.assert(
      row.target.every((goal, i) => goal > before.target[i]),
      'a goal is not higher than on the previous day',
    );
  if (id === 6) {
    check.assert(row.boxReward[0] <= 2, 'the main prize must be a weapon');
    const all = Object.values(days).reduce((sum, day) => sum + day.reward.reduce((a, b) => a + b), 0);
    check.assert(all >= 800, 'the tasks have too few points to open the last chest');
  }
});
