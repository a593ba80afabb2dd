import { inclusiveRange } from './inclusiveRange';

const MINUTE = 60_000;

/** What things cost, yield and are limited to. Times in milliseconds. */
export const economy = {
  // Stamina (oil), camp and research lab
  maxOil: 30,
  /** One sortie; a few modes cost more or nothing. */
  costOil: 5,
  /** One oil comes back in this time, also while the game is closed. */
  recoverPowerTime: 5 * MINUTE,
  /** One tick of camp production. */
  workRewardTime: 60 * MINUTE,
  /** Share of a hero's full health that one food heals. */
  treatHpCost: 0.01,
  maxInstitutePower: 60,
  costInstitutePower: 1,
  /** One serum comes back in this time. */
  recoverPowerTime2: 8 * MINUTE,
  /** A research draw repeats every (this - 1) / the lab's animation speed + 1 seconds. */
  instituteSpeed: 8,
  /** Shards for a zombie card that is already owned, by the card's quality from 0. */
  zombCardSPForm: [10, 15, 25, 45, 50],

  // Shop
  refreshShopTime: 30 * MINUTE,
  /** How often a day the player can have other goods for a video. */
  refreshRefreShopNum: 3,
  /** For a random number below 90: below 10 the price is 7 tenths, below 50 it is 8, else 9. */
  shopDaZhe: [10, 50, 90],
  shopGoldNameList: ['一些金钱', '一堆金钱', '一大堆金钱'],
  /** Prices of chapter gifts in yuan; the place in the list picks the text of the discount. */
  chapterDiscountList: [12, 18, 30, 68, 98, 128, 168, 198, 328],
  /** Gems of the normal, super and permanent month card: at purchase, then per day. */
  monthCardRewardList: [
    [480, 150],
    [2700, 300],
    [8000, 150],
  ],
  /** What they add to workshops and kills; the latter two also add so much room for oil. */
  monthCardGain: [0.05, 0.1, 0.1],
  monthCardOil: 20,
  /**
   * What each paid track of the battle pass adds while it runs: room for oil, and hours to what workshops make alone.
   */
  passOil: 5,
  passHours: 1,
  /** Gems for buyers who own its avatar frame already. */
  gemsForOwnedFrame: 588,
  /** From this level on a hero's next level also costs manuals. */
  firstLevelWithManuals: 50,
  /** Points of the breakthrough pass for a boss trial. */
  trialPoints: 10,

  // Draws and their guarantees: `…MaxReward` is the number of draws within which something good is certain
  /** Gems for a normal crate, a military one, one perfect draw, ten of them. */
  gachaEquipCost: [70, 200, 300, 2700],
  gachaMaxReward: [8, 8, 10, 10],
  gachaPerfectMaxReward: 60,
  /** Gems for one hero draw and for ten. */
  gachaRoleCost: [300, 2700],
  /** Hero draws within which an SSR is certain. */
  roleGachaMaxReward: 50,
  /** The same for an SR or better. */
  roleGachaMaxReward2: 24,
  /** Shards for a hero who is already there, by quality from 1. */
  roleGachaNum: [5, 18, 30],
  crystalGachaMaxReward: 200,
  /** Shards for a reward that is a prop which the player owns, by quality from 1. Draws have numbers of their own. */
  propGetSP: [10, 20, 40],

  // Heroes
  /** Level-up: level x ratio x 500; one ratio for every ten levels. */
  roleLevelCostRatio: [1.2, 2, 6, 12, 18, 20, 28, 38, 40, 43],
  /** Second cost of a level-up: level x ratio; one for every ten levels from 50 on. */
  roleLevelBreakCostRatio: [2, 4, 6, 8, 10],
  /** Cost of each breakthrough; the list's length is their number. */
  roleBreakCost: inclusiveRange(100, 1500, 100).flatMap((cost) => [cost, cost]),

  // Battle props and refining
  /** By current level from 1. */
  propUpLevelCost: [
    ...inclusiveRange(5, 24),
    ...inclusiveRange(26, 64, 2),
    ...inclusiveRange(67, 94, 3),
    ...inclusiveRange(98, 130, 4),
    ...inclusiveRange(140, 240, 10),
    ...inclusiveRange(260, 420, 20),
  ],
  /** By current star from 1; no entry: that is the top. */
  propUpStarCost: [30, 30, 50, 60, 80, 80, 90, 100, 120],
  /** What each star above the first adds to a prop's own bonus. */
  propStarUpNum: 0.05,
  /** By quality from 1. */
  propMaxLevel: [60, 70, 80],
  /** Refinements that open the second to the fifth slot, each counted from the one before. */
  refineLockNum: [10, 100, 1000, 10000],
  /** Weights of the qualities 1 to 6 of a refined attribute. */
  refineQualitySort: [650, 200, 110, 24, 12, 4],
  /** Purchases a day of what refining costs, and of what keeps a stat as it is meanwhile. */
  refineLimitNum: [3, 2],

  // Self-choose gift: one of these heroes, and always these items
  selfChooseRoleId: [18, 20, 9, 19, 8],
  selfChooseItemId: [5, 4],
  selfChooseItemNum: [1288, 128000],

  /** Resources whose gains and spendings are reported for the statistics. */
  needEventItemIdList: [1, 2, 3, 5, 12, 6, 8, 9, 55, 56, 54, 46, 45, 48, 47, 25, 49, 24, 36, 53, 10],
};
