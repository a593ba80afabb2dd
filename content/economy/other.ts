/** A table of miscellaneous data, such as displayed odds, check-in rewards, chests, gold packs and ladder rewards. */
import { otherRow } from '../../src/configs';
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

/**
 * The default `unknown` applies where rows of all shapes are handled together, as in `check`,
 * which therefore has to narrow or cast `data` before using it.
 */
export interface OtherRow<Data = unknown> {
  data: Data;
}

/** Rewards that players can choose from for an exchange ticket. */
const TICKET = [
  ...ALL_PETS.map((id) => `${KIND.pet}_${id}_1`),
  `${KIND.skin}_${EVENT_SKINS.openBox}_1`,
  rewardText('seletJinSEZhizhen'),
  rewardText('gem', 3000),
  rewardText('talkPhone', 12),
  rewardText('goldKey', 12),
];

/**
 * Ties each row number to the shape of its data, so that a missing row or a wrong shape in
 * `otherRows` is a compile error. Rows with the same type can still use different text formats,
 * which only `check` can tell apart.
 */
export interface OtherRows {
  [otherRow.crateOdds1]: OtherRow<number[]>;
  [otherRow.crateOdds2]: OtherRow<number[]>;
  [otherRow.crateOdds3]: OtherRow<number[]>;
  [otherRow.heroOdds]: OtherRow<number[]>;
  [otherRow.firstSignInWeek]: OtherRow<(string | string[])[]>;
  [otherRow.dailyTaskChests]: OtherRow<string[][]>;
  [otherRow.weeklyTaskChests]: OtherRow<string[][]>;
  [otherRow.goldPrices]: OtherRow<string[]>;
  [otherRow.freeGems]: OtherRow<number>;
  [otherRow.zombieLevelGrowth]: OtherRow<string[]>;
  [otherRow.packGold]: OtherRow<[number, number, number]>;
  [otherRow.laterSignInWeeks]: OtherRow<(string | string[])[]>;
  [otherRow.crateOdds4]: OtherRow<number[]>;
  [otherRow.purpleMasterpieces]: OtherRow<string[]>;
  [otherRow.goldMasterpieces]: OtherRow<string[]>;
  [otherRow.redMasterpieces]: OtherRow<string[]>;
  [otherRow.exchangeTicket]: OtherRow<string[]>;
  [otherRow.threeDayGift]: OtherRow<string[][][]>;
  [otherRow.freeDailyDeal]: OtherRow<string[]>;
  [otherRow.airDrop]: OtherRow<string[]>;
  [otherRow.goldSuit]: OtherRow<string[]>;
  [otherRow.redSuit]: OtherRow<string[]>;
  [otherRow.bossTrial]: OtherRow<RewardStep[]>;
  [otherRow.bossTrialRanks]: OtherRow<RankRow[]>;
  [otherRow.duels]: OtherRow<[lost: string[], won: string[]]>;
  [otherRow.celebrationTicket]: OtherRow<string[]>;
  [otherRow.springTrial]: OtherRow<RewardStep[]>;
  [otherRow.springTrialRanks]: OtherRow<RankRow[]>;
  [otherRow.springTrialBosses]: OtherRow<string[][]>;
  [otherRow.newcomersDuels]: OtherRow<[lost: string[], won: string[]]>;
  [otherRow.newcomersRanks]: OtherRow<RankRow[]>;
  [otherRow.goldPackCounts]: OtherRow<number[]>;
}

/** Ranges of ranks that share a reward, in the format "first_last", for rankings that reward the top hundred. */
const RANK_BRACKETS = ['1_1', '2_3', '4_10', '11_30', '31_60', '61_100'];

/**
 * The two ticket rows share the array `TICKET`, and the two duel rows share `duelRewards`.
 * Changing such an array in place would therefore change both rows.
 */
