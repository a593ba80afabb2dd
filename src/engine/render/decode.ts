import type { Pixels } from '../assets';

export const PREMULTIPLIED = { premultiplyAlpha: 'premultiply' } as const;

/** Memory in GB, rounded by the browser; some don't say. */
const { deviceMemory = 8 } = (globalThis.navigator ?? {}) as { deviceMemory?: number };
/** A phone with 2 GB or less: it gets smaller pictures, and fewer. */
export const hasLittleMemory = deviceMemory <= 2;

/** Scale at which an atlas page is decoded. The scenery of a winter street has more than twenty million pixels. */
export const decodeScaleOf = (isReducible = false): number => (isReducible && hasLittleMemory ? 3 / 4 : 1);

/** Decodes a picture, scaled down. */
export async function decode(file: Blob, scale = 1): Promise<ImageBitmap> {
  const fullBitmap = await createImageBitmap(file, PREMULTIPLIED);
  if (scale === 1) return fullBitmap;
  const [resizeWidth, resizeHeight] = [fullBitmap.width, fullBitmap.height].map((side) => Math.round(side * scale));
  const size = { resizeWidth, resizeHeight, resizeQuality: 'high' } as const;
  const scaled = await createImageBitmap(fullBitmap, { ...PREMULTIPLIED, ...size });
  fullBitmap.close();
  return scaled;
}

/** Adds the picture's size in its file, before `decode` has scaled it. An <img> element is never scaled. */
export function withOriginalSize(pixels: ImageBitmap | HTMLImageElement, scale = 1): Pixels {
  const actualScale = 'close' in pixels ? scale : 1;
  return { pixels, width: pixels.width / actualScale, height: pixels.height / actualScale };
}

/** Decodes an atlas page as this phone holds it. */
export async function decodeAtlasPage(file: Blob, isReducible?: boolean): Promise<Pixels> {
  const scale = decodeScaleOf(isReducible);
  return withOriginalSize(await decode(file, scale), scale);
}
