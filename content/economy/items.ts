/** Items by name. The numbers stand in saves. */
export const ITEM = {
  food: 1,
  material: 2,
  bullet: 3,
  gold: 4,
  gem: 5,
  blueKey: 6,
  phone: 7,
  purpleKey: 8,
  goldKey: 9,
  bandage: 10,
  oil: 12,
  /** Purses: gold by the game day (a small, a middle and a large share of a day's earnings). */
  purseS: 13,
  purseM: 14,
  purseL: 15,
  heroShards: 16,
  gearWhiteGreen: 17,
  gearGreen: 18,
  gearWhite: 19,
  chipWhiteGreen: 20,
  chipPurple: 21,
  pickEpic: 22,
  pickLegend: 23,
  celebrationTicket: 24,
  cup: 25,
  pickTopPurple: 26,
  gearBlue: 27,
  gearPurple: 28,
  chipWhite: 29,
  chipGreen: 30,
  chipBlue: 31,
  hammer: 33,
  pickTopGold: 34,
  paperCut: 35,
  wheelCoin: 36,
  wheelStar: 37,
  gearTopPurple: 38,
  exchangeTicket: 39,
  gearGold: 40,
  goldHeroShards: 42,
  gearPurpleS: 43,
  serum: 44,
  labCore: 45,
  labDna: 46,
  breakItem: 47,
  breakLevelItem: 48,
  blindTicket: 53,
  propLevelItem: 54,
  propPurpleKey: 55,
  propGoldKey: 56,
  refineItem: 57,
  refineLock: 58,
  pvpPoint: 59,
  celebrationExchange: 60,
  yearKey: 62,
  yearPurpleCoin: 63,
  yearGoldCoin: 64,
  pickRedChip: 65,
  pickRedProp: 66,
  pickRedCard: 67,
  blindSilver: 68,
  blindGold: 69,
  celebrationSilver: 70,
  celebrationGold: 71,
  crystalTicket: 75,
  pickEpicS: 76,
  pickTopGoldS: 77,
} as const;

export type Item = keyof typeof ITEM;

/** Kinds of a reward other than items. */
export const KIND = {
  melee: 1,
  gun: 2,
  armour: 3,
  belt: 4,
  helmet: 5,
  ornament: 6,
  item: 7,
  heroShards: 9,
  skin: 11,
  pet: 12,
  title: 13,
} as const;

/** A reward as [kind, id, count]. */
export type Reward = [kind: number, id: number, count: number];

export const item = (name: Item, n = 1): Reward => [KIND.item, ITEM[name], n];

/** "kind_id_count" of an item. */
export const text = (name: Item, n = 1): string => item(name, n).join('_');

/** "kind_id_count" of several items: `texts({ gem: 50, blueKey: 1 })`. */
export const texts = (bundle: Partial<Record<Item, number>>): string[] =>
  Object.entries(bundle).map(([name, n]) => text(name as Item, n));

/** "id_count", for the lists that hold items only. */
export const stock = (bundle: Partial<Record<Item, number>>): string[] =>
  Object.entries(bundle).map(([name, n]) => `${ITEM[name as Item]}_${n}`);

/** The number as a price tag would name it: two leading digits, below 100 a multiple of five. */
export function round(n: number): number {
  if (n < 10) return Math.max(1, Math.round(n));
  const step = 10 ** Math.floor(Math.log10(n)) / 2 / (n >= 100 ? 5 : 1);
  return Math.round(n / step) * step;
}
