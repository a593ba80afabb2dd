/**
 * The score ladder, where players kill zombies for points, and the arena, where they fight other players' teams. Both
 * have the same tier names.
 */
import type { Check, Table } from '../table';
import { table } from '../table';
import type { Item } from './items';
import { KIND, roundAmount, idsWithCounts, rewardTexts } from './items';
import { LADDER_FIGHTS, TITLE } from './goods-and-prizes';

/** [threshold, "kind_id_count", …] */
export type RewardStep = [threshold: number, ...rewards: string[]];
/** ["low_high", "kind_id_count", …] */
export type RankRow = string[];

export interface ScoreLadderTier {
  name: string;
  targetBoss: number;
  targetMap: number;
  ratioNum: number;
  /** Rewards by the score of a run. */
  killReward: RewardStep[];
  /** Rewards by rank at the end of each round. A season has seven rounds. */
  seasonReward: RankRow[];
  /** Three boxes for taking part: [required number of runs in the season, "id_count", …] */
  box1: string[];
  box2: string[];
  box3: string[];
}

export interface FightTier {
  name: string;
  /** Rewards by rank at the end of each round. */
  seasonReward: RankRow[];
}

const NAMES = ['拾荒者', '提灯人', '巡街客', '破门手', '开路人', '老街坊', '不夜城'];

const RANGES = ['1_1', '2_3', '4_10', '11_20', '21_35', '36_50'];
/** Reward for each range of ranks, as a fraction of the first rank's reward. */
const REWARD_PART_BY_RANK = [1, 0.75, 0.55, 0.4, 0.3, 0.2];
/** The same for the arena. Middle ranks get more, because most players spend most of the season in them. */
const ARENA_PART_BY_RANK = [1, 0.85, 0.72, 0.6, 0.48, 0.3];

/**
 * Returns the rewards for each range of ranks. The first range gets the whole bundle, and the others get a fraction of
 * it. `titles` lists the ids of additional titles for each range, and can be shorter than `ranges`.
 */
export function rankRewards(
  bundle: Partial<Record<Item, number>>,
  titles: number[][] = [],
  ranges = RANGES,
  parts = REWARD_PART_BY_RANK,
): RankRow[] {
  return ranges.map((range, i) => {
    const part = parts[Math.min(i, parts.length - 1)];
    const scaled = Object.fromEntries(Object.entries(bundle).map(([name, n]) => [name, roundAmount(n * part)]));
    return [range, ...rewardTexts(scaled), ...(titles[i] ?? []).map((id) => `${KIND.title}_${id}_1`)];
  });
}

/**
 * The score multiplier of each tier. `SCORES` lists the rewarded scores before multiplication. Players who clear the
 * map quickly reach all of them.
 */
const RATIO = [1, 1.2, 1.5, 2, 2.5, 3, 4];
const SCORES = [6, 12, 18, 25, 45, 80, 120];

export const scoreLadderTiers = Object.fromEntries(
  NAMES.map((name, i): [number, ScoreLadderTier] => {
    const tier = i + 1;
    return [
      tier,
      {
        name,
        targetBoss: LADDER_FIGHTS[i].boss,
        targetMap: LADDER_FIGHTS[i].map,
        ratioNum: RATIO[i],
        killReward: SCORES.map((score, step) => [
          Math.round(score * RATIO[i]),
          ...rewardTexts({
            gem: 5 + 5 * step + 2 * i,
            material: roundAmount(60 * (step + 1) * tier),
            moneyBox1: 1 + Math.floor(step / 3),
          }),
        ]),
        seasonReward: rankRewards({ gem: 200 + 60 * i, talkPhone: 2 + i, goldKey: 2 + i }, [[TITLE.scoreLadder]]),
        box1: ['3', ...idsWithCounts({ gem: 50, blueKey: 2 })],
        box2: ['8', ...idsWithCounts({ gem: 80, purpleKey: 2 })],
        box3: ['15', ...idsWithCounts({ gem: 150, goldKey: 2 })],
      },
    ];
  }),
);

const fightTiers = Object.fromEntries(
  NAMES.map((name, i): [number, FightTier] => [
    i + 1,
    {
      name,
      seasonReward: rankRewards(
        { pvpPoint: 240 + 60 * i, gem: 180 + 60 * i, ...(i < 3 ? { purpleKey: 4 + i } : { goldKey: i + 1 }) },
        [[TITLE.arena]],
        RANGES,
        ARENA_PART_BY_RANK,
      ),
    },
  ]),
);

const checkRanks = (rows: RankRow[], check: Check, rewardTable: string): void => {
  let last = 0;
  for (const [range, ...rewards] of rows) {
    const [low, high] = range.split('_').map(Number) as [number, number];
    check.assert(low === last + 1 && high >= low, `ranks ${range} don't follow rank ${last}`);
    last = high;
    for (const reward of rewards) check.reward(reward, rewardTable);
  }
};

export const ladderTables: Table[] = [
  table<ScoreLadderTier>('gameCfg_gameRankMapInfo', scoreLadderTiers, (row, check, id) => {
    check.assert(id >= 1 && id <= 7, 'the tier must be from 1 to 7');
    check.picture('async', `rankPart/img_rankPart_${id}`);
    check.row('gameCfg_monsterInfo', row.targetBoss);
    check.row('gameCfg_gameModeMapInfo', row.targetMap);
    row.killReward.forEach(([score, ...rewards], i) => {
      check.assert(i === 0 || score > row.killReward[i - 1][0], `score ${score} isn't higher than the previous one`);
      for (const reward of rewards) check.reward(reward);
    });
    checkRanks(row.seasonReward, check, 'gameCfg_gameRankMapInfo');
    const counts = [row.box1, row.box2, row.box3].map(([count]) => Number(count));
    check.assert(
      counts[0] < counts[1] && counts[1] < counts[2],
      'each box must require more runs than the previous one',
    );
  }),
  table<FightTier>('gameCfg_gamePvPMapInfo', fightTiers, (row, check, id) => {
    check.assert(row.name === scoreLadderTiers[id]?.name, 'the tier must have the same name in both ladders');
    checkRanks(row.seasonReward, check, 'gameCfg_gamePvPMapInfo');
  }),
];
