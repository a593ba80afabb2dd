/**
 * Caches the results of slow build steps. The keys are hashes of the inputs, so concurrent builds can share the cache.
 */
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { writeAtomic } from './atomic-write.mjs';

export { writeAtomic };

/** Outside node_modules because `npm install` may delete files there. */
export const CACHE = 'generated/cache';

export const hash = (...parts: (string | Uint8Array)[]): string => {
  const sum = createHash('sha256');
  for (const part of parts) sum.update(part).update('\0');
  return sum.digest('hex').slice(0, 24);
};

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
    writeAtomic(this.file(name), data);
  }
}
