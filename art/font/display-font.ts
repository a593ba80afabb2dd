/** The display font as a file that the picture renderer can load. */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { ResvgRenderOptions } from '@resvg/resvg-js';
import subsetFont from 'subset-font';
import { hash, type Cache } from '../build/cache';

export const FAMILY = 'ZCOOL KuaiLe';

const require = createRequire(import.meta.url);
export const fontSource = (): Buffer =>
  readFileSync(require.resolve('@fontsource/zcool-kuaile/files/zcool-kuaile-chinese-simplified-400-normal.woff2'));

let ready: Promise<ResvgRenderOptions['font']> | null = null;

/** Font options of the renderer: this font for every text, whatever family it asks for, so that all machines agree. */
export function displayFont(cache: Cache): Promise<ResvgRenderOptions['font']> {
  ready ??= (async () => {
    const source = fontSource();
    const name = `display-${hash(source)}.ttf`;
    if (!cache.read(name)) {
      cache.write(name, await subsetFont(source, undefined, { keepAllGlyphs: true, targetFormat: 'truetype' }));
    }
    return {
      loadSystemFonts: false,
      fontFiles: [cache.file(name)],
      defaultFontFamily: FAMILY,
      serifFamily: FAMILY,
      sansSerifFamily: FAMILY,
      cursiveFamily: FAMILY,
      fantasyFamily: FAMILY,
      monospaceFamily: FAMILY,
    };
  })();
  return ready;
}
