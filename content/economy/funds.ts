/**
 * Growth funds. Each has two tracks of twenty rewards, which are sold separately. The second track has better rewards.
 */
import type { Table } from '../table';
import { table } from '../table';
import type { Item, Reward } from './items';
import { item } from './items';

/** [kind, id, count, milestone] */
export type FundReward = [...Reward, milestone: number];

export interface FundRow {
  normalReward: FundReward;
  normalReward2: FundReward;
  normalReward3: FundReward;
  /** The milestone is the number of times that the player has spent fuel. */
  normalReward4: FundReward;
  highReward: Reward;
  highReward2: Reward;
  highReward3: Reward;
  highReward4: Reward;
}

const PARTS = 20;

/**
 * The day that unlocks reward `i` of the first three funds. The second fund is sold from day 101, the third from day
 * 201.
 */
const DAYS = [(i: number) => 5 * i, (i: number) => 100 + 5 * i, (i: number) => 200 + 12 * i] as const;
/** For the fourth fund: the number of times that the player must spend fuel to unlock reward `i`. */
const timesOilSpent = (i: number): number => 50 * i;

/** Every fourth reward except the last contains phones or keys. All others contain gems. */
const NORMAL: [Item, number][] = [
  ['gem', 500],
  ['gem', 500],
  ['gem', 500],
  ['talkPhone', 3],
];
const HIGH: [Item, number][] = [
  ['gem', 1500],
  ['gem', 1500],
  ['gem', 1500],
  ['goldKey', 8],
];

const part = (line: [Item, number][], i: number): Reward => {
  const [name, n] = i === PARTS ? (['gem', line[0][1] * 3] as const) : line[(i - 1) % line.length];
  return item(name, n);
};

const rows: Record<number, FundRow> = Object.fromEntries(
  Array.from({ length: PARTS }, (_, k): [number, FundRow] => {
    const i = k + 1;
    const normal = (milestone: number): FundReward => [...part(NORMAL, i), milestone];
    return [
      i,
      {
        normalReward: normal(DAYS[0](i)),
        normalReward2: normal(DAYS[1](i)),
        normalReward3: normal(DAYS[2](i)),
        normalReward4: normal(timesOilSpent(i)),
        highReward: part(HIGH, i),
        highReward2: part(HIGH, i),
        highReward3: part(HIGH, i),
        highReward4: part(HIGH, i),
      },
    ];
  }),
);

const FUNDS = ['', '2', '3', '4'] as const;

export const fundTable: Table = table('gameCfg_growthRewardInfo', rows, (row, check, id) => {
  check.assert(id >= 1 && id <= PARTS, 'the id must be from 1 to 20');
  for (const fund of FUNDS) {
    const normal = row[`normalReward${fund}`];
    check.reward(normal.slice(0, 3).join('_'), 'gameCfg_growthRewardInfo');
    check.reward(row[`highReward${fund}`].join('_'), 'gameCfg_growthRewardInfo');
    const before = rows[id - 1]?.[`normalReward${fund}`];
    check.assert(!before || normal[3] > before[3], `milestone ${normal[3]} isn't higher than the previous one`);
    if (fund !== '4') check.row('gameCfg_mapLoad', normal[3]);
  }
});
