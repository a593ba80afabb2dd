import { defines, enums } from '../../configs';
import { env } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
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

/** What a purchase does. Answers what the pop-up shows; `place` is that of the product in its list. */
type Delivery = (gd: GD, product: string, place: number) => CommonGetDt[] | void;
/** Whether the player has it already, so that paying again would bring nothing. */
type Test = (gd: GD, product: string, place: number) => boolean;

const pass = (of: PassKind): [Delivery, Test] => [(gd) => gd.openPass(of), (gd) => gd.passRecord(of).isBuySpecial];

/** The goods themselves. The screen that sold them shows them. */
const goods: Delivery = (gd, product) => gd.getRewardByProId(product);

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

const discount: Delivery = (gd, product) => {
  const { discountGiftList, discountGiftWeaponList, discountGiftSlugList } = defines;
  const groupOf = (name: string, lists: readonly (readonly string[])[]): string =>
    `${name}_${lists.findIndex((list) => list.includes(product)) + 1}`;
  const slots = [product, groupOf('slug', discountGiftSlugList), groupOf('weapon', discountGiftWeaponList)];
  gd.upDateDiscountGift(discountGiftList.findIndex((slot) => slots.includes(slot)) + 1);
  gd.getRewardByProId(product);
};

/** Every product belongs to one family. */
const FAMILIES: readonly (readonly [products: string | readonly string[], Delivery, Test?])[] = [
  [defines.shopDoubleList, gemPack],
  [
    defines.newPlayerGift,
    (gd, product) => {
      gd.upPlayerGiftGet();
      gd.emit('newPlayerGiftClose');
      return gd.gameTool.creditRewards([gems(gd.productIdToReward[product]?.rewardNum ?? 0)], BOUGHT);
    },
  ],
  [
    defines.daiJinQuanList,
    (gd, product) => {
      const cNum = gd.productIdToReward[product]?.rewardNum ?? 0;
      return gd.gameTool.creditRewards([{ cType: kind.item, cId: item.daiJinQuan, cNum }], BOUGHT);
    },
  ],
  [defines.monthCardList, monthCard],

  // Passes and other tracks
  [
    defines.passCheckList,
    (gd, _, place) => {
      gd.activationPassCheck(place + 2);
      // Whichever screen is open by now: what was paid for comes.
      const extra = place === PASS_WITH_FRAME ? [...frame(gd, FRAMES.pass), gems(PASS_GEMS)].slice(0, 1) : [];
      const got = gd.gameTool.creditRewards(extra, BOUGHT);
      gd.emit('onActivePassCheckReward', place + 2);
      return got;
    },
    (gd, _, place) => !!gd.netData.passCheckInfo?.passList[place + 2].status,
  ],
  [defines.cardPassCheck, ...pass(passKind.zombCard)],
  [defines.roleBreakPassCheck, ...pass(passKind.heroBreak)],
  [defines.materialPassCheck, ...pass(passKind.material)],
  [defines.propPassCheck, ...pass(passKind.prop)],
  [
    defines.celebrateSignGift,
    (gd) => gd.activationCelebrateSign(),
    (gd) => gd.netData.celebrationInfo.celebrateSignInfo.superGift,
  ],
  [
    defines.openBoxSignGift,
    (gd) => gd.buyEventTrack('openBox'),
    (gd) => gd.netData.openBoxInfo.openBoxSignInfo.superGift,
  ],
  [
    [defines.openBoxTwoSignGift, defines.newOpenBoxGift],
    (gd) => gd.buyEventTrack('keyDraw'),
    (gd) => gd.netData.openBoxTwoInfo.superGift,
  ],
  [defines.openBlindBoxSignGift, (gd) => gd.buyEventTrack('blindBox'), (gd) => gd.netData.openBlindBoxDt.superGift],
  [
    defines.growthFundList,
    (gd, _, place) => {
      gd.buyGrowthFund(place + 1);
      const got = gd.gameTool.creditRewards(frame(gd, FRAMES.fund), BOUGHT);
      gd.emit('onGrowthFundReward', place + 1);
      return got;
    },
    (gd, _, place) => gd.isFundBought(place + 1),
  ],

  // Gifts that their own screens pay out
  [
    defines.firstGiftIDList,
    (gd, _, place) => {
      gd.setFirsGiftGet(place + 1);
      gd.isTodayFirstGiftRedTime();
      gd.emit('onFirstGiftReward');
      gd.emit('onUpdateRedPoint', enums.uiWindowType.camp);
    },
    (gd, _, place) => place < gd.netData.firsGiftGet,
  ],
  [
    defines.threeDayGiftList,
    (gd, product) => gd.buyThreeDayGift(product),
    (gd, product) => gd.isThreeDayGiftBought(product),
  ],
  [
    defines.snakeGiftList,
    (gd, product) => gd.unLockSnakeGift(product),
    (gd, _, place) => gd.netData.snakeGiftInfo.buyGiftIdList.includes(place + 1),
  ],
  [
    defines.dailyDealGiftList,
    (gd, product) => gd.buyDailyDealGift(product),
    (gd, product) => gd.isDailyDealBought(product),
  ],
  [
    defines.selfChooseGiftId,
    (gd) => {
      gd.getSelfChooseGift();
      gd.getSelfChooseGitReward();
    },
  ],
  [
    defines.robotPet,
    (gd) => {
      if (gd.gameTool.isHavePetInMyself(ROBOT_PET)) return [];
      gd.emit('onBuyPetReward', gd.addPet(ROBOT_PET));
      return [{ cType: kind.pet, cId: ROBOT_PET, cNum: 1 }];
    },
    (gd) => gd.gameTool.isHavePetInMyself(ROBOT_PET),
  ],

  // Goods
  [
    defines.cardGiftList,
    (gd, product, place) => {
      // The two larger ones also lift the limit of the day's research.
      if (place < 2) gd.setZombCardGachaInfo(gd.netData.zombCardGachaInfo[0], 10000);
      gd.getRewardByProId(product);
    },
  ],
  [
    defines.propEquityCard,
    (gd, product) => {
      gd.buyPropCard();
      gd.getRewardByProId(product);
    },
  ],
  [
    defines.chapterGiftList,
    (gd, product, place) => {
      addOnce(gd.netData.chapterGiftIndexList, place);
      gd.getRewardByProId(product);
    },
  ],
  [defines.allDiscountGiftList, discount],
  ...[
    defines.celebrateGiftList,
    defines.openBoxGiftList,
    defines.turnTableGiftList,
    defines.carnivalGiftList,
    defines.killGiftList,
    defines.breakGiftList,
    defines.openBoxTwoGiftList,
    defines.openBlindBoxGiftList,
    defines.propGiftList,
    defines.refineGiftList,
    defines.newYearGift,
    defines.crystalGiftList,
  ].map((list) => [list, goods] as const),
];

