/** Renders SVG to pixels in worker threads, trims empty edges, and caches the result. */
import { readFileSync } from 'node:fs';
import { inflateSync } from 'node:zlib';
import { toSvg, type Picture } from '../source';
import { hash, type Cache } from './cache';
import { displayFontFile, fontOptions } from '../font/display-font';
import { runJob } from './worker-pool';

/** A rendered picture without its transparent margin. All sizes are in texture pixels. */
export interface TrimmedPicture {
  key: string;
  /**
   * Offset of the trimmed rectangle from the upper left corner of the picture's box. It is negative if the drawing
   * extends beyond the box.
   */
  x: number;
  y: number;
  w: number;
  h: number;
  wholeW: number;
  wholeH: number;
}

const DENSITY = 2;
/** How far a picture with `overflow` can extend beyond its box, in design units. */
const MAX_OVERFLOW = 28;
export const densityOf = (p: Picture): number => p.density ?? DENSITY;

/** Renumbers the ids in an SVG. Ids depend on what was drawn before, so identical pictures would otherwise differ. */
function renumberIds(svg: string): string {
  const ids = new Map<string, string>();
  for (const [, id] of svg.matchAll(/\bid="([^"]+)"/g)) if (!ids.has(id)) ids.set(id, `a${ids.size}`);
  if (!ids.size) return svg;
  return svg.replace(/(\bid="|url\(['"]?#|href="#)([^"')]+)/g, (all, head: string, id: string) => {
    const plain = ids.get(id);
    return plain ? head + plain : all;
  });
}

export function svgOf(p: Picture): string {
  const body = renumberIds(toSvg(p.svg));
  const k = densityOf(p);
  const margin = p.overflow ? MAX_OVERFLOW : 0;
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" ` +
    `width="${Math.ceil((p.w + 2 * margin) * k)}" height="${Math.ceil((p.h + 2 * margin) * k)}" ` +
    `viewBox="${-margin} ${-margin} ${p.w + 2 * margin} ${p.h + 2 * margin}">${body}</svg>`
  );
}

/**
 * The cache key of a picture. It doesn't cover the renderer or the font, so if you change either, increase the version
 * number `'1'`.
 */
export const pictureKey = (p: Picture, svg: string): string => hash('1', svg, p.slice ? 'whole' : 'cut');

/** Size of a cached picture's header in bytes. The header contains the offset, the trimmed size and the full size. */
const HEADER_BYTES = 12;
/** Fixed cost of rendering any picture, expressed as an equivalent number of SVG characters. */
const MIN_WEIGHT = 20_000;

export class PictureRenderer {
  rendered = 0;
  private font: Promise<string> | null = null;

  constructor(private readonly cache: Cache) {}

  async renderTrimmed(p: Picture, key: string, svg: string): Promise<TrimmedPicture> {
    const name = `pictures/${key}`;
    let data = this.cache.read(name);
    if (!data) {
      data = await this.render(p, svg, this.cache.file(name));
      this.rendered++;
    }
    const [x, y, w, h, wholeW, wholeH] = new Uint16Array(
      data.buffer.slice(data.byteOffset, data.byteOffset + HEADER_BYTES),
    );
    const margin = p.overflow ? Math.round(MAX_OVERFLOW * densityOf(p)) : 0;
    return { key, x: x - margin, y: y - margin, w, h, wholeW: wholeW - 2 * margin, wholeH: wholeH - 2 * margin };
  }

  file(trimmed: TrimmedPicture): string {
    return this.cache.file(`pictures/${trimmed.key}`);
  }

  /** The pixels as RGBA with straight (not premultiplied) alpha. */
  pixels(trimmed: TrimmedPicture): Buffer {
    return inflateSync(readFileSync(this.file(trimmed)).subarray(HEADER_BYTES));
  }

  private async render(p: Picture, svg: string, to: string): Promise<Buffer> {
    const font = svg.includes('<text')
      ? fontOptions(await (this.font ??= displayFontFile(this.cache)))
      : { loadSystemFonts: false };
    return runJob('picture', { to, svg, font, keepsEmptyMargin: !!p.slice }, svg.length + MIN_WEIGHT);
  }
}
