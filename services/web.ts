import { once } from 'node:events';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import { MAX_BODY_LENGTH, type Services } from '.';
import { acceptedEncoding, sendFile, type Encoding } from './files';

/** In bytes. Compressing shorter responses costs more than it saves. */
const MIN_COMPRESSED_LENGTH = 1000;

const compress: Record<Encoding, (body: Buffer) => Promise<Buffer>> = {
  br: (body) => promisify(brotliCompress)(body, { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } }),
  gzip: promisify<Buffer, Buffer>(gzip),
};

/**
 * Requests whose bodies are being received, the oldest first, with the number of bytes so far. `MAX_UPLOAD_BYTES`
 * limits the total.
 */
const uploads = new Map<IncomingMessage, number>();
const MAX_UPLOAD_BYTES = 20 * MAX_BODY_LENGTH;
let uploadBytes = 0;

function forgetUpload(request: IncomingMessage): void {
  uploadBytes -= uploads.get(request) ?? 0;
  uploads.delete(request);
}

/** Returns the body of a request, or null if it is too long or incomplete. */
async function bodyOf(request: IncomingMessage): Promise<string | null> {
  const parts: Buffer[] = [];
  uploads.set(request, 0);
  try {
    for await (const part of request.iterator({ destroyOnReturn: false })) {
      const before = uploads.get(request);
      // This body was dropped to free memory.
      if (before === undefined) return null;
      const { length } = part as Buffer;
      uploads.set(request, before + length);
      uploadBytes += length;
      if (before + length > MAX_BODY_LENGTH) return null;
      parts.push(part as Buffer);
      // Drop the oldest unfinished bodies before they fill the memory.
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
 * Number of buffers for responses. If all are in use, requests wait for a free one. Without this limit, the first
 * minute of a season would fill the memory. Buffers are reused, because allocating one takes longer than filling it.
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

/**
 * Returns the same text as `JSON.stringify`, but in parts. This is several times as fast for the long lists of the
 * ladders.
 */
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
    // A character takes at most three bytes. If the text might not fit, it gets a buffer of its own.
    if (length + part.length * 3 > BUFFER_SIZE) return Buffer.from(JSON.stringify(json));
    length += buffer.write(part, length);
  }
  return buffer.subarray(0, length);
}

/**
 * Matches the addresses of this machine and its network. Requests from there may have come through a proxy, which adds
 * the sender's address to a header.
 */
const PRIVATE_ADDRESS = /^(::ffff:)?(127|10|192\.168|172\.(1[6-9]|2\d|3[01]))\.|^(::1$|f[cd])/;

function clientOf({ socket, headers }: IncomingMessage): string | undefined {
  const { remoteAddress = '' } = socket;
  if (!PRIVATE_ADDRESS.test(remoteAddress)) return remoteAddress;
  // Each proxy appends the address of its own client, so the last one comes from the proxy that is connected to this
  // server.
  return String(headers['x-forwarded-for'] ?? '')
    .split(/[\s,]+/)
    .at(-1);
}

/** A connection closes after this many requests. This also limits the number of pending responses. */
const MAX_REQUESTS_PER_CONNECTION = 100;
/**
 * A connection closes after this many milliseconds without traffic, even if the client hasn't read a complete response.
 */
const IDLE_TIMEOUT = 60_000;

/** Creates a server for both the game's files and its services. */
export function createWebServer(services: Services, folder: string): Server {
  async function answerCall(request: IncomingMessage, response: ServerResponse, path: string): Promise<void> {
    const { method = 'GET', headers } = request;
    const body = method === 'POST' ? await bodyOf(request) : undefined;
    if (body === null) {
      response.writeHead(413, { Connection: 'close' }).end();
      return;
    }
    await withBuffer(async (buffer) => {
      const init = { method, headers: headers as Record<string, string>, body };
      const { status, headers: responseHeaders, json } = await services.request(path, init, clientOf(request));
      const plain = json ? writeJson(buffer, json) : Buffer.alloc(0);
      const encoding = plain.length < MIN_COMPRESSED_LENGTH ? null : acceptedEncoding(request);
      const sent = encoding ? await compress[encoding](plain) : Buffer.from(plain);
      response.writeHead(status, { ...responseHeaders, ...(encoding && { 'Content-Encoding': encoding }) });
      response.end(sent);
    });
  }

  async function answer(request: IncomingMessage, response: ServerResponse, path: string): Promise<void> {
    // A response only gets the connection after all previous responses have been sent. Waiting for this stops clients
    // that don't read their responses from filling the memory.
    if (!response.socket) await once(response, 'socket');
    await (services.knows(path) ? answerCall(request, response, path) : sendFile(request, response, folder, path));
  }

  const server = createServer((request, response) => {
    const path = (request.url ?? '/').split('?')[0];
    answer(request, response, path).catch((error: unknown) => {
      console.error(request.method, path, error);
      if (response.headersSent) response.destroy();
      else response.writeHead(500).end();
    });
  });
  server.maxRequestsPerSocket = MAX_REQUESTS_PER_CONNECTION;
  server.timeout = IDLE_TIMEOUT;
  // This is far longer than the pause between a player's calls. If a call arrived while the connection was closing, it
  // would get no response.
  server.keepAliveTimeout = 75_000;
  return server;
}