const byProduct = new Map(
  FAMILIES.flatMap(([products, deliver, isOwned]) =>
    [products].flat().map((product, place) => [product, { deliver, isOwned, place }] as const),
  ),
);

/** From a paid product to what the player gets. */
export const delivery = hubPart({
  /** It comes once, and the player has it: nobody may pay for it again. */
  isProductOwned(product: string): boolean {
    const family = byProduct.get(product);
    return !!family?.isOwned?.(this, product, family.place);
  },

  comesOnce(product: string): boolean {
    return !!byProduct.get(product)?.isOwned;
  },

  /** Without an order it was paid with vouchers. */
  sendPayRewards(productId: string | number, gameOrder?: string | null): void {
    const product = String(productId);
    if (product === '0') return;
    const family = byProduct.get(product);
    if (!family || !(product in this.productIdToReward)) {
      // Nothing was delivered, so its order stays open: a newer game may know what was bought.
      env.error('未知商品', product);
      return;
    }
    const rewards = family.deliver(this, product, family.place) ?? [];
    if (gameOrder) this.closeOrder(gameOrder);
    if (rewards.length) this.gameTool.showRewards(rewards);
    const { payNextFunc } = this;
    this.payNextFunc = null;
    payNextFunc?.();
  },

  closeOrder(gameOrder: string): void {
    if (!this.netData.isFirstCharge) this.showTip(enums.tipStr.paySuccess);
    this.netData.isFirstCharge = true;
    this.addTask(0, enums.dayTaskType.topUp, 1);
    // All is in the record now: it may be kept, and the service may hear of it.
    this.vorn_confirmPurchase(gameOrder);
    this.emit('autoServerDt');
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

  /** Credits what a product holds and tells the screens that sell it. */
  getRewardByProId(product: string): void {
    const rewards = this.gameTool.creditRewards(this.readProduct(product), BOUGHT);
    this.emit('onUpdateDiscountReward', [rewards, product]);
  },

  /** Seven days of prop keys. */
  buyPropCard(): void {
    this.netData.propEquityCard = { isCanGet: true, num: 7 };
    this.emit('upDatePropCardBtn');
    this.sendNetData();
  },
});
