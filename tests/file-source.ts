import { readFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { memorySource, type AssetSource } from '../src/engine';

/** The built assets from the disk, for a game without a browser. Pictures have a size and no pixels. */
export const fileSource = (folder = 'generated/public/assets'): AssetSource => ({
  ...memorySource({}),
  json: async (path) => JSON.parse(await readFile(join(folder, path), 'utf8')) as unknown,
  bytes: async (path) => new Uint8Array(await readFile(join(folder, path))).buffer,
});

/** The same, in the order in which they were asked for: what comes first must not hang on the disk. */
export const orderlySource = (folder = 'generated/public/assets'): AssetSource => ({
  ...fileSource(folder),
  json: async (path) => JSON.parse(readFileSync(join(folder, path), 'utf8')) as unknown,
  bytes: async (path) => new Uint8Array(readFileSync(join(folder, path))).buffer,
});
