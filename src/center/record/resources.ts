import { defines } from '../../configs';
import type { Dict, Time } from './parts';

/** Top-ups of one resource on the day of `lastRecord`. */
export interface AddResEntry {
  videoUseNum: number;
  gemUseNum: number;
  lastRecord: Time;
}

/** Balances, time stamps of those that grow back, and the tutorials. */
export interface ResourceRecord {
  oil: number;
  lastRecoveryTime: Time;
  /** Last hour of camp production that was paid. */
  lastWorkRewardTime: Time;
  food: number;
  material: number;
  gold: number;
  bullet: number;
  gem: number;
  /** Vouchers. */
  djq: number;
  blueKey: number;
  /** Pays a hero draw. */
  talkPhone: number;
  purpleKey: number;
  goldKey: number;
  bandage: number;
  /** For a hero's breakthroughs, and for his levels from 50 on. */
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
  /** Balances of resources without a field of their own, by id. */
  stock: Dict<number>;
  /** By resource type. */
  addResRecord: Dict<AddResEntry>;

  /** Steps of the first tutorial that are done. */
  guides: number[];
  /** Steps of the tutorial in play that are done. */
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
