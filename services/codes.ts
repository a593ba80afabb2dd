import { ApiError, textOf, type ServiceContext, type RouteGroup } from './routes';

/** Makes codes comparable, regardless of case and surrounding spaces. */
export const normalizeCode = (text: string): string => text.trim().toUpperCase();

/**
 * Exchange codes. Every player can use each code once. A code counts as used when the player's uploaded save includes
 * it. Until then, the game can request the reward again, because a response may get lost.
 */
export const codes = ({ operator }: ServiceContext): RouteGroup => {
  const rewards = new Map(
    Object.entries(operator.codes).map(([name, row]) => [normalizeCode(name), JSON.stringify(row.rewards)]),
  );
  return {
    personal: {
      'POST /api/exchangeByCode': ({ id }, body, db) => {
        const code = normalizeCode(textOf(body, 'code', 100));
        const reward = rewards.get(code);
        if (!reward) throw new ApiError(1, '兑换码不存在！');
        const isUsed = db.one('SELECT 1 FROM used_codes WHERE player = ? AND code = ?', id, code);
        if (isUsed) throw new ApiError(1, '兑换码已使用过！');
        return reward;
      },
    },
  };
};
