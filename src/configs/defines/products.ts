import { inclusiveRange } from './inclusiveRange';

const ids = (first: number, last: number): string[] => inclusiveRange(first, last).map(String);

const discountGiftWeaponList = [
  ['102', '103', '107', '108'],
  ['105', '106', '109', '110'],
];
const discountGiftSlugList = [
  ['111', '119', '112'],
  ['116', '113', '118'],
  ['114', '117', '115'],
  ['120', '128', '121'],
  ['125', '122', '127'],
  ['123', '126', '124'],
];
const discountGiftList = [
  ...ids(25, 30),
  ...ids(98, 101),
  '33',
  'weapon_1',
  '104',
  '34',
  'weapon_2',
  ...discountGiftSlugList.map((_, i) => `slug_${i + 1}`),
];

/**
 * Paid products by feature. What a purchase delivers follows from the list that its id stands in; in some lists also
 * from its index, which is then the tier, the fund or the card.
 */
export const products = {
  /** Gem packs, doubled at the first purchase. */
  shopDoubleList: ids(1, 6),
  /** Gem packs for players with too few gems; each is better than the one before. */
  newPlayerGift: ids(7, 13),
  /** Normal, super, permanent. */
  monthCardList: ['14', '15', '153'],
  passCheckList: ['16', '17'],
  firstGiftIDList: ids(18, 24),

  /** Slots of the discount screen. `weapon_1` or `slug_3` is a group of gifts that alternate. */
  discountGiftList,
  discountGiftWeaponList,
  discountGiftSlugList,
  allDiscountGiftList: [
    ...discountGiftList.filter((id) => !id.includes('_')),
    ...discountGiftWeaponList.flat(),
    ...discountGiftSlugList.flat(),
  ],

  growthFundList: ['31', '32', '36', '37', '55', '56', '150', '151'],
  celebrateSignGift: '38',
  celebrateGiftList: [...ids(39, 42), '57', '58'],
  openBoxSignGift: '43',
  openBoxGiftList: ids(44, 49),
  turnTableGiftList: ids(50, 54),
  /** By chapter. */
  chapterGiftList: [...ids(59, 62), ...ids(67, 81)],
  /** All three tiers at once, then one by one. */
  threeDayGiftList: ['66', '63', '64', '65'],
  /** Each pays for a row of the chain of gifts. */
  snakeGiftList: ids(82, 89),
  carnivalGiftList: ids(90, 93),
  /** Seven days at once, then the daily deals. */
  dailyDealGiftList: ids(94, 97),
  cardPassCheck: '129',
  cardGiftList: ids(130, 133),
  killGiftList: ids(134, 137),
  breakGiftList: ids(138, 141),
  openBoxTwoSignGift: '142',
  openBoxTwoGiftList: ids(143, 148),
  roleBreakPassCheck: '149',
  selfChooseGiftId: '152',
  openBlindBoxSignGift: '154',
  openBlindBoxGiftList: ids(155, 160),
  propGiftList: ids(161, 164),
  propEquityCard: '165',
  refineGiftList: ids(166, 169),
  materialPassCheck: '170',
  /** Of the key draw: its packs, and one of the two products that open its paid days. */
  newYearGift: ids(171, 176),
  newOpenBoxGift: '177',
  propPassCheck: '178',
  crystalGiftList: ids(179, 182),
  /** Vouchers. */
  daiJinQuanList: ids(183, 194),
  robotPet: '195',
};
