import { defines, enums, otherRow } from '../../configs';
import { env } from '../../engine';
import { toolMixin } from './mixin';

/** After this day, the amount of gold in a gold pack no longer grows. */
const LAST_GOLD_PACK_DAY = 700;

const { moneyBox1, moneyBox2, moneyBox3 } = enums.topValueType;
export const GOLD_PACKS: readonly number[] = [moneyBox1, moneyBox2, moneyBox3];

/** Formulas for combat and growth. Chances are percentages, not fractions. */
export const formulas = toolMixin({
  getAtkNumByCrity(attack: number, chance: number, damage: number): { finalAtk: number; isCrit: boolean } {
    const isCrit = 100 * env.random() <= chance;
    return { finalAtk: isCrit ? attack * damage : attack, isCrit };
  },

  getIsDodge(chance: number): boolean {
    return 100 * env.random() <= chance;
  },

  /** A hit always deals at least 1 damage. */
  getFinalDamage(attack: number, defence: number, reduction = 0): number {
    return Math.max(Math.ceil(attack * (1 - defence / (defence + defines.halvingDefence)) * (1 - reduction)), 1);
  },

  /** A zombie's stat at the given level. Each level adds `ratio` times the base. */
  getLevelUpDt(level: number, ratio: number, base: number): number {
    return base + (level - 1) * ratio * base;
  },

  /** Returns `base` plus one `step` for each of the levels 1000, 1500 and 2000 that `level` exceeds. */
  getLevelUpDt2(level: number, step: number, base: number): number {
    return base + [1000, 1500, 2000].filter((bound) => level > bound).length * step;
  },

  getMonLevelByDay(day: number): number {
    let level = 1;
    let from = 0;
    for (const segment of this.gd.mgr_table.getT_otherConfig()[otherRow.zombieLevelGrowth]?.data ?? []) {
      const [days, levels, last] = segment.split('_').map(Number);
      level += Math.floor((Math.min(day, last) - from) / days) * levels;
      if (day < last) break;
      from = last;
    }
    return level;
  },

  /** Amount of gold in a gold pack. `box` is the item id of the pack. */
  getMoneyBoxByDay(day: number, box: number): number {
    const factor =
      this.gd.mgr_table.getT_otherConfig()[otherRow.packGold]?.data[Math.max(0, GOLD_PACKS.indexOf(box))] ?? 0;
    return Math.ceil((Math.floor(Math.min(day, LAST_GOLD_PACK_DAY) / 10) + 1) * factor * 1000);
  },

  /**
   * Number of gold packs that the player gets for each pack in a reward table. It rises over time, because income grows
   * faster than the gold in a pack.
   */
  getGoldPackNumByDay(day: number): number {
    const counts = this.gd.mgr_table.getT_otherConfig()[otherRow.goldPackCounts]?.data ?? [];
    return counts[Math.min(Math.floor(day / 10), counts.length - 1)] ?? 1;
  },

  /** Random amount of an item in a container of the given grade. */
  getItemNumByGrade(item: number, grade: number): number {
    const range = String(this.gd.mgr_table.getT_itemConfig()[item]?.gradeNum?.[grade - 1] ?? '0_0');
    const [min, max] = range.split('_').map(Number);
    return this.gd.mgr_tool.randomAreaNum(min, max);
  },
});
