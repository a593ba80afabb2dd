/** Row numbers of `getT_otherConfig()`, a table of various settings that are defined in content/economy/other.ts. */
export const otherRow = {
  /** Probabilities that the catalogue shows for crates 1 to 4 and for recruiting. */
  crateOdds1: 1,
  crateOdds2: 2,
  crateOdds3: 3,
  crateOdds4: 17,
  heroOdds: 4,
  /** Lists of the best gear in the catalogue: purple, gold, and red or better. */
  purpleMasterpieces: 18,
  goldMasterpieces: 19,
  redMasterpieces: 20,

  firstSignInWeek: 5,
  laterSignInWeeks: 16,
  dailyTaskChests: 7,
  weeklyTaskChests: 8,

  /** Gold packs that can be bought with gems, as "price_packId". */
  goldPrices: 10,
  /** Number of free gems in the shop. */
  freeGems: 11,
  threeDayGift: 22,
  freeDailyDeal: 23,
  airDrop: 24,
  /** Rewards that the player can get for an exchange ticket. The second row is for the celebration's ticket. */
  exchangeTicket: 21,
  celebrationTicket: 30,
  /** Amount of gold in a pack, in thousands. There is one value per ten game days. */
  packGold: 14,
  /**
   * Number of gold packs that the player actually gets for each pack in a reward. There is one value per ten game days.
   */
  goldPackCounts: 36,

  zombieLevelGrowth: 13,
  /** Skills of the three tiers of a gear set. */
  goldSuit: 25,
  redSuit: 26,

  /** Rewards of the boss trials: for damage, for the rank, and for each boss. */
  bossTrial: 27,
  bossTrialRanks: 28,
  springTrial: 31,
  springTrialRanks: 32,
  springTrialBosses: 33,
  /** Rewards for losing and for winning a duel. */
  duels: 29,
  newcomersDuels: 34,
  newcomersRanks: 35,
} as const;
