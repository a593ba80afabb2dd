/*
 * Steps of a purchase for real money:
 * 1. The player taps a price. `startPayItem` (ad/androidSDK.ts) checks `whyNotSold`. If the product is limited,
 *    it first requests the paid orders and checks again, because another device may have bought it.
 * 2. `vorn_sendPayInfo` creates the order at the account service, and the host application takes the money.
 * 3. The host reports the payment, or `watchOrders` finds the order among the paid ones a minute later. Both call
 *    `deliverOrders`, which credits the goods (`sendPayRewards` in offers/delivery.ts) and notes the order in the save.
 * 4. The save is uploaded. Only then does `vorn_confirmPurchase` close the order.
 *
 * The page may be closed after any step. The next start requests the paid orders again, and the notes in the save
 * prevent a second delivery.
 */
import { env } from '../../engine';
import { parseReward } from '../gameTool/rewards';
import { findInOffers } from '../offers/table';
import { succeeded } from './account';
import { hubMixin } from './mixin';

/** A purchase at the account service. */
export interface Order {
  game_order: string;
  product_id: string | number;
  /** 0 if the goods haven't been delivered yet. */
  status: number;
  /** 1 if the order is paid. */
  pay_status: number;
}

/** A purchase made since the game started. `paidAt` is the time when the host reported the payment, or 0. */
export interface Payment {
  product: string;
  paidAt: number;
}

/** Maximum number of deliveries that the save remembers. There are never that many open orders. */
const MAX_REMEMBERED = 50;
/** Milliseconds between queries for paid orders. The queries stop if nothing has changed for `POLL_TIMEOUT`. */
const POLL_INTERVAL = 60_000;
const POLL_TIMEOUT = 30 * POLL_INTERVAL;

/** The entry in the save that records a delivery. */
const deliveryKey = (product: string | number, gameOrder: string): string => `${product}_${gameOrder}`;

/** Purchases for real money. Without an account, every request fails immediately. */
export const orders = hubMixin({
  hasAccount(): boolean {
    return this.ad.hasServices && this.ad.channel.userInfo !== null;
  },

  /** Creates an order. The host application then charges the player. */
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

  /** Queries the undelivered orders. If another query is running, no request is sent and `done` receives false. */
  vorn_queryPendingOrder(done: (orders: Order[] | false) => void): void {
    if (!this.hasAccount() || this.isQueryPendingOrder) return done(false);
    this.ad.setQueryOrderTime(true);
    this.askAccountService<Order[]>('/api/getRechargeNotDistributeRewards', {}, (response) => {
      this.ad.setQueryOrderTime(false);
      done(succeeded(response) && Array.isArray(response.data) ? response.data : false);
    });
  },

  /**
   * Requests paid orders and delivers them. `done` receives whether the service has answered. Calls during a query
   * share its answer.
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
    // The save may still be discarded during the tutorial, so deliveries wait until the tutorial is over.
    if (this.isNewGuide && paid.length) return this.watchOrders();
    const isInSave = ({ product_id, game_order }: Order): boolean => this.isDelivered(product_id, game_order);
    // Until the switches are loaded, the game doesn't know which events are active, and would treat all of them as
    // over. Their products are therefore delivered later.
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
    // Confirm the orders only after the service has stored a save with the goods. Until then, the goods exist only on
    // this device.
    this.saveAtOnce((isAccepted) => {
      if (isAccepted) for (const { game_order } of delivered) this.vorn_confirmPurchase(game_order);
    });
  },

  /** Reports to the service that an order has been delivered. */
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

  /** Requests paid orders every minute until all are delivered or the time limit is reached. */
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

  // Deliveries recorded in the save

  isDelivered(product: string | number, gameOrder: string): boolean {
    const { deliveredOrders } = this.netData;
    // Older saves contain only the order's number.
    return deliveredOrders.includes(deliveryKey(product, gameOrder)) || deliveredOrders.includes(gameOrder);
  },

  noteDelivered(product: string | number, gameOrder: string): void {
    const { deliveredOrders } = this.netData;
    deliveredOrders.push(deliveryKey(product, gameOrder));
    deliveredOrders.splice(0, deliveredOrders.length - MAX_REMEMBERED);
    this.payments.delete(gameOrder);
  },

  /**
   * Called when the game starts. If the game uses the device's own save, the save from the service may contain orders
   * and codes that have been delivered on another device. The service won't offer them again, so they are credited
   * here.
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

  /** Whether all purchases have been delivered. Until then, a finished pass must not be replaced. */
  areOrdersSettled(): boolean {
    return !this.hasAccount() || (this.areOrdersKnown && !this.payments.size);
  },
});
