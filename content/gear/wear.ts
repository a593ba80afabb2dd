/** Armour, belts, helmets and ornaments are built alike: three families each, ids dealt step by step. */
import { byId } from '../table';
import { growthColumns, type GrownStat } from './growth';
import { EMPTY, gearFamily, FIRM_FACTOR, type GearRow, type Names, type Step } from './families';

export interface Worn<Stat extends string> {
  eMode: number;
  names: Names;
  /** Parts of the hero's attack, life and defence; they grow with the level. */
  parts: Partial<Record<Extract<Stat, GrownStat>, number>>;
  /** Small extras of a white piece; half as much again with every second quality, and a little with the level. */
  extras?: Partial<Record<Exclude<Stat, GrownStat>, number>>;
}

export type WornRow<Stat extends string> = GearRow & Record<Stat, number>;

/** Extras that the level does not raise: nobody wants a quarter of a bullet. */
const FIXED = ['subCost', 'moveSpeed'];

/** `growth` lists the keys that this table's levels understand. */
export function wornRows<Stat extends string>(
  stats: readonly Stat[],
  growth: readonly string[],
  families: readonly Worn<Stat>[],
): Record<number, WornRow<Stat>> {
  const none = Object.fromEntries(stats.map((s) => [s, 0]));
  const statsOf = (worn: Worn<Stat>, { quality, firmLevel }: Step): { levelList: string[] } => {
    const row: Record<string, number> = { ...none };
    const levelList: string[] = [];
    for (const [stat, part] of Object.entries<number>(worn.parts as Record<string, number>)) {
      const grown = growthColumns(stat as GrownStat, part * FIRM_FACTOR[firmLevel], quality, growth);
      row[stat] = grown.value;
      levelList.push(...grown.keys);
    }
    for (const [stat, base] of Object.entries<number>((worn.extras ?? {}) as Record<string, number>)) {
      const value = base * (1 + (quality - 1) / 4) * FIRM_FACTOR[firmLevel];
      row[stat] = stat === 'subCost' ? Math.floor(value) : Number(value.toFixed(2));
      if (!FIXED.includes(stat)) levelList.push(stat);
    }
    return { ...row, levelList };
  };
  return byId([
    { ...EMPTY, ...none },
    ...families.flatMap((worn, n) =>
      gearFamily(
        worn.eMode,
        worn.names,
        (step) => step * families.length + n + 1,
        (step) => statsOf(worn, step),
      ),
    ),
  ]) as Record<number, WornRow<Stat>>;
}
