/** The display font as a file that the picture renderer can load. */
import { existsSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { ResvgRenderOptions } from '@resvg/resvg-js';
import subsetFont from 'subset-font';
import { hash, type Cache } from '../build/cache';

export const FAMILY = 'ZCOOL KuaiLe';

const require = createRequire(import.meta.url);
let source: Buffer | null = null;
export const fontSource = (): Buffer =>
  (source ??= readFileSync(
    require.resolve('@fontsource/zcool-kuaile/files/zcool-kuaile-chinese-simplified-400-normal.woff2'),
  ));
/** Digits, signs and Latin letters: bold, and all digits of one width. */
export const latinSource = (): Buffer => readFileSync(new URL('nunito-latin-900.woff2', import.meta.url));

export async function displayFontFile(cache: Cache): Promise<string> {
  const name = `font/display-${hash(fontSource())}.ttf`;
  if (!existsSync(cache.file(name))) {
    cache.write(name, await subsetFont(fontSource(), undefined, { keepAllGlyphs: true, targetFormat: 'truetype' }));
  }
  return cache.file(name);
}

/** Renderer options: this font for every text, whatever family it asks for, so that all machines draw the same. */
export const fontOptions = (file: string): ResvgRenderOptions['font'] => ({
  loadSystemFonts: false,
  fontFiles: [file],
  defaultFontFamily: FAMILY,
  serifFamily: FAMILY,
  sansSerifFamily: FAMILY,
  cursiveFamily: FAMILY,
  fantasyFamily: FAMILY,
  monospaceFamily: FAMILY,
});
