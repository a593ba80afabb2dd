import { randomUUID } from 'node:crypto';
import type { Account, Accounts } from './accounts';
import { member, Refusal, textOf, type House, type Topic } from './topic';

export interface Order {
  game_order: string;
  product_id: string;
  /** 1: the game has delivered it. */
  status: 0 | 1;
  pay_status: 0 | 1;
  created: number;
}

/** Purchases that nobody went on with are forgotten, the oldest first. */
const UNPAID = 20;

export function orderOf(player: Account, gameOrder: string): Order {
  const order = player.orders.find((one) => one.game_order === gameOrder);
  if (!order) throw new Refusal(1, '订单不存在!');
  return order;
}

export const orders = ({ now }: House, all: Accounts): Topic => ({
  personal: {
    'POST /api/createRecharge': async (player, body) => {
      const product = member(body, 'product_id');
      const product_id = typeof product === 'number' ? String(product) : product;
      if (typeof product_id !== 'string' || !/^[1-9]\d{0,5}$/.test(product_id)) throw new Refusal(1, '商品不存在!');
      const order: Order = { game_order: randomUUID(), product_id, status: 0, pay_status: 0, created: now() };
      const unpaid = player.orders.filter((one) => !one.pay_status);
      const stale = new Set(unpaid.slice(0, Math.max(0, unpaid.length + 1 - UNPAID)));
      player.orders = [...player.orders.filter((one) => !stale.has(one)), order];
      await all.keep(player);
      return order;
    },

    'POST /api/getRechargeNotDistributeRewards': (player) =>
      player.orders.filter((order) => order.pay_status && !order.status),

    'POST /api/distributeReward': async (player, body) => {
      const order = orderOf(player, textOf(body, 'game_order', 100));
      if (!order.pay_status) throw new Refusal(1, '订单未支付!');
      await all.change(player, order, { status: 1 });
    },
  },
});
