/** Features that open on a day of their own, in the order in which the operator's `daysControl` lists them. */
export const GATES = [
  'carnival',
  'discount',
  'chapterPacks',
  'snakeGift',
  'dailyDeal',
  'threeDayGift',
  'celebration',
  'turnTable',
  'keyDraw',
  'blindBox',
] as const;
export type Gate = (typeof GATES)[number];
