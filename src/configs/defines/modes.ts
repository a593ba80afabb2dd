/** Unlock days and limits of modes and features. All days are game days. */
export const modes = {
  // Unlock days
  newPlayerPvpModeUnlockDay: 10,
  challengeUnLockDay: 15,
  /** Also unlocks chips. */
  endLessModeUnLockDay: 20,
  pvpModeUnlockDay: 20,
  propUnLockDay: 20,
  rankModeUnlockDay: 25,
  hardModUnLockDay: 40,
  cataclysmModeUnlockDay: 50,
  bossTestModeUnlockDay: 50,
  nianBossTest: 50,
  /** Unlocks the discounts on chips. */
  discount3GiftUnLockDay: 61,
  /** Unlocks the material pass. */
  materialUnLockDay: 96,
  propPassCehckUnLockDay: 96,
  brokenBrigdemModeUnlockDay: 100,
  /** Unlocks the second growth fund. `grow3UnLockDay` unlocks the third one. */
  grow2UnLockDay: 101,
  grow3UnLockDay: 201,
  /** Levels of the broken bridge that unlock a higher game speed. */
  gameSpeedUnLock: [20],

  // Daily challenges. `gameModeLimitNum` is the number of attempts per day
  /** Only the first number is used, because all challenges share their attempts. */
  gameModeLimitNum: [2, 2, 2],
  /** Maps of the challenges. The third entry doesn't belong to a challenge. */
  gameModeMapIdList: [[10001], [20001], [30001], [40001], [70001], [70002]],
  gameMode2Limit: 400,
  gameMode3Limit: 400,
  gameMode5Limit: 400,

  // Endless defence
  endLessMapList: [[30001], [30002], [30003], [30004]],
  /** Number of waves after which the player chooses another skill. */
  endLessSkillNum: 4,
  /** Price of a sweep in food and oil. A normal run costs the same amount of oil. */
  endLessMopUpCost: [1000, 10],

  // Daily attempts in other modes
  /** Currently unused. */
  hardFreeNum: 10,
  rankModeGameNum: 3,
  pvpModeGameNum: 15,
  newPlayerpvpModeGameNum: 15,

  // Maximum number of living zombies
  maxCommonMonNum: 47,
  rankModeMaxMonNum: 47,
  /** Currently unused. */
  maxCommonMonNum_ios: 47,
  /** Fraction of a map's zombies that must be killed before the exit opens. */
  killRatioTarget: 0.8,

  // Boss trial. A new round starts every 3 days, with the next boss in the list
  bossTestStartTime: Date.parse('2023-09-02T00:00+08:00'),
  bossTestIdList: [169],
  bossInitHp: 8_000_000_000,

  // Spring trial
  newYearbossTestIdList: [194, 195, 196, 197, 198],
  newYearBossTestDayNum: 10,
};
