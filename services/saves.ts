import { normalizeCode } from './codes';
import { readJson, ApiError, textOf, type ServiceContext, type RouteGroup } from './routes';

/** Maximum length of a save in characters. After 261 days of play, a save has 65,000. */
const MAX_SAVE_LENGTH = 500_000;

/**
 * Returns the time when the game wrote the save, and the codes whose rewards it contains. Returns null if the text
 * isn't a save.
 */
function read(save: string): { stamp: number; codes: unknown[] } | null {
  const record = (readJson(save) as { netData?: Record<string, unknown> } | null | undefined)?.netData;
  const { netDataDtTime: stamp, usedCodes: codes } = record ?? {};
  return typeof stamp === 'number' ? { stamp, codes: Array.isArray(codes) ? codes : [] } : null;
}

/** Stores a copy of each player's save on the server. */
export const saves = ({ now, operator, hasDiskSpace }: ServiceContext): RouteGroup => ({
  personal: {
    'POST /api/updateUserResource': ({ id }, body, db) => {
      if (!hasDiskSpace()) throw new ApiError(1, '服务器空间不足！');
      const text = textOf(body, 'resource', MAX_SAVE_LENGTH);
      const record = read(text);
      if (!record) throw new ApiError(1, '存档格式错误！');
      const { stamp, codes } = record;
      // Uploads may arrive out of order, so an older save doesn't replace a newer one. If the stored timestamp is in
      // the future, it comes from a wrong clock and is ignored.
      const before = db.one<{ stamp: number }>('SELECT stamp FROM saves WHERE player = ?', id);
      if (before && stamp < before.stamp && before.stamp <= now()) throw new ApiError(1, '已有更新的存档！');
      db.put('saves', { player: id, stamp, text });
      for (const code of Object.keys(operator.codes).map(normalizeCode)) {
        if (codes.includes(code)) db.put('used_codes', { player: id, code });
      }
    },

    /** Called when a player starts over, so that the old save doesn't return on another device. */
    'POST /api/resetResource': ({ id }, _, db) => db.run('DELETE FROM saves WHERE player = ?', id),
  },
});
