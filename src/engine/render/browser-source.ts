import type { AssetSource } from '../assets';
import { env } from '../env';
import { line } from '../line';
import type { Answer, Question } from './decoder';
import Decoder from './decoder?worker&inline';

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
  image: async (path, stop, isHalf) => {
    const { pixels, scale } = await picture(base + path, !!isHalf, stop);
    return { pixels, width: pixels.width * scale, height: pixels.height * scale };
  },
});

type Waiting = (answer: Answer) => void;
const waiting = new Map<number, Waiting>();
/** Null where it can't work: some hosts serve no files to workers. */
let decoder: Worker | null | undefined;
let lastQuestion = 0;

function openDecoder(): Worker | null {
  try {
    const worker = new Decoder();
    worker.onmessage = ({ data }: MessageEvent<Answer>) => waiting.get(data.id)?.(data);
    worker.onerror = () => {
      for (const [id, answer] of waiting) answer({ id, error: 'no decoder' });
    };
    return worker;
  } catch {
    return null;
  }
}

/** Fetched and decoded by the worker, or here when it fails. */
async function picture(
  path: string,
  isHalf: boolean,
  stop?: AbortSignal,
): Promise<{ pixels: ImageBitmap | HTMLImageElement; scale: number }> {
  if (decoder === undefined) decoder = openDecoder();
  const worker = decoder;
  if (worker) {
    const id = ++lastQuestion;
    const ask = (question: Question): void => worker.postMessage(question);
    const giveUp = (): void => ask({ id });
    stop?.addEventListener('abort', giveUp);
    const { pixels, error } = await new Promise<Answer>((done) => {
      waiting.set(id, (answer) => {
        line.hear();
        if (answer.pixels || answer.error) done(answer);
      });
      ask({ id, url: new URL(path, document.baseURI).href, isHalf });
    });
    waiting.delete(id);
    stop?.removeEventListener('abort', giveUp);
    if (pixels) return { pixels, scale: isHalf ? 2 : 1 };
    if (stop?.aborted) throw new Error(error);
  }
  return { pixels: await decode(await (await get(path, stop)).blob()), scale: 1 };
}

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
