/**
 * The value of items and gear in gems, which determines prices and the contents of packs. Keys and phones are worth the
 * price of a draw, including any discount for ten draws. The value of gear triples with each quality, because three
 * pieces merge into one.
 */
import { armorInfo } from '../gear/armor';
import { beltInfo } from '../gear/belts';
import { slugInfo } from '../gear/chips';
import { helmetInfo } from '../gear/helmets';
import { ornamentInfo } from '../gear/ornaments';
import { weaponInfo } from '../gear/weapons';
import { ITEMS, type ItemInfo } from '../../src/configs';
import type { Item } from './items';
import { ITEM, KIND } from './items';

/** Boxes that contain a piece of gear, ordered by its quality. */
const GEAR_BOXES = [
  'randomWhiteWeapon',
  'randomGreenWeapon',
  'randomBlueWeapon',
  'randomPurpleWeapon',
  'randomGoldWeapon',
] as const;
/** Value of a piece of gear. A white piece (quality 1) is worth 30 gems. */
export const gearValue = (quality: number): number => Math.round(30 * 3 ** (quality - 1));

const valueById = new Map<number, number>([
  ...Object.values<ItemInfo>(ITEMS).map(([id, , , worth]) => [id, worth] as const),
  ...GEAR_BOXES.map((box, i) => [ITEM[box], gearValue(i + 1)] as const),
]);
export const itemValue = (name: Item): number => valueById.get(ITEM[name]) ?? 0;

const ROWS_BY_KIND: Record<number, Record<string, { quality: number }>> = {
  1: weaponInfo.rows,
  2: weaponInfo.rows,
  3: armorInfo.rows,
  4: beltInfo.rows,
  5: helmetInfo.rows,
  6: ornamentInfo.rows,
  10: slugInfo.rows,
};

/**
 * Value in gems of a reward such as "7_5_20" (kind_id_count). A weight at the end is ignored. Returns 0 for rewards
 * other than items, gear and chips.
 */
export function rewardValue(reward: string): number {
  const [kind, id, n] = reward.split('_').map(Number);
  if (kind === KIND.item) return (valueById.get(id) ?? 0) * n;
  return ROWS_BY_KIND[kind] ? gearValue(ROWS_BY_KIND[kind][id].quality) * n : 0;
}
