import type { CommonGetDt } from '../../libs/payloads';
import type { Dict, Time } from './parts';

export interface ShopSlot {
  /** Row of the shop table, or 0 for free gems. */
  id: number;
  /** Discounted price in tenths of the full price. 10 means no discount. */
  daZhe: number;
  isBuy: boolean;
}

export interface MonthCardState {
  /** Whether the player has a card that hasn't expired. */
  getState: boolean;
  /** Time of the last claim or daily reset. */
  lastRecord: Time;
  /**
   * Time of the purchase. If the player buys another card before this one expires, the duration of a card is added to
   * this time.
   */
  getRecord: Time;
  /** Whether the player has claimed today's reward. */
  isGet: boolean;
}

export const rewardState = { notBought: 0, locked: 1, claimable: 2, claimed: 3 } as const;

export interface PassRewardCell {
  type: number;
  id: number;
  num: number;
  /** A value of `rewardState`. */
  status: number;
  /** 1 if the player must watch a video to claim the reward. */
  isNeedVideo: number;
}

/** The battle pass. */
export interface PassCheckInfo {
  id: number;
  level: number;
  pointNum: number;
  /** Which of the table's reward sets this pass uses, from 1. */
  rewardId: number;
  /**
   * The tracks of the pass, numbered from 1. `reward` contains the rewards of a track by level, also numbered from 1.
   * `status` is 1 if the player owns the track.
   */
  passList: Dict<{ reward: Dict<PassRewardCell>; status: number }>;
  /** Whether points count double, because the player has bought a paid track. */
  isDouble: boolean;
  /** Points required for each level. */
  pointInfo: number[];
  /** Additional hours for which the workshops keep producing while the game is closed. */
  addOffLineTime: number;
  /** Amount by which the pass raises the maximum oil. */
  addMaxOil: number;
}

/** One of the small passes. */
export interface PassCheckState {
  id: number;
  level: number;
  pointNum: number;
  /** Whether the player has bought the paid rewards. */
  isBuySpecial: boolean;
  /** Levels whose free reward has been claimed. `getMoneyList` contains those whose paid rewards have been claimed. */
  getFreeList: number[];
  getMoneyList: number[];
}

export interface ZombieCardPassState extends PassCheckState {
  /** Currently unused. */
  addMaxOil: number;
  /** Start of the automatic research, which lasts `autoDayNum` days. */
  buySeverTime: Time;
  autoDayNum: number;
}

