import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { memorySource, type AssetSource } from '../src/engine';

/** The built assets from the disk, for a game without a browser. Pictures have a size and no pixels. */
export const fileSource = (folder = 'generated/public/assets'): AssetSource => ({
  ...memorySource({}),
  json: async (path) => JSON.parse(await readFile(join(folder, path), 'utf8')) as unknown,
  bytes: async (path) => new Uint8Array(await readFile(join(folder, path))).buffer,
});
