import { enums } from '../../configs';
import { env } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { hubMixin } from '../hub/mixin';
import { PURCHASE_SOURCE } from './gifts';
import { OFFERS, findInOffers, creditInGems, type OfferTest } from './table';

const kind = enums.commonType;
const item = enums.topValueType;

/** Milliseconds after a payment in which its delivery is expected. */
const DELIVERY_TIME = 60_000;

/** Names of items in products that differ from those of resources. */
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

/** Delivery of paid products. */
export const delivery = hubMixin({
  /** Why a product can't be bought now; null when it can. */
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

  /** How often it can be bought in a day or week; Infinity without a limit. */
  productLimit(product: string): number {
    const { dailyLimit, weeklyLimit = Infinity } = findInOffers(product).offer ?? {};
    return dailyLimit?.(product) ?? weeklyLimit;
  },
  /** How often it can still be bought. */
  productsLeft(product: string): number {
    const taken =
      findInOffers(product).offer?.boughtToday?.(this, product) ?? this.netData.boughtThisWeek[product] ?? 0;
    return Math.max(this.productLimit(product) - taken, 0);
  },

  /** Whether purchases of the product are limited, other than by the day. */
  hasPurchaseLimit(product: string): boolean {
    const { offer } = findInOffers(product);
    return !!(offer?.isOwned ?? offer?.isSoldOut ?? offer?.weeklyLimit);
  },

  /**
   * A limited product of the same offer was just paid for and not delivered yet: another purchase might exceed the
   * limit.
   */
  isDeliveryPending(product: string): boolean {
    const { offer } = findInOffers(product);
    if (!this.hasPurchaseLimit(product)) return false;
    const isFresh = (paidAt: number): boolean => env.now() - paidAt < DELIVERY_TIME;
    return [...this.payments.values()].some((one) => isFresh(one.paidAt) && findInOffers(one.product).offer === offer);
  },

  /** Delivers a product. Purchases with vouchers have no order. */
  sendPayRewards(productId: string | number, gameOrder?: string | null): void {
    const product = String(productId);
    if (product === '0') return;
    const { offer, index } = findInOffers(product);
    const row = this.productIdToReward[product];
    const isOwned = offer?.isOwned?.(this, product, index);
    const isStoreFull = this.netData.oil >= this.getMaxOil();
    const received =
      offer && row ? (isOwned ? creditInGems(this, product) : offer.deliver(this, product, index, gameOrder)) : null;
    // If the product has enlarged the full store of oil, it grows back from now on.
    if (isStoreFull && this.netData.oil < this.getMaxOil()) this.setLastRecoveryTime(this.serverTime);
    if (received === null) {
      // An unknown product: its order stays open, since a newer version may know it.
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

  /** The goods are in the save: notes the order as delivered. */
  closeOrder(product: string, gameOrder: string): void {
    if (!this.netData.isFirstCharge) this.showTip(enums.tipStr.paySuccess);
    this.netData.isFirstCharge = true;
    this.addTask(0, enums.dayTaskType.topUp, 1);
    this.noteDelivered(product, gameOrder);
    this.sendNetData();
  },

  /** Reports a paid order that this version can't deliver to the operator, once per start. */
  reportOrder(product: string, gameOrder: string): void {
    if (this.reportedOrders.has(gameOrder)) return;
    this.reportedOrders.add(gameOrder);
    if (this.hasAccount()) this.commitUserExceptionInfo_req(JSON.stringify({ undelivered: `${product}_${gameOrder}` }));
  },

  /** Shows what was bought; after a fight, if there is one. */
  showBought(rewards: readonly CommonGetDt[]): void {
    this.purchasesToShow.push(...rewards);
    this.mgr_game.whenHome(() => this.gameTool.showRewards(this.purchasesToShow.splice(0)));
  },

  /** Updates the badges of all offers. */
  updateOfferBadges(): void {
    for (const { checkBadge } of Object.values(OFFERS)) checkBadge?.(this.gameTool);
  },

  /** Contents of a product. */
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

  /**
   * Credits the contents of a product, or gems for its price if it has none, and tells open screens. The caller shows
   * them.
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

  /** Seven days of prop keys. */
  buyPropCard(): void {
    this.netData.propEquityCard = { isCanGet: true, num: 7 };
    this.emit('upDatePropCardBtn');
    this.sendNetData();
  },
});
