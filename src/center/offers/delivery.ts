import { enums } from '../../configs';
import { env } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { hubMixin } from '../hub/mixin';
import { PURCHASE_SOURCE } from './gifts';
import { OFFERS, offerOf, creditInGems, type OfferTest } from './table';

const kind = enums.commonType;
const item = enums.topValueType;

/** Milliseconds in which the service has listed what the host has reported. */
const DELIVERY_TIME = 60_000;

/** Items that products call by another name than resources do. */
const ITEM_ALIASES: Record<string, keyof typeof item> = {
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

/** From a paid product to what the player gets. */
export const delivery = hubMixin({
  /** Why it can't be paid for now; null when it can. */
  whyNotSold(product: string): string | null {
    const { offer, index } = offerOf(product);
    const passes = (test?: OfferTest): boolean => !!test?.(this, product, index);
    const { cantGet, notForSale, payFrequently, payLimit, activityTimeOver } = enums.tipStr;
    if (passes(offer?.isOwned)) return cantGet;
    if (passes(offer?.isSoldOut)) return notForSale;
    if (!this.productsLeft(product)) return offer?.weeklyLimit ? '本周购买次数不足' : payLimit;
    if (this.isDeliveryPending(product)) return payFrequently;
    if (offer?.fromDay && this.netData.surviveDay < offer.fromDay) return `第${offer.fromDay}天解锁`;
    return offer?.event && !this.isEventOn(offer.event) ? activityTimeOver : null;
  },

  /** How often it can be had in a day, or in a week; without end where nobody counts. */
  productLimit(product: string): number {
    const { dailyLimit, weeklyLimit = Infinity } = offerOf(product).offer ?? {};
    return dailyLimit?.(product) ?? weeklyLimit;
  },
  /** How often it still can. */
  productsLeft(product: string): number {
    const taken = offerOf(product).offer?.boughtToday?.(this, product) ?? this.netData.boughtThisWeek[product] ?? 0;
    return Math.max(this.productLimit(product) - taken, 0);
  },

  /** There is a last one, so that nobody may pay while the one before is still to come. */
  isLimited(product: string): boolean {
    const { offer } = offerOf(product);
    return !!(offer?.isOwned ?? offer?.isSoldOut ?? offer?.weeklyLimit);
  },

  /** Something of the same offer was paid for a moment ago and hasn't come: the two may overlap. */
  isDeliveryPending(product: string): boolean {
    const { offer } = offerOf(product);
    if (!this.isLimited(product)) return false;
    const isFresh = (paidAt: number): boolean => env.now() - paidAt < DELIVERY_TIME;
    return [...this.payments.values()].some((one) => isFresh(one.paidAt) && offerOf(one.product).offer === offer);
  },

  /** Without an order it was paid with vouchers. */
  sendPayRewards(productId: string | number, gameOrder?: string | null): void {
    const product = String(productId);
    if (product === '0') return;
    const { offer, index } = offerOf(product);
    const row = this.productIdToReward[product];
    const isOwned = offer?.isOwned?.(this, product, index);
    const isStoreFull = this.netData.oil >= this.getMaxOil();
    const got =
      offer && row ? (isOwned ? creditInGems(this, product) : offer.deliver(this, product, index, gameOrder)) : null;
    // Oil fills the new room from now on, not since the store was full.
    if (isStoreFull && this.netData.oil < this.getMaxOil()) this.setLastRecoveryTime(this.serverTime);
    if (got === null) {
      // Nothing was given, so its order stays open: a newer game may know what was bought.
      env.error('未知商品', product);
      if (gameOrder) this.reportOrder(product, gameOrder);
      return;
    }
    const { boughtThisWeek, isFirstCharge } = this.netData;
    if (offer?.weeklyLimit) boughtThisWeek[product] = (boughtThisWeek[product] ?? 0) + 1;
    const isFirst = !isFirstCharge;
    if (gameOrder) this.closeOrder(product, gameOrder);
    if (got?.length) this.showBought(got);
    else if (gameOrder && !isFirst) this.showTip(`购买成功：${row.productName}`);
    this.updateOfferBadges();
    this.emit('onOffersChange');
    const { payNextFunc } = this;
    this.payNextFunc = null;
    payNextFunc?.();
  },

  /** All is in the save now. */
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

  /** Lists what was paid for, whatever screen is open by now; after a fight all that has come meanwhile. */
  showBought(rewards: readonly CommonGetDt[]): void {
    this.bought.push(...rewards);
    this.mgr_game.whenHome(() => this.gameTool.showRewards(this.bought.splice(0)));
  },

  /** What was bought may wait to be claimed. */
  updateOfferBadges(): void {
    for (const { checkBadge } of Object.values(OFFERS)) checkBadge?.(this.gameTool);
  },

  /** What a product holds. */
  readProduct(product: string): CommonGetDt[] {
    return (this.productIdToReward[product]?.itemList ?? []).map(({ itemId, itemNum }) => {
      // All chips of a gift are the same, so that they can be merged.
      if (itemId === 'randomPurpleSlug')
        return { cType: kind.slug, cId: this.gameTool.getSlupByGift(1)[0], cNum: itemNum };
      const resource = item[ITEM_ALIASES[itemId] ?? (itemId as keyof typeof item)];
      if (resource !== undefined) return { cType: kind.item, cId: resource, cNum: itemNum };
      const [type, id] = itemId.split('_');
      return { cType: kind[type as keyof typeof kind] ?? 0, cId: Number(id), cNum: itemNum };
    });
  },

  /** Credits what a product holds, or its worth, and tells the screens that sell it. Whoever delivers lists it. */
  getRewardByProId(product: string): CommonGetDt[] | null {
    const rewards = this.exchangeExpired(this.readProduct(product)).filter((reward) => this.gameTool.isReward(reward));
    const got = rewards.length ? this.gameTool.creditRewards(rewards, PURCHASE_SOURCE) : creditInGems(this, product);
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
