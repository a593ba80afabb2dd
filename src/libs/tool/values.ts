import { env } from '../../engine';

/** How many digits the whole part has; 0 for a number between 0 and 1. */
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

/** A count as screens show it: "9999", "12.3K", "1M"; from a million millions on three digits and how many follow. */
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
 * A stat or a score, which players compare more closely than a count: whole up to seven digits, then its first four.
 * The largest are written as counts.
 */
export function getPreciseNumString(value: number): string {
  if (!(value >= 1e7)) return String(value);
  const [, unit, letter] = UNITS.find(([end]) => value < end) ?? [];
  if (!unit) return getBigNumString(value);
  const part = 10 ** (4 - numSpace(value / unit));
  return Math.floor(value / (unit / part)) / part + letter!;
}

/** To the next whole number. Sums and shares of tenths are never exact: 110 % of 50 are 55, not 56. */
export const roundUp = (value: number): number => Math.ceil(value - 1e-6) + 0;

/** A whole number from min to max, both included. */
export const randomAreaNum = (min: number, max: number): number => Math.floor(env.random() * (max - min + 1) + min);

/** One entry of the list; null when it is empty. */
export function randomInArray<T>(list: readonly T[], withIndex?: false): T | null;
export function randomInArray<T>(list: readonly T[], withIndex: true): [entry: T, index: number] | null;
export function randomInArray<T>(list: readonly T[], withIndex = false): T | [T, number] | null {
  if (!list.length) return null;
  const index = Math.floor(env.random() * list.length);
  return withIndex ? [list[index], index] : list[index];
}

/** One key of the record; null when it has none. */
export const randomInObject = (record: object): string | null => randomInArray(Object.keys(record));

/** The same without `readonly`, all the way down: a copy of a table row or a constant may be changed. */
export type Mutable<T> = T extends object ? { -readonly [Key in keyof T]: Mutable<T[Key]> } : T;

/** A deep copy of plain data. */
export const simpleCopyObj = <T>(value: T): Mutable<T> => JSON.parse(JSON.stringify(value)) as Mutable<T>;
