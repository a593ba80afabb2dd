import { stat } from 'node:fs/promises';
import { extname, join, normalize } from 'node:path';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.webp': 'image/webp',
  '.png': 'image/png',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.mp3': 'audio/mpeg',
  '.ogg': 'audio/ogg',
  '.wav': 'audio/wav',
  '.wasm': 'application/wasm',
};

/** "zombies-0-87c45649.webp", "index-BfK2x9_a.js": another content has another name. */
const HASHED = /-(?=[\w-]*[\dA-Z])[\w-]{8}\.\w+$/;

export interface File {
  path: string;
  type: string;
  tag: string;
  /** When it was written. */
  time: number;
  cache: string;
}

/** The file that a request means, below the folder; null when there is none. */
export async function fileAt(folder: string, request: string): Promise<File | null> {
  try {
    // A path that begins at the root can't climb above it.
    const name = normalize(`/${decodeURIComponent(request)}`);
    const path = join(folder, name.endsWith('/') ? `${name}index.html` : name);
    const found = await stat(path);
    if (!found.isFile()) return null;
    return {
      path,
      type: TYPES[extname(path)] ?? 'application/octet-stream',
      tag: `"${found.size.toString(36)}-${Math.round(found.mtimeMs).toString(36)}"`,
      time: found.mtimeMs,
      cache: HASHED.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache',
    };
  } catch {
    return null;
  }
}
