import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { memorySource, type AssetSource } from '../src/engine';

/**
 * Parsed files. They are frozen because all games of a test run share them. Tests must call `copyTables` before they
 * change a table.
 */
const cache = new Map<string, unknown>();

function frozen<T>(value: T): T {
  if (typeof value === 'object' && value && !Object.isFrozen(value))
    Object.values(Object.freeze(value)).forEach(frozen);
  return value;
}

function read(file: string): unknown {
  if (!cache.has(file)) cache.set(file, frozen(JSON.parse(readFileSync(file, 'utf8'))));
  return cache.get(file);
}

/**
 * Loads the built assets from disk, for a game without a browser. Pictures have a size but no pixels. Files always
 * arrive in the order in which they were requested.
 */
export const fileSource = (folder = 'generated/public/assets'): AssetSource => ({
  ...memorySource({}),
  json: async (path) => read(join(folder, path)),
  bytes: async (path) => new Uint8Array(readFileSync(join(folder, path))).buffer,
});
