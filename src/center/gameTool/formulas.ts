import { defines, enums, otherRow } from '../../configs';
import { env } from '../../engine';
import { toolMixin } from './mixin';

/** After this day the gold in a gold pack no longer grows. */
const LAST_GOLD_PACK_DAY = 700;

const { moneyBox1, moneyBox2, moneyBox3 } = enums.topValueType;
export const GOLD_PACKS: readonly number[] = [moneyBox1, moneyBox2, moneyBox3];

/** Numbers of the fight and of growth. Chances are percents, not shares of 1. */
export const formulas = toolMixin({
  getAtkNumByCrity(attack: number, chance: number, damage: number): { finalAtk: number; isCrit: boolean } {
    const isCrit = 100 * env.random() <= chance;
    return { finalAtk: isCrit ? attack * damage : attack, isCrit };
  },

  getIsDodge(chance: number): boolean {
    return 100 * env.random() <= chance;
  },

  /** A hit that lands takes at least 1. */
  getFinalDamage(attack: number, defence: number, reduction = 0): number {
    return Math.max(Math.ceil(attack * (1 - defence / (defence + defines.halvingDefence)) * (1 - reduction)), 1);
  },

  /** A zombie's value at that level: each level adds `ratio` times the base. */
  getLevelUpDt(level: number, ratio: number, base: number): number {
    return base + (level - 1) * ratio * base;
  },

  /** Grows only past level 1000, by a step for every further 500, and no more past 2000. */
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

  /** Gold in a pack, which is one of the three money boxes. */
  getMoneyBoxByDay(day: number, box: number): number {
    const factor =
      this.gd.mgr_table.getT_otherConfig()[otherRow.packGold]?.data[Math.max(0, GOLD_PACKS.indexOf(box))] ?? 0;
    return Math.ceil((Math.floor(Math.min(day, LAST_GOLD_PACK_DAY) / 10) + 1) * factor * 1000);
  },

  /** Number of gold packs that come for each one in a table: a day's income grows faster than the content of one. */
  getGoldPackNumByDay(day: number): number {
    const counts = this.gd.mgr_table.getT_otherConfig()[otherRow.goldPackCounts]?.data ?? [];
    return counts[Math.min(Math.floor(day / 10), counts.length - 1)] ?? 1;
  },

  /** How much of an item a container of that grade holds. */
  getItemNumByGrade(item: number, grade: number): number {
    const range = String(this.gd.mgr_table.getT_itemConfig()[item]?.gradeNum?.[grade - 1] ?? '0_0');
    const [min, max] = range.split('_').map(Number);
    return this.gd.mgr_tool.randomAreaNum(min, max);
  },
});
