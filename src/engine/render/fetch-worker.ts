import { decode, PREMULTIPLIED } from './decode';

/*
 * A worker that fetches files and decodes pictures outside the main thread.
 * A request consists of an id and a URL. A message with only the id cancels the request. The worker replies with the
 * result or an error. During a download it also sends messages with only the id, to report progress.
 */

export interface FetchRequest {
  id: number;
  url?: string;
  /** The format of the result. With 'nothing', the file is only loaded into the browser's HTTP cache. */
  as?: 'bytes' | 'text' | 'picture' | 'nothing';
  /** Scale at which a picture is decoded. */
  scale?: number;
}
/**
 * The reply to a request. Id 0 is used for a test picture, which the worker sends without a request. The page checks
 * whether the picture can be shown, and reports the result to the worker.
 */
export interface FetchResult {
  id: number;
  bytes?: ArrayBuffer;
  text?: string;
  pixels?: ImageBitmap;
  error?: string;
}

/** Minimum time between two progress reports, in milliseconds. */
const PROGRESS_EVERY = 500;

const mainThread = self as unknown as Worker;
const running = new Map<number, AbortController>();
let lastProgress = 0;

async function get({ id, url, as }: FetchRequest, signal: AbortSignal): Promise<Blob> {
  // Sounds have a low priority, because there are many of them and pictures are more urgent.
  const response = await fetch(url!, { signal, priority: as === 'bytes' ? 'low' : 'auto' });
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  const parts: BlobPart[] = [];
  for (const reader = response.body!.getReader(); ;) {
    const { done, value } = await reader.read();
    if (done) return new Blob(parts);
    parts.push(value);
    if (performance.now() - lastProgress < PROGRESS_EVERY) continue;
    lastProgress = performance.now();
    mainThread.postMessage({ id } satisfies FetchResult);
  }
}

async function convert(file: Blob, { as, scale }: FetchRequest): Promise<Omit<FetchResult, 'id'>> {
  if (as === 'nothing') return { bytes: new ArrayBuffer(0) };
  if (as === 'bytes') return { bytes: await file.arrayBuffer() };
  // Decoding text takes as long as parsing its JSON, so the worker does it.
  if (as === 'text') return { text: await file.text() };
  return { pixels: await decode(file, scale) };
}

/**
 * Sets whether decoded pictures can be transferred to the page. If the GPU can't show transferred pictures,
 * the page receives copies instead.
 */
let setCanTransfer: (isTaken: boolean) => void;
const canTransfer = new Promise<boolean>((resolve) => (setCanTransfer = resolve));
createImageBitmap(new ImageData(1, 1), PREMULTIPLIED).then(
  (pixels) => mainThread.postMessage({ id: 0, pixels } satisfies FetchResult, [pixels]),
  () => setCanTransfer(false),
);

mainThread.onmessage = async ({ data }: MessageEvent<FetchRequest | boolean>) => {
  if (typeof data === 'boolean') {
    setCanTransfer(data);
    return;
  }
  const { id } = data;
  if (data.url === undefined) {
    running.get(id)?.abort();
    return;
  }
  const stop = new AbortController();
  running.set(id, stop);
  try {
    const result = await convert(await get(data, stop.signal), data);
    const transferred = result.pixels ? (await canTransfer) && result.pixels : result.bytes;
    mainThread.postMessage({ id, ...result } satisfies FetchResult, transferred ? [transferred] : []);
  } catch (error) {
    mainThread.postMessage({ id, error: String(error) } satisfies FetchResult);
  }
  running.delete(id);
};
