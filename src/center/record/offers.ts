import type { CommonGetDt } from '../../libs/payloads';
import type { Dict, Time } from './parts';

export interface ShopSlot {
  /** Row of the shop table; 0 is the slot of free gems. */
  id: number;
  /** Tenths of the price. */
  daZhe: number;
  isBuy: boolean;
}

export interface MonthCardState {
  /** The player has the card, and it still runs. */
  getState: boolean;
  /** Time of the last claim or daily reset. */
  lastRecord: Time;
  /** Time of the purchase; a further one while the card runs moves it on by the card's days. */
  getRecord: Time;
  /** Today's reward was claimed. */
  isGet: boolean;
}

/** State of a reward: not bought, not reached yet, ready to be claimed, claimed. */
export const rewardState = { notBought: 0, locked: 1, claimable: 2, claimed: 3 } as const;

export interface PassRewardCell {
  type: number;
  id: number;
  num: number;
  /** Of `rewardState`. */
  status: number;
  /** 1: it is claimed by watching a video. */
  isNeedVideo: number;
}

/** The battle pass. */
export interface PassCheckInfo {
  id: number;
  level: number;
  pointNum: number;
  /** Row of the table with its rewards. */
  rewardId: number;
  /** By track from 1, rewards by level from 1. `status` 1: the player has the track. */
  passList: Dict<{ reward: Dict<PassRewardCell>; status: number }>;
  /** A paid track was bought: points count twice. */
  isDouble: boolean;
  /** Points that each level takes. */
  pointInfo: number[];
  /** Hours by which the workshops keep producing longer while the game is closed. */
  addOffLineTime: number;
  /** Oil that it adds to the maximum. */
  addMaxOil: number;
}

/** One of the small passes. */
export interface PassCheckState {
  id: number;
  level: number;
  pointNum: number;
  /** The paid rewards are bought. */
  isBuySpecial: boolean;
  /** Levels whose free rewards were claimed, and whose paid ones. */
  getFreeList: number[];
  getMoneyList: number[];
}

export interface ZombieCardPassState extends PassCheckState {
  /** Nothing reads it. */
  addMaxOil: number;
  /** Start and days of the automatic research. */
  buySeverTime: Time;
  autoDayNum: number;
}

export interface OffersRecord {
  refreshShopDt: ShopSlot[];
  refreshShopTime: Time;
  /** Day of `refreshRefreShopNum`: how often the goods were replaced for a video. */
  refreshRefreShopTime: Time;
  /** When free gems were last put on the shelf. */
  refreshShopVideoTime: Time;
  refreshRefreShopNum: number;
  /** Nothing reads it. */
  shopVideoToBuyGold: Time;
  /** Gem packs whose doubled first purchase is over. */
  doubleGemList: string[];
  /** For players with too few gems: purchases of the best pack, and which pack comes next, from 0. */
  newPlayerGiftGet: { getNum: number; giftGrade: number };
  /** The pack that was last offered to a player with too few gems. Nothing reads it. */
  newPlayerGift: string;
  /** The cards for 7 days, for 30, and for good. */
  normalMonthCard: MonthCardState;
  superMonthCard: MonthCardState;
  eternityCard: MonthCardState;
  passCheckInfo: PassCheckInfo | null;
  /**
   * The small passes: for zombie cards, hero breakthroughs, material and props. Their points are spent serum, boss
   * trials, kills, and draws of props.
   */
  cardPassCheckInfo: ZombieCardPassState;
  roleBreakPassCheckInfo: PassCheckState;
  materialPassCheck: PassCheckState;
  propPassCheck: PassCheckState;
  /** The first gift has opened by itself once. */
  isShowFirstGift: boolean;
  /** Tiers of the first gift that were bought, and that were claimed. */
  firsGiftGet: number;
  firsGiftReward: number;
  /** When it was last looked at. */
  isFirstGiftRedTime: Time;
  /** Something was bought for money, not with vouchers. */
  isFirstCharge: boolean;
  /** Orders that were delivered into this save. */
  deliveredOrders: string[];
  /** Orders of an event's paid sign-in rewards: order number -> the run of the event to which they belong. */
  trackOrders: Dict<number>;
  /** Gift codes whose rewards were credited. */
  usedCodes: string[];
  /** The gift code that was asked for and not answered yet, or ''. */
  askedCode: string;
  /** Boxes from which the player still has to choose. */
  toChoose: CommonGetDt[];
  /** Rewards of each used code, in case another device's save lacks them. */
  codePays: Dict<string[]>;
  /** Today's purchases by slot from 1. */
  discountGift: Dict<number>;
  discountGiftTime: Time;
  /** Purchases of this week, for products with a weekly limit. */
  boughtThisWeek: Dict<number>;
  isGrowthFundBuy: {
    normalGrowthFund: boolean;
    highGrowthFund: boolean;
    normalGrowthFund2: boolean;
    highGrowthFund2: boolean;
    normalGrowthFund3: boolean;
    highGrowthFund3: boolean;
  };
  /** Milestones (game days) whose reward was claimed, by track of the funds. */
  growthGetTarget: {
    normalGrowthLevel: number[];
    highGrowthLevel: number[];
    normalGrowthLevel2: number[];
    highGrowthLevel2: number[];
    normalGrowthLevel3: number[];
    highGrowthLevel3: number[];
  };
  /** The growth fund that went on sale last was looked at. */
  growthHighRed: boolean;
  /** `isShow`: the player has looked at it. */
  isSpecialFundBuy: { normal: boolean; high: boolean; isShow: boolean };
  /** Milestones (of `specialFundOil`) whose reward was claimed, by track. */
  specialFundGetTarget: { normal: number[]; high: number[] };
  /** How often oil was spent, however much: for sorties, other runs and sweeps. */
  specialFundOil: number;
  selfChooseRoleGift: {
    /** It was bought. */
    getState: boolean;
    startTime: Time;
    /** The offer runs. */
    isInTime: boolean;
    /** It has opened by itself once, which it does only with `isDebug`. */
    isShow: boolean;
    /** The offer has been started once. Whether it still runs is `isInTime`. */
    isOffered: boolean;
    /** By order, the hero who was selected when it was created. */
    ordered: Dict<number>;
  };
  /** Chapters, from 0, whose pack was bought. */
  chapterGiftIndexList: number[];
  /** Of each of the three gifts: whether it was bought, the claims that are open, and those made. */
  threeDayGift: { giftFlag: number[]; canGetNum: number[]; overGetNum: number[]; lastTime: Time[] };
  /** They have opened by themselves once. */
  isShowThreeDayGift: boolean;
  /** One of them was bought. */
  threeDayGiftGet: boolean;
  /** The snake gift's chain: steps claimed today, and rows whose paid step was bought. */
  snakeGiftInfo: { getNum: number; buyGiftIdList: number[]; lastLoginTime: Time };
  dailyDealInfo: {
    lastLoginTime: Time;
    /** Cards of the daily deal's screen, by number: those claimed today, and those bought today. */
    getOverReward: number[];
    buyGiftList: number[];
    /** All cards were bought together for some days, and how many of these have passed. */
    isBuyAll: boolean;
    dayNum: number;
  };
}

