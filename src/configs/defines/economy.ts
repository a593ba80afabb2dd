import { inclusiveRange } from './inclusiveRange';

const MINUTE = 60_000;

/** Prices, yields and limits. Times are in milliseconds. */
export const economy = {
  // Stamina (oil), camp and research lab
  maxOil: 30,
  /** Oil that a sortie costs. In some modes, sorties cost more or are free. */
  costOil: 5,
  /** Time after which the player gets another unit of oil, even if the game is closed. */
  recoverPowerTime: 5 * MINUTE,
  /** Interval at which the camp produces goods. */
  workRewardTime: 60 * MINUTE,
  /** Fraction of a hero's maximum health that is restored by one unit of food. */
  treatHpCost: 0.01,
  maxInstitutePower: 60,
  costInstitutePower: 1,
  /** Time after which the player gets another unit of serum. */
  recoverPowerTime2: 8 * MINUTE,
  /**
   * Determines the interval between automatic research draws, in seconds: (instituteSpeed - 1) / (speed of the lab's
   * animation) + 1.
   */
  instituteSpeed: 8,
  /** Shards that replace a duplicate zombie card, by quality from 0. */
  zombCardSPForm: [10, 15, 25, 45, 50],

  // Shop
  refreshShopTime: 30 * MINUTE,
  /** Number of times per day that the player can watch a video to refresh the goods. */
  refreshRefreShopNum: 3,
  /**
   * Determines the discount from a random number below 90. Below 10 the price is multiplied by 0.7, below 50 by 0.8,
   * and otherwise by 0.9.
   */
  shopDaZhe: [10, 50, 90],
  shopGoldNameList: ['一些金钱', '一堆金钱', '一大堆金钱'],
  /** Prices of chapter gifts in yuan. The index of a price determines the discount text. */
  chapterDiscountList: [12, 18, 30, 68, 98, 128, 168, 198, 328],
  /** Gems that the normal, super and permanent month cards give, first on purchase, then per day. */
  monthCardRewardList: [
    [480, 150],
    [2700, 300],
    [8000, 150],
  ],
  /**
   * Bonus of each month card for the output of workshops and the rewards for kills. `monthCardOil` is the additional
   * oil capacity that the super and permanent cards give.
   */
  monthCardGain: [0.05, 0.1, 0.1],
  monthCardOil: 20,
  /**
   * Bonus of each active paid track of the battle pass: additional oil capacity, and additional hours of idle
   * production.
   */
  passOil: 5,
  passHours: 1,
  /** Gems for buyers of the super pass who already own its avatar frame. */
  gemsForOwnedFrame: 588,
  /** From this level on, levelling up a hero also costs manuals. */
  firstLevelWithManuals: 50,
  /** Points that a boss trial adds to the breakthrough pass. */
  trialPoints: 10,

  // Draws. `…MaxReward` is the number of draws within which a good reward is guaranteed
  /** Prices in gems: a normal crate, a military crate, one draw from the best crate, and ten of these draws. */
  gachaEquipCost: [70, 200, 300, 2700],
  gachaMaxReward: [8, 8, 10, 10],
  gachaPerfectMaxReward: 60,
  /** Prices in gems for one hero draw and for ten. */
  gachaRoleCost: [300, 2700],
  /** Number of draws within which an SSR hero is guaranteed. */
  roleGachaMaxReward: 50,
  /** Number of draws within which a hero of quality SR or better is guaranteed. */
  roleGachaMaxReward2: 24,
  /** Shards that replace a duplicate hero, by quality from 1. */
  roleGachaNum: [5, 18, 30],
  crystalGachaMaxReward: 200,
  /**
   * Shards that replace a duplicate prop in a reward, by quality from 1. Duplicates from draws are replaced with other
   * amounts.
   */
  propGetSP: [10, 20, 40],

  // Heroes
  /** Factors for the gold that a hero's next level costs: level × factor × 500. There is one factor per ten levels. */
  roleLevelCostRatio: [1.2, 2, 6, 12, 18, 20, 28, 38, 40, 43],
  /**
   * Factors for the manuals that a hero's next level costs: level × factor. There is one factor per ten levels, from
   * level 50 on.
   */
  roleLevelBreakCostRatio: [2, 4, 6, 8, 10],
  /** Price of each breakthrough. The length of the list is the maximum number of breakthroughs. */
  roleBreakCost: inclusiveRange(100, 1500, 100).flatMap((cost) => [cost, cost]),

  // Battle props and refining
  /** Price of the next level, by current level from 1. */
  propUpLevelCost: [
    ...inclusiveRange(5, 24),
    ...inclusiveRange(26, 64, 2),
    ...inclusiveRange(67, 94, 3),
    ...inclusiveRange(98, 130, 4),
    ...inclusiveRange(140, 240, 10),
    ...inclusiveRange(260, 420, 20),
  ],
  /** Price of the next star, by current star from 1. There is no entry for the maximum. */
  propUpStarCost: [30, 30, 50, 60, 80, 80, 90, 100, 120],
  /** Increase of a prop's base value for each star after the first, as a fraction. */
  propStarUpNum: 0.05,
  /** Maximum level of a prop, by quality from 1. */
  propMaxLevel: [60, 70, 80],
  /** Number of refinements that unlock the second to the fifth slot. Counting starts again after each slot. */
  refineLockNum: [10, 100, 1000, 10000],
  /** Probability weights of a refined stat's quality, from 1 to 6. */
  refineQualitySort: [650, 200, 110, 24, 12, 4],
  /**
   * Maximum number of daily purchases, first for refining agents, then for control agents, which are needed to lock
   * slots.
   */
  refineLimitNum: [3, 2],

  // Custom gift. The player chooses one of these heroes and also gets the items
  selfChooseRoleId: [18, 20, 9, 19, 8],
  selfChooseItemId: [5, 4],
  selfChooseItemNum: [1288, 128000],

  /** Resources whose gains and expenses are reported to the statistics service. */
  needEventItemIdList: [1, 2, 3, 5, 12, 6, 8, 9, 55, 56, 54, 46, 45, 48, 47, 25, 49, 24, 36, 53, 10],
};
