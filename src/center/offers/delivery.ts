import { enums } from '../../configs';
import { env } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { hubMixin } from '../hub/mixin';
import { PURCHASE_SOURCE } from './gifts';
import { OFFERS, findInOffers, creditInGems, type OfferTest } from './table';

const kind = enums.commonType;
const item = enums.topValueType;

/** Expected maximum time between payment and delivery, in milliseconds. */
const DELIVERY_TIME = 60_000;

/** Maps the item names in products to the names of resources, if they differ. */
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

export const delivery = hubMixin({
  /** Why a product can't be bought right now, or null if it can. */
  whyNotSold(product: string): string | null {
    const { offer, index } = findInOffers(product);
    const passes = (test?: OfferTest): boolean => !!test?.(this, product, index);
    const { cantGet, notForSale, payFrequently, payLimit, activityTimeOver } = enums.tipStr;
    if (passes(offer?.isOwned)) return cantGet;
    if (passes(offer?.isSoldOut)) return notForSale;
    if (!this.productsLeft(product)) return offer?.weeklyLimit ? '本周购买次数不足' : payLimit;
    if (this.isDeliveryPending(product)) return payFrequently;
    if (offer?.fromDay && this.netData.surviveDay < offer.fromDay) return `第${offer.fromDay}天解锁`;
    return offer?.event && !this.isEventOn(offer.event) ? activityTimeOver : null;
  },

  /** Maximum number of purchases per day or week, or Infinity if there is no limit. */
  productLimit(product: string): number {
    const { dailyLimit, weeklyLimit = Infinity } = findInOffers(product).offer ?? {};
    return dailyLimit?.(product) ?? weeklyLimit;
  },
  /** Number of purchases that are still possible today or this week. */
  productsLeft(product: string): number {
    const taken =
      findInOffers(product).offer?.boughtToday?.(this, product) ?? this.netData.boughtThisWeek[product] ?? 0;
    return Math.max(this.productLimit(product) - taken, 0);
  },

  /** Whether the product has a purchase limit other than a daily one. */
  hasPurchaseLimit(product: string): boolean {
    const { offer } = findInOffers(product);
    return !!(offer?.isOwned ?? offer?.isSoldOut ?? offer?.weeklyLimit);
  },

  /**
   * Whether the player has just paid for a limited product of the same offer that hasn't been delivered yet. Another
   * purchase could exceed the limit.
   */
  isDeliveryPending(product: string): boolean {
    const { offer } = findInOffers(product);
    if (!this.hasPurchaseLimit(product)) return false;
    const isFresh = (paidAt: number): boolean => env.now() - paidAt < DELIVERY_TIME;
    return [...this.payments.values()].some((one) => isFresh(one.paidAt) && findInOffers(one.product).offer === offer);
  },

  /** Delivers a product. Purchases with vouchers have no order number. */
  sendPayRewards(productId: string | number, gameOrder?: string | null): void {
    const product = String(productId);
    if (product === '0') return;
    const { offer, index } = findInOffers(product);
    const row = this.productIdToReward[product];
    const isOwned = offer?.isOwned?.(this, product, index);
    const isStoreFull = this.netData.oil >= this.getMaxOil();
    const received =
      offer && row ? (isOwned ? creditInGems(this, product) : offer.deliver(this, product, index, gameOrder)) : null;
    // If the player had the maximum amount of oil and the product has raised the maximum, regeneration starts now.
    if (isStoreFull && this.netData.oil < this.getMaxOil()) this.setLastRecoveryTime(this.serverTime);
    if (received === null) {
      // The product is unknown. Its order stays open, because a newer version may be able to deliver it.
      env.error('未知商品', product);
      if (gameOrder) this.reportOrder(product, gameOrder);
      return;
    }
    const { boughtThisWeek, isFirstCharge } = this.netData;
    if (offer?.weeklyLimit) boughtThisWeek[product] = (boughtThisWeek[product] ?? 0) + 1;
    const isFirst = !isFirstCharge;
    if (gameOrder) this.closeOrder(product, gameOrder);
    if (received?.length) this.showBought(received);
    else if (gameOrder && !isFirst) this.showTip(`购买成功：${row.productName}`);
    this.updateOfferBadges();
    this.emit('onPurchasesChange');
    const { payNextFunc } = this;
    this.payNextFunc = null;
    payNextFunc?.();
  },

  /** Marks the order as delivered. Call this when the goods are in the save. */
  closeOrder(product: string, gameOrder: string): void {
    if (!this.netData.isFirstCharge) this.showTip(enums.tipStr.paySuccess);
    this.netData.isFirstCharge = true;
    this.addTask(0, enums.dayTaskType.topUp, 1);
    this.noteDelivered(product, gameOrder);
    this.sendNetData();
  },

  /** Informs the operator about a paid order that this version can't deliver, at most once per session. */
  reportOrder(product: string, gameOrder: string): void {
    if (this.reportedOrders.has(gameOrder)) return;
    this.reportedOrders.add(gameOrder);
    if (this.hasAccount()) this.commitUserExceptionInfo_req(JSON.stringify({ undelivered: `${product}_${gameOrder}` }));
  },

  /** Shows the purchased rewards. During a fight, this waits until the fight is over. */
  showBought(rewards: readonly CommonGetDt[]): void {
    this.purchasesToShow.push(...rewards);
    this.mgr_game.whenHome(() => this.gameTool.showRewards(this.purchasesToShow.splice(0)));
  },

  updateOfferBadges(): void {
    for (const { checkBadge } of Object.values(OFFERS)) checkBadge?.(this.gameTool);
  },

  /** Returns the contents of a product as rewards. */
  readProduct(product: string): CommonGetDt[] {
    return (this.productIdToReward[product]?.itemList ?? []).map(({ itemId, itemNum }) => {
      // All chips of a gift are the same, so that the player can merge them.
      if (itemId === 'randomPurpleSlug')
        return { cType: kind.slug, cId: this.gameTool.getSlupByGift(1)[0], cNum: itemNum };
      const resource = item[ITEM_ALIASES[itemId] ?? (itemId as keyof typeof item)];
      if (resource !== undefined) return { cType: kind.item, cId: resource, cNum: itemNum };
      const [type, id] = itemId.split('_');
      return { cType: kind[type as keyof typeof kind] ?? 0, cId: Number(id), cNum: itemNum };
    });
  },

  /**
   * Credits the contents of a product and notifies open screens. A product without contents gives gems for its price.
   * The caller shows the rewards.
   */
  getRewardByProId(product: string): CommonGetDt[] | null {
    const rewards = this.expiredToGems(this.readProduct(product)).filter((reward) =>
      this.gameTool.isValidReward(reward),
    );
    const received = rewards.length
      ? this.gameTool.creditRewards(rewards, PURCHASE_SOURCE)
      : creditInGems(this, product);
    if (!received) return null;
    this.emit('onUpdateDiscountReward', [received, product]);
    return received;
  },

  /** Starts seven days of daily prop keys. */
  buyPropCard(): void {
    this.netData.propEquityCard = { isCanGet: true, num: 7 };
    this.emit('upDatePropCardBtn');
    this.sendNetData();
  },
});
