import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { hash } from './cache';

/** Holds the source hash and the report of the last successful build. */
export const LAST_BUILD = 'generated/assets.json';
/** Files and folders that affect the assets. */
const SOURCES = [
  'content',
  'art',
  'src/configs',
  'src/engine',
  'src/ui',
  'services/content',
  'scripts/assets.ts',
  'package-lock.json',
];

/** Returns a hash of all sources. The build is skipped if the hash hasn't changed. */
export function sourceHash(): string {
  const files = SOURCES.flatMap((path) =>
    path.includes('.')
      ? [path]
      : readdirSync(path, { recursive: true, encoding: 'utf8' })
          .filter((name) => /\.\w+$/.test(name))
          .map((name) => join(path, name)),
  );
  return hash(...files.sort().flatMap((file) => [file, readFileSync(file)]));
}
