/** The screen or place to which a task leads the player. */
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

/** Numbers of the task types. Each group of tasks has its own numbers. */
export const tasks = {
  /**
   * Daily tasks. `pass` counts completed days and hard levels. `gacha` counts recruited heroes and opened crates, also
   * for weekly tasks.
   */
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

  /**
   * Weekly tasks. `pass` counts all sorties here, not only successful ones. `upRoleQuality` counts new stars of heroes.
   */
  weekTaskType: { pass: 1, kill: 2, upRoleQuality: 3, mergeEquip: 4, gacha: 5, buyShop: 6, hardMode: 7 },

  /**
   * Tasks of the newcomers' six-day event. `pass` counts successful sorties, `costD` counts spent gems, and `openBox`
   * counts opened crates. `upWeapon` counts taps on the upgrade button, not the number of new levels.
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

  /**
   * Tasks of the carnival. `gachaNormal` counts opened normal crates, `gachaJunYong` military crates, and
   * `gachaZhiZhen` the two best kinds.
   */
  carnivalTaskType: {
    costOil: 1,
    kill: 2,
    gachaRole: 3,
    gachaNormal: 4,
    gachaJunYong: 5,
    gachaZhiZhen: 6,
    buyShop: 7,
  },

  /** Types of the daily tasks in events. `gacha` counts opened crates. */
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
   * Main tasks, of which one is active at a time.
   * `explore`: containers that the player has searched.
   * `roleExplore`: sorties with companions.
   * `killMon`: kills while the hero is holding the gun.
   * `upWorker`: companions assigned to the food workshop.
   * `studyCard`: series of draws in the lab.
   * `boos`: attempts at the boss trial.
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

  /**
   * Totals that are only counted for main tasks: daily challenges, boss fights, equipped guns, companions assigned as
   * cooks, and equipped chips.
   */
  taskTotal: { challenges: 1, bossFights: 2, guns: 3, cooks: 4, chips: 5 },
} as const;
