import { readFile, stat } from 'node:fs/promises';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import { MAX_BODY_LENGTH, type Services } from '.';
import { fileAt, type File } from './files';

type Encoding = 'br' | 'gzip';
/** What the build has compressed lies beside the plain file. */
const COMPRESSED_SUFFIX = { br: '.br', gzip: '.gz' };

const COMPRESSIBLE = /^(text|application\/(json|javascript|wasm)|image\/svg)/;
/** Below that compressing costs more than it saves. */
const MIN_COMPRESSED_LENGTH = 1000;

const compress: Record<Encoding, (body: Buffer) => Promise<Buffer>> = {
  br: (body) => promisify(brotliCompress)(body, { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } }),
  gzip: promisify<Buffer, Buffer>(gzip),
};

/** Fails when there is none, or an older one: a running build may not have written it yet. */
async function precompressed({ path, time }: File, encoding: Encoding): Promise<Buffer> {
  const compressedPath = path + COMPRESSED_SUFFIX[encoding];
  if ((await stat(compressedPath)).mtimeMs < time) throw new Error(`${compressedPath} is old`);
  return readFile(compressedPath);
}

function encodingFor(request: IncomingMessage, type: string, length: number): Encoding | null {
  if (length < MIN_COMPRESSED_LENGTH || !COMPRESSIBLE.test(type)) return null;
  const accepted = String(request.headers['accept-encoding'] ?? '');
  // Browsers take "br" only from a safe address, so a phone in the same network gets "gzip".
  return /\bbr\b/.test(accepted) ? 'br' : /\bgzip\b/.test(accepted) ? 'gzip' : null;
}

/** Request bodies that are being received, the oldest first, with their bytes so far; and the limit for all together. */
const uploads = new Map<IncomingMessage, number>();
const MAX_UPLOAD_BYTES = 20 * MAX_BODY_LENGTH;
let uploadBytes = 0;

function forgetUpload(request: IncomingMessage): void {
  uploadBytes -= uploads.get(request) ?? 0;
  uploads.delete(request);
}

/** The body, or null when it is too long or breaks off. */
async function bodyOf(request: IncomingMessage): Promise<string | null> {
  const parts: Buffer[] = [];
  uploads.set(request, 0);
  try {
    for await (const part of request.iterator({ destroyOnReturn: false })) {
      const before = uploads.get(request);
      // It was dropped to free memory.
      if (before === undefined) return null;
      const { length } = part as Buffer;
      uploads.set(request, before + length);
      uploadBytes += length;
      if (before + length > MAX_BODY_LENGTH) return null;
      parts.push(part as Buffer);
      // Unfinished bodies can't fill the memory: the oldest is dropped.
      for (const oldest of uploads.keys()) {
        if (uploadBytes <= MAX_UPLOAD_BYTES) break;
        forgetUpload(oldest);
        oldest.destroy();
      }
    }
    return Buffer.concat(parts).toString();
  } catch {
    return null;
  } finally {
    forgetUpload(request);
  }
}

/**
 * Answers are written into so many buffers, and requests wait for a free one: otherwise the first minute of a season would
 * fill the memory. Buffers are reused, since a new one costs more than writing into it.
 */
const BUFFER_COUNT = 32;
const BUFFER_SIZE = 1_000_000;
const buffers: (Buffer | null)[] = Array<null>(BUFFER_COUNT).fill(null);
const queue: ((buffer: Buffer | null) => void)[] = [];

async function withBuffer(work: (buffer: Buffer) => Promise<void>): Promise<void> {
  const buffer =
    (buffers.length ? buffers.pop() : await new Promise<Buffer | null>((resolve) => queue.push(resolve))) ??
    newBuffer();
  try {
    await work(buffer);
  } finally {
    const next = queue.shift();
    if (next) next(buffer);
    else buffers.push(buffer);
  }
}
const newBuffer = (): Buffer => Buffer.allocUnsafeSlow(BUFFER_SIZE);

