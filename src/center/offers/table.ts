import { defines, enums } from '../../configs';
import type { BusEvent } from '../../libs/Emitter';
import type { CommonGetDt } from '../../libs/payloads';
import { EVENT_IDS, EVENTS, type CampButton, type EventId, type SignEventId } from '../events/table';
import type { GameMgr } from '../gameMgr/GameMgr';
import type { GameTool } from '../gameTool/GameTool';
import type { GD } from '../GD';
import { addOnce } from '../hub/bags';
import { PASSES, passKind, type PassKind } from '../hub/passes';
import { PURCHASE_SOURCE } from './gifts';

const { commonType: kind, topValueType: item, uiWindowType } = enums;
/** Ids of the avatar frames that come with the permanent month card, the larger battle pass and the funds. */
const FRAMES = { card: 3, pass: 2, fund: 4 };
/** Index of the battle pass that includes an avatar frame. Players who already have the frame get gems. */
const PASS_WITH_FRAME = 1;
const ROBOT_PET = 1;
/** First game day with a button for the growth funds. */
const FUND_DAY = 12;
/** State of the first gift if everything is bought and claimed. */
const ALL_CLAIMED = 2;

export type OfferTest = (gd: GD, product: string, index: number) => boolean;

/** The offer's button at the side of the camp. */
interface OfferEntry extends CampButton {
  isShown?(gd: GD): boolean;
  /** Whether the badge is visible. `changeEvent` is emitted when that changes. */
  hasBadge?(game: GameMgr): boolean;
  changeEvent: Exclude<BusEvent, 'onUpdateRedPoint'>;
  /** Whether the offer also causes a badge on the camp's tab. Defaults to `hasBadge`. */
  hasCampBadge?(game: GameMgr): boolean;
  /** Whether the button also works while the game is paused. */
  opensWhilePaused?: boolean;
}

/** A group of products that are delivered and limited in the same way. */
export interface Offer {
  /** Product ids in the order in which they are offered. The catalogue contains their prices and contents. */
  products: readonly string[];
  /**
   * Delivers a product. Returns the rewards to show, or null if nothing could be delivered. `index` is the product's
   * index in `products`.
   */
  deliver(gd: GD, product: string, index: number, gameOrder?: string | null): CommonGetDt[] | null | void;
  /** Called when an order is created, to save the player's choice at that time. */
  onOrder?(gd: GD, gameOrder: string): void;
  /**
   * Whether the player already owns everything in the product. If it is delivered again, the player gets gems instead.
   */
  isOwned?: OfferTest;
  /** Whether the product is currently not for sale. If it is delivered anyway, the player still gets its contents. */
  isSoldOut?: OfferTest;
  /** Maximum number of purchases of each product per day. `boughtToday` returns how many the player has made today. */
  dailyLimit?(product: string): number;
  boughtToday?(gd: GD, product: string): number;
  /** Maximum number of purchases of each product per week. */
  weeklyLimit?: number;
  /** The offer is available only during this event. */
  event?: EventId;
  /** First game day on which the offer is available. */
  fromDay?: number;
  /** Updates the offer's badge. */
  checkBadge?(tool: GameTool): void;
  entry?: OfferEntry;
}

export const gems = (cNum: number): CommonGetDt => ({ cType: kind.item, cId: item.gem, cNum });
/** The rate of the smallest pack. */
const GEMS_PER_YUAN = 10;

/** Credits the product's price in gems. Used if its contents can't be delivered or the player already owns them. */
export const creditInGems = (gd: GD, product: string): CommonGetDt[] | null => {
  const cNum = Math.round(((gd.productIdToReward[product]?.price ?? 0) / 100) * GEMS_PER_YUAN);
  return cNum > 0 ? gd.gameTool.creditRewards([gems(cNum)], PURCHASE_SOURCE) : null;
};

const deliverContents: Offer['deliver'] = (gd, product) => gd.getRewardByProId(product);

/** The avatar frame as a reward, or nothing if the player already has it. */
const frameReward = (gd: GD, cId: number): CommonGetDt[] =>
  gd.netData.playerHeadFrameIdBag.includes(cId) ? [] : [{ cType: kind.headFrame, cId, cNum: 1 }];

const pass = (product: string, passType: PassKind): Offer => ({
  products: [product],
  deliver: (gd) => gd.unlockPaidTrack(passType),
  isOwned: (gd) => gd.passRecord(passType).isBuySpecial,
  fromDay: PASSES[passType].fromDay,
});

