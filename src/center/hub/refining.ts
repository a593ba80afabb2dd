import { defines, enums } from '../../configs';
import { env } from '../../engine';
import { randomInArray } from '../../libs/tool/values';
import { pickByWeight } from '../gameTool/chance';
import type { RefineSlot } from '../record';
import { hubMixin } from './mixin';

const { refineItem, refineLockItem } = enums.topValueType;

/** Agents for one go; each locked slot takes a control agent besides. */
export const REFINE_COST = 10;
/** Luck with which the line's own number grows. */
export const REFINE_LUCK = 0.2;
export const MAX_SUCCESSES = 10_000;
export const LOCKED = 1;

/** Lines of refining: each has a number that grows by luck, and up to five slots with skills that are drawn anew. */
export const refining = hubMixin({
  slotsOf(line: number): RefineSlot[] {
    return Object.values(this.netData.refineInfo[line]?.slotInfo ?? {});
  },
  /** Control agents for one go. */
  getRefineLockCost(line: number): number {
    return this.slotsOf(line).filter(({ status }) => status === LOCKED).length;
  },

  /** Only what holds a skill can be locked. */
  lockRefineSlot(line: number, slot: number): void {
    const record = this.netData.refineInfo[line]?.slotInfo[slot];
    if (!record?.skillId) return;
    record.status = record.status === LOCKED ? 0 : LOCKED;
    this.sendNetData();
  },

  /** Null when it can't be paid; then nothing has changed. Otherwise which slots are new, and whether the number grew. */
  refine(line: number): { rolled: number[]; isBetter: boolean } | null {
    const entry = this.netData.refineInfo[line];
    const locks = this.getRefineLockCost(line);
    const canPay = this.netData.refineItem >= REFINE_COST && this.netData.refineLockItem >= locks;
    if (!entry || !canPay) return null;
    this.costTopValue(REFINE_COST, refineItem);
    if (locks) this.costTopValue(locks, refineLockItem);
    const open = Object.keys(entry.slotInfo).map(Number);
    const rolled = open.filter((slot) => this.rollRefineSlot(line, entry.slotInfo[slot]));
    entry.refineNum++;
    const isBetter = env.random() <= REFINE_LUCK && entry.refineSuccessNum < MAX_SUCCESSES;
    if (isBetter) entry.refineSuccessNum++;
    this.isCanUnLockRefine(line);
    this.sendNetData();
    return { rolled, isBetter };
  },

  /** A skill that no slot of the line holds now; without one the slot keeps its own. */
  rollRefineSlot(line: number, slot: RefineSlot): boolean {
    if (slot.status === LOCKED) return false;
    const held = new Set(this.slotsOf(line).map(({ skillId }) => skillId));
    const rows = Object.values(this.mgr_table.getT_refineSkillConfig());
    const row = randomInArray(rows.filter(({ id }) => !held.has(id)));
    if (!row) return false;
    const rarity = pickByWeight(defines.refineQualitySort) + 1;
    const [min, max] = row.qualityRate[rarity - 1].split('_').map((text) => Math.round(Number(text) * 100));
    const value = (min + Math.floor(env.random() * (max - min + 1))) / 100;
    Object.assign(slot, { skillId: row.id, raity: rarity, skillNum: value });
    return true;
  },
});
