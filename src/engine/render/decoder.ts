/*
 * A worker: fetches pictures and decodes them beside the game's own thread. It is asked with a number and an address, and
 * with the number alone to give up. It answers with the pixels or what went wrong, and before that now and then with the
 * number alone: something has come.
 */

export interface Question {
  id: number;
  url?: string;
  /** In half its size. */
  isHalf?: boolean;
}
export interface Answer {
  id: number;
  pixels?: ImageBitmap;
  error?: string;
}

const PREMULTIPLIED = { premultiplyAlpha: 'premultiply' } as const;

/** Milliseconds between two signs of life. */
const SIGNS = 500;

const page = self as unknown as Worker;
const asked = new Map<number, AbortController>();
let told = 0;

async function get(id: number, url: string, isHalf: boolean, signal: AbortSignal): Promise<ImageBitmap> {
  const response = await fetch(url, { signal });
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  const parts: BlobPart[] = [];
  for (const reader = response.body!.getReader(); ;) {
    const { done, value } = await reader.read();
    if (done) break;
    parts.push(value);
    if (performance.now() - told < SIGNS) continue;
    told = performance.now();
    page.postMessage({ id } satisfies Answer);
  }
  const whole = await createImageBitmap(new Blob(parts), PREMULTIPLIED);
  if (!isHalf) return whole;
  const w = Math.ceil(whole.width / 2);
  const h = Math.ceil(whole.height / 2);
  const half = await createImageBitmap(whole, 0, 0, 2 * w, 2 * h, {
    ...PREMULTIPLIED,
    resizeWidth: w,
    resizeHeight: h,
    resizeQuality: 'high',
  });
  whole.close();
  return half;
}

page.onmessage = async ({ data: { id, url, isHalf = false } }: MessageEvent<Question>) => {
  if (url === undefined) {
    asked.get(id)?.abort();
    return;
  }
  const stop = new AbortController();
  asked.set(id, stop);
  try {
    const pixels = await get(id, url, isHalf, stop.signal);
    page.postMessage({ id, pixels } satisfies Answer, [pixels]);
  } catch (error) {
    page.postMessage({ id, error: String(error) } satisfies Answer);
  }
  asked.delete(id);
};
