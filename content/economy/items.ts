import { enums } from '../../src/configs';

const { commonType: kind } = enums;

/** Item ids by name. */
export const ITEM = enums.topValueType;

export type Item = keyof typeof ITEM;

/** The most common kinds of rewards. For all kinds, see `commonType`. */
export const KIND = {
  melee: kind.meleeW,
  gun: kind.lrW,
  armour: kind.armor,
  belt: kind.belt,
  helmet: kind.helmet,
  ornament: kind.ornament,
  item: kind.item,
  heroShards: kind.roleSP,
  skin: kind.roleSkin,
  pet: kind.pet,
  title: kind.roleTitle,
} as const;

export type Reward = [kind: number, id: number, count: number];

export const item = (name: Item, n = 1): Reward => [KIND.item, ITEM[name], n];

/** Returns an item reward in the format that tables use, "kind_id_count". */
export const rewardText = (name: Item, n = 1): string => item(name, n).join('_');

/** Like `rewardText`, but for several items, for example `rewardTexts({ gem: 50, blueKey: 1 })`. */
export const rewardTexts = (bundle: Partial<Record<Item, number>>): string[] =>
  Object.entries(bundle).map(([name, n]) => rewardText(name as Item, n));

/** Returns several items in the format "id_count", for lists that contain nothing but items. */
export const idsWithCounts = (bundle: Partial<Record<Item, number>>): string[] =>
  Object.entries(bundle).map(([name, n]) => `${ITEM[name as Item]}_${n}`);

/**
 * Rounds to a number that looks good as a price or an amount: a multiple of five from 10 on, and two significant digits
 * from 100 on.
 */
export function roundAmount(n: number): number {
  if (n < 10) return Math.max(1, Math.round(n));
  const step = 10 ** Math.floor(Math.log10(n)) / 2 / (n >= 100 ? 5 : 1);
  return Math.round(n / step) * step;
}
