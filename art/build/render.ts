/** Pictures from SVG to pixels: rendered in the background threads, empty edges cut away, kept in the cache. */
import { promisify } from 'node:util';
import { deflate, inflateSync } from 'node:zlib';
import { renderAsync } from '@resvg/resvg-js';
import { drawn, type Picture } from '../source';
import { hash, type Cache } from './cache';
import { displayFontFile, fontOptions } from '../font/display-font';

const pack = promisify(deflate);

/** What is left of a rendered picture, in texture pixels. */
export interface Cut {
  key: string;
  /** Offset of the cut rectangle in the whole picture; negative where a loose picture reaches out of its box. */
  x: number;
  y: number;
  w: number;
  h: number;
  wholeW: number;
  wholeH: number;
}

const DENSITY = 2;
/** How far loose pictures may reach beyond their box, in design units. */
const REACH = 28;
export const densityOf = (p: Picture): number => p.density ?? DENSITY;

/** Gradient ids depend on what else was drawn; numbered afresh, equal pictures have equal text. */
function plainIds(svg: string): string {
  const ids = new Map<string, string>();
  for (const [, id] of svg.matchAll(/\bid="([^"]+)"/g)) if (!ids.has(id)) ids.set(id, `a${ids.size}`);
  if (!ids.size) return svg;
  return svg.replace(/(\bid="|url\(['"]?#|href="#)([^"')]+)/g, (all, head: string, id: string) => {
    const plain = ids.get(id);
    return plain ? head + plain : all;
  });
}

export function svgOf(p: Picture): string {
  const body = plainIds(drawn(p.svg));
  const k = densityOf(p);
  const more = p.loose ? REACH : 0;
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" ` +
    `width="${Math.ceil((p.w + 2 * more) * k)}" height="${Math.ceil((p.h + 2 * more) * k)}" ` +
    `viewBox="${-more} ${-more} ${p.w + 2 * more} ${p.h + 2 * more}">${body}</svg>`
  );
}

/** Everything that decides the pixels. */
export const pictureKey = (p: Picture, svg: string): string => hash('1', svg, p.slice ? 'whole' : 'cut');

const HEAD = 12;

export class Renderer {
  rendered = 0;
  private font: Promise<string> | null = null;

  constructor(private readonly cache: Cache) {}

  async cut(p: Picture, key: string, svg: string): Promise<Cut> {
    const name = `pictures/${key}`;
    let data = this.cache.read(name);
    if (!data) {
      data = await this.render(p, svg);
      this.cache.write(name, data);
      this.rendered++;
    }
    const [x, y, w, h, wholeW, wholeH] = new Uint16Array(data.buffer.slice(data.byteOffset, data.byteOffset + HEAD));
    const more = p.loose ? Math.round(REACH * densityOf(p)) : 0;
    return { key, x: x - more, y: y - more, w, h, wholeW: wholeW - 2 * more, wholeH: wholeH - 2 * more };
  }

  /** Straight (not premultiplied) RGBA of a cut picture. */
  pixels(cut: Cut): Buffer {
    const data = this.cache.read(`pictures/${cut.key}`);
    if (!data) throw new Error(`the picture cache lost ${cut.key}`);
    return inflateSync(data.subarray(HEAD));
  }

  private async render(p: Picture, svg: string): Promise<Buffer> {
    const font = svg.includes('<text')
      ? fontOptions(await (this.font ??= displayFontFile(this.cache)))
      : { loadSystemFonts: false };
    let image;
    try {
      image = await renderAsync(svg, { font });
    } catch (error) {
      throw new Error(`${p.path}: ${error instanceof Error ? error.message : error}`);
    }
    const { width, height, pixels } = image;
    const box = p.slice ? { x: 0, y: 0, w: width, h: height } : usedBox(pixels, width, height);
    const out = Buffer.alloc(box.w * box.h * 4);
    for (let row = 0, o = 0; row < box.h; row++) {
      let i = ((box.y + row) * width + box.x) * 4;
      for (let n = 0; n < box.w; n++, i += 4, o += 4) {
        const a = pixels[i + 3];
        if (!a) continue;
        const k = 255 / a;
        out[o] = Math.min(255, pixels[i] * k + 0.5);
        out[o + 1] = Math.min(255, pixels[i + 1] * k + 0.5);
        out[o + 2] = Math.min(255, pixels[i + 2] * k + 0.5);
        out[o + 3] = a;
      }
    }
    const head = Uint16Array.of(box.x, box.y, box.w, box.h, width, height);
    return Buffer.concat([new Uint8Array(head.buffer), await pack(out, { level: 1 })]);
  }
}

/** The rectangle with all visible pixels; one pixel when nothing is visible. */
function usedBox(rgba: Buffer, width: number, height: number): { x: number; y: number; w: number; h: number } {
  const px = new Uint32Array(rgba.buffer.slice(rgba.byteOffset, rgba.byteOffset + rgba.length));
  const rowEmpty = (y: number): boolean => {
    for (let i = y * width, end = i + width; i < end; i++) if (px[i]) return false;
    return true;
  };
  let top = 0;
  while (top < height && rowEmpty(top)) top++;
  if (top === height) return { x: 0, y: 0, w: 1, h: 1 };
  let bottom = height - 1;
  while (rowEmpty(bottom)) bottom--;
  let left = width;
  let right = 0;
  for (let y = top; y <= bottom; y++) {
    const o = y * width;
    let l = 0;
    while (l < left && !px[o + l]) l++;
    left = Math.min(left, l);
    let r = width - 1;
    while (r > right && !px[o + r]) r--;
    right = Math.max(right, r);
  }
  return { x: left, y: top, w: right - left + 1, h: bottom - top + 1 };
}
