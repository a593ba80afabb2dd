import type { AssetSource } from '../assets';

async function get(url: string, cache: RequestCache = 'default'): Promise<Response> {
  const response = await fetch(url, { cache });
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  return response;
}

/** Files beside the page. */
export const browserSource = (base: string): AssetSource => ({
  // Only an index keeps its name when its content changes.
  json: async (path) => (await get(base + path, path.endsWith('index.json') ? 'no-cache' : 'default')).json(),
  bytes: async (path) => (await get(base + path)).arrayBuffer(),
  image: async (path) => {
    const pixels = await decode(await (await get(base + path)).blob());
    return { pixels, width: pixels.width, height: pixels.height };
  },
});

/** Decodes beside the game's own thread where the browser can. */
async function decode(blob: Blob): Promise<ImageBitmap | HTMLImageElement> {
  try {
    return await createImageBitmap(blob, { premultiplyAlpha: 'premultiply' });
  } catch {
    const image = new Image();
    image.src = URL.createObjectURL(blob);
    try {
      await image.decode();
    } finally {
      URL.revokeObjectURL(image.src);
    }
    return image;
  }
}
