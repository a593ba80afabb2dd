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
import type { Item } from './items';
import { ITEM, KIND } from './items';

/** Gear by quality: white 30, and three of one make the next. */
export const gearWorth = (quality: number): number => Math.round(30 * 3 ** (quality - 1));

export const WORTH: Partial<Record<Item, number>> = {
  food: 0.05,
  material: 0.1,
  bullet: 0.1,
  gem: 1,
  blueKey: 70,
  phone: 270,
  purpleKey: 200,
  goldKey: 270,
  bandage: 5,
  oil: 2,
  purseS: 15,
  purseM: 30,
  purseL: 70,
  heroShards: 20,
  goldHeroShards: 60,
  gearWhite: gearWorth(1),
  gearWhiteGreen: 45,
  gearGreen: gearWorth(2),
  gearBlue: gearWorth(3),
  gearPurple: gearWorth(4),
  gearTopPurple: 1400,
  gearPurpleS: 1400,
  gearGold: gearWorth(5),
  pickEpic: 1000,
  pickTopPurple: 1800,
  pickLegend: 3000,
  pickEpicS: 1800,
  pickTopGold: 5000,
  pickTopGoldS: 8000,
  exchangeTicket: 3000,
  celebrationExchange: 3000,
  chipWhite: 25,
  chipWhiteGreen: 40,
  chipGreen: 75,
  chipBlue: 220,
  chipPurple: 650,
  pickRedChip: 6000,
  pickRedProp: 4000,
  pickRedCard: 3000,
  serum: 2,
  labCore: 20,
  labDna: 1,
  breakItem: 1,
  breakLevelItem: 0.5,
  propLevelItem: 1,
  propPurpleKey: 70,
  propGoldKey: 200,
  refineItem: 10,
  refineLock: 300,
  crystalTicket: 5,
  pvpPoint: 1,
  cup: 2,
  paperCut: 5,
  wheelCoin: 60,
  yearKey: 60,
  blindTicket: 60,
  celebrationTicket: 60,
  hammer: 30,
};

const byId = new Map(Object.entries(ITEM).map(([name, id]) => [id as number, WORTH[name as Item] ?? 0]));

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
