import { enums } from '../../configs';
import { env } from '../../engine';
import type { TableMgr } from '../../libs/TableMgr';
import { randomInArray } from '../../libs/tool/values';
import { pickByWeight } from './random';
import { toolMixin } from './mixin';

const item = enums.topValueType;

/** A random id from the list, or 0 if the list is empty. */
const anyOf = (ids: readonly number[]): number => randomInArray(ids) ?? 0;
const repeat = <T>(n: number, make: () => T): T[] => Array.from({ length: n }, make);

/** Codes of the gear that a box can contain. */
const GEAR_BOXES: Record<number, (tables: TableMgr) => readonly string[] | undefined> = {
  [item.randomWhiteWeapon]: (tables) => tables.getT_gachaConfig()[1]?.normal,
  [item.randomGreenWeapon]: (tables) => tables.getT_gachaConfig()[1]?.well,
  [item.randomBlueWeapon]: (tables) => tables.getT_gachaConfig()[4]?.super,
  [item.randomPurpleWeapon]: (tables) => tables.getT_gachaConfig()[4]?.epic,
  [item.randomZhiZhenPurpleWeapon]: (tables) => tables.getT_gachaConfig()[4]?.legend,
  [item.randomGoldWeapon]: (tables) => tables.getT_itemConfig()[item.randomGoldWeapon]?.gradeNum as string[],
  [item.randomPurpleWeapon_S]: (tables) => tables.getT_itemConfig()[item.randomPurpleWeapon_S]?.gradeNum as string[],
};

/** Quality of the chips in a box. */
const CHIP_BOXES: Record<number, number> = {
  [item.randomSlug_green]: 2,
  [item.randomSlug_blue]: 3,
  [item.randomPurpleSlug]: 4,
};

/** Random contents of boxes and containers. Nothing is credited here. */
export const loot = toolMixin({
  /** Draws a tier, using the weights in the box's table row. */
  pickTier(box: number): number {
    return pickByWeight((this.gd.mgr_table.getT_itemConfig()[box]?.gradeNum ?? []).map(Number));
  },

  // Gear, as codes like "w_12"

  /** Random pieces from `n` boxes. Empty for items that aren't boxes of random gear. */
  getWeaponByType(box: number, n: number): string[] {
    if (box === item.randomGreenWhiteWeapon) {
      const tier = (): number => (this.pickTier(box) ? item.randomGreenWeapon : item.randomWhiteWeapon);
      return repeat(n, () => this.getWeaponByType(tier(), 1)).flat();
    }
    const pool = GEAR_BOXES[box]?.(this.gd.mgr_table) ?? [];
    return pool.length ? repeat(n, () => randomInArray(pool)!) : [];
  },

  // Chips

  getSlugsOfQuality(quality: number): number[] {
    const rows = Object.values(this.gd.mgr_table.getT_slugInfoConfig());
    return rows.filter((row) => row.id !== 0 && row.quality === quality).map((row) => row.id);
  },

  getRanSlugByNum(box: number, n: number): number[] {
    const chips = this.getSlugsOfQuality(CHIP_BOXES[box] ?? 1);
    return repeat(n, () => anyOf(chips));
  },

  /** Draws white or green chips, using the weights in the box's table row. */
  getSlupByEndLess(box: number, n: number): number[] {
    return repeat(n, () => anyOf(this.getSlugsOfQuality(this.pickTier(box) ? 2 : 1)));
  },

  /** Draws purple chips. */
  getSlupByGift(n: number): number[] {
    return this.getRanSlugByNum(item.randomPurpleSlug, n);
  },

  // Heroes whose shards the player receives

  /** Draws a hero of the given quality. `quality` starts at 0. */
  getRoleSuiPianInQuality(quality: number): number {
    const rows = Object.values(this.gd.mgr_table.getT_roleConfig());
    return anyOf(rows.filter((row) => row.quality === quality + 1).map((row) => row.id));
  },

  getRoleSuiPianByBox(box: number): number {
    return this.getRoleSuiPianInQuality(this.pickTier(box));
  },

  /** Ids of all zombie cards of the given quality. `quality` starts at 0. */
  getCardsOfQuality(quality: number): number[] {
    const rows = Object.values(this.gd.mgr_table.getT_cardConfig());
    return rows.filter((row) => row.quality === quality).map((row) => row.id);
  },

  /** Draws the contents of a container, which depend on the day. */
  getColReward(container: number, day: number): { type: number; num: number }[] {
    const { rewardDay, rewardNum, rewardType, rewardChance } = this.gd.mgr_table.getT_colConfig()[container];
    const holds = (dayRange: string): boolean => {
      const [first, last] = dayRange.split('_').map(Number);
      return first <= day && day <= last;
    };
    const rangeIndex = Math.max(rewardDay.findIndex(holds), 0);
    const items = [...rewardType[rangeIndex]];

    // There are never more drops than kinds of items. A hero's skill raises the chance of the largest number of drops.
    const weights = rewardChance.slice(0, items.length);
    if (weights.length === rewardChance.length) weights[weights.length - 1] += this.gd.mgr_game.colRewardBuff;
    const drops = pickByWeight(weights) + 1;
    return repeat(Math.min(drops, items.length), () => {
      const [type] = items.splice(Math.floor(env.random() * items.length), 1);
      return { type, num: this.getItemNumByGrade(type, rewardNum[rangeIndex]) };
    });
  },
});