const monthCard = (): MonthCardState => ({ getState: false, lastRecord: 0, getRecord: 0, isGet: false });

const pass = (): PassCheckState => ({
  id: 1,
  level: 0,
  pointNum: 0,
  isBuySpecial: false,
  getFreeList: [],
  getMoneyList: [],
});

export const offers = (now: Time): OffersRecord => ({
  refreshShopDt: [],
  refreshShopTime: 0,
  refreshRefreShopTime: 0,
  refreshShopVideoTime: 0,
  refreshRefreShopNum: 0,
  shopVideoToBuyGold: 0,
  doubleGemList: [],
  newPlayerGiftGet: { getNum: 0, giftGrade: 0 },
  newPlayerGift: '',
  normalMonthCard: monthCard(),
  superMonthCard: monthCard(),
  eternityCard: monthCard(),
  passCheckInfo: null,
  cardPassCheckInfo: { ...pass(), addMaxOil: 0, buySeverTime: 0, autoDayNum: 0 },
  roleBreakPassCheckInfo: pass(),
  materialPassCheck: pass(),
  propPassCheck: pass(),
  isShowFirstGift: false,
  firsGiftGet: 0,
  firsGiftReward: 0,
  isFirstGiftRedTime: 0,
  isFirstCharge: false,
  deliveredOrders: [],
  trackOrders: {},
  usedCodes: [],
  askedCode: '',
  toChoose: [],
  codePays: {},
  discountGift: {},
  discountGiftTime: 0,
  boughtThisWeek: {},
  isGrowthFundBuy: {
    normalGrowthFund: false,
    highGrowthFund: false,
    normalGrowthFund2: false,
    highGrowthFund2: false,
    normalGrowthFund3: false,
    highGrowthFund3: false,
  },
  growthGetTarget: {
    normalGrowthLevel: [],
    highGrowthLevel: [],
    normalGrowthLevel2: [],
    highGrowthLevel2: [],
    normalGrowthLevel3: [],
    highGrowthLevel3: [],
  },
  growthHighRed: false,
  isSpecialFundBuy: { normal: false, high: false, isShow: false },
  specialFundGetTarget: { normal: [], high: [] },
  specialFundOil: 0,
  selfChooseRoleGift: {
    getState: false,
    startTime: 0,
    isInTime: false,
    isShow: false,
    isOffered: false,
    ordered: {},
  },
  chapterGiftIndexList: [],
  threeDayGift: { giftFlag: [0, 0, 0], canGetNum: [0, 0, 0], overGetNum: [0, 0, 0], lastTime: [0, 0, 0] },
  isShowThreeDayGift: false,
  threeDayGiftGet: false,
  snakeGiftInfo: { getNum: 0, buyGiftIdList: [0], lastLoginTime: now },
  dailyDealInfo: { lastLoginTime: now, getOverReward: [], buyGiftList: [], isBuyAll: false, dayNum: 0 },
});
