import { existsSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join, resolve, sep } from 'node:path';
import type { Plugin } from 'vite';
import { ART } from './art.ts';

/** Files that are no longer part of a build are deleted after this time, in milliseconds. */
const KEEP_OLD = 3 * 86_400_000;
/** File that stores, for each unused file, the time of the first build without it. */
const UNUSED_SINCE = 'generated/left.json';

/** Keeps the files of earlier builds for a while, so that open pages still work after an update. */
export const earlierFiles: Plugin = {
  name: 'earlier-files',
  apply: 'build',
  writeBundle: {
    order: 'post',
    sequential: true,
    handler({ dir }, bundle) {
      if (dir !== resolve('dist')) return;
      const unusedSince: Record<string, number> = existsSync(UNUSED_SINCE)
        ? JSON.parse(readFileSync(UNUSED_SINCE, 'utf8'))
        : {};
      for (const file of readdirSync(dir, { recursive: true, encoding: 'utf8' })) {
        const name = file.replaceAll(sep, '/');
        const plain = name.replace(/\.(br|gz)$/, '');
        const path = join(dir, file);
        const isNew = plain in bundle || existsSync(join(ART, plain));
        if (isNew || statSync(path).isDirectory()) delete unusedSince[name];
        else if (Date.now() - (unusedSince[name] ??= Date.now()) > KEEP_OLD || name.endsWith('.manifest')) {
          rmSync(path);
          delete unusedSince[name];
        }
      }
      writeFileSync(UNUSED_SINCE, JSON.stringify(unusedSince));
    },
  },
};
