import { env } from '../../engine';

/** Number of digits before the decimal point. 0 for numbers between 0 and 1. */
export function numSpace(n: number): number {
  if (n === 0) return 1;
  let digits = 0;
  for (let unit = 1; n / unit >= 1; unit *= 10) digits++;
  return digits;
}

const UNITS = [
  [1e6, 1e3, 'K'],
  [1e9, 1e6, 'M'],
  [1e12, 1e9, 'B'],
] as const;

/**
 * Formats a number for display: "9999", "12.3K", "1M". From 10¹² on, the result is the first three digits, "E", and the
 * number of digits dropped, as in "123E10".
 */
export function getBigNumString(value: number | string | null | undefined): string {
  if (value == null) return '无效数字';
  const n = Number(value);
  if (!(n >= 10000)) return String(value);
  for (const [end, unit, letter] of UNITS) {
    if (n < end) return Math.floor(n / (unit / 10)) / 10 + letter;
  }
  const dropped = numSpace(n) - 3;
  return `${Math.floor(n / 10 ** dropped)}E${dropped}`;
}

/**
 * Formats a stat or score more precisely than `getBigNumString`, so that players can compare values. Numbers of up to
 * seven digits are shown in full, larger ones with four digits. From 10¹² on, the result is that of `getBigNumString`.
 */
export function getPreciseNumString(value: number): string {
  if (!(value >= 1e7)) return String(value);
  const [, unit, letter] = UNITS.find(([end]) => value < end) ?? [];
  if (!unit) return getBigNumString(value);
  const part = 10 ** (4 - numSpace(value / unit));
  return Math.floor(value / (unit / part)) / part + letter!;
}

/** Rounds up, but ignores tiny floating-point errors. For example, 110% of 50 is 55, not 56. */
export const roundUp = (value: number): number => Math.ceil(value - 1e-6) + 0;

/** Returns a random integer from min to max, inclusive. */
export const randomAreaNum = (min: number, max: number): number => Math.floor(env.random() * (max - min + 1) + min);

/** Returns a random entry of a list, or null if the list is empty. */
export function randomInArray<T>(list: readonly T[], withIndex?: false): T | null;
export function randomInArray<T>(list: readonly T[], withIndex: true): [entry: T, index: number] | null;
export function randomInArray<T>(list: readonly T[], withIndex = false): T | [T, number] | null {
  if (!list.length) return null;
  const index = Math.floor(env.random() * list.length);
  return withIndex ? [list[index], index] : list[index];
}

/** Returns a random key of an object, or null if the object is empty. */
export const randomInObject = (record: object): string | null => randomInArray(Object.keys(record));

/** Removes `readonly` at all levels, for copies of table rows and constants. */
export type Mutable<T> = T extends object ? { -readonly [Key in keyof T]: Mutable<T[Key]> } : T;

/** Returns a deep copy of plain data. */
export const simpleCopyObj = <T>(value: T): Mutable<T> => JSON.parse(JSON.stringify(value)) as Mutable<T>;
