import { enums } from '../../src/configs';

const { topValueType: id, commonType: kind } = enums;

/** Items by their names, and older ones also by those that players know them by. */
export const ITEM = {
  ...id,
  phone: id.talkPhone,
  /** Purses: gold by the game day (a small, a middle and a large share of a day's earnings). */
  purseS: id.moneyBox1,
  purseM: id.moneyBox2,
  purseL: id.moneyBox3,
  heroShards: id.rSuiPianBox,
  gearWhiteGreen: id.randomGreenWhiteWeapon,
  gearGreen: id.randomGreenWeapon,
  gearWhite: id.randomWhiteWeapon,
  chipWhiteGreen: id.randomSlug,
  chipPurple: id.randomPurpleSlug,
  pickEpic: id.selectEpic,
  pickLegend: id.selectLegend,
  celebrationTicket: id.ticket,
  cup: id.gift,
  pickTopPurple: id.selectZhiZhen,
  gearBlue: id.randomBlueWeapon,
  gearPurple: id.randomPurpleWeapon,
  chipWhite: id.randomSlug_white,
  chipGreen: id.randomSlug_green,
  chipBlue: id.randomSlug_blue,
  hammer: id.openBoxHammer,
  pickTopGold: id.seletJinSEZhizhen,
  paperCut: id.partKillReward,
  wheelCoin: id.turnTabelCoin,
  wheelStar: id.turnTableShopStar,
  gearTopPurple: id.randomZhiZhenPurpleWeapon,
  gearGold: id.randomGoldWeapon,
  goldHeroShards: id.rSuiPianBox_gold,
  gearPurpleS: id.randomPurpleWeapon_S,
  serum: id.institutePower,
  labCore: id.instituteCore,
  labDna: id.instituteDNA,
  breakLevelItem: id.breakUpLevelItem,
  blindTicket: id.blindBoxTicket,
  propLevelItem: id.propUpLevelItem,
  refineLock: id.refineLockItem,
  celebrationExchange: id.exChangeTicketCelebration,
  yearKey: id.openBoxThreeKey,
  yearPurpleCoin: id.openBoxThreeZiCoin,
  yearGoldCoin: id.openBoxThreeGoldCoin,
  pickRedChip: id.selectRedChip,
  pickRedProp: id.selectRedProp,
  pickRedCard: id.selectRedCard,
  blindSilver: id.blindBoxZiCoin,
  blindGold: id.blindBoxGoldCoin,
  celebrationSilver: id.celebrationSilverCoin,
  celebrationGold: id.celebrationGoldCoin,
  crystalTicket: id.crystalGachaPoint,
  pickEpicS: id.selectEpic_s,
  pickTopGoldS: id.selectZhiZhen_s,
} as const;

export type Item = keyof typeof ITEM;

/** Kinds of rewards. */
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
