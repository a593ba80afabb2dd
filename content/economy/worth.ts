/**
 * What a thing is worth, in gems. Prices, packs and draws are weighed with it, so that no offer is a trap and none
 * makes another pointless. Keys and draws cost what the shop asks for them; gear goes by merging three into one.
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

/** Boxes with a piece of gear, by its quality. */
const GEAR_BOXES = [
  'randomWhiteWeapon',
  'randomGreenWeapon',
  'randomBlueWeapon',
  'randomPurpleWeapon',
  'randomGoldWeapon',
] as const;
/** Gear by quality: white 30, and three of one make the next. */
export const gearWorth = (quality: number): number => Math.round(30 * 3 ** (quality - 1));

const byId = new Map<number, number>([
  ...Object.values<ItemInfo>(ITEMS).map(([id, , , worth]) => [id, worth] as const),
  ...GEAR_BOXES.map((box, i) => [ITEM[box], gearWorth(i + 1)] as const),
]);
export const worthOfItem = (name: Item): number => byId.get(ITEM[name]) ?? 0;

const GEAR: Record<number, Record<string, { quality: number }>> = {
  1: weaponInfo.rows,
  2: weaponInfo.rows,
  3: armorInfo.rows,
  4: beltInfo.rows,
  5: helmetInfo.rows,
  6: ornamentInfo.rows,
  10: slugInfo.rows,
};

/** Worth of "kind_id_count", with or without a weight behind it. Looks and companions have no price in gems. */
export function worthOf(reward: string): number {
  const [kind, id, n] = reward.split('_').map(Number);
  if (kind === KIND.item) return (byId.get(id) ?? 0) * n;
  return GEAR[kind] ? gearWorth(GEAR[kind][id].quality) * n : 0;
}
