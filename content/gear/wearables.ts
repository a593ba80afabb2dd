/** Builds the rows of armour, belts, helmets and ornaments: three families each, with ids in the order of their grades. */
import { byId } from '../table';
import { growthColumns, type CurveStat } from './growth';
import { EMPTY_SLOT, gearFamily, FIRM_FACTOR, type GearRow, type GradeNames, type GearGrade } from './families';

export interface WearableFamily<Stat extends string> {
  eMode: number;
  names: GradeNames;
  /** Which part of a hero's usual attack, health and defence it adds, as fixed points; they grow with its level. */
  heroShares: Partial<Record<Extract<Stat, CurveStat>, number>>;
  /** Other stats of a white piece. Each further quality adds a quarter of it, and most grow a little with the level. */
  extras?: Partial<Record<Exclude<Stat, CurveStat>, number>>;
}

export type WearableRow<Stat extends string> = GearRow & Record<Stat, number>;

/** Stats that don't grow with the level. `subCost`: how many bullets fewer a shot takes. */
const FIXED_STATS = ['subCost', 'moveSpeed'];

/** `growthKeys`: the columns of `equipLevelInfo` by which this table's pieces can grow. */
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
