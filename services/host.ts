import { hostUidOf, idOfHostUid, logIn } from './accounts';
import type { Db } from './database';
import { leaveLadders } from './ladder/ladder';
import { addOrder, productIdOf, products } from './orders';
import { describeOrder, pay } from './payments';
import { ApiError, textOf, type ServiceContext, type RouteGroup } from './routes';

/** Minimum length of a device key. Shorter keys could be guessed. */
const MIN_KEY_LENGTH = 16;
const MAX_ORDER_LENGTH = 100;

/** Deletes a player's account and data. Paid orders are kept as proof of payment. */
function deleteAccount(db: Db, id: number): void {
  leaveLadders(db, id);
  db.run('DELETE FROM orders WHERE player = ? AND (NOT pay_status OR paid = 0)', id);
  if (db.run('DELETE FROM accounts WHERE id = ?', id)) db.put('deleted', { id });
}

/**
 * The API for the host application and its shop. Without a host key, there is no host application, and the page makes
 * these calls itself. Every device key can then log in, and every payment succeeds immediately.
 */
export const host = (context: ServiceContext): RouteGroup => {
  const { now } = context;
  const login = (body: unknown, db: Db, client?: string): object => {
    const deviceKey = textOf(body, 'device_key', 100);
    if (deviceKey.length < MIN_KEY_LENGTH) throw new ApiError(1, 'device_key');
    const { player, token } = logIn(db, deviceKey, context, client);
    return { uid: hostUidOf(player.id), username: player.username, token, channel_id: 'web' };
  };
  if (!context.hostAppKey) {
    return {
      public: { 'POST /host/login': login },
      personal: {
        'POST /host/pay': ({ id }, body, db) => {
          const game_order = textOf(body, 'game_order', MAX_ORDER_LENGTH);
          const order = db.one<{ product_id: string }>(
            'SELECT product_id FROM orders WHERE game_order = ? AND player = ?',
            ...[game_order, id],
          );
          if (!order) throw new ApiError(1, '订单不存在！');
          return pay(db, { ...order, game_order, player: id, transaction_id: null }, now(), true);
        },
        'POST /host/cancelAccount': ({ id }, _, db) => deleteAccount(db, id),
      },
    };
  }
  return {
    host: {
      // The sender's address isn't passed on, because all these requests come from the host application's server.
      'POST /host/login': (body, db) => login(body, db),
      'POST /host/order': (body, db) => describeOrder(db, textOf(body, 'game_order', MAX_ORDER_LENGTH)),
      'POST /host/pay': (body, db) => {
        const { uid, transaction_id } = Object(body) as { uid?: unknown; transaction_id?: unknown };
        const payment = {
          game_order: textOf(body, 'game_order', MAX_ORDER_LENGTH),
          // `pay` compares this with the product in the order. A manipulated phone could have paid for a cheaper one.
          product_id: productIdOf(body),
          player: idOfHostUid(String(uid)) || null,
          transaction_id: transaction_id === undefined ? null : textOf(body, 'transaction_id', 100),
        };
        const { game_order, product_id, player } = payment;
        // The player has paid, but the order no longer exists. Either it was deleted because it was old, or it is
        // missing from a restored backup.
        const isLost =
          player &&
          products.has(product_id) &&
          !db.one('SELECT 1 FROM orders WHERE game_order = ?', game_order) &&
          db.one('SELECT 1 FROM accounts WHERE id = ?', player);
        if (isLost) addOrder(db, { game_order, player, product_id }, now());
        return pay(db, payment, now());
      },
      'POST /host/cancelAccount': (body, db) => deleteAccount(db, idOfHostUid(textOf(body, 'uid', 100))),
    },
  };
};
