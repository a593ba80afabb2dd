// The worker thread of worker-pool.ts. It is plain JavaScript because worker threads can't load TypeScript.
import { readFileSync } from 'node:fs';
import { parentPort } from 'node:worker_threads';
import { deflateSync, inflateSync } from 'node:zlib';
import { Resvg } from '@resvg/resvg-js';
import sharp from 'sharp';
import { writeAtomic } from './atomic-write.mjs';

/** Size of a cached picture's header in bytes. The header contains the trimmed rectangle and the full size. */
const HEADER_BYTES = 12;
/**
 * How many times a picture's edge pixels are repeated into the gap around it. This is half of `GAP` in pages.ts,
 * because each gap lies between two pictures.
 */
const BLEED = 2;
/**
 * Before scaling, pages are padded to a multiple of this size, so that the scaled page has a whole number of pixels.
 */
const STEP = 8;

const jobs = {
  /**
   * Renders an SVG to RGBA with straight (not premultiplied) alpha and trims its transparent margin. Returns the header
   * of the cached file.
   */
  picture({ to, svg, font, keepsEmptyMargin }) {
    const { width, height, pixels } = new Resvg(svg, { font }).render();
    const box = keepsEmptyMargin ? { x: 0, y: 0, w: width, h: height } : usedBox(pixels, width, height);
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
    const header = new Uint8Array(Uint16Array.of(box.x, box.y, box.w, box.h, width, height).buffer);
    writeAtomic(to, Buffer.concat([header, deflateSync(out, { level: 1 })]));
    return header;
  },

  /** Draws cached pictures onto an atlas page. */
  async page({ to, width, height, pictures }) {
    const rgba = Buffer.alloc(width * height * 4);
    for (const picture of pictures)
      draw(rgba, width, picture, inflateSync(readFileSync(picture.from).subarray(HEADER_BYTES)));
    const data = await sharp(rgba, { raw: { width, height, channels: 4 } })
      .webp({ quality: 76, alphaQuality: 78, smartSubsample: true, effort: 6 })
      .toBuffer();
    writeAtomic(to, data);
    return data;
  },

  /** Creates a low-resolution copy of an atlas page. */
  async lowRes({ to, page, scale }) {
    const { width, height } = await sharp(page).metadata();
    const even = await sharp(page)
      .extend({ right: -width & (STEP - 1), bottom: -height & (STEP - 1), background: '#0000' })
      .raw()
      .toBuffer({ resolveWithObject: true });
    const data = await sharp(even.data, { raw: even.info })
      .resize(even.info.width * scale, even.info.height * scale, { kernel: 'mitchell' })
      .webp({ quality: 80, alphaQuality: 78, smartSubsample: true, effort: 6 })
      .toBuffer();
    writeAtomic(to, data);
    return data;
  },
};

/** Returns the smallest rectangle that contains all visible pixels, or a single pixel if there are none. */
function usedBox(rgba, width, height) {
  const px = new Uint32Array(rgba.buffer.slice(rgba.byteOffset, rgba.byteOffset + rgba.length));
  const rowEmpty = (y) => {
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

/**
 * Copies a picture onto the page. Where an edge wasn't trimmed, its pixels are repeated into the gap between pictures.
 */
function draw(page, pageWidth, { x, y, trimmed }, pixels) {
  const left = trimmed.x === 0 ? BLEED : 0;
  const right = trimmed.x + trimmed.w === trimmed.wholeW ? BLEED : 0;
  const top = trimmed.y === 0 ? BLEED : 0;
  const bottom = trimmed.y + trimmed.h === trimmed.wholeH ? BLEED : 0;
  const line = trimmed.w * 4;
  for (let row = -top; row < trimmed.h + bottom; row++) {
    const from = Math.min(Math.max(row, 0), trimmed.h - 1) * line;
    const to = ((y + row) * pageWidth + x) * 4;
    pixels.copy(page, to, from, from + line);
    for (let n = 1; n <= left; n++) pixels.copy(page, to - n * 4, from, from + 4);
    for (let n = 0; n < right; n++) pixels.copy(page, to + line + n * 4, from + line - 4, from + line);
  }
}

/** Jobs run one at a time. Otherwise, the pixels of all waiting pages would be in memory at once. */
let lastJob = Promise.resolve();
parentPort.on('message', ({ id, kind, input }) => {
  lastJob = lastJob
    .then(() => jobs[kind](input))
    .then(
      (data) => parentPort.postMessage({ id, data }),
      (error) => parentPort.postMessage({ id, error: error instanceof Error ? error.message : String(error) }),
    );
});
