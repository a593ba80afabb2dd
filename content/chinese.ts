/**
 * Chinese numerals for game texts. The texts insert numbers from the rules, so they stay correct when a rule changes.
 */

const DIGITS = ' 一二三四五六七八九';
/** Supports numbers from 1 to 99. */
export const chineseNumber = (n: number): string => {
  const [tens, ones] = [Math.floor(n / 10), n % 10];
  return `${tens > 1 ? DIGITS[tens] : ''}${tens ? '十' : ''}${ones ? DIGITS[ones] : ''}`;
};
export const minutesText = (ms: number): string => `${chineseNumber(ms / 60_000)}分钟`;
