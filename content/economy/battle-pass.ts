/**
 * The battle pass. It has thirty levels, which players reach by spending fuel, and three tracks: free, special and
 * super.
 */
import type { Table } from '../table';
import { table } from '../table';

export interface BattlePassRow {
  id: number;
  /** Start of the first period, in the player's time zone. Each period of the pass lasts four days. */
  TongxTime: string;
  /** Points that each level requires. */
  integral: number[];
  /**
   * Rewards in the format "kind_id_count_video". `video` is 1 if the player must watch a video first. The pass has its
   * own kinds: 1 item, 2 weapon, 3 armour, 4 belt, 5 helmet, 6 ornament.
   */
  reward_1_1: string[];
  reward_1_2: string[];
  reward_1_3: string[];
}

const LEVELS = 30;
const EPOCH = '2023/1/1 00:00:00';

const POINTS = [5, ...Array<number>(6).fill(10), ...Array<number>(20).fill(15), 20, 20, 20];

const rewardList = (text: string): string[] => text.split(' ').map((reward) => `${reward}_0`);

const FREE = rewardList(
  '1_12_10 2_2_1 1_5_50 1_13_1 1_6_1 1_12_5 1_13_1 1_5_50 1_3_20 1_7_1 ' +
    '1_13_1 1_10_2 1_5_50 1_12_5 1_6_1 1_13_1 1_2_100 1_5_50 1_12_5 1_7_1 ' +
    '1_13_1 1_3_20 1_5_50 1_3_30 1_6_1 1_13_1 1_2_100 1_5_50 1_3_30 2_14_1',
);
const SPECIAL = rewardList(
  '1_5_888 1_2_1000 1_5_300 1_14_1 1_8_2 1_12_15 1_14_1 1_5_300 1_3_100 1_7_2 ' +
    '1_14_1 1_10_5 1_5_300 1_12_15 1_8_2 1_14_1 1_2_1000 1_5_300 1_12_15 1_7_2 ' +
    '1_14_1 1_3_100 1_5_300 1_3_300 1_8_2 1_14_1 1_2_1000 1_5_300 1_3_300 2_15_1',
);
const SUPER = rewardList(
  '1_5_2888 1_2_2000 1_5_1188 1_15_1 1_9_2 1_12_30 1_15_1 1_5_1188 1_3_500 1_7_3 ' +
    '1_15_1 1_10_10 1_5_1188 1_12_30 1_9_2 1_15_1 1_2_2000 1_5_1188 1_12_30 1_7_3 ' +
    '1_15_1 1_3_500 1_5_1188 1_3_600 1_9_2 1_15_1 1_2_2000 1_5_1188 1_3_600 2_16_1',
);

/** Replaces the rewards of some levels with blades, for the second pass. `at` maps levels to weapon ids. */
const withBlades = (rewards: string[], at: Record<number, number>): string[] =>
  rewards.map((reward, i) => (at[i + 1] ? `2_${at[i + 1]}_1_0` : reward));

const rows: Record<number, BattlePassRow> = {
  1: { id: 1, TongxTime: EPOCH, integral: POINTS, reward_1_1: FREE, reward_1_2: SPECIAL, reward_1_3: SUPER },
  2: {
    id: 2,
    TongxTime: EPOCH,
    integral: POINTS,
    reward_1_1: withBlades(FREE, { 2: 8, 30: 8 }),
    reward_1_2: withBlades(SPECIAL, { 30: 9 }),
    reward_1_3: withBlades(SUPER, { 30: 10 }),
  },
};

const GEAR_TABLES = ['', 'item', 'weapon', 'armor', 'belt', 'helmet', 'ornament'];

export const battlePassTable: Table<BattlePassRow> = table('tongxingInfo', rows, (row, check, id) => {
  check.assert(row.id === id, 'the id must equal the key');
  check.length(row.integral, LEVELS, 'points');
  for (const rewards of [row.reward_1_1, row.reward_1_2, row.reward_1_3]) {
    check.length(rewards, LEVELS, 'rewards');
    for (const reward of rewards) {
      const [kind, thing, count] = reward.split('_').map(Number);
      check.row(`gameCfg_${GEAR_TABLES[kind]}Info`, thing);
      check.assert(count > 0, 'has a reward with a count of 0');
    }
  }
});
