import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { memorySource, type AssetSource } from '../src/engine';

/**
 * The built assets from the disk, for a game without a browser. Pictures have a size and no pixels. Everything comes in the
 * order in which it was asked for: that must not hang on the disk.
 */
export const fileSource = (folder = 'generated/public/assets'): AssetSource => ({
  ...memorySource({}),
  json: async (path) => JSON.parse(readFileSync(join(folder, path), 'utf8')) as unknown,
  bytes: async (path) => new Uint8Array(readFileSync(join(folder, path))).buffer,
});
