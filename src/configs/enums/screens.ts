/** What `gd.open` asks a screen for that can show several things. */
export const screens = {
  /** Where the loading screen `layer_crossStage` leads. */
  drive: { out: 1, home: 2 },

  /** Teams of `layer_roleFollow`: the main line's party, the camp's defence lines, and those of other modes. */
  team: {
    party: 1,
    northLine: 2,
    eastLine: 3,
    /** Shared by all challenges and endless defences. */
    challenge: 4,
    rank: 6,
    cataclysm: 7,
    bossTest: 8,
    newYearBossTest: 9,
  },

  /** For what a hero is picked in `layer_roleChoose`: to see his gear, to work in a workshop, to see his chips. */
  heroPick: { gear: 1, work: 2, chips: 3 },

  /** What is merged in `layer_compose`. */
  mergeTab: { gear: 1, chips: 2 },

  /** `layer_equipDetails`: a piece that the player owns, or a row of a table that nobody needs to own. */
  pieceDetails: { owned: 0, preview: 1 },

  /** `layer_cardDetails`: one of the player's own cards, or one of the catalogue, at its last level. */
  cardDetails: { own: 1, catalogue: 2 },

  /** Title of the list in `layer_commonGet`. */
  rewardsTitle: { received: 0, refunded: 1 },

  /** What counts in `layer_floorReward`: the floors reached in the pots event, or the draws of the blind box. */
  milestones: { floors: 0, draws: 1 },

  /** Whose rewards `layer_showBoxReward` lists: those of the pots, or of the lucky bags. */
  boxRewards: { pots: 1, keyDraw: 2 },

  /** Whose gifts `layer_turnTableGIft` sells. */
  eventGifts: { turntable: 1, keyDraw: 2 },

  /** What the packs of `layer_breakGift` are for. */
  packs: { breakthrough: 0, props: 1, refining: 2 },

  /** Whose rewards `layer_rankRewardShow` lists. */
  ladder: { score: 0, duels: 1 },

  /** `layer_selectSkill`: a skill every few waves; before a run that begins further on, one for five skipped waves. */
  skillOffer: { betweenWaves: -1, skippedWaves: 0 },

  /** Where a document is read: on a panel in the game, or on a page of its own before the start. */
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

  /** Pages of `layer_instituteInfo`: how the lab works, and what its levels are for. */
  labPage: { research: 0, levels: 1 },

  /** `layer_normalTip`: good traits of refined stats would be replaced; the device can't store a save. */
  warning: { goodTraits: 0, noStorage: 1 },
} as const;
