import { env } from '../../engine';
import { parseReward } from '../gameTool/rewards';
import { offerOf } from '../offers/table';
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

/** A purchase that was begun in this run, and when the host said that the money has gone through. */
export interface Payment {
  product: string;
  paidAt: number;
}

/** Deliveries that the save remembers: far more than can be open at once. */
const MAX_REMEMBERED = 50;
/** How often what may have been paid is asked for, and how long after the last news. */
const POLL_INTERVAL = 60_000;
const POLL_TIMEOUT = 30 * POLL_INTERVAL;

/** A delivery as the save notes it. */
const deliveryKey = (product: string | number, gameOrder: string): string => `${product}_${gameOrder}`;

/** Purchases for money. Without an account there are none: then every call answers false at once. */
export const orders = hubMixin({
  hasAccount(): boolean {
    return this.ad.isNative && this.ad.channel.userInfo !== null;
  },

  /** Creates an order, for which the host then takes the money. */
  vorn_sendPayInfo(productId: string | number, done: (order: Order | false) => void): void {
    if (!this.hasAccount()) return done(false);
    this.askAccount<Order>('/api/createRecharge', { product_id: productId }, (response) => {
      const order = (succeeded(response) && response.data) || false;
      if (order) {
        const product = String(order.product_id);
        this.payments.set(order.game_order, { product, paidAt: 0 });
        offerOf(product).offer?.onOrder?.(this, order.game_order);
        this.watchOrders();
      }
      done(order);
    });
  },

  /** One query at a time: another is answered false without being sent. */
  vorn_queryPendingOrder(done: (orders: Order[] | false) => void): void {
    if (!this.hasAccount() || this.isQueryPendingOrder) return done(false);
    this.ad.setQueryOrderTime(true);
    this.askAccount<Order[]>('/api/getRechargeNotDistributeRewards', {}, (response) => {
      this.ad.setQueryOrderTime(false);
      done(succeeded(response) && Array.isArray(response.data) ? response.data : false);
    });
  },

  /** Delivers what is paid. Everybody who asks meanwhile hears then whether the service has answered. */
  vorn_queryLunXun(done?: (isKnown: boolean) => void): void {
    if (done) this.orderQueryCallbacks.push(done);
    if (this.isQueryPendingOrder) return;
    this.vorn_queryPendingOrder((list) => {
      if (list) {
        this.areOrdersKnown = true;
        this.deliverOrders(list.filter(({ status, pay_status }) => status === 0 && pay_status === 1));
      } else if (this.hasAccount()) this.watchOrders();
      for (const ask of this.orderQueryCallbacks.splice(0)) ask(list !== false);
    });
  },

  deliverOrders(paid: readonly Order[]): void {
    // The record of a tutorial may be thrown away: what was paid for waits for its end.
    if (this.isNewGuide && paid.length) return this.watchOrders();
    const isInSave = ({ product_id, game_order }: Order): boolean => this.isDelivered(product_id, game_order);
    // Nobody has said which events are on: what was paid for them waits, or it would come as if they were over.
    const canDeliver = ({ product_id }: Order): boolean => this.isRunKnown || !offerOf(String(product_id)).offer?.event;
    for (const order of paid) {
      if (!isInSave(order) && canDeliver(order)) this.sendPayRewards(order.product_id, order.game_order);
    }
    const delivered = paid.filter(isInSave);
    if (!delivered.length) {
      if (!this.payments.size) env.clearTimer(this.orderWatch);
      return;
    }
    this.watchOrders();
    // Until the service has a save that holds the goods, they are lost with this phone: the order stays open.
    this.saveAtOnce((isTaken) => {
      if (isTaken) for (const { game_order } of delivered) this.vorn_confirmPurchase(game_order);
    });
  },

  /** The service may forget the order: it has the save that holds its goods. */
  vorn_confirmPurchase(gameOrder: string, done?: (confirmed: boolean) => void): void {
    if (!this.hasAccount()) {
      done?.(false);
      return;
    }
    this.askAccount('/api/distributeReward', { game_order: gameOrder }, (response) => {
      if (!succeeded(response)) env.error('订单确认失败', gameOrder);
      done?.(succeeded(response));
    });
  },

  /** Looks every minute for what was paid, until nothing is open any more or whoever began has surely given up. */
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

  // What the save knows of orders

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
   * The phone's copy is played on, since it is newer; but another phone has delivered orders and codes into the service's,
   * which are closed by now. This copy gets them, too. What both have forgotten is no difference.
   */
  deliverMissed(): void {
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

  /** A finished pass gives way to the next one only when nothing can come for it any more. */
  canRenewPass(): boolean {
    return !this.hasAccount() || (this.areOrdersKnown && !this.payments.size);
  },
});
