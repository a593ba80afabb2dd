import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync, utimesSync } from 'node:fs';
import { join } from 'node:path';
import { writeAtomic } from './cache';

/** Pages that are open, and builds that run at the same time, may still want files of the build before. */
const KEEP_OLD_MS = 10 * 60_000;

/**
 * Brings a folder up to date. The names of `files` carry the hash of their content, so that one that exists is right;
 * `entry` is the file that names them, and comes last.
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
    // Its time says since when it isn't named any more. A low-resolution atlas page isn't named itself, but the full one is.
    if (before.includes(name.replace('low-res-', ''))) utimesSync(file, now, now);
    else if (now.getTime() - statSync(file).mtimeMs > KEEP_OLD_MS) rmSync(file, { force: true });
  }
}
