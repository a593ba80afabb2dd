import type { AssetSource } from '../assets';
import { env } from '../env';
import { NotFound, requests } from '../requests';
import type { FetchResult, FetchRequest } from './fetch-worker';
import FetchWorker from './fetch-worker?worker&inline';
import { decode, PREMULTIPLIED, decodeScaleOf, withOriginalSize } from './decode';
import { rowsPerStrip } from './texture';

/** A request that the page has already made. The response is null if it failed. */
export type Prefetched = { controller: AbortController; response: Promise<Response | null> };
/** Requests that the page made before this code was loaded, by URL. See src/page/prefetch.ts. */
const prefetched = (globalThis as { prefetched?: Record<string, Prefetched | undefined> }).prefetched ?? {};

/** Downloads a whole file. */
async function get(url: string, signal?: AbortSignal, cache: RequestCache = 'default'): Promise<Response> {
  const early = prefetched[url];
  delete prefetched[url];
  // Without this, a retry would wait for the stalled request that the page made for the same file.
  signal?.addEventListener('abort', () => early?.controller.abort());
  const response = (await early?.response) ?? (await env.fetch(url, { cache, signal }));
  if (response.status === 404) {
    requests.isPageOutdated = true;
    throw new NotFound(url);
  }
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  requests.noteProgress();
  const reader = response.body?.getReader();
  if (!reader) return response;
  const parts: Uint8Array[] = [];
  let length = 0;
  for (;;) {
    const { done, value } = await reader.read();
    if (done) break;
    requests.noteProgress();
    parts.push(value);
    length += value.length;
  }
  // A blob would be slower, because the browser writes it to storage and reads it back.
  const bytes = new Uint8Array(length);
  for (const part of parts.reverse()) bytes.set(part, (length -= part.length));
  return new Response(bytes, { headers: { 'Content-Type': response.headers.get('Content-Type') ?? '' } });
}

/** Whether the GPU can show pictures that were decoded in a worker. */
let canUpload = (_: ImageBitmap): boolean => true;

/** Firefox converts the whole picture whenever it uploads a part of it, so pictures are split into strips first. */
const wantsStrips = 'mozInnerScreenX' in globalThis;

export async function splitIntoStrips(bitmap: ImageBitmap): Promise<ImageBitmap[]> {
  const { width, height } = bitmap;
  const rows = rowsPerStrip(width);
  const strips = await Promise.all(
    Array.from({ length: Math.ceil(height / rows) }, (_, i) =>
      createImageBitmap(bitmap, 0, i * rows, width, Math.min(rows, height - i * rows), PREMULTIPLIED),
    ),
  );
  bitmap.close();
  return strips;
}

let readQueue: Promise<unknown> = Promise.resolve();
/** Parses JSON files one at a time, so that frames can be drawn in between when several long tables arrive together. */
function readJson(response: Response): Promise<unknown> {
  readQueue = readQueue.then(() => new Promise((resolve) => setTimeout(resolve)));
  return readQueue.then(() => response.json());
}

/**
 * Loads files from the page's server. `accepts` returns whether the GPU can show a picture that was decoded
 * in a worker.
 */
export function browserSource(base: string, accepts = canUpload): AssetSource {
  canUpload = accepts;
  return {
    json: async (path, signal) => {
      // An index is the only file whose content can change under the same name, so the cached version must be
      // revalidated. It isn't requested by the worker, because it is the first file that the game needs, and the worker
      // takes time to start.
      if (path.endsWith('index.json')) return (await get(base + path, signal, 'no-cache')).json();
      if (base + path in prefetched) return readJson(await get(base + path, signal));
      const { text } = await askWorker(base + path, 'text', signal);
      return JSON.parse(text ?? (await (await get(base + path, signal)).text()));
    },
    bytes: async (path, signal) =>
      (await askWorker(base + path, 'bytes', signal)).bytes ?? (await get(base + path, signal)).arrayBuffer(),
    image: async (path, signal, isReducible) => {
      const isPrefetched = base + path in prefetched;
      const scale = decodeScaleOf(isReducible);
      const pixels =
        (isPrefetched ? null : (await askWorker(base + path, 'picture', signal, scale)).pixels) ??
        (await decodeHere(await (await get(base + path, signal)).blob(), scale));
      const decoded = withOriginalSize(pixels, scale);
      return wantsStrips && 'close' in pixels ? { ...decoded, pixels: await splitIntoStrips(pixels) } : decoded;
    },
  };
}

