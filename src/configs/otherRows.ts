/** Rows of `getT_otherConfig()`, the table of single values. content/economy/other.ts fills them. */
export const otherRow = {
  /** Odds that the catalogue shows for the crates 1 to 4, and for calls. */
  crateOdds1: 1,
  crateOdds2: 2,
  crateOdds3: 3,
  crateOdds4: 17,
  heroOdds: 4,
  /** The finest gear as the catalogue lists it: purple, gold, red and above. */
  purpleMasterpieces: 18,
  goldMasterpieces: 19,
  redMasterpieces: 20,

  firstSignInWeek: 5,
  laterSignInWeeks: 16,
  dailyTaskChests: 7,
  weeklyTaskChests: 8,

  /** Gold for gems: "gems_goldPack". */
  goldPrices: 10,
  /** Gems of the shop's free place. */
  freeGems: 11,
  threeDayGift: 22,
  freeDailyDeal: 23,
  airDrop: 24,
  /** What an exchange ticket can be traded for, and that of the celebration. */
  exchangeTicket: 21,
  celebrationTicket: 30,
  /** Thousands of gold in a pack, for each ten days. */
  packGold: 14,
  /** How many gold packs a player gets for each one that is promised, by tens of days. */
  goldPackCounts: 36,

  zombieLevelGrowth: 13,
  /** Skills of the three tiers of a suit. */
  goldSuit: 25,
  redSuit: 26,

  /** Rewards for damage, for the rank, and for each boss. */
  bossTrial: 27,
  bossTrialRanks: 28,
  springTrial: 31,
  springTrialRanks: 32,
  springTrialBosses: 33,
  /** Rewards of a lost and of a won duel. */
  duels: 29,
  newcomersDuels: 34,
  newcomersRanks: 35,
} as const;
