/* These functions are currently unused. */
import { distance, pointInPolygon, Skeleton, Vec, viewport, type Frame, type Node, type Point } from '../../engine';
import { costDay } from './calendar';
import { adaptWinY_pos, changeSpineSkin_andriod, CreateRegion, type AttachmentPlace } from './nodes';
import { intercept } from './texts';
import { randomAreaNum, randomInArray } from './values';

// Time

const two = (n: number): string => String(Math.floor(n)).padStart(2, '0');
/** Whether less than seven days have passed. Unlike `isSameWeek`, this doesn't depend on the weekday. */
export const isCurWeek = (earlier: number, later: number): boolean => costDay(earlier, later) < 7;
/** Whether less than thirty days have passed. */
export const isCurMonth = (earlier: number, later: number): boolean => costDay(earlier, later) < 30;
/** Formats seconds as minutes and seconds: "61:01". */
export const setContinuedTime = (s: number): string => `${two(s / 60)}:${two(s % 60)}`;
/** Formats seconds as hours and minutes: "25:01". */
export const setContinuedTime2 = (s: number): string => (s <= 0 ? '00:00' : `${two(s / 3600)}:${two((s / 60) % 60)}`);

// Points

export const getDis = distance;
export const getMod = (v: Point): number => Math.hypot(v.x, v.y);
export const radianToAngle = (radians: number): number => (radians * 180) / Math.PI;
/** Projects v onto an axis. */
export function getVecToNormalize(v: Point, axis: Point): Vec {
  const length2 = axis.x * axis.x + axis.y * axis.y;
  return Vec.of(axis).scale(length2 > 0 ? (v.x * axis.x + v.y * axis.y) / length2 : 0);
}
export const isInPolygon = (p: Point, outline: readonly Point[]): boolean => pointInPolygon(p.x, p.y, outline);
/** Returns the point where the line segments a-b and c-d meet. Returns false if they don't, or if they are parallel. */
export function segmentsIntr(a: Point, b: Point, c: Point, d: Point): Point | false {
  const sideOfC = (a.x - c.x) * (b.y - c.y) - (a.y - c.y) * (b.x - c.x);
  const sideOfD = (a.x - d.x) * (b.y - d.y) - (a.y - d.y) * (b.x - d.x);
  if (sideOfC === sideOfD || sideOfC * sideOfD > 0) return false;
  const sideOfA = (c.x - a.x) * (d.y - a.y) - (c.y - a.y) * (d.x - a.x);
  const sideOfB = sideOfA + sideOfC - sideOfD;
  if (sideOfA * sideOfB > 0) return false;
  const ratio = sideOfA / (sideOfD - sideOfC);
  return { x: a.x + ratio * (b.x - a.x), y: a.y + ratio * (b.y - a.y) };
}
/** Adds up the positions of a node and up to `levels` of its ancestors. */
export function getParentNumPos(node: Node, levels = 1): Vec {
  const sum = new Vec(node.x, node.y);
  for (let above = node.parent; above && levels > 0; above = above.parent, levels--) {
    sum.x += above.x;
    sum.y += above.y;
  }
  return sum;
}

// Figures and screens

/** Half the design width of screens. */
const HALF_WIDTH = 360;
/** Keeps the designed distance between a node and the upper or lower edge of the screen, whichever is nearer. */
export function adaptWinY(node: Node): void {
  node.y = adaptWinY_pos(node.y);
}
/** Keeps the designed distance between a node and the left or right edge of the screen, whichever is nearer. */
export function adaptWinX(node: Node): void {
  node.x = (node.x < 0 ? -1 : 1) * (viewport.width / 2 - HALF_WIDTH + Math.abs(node.x));
}
/** Shows a picture in a slot of a figure. */
export function changeSpineSkin(figure: Node, slot: string, frame: Frame, place?: AttachmentPlace): void {
  changeSpineSkin_andriod(figure, slot, CreateRegion(frame, place));
}
/** Length of a clip in seconds, or 0 if the figure's skeleton doesn't have it. */
export const getAniTimeByName = (figure: Node, clip: string): number =>
  figure.getComponent(Skeleton)?.clipLength(clip) ?? 0;

// Texts and values

const DIGITS = '零一二三四五六七八九';
const PLACES = ['', '十', '百', '千'];
const GROUPS = ['', '万', '亿', '万'];
/**
 * Replaces each "%s" with the next value. "%d" is only replaced if the value is a number. Remaining values are
 * appended. If `format` doesn't contain "%s", it is returned unchanged.
 */
export function formatStr(format: string, ...values: readonly unknown[]): string {
  if (!format.includes('%s')) return format;
  const parts = format.split(/(%[sd])/);
  let free = parts.map((_, i) => i).filter((i) => i % 2);
  for (const value of values) {
    const at = free.find((i) => parts[i] === '%s' || typeof value === 'number') ?? parts.length;
    parts[at] = at < parts.length ? String(value) : ` ${value}`;
    free = free.filter((i) => i !== at);
  }
  return parts.join('');
}
/** Writes a number in Chinese: 12 is 十二, and 10305.6 is 一万零三百零五点六. */
export function noToChinese(n: number | string): string {
  const [, whole, part] = /^0*(\d{1,16})(?:\.(\d+))?$/.exec(String(n)) ?? [];
  if (!whole) return 'Number is wrong!';
  const read = [...whole].map((digit, i) => {
    const position = whole.length - 1 - i;
    const word = digit === '0' ? '零' : DIGITS[Number(digit)] + PLACES[position % 4];
    return position % 4 ? word : word + GROUPS[position / 4];
  });
  const text = read
    .join('')
    .replace(/零+/g, '零')
    .replace(/零(?=[万亿]|$)/g, '')
    .replace('亿万', '亿')
    .replace(/^一十/, '十');
  return (text || '零') + (part ? `点${[...part].map((digit) => DIGITS[Number(digit)]).join('')}` : '');
}
/** Shortens `text` to a maximum width. Adds "..." if anything was removed. */
export const resetStrLen = (text: string, width: number): string => intercept(text, width);
export const randomValueInObject = <T>(record: Readonly<Record<string, T>>): T | null =>
  randomInArray(Object.values(record));
/**
 * Returns a random key, or null if there are none. The probability of a key is proportional to its value, which should
 * have at most two decimal places.
 */
export function parseRatio(chances: Readonly<Record<string, number>>): string | null {
  let total = 0;
  const thresholds = Object.entries(chances).map(
    ([key, chance]) => [key, (total += Math.floor(chance * 100))] as const,
  );
  const roll = randomAreaNum(0, total);
  return thresholds.find(([, end]) => end >= roll)?.[0] ?? null;
}
export function clearArray(list: unknown[]): void {
  list.length = 0;
}
