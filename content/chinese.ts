/** Numbers in the texts that players read: they come from the rules, so that no text tells an old one. */

const DIGITS = ' 一二三四五六七八九';
/** Up to ninety-nine, as one says it. */
export const chineseNumber = (n: number): string => {
  const [tens, ones] = [Math.floor(n / 10), n % 10];
  return `${tens > 1 ? DIGITS[tens] : ''}${tens ? '十' : ''}${ones ? DIGITS[ones] : ''}`;
};
export const minutes = (ms: number): string => `${chineseNumber(ms / 60_000)}分钟`;
