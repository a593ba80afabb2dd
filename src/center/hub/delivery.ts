import { defines, enums } from '../../configs';
import { env } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import type { MonthCardState } from '../record';
import type { EventId } from '../events/table';
import { addOnce } from './bags';
import { hubPart } from './part';
import { passKind, type PassKind } from './passes';

const kind = enums.commonType;
const item = enums.topValueType;
/** Avatar frames that come with the permanent month card, the larger battle pass and every fund. */
const FRAMES = { card: 3, pass: 2, fund: 4 };
/** For who has the frame of an earlier pass. */
const PASS_GEMS = 588;
const PASS_WITH_FRAME = 1;
const ROBOT_PET = 1;
/** Where purchases are named as the source of a resource. */
const BOUGHT = 3;

/** Milliseconds in which the service has listed what the host has reported. */
const DELIVERY = 60_000;

/** Items that products call by another name than resources do. */
const WORDS: Record<string, keyof typeof item> = {
  diamond: 'gem',
  extradiamond: 'gem',
  hammer: 'openBoxHammer',
  chip: 'turnTabelCoin',
  cup: 'gift',
  purpleEquip: 'randomPurpleWeapon',
  partMoney: 'partKillReward',
  specialKey: 'openBoxTwoKey',
  newYearTicket: 'openBoxThreeKey',
  block: 'crystalGachaPoint',
};

const gems = (cNum: number): CommonGetDt => ({ cType: kind.item, cId: item.gem, cNum });

/** What comes once, unless the player has it. */
const frame = (gd: GD, cId: number): CommonGetDt[] =>
  gd.netData.playerHeadFrameIdBag.includes(cId) ? [] : [{ cType: kind.headFrame, cId, cNum: 1 }];

/**
 * What a purchase does. Answers what there is to list, and null when nothing of it can be given; `place` is that of the
 * product in its list.
 */
type Delivery = (gd: GD, product: string, place: number) => CommonGetDt[] | null | void;
type Test = (gd: GD, product: string, place: number) => boolean;

interface Family {
  products: string | readonly string[];
  deliver: Delivery;
  /** All of it is the player's already: delivered once more it would bring nothing. */
  isOwned?: Test;
  /** It isn't sold to him now, though it would still bring something. */
  isTaken?: Test;
  /** Sold so many times a day. */
  isUsedUp?: Test;
  /** Sold only while it is on. */
  event?: EventId;
}

const pass = (of: PassKind): Pick<Family, 'deliver' | 'isOwned'> => ({
  deliver: (gd) => gd.openPass(of),
  isOwned: (gd) => gd.passRecord(of).isBuySpecial,
});

const goods: Delivery = (gd, product) => gd.getRewardByProId(product);

/** What a yuan brings in gems, in the smallest pack too. */
const GEMS_A_YUAN = 10;

/** For what can't be given, or is there already: nobody pays for nothing. */
const worthOf = (gd: GD, product: string): CommonGetDt[] | null => {
  const cNum = Math.round(((gd.productIdToReward[product]?.price ?? 0) / 100) * GEMS_A_YUAN);
  return cNum > 0 ? gd.gameTool.creditRewards([gems(cNum)], BOUGHT) : null;
};

const cardOf = ({ netData }: GD, place: number): MonthCardState =>
  [netData.normalMonthCard, netData.superMonthCard, netData.eternityCard][place];

const monthCard: Delivery = (gd, _, place) => {
  [gd.getNormalMonthCard, gd.getSuperMonthCard, gd.getEntrnalCard][place].call(gd);
  const rewards = [gems(defines.monthCardRewardList[place][0]), ...(place === 2 ? frame(gd, FRAMES.card) : [])];
  const got = gd.gameTool.creditRewards(rewards, BOUGHT);
  // The store of oil has grown.
  if (place > 0) gd.emit('onOilChange');
  gd.emit('onMonthCardReward', place + 1);
  return got;
};

/** Twice as much for the first time, later a little more. */
const gemPack: Delivery = (gd, product) => {
  const { rewardNum = 0, itemList = [] } = gd.productIdToReward[product] ?? {};
  const extra = itemList
    .filter(({ itemId }) => itemId === 'extradiamond')
    .reduce((sum, { itemNum }) => sum + itemNum, 0);
  const isFirst = !gd.netData.doubleGemList.includes(product);
  gd.setShopDouble(product);
  return gd.gameTool.creditRewards([gems(rewardNum + (isFirst ? rewardNum : extra))], BOUGHT);
};

