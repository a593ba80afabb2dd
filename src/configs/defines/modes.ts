/** When modes and features open, and how far they go. Days are game days. */
export const modes = {
  // Unlock days
  newPlayerPvpModeUnlockDay: 10,
  challengeUnLockDay: 15,
  /** The endless mode, and chips. */
  endLessModeUnLockDay: 20,
  pvpModeUnlockDay: 20,
  propUnLockDay: 20,
  rankModeUnlockDay: 25,
  hardModUnLockDay: 40,
  cataclysmModeUnlockDay: 50,
  bossTestModeUnlockDay: 50,
  nianBossTest: 50,
  /** Discounts on chips. */
  discount3GiftUnLockDay: 61,
  /** The material pass. */
  materialUnLockDay: 96,
  propPassCehckUnLockDay: 96,
  brokenBrigdemModeUnlockDay: 100,
  /** The second and the third growth fund. */
  grow2UnLockDay: 101,
  grow3UnLockDay: 201,
  /** Bridge levels that each add one step of game speed. */
  gameSpeedUnLock: [20],

  // Daily challenges: attempts per day, maps, and the kills in one challenge that open the next
  /** Only the first is read: all challenges share their attempts. */
  gameModeLimitNum: [2, 2, 2],
  /** The third is no challenge's. */
  gameModeMapIdList: [[10001], [20001], [30001], [40001], [70001], [70002]],
  gameMode2Limit: 400,
  gameMode3Limit: 400,
  gameMode5Limit: 400,

  // Endless defence
  endLessMapList: [[30001], [30002], [30003], [30004]],
  /** Waves between two choices of a skill. */
  endLessSkillNum: 4,
  /** Food and oil for a sweep; a run costs the same oil. */
  endLessMopUpCost: [1000, 10],

  // Attempts of the other modes a day
  /** Nothing limits the hard mode by it. */
  hardFreeNum: 10,
  rankModeGameNum: 3,
  pvpModeGameNum: 15,
  newPlayerpvpModeGameNum: 15,

  // Zombies alive at once
  maxCommonMonNum: 47,
  rankModeMaxMonNum: 47,
  /** Nothing reads it. */
  maxCommonMonNum_ios: 47,
  /** Share of a map's zombies to kill before its exit opens. */
  killRatioTarget: 0.8,

  // Boss trial: a new round every 3 days from the start time on, with the next boss of the list
  bossTestStartTime: Date.parse('2023-09-02T00:00+08:00'),
  bossTestIdList: [169],
  bossInitHp: 8_000_000_000,

  // Spring trial
  newYearbossTestIdList: [194, 195, 196, 197, 198],
  newYearBossTestDayNum: 10,
};
