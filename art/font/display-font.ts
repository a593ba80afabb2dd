/** Provides the display font as a file for the picture renderer. */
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
/** The font for digits, symbols and Latin letters. It is bold, and all digits have the same width. */
export const latinSource = (): Buffer => readFileSync(new URL('nunito-latin-900.woff2', import.meta.url));

export async function displayFontFile(cache: Cache): Promise<string> {
  const name = `font/display-${hash(fontSource())}.ttf`;
  if (!existsSync(cache.file(name))) {
    cache.write(name, await subsetFont(fontSource(), undefined, { keepAllGlyphs: true, targetFormat: 'truetype' }));
  }
  return cache.file(name);
}

/**
 * Font options for the picture renderer. Every font family maps to the display font, so the output is the same on all
 * machines.
 */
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
