import { stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join } from 'node:path';
import send from 'send';

/** Texts are packed by the build: beside "index.html" lie "index.html.br" and "index.html.gz". */
const TEXT_TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.svg': 'image/svg+xml',
};
const PACKED_SUFFIX = { br: '.br', gzip: '.gz' };

/** "zombies-0-87c45649.webp", "index-BfK2x9_a.js": another content has another name. */
const HASHED = /-(?=[\w-]*[\dA-Z])[\w-]{8}\.\w+$/;

export type Encoding = keyof typeof PACKED_SUFFIX;

/** Browsers take "br" only from a safe address, so a phone in the same network gets "gzip". */
export function acceptedEncoding({ headers }: IncomingMessage): Encoding | null {
  const accepted = String(headers['accept-encoding'] ?? '');
  return /\bbr\b/.test(accepted) ? 'br' : /\bgzip\b/.test(accepted) ? 'gzip' : null;
}

/** The ending of the packed file; null when there is none, or an older one: a running build may not have written it yet. */
async function packedSuffix(file: string, encoding: Encoding): Promise<string | null> {
  const suffix = PACKED_SUFFIX[encoding];
  try {
    const [plain, packed] = await Promise.all([stat(file), stat(file + suffix)]);
    return packed.mtimeMs < plain.mtimeMs ? null : suffix;
  } catch {
    return null;
  }
}

/** Sends the file that a request means, below the folder, no faster than it is read. */
export async function sendFile(
  request: IncomingMessage,
  response: ServerResponse,
  folder: string,
  path: string,
): Promise<void> {
  if (request.method !== 'GET' && request.method !== 'HEAD') {
    response.writeHead(405, { Allow: 'GET, HEAD' }).end();
    return;
  }
  const name = path.endsWith('/') ? `${path}index.html` : path;
  const type = TEXT_TYPES[extname(name)];
  const encoding = type ? acceptedEncoding(request) : null;
  const suffix = encoding && (await packedSuffix(join(folder, name), encoding));
  const refuse = (status: number): void => {
    // It broke off, after its length was said.
    if (response.hasHeader('Content-Length')) response.destroy();
    else response.writeHead(status).end();
  };
  send(request, name + (suffix ?? ''), { root: folder, cacheControl: false })
    .on('headers', () => {
      response.setHeader('Cache-Control', HASHED.test(name) ? 'public, max-age=31536000, immutable' : 'no-cache');
      response.setHeader('Vary', 'Accept-Encoding');
      if (suffix) response.setHeader('Content-Type', type).setHeader('Content-Encoding', encoding!);
    })
    .on('directory', () => refuse(404))
    // A path that makes no sense or leads outside (400, 403) is none.
    .on('error', ({ status }: { status: number }) => refuse(Math.max(status, 404)))
    .pipe(response);
}
