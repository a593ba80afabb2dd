/** Cut pictures onto atlas pages. */
import { MaxRectsPacker } from 'maxrects-packer/dist/maxrects-packer.mjs';
import { hash, type Cache } from './cache';
import { runJob } from './worker-pool';
import type { Trimmed, PictureRenderer } from './render';

/** What the weakest phones still take as one texture. */
export const PAGE_SIZE = 2048;
/** Clear space around a picture; its border is repeated into half of it, so that filtering finds its own colours there. */
const GAP = 4;

export interface PagePosition {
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
  cut: Trimmed;
}

/** Lays out the pictures of one page name. `places` holds each cut's place by its key. */
export async function makePages(
  name: string,
  cuts: Trimmed[],
  renderer: PictureRenderer,
  cache: Cache,
): Promise<{ pages: Page[]; places: Map<string, PagePosition> }> {
  const packer = new MaxRectsPacker<Rect>(PAGE_SIZE - GAP, PAGE_SIZE - GAP, GAP, {
    smart: true,
    pot: false,
    square: false,
  });
  const rects = cuts.map((cut) => ({ x: 0, y: 0, width: cut.w, height: cut.h, cut }));
  packer.addArray(rects.sort((a, b) => b.height - a.height || b.width - a.width || (a.cut.key < b.cut.key ? -1 : 1)));
  const places = new Map<string, PagePosition>();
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
      const to = cache.file(`pages/${key}.webp`);
      const data =
        cache.read(`pages/${key}.webp`) ??
        (await runJob(
          'page',
          { to, width, height, places: bin.rects.map(({ x, y, cut }) => ({ from: renderer.file(cut), x, y, cut })) },
          width * height,
        ));
      return { file: `${name}-${page}-${key.slice(0, 8)}.webp`, data };
    }),
  );
  return { pages, places };
}

/** The page in a smaller size. */
export async function coarsePage({ file, data }: Page, scale: number, cache: Cache): Promise<Buffer> {
  const name = `pages/coarse-${scale}-${file}`;
  return cache.read(name) ?? runJob('coarse', { to: cache.file(name), page: data, scale }, data.length);
}
