/** The wheel event. A wheel has sixteen slots and is replaced after ten spins. */
import type { Table } from '../table';
import { table } from '../table';
import type { DrawRange } from './draws';
import { checkPool, checkDrawRanges, FOR_EVER, pool } from './draws';

export interface WheelRow {
  /** Common rewards. They fill the slots that the great rewards leave free, without duplicates. */
  commonReward: string[];
  /** Great rewards. Every wheel contains all of them. */
  supperReward: string[];
  /**
   * [chance in percent that a spin wins a great reward, n]. Players can win at most n + 1 great rewards from the same
   * wheel.
   */
  supperCfg: [number, number];
  /** Range of spins in which the row applies. */
  drawTime: DrawRange;
}

const COMMON_REWARDS = pool(
  [100, 'gem', 20],
  [60, 'gem', 50],
  [80, 'material', 300],
  [80, 'bullet', 300],
  [80, 'food', 600],
  [80, 'bandage', 6],
  [70, 'oil', 15],
  [70, 'moneyBox1'],
  [50, 'moneyBox2'],
  [60, 'blueKey'],
  [60, 'institutePower', 20],
  [60, 'rSuiPianBox', 2],
  [50, 'randomGreenWeapon'],
);
const LATER_REWARDS = pool(
  [60, 'instituteDNA', 60],
  [50, 'propPurpleKey'],
  [50, 'refineItem', 5],
  [60, 'breakItem', 50],
);

const rows: Record<number, WheelRow> = {
  1: {
    commonReward: COMMON_REWARDS,
    supperReward: pool(
      [50, 'talkPhone', 2],
      [50, 'goldKey', 2],
      [30, 'gem', 300],
      [30, 'randomBlueWeapon', 2],
      [10, 'randomPurpleWeapon'],
    ),
    supperCfg: [6, 1],
    drawTime: [0, 59],
  },
  2: {
    commonReward: [...COMMON_REWARDS, ...LATER_REWARDS],
    supperReward: pool(
      [50, 'talkPhone', 2],
      [50, 'goldKey', 2],
      [30, 'gem', 500],
      [30, 'instituteCore', 15],
      [20, 'randomPurpleWeapon'],
    ),
    supperCfg: [7, 1],
    drawTime: [60, 199],
  },
  3: {
    commonReward: [...COMMON_REWARDS, ...LATER_REWARDS, ...pool([40, 'randomSlug_blue'], [30, 'randomBlueWeapon'])],
    supperReward: pool(
      [50, 'talkPhone', 3],
      [50, 'goldKey', 3],
      [30, 'gem', 800],
      [30, 'randomPurpleWeapon'],
      [15, 'randomZhiZhenPurpleWeapon'],
    ),
    supperCfg: [8, 1],
    drawTime: [200, FOR_EVER],
  },
};

const WHEEL_SLOTS = 16;
const MAX_GREAT_REWARDS = 6;

export const wheelTable: Table = table('gameCfg_turnTable', rows, (row, check, id) => {
  checkPool(row.commonReward, check, 'gameCfg_turnTable');
  checkPool(row.supperReward, check, 'gameCfg_turnTable');
  checkDrawRanges(rows, check, id, 0);
  const great = row.supperReward.length;
  check.assert(
    row.supperCfg[1] < great && great <= MAX_GREAT_REWARDS,
    `has ${great} great rewards instead of ${row.supperCfg[1] + 1} to ${MAX_GREAT_REWARDS}`,
  );
  const plain = row.commonReward.filter((entry) => !entry.startsWith('10_'));
  check.assert(
    plain.length >= WHEEL_SLOTS - great,
    'has too few common rewards to fill a wheel for new players, who get no chips',
  );
  check.assert(
    [...row.commonReward, ...row.supperReward].every((entry) => !entry.endsWith('_0')),
    'has a reward with a weight of 0',
  );
  check.assert(new Set(row.commonReward).size === row.commonReward.length, 'has the same reward twice');
});
