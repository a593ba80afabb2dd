const DAY = 86_400_000;

/** Events that come and go, here called activities. A start day is the first game day on which an event can show. */
export const activities = {
  /** The newcomers' six days begin on this day, that of the first sign-in being 1. */
  qirishjian: 1,

  // Celebration
  celebrationStarDay: 5,
  celebrateTime: 5 * DAY,
  /** Rows, and columns, of its board. */
  celebrationRowColumn: 5,
  /** Gems for another day of its sign-in at once. The blind box has the price of the key draw, `openBoxTwoSignCost`. */
  celebrateSignCost: 100,
  /** Draws for each coin of the better kind. */
  celebrationLimitNum: 35,

  // The pots (`openBox`), the key draw (`openBoxTwo`, `openBoxThree`), blind box, turntable
  openBoxStartDay: 5,
  openBoxSignCost: 100,
  openBoxTwoStartDay: 5,
  openBoxTwoSignCost: 100,
  /** Nothing reads it. */
  openBoxTwoLimitNum: 350,
  /** The same as `celebrationLimitNum`, for the key draw; below for the blind box. */
  openBoxThreeLimitNum: 35,
  openBlindBoxStartDay: 5,
  blindBoxLimitNum: 35,
  /** Draws that each floor of a blind box takes: one of each list, by chance. */
  blindBoxDrawNeed: [
    [8, 9, 10],
    [5, 6],
    [2, 3],
  ],
  turnTableStartDay: 5,

  // Offers
  /** Game day from which the chain of gifts can show. Its cards wind over the screen like a snake. */
  snakeGiftStartDay: 5,
  /** The weapon and chip gifts change every 3 days from here on. */
  discountStartTime: Date.parse('2023-06-30T00:00+08:00'),
  /** Purchases a day of each discount gift, by its place in `discountGiftList`. */
  discountGiftLimitNum: Array.from({ length: 21 }, () => 5),

  // Kill-drop event
  /** Chance in percent that a kill drops its money. */
  killRewardShowNum: 7,
  killRewardMaxMoneyOneDay: 100,

  /** The first carnival; each lasts 10 days. */
  startCarnivalTime: Date.parse('2023-09-08T00:00+08:00'),
};
