/*
 * A worker: fetches files, and decodes pictures, beside the game's own thread. It is asked with a number and an address, and
 * with the number alone to give up. It answers with what has come or what went wrong, and before that now and then with the
 * number alone: something is coming.
 */

export interface Question {
  id: number;
  url?: string;
  /** What is made of the file. Nothing: the browser's store has it then. */
  as?: 'bytes' | 'text' | 'picture' | 'half a picture' | 'nothing';
}
export interface Answer {
  id: number;
  bytes?: ArrayBuffer;
  text?: string;
  pixels?: ImageBitmap;
  error?: string;
}

const PREMULTIPLIED = { premultiplyAlpha: 'premultiply' } as const;

/** Milliseconds between two signs of life. */
const SIGNS = 500;

const page = self as unknown as Worker;
const asked = new Map<number, AbortController>();
let told = 0;

async function get(id: number, url: string, signal: AbortSignal): Promise<Blob> {
  const response = await fetch(url, { signal });
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  const parts: BlobPart[] = [];
  for (const reader = response.body!.getReader(); ;) {
    const { done, value } = await reader.read();
    if (done) return new Blob(parts);
    parts.push(value);
    if (performance.now() - told < SIGNS) continue;
    told = performance.now();
    page.postMessage({ id } satisfies Answer);
  }
}

/** In half its size. */
async function halve(whole: ImageBitmap): Promise<ImageBitmap> {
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

async function make(file: Blob, as: Question['as']): Promise<Omit<Answer, 'id'>> {
  if (as === 'nothing') return { bytes: new ArrayBuffer(0) };
  if (as === 'bytes') return { bytes: await file.arrayBuffer() };
  // To make letters of bytes takes as long as to read the table that they are.
  if (as === 'text') return { text: await file.text() };
  const pixels = await createImageBitmap(file, PREMULTIPLIED);
  return { pixels: as === 'picture' ? pixels : await halve(pixels) };
}

page.onmessage = async ({ data: { id, url, as } }: MessageEvent<Question>) => {
  if (url === undefined) {
    asked.get(id)?.abort();
    return;
  }
  const stop = new AbortController();
  asked.set(id, stop);
  try {
    const made = await make(await get(id, url, stop.signal), as);
    const whole = made.pixels ?? made.bytes;
    page.postMessage({ id, ...made } satisfies Answer, whole ? [whole] : []);
  } catch (error) {
    page.postMessage({ id, error: String(error) } satisfies Answer);
  }
  asked.delete(id);
};