export const otherRows: OtherRows = {
  [otherRow.crateOdds1]: { data: crateOdds(1) },
  [otherRow.crateOdds2]: { data: crateOdds(2) },
  [otherRow.crateOdds3]: { data: crateOdds(3) },
  [otherRow.heroOdds]: { data: heroOdds() },
  [otherRow.firstSignInWeek]: { data: firstWeekSignInRewards },
  [otherRow.dailyTaskChests]: { data: chestsOfDay },
  [otherRow.weeklyTaskChests]: { data: chestsOfWeek },
  [otherRow.goldPrices]: { data: ['15_13', '30_14', '70_15'] },
  [otherRow.freeGems]: { data: 20 },
  [otherRow.zombieLevelGrowth]: { data: ZOMBIE_LEVEL_GROWTH },
  [otherRow.packGold]: { data: [...PACK_GOLD] },
  [otherRow.laterSignInWeeks]: { data: laterSignInRewards },
  [otherRow.crateOdds4]: { data: crateOdds(4) },
  [otherRow.purpleMasterpieces]: { data: masterpieces(4) },
  [otherRow.goldMasterpieces]: { data: masterpieces(5) },
  [otherRow.redMasterpieces]: { data: [...masterpieces(6), ...masterpieces(7)] },
  [otherRow.exchangeTicket]: { data: TICKET },
  [otherRow.threeDayGift]: { data: threeDayGift },
  [otherRow.freeDailyDeal]: { data: freeDailyDeal },
  [otherRow.airDrop]: { data: rewardTexts({ gem: 20, bullet: 100, material: 100, bandage: 3, blueKey: 1 }) },
  [otherRow.goldSuit]: { data: ['allAtk_5_0', 'allAtk_10_0', 'allAtk_15_0'] },
  [otherRow.redSuit]: { data: ['allAtk_8_0', 'allAtk_16_0', 'allAtk_25_0'] },
  [otherRow.bossTrial]: { data: trialRewards(1) },
  [otherRow.bossTrialRanks]: {
    data: rankRewards({ breakItem: 600, breakUpLevelItem: 1500, gem: 500 }, [[TITLE.bossTrial]], RANK_BRACKETS),
  },
  [otherRow.duels]: { data: duelRewards },
  [otherRow.celebrationTicket]: { data: TICKET },
  [otherRow.springTrial]: { data: trialRewards(1.5) },
  [otherRow.springTrialRanks]: {
    data: rankRewards(
      { talkPhone: 15, goldKey: 15, gem: 2000 },
      [[TITLE.springChampion, TITLE.springTrial], [TITLE.springTrial]],
      RANK_BRACKETS,
    ),
  },
  [otherRow.springTrialBosses]: { data: trialBossGifts },
  [otherRow.newcomersDuels]: { data: duelRewards },
  [otherRow.newcomersRanks]: {
    data: rankRewards({ talkPhone: 8, purpleKey: 8, gem: 800 }, [[TITLE.newcomers]], RANK_BRACKETS),
  },
  [otherRow.goldPackCounts]: { data: goldPackCounts },
};

/**
 * Rows that contain rewards. Those in `ITEMS_ONLY` use the format "id_count", and those in `REWARDS` use
 * "kind_id_count". Rows that are also in `RANKED` contain ranges of ranks, too.
 */
const ITEMS_ONLY: readonly number[] = [
  otherRow.firstSignInWeek,
  otherRow.dailyTaskChests,
  otherRow.weeklyTaskChests,
  otherRow.laterSignInWeeks,
];
/**
 * Membership is by row number and isn't derived from the data, so a new row with rewards has to be
 * added by hand. It belongs in either this list or `ITEMS_ONLY`, because the two checks expect
 * different formats.
 */
const REWARDS: readonly number[] = [
  otherRow.exchangeTicket,
  otherRow.threeDayGift,
  otherRow.freeDailyDeal,
  otherRow.airDrop,
  otherRow.bossTrial,
  otherRow.bossTrialRanks,
  otherRow.duels,
  otherRow.celebrationTicket,
  otherRow.springTrial,
  otherRow.springTrialRanks,
  otherRow.springTrialBosses,
  otherRow.newcomersDuels,
  otherRow.newcomersRanks,
];
/**
 * These rows list pieces of gear without a kind or count, so they are looked up in the gear tables
 * instead of being checked as rewards.
 */
