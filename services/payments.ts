import { randomUUID } from 'node:crypto';
import { hostUidOf } from './accounts';
import type { Db } from './database';
import { products } from './orders';
import { ApiError, errorCode } from './routes';

/** Maximum number of refused payments that are stored. */
const MAX_REFUSALS = 10_000;

interface Order {
  number: number;
  game_order: string;
  product_id: string;
  player: number;
  /** Price in yuan. Null for orders from before this column was added. */
  price: number | null;
  status: number;
  pay_status: number;
  pay_order: string | null;
  transaction_id: string | null;
}

interface Payment {
  game_order: string;
  product_id: string;
  /** The transaction number of the payment provider. Null if the operator's server doesn't send it. */
  transaction_id: string | null;
  /** The player who has paid, if known. */
  player: number | null;
}

const findOrder = (db: Db, game_order: string): Order | undefined =>
  db.one<Order>('SELECT * FROM orders WHERE game_order = ?', game_order);
const priceOf = ({ price, product_id }: Order): number => price ?? products.get(product_id)?.price ?? 0;

/**
 * Returns the details of an order for the operator's server. The price comes from the server, not from the phone, so
 * players can't manipulate it.
 */
export function describeOrder(db: Db, game_order: string): object {
  const order = findOrder(db, game_order);
  if (!order) throw new ApiError(1, '订单不存在！');
  const { product_id, player, status, pay_status } = order;
  const product_name = products.get(product_id)?.name ?? '';
  return { uid: hostUidOf(player), game_order, product_id, product_name, price: priceOf(order), pay_status, status };
}

/**
 * Marks an order as paid and returns a receipt. If the same payment is reported again, the receipt is the same. A
 * second payment for the order is refused, and the refusal is stored.
 */
export function pay(db: Db, payment: Payment, now: number, isFree = false): object | ApiError {
  const { game_order, product_id, transaction_id } = payment;
  const order = findOrder(db, game_order);
  const player = order?.player ?? payment.player;
  const refuse = (reason: string, code: number = errorCode.badRequest): ApiError => {
    db.put('refused_payments', { ...payment, player, time: now, reason });
    db.run('DELETE FROM refused_payments WHERE number <= (SELECT max(number) FROM refused_payments) - ?', MAX_REFUSALS);
    return new ApiError(code, reason, { uid: player && hostUidOf(player), game_order, product_id, transaction_id });
  };
  if (!order) return refuse('订单不存在！');
  if (order.product_id !== product_id) return refuse('商品与订单不符！');
  if (transaction_id && order.transaction_id && order.transaction_id !== transaction_id)
    return refuse('订单已支付！', errorCode.alreadyPaid);
  if (db.one('SELECT 1 FROM orders WHERE transaction_id = ? AND number <> ?', transaction_id, order.number))
    return refuse('这笔付款已用于其他订单！', errorCode.alreadyPaid);
  const price = isFree ? 0 : priceOf(order);
  const pay_order = order.pay_order ?? randomUUID();
  if (!order.pay_status)
    db.run('UPDATE orders SET pay_status = 1, paid = ?, paid_at = ? WHERE number = ?', price, now, order.number);
  db.run(
    'UPDATE orders SET pay_order = ?, transaction_id = ? WHERE number = ?',
    ...[pay_order, order.transaction_id ?? transaction_id, order.number],
  );
  return { pay_order, uid: hostUidOf(order.player), game_order, product_id, price, transaction_id };
}
