import { stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join } from 'node:path';
import send from 'send';

/**
 * Types of text files, which the build compresses. For example, "index.html" has the copies "index.html.br" and
 * "index.html.gz".
 */
const TEXT_TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.svg': 'image/svg+xml',
};
const PACKED_SUFFIX = { br: '.br', gzip: '.gz' };

/**
 * Matches file names with a hash, such as "zombies-0-87c45649.webp" and "index-BfK2x9_a.js". The content of these files
 * never changes.
 */
const HASHED = /-(?=[\w-]*[\dA-Z])[\w-]{8}\.\w+$/;

export type Encoding = keyof typeof PACKED_SUFFIX;

/**
 * Returns the best encoding that the browser accepts. Browsers only accept "br" over HTTPS, so a phone on the local
 * network gets "gzip".
 */
export function acceptedEncoding({ headers }: IncomingMessage): Encoding | null {
  const accepted = String(headers['accept-encoding'] ?? '');
  return /\bbr\b/.test(accepted) ? 'br' : /\bgzip\b/.test(accepted) ? 'gzip' : null;
}

/**
 * Returns the suffix of the compressed file. Returns null if that file is missing or outdated, because a build may
 * still be running.
 */
async function packedSuffix(file: string, encoding: Encoding): Promise<string | null> {
  const suffix = PACKED_SUFFIX[encoding];
  try {
    const [plain, packed] = await Promise.all([stat(file), stat(file + suffix)]);
    return packed.mtimeMs < plain.mtimeMs ? null : suffix;
  } catch {
    return null;
  }
}

/** Sends a file from the folder. Reads it only as fast as the client receives it. */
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
    // If the response has already started, it is too late for a status code.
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
    // Invalid paths (400) and paths outside the folder (403) are also reported as not found.
    .on('error', ({ status }: { status: number }) => refuse(Math.max(status, 404)))
    .pipe(response);
}
