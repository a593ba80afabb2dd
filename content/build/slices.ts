import { existsSync, readdirSync } from 'node:fs';
import { join, relative } from 'node:path';
import { pathToFileURL } from 'node:url';

const reported = new Set<unknown>();

export interface Slice<Module> {
  name: string;
  module: Partial<Module>;
}

/**
 * Every folder below `root` that has an index.ts is a slice: to add one, make the folder.
 * A slice that can't be loaded is told to `broken`, once for all slices that need the same broken file; without it, the
 * error goes through.
 */
export async function loadSlices<Module>(root: string, broken?: (fault: string) => void): Promise<Slice<Module>[]> {
  const slices: Slice<Module>[] = [];
  for (const name of readdirSync(root).sort()) {
    const file = join(root, name, 'index.ts');
    if (!existsSync(file)) continue;
    try {
      slices.push({ name, module: (await import(pathToFileURL(file).href)) as Partial<Module> });
    } catch (error) {
      if (!broken) throw error;
      if (reported.has(error)) continue;
      reported.add(error);
      const [first] = String(error instanceof Error ? error.message : error).split('\n');
      broken(`${relative(process.cwd(), file)} can't be loaded: ${first}`);
    }
  }
  return slices;
}
