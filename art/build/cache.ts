/** Results of slow work, kept by the hash of what they were made from. Safe to share between builds that run at once. */
import { createHash, randomBytes } from 'node:crypto';
import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

export const hash = (...parts: (string | Uint8Array)[]): string => {
  const sum = createHash('sha256');
  for (const part of parts) sum.update(part).update('\0');
  return sum.digest('hex').slice(0, 24);
};

/** Writes whole or not at all. */
export function writeWhole(file: string, data: string | Uint8Array): void {
  mkdirSync(dirname(file), { recursive: true });
  const part = `${file}.${randomBytes(4).toString('hex')}`;
  writeFileSync(part, data);
  renameSync(part, file);
}

export class Cache {
  constructor(readonly dir: string) {}

  file(name: string): string {
    return join(this.dir, name);
  }

  read(name: string): Buffer | null {
    try {
      return readFileSync(this.file(name));
    } catch {
      return null;
    }
  }

  write(name: string, data: string | Uint8Array): void {
    writeWhole(this.file(name), data);
  }
}
