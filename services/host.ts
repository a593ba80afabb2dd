import { randomUUID } from 'node:crypto';
import { logIn, uidOf } from './accounts';
import { leaveLadders } from './ladder/ladder';
import { Refusal, textOf, type House, type Topic } from './topic';

/** Shorter ones could be guessed. */
const SHORTEST_KEY = 16;

/**
 * Stands in for the phone's host application and its shop, on a machine that has neither: whoever brings a device key is
 * logged in, and every payment succeeds at once.
 */
export const host = (house: House): Topic => ({
  open: {
    'POST /host/login': (body, db) => {
      const deviceKey = textOf(body, 'device_key', 100);
      if (deviceKey.length < SHORTEST_KEY) throw new Refusal(1, 'device_key');
      const { player, token } = logIn(db, deviceKey, house);
      return { uid: uidOf(player.id), username: player.username, token, channel_id: 'web' };
    },
  },
  personal: {
    'POST /host/pay': ({ id }, body, db) => {
      const order = textOf(body, 'game_order', 100);
      const isKnown = db.run('UPDATE orders SET pay_status = 1 WHERE game_order = ? AND player = ?', order, id);
      if (!isKnown) throw new Refusal(1, '订单不存在!');
      return { pay_order: randomUUID() };
    },
    'POST /host/cancelAccount': ({ id }, _, db) => {
      leaveLadders(db, id);
      db.run('DELETE FROM accounts WHERE id = ?', id);
    },
  },
});
