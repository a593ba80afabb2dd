/** Packs trimmed pictures onto atlas pages. */
import { MaxRectsPacker } from 'maxrects-packer/dist/maxrects-packer.mjs';
import { hash, type Cache } from './cache';
import { runJob } from './worker-pool';
import type { TrimmedPicture, PictureRenderer } from './render';

/** Maximum width and height of a page in pixels. The weakest supported phones can't load larger textures. */
export const PAGE_SIZE = 2048;
/** Gap between pictures in pixels. It prevents texture filtering from mixing in the colours of adjacent pictures. */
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
  trimmed: TrimmedPicture;
}

/** Packs the pictures of one atlas onto pages. `positions` maps the key of each picture to its position. */
export async function makePages(
  name: string,
  pictures: TrimmedPicture[],
  renderer: PictureRenderer,
  cache: Cache,
): Promise<{ pages: Page[]; positions: Map<string, PagePosition> }> {
  const packer = new MaxRectsPacker<Rect>(PAGE_SIZE - GAP, PAGE_SIZE - GAP, GAP, {
    smart: true,
    pot: false,
    square: false,
  });
  const rects = pictures.map((trimmed) => ({ x: 0, y: 0, width: trimmed.w, height: trimmed.h, trimmed }));
  packer.addArray(
    rects.sort((a, b) => b.height - a.height || b.width - a.width || (a.trimmed.key < b.trimmed.key ? -1 : 1)),
  );
  const positions = new Map<string, PagePosition>();
  const pages = await Promise.all(
    packer.bins.map(async (bin, page) => {
      const width = Math.ceil(Math.max(...bin.rects.map((r) => r.x + r.width))) + GAP;
      const height = Math.ceil(Math.max(...bin.rects.map((r) => r.y + r.height))) + GAP;
      for (const r of bin.rects) {
        r.x += GAP / 2;
        r.y += GAP / 2;
        positions.set(r.trimmed.key, { page, x: r.x, y: r.y });
      }
      const key = hash('3', ...bin.rects.map((r) => `${r.trimmed.key} ${r.x} ${r.y}`).sort());
      const to = cache.file(`pages/${key}.webp`);
      const data =
        cache.read(`pages/${key}.webp`) ??
        (await runJob(
          'page',
          {
            to,
            width,
            height,
            pictures: bin.rects.map(({ x, y, trimmed }) => ({ from: renderer.file(trimmed), x, y, trimmed })),
          },
          width * height,
        ));
      return { file: `${name}-${page}-${key.slice(0, 8)}.webp`, data };
    }),
  );
  return { pages, positions };
}

export async function lowResPage({ file, data }: Page, scale: number, cache: Cache): Promise<Buffer> {
  const name = `pages/low-res-${scale}-${file}`;
  return cache.read(name) ?? runJob('lowRes', { to: cache.file(name), page: data, scale }, data.length);
}
