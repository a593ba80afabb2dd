import { randomUUID } from 'node:crypto';
import { productTable } from '../content/economy/products';
import type { Db } from './database';
import { ApiError, fieldOf, textOf, type ServiceContext, type RouteGroup } from './routes';

/** Maximum number of unpaid orders per player. When there are more, the oldest ones are deleted. */
const MAX_UNPAID_ORDERS = 20;

/** The columns that are sent to the game. `status` is 1 if the game has delivered the goods. */
const ORDER_COLUMNS = 'game_order, product_id, price, status, pay_status, created';

/** All products by id, with names and prices in yuan. */
export const products: ReadonlyMap<string, { name: string; price: number }> = new Map(
  Object.values(productTable.rows).map(({ productId, productName, price }) => [
    productId,
    { name: productName, price: price / 100 },
  ]),
);

/** Returns the product id from the request body, where it may be a number or a string. */
export function productIdOf(body: unknown): string {
  const id = fieldOf(body, 'product_id');
  return typeof id === 'number' ? String(id) : textOf(body, 'product_id', 10);
}

/** Adds an order. Stores the current price with it, so that later price changes don't affect the order. */
export function addOrder(db: Db, order: { game_order: string; player: number; product_id: string }, now: number): void {
  db.put('orders', { ...order, price: products.get(order.product_id)!.price, created: now });
}

export const orders = ({ now }: ServiceContext): RouteGroup => ({
  personal: {
    'POST /api/createRecharge': ({ id }, body, db) => {
      const product_id = productIdOf(body);
      if (!products.has(product_id)) throw new ApiError(1, '商品不存在！');
      db.run(
        `DELETE FROM orders WHERE number IN
           (SELECT number FROM orders WHERE player = ? AND NOT pay_status ORDER BY number DESC LIMIT -1 OFFSET ?)`,
        id,
        MAX_UNPAID_ORDERS - 1,
      );
      const game_order = randomUUID();
      addOrder(db, { game_order, player: id, product_id }, now());
      return db.one(`SELECT ${ORDER_COLUMNS} FROM orders WHERE game_order = ?`, game_order);
    },

    'POST /api/getRechargeNotDistributeRewards': ({ id }, _, db) =>
      db.all(`SELECT ${ORDER_COLUMNS} FROM orders WHERE player = ? AND pay_status AND NOT status`, id),

    'POST /api/distributeReward': ({ id }, body, db) => {
      const order = textOf(body, 'game_order', 100);
      const isPaid = db.run(
        'UPDATE orders SET status = 1 WHERE game_order = ? AND player = ? AND pay_status',
        order,
        id,
      );
      if (!isPaid) throw new ApiError(1, '订单未支付！');
    },
  },
});
