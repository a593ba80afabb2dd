/** Values that are passed to `gd.open` to select a variant of a screen. */
export const screens = {
  /** Destination shown by the loading screen, `layer_crossStage`. */
  drive: { out: 1, home: 2 },

  /**
   * Teams that can be edited in `layer_roleFollow`: the party for the main line, the camp's defence lines, and the
   * teams for other modes.
   */
  team: {
    party: 1,
    northLine: 2,
    eastLine: 3,
    /** The team for all challenges and for endless defence. */
    challenge: 4,
    rank: 6,
    cataclysm: 7,
    bossTest: 8,
    newYearBossTest: 9,
  },

  /**
   * The reason for choosing a hero in `layer_roleChoose`: to show the hero's gear, to assign the hero to a workshop, or
   * to show the hero's chips.
   */
  heroPick: { gear: 1, work: 2, chips: 3 },

  /** The kind of items that are merged in `layer_compose`. */
  mergeTab: { gear: 1, chips: 2 },

  /** What `layer_equipDetails` shows: a piece that the player owns, or a preview of a table row. */
  pieceDetails: { owned: 0, preview: 1 },

  /** What `layer_cardDetails` shows: a card that the player owns, or a card from the catalogue at its maximum level. */
  cardDetails: { own: 1, catalogue: 2 },

  /** Title of the list in `layer_commonGet`. */
  rewardsTitle: { received: 0, refunded: 1 },

  /** What `layer_floorReward` counts: floors in the pots event, or draws from the blind box. */
  milestones: { floors: 0, draws: 1 },

  /** Event whose rewards `layer_showBoxReward` shows. */
  boxRewards: { pots: 1, keyDraw: 2 },

  /** The event whose gifts `layer_turnTableGIft` sells. */
  eventGifts: { turntable: 1, keyDraw: 2 },

  /** Packs that `layer_breakGift` sells. */
  packs: { breakthrough: 0, props: 1, refining: 2 },

  /** The ladder whose rewards `layer_rankRewardShow` lists. */
  ladder: { score: 0, duels: 1 },

  /**
   * When `layer_selectSkill` offers skills: between waves, or before a run that starts at a later wave. In the second
   * case, the player can choose one skill for every five skipped waves.
   */
  skillOffer: { betweenWaves: -1, skippedWaves: 0 },

  /** Where a document is shown: on a panel in the game, or on its own page before the game starts. */
  documentPlace: { inGame: 0, atStart: 1 },

  /** Pages of `layer_normalRuler`. */
  rulesPage: {
    bossTest: 0,
    props: 1,
    refining: 2,
    refiningDetails: 3,
    brokenBridge: 4,
    duels: 5,
    newYearBossTest: 6,
    newcomersLadder: 7,
    crystals: 8,
    cataclysm: 9,
  },

  /** Pages of `layer_instituteInfo`: how the lab works, and what its levels do. */
  labPage: { research: 0, levels: 1 },

  /** Warnings in `layer_normalTip`: good stats would be lost during refining, or the device can't store a save. */
  warning: { goodTraits: 0, noStorage: 1 },
} as const;
