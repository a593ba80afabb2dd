import type { AssetSource } from '../assets';
import { env } from '../env';
import { line } from '../line';

/** A whole file. */
async function get(url: string, signal?: AbortSignal, cache: RequestCache = 'default'): Promise<Response> {
  const response = await env.fetch(url, { cache, signal });
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  line.hear();
  const reader = response.body?.getReader();
  if (!reader) return response;
  const parts: BlobPart[] = [];
  for (;;) {
    const { done, value } = await reader.read();
    if (done) return new Response(new Blob(parts, { type: response.headers.get('Content-Type') ?? '' }));
    line.hear();
    parts.push(value);
  }
}

/** Files beside the page. */
export const browserSource = (base: string): AssetSource => ({
  // Only an index keeps its name when its content changes.
  json: async (path, stop) =>
    (await get(base + path, stop, path.endsWith('index.json') ? 'no-cache' : 'default')).json(),
  bytes: async (path, stop) => (await get(base + path, stop)).arrayBuffer(),
  image: async (path, stop) => {
    const pixels = await decode(await (await get(base + path, stop)).blob());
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

const code = new Map<string, Promise<unknown>>();

/** The page has brought it before any of this could run. */
const isOfPage = (url: string): boolean =>
  [...document.querySelectorAll<HTMLScriptElement | HTMLLinkElement>('script, link')].some(
    (tag) => ('src' in tag ? tag.src : tag.href) === url,
  );

async function fetchFile(url: string): Promise<void> {
  if (!isOfPage(url)) await line.ask((stop) => get(url, stop));
}

/**
 * Brings files of code into the browser's store before they are imported: an import that hangs can neither be given up
 * nor asked for again. The build calls it before every import (see vite.config.ts).
 */
export const fetchCode = (urls: string[]): Promise<unknown> =>
  Promise.all(
    urls.map((url) => {
      let coming = code.get(url);
      if (!coming) {
        coming = fetchFile(url);
        coming.catch(() => code.delete(url));
        code.set(url, coming);
      }
      return coming;
    }),
  );
