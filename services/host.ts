import { randomUUID } from 'node:crypto';
import { hostUidOf, idOfHostUid, logIn } from './accounts';
import type { Db } from './database';
import { leaveLadders } from './ladder/ladder';
import { ApiError, textOf, type ServiceContext, type RouteGroup } from './routes';

/** Shorter ones could be guessed. */
const MIN_KEY_LENGTH = 16;

function deleteAccount(db: Db, id: number): void {
  leaveLadders(db, id);
  if (db.run('DELETE FROM accounts WHERE id = ?', id)) db.put('deleted', { id });
}

/** `condition` and `value`: what must also be true of the order, as SQL compares a column. */
function pay(db: Db, body: unknown, condition: string, value: string | number): object {
  const order = textOf(body, 'game_order', 100);
  const isKnown = db.run(`UPDATE orders SET pay_status = 1 WHERE game_order = ? AND ${condition} = ?`, order, value);
  if (!isKnown) throw new ApiError(1, '订单不存在！');
  return { pay_order: randomUUID() };
}

/**
 * Calls of the host application and its shop. Without a host key the page makes them itself, for machines that have neither:
 * whoever sends a device key is logged in, and every payment succeeds at once.
 */
export const host = (context: ServiceContext): RouteGroup => {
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
        'POST /host/pay': ({ id }, body, db) => pay(db, body, 'player', id),
        'POST /host/cancelAccount': ({ id }, _, db) => deleteAccount(db, id),
      },
    };
  }
  return {
    host: {
      // From one address for all players.
      'POST /host/login': (body, db) => login(body, db),
      'POST /host/pay': (body, db) => {
        // The phone names goods and price, too, and may lie.
        const product = textOf(body, 'product_id', 10);
        const { uid } = body as { uid?: unknown };
        // An order that is unknown since a backup was restored, or forgotten since it is old: the money is there.
        db.run(
          `INSERT OR IGNORE INTO orders (game_order, player, product_id, created) SELECT ?, id, ?, ? FROM accounts WHERE id = ?`,
          ...[textOf(body, 'game_order', 100), product, context.now(), idOfHostUid(String(uid))],
        );
        return pay(db, body, 'product_id', product);
      },
      'POST /host/cancelAccount': (body, db) => deleteAccount(db, idOfHostUid(textOf(body, 'uid', 100))),
    },
  };
};
