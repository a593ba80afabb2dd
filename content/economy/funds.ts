/** Growth funds: twenty rewards as the days go by, and as many better ones. Both tracks are sold, each by itself. */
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
  /** Milestone: how often oil was spent. */
  normalReward4: FundReward;
  highReward: Reward;
  highReward2: Reward;
  highReward3: Reward;
  highReward4: Reward;
}

const PARTS = 20;

/** Days of the three funds: the second is sold from day 101, the third from day 201. */
const DAYS = [(i: number) => 5 * i, (i: number) => 100 + 5 * i, (i: number) => 200 + 12 * i] as const;
/** How often oil was spent, for the fourth fund. */
const timesOilSpent = (i: number): number => 50 * i;

/** Every fourth part is something to open, the rest and the last gems. */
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
  check.assert(id >= 1 && id <= PARTS, 'a fund has twenty parts');
  for (const fund of FUNDS) {
    const normal = row[`normalReward${fund}`];
    check.reward(normal.slice(0, 3).join('_'), 'gameCfg_growthRewardInfo');
    check.reward(row[`highReward${fund}`].join('_'), 'gameCfg_growthRewardInfo');
    const before = rows[id - 1]?.[`normalReward${fund}`];
    check.assert(!before || normal[3] > before[3], `milestone ${normal[3]} doesn't rise`);
    if (fund !== '4') check.row('gameCfg_mapLoad', normal[3]);
  }
});
