import type { Pixels } from '../assets';

export const PREMULTIPLIED = { premultiplyAlpha: 'premultiply' } as const;

/** Browsers tell of memory in steps; some don't. */
const { deviceMemory = 8 } = (globalThis.navigator ?? {}) as { deviceMemory?: number };
/** A phone with 2 GB or less: it gets smaller pictures, and fewer. */
export const isSmallPhone = deviceMemory <= 2;

/** In which size a page goes to the graphics card. A late street takes thirty million pixels. */
export const scaleOf = (isScenery = false): number => (isScenery && isSmallPhone ? 3 / 4 : 1);

/** The picture of a file, in so much of its size. */
export async function decode(file: Blob, scale = 1): Promise<ImageBitmap> {
  const whole = await createImageBitmap(file, PREMULTIPLIED);
  if (scale === 1) return whole;
  const [resizeWidth, resizeHeight] = [whole.width, whole.height].map((side) => Math.round(side * scale));
  const size = { resizeWidth, resizeHeight, resizeQuality: 'high' } as const;
  const scaled = await createImageBitmap(whole, { ...PREMULTIPLIED, ...size });
  whole.close();
  return scaled;
}

/** With the size that it has in its file. An element is always whole. */
export function withSize(pixels: ImageBitmap | HTMLImageElement, scale = 1): Pixels {
  const by = 'close' in pixels ? scale : 1;
  return { pixels, width: pixels.width / by, height: pixels.height / by };
}
