import { defines } from '../../configs';
import { simpleCopyObj } from '../../libs/tool/values';
import type { Dict } from './parts';

export interface CrystalCell {
  id: number;
  /** The stat that the cell increases. 1: health. 2: defence. 3: ranged attack. 4: melee attack. */
  attribute: number;
  x: number;
  y: number;
}

/** A crystal, which covers one or more cells of a board. */
export interface CrystalPiece {
  /** From 1 to 6. Crystals of higher quality have fewer cells. */
  quality: number;
  id: number;
  isEquip: boolean;
  /** The crystal's cells. The save uses the same name for the list of all crystals. */
  crystalDt: CrystalCell[];
}

/** A hero's crystal board. Some names that can't be changed call it a plan or a bag. */
export interface CrystalPlan {
  /** Whether all cells are covered, which doubles the board's bonuses. */
  isFullCharge: boolean;
  /** Copies of the crystals on the board. */
  equipCrystal: CrystalPiece[];
  /** Five rows of five cells. Each cell contains the key of the crystal that covers it, or 0. */
  embedDt: number[][];
  level: number;
}
export type CrystalBoard = CrystalPlan;

export interface HeroRecord {
  /** Row of the hero table. */
  id: number;
  level: number;
  hp: number;
  maxHp: number;
  /** Keys of the worn gear in the gear bags, or 0 for empty slots. */
  weapon_melee: number;
  weapon_lr: number;
  armor: number;
  belt: number;
  helmet: number;
  ornaments: number;
  star: number;
  curQuality: number;
  /** Key of the camp building in which the hero works. */
  workBuildId: string | null;
  slug1: number;
  slug2: number;
  curUseSkin: number;
  /** Number of breakthroughs. Each one strengthens the hero's skills. */
  breakNum: number;
  /** Currently unused, because `getLevelCap` determines when a breakthrough is due. */
  isCanBreak: boolean;
  /** The hero's three crystal boards. */
  crystalBag: CrystalPlan;
  crystalBag2: CrystalPlan;
  crystalBag3: CrystalPlan;
  /** Number of the active crystal board, from 1. */
  curSelectCrystalBag: number;
}

export const newCrystalBoard = (): CrystalBoard => ({
  isFullCharge: false,
  equipCrystal: [],
  embedDt: simpleCopyObj(defines.floorPointList2),
  level: 0,
});

/** Creates a hero without gear. */
export const newHero = (id: number, level: number, hp: number, curQuality: number): HeroRecord => ({
  id,
  level,
  hp,
  maxHp: hp,
  weapon_melee: 0,
  weapon_lr: 0,
  armor: 0,
  belt: 0,
  helmet: 0,
  ornaments: 0,
  star: 1,
  curQuality,
  workBuildId: null,
  slug1: 0,
  slug2: 0,
  curUseSkin: 0,
  breakNum: 0,
  isCanBreak: false,
  crystalBag: newCrystalBoard(),
  crystalBag2: newCrystalBoard(),
  crystalBag3: newCrystalBoard(),
  curSelectCrystalBag: 1,
});

export interface CampBuildRecord {
  /** Key of the building, such as "campBuild_3". */
  id: string;
  type: number;
  level: number;
  hp: number;
  /** Current output of the workshop per hour. */
  workBuff: number;
}

/** The player's heroes. Each has a uid, which is the key in `friendInfo`, or 0 for the player's own hero. */
export interface HeroesRecord {
  playerInfo: HeroRecord;
  friendInfo: Dict<HeroRecord>;
  petBag: Dict<{ id: number }>;
  /** Keys of the pets in `petBag` that follow the player. */
  followPets: number[];
  roleSkinBag: number[];
  /** Number of shards, by hero id. */
  roleSuiPianBag: Dict<number>;
  followFriends: number[];
  /**
   * The party that the player has confirmed, including fallen members. They return to `followFriends` after they are
   * healed.
   */
  loadfollowFriends: number[];
  /** The current day, from 1. During the night, 0.5 is added. */
  surviveDay: number;
  /** The weapons that the party uses. 1: melee. 2: ranged. */
  weapon_atkType: number;
  campBuilds: Dict<CampBuildRecord>;
  /** Heroes who guard the camp at night, on its northern and eastern sides. */
  northLines: number[];
  eastLines: number[];
  /** Uids of the player's favourite heroes. */
  concernRole: number[];
  isAutoTreatment: boolean;
  /** 1 if companions with guns don't chase their targets. Unrelated to the enum of the same name. */
  friendAiMode: number;
  /** The hero selected in the offer that lets players choose one. */
  curSelfChooseeRoleID: number;
}

export const heroes = (): HeroesRecord => ({
  playerInfo: newHero(1, 1, 100, 3),
  friendInfo: {},
  petBag: {},
  followPets: [],
  roleSkinBag: [],
  roleSuiPianBag: {},
  followFriends: [],
  loadfollowFriends: [],
  surviveDay: 1,
  weapon_atkType: 1,
  campBuilds: {},
  northLines: [],
  eastLines: [],
  concernRole: [],
  isAutoTreatment: false,
  friendAiMode: 0,
  curSelfChooseeRoleID: 18,
});
