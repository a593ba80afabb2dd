import { enums } from '../../src/configs';

const { commonType: kind } = enums;

/** Ids of items by their names. */
export const ITEM = enums.topValueType;

export type Item = keyof typeof ITEM;

/** Kinds of rewards that are needed here; `commonType` has all. */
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

/** A reward as [kind, id, count]. */
export type Reward = [kind: number, id: number, count: number];

export const item = (name: Item, n = 1): Reward => [KIND.item, ITEM[name], n];

/** An item as a reward of the tables, "kind_id_count". */
export const rewardText = (name: Item, n = 1): string => item(name, n).join('_');

/** The same for several items: `rewardTexts({ gem: 50, blueKey: 1 })`. */
export const rewardTexts = (bundle: Partial<Record<Item, number>>): string[] =>
  Object.entries(bundle).map(([name, n]) => rewardText(name as Item, n));

/** "id_count" of several items, for the lists that hold items only. */
export const idsWithCounts = (bundle: Partial<Record<Item, number>>): string[] =>
  Object.entries(bundle).map(([name, n]) => `${ITEM[name as Item]}_${n}`);

/** The number as a price tag would name it: two leading digits, below 100 a multiple of five. */
export function roundAmount(n: number): number {
  if (n < 10) return Math.max(1, Math.round(n));
  const step = 10 ** Math.floor(Math.log10(n)) / 2 / (n >= 100 ? 5 : 1);
  return Math.round(n / step) * step;
}
