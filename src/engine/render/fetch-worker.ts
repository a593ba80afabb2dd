import { decode, PREMULTIPLIED } from './decode';

/*
 * A worker: fetches files, and decodes pictures, beside the game's own thread. It is asked with a number and an
 * address, and with the number alone to give up. It answers with what has come or what went wrong, and before that now
 * and then with the number alone: something is coming.
 */

export interface FetchRequest {
  id: number;
  url?: string;
  /** What is made of the file. With 'nothing' it only goes into the browser's HTTP cache. */
  as?: 'bytes' | 'text' | 'picture' | 'nothing';
  /** Of a picture, in so much of its size. */
  scale?: number;
}
/** Number 0 is a picture that nobody has asked for: the page tries whether it can be shown, and says so. */
export interface FetchResult {
  id: number;
  bytes?: ArrayBuffer;
  text?: string;
  pixels?: ImageBitmap;
  error?: string;
}

/** Milliseconds between two reports of progress. */
const PROGRESS_EVERY = 500;

const mainThread = self as unknown as Worker;
const running = new Map<number, AbortController>();
let lastProgress = 0;

async function get({ id, url, as }: FetchRequest, signal: AbortSignal): Promise<Blob> {
  // Sounds are many, and what the player wants to see has its turn before them.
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
  // Decoding the text takes as long as parsing its JSON, so it is done here.
  if (as === 'text') return { text: await file.text() };
  return { pixels: await decode(file, scale) };
}

/** Some graphics cards can't show a picture that another thread has handed over: then the page gets copies. */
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
