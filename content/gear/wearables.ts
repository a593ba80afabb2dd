/** Builds the rows of armour, belts, helmets and ornaments: three families each, with ids in the order of their steps. */
import { byId } from '../table';
import { growthColumns, type CurveStat } from './growth';
import { EMPTY_SLOT, gearFamily, FIRM_FACTOR, type GearRow, type StepNames, type Step } from './families';

export interface WearableFamily<Stat extends string> {
  eMode: number;
  names: StepNames;
  /** Parts of the hero's attack, health and defence; they grow with the level. */
  parts: Partial<Record<Extract<Stat, CurveStat>, number>>;
  /** Other stats of a white piece; half as much again with every second quality, and a little with the level. */
  extras?: Partial<Record<Exclude<Stat, CurveStat>, number>>;
}

export type WearableRow<Stat extends string> = GearRow & Record<Stat, number>;

/** Stats that don't grow with the level. */
const FIXED_STATS = ['subCost', 'moveSpeed'];

/** `growth` lists the keys that this table's levels understand. */
export function wearableRows<Stat extends string>(
  stats: readonly Stat[],
  growth: readonly string[],
  families: readonly WearableFamily<Stat>[],
): Record<number, WearableRow<Stat>> {
  const none = Object.fromEntries(stats.map((s) => [s, 0]));
  const statsOf = (worn: WearableFamily<Stat>, { quality, firmLevel }: Step): { levelList: string[] } => {
    const row: Record<string, number> = { ...none };
    const levelList: string[] = [];
    for (const [stat, part] of Object.entries<number>(worn.parts as Record<string, number>)) {
      const grown = growthColumns(stat as CurveStat, part * FIRM_FACTOR[firmLevel], quality, growth);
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
        (step) => step * families.length + n + 1,
        (step) => statsOf(worn, step),
      ),
    ),
  ]) as Record<number, WearableRow<Stat>>;
}
