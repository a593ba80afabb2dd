import { defines } from '../../configs';
import type { Dict, Time } from './parts';

/** Number of times that the player has bought a resource on the day of `lastRecord`. */
export interface AddResEntry {
  videoUseNum: number;
  gemUseNum: number;
  lastRecord: Time;
}

/** Balances of resources, timestamps for their regeneration, and completed tutorials. */
export interface ResourceRecord {
  oil: number;
  lastRecoveryTime: Time;
  /** Time up to which the camp's production has been credited. */
  lastWorkRewardTime: Time;
  food: number;
  material: number;
  gold: number;
  bullet: number;
  gem: number;
  /** Number of vouchers, which can be used instead of money. */
  djq: number;
  blueKey: number;
  /** Items that are spent to draw heroes. */
  talkPhone: number;
  purpleKey: number;
  goldKey: number;
  bandage: number;
  /** Items for hero breakthroughs. `breakUpLevelItem` is needed to raise a hero's level from 50 on. */
  breakItem: number;
  breakUpLevelItem: number;
  institutePower: number;
  lastInstitutePowerTime: Time;
  instituteCore: number;
  instituteDNA: number;
  propUpLevelItem: number;
  propPurpleKey: number;
  propGoldKey: number;
  refineItem: number;
  refineLockItem: number;
  pvpPoint: number;
  /** Balances of resources without their own field, by resource id. */
  stock: Dict<number>;
  /** Purchases of resources, by resource id. */
  addResRecord: Dict<AddResEntry>;

  /** Completed steps of the first tutorial. */
  guides: number[];
  /** Completed hints that appear during play. */
  responseGuides: number[];
}

export const resources = (): ResourceRecord => ({
  oil: defines.maxOil,
  lastRecoveryTime: 0,
  lastWorkRewardTime: 0,
  food: 50,
  material: 50,
  gold: 0,
  bullet: 10,
  gem: 0,
  djq: 0,
  blueKey: 0,
  talkPhone: 0,
  purpleKey: 0,
  goldKey: 0,
  bandage: 10,
  breakItem: 0,
  breakUpLevelItem: 0,
  institutePower: 0,
  lastInstitutePowerTime: 0,
  instituteCore: 0,
  instituteDNA: 0,
  propUpLevelItem: 0,
  propPurpleKey: 0,
  propGoldKey: 0,
  refineItem: 0,
  refineLockItem: 0,
  pvpPoint: 0,
  stock: {},
  addResRecord: {},
  guides: [],
  responseGuides: [],
});
