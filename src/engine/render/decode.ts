import type { Pixels } from '../assets';

export const PREMULTIPLIED = { premultiplyAlpha: 'premultiply' } as const;

/** Memory of the device in GB, rounded by the browser. Some browsers don't report it. */
const { deviceMemory = 8 } = (globalThis.navigator ?? {}) as { deviceMemory?: number };
/** Whether the device has 2 GB of memory or less. Such phones keep fewer and smaller pictures in memory. */
export const hasLittleMemory = deviceMemory <= 2;

/**
 * Scale at which an atlas page is decoded. Reducing it saves memory: the scenery of a winter street has more than 20
 * million pixels.
 */
export const decodeScaleOf = (isReducible = false): number => (isReducible && hasLittleMemory ? 3 / 4 : 1);

/** Decodes a picture and scales it down. */
export async function decode(file: Blob, scale = 1): Promise<ImageBitmap> {
  const fullBitmap = await createImageBitmap(file, PREMULTIPLIED);
  if (scale === 1) return fullBitmap;
  const [resizeWidth, resizeHeight] = [fullBitmap.width, fullBitmap.height].map((side) => Math.round(side * scale));
  const size = { resizeWidth, resizeHeight, resizeQuality: 'high' } as const;
  const scaled = await createImageBitmap(fullBitmap, { ...PREMULTIPLIED, ...size });
  fullBitmap.close();
  return scaled;
}

/** Adds the size that the picture had before `decode` scaled it. An <img> element is never scaled. */
export function withOriginalSize(pixels: ImageBitmap | HTMLImageElement, scale = 1): Pixels {
  const actualScale = 'close' in pixels ? scale : 1;
  return { pixels, width: pixels.width / actualScale, height: pixels.height / actualScale };
}

/** Decodes an atlas page at the right scale for this device. */
export async function decodeAtlasPage(file: Blob, isReducible?: boolean): Promise<Pixels> {
  const scale = decodeScaleOf(isReducible);
  return withOriginalSize(await decode(file, scale), scale);
}
