import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync, utimesSync } from 'node:fs';
import { join } from 'node:path';
import { writeAtomic } from './cache';

/** Unused files are kept for this long because open browser tabs and concurrent builds may still need them. */
const KEEP_OLD_MS = 10 * 60_000;

/**
 * Writes the files of a bundle and deletes old ones. File names contain a hash of the content, so existing files are
 * never rewritten. `entry` is written last because it refers to the other files.
 */
export function writeFolder(
  dir: string,
  files: ReadonlyMap<string, string | Uint8Array>,
  entry: { name: string; text: string },
): void {
  mkdirSync(dir, { recursive: true });
  const entryFile = join(dir, entry.name);
  const before = existsSync(entryFile) ? readFileSync(entryFile, 'utf8') : '';
  for (const [name, data] of files) if (!existsSync(join(dir, name))) writeAtomic(join(dir, name), data);
  writeAtomic(entryFile, entry.text);
  const now = new Date();
  for (const name of readdirSync(dir)) {
    if (files.has(name) || name === entry.name) continue;
    const file = join(dir, name);
    // The modification time records when the file was last referenced. A low-resolution page counts as referenced if
    // its full-resolution version is.
    if (before.includes(name.replace('low-res-', ''))) utimesSync(file, now, now);
    else if (now.getTime() - statSync(file).mtimeMs > KEEP_OLD_MS) rmSync(file, { force: true });
  }
}
