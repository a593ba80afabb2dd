/** A table of single values: shown odds, check-in, chests, gold packs, exchange tickets, trials, ladders. */
import { ZOMBIE_LEVEL_GROWTH } from '../curve';
import { tableOf } from '../gear/gear-refs';
import { crateOdds } from '../gear/crates';
import type { Check, Table } from '../table';
import { table } from '../table';
import { PACK_GOLD, goldPackCounts } from './budget';
import { freeDailyDeal, threeDayGift } from './daily-gifts';
import { chestsOfDay, chestsOfWeek } from './daily-tasks';
import { firstWeekSignInRewards, laterSignInRewards } from './first-days';
import { KIND, rewardText, rewardTexts } from './items';
import type { RankRow, RewardStep } from './ladders';
import { rankRewards } from './ladders';
import { heroOdds } from './odds';
import { ALL_PETS, masterpieces, EVENT_SKINS, TITLE } from './goods-and-prizes';
import { duelRewards, trialBossGifts, trialRewards } from './trials';

export interface OtherRow<Data = unknown> {
  data: Data;
}

/** What an exchange ticket can be traded for. */
const TICKET = [
  ...ALL_PETS.map((id) => `${KIND.pet}_${id}_1`),
  `${KIND.skin}_${EVENT_SKINS.openBox}_1`,
  rewardText('seletJinSEZhizhen'),
  rewardText('gem', 3000),
  rewardText('talkPhone', 12),
  rewardText('goldKey', 12),
];

export interface OtherRows {
  1: OtherRow<number[]>;
  2: OtherRow<number[]>;
  3: OtherRow<number[]>;
  4: OtherRow<number[]>;
  5: OtherRow<(string | string[])[]>;
  7: OtherRow<string[][]>;
  8: OtherRow<string[][]>;
  10: OtherRow<string[]>;
  11: OtherRow<number>;
  13: OtherRow<string[]>;
  14: OtherRow<[number, number, number]>;
  16: OtherRow<(string | string[])[]>;
  17: OtherRow<number[]>;
  18: OtherRow<string[]>;
  19: OtherRow<string[]>;
  20: OtherRow<string[]>;
  21: OtherRow<string[]>;
  22: OtherRow<string[][][]>;
  23: OtherRow<string[]>;
  24: OtherRow<string[]>;
  25: OtherRow<string[]>;
  26: OtherRow<string[]>;
  27: OtherRow<RewardStep[]>;
  28: OtherRow<RankRow[]>;
  29: OtherRow<[lost: string[], won: string[]]>;
  30: OtherRow<string[]>;
  31: OtherRow<RewardStep[]>;
  32: OtherRow<RankRow[]>;
  33: OtherRow<string[][]>;
  34: OtherRow<[lost: string[], won: string[]]>;
  35: OtherRow<RankRow[]>;
  36: OtherRow<number[]>;
}

/** Ranks that share a reward, "first_last", where the best hundred get one. */
const RANK_BRACKETS = ['1_1', '2_3', '4_10', '11_30', '31_60', '61_100'];

export const otherRows: OtherRows = {
  1: { data: crateOdds(1) },
  2: { data: crateOdds(2) },
  3: { data: crateOdds(3) },
  4: { data: heroOdds() },
  5: { data: firstWeekSignInRewards },
  7: { data: chestsOfDay },
  8: { data: chestsOfWeek },
  /** Gold for gems: "gems_goldPack". */
  10: { data: ['15_13', '30_14', '70_15'] },
  /** Gems of the shop's free place. */
  11: { data: 20 },
  13: { data: ZOMBIE_LEVEL_GROWTH },
  /** Thousands of gold in a pack, for each ten days. */
  14: { data: [...PACK_GOLD] },
  16: { data: laterSignInRewards },
  17: { data: crateOdds(4) },
  /** The finest gear (至臻) as the catalogue lists it: purple, gold, red and above. */
  18: { data: masterpieces(4) },
  19: { data: masterpieces(5) },
  20: { data: [...masterpieces(6), ...masterpieces(7)] },
  21: { data: TICKET },
  22: { data: threeDayGift },
  23: { data: freeDailyDeal },
  /** What an air drop holds. */
  24: { data: rewardTexts({ gem: 20, bullet: 100, material: 100, bandage: 3, blueKey: 1 }) },
  /** Skills of the gold suit's three tiers, and of the red one's. */
  25: { data: ['allAtk_5_0', 'allAtk_10_0', 'allAtk_15_0'] },
  26: { data: ['allAtk_8_0', 'allAtk_16_0', 'allAtk_25_0'] },
  27: { data: trialRewards(1) },
  28: { data: rankRewards({ breakItem: 600, breakUpLevelItem: 1500, gem: 500 }, [[TITLE.bossTrial]], RANK_BRACKETS) },
  29: { data: duelRewards },
  30: { data: TICKET },
  31: { data: trialRewards(1.5) },
  32: {
    data: rankRewards(
      { talkPhone: 15, goldKey: 15, gem: 2000 },
      [[TITLE.springChampion, TITLE.springTrial], [TITLE.springTrial]],
      RANK_BRACKETS,
    ),
  },
  33: { data: trialBossGifts },
  34: { data: duelRewards },
  35: { data: rankRewards({ talkPhone: 8, purpleKey: 8, gem: 800 }, [[TITLE.newcomers]], RANK_BRACKETS) },
  /** How many gold packs a player gets for each one that is promised, by tens of days. */
  36: { data: goldPackCounts },
};

/** Rows that hold rewards: as "id_count", as "kind_id_count", and those with ranges of ranks among them. */
const ITEMS_ONLY = [5, 7, 8, 16];
const REWARDS = [21, 22, 23, 24, 27, 28, 29, 30, 31, 32, 33, 34, 35];
const RANKED = [28, 32, 35];
const LENGTH: Record<number, number> = {
  1: 6,
  2: 6,
  3: 6,
  4: 7,
  5: 7,
  7: 5,
  8: 5,
  10: 3,
  14: 3,
  16: 7,
  17: 6,
  22: 3,
  25: 3,
  26: 3,
  29: 2,
  33: 5,
  34: 2,
};

const flatten = (data: unknown): unknown[] => (Array.isArray(data) ? data.flatMap(flatten) : [data]);

function check(row: OtherRow, check: Check, id: number): void {
  const all = flatten(row.data);
  const texts = all.filter((leaf): leaf is string => typeof leaf === 'string');
  if (LENGTH[id]) check.length(row.data as unknown[], LENGTH[id], 'data');
  if (ITEMS_ONLY.includes(id)) for (const text of texts) check.reward(`${KIND.item}_${text}`, `gameCfg_other.${id}`);
  if (REWARDS.includes(id)) {
    const rewards = texts.filter((text) => !RANKED.includes(id) || text.split('_').length === 3);
    for (const text of rewards) check.reward(text, `gameCfg_other.${id}`);
  }
  if (id >= 18 && id <= 20) {
    check.assert(texts.length > 0, 'an empty section of the catalogue');
    for (const text of texts) check.row(tableOf(text).key, text.slice(2));
  }
  if (id === 25 || id === 26) for (const text of texts) check.skill(text);
  if (id === 27 || id === 31) {
    const steps = (row.data as RewardStep[]).map(([step]) => step);
    check.assert(
      steps.every((step, i) => i === 0 || step > steps[i - 1]),
      'damage rises from row to row',
    );
  }
}

export const otherTable: Table = table<OtherRow>('gameCfg_other', { ...otherRows }, check);
