/** Cut pictures onto atlas pages. */
import { MaxRectsPacker } from 'maxrects-packer/dist/maxrects-packer.mjs';
import sharp from 'sharp';
import { hash, type Cache } from './cache';
import type { Cut, Renderer } from './render';

/** What the weakest phones still take as one texture. */
export const PAGE_SIZE = 2048;
/** Clear space around a picture; its border is repeated into it, so that filtering finds its own colours there. */
const GAP = 4;
const BLEED = 2;

export interface Placed {
  page: number;
  x: number;
  y: number;
}

export interface Page {
  file: string;
  data: Buffer;
}

interface Rect {
  x: number;
  y: number;
  width: number;
  height: number;
  cut: Cut;
}

/** Lays out the pictures of one page name. `places` holds each cut's place by its key. */
export async function makePages(
  name: string,
  cuts: Cut[],
  renderer: Renderer,
  cache: Cache,
): Promise<{ pages: Page[]; places: Map<string, Placed> }> {
  const packer = new MaxRectsPacker<Rect>(PAGE_SIZE - GAP, PAGE_SIZE - GAP, GAP, {
    smart: true,
    pot: false,
    square: false,
  });
  const rects = cuts.map((cut) => ({ x: 0, y: 0, width: cut.w, height: cut.h, cut }));
  packer.addArray(rects.sort((a, b) => b.height - a.height || b.width - a.width || (a.cut.key < b.cut.key ? -1 : 1)));
  const places = new Map<string, Placed>();
  const pages = await Promise.all(
    packer.bins.map(async (bin, page) => {
      const width = Math.ceil(Math.max(...bin.rects.map((r) => r.x + r.width))) + GAP;
      const height = Math.ceil(Math.max(...bin.rects.map((r) => r.y + r.height))) + GAP;
      for (const r of bin.rects) {
        r.x += GAP / 2;
        r.y += GAP / 2;
        places.set(r.cut.key, { page, x: r.x, y: r.y });
      }
      const key = hash('3', ...bin.rects.map((r) => `${r.cut.key} ${r.x} ${r.y}`).sort());
      let data = cache.read(`pages/${key}.webp`);
      if (!data) {
        const rgba = Buffer.alloc(width * height * 4);
        for (const r of bin.rects) draw(rgba, width, r, renderer.pixels(r.cut));
        data = await sharp(rgba, { raw: { width, height, channels: 4 } })
          .webp({ quality: 76, alphaQuality: 78, smartSubsample: true, effort: 6 })
          .toBuffer();
        cache.write(`pages/${key}.webp`, data);
      }
      return { file: `${name}-${page}-${key.slice(0, 8)}.webp`, data };
    }),
  );
  return { pages, places };
}

/** Pages whose sides are multiples of it shrink to whole pixels, whatever their scale. */
const STEP = 8;

/** The page in a smaller size. It first gets clear edges that make its sides even. */
export async function coarsePage({ file, data }: Page, scale: number, cache: Cache): Promise<Buffer> {
  const name = `pages/coarse-${scale}-${file}`;
  const known = cache.read(name);
  if (known) return known;
  const { width, height } = await sharp(data).metadata();
  const even = await sharp(data)
    .extend({ right: -width & (STEP - 1), bottom: -height & (STEP - 1), background: '#0000' })
    .raw()
    .toBuffer({ resolveWithObject: true });
  const coarse = await sharp(even.data, { raw: even.info })
    .resize(even.info.width * scale, even.info.height * scale, { kernel: 'mitchell' })
    .webp({ quality: 80, alphaQuality: 78, smartSubsample: true, effort: 6 })
    .toBuffer();
  cache.write(name, coarse);
  return coarse;
}

/** Copies a picture onto the page. Edges that were not cut away continue into the gap. */
function draw(page: Buffer, pageWidth: number, { x, y, cut }: Rect, pixels: Buffer): void {
  const left = cut.x === 0 ? BLEED : 0;
  const right = cut.x + cut.w === cut.wholeW ? BLEED : 0;
  const top = cut.y === 0 ? BLEED : 0;
  const bottom = cut.y + cut.h === cut.wholeH ? BLEED : 0;
  const line = cut.w * 4;
  for (let row = -top; row < cut.h + bottom; row++) {
    const from = Math.min(Math.max(row, 0), cut.h - 1) * line;
    const to = ((y + row) * pageWidth + x) * 4;
    pixels.copy(page, to, from, from + line);
    for (let n = 1; n <= left; n++) pixels.copy(page, to - n * 4, from, from + 4);
    for (let n = 0; n < right; n++) pixels.copy(page, to + line + n * 4, from + line - 4, from + line);
  }
}
