import { randomUUID } from 'node:crypto';
import { fieldOf, ApiError, textOf, type ServiceContext, type RouteGroup } from './routes';

/** Unpaid orders that are kept for each player; older ones are deleted. */
const MAX_UNPAID_ORDERS = 20;

/** `status` 1: the game has delivered it. */
const ORDER_COLUMNS = 'game_order, product_id, status, pay_status, created';

export const orders = ({ now }: ServiceContext): RouteGroup => ({
  personal: {
    'POST /api/createRecharge': ({ id }, body, db) => {
      const product = fieldOf(body, 'product_id');
      const product_id = typeof product === 'number' ? String(product) : product;
      if (typeof product_id !== 'string' || !/^[1-9]\d{0,5}$/.test(product_id)) throw new ApiError(1, '商品不存在！');
      db.run(
        `DELETE FROM orders WHERE number IN
           (SELECT number FROM orders WHERE player = ? AND NOT pay_status ORDER BY number DESC LIMIT -1 OFFSET ?)`,
        id,
        MAX_UNPAID_ORDERS - 1,
      );
      return db.one(
        `INSERT INTO orders (game_order, player, product_id, created) VALUES (?, ?, ?, ?) RETURNING ${ORDER_COLUMNS}`,
        ...[randomUUID(), id, product_id, now()],
      );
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
