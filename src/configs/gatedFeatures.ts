/** Features whose unlock day is set by the operator, in the same order as the values in `daysControl`. */
export const GATED_FEATURES = [
  'carnival',
  'discount',
  'chapterPacks',
  'giftChain',
  'dailyDeal',
  'threeDayGift',
  'celebration',
  'turnTable',
  'keyDraw',
  'blindBox',
] as const;
export type GatedFeature = (typeof GATED_FEATURES)[number];
