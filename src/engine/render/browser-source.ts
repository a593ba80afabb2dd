import type { AssetSource, Pixels } from '../assets';
import { env } from '../env';
import { Gone, line } from '../requests';
import type { Answer, Question } from './fetch-worker';
import Carrier from './fetch-worker?worker&inline';
import { rowsOf } from './texture';

const PREMULTIPLIED = { premultiplyAlpha: 'premultiply' } as const;

/** Null: it could not be had. */
type Early = { stop: AbortController; answer: Promise<Response | null> };
/** What the page has asked for before the code was there (see vite.config.ts), by address. */
const early = (globalThis as { early?: Record<string, Early | undefined> }).early ?? {};

/** A whole file. */
async function get(url: string, signal?: AbortSignal, cache: RequestCache = 'default'): Promise<Response> {
  const coming = early[url];
  delete early[url];
  // What hangs has to be given up before the browser asks for the same file again.
  signal?.addEventListener('abort', () => coming?.stop.abort());
  const response = (await coming?.answer) ?? (await env.fetch(url, { cache, signal }));
  if (response.status === 404) {
    line.isOutdated = true;
    throw new Gone(url);
  }
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  line.hear();
  const reader = response.body?.getReader();
  if (!reader) return response;
  const parts: Uint8Array[] = [];
  let length = 0;
  for (;;) {
    const { done, value } = await reader.read();
    if (done) break;
    line.hear();
    parts.push(value);
    length += value.length;
  }
  // Not as a blob: the browser would store it elsewhere and read it back.
  const whole = new Uint8Array(length);
  for (const part of parts.reverse()) whole.set(part, (length -= part.length));
  return new Response(whole, { headers: { 'Content-Type': response.headers.get('Content-Type') ?? '' } });
}

/** Whether the card shows a picture that another thread has handed over. */
let tries = (_: ImageBitmap): boolean => true;

/** Firefox converts a whole picture for each part that is taken of it: there it comes in parts. */
const wantsStrips = 'mozInnerScreenX' in globalThis;

export async function cut(whole: ImageBitmap): Promise<Pixels> {
  const { width, height } = whole;
  const rows = rowsOf(width);
  const pixels = await Promise.all(
    Array.from({ length: Math.ceil(height / rows) }, (_, i) =>
      createImageBitmap(whole, 0, i * rows, width, Math.min(rows, height - i * rows), PREMULTIPLIED),
    ),
  );
  whole.close();
  return { pixels, width, height };
}

let turn: Promise<unknown> = Promise.resolve();
/** Reads long tables that have come together one after the other, so that a picture can be shown in between. */
function read(answer: Response): Promise<unknown> {
  turn = turn.then(() => new Promise((go) => setTimeout(go)));
  return turn.then(() => answer.json());
}

/** Files beside the page. `takes`: whether a picture can be shown that another thread has handed over. */
export function browserSource(base: string, takes = tries): AssetSource {
  tries = takes;
  return {
    json: async (path, stop) => {
      // Only an index keeps its name when its content changes. It is the first to be asked for, and waits for no worker.
      if (path.endsWith('index.json')) return (await get(base + path, stop, 'no-cache')).json();
      if (base + path in early) return read(await get(base + path, stop));
      const { text } = await carry(base + path, 'text', stop);
      return JSON.parse(text ?? (await (await get(base + path, stop)).text()));
    },
    bytes: async (path, stop) =>
      (await carry(base + path, 'bytes', stop)).bytes ?? (await get(base + path, stop)).arrayBuffer(),
    image: async (path, stop) => {
      const isComing = base + path in early;
      const pixels =
        (isComing ? null : (await carry(base + path, 'picture', stop)).pixels) ??
        (await decode(await (await get(base + path, stop)).blob()));
      if (wantsStrips && 'close' in pixels) return cut(pixels);
      return { pixels, width: pixels.width, height: pixels.height };
    },
  };
}

const waiting = new Map<number, (answer: Answer) => void>();
/** Null where it can't work: some hosts serve no files to workers. */
let carrier: Worker | null | undefined;
let lastQuestion = 0;

function openCarrier(): Worker | null {
  try {
    const worker = new Carrier();
    worker.onmessage = ({ data }: MessageEvent<Answer>) => {
      if (data.id) waiting.get(data.id)?.(data);
      else worker.postMessage(tries(data.pixels!));
    };
    worker.onerror = () => {
      carrier = null;
      for (const [id, answer] of waiting) answer({ id, error: 'no worker' });
    };
    return worker;
  } catch {
    return null;
  }
}

/** Asks the worker. When he fails, the answer is empty, and whoever asks helps himself. */
async function carry(path: string, as: Question['as'], stop?: AbortSignal): Promise<Omit<Answer, 'id'>> {
  if (carrier === undefined) carrier = openCarrier();
  const worker = carrier;
  if (!worker) return {};
  const id = ++lastQuestion;
  const ask = (question: Question): void => worker.postMessage(question);
  const giveUp = (): void => ask({ id });
  stop?.addEventListener('abort', giveUp);
  const answer = await new Promise<Answer>((done) => {
    waiting.set(id, (news) => {
      line.hear();
      if (news.pixels || news.bytes || news.text !== undefined || news.error) done(news);
    });
    ask({ id, url: new URL(path, document.baseURI).href, as });
  });
  waiting.delete(id);
  stop?.removeEventListener('abort', giveUp);
  if (stop?.aborted) throw new Error(answer.error ?? 'given up');
  return answer;
}

/** Decodes beside the game's own thread where the browser can. */
async function decode(blob: Blob): Promise<ImageBitmap | HTMLImageElement> {
  try {
    return await createImageBitmap(blob, PREMULTIPLIED);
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
  if (isOfPage(url)) return;
  const name = url.slice(new URL('.', document.baseURI).href.length);
  if (name in early) return void (await line.ask((stop) => get(name, stop)));
  await line.ask(async (stop) => (await carry(url, 'nothing', stop)).bytes ?? get(url, stop));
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