const WEAPONS_AND_CHIPS = { weapon: defines.discountGiftWeaponList, slug: defines.discountGiftSlugList };
/** Number of the slot, from 1, whose daily limit applies to a discounted product. */
function discountSlot(product: string): number {
  const names = Object.entries(WEAPONS_AND_CHIPS).map(
    ([name, lists]) => `${name}_${lists.findIndex((list: readonly string[]) => list.includes(product)) + 1}`,
  );
  return defines.discountGiftList.findIndex((slot) => [product, ...names].includes(slot)) + 1;
}

/**
 * Everything sold for money, except the products of events (`EVENT_OFFERS`). Each product belongs to exactly one offer.
 * A new offer needs a row here and a screen.
 */
const OFFER_TABLE = {
  /** The first purchase of each pack is doubled. Later purchases include a small extra. */
  gems: {
    products: defines.shopDoubleList,
    deliver(gd, product) {
      const { rewardNum = 0, itemList = [] } = gd.productIdToReward[product] ?? {};
      const extra = itemList
        .filter(({ itemId }) => itemId === 'extradiamond')
        .reduce((sum, { itemNum }) => sum + itemNum, 0);
      const isFirst = !gd.netData.doubleGemList.includes(product);
      gd.setShopDouble(product);
      return gd.gameTool.creditRewards([gems(rewardNum + (isFirst ? rewardNum : extra))], PURCHASE_SOURCE);
    },
  },
  /** Offered to players with too few gems. After each purchase, the next offer is a better pack, up to the best one. */
  moreGems: {
    products: defines.newPlayerGift,
    deliver(gd, product) {
      gd.upPlayerGiftGet();
      gd.emit('newPlayerGiftClose');
      return gd.gameTool.creditRewards([gems(gd.productIdToReward[product]?.rewardNum ?? 0)], PURCHASE_SOURCE);
    },
  },
  vouchers: {
    products: defines.daiJinQuanList,
    deliver(gd, product) {
      const cNum = gd.productIdToReward[product]?.rewardNum ?? 0;
      return gd.gameTool.creditRewards([{ cType: kind.item, cId: item.daiJinQuan, cNum }], PURCHASE_SOURCE);
    },
  },

  // Cards, passes, funds

  monthCards: {
    products: defines.monthCardList,
    deliver(gd, _, index) {
      [gd.getNormalMonthCard, gd.getSuperMonthCard, gd.getEntrnalCard][index].call(gd);
      const rewards = [
        gems(defines.monthCardRewardList[index][0]),
        ...(index === 2 ? frameReward(gd, FRAMES.card) : []),
      ];
      const received = gd.gameTool.creditRewards(rewards, PURCHASE_SOURCE);
      // The card has raised the maximum amount of oil.
      if (index > 0) gd.emit('onOilChange');
      gd.emit('onMonthCardReward', index + 1);
      return received;
    },
    isSoldOut: (gd, _, index) => gd.monthCards()[index].getState,
    checkBadge: (tool) => tool.isHaveRed_monthCard(),
    entry: {
      name: 'btn_mothCard',
      text: '月卡',
      icon: 'month',
      opens: 'ui_monthCard',
      side: 'right',
      hasBadge: (game) => game.isweekCardRed || game.isMonthCardRed || game.isEntrnalCardRed,
      hasCampBadge: (game) => game.isweekCardRed || game.isMonthCardRed,
      changeEvent: 'onUpdateAllCanMonthCardReward_cb',
    },
  },
  battlePass: {
    products: defines.passCheckList,
    deliver(gd, _, index) {
      gd.activationPassCheck(index + 2);
      // The avatar frame, or gems if the player already has it.
      const extra =
        index === PASS_WITH_FRAME ? [...frameReward(gd, FRAMES.pass), gems(defines.gemsForOwnedFrame)].slice(0, 1) : [];
      const received = gd.gameTool.creditRewards(extra, PURCHASE_SOURCE);
      gd.emit('onActivePassCheckReward', index + 2);
      return received;
    },
    isOwned: (gd, _, index) => !!gd.netData.passCheckInfo?.passList[index + 2].status,
    entry: {
      name: 'btn_passCheck',
      text: '通行证',
      icon: 'pass',
      opens: 'ui_passCheck',
      side: 'right',
      hasBadge: (game) => game.isCanGetPassCheckReward || game.isShowMatertalPassCheckRed,
      hasCampBadge: (game) => game.isCanGetPassCheckReward,
      changeEvent: 'onUpdateAllCanGetPassCheckReward',
      opensWhilePaused: true,
    },
  },
  cardPass: pass(defines.cardPassCheck, passKind.zombCard),
  heroBreakthroughPass: pass(defines.roleBreakPassCheck, passKind.heroBreakthrough),
  materialPass: pass(defines.materialPassCheck, passKind.material),
  propPass: pass(defines.propPassCheck, passKind.prop),
  funds: {
    products: defines.growthFundList,
    deliver(gd, _, index) {
      gd.buyGrowthFund(index + 1);
      const received = gd.gameTool.creditRewards(frameReward(gd, FRAMES.fund), PURCHASE_SOURCE);
      gd.emit('onGrowthFundReward', index + 1);
      return received;
    },
    isOwned: (gd, _, index) => gd.isFundTrackBought(index + 1),
    checkBadge: (tool) => tool.isHaveGrowthFundRed_point(),
    entry: {
      name: 'btn_growthFund',
      text: '基金',
      icon: 'fund',
      opens: 'ui_growthFund',
      side: 'right',
      isShown: (gd) => gd.mgr_game.curDay >= FUND_DAY,
      hasBadge: (game) => game.isCanGetGrowtnFund,
      changeEvent: 'onUpdateGrowthFundRedpoint',
    },
  },

  // Gifts with their own screens

  firstGift: {
    products: defines.firstGiftIDList,
    deliver(gd, _, index) {
      gd.setFirsGiftGet(index + 1);
      gd.isTodayFirstGiftRedTime();
      gd.emit('onFirstGiftReward');
      gd.emit('onUpdateRedPoint', uiWindowType.camp);
    },
    isOwned: (gd, _, index) => index < gd.netData.firsGiftGet,
    entry: {
      name: 'btn_firstGift',
      text: '首充',
      icon: 'gift',
      opens: 'ui_firstGift',
      side: 'left',
      isShown: (gd) => gd.isHaveFirstGift() !== ALL_CLAIMED,
      hasBadge: (game) => game.isFirstGiftRed,
      changeEvent: 'upDateFirstBtnShow',
      opensWhilePaused: true,
    },
  },
  threeDays: {
    products: defines.threeDayGiftList,
    deliver: (gd, product) => gd.buyThreeDayGift(product),
    isOwned: (gd, product) => !gd.threeDayTiersLeft(product).length,
    isSoldOut: (gd, product) => gd.isThreeDayGiftBought(product),
    checkBadge: (tool) => tool.isHaveThreeDayGiftRed(),
    entry: {
      name: 'btn_threeDayGift',
      text: '三日礼',
      icon: 'box',
      opens: 'layer_threeDayGift',
      side: 'left',
      isShown: (gd) => gd.isShowThreeDayUI(),
      hasBadge: (game) => game.isShowThreeDayRed,
      changeEvent: 'onUpdateThreeDayGiftRed',
    },
  },
  giftChain: {
    products: defines.snakeGiftList,
    deliver: (gd, product) => gd.unLockSnakeGift(product),
    isOwned: (gd, _, index) => gd.netData.snakeGiftInfo.buyGiftIdList.includes(index + 1),
    checkBadge: (tool) => tool.isHaveSnakeGiftRed(),
    entry: {
      name: 'btn_snakeGift',
      text: '宝藏',
      icon: 'snake',
      opens: 'layer_snakeGift',
      side: 'left',
      isShown: ({ mgr_game }) => mgr_game.snakeGiftActiveDt.isInTime && mgr_game.curDay >= defines.snakeGiftStartDay,
      hasBadge: (game) => game.isShowSnakeGiftRed,
      changeEvent: 'onUpdateSnakeGiftRed',
    },
  },
  dailyDeal: {
    products: defines.dailyDealGiftList,
    deliver: (gd, product) => gd.buyDailyDealGift(product),
    isOwned: (gd, product) => gd.isDailyDealBought(product),
    checkBadge: (tool) => tool.isHaveDailyDealGiftRed(),
    entry: {
      name: 'btn_dailyDeal',
      text: '特惠',
      icon: 'deal',
      opens: 'layer_dailyDeal',
      side: 'left',
      isShown: (gd) => gd.isFeatureOpen('dailyDeal'),
      hasBadge: (game) => game.isShowDailyDealGiftRed,
      changeEvent: 'onUpdateDailyDealRed',
    },
  },
  chosenHero: {
    products: [defines.selfChooseGiftId],
    deliver(gd, _, __, gameOrder) {
      gd.getSelfChooseGift();
      return gd.getSelfChooseGitReward(gameOrder);
    },
    onOrder: (gd, gameOrder) => gd.noteOrderedHero(gameOrder),
    isSoldOut: ({ netData: { selfChooseRoleGift: gift } }) => gift.getState || !gift.isInTime,
    entry: {
      name: 'btn_selfChooseGift',
      text: '选伙伴',
      icon: 'medal',
      opens: 'layer_selfChooseGift',
      side: 'left',
      isShown: ({ netData: { selfChooseRoleGift: gift } }) => gift.isInTime && !gift.getState,
      changeEvent: 'upDateSelfChooseGiftBtnShow',
    },
  },

  // Goods

  robotPet: {
    products: [defines.robotPet],
    deliver(gd) {
      gd.emit('onBuyPetReward', gd.addPet(ROBOT_PET));
      return [{ cType: kind.pet, cId: ROBOT_PET, cNum: 1 }];
    },
    isOwned: (gd) => gd.gameTool.isHavePetInMyself(ROBOT_PET),
  },
  /** Serum, which the lab turns into zombie cards, and DNA, which is needed to level up the cards. */
  cardSupplies: {
    products: defines.cardGiftList,
    deliver(gd, product, index) {
      // The two smallest packs also remove the daily research limit permanently.
      if (index < 2) gd.setZombCardGachaInfo(gd.netData.zombCardGachaInfo[0], 10000);
      return gd.getRewardByProId(product);
    },
  },
  /**
   * Keys for crates of battle props. The player gets the first keys immediately, and can claim more on each of seven
   * days.
   */
  propCard: {
    products: [defines.propEquityCard],
    deliver(gd, product) {
      gd.buyPropCard();
      return gd.getRewardByProId(product);
    },
    isSoldOut: (gd) => gd.netData.propEquityCard.num > 0,
  },
  chapterPacks: {
    products: defines.chapterGiftList,
    deliver(gd, product, index) {
      addOnce(gd.netData.chapterGiftIndexList, index);
      return gd.getRewardByProId(product);
    },
    isSoldOut: (gd, _, index) => gd.netData.chapterGiftIndexList.includes(index),
  },
  discounts: {
    products: defines.allDiscountGiftList,
    deliver(gd, product) {
      gd.upDateDiscountGift(discountSlot(product));
      return gd.getRewardByProId(product);
    },
    dailyLimit: (product) => defines.discountGiftLimitNum[discountSlot(product) - 1],
    boughtToday: (gd, product) => gd.netData.discountGift[discountSlot(product)] ?? 0,
    checkBadge: (tool) => tool.isHaveDiscountRed_point(),
    entry: {
      name: 'btn_discountGift',
      text: '限时',
      icon: 'discount',
      opens: 'ui_discountGift',
      side: 'left',
      isShown: (gd) => gd.isFeatureOpen('discount'),
      hasBadge: (game) => game.isCanShowWeaponSlugGift,
      hasCampBadge: () => false,
      changeEvent: 'onUpdateDiscountRedpoint',
    },
  },
  breakthroughPacks: { products: defines.breakGiftList, deliver: deliverContents },
  propPacks: { products: defines.propGiftList, deliver: deliverContents },
  refinePacks: { products: defines.refineGiftList, deliver: deliverContents },
  crystalPacks: { products: defines.crystalGiftList, deliver: deliverContents },
  /** Key packs from an earlier version of the key draw. */
  oldKeys: { products: defines.openBoxTwoGiftList, deliver: deliverContents, event: 'keyDraw' },
} satisfies Record<string, Offer>;