const MASTERPIECES: readonly number[] = [
  otherRow.purpleMasterpieces,
  otherRow.goldMasterpieces,
  otherRow.redMasterpieces,
];
/**
 * Each of these rows must be in `REWARDS` as well, because this list only changes how that check
 * filters its texts.
 */
const RANKED: readonly number[] = [otherRow.bossTrialRanks, otherRow.springTrialRanks, otherRow.newcomersRanks];
/**
 * Required number of entries at the top level of `data`, not counting nested ones. For example,
 * `threeDayGift` must have 3 outer arrays, whatever they contain. Rows that aren't listed may have
 * any length.
 */
const LENGTH: Record<number, number> = {
  [otherRow.crateOdds1]: 6,
  [otherRow.crateOdds2]: 6,
  [otherRow.crateOdds3]: 6,
  [otherRow.heroOdds]: 7,
  [otherRow.firstSignInWeek]: 7,
  [otherRow.dailyTaskChests]: 5,
  [otherRow.weeklyTaskChests]: 5,
  [otherRow.goldPrices]: 3,
  [otherRow.packGold]: 3,
  [otherRow.laterSignInWeeks]: 7,
  [otherRow.crateOdds4]: 6,
  [otherRow.threeDayGift]: 3,
  [otherRow.goldSuit]: 3,
  [otherRow.redSuit]: 3,
  [otherRow.duels]: 2,
  [otherRow.springTrialBosses]: 5,
  [otherRow.newcomersDuels]: 2,
};

/**
 * Collects the leaves of arrays nested to any depth, in order: `[['a', ['b']], 3]` becomes `['a',
 * 'b', 3]`. A bare value becomes a list of one, so the number in `freeGems` needs no special case.
 */
const flatten = (data: unknown): unknown[] => (Array.isArray(data) ? data.flatMap(flatten) : [data]);

/**
 * The conditions below are independent, and several can apply to one row. `bossTrial`, for
 * example, has both its rewards and the order of its steps checked.
 */
function check(row: OtherRow, check: Check, id: number): void {
  const all = flatten(row.data);
  // Dropping the numbers removes the step at the start of each `RewardStep`, so that only its
  // reward texts are left to check.
  const texts = all.filter((leaf): leaf is string => typeof leaf === 'string');
  if (LENGTH[id]) check.length(row.data as unknown[], LENGTH[id], 'data');
  // These texts lack the kind that `check.reward` expects in front. With it, a text such as "5_2"
  // gets the same three parts as the texts in `REWARDS`.
  if (ITEMS_ONLY.includes(id)) for (const text of texts) check.reward(`${KIND.item}_${text}`, `gameCfg_other.${id}`);
  if (REWARDS.includes(id)) {
    // In ranked rows, a range such as "4_10" has two parts and is skipped, while a reward
    // "kind_id_count" has three and is kept. In other rows every text must be a valid reward, so
    // nothing is filtered out.
    const rewards = texts.filter((text) => !RANKED.includes(id) || text.split('_').length === 3);
    for (const text of rewards) check.reward(text, `gameCfg_other.${id}`);
  }
  if (MASTERPIECES.includes(id)) {
    // The loop below would accept an empty list without checking anything.
    check.assert(texts.length > 0, 'has no masterpieces for the catalogue');
    // `tableOf` needs the whole text to find the table, but the key of the row is only what
    // follows the first two characters. This relies on every prefix being exactly two characters
    // long.
    for (const text of texts) check.row(tableOf(text).key, text.slice(2));
  }
  if (id === otherRow.goldSuit || id === otherRow.redSuit) for (const text of texts) check.skill(text);
  if (id === otherRow.bossTrial || id === otherRow.springTrial) {
    const steps = (row.data as RewardStep[]).map(([step]) => step);
    // The comparison is strict, so steps of 100, 200 and 200 would fail at the third. The first
    // step has no predecessor and passes.
    check.assert(
      steps.every((step, i) => i === 0 || step > steps[i - 1]),
      'the damage must increase with every step',
    );
  }
}

/**
 * The spread copies only the outer object. The rows in it are the same objects as in `otherRows`,
 * which keeps the exact type of each row for code that reads it directly.
 */
export const otherTable: Table = table<OtherRow>('gameCfg_other', { ...otherRows }, check);