const WEAPONS_AND_CHIPS = { weapon: defines.discountGiftWeaponList, slug: defines.discountGiftSlugList };
/** Where it is counted, from 1. */
function discountSlot(product: string): number {
  const names = Object.entries(WEAPONS_AND_CHIPS).map(
    ([name, lists]) => `${name}_${lists.findIndex((list: readonly string[]) => list.includes(product)) + 1}`,
  );
  return defines.discountGiftList.findIndex((slot) => [product, ...names].includes(slot)) + 1;
}

/** Every product belongs to one family. */
const FAMILIES: readonly Family[] = [
  { products: defines.shopDoubleList, deliver: gemPack },
  {
    products: defines.newPlayerGift,
    deliver: (gd, product) => {
      gd.upPlayerGiftGet();
      gd.emit('newPlayerGiftClose');
      return gd.gameTool.creditRewards([gems(gd.productIdToReward[product]?.rewardNum ?? 0)], BOUGHT);
    },
  },
  {
    products: defines.daiJinQuanList,
    deliver: (gd, product) => {
      const cNum = gd.productIdToReward[product]?.rewardNum ?? 0;
      return gd.gameTool.creditRewards([{ cType: kind.item, cId: item.daiJinQuan, cNum }], BOUGHT);
    },
  },
  { products: defines.monthCardList, deliver: monthCard, isTaken: (gd, _, place) => cardOf(gd, place).getState },

  // Passes and other tracks
  {
    products: defines.passCheckList,
    deliver: (gd, _, place) => {
      gd.activationPassCheck(place + 2);
      // Whichever screen is open by now: what was paid for comes.
      const extra = place === PASS_WITH_FRAME ? [...frame(gd, FRAMES.pass), gems(PASS_GEMS)].slice(0, 1) : [];
      const got = gd.gameTool.creditRewards(extra, BOUGHT);
      gd.emit('onActivePassCheckReward', place + 2);
      return got;
    },
    isOwned: (gd, _, place) => !!gd.netData.passCheckInfo?.passList[place + 2].status,
  },
  { products: defines.cardPassCheck, ...pass(passKind.zombCard) },
  { products: defines.roleBreakPassCheck, ...pass(passKind.heroBreak) },
  { products: defines.materialPassCheck, ...pass(passKind.material) },
  { products: defines.propPassCheck, ...pass(passKind.prop) },
  {
    products: defines.celebrateSignGift,
    deliver: (gd) => gd.activationCelebrateSign(),
    isOwned: (gd) => gd.netData.celebrationInfo.celebrateSignInfo.superGift,
    event: 'celebration',
  },
  {
    products: defines.openBoxSignGift,
    deliver: (gd) => gd.buyEventTrack('openBox'),
    isOwned: (gd) => gd.netData.openBoxInfo.openBoxSignInfo.superGift,
    event: 'openBox',
  },
  {
    products: [defines.openBoxTwoSignGift, defines.newOpenBoxGift],
    deliver: (gd) => gd.buyEventTrack('keyDraw'),
    isOwned: (gd) => gd.netData.openBoxTwoInfo.superGift,
    event: 'keyDraw',
  },
  {
    products: defines.openBlindBoxSignGift,
    deliver: (gd) => gd.buyEventTrack('blindBox'),
    isOwned: (gd) => gd.netData.openBlindBoxDt.superGift,
    event: 'blindBox',
  },
  {
    products: defines.growthFundList,
    deliver: (gd, _, place) => {
      gd.buyGrowthFund(place + 1);
      const got = gd.gameTool.creditRewards(frame(gd, FRAMES.fund), BOUGHT);
      gd.emit('onGrowthFundReward', place + 1);
      return got;
    },
    isOwned: (gd, _, place) => gd.isFundBought(place + 1),
  },

  // Gifts that their own screens pay out
  {
    products: defines.firstGiftIDList,
    deliver: (gd, _, place) => {
      gd.setFirsGiftGet(place + 1);
      gd.isTodayFirstGiftRedTime();
      gd.emit('onFirstGiftReward');
      gd.emit('onUpdateRedPoint', enums.uiWindowType.camp);
    },
    isOwned: (gd, _, place) => place < gd.netData.firsGiftGet,
  },
  {
    products: defines.threeDayGiftList,
    deliver: (gd, product) => gd.buyThreeDayGift(product),
    isOwned: (gd, product) => !gd.threeDayTiersLeft(product).length,
    isTaken: (gd, product) => gd.isThreeDayGiftBought(product),
  },
  {
    products: defines.snakeGiftList,
    deliver: (gd, product) => gd.unLockSnakeGift(product),
    isOwned: (gd, _, place) => gd.netData.snakeGiftInfo.buyGiftIdList.includes(place + 1),
  },
  {
    products: defines.dailyDealGiftList,
    deliver: (gd, product) => gd.buyDailyDealGift(product),
    isOwned: (gd, product) => gd.isDailyDealBought(product),
  },
  {
    products: defines.selfChooseGiftId,
    deliver: (gd) => {
      gd.getSelfChooseGift();
      return gd.getSelfChooseGitReward();
    },
    isTaken: (gd) => gd.netData.selfChooseRoleGift.getState,
  },
  {
    products: defines.robotPet,
    deliver: (gd) => {
      gd.emit('onBuyPetReward', gd.addPet(ROBOT_PET));
      return [{ cType: kind.pet, cId: ROBOT_PET, cNum: 1 }];
    },
    isOwned: (gd) => gd.gameTool.isHavePetInMyself(ROBOT_PET),
  },

  // Goods
  {
    products: defines.cardGiftList,
    deliver: (gd, product, place) => {
      // The two larger ones also lift the limit of the day's research.
      if (place < 2) gd.setZombCardGachaInfo(gd.netData.zombCardGachaInfo[0], 10000);
      return gd.getRewardByProId(product);
    },
  },
  {
    products: defines.propEquityCard,
    deliver: (gd, product) => {
      gd.buyPropCard();
      return gd.getRewardByProId(product);
    },
    isTaken: (gd) => gd.netData.propEquityCard.num > 0,
  },
  {
    products: defines.chapterGiftList,
    deliver: (gd, product, place) => {
      addOnce(gd.netData.chapterGiftIndexList, place);
      return gd.getRewardByProId(product);
    },
    isTaken: (gd, _, place) => gd.netData.chapterGiftIndexList.includes(place),
  },
  {
    products: defines.allDiscountGiftList,
    deliver: (gd, product) => {
      gd.upDateDiscountGift(discountSlot(product));
      return gd.getRewardByProId(product);
    },
    isUsedUp: (gd, product) => {
      const slot = discountSlot(product);
      return (gd.netData.discountGift[slot] ?? 0) >= defines.discountGiftLimitNum[slot - 1];
    },
  },
  { products: defines.celebrateGiftList, deliver: goods, event: 'celebration' },
  { products: defines.openBoxGiftList, deliver: goods, event: 'openBox' },
  { products: defines.turnTableGiftList, deliver: goods, event: 'turnTable' },
  { products: defines.carnivalGiftList, deliver: goods, event: 'carnival' },
  { products: [...defines.openBoxTwoGiftList, ...defines.newYearGift], deliver: goods, event: 'keyDraw' },
  { products: defines.openBlindBoxGiftList, deliver: goods, event: 'blindBox' },
  ...[
    defines.killGiftList,
    defines.breakGiftList,
    defines.propGiftList,
    defines.refineGiftList,
    defines.crystalGiftList,
  ].map((products) => ({ products, deliver: goods })),
];

