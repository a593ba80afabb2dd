/*
 * A purchase for real money, step by step:
 * 1. The player taps a price. `startPayItem` (ad/androidSDK.ts) checks `whyNotSold`. If the product is limited, it first asks
 *    the service for paid orders and checks again: another device may have bought it.
 * 2. `vorn_sendPayInfo` creates the order at the account service, and the host application takes the money.
 * 3. The host reports the payment, or `watchOrders` finds the order among the paid ones a minute later. Both lead to
 *    `deliverOrders`, which credits the goods (`sendPayRewards` in offers/delivery.ts) and notes the order in the save.
 * 4. The save is uploaded. Only then `vorn_confirmPurchase` closes the order.
 *
 * The page may close after any step. The next start asks for paid orders again, and the notes in the save prevent a second
 * delivery.
 */
import { env } from '../../engine';
import { parseReward } from '../gameTool/rewards';
import { findInOffers } from '../offers/table';
import { succeeded } from './account';
import { hubMixin } from './mixin';

/** One purchase at the account service. */
export interface Order {
  game_order: string;
  product_id: string | number;
  /** 0: not yet delivered. */
  status: number;
  /** 1: paid. */
  pay_status: number;
}

/** A purchase that was begun since the start, and when the host has reported its payment. */
export interface Payment {
  product: string;
  paidAt: number;
}

/** Number of deliveries that the save remembers, far more than can be open at once. */
const MAX_REMEMBERED = 50;
/** How often the service is asked for paid orders, and for how long after the last change. */
const POLL_INTERVAL = 60_000;
const POLL_TIMEOUT = 30 * POLL_INTERVAL;

/** Entry of a delivery in the save. */
const deliveryKey = (product: string | number, gameOrder: string): string => `${product}_${gameOrder}`;

/** Purchases for real money. Without an account every request fails at once. */
export const orders = hubMixin({
  hasAccount(): boolean {
    return this.ad.hasServices && this.ad.channel.userInfo !== null;
  },

  /** Creates an order, for which the host then takes the money. */
  vorn_sendPayInfo(productId: string | number, done: (order: Order | false) => void): void {
    if (!this.hasAccount()) return done(false);
    this.askAccountService<Order>('/api/createRecharge', { product_id: productId }, (response) => {
      const order = (succeeded(response) && response.data) || false;
      if (order) {
        const product = String(order.product_id);
        this.payments.set(order.game_order, { product, paidAt: 0 });
        findInOffers(product).offer?.onOrder?.(this, order.game_order);
        this.watchOrders();
      }
      done(order);
    });
  },

  /** One query at a time: another is answered false without being sent. */
  vorn_queryPendingOrder(done: (orders: Order[] | false) => void): void {
    if (!this.hasAccount() || this.isQueryPendingOrder) return done(false);
    this.ad.setQueryOrderTime(true);
    this.askAccountService<Order[]>('/api/getRechargeNotDistributeRewards', {}, (response) => {
      this.ad.setQueryOrderTime(false);
      done(succeeded(response) && Array.isArray(response.data) ? response.data : false);
    });
  },

  /**
   * Asks for paid orders and delivers them. `done` gets whether the service has answered; calls during a query share
   * its answer.
   */
  vorn_queryLunXun(done?: (hasAnswered: boolean) => void): void {
    if (done) this.orderQueryCallbacks.push(done);
    if (this.isQueryPendingOrder) return;
    this.vorn_queryPendingOrder((list) => {
      if (list) {
        this.areOrdersKnown = true;
        this.deliverOrders(list.filter(({ status, pay_status }) => status === 0 && pay_status === 1));
      } else if (this.hasAccount()) this.watchOrders();
      for (const call of this.orderQueryCallbacks.splice(0)) call(list !== false);
    });
  },

  deliverOrders(paid: readonly Order[]): void {
    // A save from the tutorial may still be discarded: deliveries wait until it is over.
    if (this.isNewGuide && paid.length) return this.watchOrders();
    const isInSave = ({ product_id, game_order }: Order): boolean => this.isDelivered(product_id, game_order);
    // While it is unknown which events are on, their products wait: otherwise they would be paid out as if the event
    // were over.
    const canDeliver = ({ product_id }: Order): boolean =>
      this.areSwitchesLoaded || !findInOffers(String(product_id)).offer?.event;
    for (const order of paid) {
      if (!isInSave(order) && canDeliver(order)) this.sendPayRewards(order.product_id, order.game_order);
    }
    const delivered = paid.filter(isInSave);
    if (!delivered.length) {
      if (!this.payments.size) env.clearTimer(this.orderWatch);
      return;
    }
    this.watchOrders();
    // The order is confirmed only when the service has a save with the goods: until then they exist only on this
    // device.
    this.saveAtOnce((isAccepted) => {
      if (isAccepted) for (const { game_order } of delivered) this.vorn_confirmPurchase(game_order);
    });
  },

  /** Tells the service that an order was delivered. */
  vorn_confirmPurchase(gameOrder: string, done?: (confirmed: boolean) => void): void {
    if (!this.hasAccount()) {
      done?.(false);
      return;
    }
    this.askAccountService('/api/distributeReward', { game_order: gameOrder }, (response) => {
      if (!succeeded(response)) env.error('订单确认失败', gameOrder);
      done?.(succeeded(response));
    });
  },

  /** Asks for paid orders every minute, until all are delivered or the time is up. */
  watchOrders(): void {
    env.clearTimer(this.orderWatch);
    const end = env.now() + POLL_TIMEOUT;
    this.orderWatch = env.setInterval(() => {
      if (env.now() < end) {
        this.vorn_queryLunXun();
        return;
      }
      env.clearTimer(this.orderWatch);
      this.payments.clear();
    }, POLL_INTERVAL);
  },

  // Deliveries that are noted in the save

  isDelivered(product: string | number, gameOrder: string): boolean {
    const { deliveredOrders } = this.netData;
    // Older saves name the order alone.
    return deliveredOrders.includes(deliveryKey(product, gameOrder)) || deliveredOrders.includes(gameOrder);
  },

  noteDelivered(product: string | number, gameOrder: string): void {
    const { deliveredOrders } = this.netData;
    deliveredOrders.push(deliveryKey(product, gameOrder));
    deliveredOrders.splice(0, deliveredOrders.length - MAX_REMEMBERED);
    this.payments.delete(gameOrder);
  },

  /**
   * When the device's save is used, the service's one may hold orders and codes that another device has delivered. They
   * are closed by now, so they are delivered here again.
   */
  redeliverOrdersAndCodes(): void {
    const own = this.netData.deliveredOrders;
    const { deliveredOrders: others = [], codePays = {} } = this.rejectedCopy ?? {};
    this.rejectedCopy = null;
    if (this.isNewGuide) return;
    for (const [code, pays] of Object.entries(codePays)) {
      if (!this.netData.usedCodes.includes(code)) this.grantCode(code, pays.map(parseReward));
    }
    const missed = others.slice(others.indexOf(own[0]) + 1).filter((note) => !own.includes(note));
    for (const [, product, gameOrder] of missed.map((note) => /^(\d+)_(.+)$/.exec(note) ?? [])) {
      if (gameOrder && !own.includes(gameOrder)) this.sendPayRewards(product, gameOrder);
    }
  },

  /** A finished pass may be replaced only when no order for it can still arrive. */
  areOrdersSettled(): boolean {
    return !this.hasAccount() || (this.areOrdersKnown && !this.payments.size);
  },
});
