import { existsSync, readdirSync } from 'node:fs';
import { join, relative } from 'node:path';
import { pathToFileURL } from 'node:url';

const reported = new Set<unknown>();

export interface LoadedFolder<Module> {
  name: string;
  module: Partial<Module>;
}

/**
 * Loads the index.ts of every folder in `root`. Each error is passed to `reportFault` once, even if it affects several
 * folders. Without `reportFault`, the first error is thrown.
 */
export async function loadFolders<Module>(
  root: string,
  reportFault?: (fault: string) => void,
): Promise<LoadedFolder<Module>[]> {
  const folders: LoadedFolder<Module>[] = [];
  for (const name of readdirSync(root).sort()) {
    const file = join(root, name, 'index.ts');
    if (!existsSync(file)) continue;
    try {
      folders.push({ name, module: (await import(pathToFileURL(file).href)) as Partial<Module> });
    } catch (error) {
      if (!reportFault) throw error;
      if (reported.has(error)) continue;
      reported.add(error);
      const [first] = String(error instanceof Error ? error.message : error).split('\n');
      reportFault(`${relative(process.cwd(), file)} can't be loaded: ${first}`);
    }
  }
  return folders;
}
