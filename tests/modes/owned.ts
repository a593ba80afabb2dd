/*
 * Turns a save into a map of amounts keyed by kind and id, so that a test can compare a player's
 * holdings before and after a payment in one check.
 */
import type { GD } from '../../src/center/GD';
import { resourceOf } from '../../src/center/hub/resources';
import { enums, type TopValueType } from '../../src/configs';

const { commonType: kind, topValueType: item } = enums;

const balance = ({ netData }: GD, id: TopValueType): number => {
  const resource = resourceOf(id);
  return resource ? (resource.holder(netData) as Record<string, number>)[resource.field] : 0;
};

export type Counts = Map<string, number>;
export function addTo(all: Counts, cType: number, cId: number, n: number): void {
  const key = `${cType}_${cId}`;
  // Zero adds no key, so an empty balance equals an absent one.
  if (n) all.set(key, (all.get(key) ?? 0) + n);
}

/**
 * Counts the player's gear, chips, resources and items by kind and id. Shards are counted together for all heroes.
 * Everything else is ignored.
 */
export function owned(gd: GD): Counts {
  const { weaponBag, armorBag, beltBag, helmetBag, ornamentsBag, slugsBag, roleSuiPianBag } = gd.netData;
  const all: Counts = new Map();
  // One bag can hold weapons of several kinds, so the gear table decides.
  for (const { type } of Object.values(weaponBag)) addTo(all, gd.gameTool.readGearCode(`w_${type}`).cType, type, 1);
  const bags = [armorBag, beltBag, helmetBag, ornamentsBag];
  // The order of the bags must follow the kind numbers: belts count as kind.armor + 1, ornaments
  // as kind.armor + 3.
  bags.forEach((bag, i) => Object.values(bag).forEach(({ type }) => addTo(all, kind.armor + i, type, 1)));
  for (const { type } of Object.values(slugsBag)) addTo(all, kind.slug, type, 1);
  for (const n of Object.values(roleSuiPianBag)) addTo(all, kind.roleSP, 0, n);
  for (const id of Object.values(item)) addTo(all, kind.item, id, balance(gd, id));
  return all;
}
