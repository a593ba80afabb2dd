import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { hash } from './cache';

/** What the last build without faults was made from, and what it said. */
export const LAST_BUILD = 'generated/assets.json';
/** Everything that a table or a picture can depend on. */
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

/** The same as long as no source has changed. */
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
