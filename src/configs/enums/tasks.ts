/** Where a task can be done. */
export type LinkTarget =
  | 'streets'
  | 'modes'
  | 'hard'
  | 'gear'
  | 'props'
  | 'heroes'
  | 'party'
  | 'recruits'
  | 'crates'
  | 'lab'
  | 'shop'
  | 'oil'
  | 'medical';

/** What a task of each family counts. */
export const tasks = {
  /** `pass` counts won days and hard levels, `gacha` recruits and crates, here and in a week. */
  dayTaskType: {
    signIn: 1,
    goOut: 2,
    pass: 3,
    getOil: 4,
    upWeapon: 5,
    upRole: 6,
    gacha: 7,
    buyShop: 8,
    /** Purchases with real money. */
    topUp: 9,
  },

  /** Against its name, `pass` counts sorties here, and not won days; `upRoleQuality` counts raised stars. */
  weekTaskType: { pass: 1, kill: 2, upRoleQuality: 3, mergeEquip: 4, gacha: 5, buyShop: 6, hardMode: 7 },

  /**
   * The newcomers' six days. `pass` counts won sorties, `costD` spent gems, `upWeapon` taps and not levels, `openBox`
   * opened crates, not the pots of the event of that name.
   */
  sixDayTaskType: {
    signIn: 0,
    pass: 1,
    kill: 2,
    buyShop: 3,
    openBox: 4,
    costGold: 5,
    costD: 6,
    gachaRole: 7,
    costOil: 8,
    upWeapon: 9,
    upRole: 10,
  },

  /** Crates: `gachaNormal` the common one, `gachaJunYong` the army's, `gachaZhiZhen` the two finest. */
  carnivalTaskType: {
    costOil: 1,
    kill: 2,
    gachaRole: 3,
    gachaNormal: 4,
    gachaJunYong: 5,
    gachaZhiZhen: 6,
    buyShop: 7,
  },

  /** The same for all events with daily tasks. `gacha` counts crates. */
  eventTaskType: {
    signIn: 0,
    gachaProp: 1,
    challenge: 2,
    endlessDefense: 3,
    hardMode: 4,
    buyShop: 5,
    gachaRole: 6,
    gacha: 7,
    compose: 8,
    studyCard: 9,
  },

  /**
   * The main chain, one task at a time. `explore` counts what was found in containers, `roleExplore` sorties with
   * companions, `killMon` kills while the gun is in hand, `upWorker` companions who were sent to work in the food workshop,
   * `studyCard` series of researches in the lab, `boos` attempts at the boss trial.
   */
  task: {
    treatRole: 1,
    gachaRole: 2,
    upEquip: 3,
    explore: 4,
    gachaWeapon: 5,
    roleExplore: 6,
    equipLongWeapon: 7,
    killMon: 8,
    buyShop: 9,
    useBandage: 10,
    stageClear: 11,
    upWorker: 12,
    compose: 13,
    clearChallenge: 14,
    hardMod: 15,
    endlessDefense: 16,
    equipChip: 17,
    studyCard: 18,
    boos: 19,
    cataclysm: 20,
    upRoleLevel: 21,
  },

  /** Totals that main tasks ask for: daily challenges, boss fights, guns taken in hand, cooks and chips. */
  taskTotal: { challenges: 1, bossFights: 2, guns: 3, cooks: 4, chips: 5 },
} as const;
