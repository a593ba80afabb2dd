import { defines, enums, type TopValueType } from '../../configs';
import type { Time } from '../record';
import { removeFrom } from './bags';
import { hubMixin } from './mixin';

/** Shards for a prop that is owned already. Rewards have numbers of their own (`defines.propGetSP`). */
const DUPLICATE_SHARDS = 20;
export const LOADOUT_SIZE = 5;
export const TOP_PROP_STAR = 10;
/** Skill slots of a refined stat. */
export const REFINE_SLOTS = 5;
/** Resources that can be bought for gems. Each purchase of the day raises the next price, so they are counted. */
const TOPPED_UP: TopValueType[] = [
  enums.topValueType.food,
  enums.topValueType.material,
  enums.topValueType.bullet,
  enums.topValueType.oil,
];

/** Battle props, slots of refining, and counters of draws and top-ups. */
export const props = hubMixin({
  /** Returns the prop's id; 0 for nothing. */
  addProp(prop: number): number {
    if (!prop) return 0;
    const { propBag } = this.netData;
    if (propBag[prop]) propBag[prop].debris += DUPLICATE_SHARDS;
    else propBag[prop] = { id: prop, level: 1, star: 1, debris: 0 };
    this.sendNetData();
    return prop;
  },

  /** Shards of a prop that the player doesn't own are lost. */
  addPropSP(prop: number, n: number): void {
    const owned = this.netData.propBag[prop];
    if (owned) owned.debris += n;
    this.sendNetData();
  },

  /** Puts a prop into the loadout in use; mode 0 takes it out. */
  useProp(prop: number, mode = 1): void {
    const { propList, curPropListId } = this.netData;
    const loadout = (propList[curPropListId] ??= []);
    if (mode === 0) removeFrom(loadout, prop);
    else if (loadout.length < LOADOUT_SIZE) loadout.push(prop);
    this.gameTool.initAllSelfPropInfo();
    this.sendNetData();
  },

  /** Creates the three loadouts of battle props, where a save lacks them. */
  initPropBattle(): void {
    for (const list of [1, 2, 3]) this.netData.propList[list] ??= [];
  },

  /** Unlocks the next slot of a stat when it was refined often enough. */
  isCanUnLockRefine(key: number): void {
    const stat = this.netData.refineInfo[key];
    if (!stat) return;
    const slots = Object.keys(stat.slotInfo).length;
    if (slots >= REFINE_SLOTS) return;
    const cost = defines.refineLockNum[slots - 1];
    if (stat.refineNum >= cost) {
      stat.refineNum -= cost;
      stat.slotInfo[slots + 1] = { skillId: 0, skillNum: 0, raity: 0, status: 0 };
    }
    this.sendNetData();
  },

  // Counters of draws; `crateIndex` counts from 0

  setGachaNum(crateIndex: number, count: number): void {
    this.netData.gachaNum[crateIndex] = count;
    this.sendNetData();
  },
  setPerfectGachaNum(n: number): void {
    this.netData.gachaPerfectNum = n;
    this.sendNetData();
  },
  setRoleGachaNum(n: number): void {
    this.netData.roleGachaNum = n;
    this.sendNetData();
  },
  setRoleGachaNum2(n: number): void {
    this.netData.roleGachaNum2 = n;
    this.sendNetData();
  },
  setGachaPropNum(crateIndex: number, count: number): void {
    this.netData.gachaPropNum[crateIndex] = count;
    this.sendNetData();
  },
  /** Counts the first draws from the normal crate: the second has a pool of its own. */
  setIsSecendGacha(value: number): void {
    this.netData.isSecendGacha = value;
    this.sendNetData();
  },
  setAutoComposeNum(n: number): void {
    this.netData.autoComposeNum = n;
    this.sendNetData();
  },

  // Free draws for a video, which no screen offers; `crate` counts from 0

  setFreeDrawsUsed(crate: number, num: number, lastTime: Time): void {
    this.netData.videoGachaTimeList[crate] = { num, lastTime };
    this.sendNetData();
  },

  // Top-ups of a resource for gems; none is offered for a video

  initAddResNum(): void {
    const { addResRecord } = this.netData;
    for (const type of TOPPED_UP) addResRecord[type] ??= { gemUseNum: 0, videoUseNum: 0, lastRecord: this.serverTime };
  },
  resetAddResNum(): void {
    const now = this.serverTime;
    for (const type of TOPPED_UP) {
      const record = this.netData.addResRecord[type];
      if (!this.mgr_tool.isToday(record.lastRecord, now)) {
        Object.assign(record, { gemUseNum: 0, videoUseNum: 0, lastRecord: now });
      }
    }
  },
  /** 1 for a video, 2 for gems. */
  setAddResRecord(type: TopValueType, way: 1 | 2): void {
    const record = this.netData.addResRecord[type];
    if (!record) return;
    record[way === 1 ? 'videoUseNum' : 'gemUseNum']++;
    this.sendNetData();
  },
});