const byProduct = new Map(
  FAMILIES.flatMap((family) => [family.products].flat().map((product, place) => [product, { family, place }] as const)),
);

/** From a paid product to what the player gets. */
export const delivery = hubPart({
  /** Why it can't be paid for now; null when it can. */
  whyNotSold(product: string): string | null {
    const { family, place = 0 } = byProduct.get(product) ?? {};
    const holds = (test?: Test): boolean => !!test?.(this, product, place);
    const { cantGet, payFrequently, payLimit, activityTimeOver } = enums.tipStr;
    if (holds(family?.isOwned) || holds(family?.isTaken)) return cantGet;
    if (this.isOnItsWay(product)) return payFrequently;
    if (holds(family?.isUsedUp)) return payLimit;
    return family?.event && !this.isEventOn(family.event) ? activityTimeOver : null;
  },

  /** There is a last one, so that nobody may pay while the one before is still to come. */
  isLimited(product: string): boolean {
    const family = byProduct.get(product)?.family;
    return !!(family?.isOwned ?? family?.isTaken);
  },

  /** Something of its family was paid for a moment ago and hasn't come: the two may overlap. */
  isOnItsWay(product: string): boolean {
    const family = byProduct.get(product)?.family;
    if (!this.isLimited(product)) return false;
    const isFresh = (paidAt: number): boolean => env.now() - paidAt < DELIVERY;
    return [...this.payments.values()].some(
      (one) => isFresh(one.paidAt) && byProduct.get(one.product)?.family === family,
    );
  },

  /** Without an order it was paid with vouchers. */
  sendPayRewards(productId: string | number, gameOrder?: string | null): void {
    const product = String(productId);
    if (product === '0') return;
    const { family, place } = byProduct.get(product) ?? {};
    const row = this.productIdToReward[product];
    const isOwned = family?.isOwned?.(this, product, place ?? 0);
    const got = family && row ? (isOwned ? worthOf : family.deliver)(this, product, place ?? 0) : null;
    if (got === null) {
      // Nothing was given, so its order stays open: a newer game may know what was bought.
      env.error('未知商品', product);
      if (gameOrder) this.reportOrder(product, gameOrder);
      return;
    }
    const isFirst = !this.netData.isFirstCharge;
    if (gameOrder) this.closeOrder(product, gameOrder);
    if (got?.length) this.showBought(got);
    else if (gameOrder && !isFirst) this.showTip(`购买成功：${row.productName}`);
    this.updateOfferDots();
    const { payNextFunc } = this;
    this.payNextFunc = null;
    payNextFunc?.();
  },

  /** All is in the record now. */
  closeOrder(product: string, gameOrder: string): void {
    if (!this.netData.isFirstCharge) this.showTip(enums.tipStr.paySuccess);
    this.netData.isFirstCharge = true;
    this.addTask(0, enums.dayTaskType.topUp, 1);
    this.noteDelivered(product, gameOrder);
    this.sendNetData();
  },

  /** Tells the operator, once in a run, of a paid order that this game can't deliver. */
  reportOrder(product: string, gameOrder: string): void {
    if (this.reportedOrders.has(gameOrder)) return;
    this.reportedOrders.add(gameOrder);
    if (this.hasAccount()) this.commitUserExceptionInfo_req(JSON.stringify({ undelivered: `${product}_${gameOrder}` }));
  },

  /** Lists what was paid for, whatever screen is open by now; after the fight when there is one. */
  showBought(rewards: readonly CommonGetDt[] = []): void {
    this.bought.push(...rewards);
    const { outMap, campMonWave } = enums.uiWindowType;
    const { curUiWindow } = this.mgr_game;
    if (curUiWindow !== outMap && curUiWindow !== campMonWave) this.gameTool.showRewards(this.bought.splice(0));
  },

  /** What was bought may wait to be claimed. */
  updateOfferDots(): void {
    const { gameTool } = this;
    gameTool.isHaveRed_monthCard();
    gameTool.isHaveGrowthFundRed_point();
    gameTool.isHaveThreeDayGiftRed();
    gameTool.isHaveSnakeGiftRed();
    gameTool.isHaveDailyDealGiftRed();
  },

  /** What a product holds. */
  readProduct(product: string): CommonGetDt[] {
    return (this.productIdToReward[product]?.itemList ?? []).map(({ itemId, itemNum }) => {
      // All chips of a gift are the same, so that they can be merged.
      if (itemId === 'randomPurpleSlug')
        return { cType: kind.slug, cId: this.gameTool.getSlupByGift(1)[0], cNum: itemNum };
      const resource = item[WORDS[itemId] ?? (itemId as keyof typeof item)];
      if (resource !== undefined) return { cType: kind.item, cId: resource, cNum: itemNum };
      const [type, id] = itemId.split('_');
      return { cType: kind[type as keyof typeof kind] ?? 0, cId: Number(id), cNum: itemNum };
    });
  },

  /** Credits what a product holds, or its worth, and tells the screens that sell it. Whoever delivers lists it. */
  getRewardByProId(product: string): CommonGetDt[] | null {
    const rewards = this.readProduct(product).filter((reward) => this.gameTool.isReward(reward));
    const got = rewards.length ? this.gameTool.creditRewards(rewards, BOUGHT) : worthOf(this, product);
    if (!got) return null;
    this.emit('onUpdateDiscountReward', [got, product]);
    return got;
  },

  /** Seven days of prop keys. */
  buyPropCard(): void {
    this.netData.propEquityCard = { isCanGet: true, num: 7 };
    this.emit('upDatePropCardBtn');
    this.sendNetData();
  },
});
