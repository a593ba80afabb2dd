/** Features whose opening day the operator sets, in the order of his `daysControl`. */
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
