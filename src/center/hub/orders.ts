import { env } from '../../engine';
import { succeeded } from './account';
import { hubPart } from './part';

/** One purchase at the account service. */
export interface Order {
  game_order: string;
  product_id: string | number;
  /** 0: not yet delivered. */
  status: number;
  /** 1: paid. */
  pay_status: number;
}

/** Deliveries that the record remembers: far more than can be open at once. */
const REMEMBERED = 50;

/** Purchases for money. Without an account there are none: then every call answers false at once. */
export const orders = hubPart({
  hasAccount(): boolean {
    return this.ad.isNative && this.ad.channel.userInfo !== null;
  },

  /** Creates an order, for which the host then takes the money. */
  vorn_sendPayInfo(productId: string | number, done: (order: Order | false) => void): void {
    if (!this.hasAccount()) return done(false);
    this.askAccount<Order>('/api/createRecharge', { product_id: productId }, (answer) =>
      done((succeeded(answer) && answer.data) || false),
    );
  },

  /** One query at a time: another is answered false without being sent. */
  vorn_queryPendingOrder(done: (orders: Order[] | false) => void): void {
    if (!this.hasAccount() || this.isQueryPendingOrder) return done(false);
    this.ad.setQueryOrderTime(true);
    this.askAccount<Order[]>('/api/getRechargeNotDistributeRewards', {}, (answer) => {
      this.ad.setQueryOrderTime(false);
      done(succeeded(answer) && Array.isArray(answer.data) ? answer.data : false);
    });
  },

  /** Delivers what is paid. */
  vorn_queryLunXun(done?: () => void): void {
    this.vorn_queryPendingOrder((list) => {
      for (const { status, pay_status, product_id, game_order } of list || []) {
        if (status !== 0 || pay_status !== 1) continue;
        // Delivered before, but the service hasn't heard of it.
        if (this.netData.deliveredOrders.includes(game_order)) this.vorn_confirmPurchase(game_order);
        else this.sendPayRewards(product_id, game_order);
      }
      done?.();
    });
  },

  /**
   * An order's goods are in the record. The record notes it and is on the device before the service hears of it, so a
   * game that dies in between delivers neither twice nor never. A record that isn't kept keeps the order open.
   */
  vorn_confirmPurchase(gameOrder: string, done?: (confirmed: boolean) => void): void {
    const { deliveredOrders } = this.netData;
    if (!deliveredOrders.includes(gameOrder)) {
      deliveredOrders.push(gameOrder);
      deliveredOrders.splice(0, deliveredOrders.length - REMEMBERED);
    }
    if (!this.hasAccount() || !this.keepNow()) {
      done?.(false);
      return;
    }
    this.askAccount('/api/distributeReward', { game_order: gameOrder }, (answer) => {
      if (!succeeded(answer)) env.error('订单确认失败', gameOrder);
      done?.(succeeded(answer));
    });
  },

  /** Writes the record to the device, and answers whether it will be played on. That of a tutorial may be thrown away. */
  keepNow(): boolean {
    if (this.isGameBan || this.isLoginOpen || this.isNewGuide) return false;
    this.setCurNetDataDtTime();
    this.doSave(1);
    this.writeCache();
    return !this.isWaitSave;
  },
});
