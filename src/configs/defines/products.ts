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
 * Ids of paid products by feature. The list that contains a product determines what the player gets. In some lists, a
 * product's index is also the index of its tier, fund or card.
 */
export const products = {
  /** Gem packs that give twice the amount on the first purchase. */
  shopDoubleList: ids(1, 6),
  /** Gem packs that are offered to players who don't have enough gems. Each pack is better than the previous one. */
  newPlayerGift: ids(7, 13),
  /** Month cards: normal, super and permanent. */
  monthCardList: ['14', '15', '153'],
  passCheckList: ['16', '17'],
  firstGiftIDList: ids(18, 24),

  /**
   * Products on the discount screen. Names such as `weapon_1` and `slug_3` stand for a group of gifts that alternate.
   */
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
  chapterGiftList: [...ids(59, 62), ...ids(67, 81)],
  /** The bundle of all three tiers, followed by the individual tiers. */
  threeDayGiftList: ['66', '63', '64', '65'],
  /** Products in the gift chain. Each unlocks one row. */
  snakeGiftList: ids(82, 89),
  carnivalGiftList: ids(90, 93),
  /** The bundle for seven days, followed by the daily deals. */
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
  /** Products of the key draw: its packs, and one of the two products that unlock the paid check-in rewards. */
  newYearGift: ids(171, 176),
  newOpenBoxGift: '177',
  propPassCheck: '178',
  crystalGiftList: ids(179, 182),
  /** Vouchers. */
  daiJinQuanList: ids(183, 194),
  robotPet: '195',
};
