import type { Accounts } from './accounts';
import { readJson, Refusal, textOf, type House, type Topic } from './topic';

const LONGEST = 3_000_000;

/** When the game stamped the save, and the codes whose rewards are in it; null when the text is none. */
function read(save: string): { stamp: number; codes: unknown[] } | null {
  const record = (readJson(save) as { netData?: Record<string, unknown> } | null | undefined)?.netData;
  const { netDataDtTime: stamp, usedCodes: codes } = record ?? {};
  return typeof stamp === 'number' ? { stamp, codes: Array.isArray(codes) ? codes : [] } : null;
}

/** The second copy of each player's save. */
export const saves = ({ now, operator }: House, all: Accounts): Topic => ({
  personal: {
    'POST /api/updateUserResource': async (player, body) => {
      const save = textOf(body, 'resource', LONGEST);
      const record = read(save);
      if (!record) throw new Refusal(1, '存档格式错误!');
      const { stamp, codes } = record;
      // Two uploads may overtake each other. A stamp from the future is no measure: somebody's clock was wrong.
      if (stamp < player.savedAt && player.savedAt <= now()) throw new Refusal(1, '已有更新的存档!');
      const used = Object.keys(operator.codes).filter((code) => codes.includes(code));
      const usedCodes = [...new Set([...player.usedCodes, ...used])];
      await all.change(player, player, { save, savedAt: stamp, usedCodes });
    },

    /** The player starts all over, so the old save must not come back on another device. */
    'POST /api/resetResource': async (player) => {
      await all.change(player, player, { save: '', savedAt: 0 });
    },
  },
});