export type OfferId = keyof typeof OFFER_TABLE;
export const OFFERS: Readonly<Record<OfferId, Offer>> = OFFER_TABLE;

/** Offers of events: their gifts and the paid sign-in rewards. */
const EVENT_OFFERS = EVENT_IDS.flatMap((event): Offer[] => {
  const { gifts, sign } = EVENTS[event];
  const offers: Offer[] = [{ products: gifts, deliver: deliverContents, event }];
  if (!sign) return offers;
  const track: Offer = {
    products: [sign.product, ...(sign.secondProduct ? [sign.secondProduct] : [])],
    onOrder: (gd, gameOrder) => gd.noteTrackOrder(event as SignEventId, gameOrder),
    deliver(gd, product, _, gameOrder) {
      // If the event run for which the order was placed is over, the player gets the price back in gems, because the
      // next run has its own paid rewards.
      if (!gd.isTrackOfThisRun(event as SignEventId, gameOrder)) return creditInGems(gd, product);
      gd.unlockPaidEventTrack(event as SignEventId);
    },
    isOwned: (gd) => sign.state(gd.netData).superGift,
    event,
  };
  return [...offers, track];
});

interface ProductPlace {
  offer: Offer;
  index: number;
}
/** Maps each product to its offer. Throws if two offers contain the same product. */
export function indexProducts(offers: readonly Offer[]): ReadonlyMap<string, ProductPlace> {
  const places = new Map<string, ProductPlace>();
  for (const offer of offers) {
    for (const [index, product] of offer.products.entries()) {
      if (places.has(product)) throw new Error(`product ${product} belongs to two offers`);
      places.set(product, { offer, index });
    }
  }
  return places;
}
const byProduct = indexProducts([...Object.values(OFFERS), ...EVENT_OFFERS]);

/** The offer that contains a product, and the product's index in it. */
export const findInOffers = (product: string): { offer?: Offer; index: number } =>
  byProduct.get(product) ?? { index: 0 };
