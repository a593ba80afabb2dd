import { defines, enums, type TopValueType } from '../../configs';
import type { Time } from '../record';
import { removeFrom } from './bags';
import { hubMixin } from './mixin';

/** Number of shards for a duplicate prop. Rewards use different numbers (`defines.propGetSP`). */
const DUPLICATE_SHARDS = 20;
export const LOADOUT_SIZE = 5;
export const TOP_PROP_STAR = 10;
/** Maximum number of skill slots of a refined stat. */
export const REFINE_SLOTS = 5;
/**
 * Resources that can be bought with gems. Purchases are counted because each one raises the price until the next day.
 */
const TOPPED_UP: TopValueType[] = [
  enums.topValueType.food,
  enums.topValueType.material,
  enums.topValueType.bullet,
  enums.topValueType.oil,
];

/** Battle props, slots for refining, and counters for draws and for purchases of resources. */
export const props = hubMixin({
  /** Adds a prop and returns its id. If the player already owns the prop, the player gets shards instead. */
  addProp(prop: number): number {
    if (!prop) return 0;
    const { propBag } = this.netData;
    if (propBag[prop]) propBag[prop].debris += DUPLICATE_SHARDS;
    else propBag[prop] = { id: prop, level: 1, star: 1, debris: 0 };
    this.sendNetData();
    return prop;
  },

  /** Adds shards to a prop. If the player doesn't own the prop, the shards are lost. */
  addPropSP(prop: number, n: number): void {
    const owned = this.netData.propBag[prop];
    if (owned) owned.debris += n;
    this.sendNetData();
  },

  /** Adds a prop to the current loadout, or removes it if `mode` is 0. */
  useProp(prop: number, mode = 1): void {
    const { propList, curPropListId } = this.netData;
    const loadout = (propList[curPropListId] ??= []);
    if (mode === 0) removeFrom(loadout, prop);
    else if (loadout.length < LOADOUT_SIZE) loadout.push(prop);
    this.gameTool.initAllSelfPropInfo();
    this.sendNetData();
  },

  /** Creates any of the three loadouts of battle props that are missing from the save. */
  initPropBattle(): void {
    for (const list of [1, 2, 3]) this.netData.propList[list] ??= [];
  },

  /** Unlocks the next skill slot of a stat if the stat has been refined often enough. */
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

  // Counters for draws. `crateIndex` is zero-based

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
  /**
   * Sets the number of draws from the normal crate. Only the first few are counted, because the player's second draw
   * has its own pool.
   */
  setIsSecendGacha(value: number): void {
    this.netData.isSecendGacha = value;
    this.sendNetData();
  },
  setAutoComposeNum(n: number): void {
    this.netData.autoComposeNum = n;
    this.sendNetData();
  },

  // Free draws for watching videos, currently not offered. `crate` is zero-based

  setFreeDrawsUsed(crate: number, num: number, lastTime: Time): void {
    this.netData.videoGachaTimeList[crate] = { num, lastTime };
    this.sendNetData();
  },

  // Purchases of resources with gems. The counter for videos is currently unused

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
  /** Counts a purchase. `way` is 1 for watching a video and 2 for paying with gems. */
  setAddResRecord(type: TopValueType, way: 1 | 2): void {
    const record = this.netData.addResRecord[type];
    if (!record) return;
    record[way === 1 ? 'videoUseNum' : 'gemUseNum']++;
    this.sendNetData();
  },
});
