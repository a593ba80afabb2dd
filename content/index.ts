/** All configuration tables of the game, collected from the folders beside this file. */
import { fileURLToPath } from 'node:url';
import { loadSlices } from './build/slices';
import type { Table } from './table';

export async function collectTables(broken?: (fault: string) => void): Promise<Table[]> {
  const slices = await loadSlices<{ tables: Table[] }>(fileURLToPath(new URL('.', import.meta.url)), broken);
  return slices.flatMap((slice) => slice.module.tables ?? []);
}
