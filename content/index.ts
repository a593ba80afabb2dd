/** All configuration tables of the game, collected from the folders beside this file. */
import { fileURLToPath } from 'node:url';
import { loadFolders } from './build/folders';
import type { Table } from './table';

export async function collectTables(reportFault?: (fault: string) => void): Promise<Table[]> {
  const folders = await loadFolders<{ tables: Table[] }>(fileURLToPath(new URL('.', import.meta.url)), reportFault);
  return folders.flatMap((folder) => folder.module.tables ?? []);
}