/** The same as `JSON.stringify` in parts, which is several times as fast for the arena's long lists. */
function* stringifyInParts(json: unknown): Generator<string> {
  if (Array.isArray(json)) {
    for (const [i, one] of json.entries()) yield (i ? ',' : '[') + (JSON.stringify(one) ?? 'null');
    yield json.length ? ']' : '[]';
  } else if (json instanceof Object) {
    const members = Object.entries(json).filter(([, value]) => value !== undefined);
    for (const [i, [name, value]] of members.entries()) {
      yield `${i ? ',' : '{'}${JSON.stringify(name)}:`;
      yield* stringifyInParts(value);
    }
    yield members.length ? '}' : '{}';
  } else yield JSON.stringify(json);
}

function writeJson(buffer: Buffer, json: object): Buffer {
  let length = 0;
  for (const part of stringifyInParts(json)) {
    // A save may be longer than a buffer. Three bytes are the most that a letter takes.
    if (length + part.length * 3 > BUFFER_SIZE) return Buffer.from(JSON.stringify(json));
    length += buffer.write(part, length);
  }
  return buffer.subarray(0, length);
}

/** One server for the game's files and for the services that it calls. */
export function createWebServer(services: Services, folder: string): Server {
  /** Compressed files by encoding, path and tag: a table of the game is compressed once, not for every player. */
  const compressed = new Map<string, Promise<Buffer>>();

  async function answerCall(request: IncomingMessage, response: ServerResponse, path: string): Promise<void> {
    const { method = 'GET', headers } = request;
    const body = method === 'POST' ? await bodyOf(request) : undefined;
    if (body === null) {
      response.writeHead(413, { Connection: 'close' }).end();
      return;
    }
    await withBuffer(async (buffer) => {
      const init = { method, headers: headers as Record<string, string>, body };
      const { status, headers: responseHeaders, json } = await services.request(path, init);
      const plain = json ? writeJson(buffer, json) : Buffer.alloc(0);
      const encoding = encodingFor(request, responseHeaders['Content-Type'] ?? '', plain.length);
      const sent = encoding ? await compress[encoding](plain) : Buffer.from(plain);
      response.writeHead(status, { ...responseHeaders, ...(encoding && { 'Content-Encoding': encoding }) });
      response.end(sent);
    });
  }

  async function sendFile(request: IncomingMessage, response: ServerResponse, path: string): Promise<void> {
    const { method, headers } = request;
    if (method !== 'GET' && method !== 'HEAD') {
      response.writeHead(405, { Allow: 'GET, HEAD' }).end();
      return;
    }
    const file = await fileAt(folder, path);
    if (!file) {
      response.writeHead(404).end();
      return;
    }
    response.setHeader('ETag', file.tag).setHeader('Cache-Control', file.cache).setHeader('Vary', 'Accept-Encoding');
    if (headers['if-none-match'] === file.tag) {
      response.writeHead(304).end();
      return;
    }
    let body = await readFile(file.path);
    const encoding = encodingFor(request, file.type, body.length);
    if (encoding) {
      const key = `${encoding} ${file.path} ${file.tag}`;
      if (!compressed.has(key)) {
        const plain = body;
        compressed.set(
          key,
          precompressed(file, encoding).catch(() => compress[encoding](plain)),
        );
      }
      body = (await compressed.get(key)) as typeof body;
      response.setHeader('Content-Encoding', encoding);
    }
    response.writeHead(200, { 'Content-Type': file.type, 'Content-Length': body.length });
    response.end(method === 'HEAD' ? undefined : body);
  }

  const server = createServer((request, response) => {
    const path = (request.url ?? '/').split('?')[0];
    const answer = services.knows(path) ? answerCall(request, response, path) : sendFile(request, response, path);
    answer.catch((error: unknown) => {
      console.error(request.method, path, error);
      if (response.headersSent) response.destroy();
      else response.writeHead(500).end();
    });
  });
  // Far longer than the pause between a player's calls: one that comes as the connection closes would get no answer.
  server.keepAliveTimeout = 75_000;
  return server;
}
