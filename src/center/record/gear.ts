import type { CommonGetDt } from '../../libs/payloads';
import type { CrystalPiece } from './heroes';
import type { Dict, DailyCount } from './parts';

/** A piece of gear or a chip that the player owns. */
export interface GearBagEntry {
  /** The piece's key in its bag. */
  id: number;
  /** Row in the table for this kind of gear. */
  type: number;
  level: number;
}

export interface PropBagEntry {
  id: number;
  level: number;
  star: number;
  /** Number of shards, which are spent to gain stars. */
  debris: number;
}

export interface RefineSlot {
  /** Id of the skill, or 0 if the slot is empty. */
  skillId: number;
  skillNum: number;
  /** Rarity of the skill's value. */
  raity: number;
  /** 1 if the slot is locked, so that refining the stat doesn't change it. */
  status: number;
}

/** One of the ten stats that the player can refine. */
export interface RefineEntry {
  id: number;
  /** Number of refinements that have increased the stat itself. */
  refineSuccessNum: number;
  /** Number of refinements towards the next slot. */
  refineNum: number;
  /** Skill slots by number, from 1. */
  slotInfo: Dict<RefineSlot>;
}

/** Gear, props, refining, crystals and zombie cards, and the counters for their draws. */
export interface GearRecord {
  weaponBag: Dict<GearBagEntry>;
  armorBag: Dict<GearBagEntry>;
  beltBag: Dict<GearBagEntry>;
  helmetBag: Dict<GearBagEntry>;
  ornamentsBag: Dict<GearBagEntry>;
  slugsBag: Dict<GearBagEntry>;
  /** The button that merges all gear only merges pieces below this quality. */
  autoComposeNum: number;
  /** Currently unused. */
  equipRedReportNum: number;
  /**
   * Above 0 if the player's number of top-quality pieces has been reported to the operator. This is done once, to
   * detect cheating.
   */
  equipRedBestReportNum: number;
  /** Whether the player has seen the discounts on gear and on chips. If so, their badges are hidden. */
  isShowWeaponSlugRedPoint: boolean[];
  propBag: Dict<PropBagEntry>;
  /** Prop ids by loadout. */
  propList: Dict<number[]>;
  curPropListId: number;
  /** A card that gives keys to the prop crates every day. `num` is the number of remaining days. */
  propEquityCard: { isCanGet: boolean; num: number };
  refineInfo: Dict<RefineEntry>;
  /** Number of purchases today, for each of the two refining agents. */
  refineGfitLimit: number[];
  crystalDt: Dict<CrystalPiece>;
  /** Currently unused. */
  autoComposeCrystalNum: number;
  /** Number of tickets (`gachaPoint`), and number of draws towards the next guaranteed crystal (`gachaNum`). */
  crystalGacha: { gachaPoint: number; gachaNum: number };

  /** Number of draws towards the next guaranteed piece, by crate. */
  gachaNum: number[];
  /**
   * Number of draws from the best crate since the last piece of the "legend" tier. When it is high enough, a piece of
   * this tier is guaranteed.
   */
  gachaPerfectNum: number;
  /**
   * Number of recruits since the last SSR hero. `roleGachaNum2` counts those since the last hero of rarity SR or
   * better.
   */
  roleGachaNum: number;
  roleGachaNum2: number;
  /** Counts the first draws from the normal crate, because the player's second draw has its own pool. */
  isSecendGacha: number;
  /** Number of free draws today, by crate. Free draws are currently not offered. */
  videoGachaTimeList: DailyCount[];
  /** Number of draws towards the next guaranteed prop, by crate. */
  gachaPropNum: number[];
  /** Number of draws in the lab towards the next guaranteed card of the best quality. */
  zombCardGachaNum: number;
  /** Three numbers: today's draws, their limit, and the timestamp of the day. */
  zombCardGachaInfo: number[];
  /** Results of research that the player hasn't seen yet. */
  lastInstituteGachaDt: CommonGetDt[];

  zombCardBag: Dict<{ level: number }>;
  /** Number of shards, by card. */
  zombCardDebrisBag: Dict<number>;
  /** Ids of the cards that the player currently carries. */
  zombCardUseList: number[];
  /** Card ids by loadout. */
  zombCardBattle: Dict<number[]>;
  curZombCardBattleId: number;
  /** Currently unused. */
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
