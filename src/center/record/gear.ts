import type { CommonGetDt } from '../../libs/payloads';
import type { CrystalPiece } from './heroes';
import type { Dict, DailyCount } from './parts';

/** An owned piece of gear, or a chip. */
export interface GearBagEntry {
  /** Its key in the bag. */
  id: number;
  /** Row of its kind's table. */
  type: number;
  level: number;
}

export interface PropBagEntry {
  id: number;
  level: number;
  star: number;
  /** Its shards, which pay for stars. */
  debris: number;
}

export interface RefineSlot {
  /** 0: nothing yet. */
  skillId: number;
  skillNum: number;
  /** Rarity of the value. */
  raity: number;
  /** 1: locked, the next refinement keeps it. */
  status: number;
}

/** One of the ten stats that are refined. */
export interface RefineEntry {
  id: number;
  /** How often the stat itself has grown. */
  refineSuccessNum: number;
  /** Counts towards the next slot. */
  refineNum: number;
  /** By slot from 1. */
  slotInfo: Dict<RefineSlot>;
}

/** Gear, props, refining, crystals and zombie cards, with the counters of their draws. */
export interface GearRecord {
  weaponBag: Dict<GearBagEntry>;
  armorBag: Dict<GearBagEntry>;
  beltBag: Dict<GearBagEntry>;
  helmetBag: Dict<GearBagEntry>;
  ornamentsBag: Dict<GearBagEntry>;
  slugsBag: Dict<GearBagEntry>;
  /** The button that merges all takes gear below this quality. */
  autoComposeNum: number;
  /** Nothing reads it. */
  equipRedReportNum: number;
  /** The operator was told how much of the best gear he has, once, in case he cheats. */
  equipRedBestReportNum: number;
  /** The discounts on gear and on chips were looked at, so they have no badge. */
  isShowWeaponSlugRedPoint: boolean[];
  propBag: Dict<PropBagEntry>;
  /** Prop ids by loadout. */
  propList: Dict<number[]>;
  curPropListId: number;
  /** A bought card that brings keys for props: the days that are left. */
  propEquityCard: { isCanGet: boolean; num: number };
  refineInfo: Dict<RefineEntry>;
  /** Today's purchases of the two refining agents. */
  refineGfitLimit: number[];
  crystalDt: Dict<CrystalPiece>;
  /** Nothing reads it. */
  autoComposeCrystalNum: number;
  /** Tickets for draws (`gachaPoint`), and draws towards the next guaranteed crystal. */
  crystalGacha: { gachaPoint: number; gachaNum: number };

  /** By crate, draws towards the next guaranteed piece. */
  gachaNum: number[];
  /** Draws from the finest crate since its last piece of the "legend" tier, which this count guarantees. */
  gachaPerfectNum: number;
  /** Recruits since the last SSR hero, and since the last SR or better. */
  roleGachaNum: number;
  roleGachaNum2: number;
  /** Counts the first draws from the normal crate: the second has a pool of its own. */
  isSecendGacha: number;
  /** Free draws of the day, by crate; no screen offers them. */
  videoGachaTimeList: DailyCount[];
  /** By crate of props, draws towards the next guaranteed one. */
  gachaPropNum: number[];
  /** Research towards the next guaranteed card of the best quality. */
  zombCardGachaNum: number;
  /** Draws of the day, their limit, and the day's stamp. */
  zombCardGachaInfo: number[];
  /** Results of research that the player hasn't seen yet. */
  lastInstituteGachaDt: CommonGetDt[];

  zombCardBag: Dict<{ level: number }>;
  /** Shards by card. */
  zombCardDebrisBag: Dict<number>;
  /** Cards that are carried now. */
  zombCardUseList: number[];
  /** Card ids by loadout. */
  zombCardBattle: Dict<number[]>;
  curZombCardBattleId: number;
  /** Nothing reads it. */
  zombCardRedReportNum: number;
}

export const gear = (): GearRecord => ({
  weaponBag: {},
  armorBag: {},
  beltBag: {},
  helmetBag: {},
  ornamentsBag: {},
  slugsBag: {},
  autoComposeNum: 4,
  equipRedReportNum: 0,
  equipRedBestReportNum: 0,
  isShowWeaponSlugRedPoint: [false, false],
  propBag: {},
  propList: {},
  curPropListId: 1,
  propEquityCard: { isCanGet: false, num: 0 },
  refineInfo: {},
  refineGfitLimit: [0, 0],
  crystalDt: {},
  autoComposeCrystalNum: 0,
  crystalGacha: { gachaPoint: 0, gachaNum: 0 },
  gachaNum: [0, 0, 0, 0],
  gachaPerfectNum: 0,
  roleGachaNum: 0,
  roleGachaNum2: 0,
  isSecendGacha: 0,
  videoGachaTimeList: [
    { num: 0, lastTime: 0 },
    { num: 0, lastTime: 0 },
  ],
  gachaPropNum: [0, 0],
  zombCardGachaNum: 0,
  zombCardGachaInfo: [0, 1000, 0],
  lastInstituteGachaDt: [],
  zombCardBag: {},
  zombCardDebrisBag: {},
  zombCardUseList: [],
  zombCardBattle: {},
  curZombCardBattleId: 1,
  zombCardRedReportNum: 0,
});
