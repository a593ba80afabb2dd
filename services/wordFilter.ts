import type { Player } from './accounts';
import type { OperatorContent } from './content';
import { textOf, type ServiceContext, type RouteGroup } from './routes';

/**
 * Normalizes a text for comparison. Only keeps letters and digits, because spaces and dots could hide a forbidden word.
 */
const normalizeText = (text: string): string =>
  text
    .normalize('NFKC')
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]/gu, '');

const normalizedWords = new WeakMap<OperatorContent, string[]>();

function isSensitive(operator: OperatorContent, text: string): boolean {
  let words = normalizedWords.get(operator);
  if (!words) normalizedWords.set(operator, (words = operator.sensitive.map(normalizeText).filter(Boolean)));
  const normalized = normalizeText(text);
  return words.some((word) => normalized.includes(word));
}

const MAX_NAME_LENGTH = 40;

/**
 * Returns a player's public name. If the name contains a forbidden word or a line break, returns a name with the
 * player's id instead.
 */
export function nicknameOf({ operator }: ServiceContext, { id }: Player, body: unknown): string {
  const name = textOf(body, 'nickname', MAX_NAME_LENGTH);
  return /[\p{Cc}\p{Zl}\p{Zp}]/u.test(name) || isSensitive(operator, name) ? `玩家${id}` : name;
}

export const wordFilter = ({ operator }: ServiceContext): RouteGroup => ({
  public: {
    'POST /api/isSensitive': (body) => isSensitive(operator, textOf(body, 'monitor_str', 200)),
  },
});
