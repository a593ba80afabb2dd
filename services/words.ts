/*
 * Reports whether a submitted text contains any of the operator's sensitive words, comparing only
 * its lowercased letters and digits.
 */
import { textOf, type House, type Topic } from './topic';

/** Wide letters, blanks and dots hide no word. */
const plain = (text: string): string =>
  text
    .normalize('NFKC')
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]/gu, '');

export const words = ({ operator }: House): Topic => ({
  open: {
    'POST /api/isSensitive': (body) => {
      // For example, "A. b-C" becomes "abc" before the search.
      const name = plain(textOf(body, 'monitor_str', 200));
      return operator.sensitive.some((word) => name.includes(word));
    },
  },
});
