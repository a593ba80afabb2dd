import { randomBytes } from 'node:crypto';
import { mkdirSync, renameSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';

/** Writes a file atomically, so that other processes never see a partial file. */
export function writeAtomic(file, data) {
  mkdirSync(dirname(file), { recursive: true });
  const part = `${file}.${randomBytes(4).toString('hex')}`;
  writeFileSync(part, data);
  renameSync(part, file);
}
