import { existsSync, mkdirSync, readdirSync, rmSync, statSync } from 'node:fs';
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
  for (const [name, data] of files) if (!existsSync(join(dir, name))) writeAtomic(join(dir, name), data);
  writeAtomic(join(dir, entry.name), entry.text);
  for (const name of readdirSync(dir)) {
    const file = join(dir, name);
    const isOld = !files.has(name) && name !== entry.name;
    if (isOld && Date.now() - statSync(file).mtimeMs > KEEP_OLD_MS) rmSync(file, { force: true });
  }
}
