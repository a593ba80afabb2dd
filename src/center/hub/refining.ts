import { defines, enums } from '../../configs';
import { env } from '../../engine';
import { randomInArray } from '../../libs/tool/values';
import { pickByWeight } from '../gameTool/random';
import type { RefineSlot } from '../record';
import { hubMixin } from './mixin';

const { refineItem, refineLockItem } = enums.topValueType;

/** Number of refining agents that a refinement costs. Each locked slot also costs one control agent. */
export const REFINE_COST = 10;
/** Chance that the stat itself increases. */
export const REFINE_SUCCESS_CHANCE = 0.2;
export const MAX_SUCCESSES = 10_000;
export const LOCKED = 1;

/**
 * Refining of stats. Each refinement has a chance to increase the stat. It also replaces the skills in all slots that
 * aren't locked.
 */
export const refining = hubMixin({
  slotsOf(refineId: number): RefineSlot[] {
    return Object.values(this.netData.refineInfo[refineId]?.slotInfo ?? {});
  },
  /** Number of control agents that the next refinement costs. */
  getRefineLockCost(refineId: number): number {
    return this.slotsOf(refineId).filter(({ status }) => status === LOCKED).length;
  },

  /** Locks or unlocks a slot. An empty slot can't be locked. */
  toggleRefineLock(refineId: number, slot: number): void {
    const record = this.netData.refineInfo[refineId]?.slotInfo[slot];
    if (!record?.skillId) return;
    record.status = record.status === LOCKED ? 0 : LOCKED;
    this.sendNetData();
  },

  /**
   * Refines a stat. Returns the changed slots and whether the stat has increased. Returns null if the player can't pay.
   */
  refine(refineId: number): { rolled: number[]; hasStatGrown: boolean } | null {
    const stat = this.netData.refineInfo[refineId];
    const locks = this.getRefineLockCost(refineId);
    const canPay = this.netData.refineItem >= REFINE_COST && this.netData.refineLockItem >= locks;
    if (!stat || !canPay) return null;
    this.costTopValue(REFINE_COST, refineItem);
    if (locks) this.costTopValue(locks, refineLockItem);
    const open = Object.keys(stat.slotInfo).map(Number);
    const rolled = open.filter((slot) => this.rollRefineSlot(refineId, stat.slotInfo[slot]));
    stat.refineNum++;
    const hasStatGrown = env.random() <= REFINE_SUCCESS_CHANCE && stat.refineSuccessNum < MAX_SUCCESSES;
    if (hasStatGrown) stat.refineSuccessNum++;
    this.isCanUnLockRefine(refineId);
    this.sendNetData();
    return { rolled, hasStatGrown };
  },

  /**
   * Puts a random skill that the stat doesn't have yet into the slot. Returns false if the slot is locked or no skill
   * is left.
   */
  rollRefineSlot(refineId: number, slot: RefineSlot): boolean {
    if (slot.status === LOCKED) return false;
    const takenSkills = new Set(this.slotsOf(refineId).map(({ skillId }) => skillId));
    const rows = Object.values(this.mgr_table.getT_refineSkillConfig());
    const row = randomInArray(rows.filter(({ id }) => !takenSkills.has(id)));
    if (!row) return false;
    const rarity = pickByWeight(defines.refineQualitySort) + 1;
    const [min, max] = row.qualityRate[rarity - 1].split('_').map((text) => Math.round(Number(text) * 100));
    const value = (min + Math.floor(env.random() * (max - min + 1))) / 100;
    Object.assign(slot, { skillId: row.id, raity: rarity, skillNum: value });
    return true;
  },
});
