import { hostUidOf, idOfHostUid, logIn } from './accounts';
import type { Db } from './database';
import { leaveLadders } from './ladder/ladder';
import { addOrder, productIdOf, products } from './orders';
import { describeOrder, pay } from './payments';
import { ApiError, textOf, type ServiceContext, type RouteGroup } from './routes';

/** Shorter ones could be guessed. */
const MIN_KEY_LENGTH = 16;
const MAX_ORDER_LENGTH = 100;

/** Payments stay: they may have to be proved. */
function deleteAccount(db: Db, id: number): void {
  leaveLadders(db, id);
  db.run('DELETE FROM orders WHERE player = ? AND (NOT pay_status OR paid = 0)', id);
  if (db.run('DELETE FROM accounts WHERE id = ?', id)) db.put('deleted', { id });
}

/**
 * Calls of the host application and its shop. Without a host key the page makes them itself, for machines that have neither:
 * whoever sends a device key is logged in, and every payment succeeds at once.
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
      // From one address for all players.
      'POST /host/login': (body, db) => login(body, db),
      'POST /host/order': (body, db) => describeOrder(db, textOf(body, 'game_order', MAX_ORDER_LENGTH)),
      'POST /host/pay': (body, db) => {
        const { uid, transaction_id } = Object(body) as { uid?: unknown; transaction_id?: unknown };
        const payment = {
          game_order: textOf(body, 'game_order', MAX_ORDER_LENGTH),
          // The phone names goods and price, too, and may lie.
          product_id: productIdOf(body),
          player: idOfHostUid(String(uid)) || null,
          transaction_id: transaction_id === undefined ? null : textOf(body, 'transaction_id', 100),
        };
        const { game_order, product_id, player } = payment;
        // An order that is unknown since a backup was restored, or forgotten since it is old: the money is there.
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
