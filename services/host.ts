import { randomUUID } from 'node:crypto';
import { hostUidOf, idOfHostUid, logIn } from './accounts';
import type { Db } from './database';
import { leaveLadders } from './ladder/ladder';
import { ApiError, textOf, type ServiceContext, type RouteGroup } from './routes';

/** Shorter ones could be guessed. */
const MIN_KEY_LENGTH = 16;

function deleteAccount(db: Db, id: number): void {
  leaveLadders(db, id);
  db.run('DELETE FROM accounts WHERE id = ?', id);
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
  const login = (body: unknown, db: Db): object => {
    const deviceKey = textOf(body, 'device_key', 100);
    if (deviceKey.length < MIN_KEY_LENGTH) throw new ApiError(1, 'device_key');
    const { player, token } = logIn(db, deviceKey, context);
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
      'POST /host/login': login,
      // The phone names goods and price, too, and may lie.
      'POST /host/pay': (body, db) => pay(db, body, 'product_id', textOf(body, 'product_id', 10)),
      'POST /host/cancelAccount': (body, db) => deleteAccount(db, idOfHostUid(textOf(body, 'uid', 100))),
    },
  };
};
