/** What players own and receive. These numbers stand in saves and tables: none may ever change. */
export const items = {
  /** Gear slot or bag; the number is the one that `commonType` gives the same thing. */
  equipType: {
    all: 0,
    meleeW: 1,
    lrW: 2,
    armor: 3,
    belt: 4,
    helmet: 5,
    ornament: 6,
    /** A chip. */
    slug: 10,
    prop: 16,
    propSP: 17,
  },

  /** Kind of a reward. `SP` are shards: the id is that of the whole thing. */
  commonType: {
    meleeW: 1,
    lrW: 2,
    armor: 3,
    belt: 4,
    helmet: 5,
    ornament: 6,
    /** The id is a `topValueType`. */
    item: 7,
    role: 8,
    roleSP: 9,
    slug: 10,
    roleSkin: 11,
    pet: 12,
    roleTitle: 13,
    zombCard: 14,
    zombCardSP: 15,
    prop: 16,
    propSP: 17,
    headFrame: 18,
    crystal: 19,
  },

  /**
   * Resources and items: everything that is owned as a number. Boxes are opened when they are received: `random…` and
   * `rSuiPian…` into something by chance, `moneyBox…` into gold, `select…` into a choice of one.
   */
  topValueType: {
    all: 0,
    food: 1,
    material: 2,
    bullet: 3,
    gold: 4,
    gem: 5,
    blueKey: 6,
    talkPhone: 7,
    purpleKey: 8,
    goldKey: 9,
    bandage: 10,
    medal: 11,
    /** Stamina: what a sortie costs. */
    oil: 12,
    moneyBox1: 13,
    moneyBox2: 14,
    moneyBox3: 15,
    rSuiPianBox: 16,
    randomGreenWhiteWeapon: 17,
    randomGreenWeapon: 18,
    randomWhiteWeapon: 19,
    randomSlug: 20,
    randomPurpleSlug: 21,
    selectEpic: 22,
    selectLegend: 23,
    ticket: 24,
    gift: 25,
    selectZhiZhen: 26,
    randomBlueWeapon: 27,
    randomPurpleWeapon: 28,
    randomSlug_white: 29,
    randomSlug_green: 30,
    randomSlug_blue: 31,
    openBoxKey: 32,
    openBoxHammer: 33,
    seletJinSEZhizhen: 34,
    partKillReward: 35,
    turnTabelCoin: 36,
    turnTableShopStar: 37,
    randomZhiZhenPurpleWeapon: 38,
    exchangeTicket: 39,
    randomGoldWeapon: 40,
    rankModeSorce: 41,
    rSuiPianBox_gold: 42,
    randomPurpleWeapon_S: 43,
    institutePower: 44,
    instituteCore: 45,
    instituteDNA: 46,
    breakItem: 47,
    breakUpLevelItem: 48,
    openBoxTwoKey: 49,
    openBoxTwoZiCoin: 50,
    openBoxTwoGoldCoin: 51,
    blindBoxTicket: 53,
    propUpLevelItem: 54,
    propPurpleKey: 55,
    propGoldKey: 56,
    refineItem: 57,
    refineLockItem: 58,
    pvpPoint: 59,
    exChangeTicketCelebration: 60,
    openBoxPoint: 61,
    openBoxThreeKey: 62,
    openBoxThreeZiCoin: 63,
    openBoxThreeGoldCoin: 64,
    selectRedChip: 65,
    selectRedProp: 66,
    selectRedCard: 67,
    blindBoxZiCoin: 68,
    blindBoxGoldCoin: 69,
    celebrationSilverCoin: 70,
    celebrationGoldCoin: 71,
    blindBoxPoint: 72,
    celebrationPoint: 73,
    turnTablePoint: 74,
    crystalGachaPoint: 75,
    selectEpic_s: 76,
    selectZhiZhen_s: 77,
    /** Vouchers of the shop. */
    daiJinQuan: 78,
  },

  /** The window that the game counts as current. */
  uiWindowType: {
    shop: 1,
    equip: 2,
    camp: 3,
    role: 4,
    map: 5,
    /** Out on a sortie, in every mode. */
    outMap: 6,
    campMonWave: 7,
  },

  /** What a gear or chip cell is used for. */
  equipBtnType: { showRoleEquip: 1, showHeCheng: 2, showIndex: 3, showBallet: 4, showPvP: 5 },

  /** What the gear screen refreshes: everything, the bag, or what the hero wears. */
  showEquipRoleType: { all: 1, equip: 2, role: 3 },

  /** Badge on a hero's head in the pickers. */
  roleHeadType: { normal: 1, follow: 2, work: 3, death: 4, defense: 5 },

  /** Centres of the 25 cells of the crystal board, row by row from the top. */
  floorPointList: [133, 65, -3, -71, -139].map((y) => [-136, -68, 0, 68, 136].map((x) => [x, y] as const)),
} as const;
