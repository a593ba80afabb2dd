import { readFileSync } from 'node:fs';
import type { Plugin } from 'vite';

const LICENCES = [
  'art/fluent-emoji-license.txt',
  'art/font/nunito-license.txt',
  'node_modules/@fontsource/zcool-kuaile/LICENSE',
  'node_modules/fflate/LICENSE',
  'node_modules/js-md5/LICENSE.txt',
];

/** Writes a file with the credits and licences of all third-party software and assets in the game. */
export const credits: Plugin = {
  name: 'credits',
  apply: 'build',
  generateBundle() {
    const source = ['CREDITS.md', ...LICENCES].map((file) => readFileSync(file, 'utf8').trim()).join('\n\n\n');
    this.emitFile({ type: 'asset', fileName: 'credits.txt', source });
  },
};