export interface OffersRecord {
  refreshShopDt: ShopSlot[];
  refreshShopTime: Time;
  /**
   * Day for which `refreshRefreShopNum` is valid. That field counts how often the player has refreshed the shop by
   * watching a video.
   */
  refreshRefreShopTime: Time;
  /** Time when free gems were last offered. */
  refreshShopVideoTime: Time;
  refreshRefreShopNum: number;
  /** Currently unused. */
  shopVideoToBuyGold: Time;
  /** Gem packs that the player has already bought once. Only the first purchase of each pack is doubled. */
  doubleGemList: string[];
  /**
   * Packs for players with too few gems. `getNum` is the number of purchases of the best pack, and `giftGrade` is the
   * index of the next pack.
   */
  newPlayerGiftGet: { getNum: number; giftGrade: number };
  /** The last pack offered to a player with too few gems. Currently unused. */
  newPlayerGift: string;
  /** The 7-day card, the 30-day card and the permanent card. */
  normalMonthCard: MonthCardState;
  superMonthCard: MonthCardState;
  eternityCard: MonthCardState;
  passCheckInfo: PassCheckInfo | null;
  /**
   * The small passes for zombie cards, hero breakthroughs, material and props. Players earn their points by spending
   * serum, playing boss trials, killing zombies and drawing props, respectively.
   */
  cardPassCheckInfo: ZombieCardPassState;
  roleBreakPassCheckInfo: PassCheckState;
  materialPassCheck: PassCheckState;
  propPassCheck: PassCheckState;
  /** Whether the screen of the first gift has already been opened automatically. */
  isShowFirstGift: boolean;
  /** Number of tiers of the first gift that the player has bought. `firsGiftReward` is the number of tiers claimed. */
  firsGiftGet: number;
  firsGiftReward: number;
  /** Time when the player last looked at the first gift. */
  isFirstGiftRedTime: Time;
  /** Whether the player has bought anything for real money. Purchases with vouchers don't count. */
  isFirstCharge: boolean;
  /** Orders whose goods have been credited. */
  deliveredOrders: string[];
  /**
   * Orders for the paid sign-in rewards of events. Maps each order number to the event run in which the order was
   * placed.
   */
  trackOrders: Dict<number>;
  /** Gift codes whose rewards have been credited. */
  usedCodes: string[];
  /** The gift code that has been sent to the service but not answered yet. Empty if there is none. */
  askedCode: string;
  /** Boxes from which the player still has to choose an item. */
  toChoose: CommonGetDt[];
  /** Rewards of each used code. If a device keeps its own save instead of this one, it still credits these rewards. */
  codePays: Dict<string[]>;
  /** Number of discount gifts bought today, by slot from 1. */
  discountGift: Dict<number>;
  discountGiftTime: Time;
  /** Number of purchases this week, for products with a weekly limit. */
  boughtThisWeek: Dict<number>;
  isGrowthFundBuy: {
    normalGrowthFund: boolean;
    highGrowthFund: boolean;
    normalGrowthFund2: boolean;
    highGrowthFund2: boolean;
    normalGrowthFund3: boolean;
    highGrowthFund3: boolean;
  };
  /** Milestones (game days) whose reward has been claimed, for each track of the funds. */
  growthGetTarget: {
    normalGrowthLevel: number[];
    highGrowthLevel: number[];
    normalGrowthLevel2: number[];
    highGrowthLevel2: number[];
    normalGrowthLevel3: number[];
    highGrowthLevel3: number[];
  };
  /** Whether the player has seen the newest growth fund. */
  growthHighRed: boolean;
  /** `isShow` is true if the player has seen the fund. */
  isSpecialFundBuy: { normal: boolean; high: boolean; isShow: boolean };
  /** Milestones (values of `specialFundOil`) whose reward has been claimed, by track. */
  specialFundGetTarget: { normal: number[]; high: number[] };
  /** How often the player has spent oil on sorties, other runs and sweeps, no matter how much. */
  specialFundOil: number;
  selfChooseRoleGift: {
    /** Whether the player has bought the offer. */
    getState: boolean;
    startTime: Time;
    /** Whether the offer is currently active. */
    isInTime: boolean;
    /** Whether the offer's screen has already been opened automatically. This only happens with `isDebug`. */
    isShow: boolean;
    /** Whether the offer has ever been active. */
    isOffered: boolean;
    /** The selected hero for each order, by order number. */
    ordered: Dict<number>;
  };
  /** Chapters whose pack the player has bought. The first chapter is 0. */
  chapterGiftIndexList: number[];
  /**
   * State of the three tiers. `giftFlag` is 1 if the player has bought the tier. `canGetNum` is how often it can be
   * claimed now, and `overGetNum` is how often it has been claimed.
   */
  threeDayGift: { giftFlag: number[]; canGetNum: number[]; overGetNum: number[]; lastTime: Time[] };
  /** Whether the gift's screen has already been opened automatically. */
  isShowThreeDayGift: boolean;
  /** Whether the player has bought any of the tiers. */
  threeDayGiftGet: boolean;
  /**
   * Today's gift chain. `getNum` is the number of steps claimed today. `buyGiftIdList` contains the table rows whose
   * paid step has been bought.
   */
  snakeGiftInfo: { getNum: number; buyGiftIdList: number[]; lastLoginTime: Time };
  dailyDealInfo: {
    lastLoginTime: Time;
    /** Indexes of the deals that the player has claimed today. `buyGiftList` contains those bought today. */
    getOverReward: number[];
    buyGiftList: number[];
    /**
     * Whether the player has bought the bundle of all deals. `dayNum` is the number of days used so far. Only days on
     * which the game is played count.
     */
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