const waiting = new Map<number, (result: FetchResult) => void>();
/** Null if workers aren't available, as in some host applications. */
let fetchWorker: Worker | null | undefined;
let lastId = 0;

function openWorker(): Worker | null {
  try {
    const worker = new FetchWorker();
    worker.onmessage = ({ data }: MessageEvent<FetchResult>) => {
      if (data.id) waiting.get(data.id)?.(data);
      else worker.postMessage(canUpload(data.pixels!));
    };
    worker.onerror = () => {
      fetchWorker = null;
      for (const [id, resolve] of waiting) resolve({ id, error: 'no worker' });
    };
    return worker;
  } catch {
    return null;
  }
}

/**
 * Requests a file from the worker. If there is no worker or the request fails, the result contains no data, and the
 * caller has to fetch the file itself.
 */
async function askWorker(
  path: string,
  as: FetchRequest['as'],
  signal?: AbortSignal,
  scale?: number,
): Promise<Omit<FetchResult, 'id'>> {
  if (fetchWorker === undefined) fetchWorker = openWorker();
  const fetcher = fetchWorker;
  if (!fetcher) return {};
  const id = ++lastId;
  const post = (request: FetchRequest): void => fetcher.postMessage(request);
  const giveUp = (): void => post({ id });
  signal?.addEventListener('abort', giveUp);
  const result = await new Promise<FetchResult>((done) => {
    waiting.set(id, (message) => {
      requests.noteProgress();
      if (message.pixels || message.bytes || message.text !== undefined || message.error) done(message);
    });
    post({ id, url: new URL(path, document.baseURI).href, as, scale });
  });
  waiting.delete(id);
  signal?.removeEventListener('abort', giveUp);
  if (signal?.aborted) throw new Error(result.error ?? 'aborted');
  return result;
}

/** Decodes a picture, outside the main thread if the browser supports it. */
async function decodeHere(file: Blob, scale: number): Promise<ImageBitmap | HTMLImageElement> {
  try {
    return await decode(file, scale);
  } catch {
    const image = new Image();
    image.src = URL.createObjectURL(file);
    try {
      await image.decode();
    } finally {
      URL.revokeObjectURL(image.src);
    }
    return image;
  }
}

const fetchedCode = new Map<string, Promise<unknown>>();

/** Whether the page itself has already loaded this file. */
const isLoadedByPage = (url: string): boolean =>
  [...document.querySelectorAll<HTMLScriptElement | HTMLLinkElement>('script, link')].some(
    (tag) => ('src' in tag ? tag.src : tag.href) === url,
  );

async function fetchFile(url: string): Promise<void> {
  if (isLoadedByPage(url)) return;
  const name = url.slice(new URL('.', document.baseURI).href.length);
  if (name in prefetched) return void (await requests.withTimeout((signal) => get(name, signal)));
  await requests.withTimeout(async (signal) => (await askWorker(url, 'nothing', signal)).bytes ?? get(url, signal));
}

/**
 * Loads code files into the browser's HTTP cache before they are imported. Unlike an import, a download can be aborted
 * and retried if it stalls. The build adds a call before every `import()` (see scripts/build/retriedImports.ts).
 */
export const fetchCode = (urls: string[]): Promise<unknown> =>
  Promise.all(
    urls.map((url) => {
      let pending = fetchedCode.get(url);
      if (!pending) {
        pending = fetchFile(url);
        pending.catch(() => fetchedCode.delete(url));
        fetchedCode.set(url, pending);
      }
      return pending;
    }),
  );
