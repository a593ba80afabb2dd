import { tableOf } from './gear-refs';
import { equipLevelInfo } from './growth';
import type { GearRow } from './families';

/** Returns the row for a reference such as "w_12". */
export const rowOf = (ref: string): GearRow => tableOf(ref).rows[ref.slice(2)];
const stat = (row: GearRow, key: string): number => (row as unknown as Record<string, number>)[key] ?? 0;

/**
 * Caches the initial value and the growth per level for each piece and stat. The growth is the sum of all columns for
 * the stat, including those ending in _s, _z or _zs.
 */
const cache = new Map<string, [fresh: number, more: number]>();
export function statOf(ref: string, level: number, key: string): number {
  const name = `${ref} ${key}`;
  let found = cache.get(name);
  if (!found) {
    const row = rowOf(ref);
    const keys = row.levelList.filter((k) => k.replace(/_\w+$/, '') === key);
    found = [stat(row, key), keys.reduce((sum, k) => sum + equipLevelInfo.rows[row.quality][k], 0)];
    cache.set(name, found);
  }
  return found[0] + found[1] * (level - 1);
}
