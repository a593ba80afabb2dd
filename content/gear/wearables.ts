/**
 * Creates the rows of armour, belts, helmets and ornaments. Each table has three families. Ids are ordered by grade,
 * then by family.
 */
import { byId } from '../table';
import { growthColumns, type CurveStat } from './growth';
import { EMPTY_SLOT, gearFamily, FIRM_FACTOR, type GearRow, type GradeNames, type GearGrade } from './families';

export interface WearableFamily<Stat extends string> {
  eMode: number;
  names: GradeNames;
  /**
   * Bonuses as fractions of a hero's usual attack, health and defence. They become absolute values that grow with the
   * level of the piece.
   */
  heroShares: Partial<Record<Extract<Stat, CurveStat>, number>>;
  /**
   * Other bonuses of a white piece. Each further quality adds a quarter of the value. Most of these bonuses also grow
   * slightly with the level.
   */
  extras?: Partial<Record<Exclude<Stat, CurveStat>, number>>;
}

export type WearableRow<Stat extends string> = GearRow & Record<Stat, number>;

/** Stats that don't grow with the level. `subCost` reduces the bullets per shot. */
const FIXED_STATS = ['subCost', 'moveSpeed'];

/** Creates all rows of a table. `growthKeys` are the columns of `equipLevelInfo` that its pieces can use. */
export function wearableRows<Stat extends string>(
  stats: readonly Stat[],
  growthKeys: readonly string[],
  families: readonly WearableFamily<Stat>[],
): Record<number, WearableRow<Stat>> {
  const none = Object.fromEntries(stats.map((s) => [s, 0]));
  const statsOf = (worn: WearableFamily<Stat>, { quality, firmLevel }: GearGrade): { levelList: string[] } => {
    const row: Record<string, number> = { ...none };
    const levelList: string[] = [];
    for (const [stat, share] of Object.entries<number>(worn.heroShares as Record<string, number>)) {
      const grown = growthColumns(stat as CurveStat, share * FIRM_FACTOR[firmLevel], quality, growthKeys);
      row[stat] = grown.value;
      levelList.push(...grown.keys);
    }
    for (const [stat, base] of Object.entries<number>((worn.extras ?? {}) as Record<string, number>)) {
      const value = base * (1 + (quality - 1) / 4) * FIRM_FACTOR[firmLevel];
      row[stat] = stat === 'subCost' ? Math.floor(value) : Number(value.toFixed(2));
      if (!FIXED_STATS.includes(stat)) levelList.push(stat);
    }
    return { ...row, levelList };
  };
  return byId([
    { ...EMPTY_SLOT, ...none },
    ...families.flatMap((worn, n) =>
      gearFamily(
        worn.eMode,
        worn.names,
        (gradeIndex) => gradeIndex * families.length + n + 1,
        (grade) => statsOf(worn, grade),
      ),
    ),
  ]) as Record<number, WearableRow<Stat>>;
}
