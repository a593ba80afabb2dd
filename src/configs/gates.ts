/** Features whose opening day the operator sets, in the order of his `daysControl`. */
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
