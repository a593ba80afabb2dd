import { defines } from '../../configs';
import { simpleCopyObj } from '../../libs/tool/values';
import type { Dict } from './parts';

export interface CrystalCell {
  id: number;
  /** 1 health, 2 defence, 3 ranged attack, 4 melee attack. */
  attribute: number;
  x: number;
  y: number;
}

/** A whole crystal, which covers some cells of a board. */
export interface CrystalPiece {
  /** 1 to 6: the higher, the fewer cells. */
  quality: number;
  id: number;
  isEquip: boolean;
  /** Its cells; in the save the same name holds all crystals. */
  crystalDt: CrystalCell[];
}

/** One crystal board of a hero. Fixed names call it a plan or a bag, all others a board. */
export interface CrystalPlan {
  /** Every cell is covered, which doubles what the board adds. */
  isFullCharge: boolean;
  /** Copies of the pieces that lie on it. */
  equipCrystal: CrystalPiece[];
  /** Five rows of five: the key of the piece that covers a cell, or 0. */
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
  /** Worn gear by its key in the bag; 0 is nothing. */
  weapon_melee: number;
  weapon_lr: number;
  armor: number;
  belt: number;
  helmet: number;
  ornaments: number;
  star: number;
  curQuality: number;
  /** Camp building in which the hero works. */
  workBuildId: string | null;
  slug1: number;
  slug2: number;
  curUseSkin: number;
  /** Breakthroughs done. Each raises the numbers of his skills. */
  breakNum: number;
  /** Nothing reads it: `getLevelCap` says when he must break through. */
  isCanBreak: boolean;
  /** His three crystal boards. */
  crystalBag: CrystalPlan;
  crystalBag2: CrystalPlan;
  crystalBag3: CrystalPlan;
  /** Which of the three boards is in use, from 1. */
  curSelectCrystalBag: number;
}

export const newCrystalBoard = (): CrystalBoard => ({
  isFullCharge: false,
  equipCrystal: [],
  embedDt: simpleCopyObj(defines.floorPointList2),
  level: 0,
});

/** A new hero without gear. */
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
  /** Its key, such as "campBuild_3". */
  id: string;
  type: number;
  level: number;
  hp: number;
  /** Its current output in an hour. */
  workBuff: number;
}

/** Heroes are referred to by their uid: the key in `friendInfo`, or 0 for the player's own. */
export interface HeroesRecord {
  playerInfo: HeroRecord;
  friendInfo: Dict<HeroRecord>;
  petBag: Dict<{ id: number }>;
  /** Keys of `petBag`. */
  followPets: number[];
  roleSkinBag: number[];
  /** Shards by hero id. */
  roleSuiPianBag: Dict<number>;
  followFriends: number[];
  /** The confirmed party: members who go down rejoin it once they are healed. */
  loadfollowFriends: number[];
  /** The current day, from 1; x.5 is its night. */
  surviveDay: number;
  /** 1 melee, 2 ranged. */
  weapon_atkType: number;
  campBuilds: Dict<CampBuildRecord>;
  /** Who defends the camp at night, by side. */
  northLines: number[];
  eastLines: number[];
  /** Favourites. */
  concernRole: number[];
  isAutoTreatment: boolean;
  /** 1: companions with guns don't chase their target. The enumeration of this name is something else. */
  friendAiMode: number;
  /** The hero selected in the offer that lets the player choose one. */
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
