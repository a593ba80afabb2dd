/*
 * After a build is written, puts a Brotli and a gzip copy next to its larger text files, taking
 * results from a cache when the same content was packed before.
 */
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { Plugin } from 'vite';
import { Cache, CACHE, hash } from '../../art/build/cache.ts';

/**
 * The `$` keeps out packed copies such as `app.js.br`, which would otherwise be packed again if
 * they remain from an earlier build.
 */
const TEXT_FILE = /\.(html|js|css|json|svg|txt)$/;
/** In bytes. Compressing smaller files would save too little. */
const MIN_SIZE = 1000;

/**
 * Compresses text files at build time, at the highest level. The server sends the compressed files without further
 * work.
 */
export const precompressed: Plugin = {
  name: 'precompressed',
  apply: 'build',
  writeBundle: {
    order: 'post',
    sequential: true,
    async handler({ dir }) {
      const cache = new Cache(`${CACHE}/packed`);
      const pack = {
        br: (text: Buffer) => promisify(brotliCompress)(text, { params: { [constants.BROTLI_PARAM_QUALITY]: 11 } }),
        gz: (text: Buffer) => promisify<Buffer, object, Buffer>(gzip)(text, { level: 9 }),
      };
      const files = readdirSync(dir!, { recursive: true, encoding: 'utf8' }).filter((name) => TEXT_FILE.test(name));
      await Promise.all(
        files.map(async (name) => {
          const text = readFileSync(join(dir!, name));
          if (text.length < MIN_SIZE) return;
          for (const kind of ['br', 'gz'] as const) {
            // The key depends on content, not on the file name, so a renamed file reuses its
            // result. It doesn't include the compression settings: after changing those, old
            // results would still be used.
            const key = `${hash(text)}.${kind}`;
            let packed = cache.read(key);
            if (!packed) cache.write(key, (packed = await pack[kind](text)));
            writeFileSync(join(dir!, `${name}.${kind}`), packed);
          }
        }),
      );
    },
  },
};
