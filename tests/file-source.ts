import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { memorySource, type AssetSource } from '../src/engine';

/** Read once for all games of a run, so that nobody may change them: see `ownTables`. */
const known = new Map<string, unknown>();

function frozen<T>(value: T): T {
  if (typeof value === 'object' && value && !Object.isFrozen(value))
    Object.values(Object.freeze(value)).forEach(frozen);
  return value;
}

function read(file: string): unknown {
  if (!known.has(file)) known.set(file, frozen(JSON.parse(readFileSync(file, 'utf8'))));
  return known.get(file);
}

/**
 * The built assets from the disk, for a game without a browser. Pictures have a size and no pixels. Everything comes in the
 * order in which it was asked for: that must not hang on the disk.
 */
export const fileSource = (folder = 'generated/public/assets'): AssetSource => ({
  ...memorySource({}),
  json: async (path) => read(join(folder, path)),
  bytes: async (path) => new Uint8Array(readFileSync(join(folder, path))).buffer,
});
