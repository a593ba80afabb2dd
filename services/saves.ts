import type { Accounts } from './accounts';
import { Refusal, textOf, type House, type Topic } from './topic';

const LONGEST = 3_000_000;

/** When the game stamped the save; null when the text is none. */
function stampOf(save: string): number | null {
  try {
    const stamp: unknown = JSON.parse(save)?.netData?.netDataDtTime;
    return typeof stamp === 'number' ? stamp : null;
  } catch {
    return null;
  }
}

/** The second copy of each player's save. */
export const saves = ({ now }: House, all: Accounts): Topic => ({
  personal: {
    'POST /api/updateUserResource': async (player, body) => {
      const save = textOf(body, 'resource', LONGEST);
      const stamp = stampOf(save);
      if (stamp === null) throw new Refusal(1, '存档格式错误!');
      // Two uploads may overtake each other. A stamp from the future is no measure: somebody's clock was wrong.
      if (stamp < player.savedAt && player.savedAt <= now()) throw new Refusal(1, '已有更新的存档!');
      player.save = save;
      player.savedAt = stamp;
      await all.keep(player);
    },

    /** The player starts all over, so the old save must not come back on another device. */
    'POST /api/resetResource': async (player) => {
      player.save = '';
      player.savedAt = 0;
      await all.keep(player);
    },
  },
});
