const DAY = 86_400_000;

/** Settings of limited-time events. A start day is the first game day on which the event can appear. */
export const activities = {
  /** Day on which the newcomers' six-day event starts. The day of the first check-in is day 1. */
  qirishjian: 1,

  // Celebration
  celebrationStarDay: 5,
  celebrateTime: 5 * DAY,
  /** Number of rows and columns on the celebration's board. */
  celebrationRowColumn: 5,
  /**
   * Price in gems for unlocking the celebration's next check-in day early. `openBoxSignCost` is the same for the pots,
   * and `openBoxTwoSignCost` for the key draw and the blind box.
   */
  celebrateSignCost: 100,
  /** Number of draws that earn a gold coin. */
  celebrationLimitNum: 35,

  // Pots (`openBox`), key draw (`openBoxTwo`, `openBoxThree`), blind box, turntable
  openBoxStartDay: 5,
  openBoxSignCost: 100,
  openBoxTwoStartDay: 5,
  openBoxTwoSignCost: 100,
  /** Currently unused. */
  openBoxTwoLimitNum: 350,
  /** Number of draws that earn a gold coin in the key draw. The blind box uses `blindBoxLimitNum`. */
  openBoxThreeLimitNum: 35,
  openBlindBoxStartDay: 5,
  blindBoxLimitNum: 35,
  /** Number of draws required on each floor of the blind box. One number per floor is chosen at random. */
  blindBoxDrawNeed: [
    [8, 9, 10],
    [5, 6],
    [2, 3],
  ],
  turnTableStartDay: 5,

  // Offers
  /** First game day of the gift chain, whose cards are arranged in the shape of a snake. */
  snakeGiftStartDay: 5,
  /** Start of the first period for weapon and chip gifts, which change every 3 days. */
  discountStartTime: Date.parse('2023-06-30T00:00+08:00'),
  /** Maximum number of daily purchases for each gift in `discountGiftList`. */
  discountGiftLimitNum: Array.from({ length: 21 }, () => 5),

  // Kill-drop event
  /** Probability in percent that a killed zombie drops the event's currency. */
  killRewardShowNum: 7,
  killRewardMaxMoneyOneDay: 100,

  /** Start of the first carnival. Each carnival lasts 10 days. */
  startCarnivalTime: Date.parse('2023-09-08T00:00+08:00'),
};
