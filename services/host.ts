import { randomUUID } from 'node:crypto';
import type { Accounts } from './accounts';
import { uidOf } from './accounts';
import { orderOf } from './orders';
import { Refusal, textOf, type House, type Topic } from './topic';

/** Shorter ones could be guessed. */
const SHORTEST_KEY = 16;

/**
 * Stands in for the phone's host application and its shop, on a machine that has neither: whoever brings a device key is
 * logged in, and every payment succeeds at once.
 */
export const host = (_house: House, all: Accounts): Topic => ({
  open: {
    'POST /host/login': async (body) => {
      const deviceKey = textOf(body, 'device_key', 100);
      if (deviceKey.length < SHORTEST_KEY) throw new Refusal(1, 'device_key');
      const { player, token } = await all.logIn(deviceKey);
      return { uid: uidOf(player.id), username: player.username, token, channel_id: 'web' };
    },
  },
  personal: {
    'POST /host/pay': async (player, body) => {
      const order = orderOf(player, textOf(body, 'game_order', 100));
      await all.change(player, order, { pay_status: 1 });
      return { pay_order: randomUUID() };
    },
    'POST /host/cancelAccount': (player) => all.remove(player),
  },
});
