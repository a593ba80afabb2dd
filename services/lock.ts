import { createHash } from 'node:crypto';
import { mkdir, realpath, rm } from 'node:fs/promises';
import { connect, createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/**
 * Claims a data folder for this process and answers how to give it back; null when another has it. Two servers would
 * write over each other's accounts. However the owner ends, the folder is free then: nobody answers under its name.
 */
export async function claim(folder: string): Promise<(() => void) | null> {
  await mkdir(folder, { recursive: true });
  const name = `night-camp-${createHash('sha256')
    .update(await realpath(folder))
    .digest('hex')
    .slice(0, 16)}`;
  const path = process.platform === 'win32' ? `\\\\.\\pipe\\${name}` : join(tmpdir(), name);
  const own = await listen(path);
  if (own) return own;
  if (await isAnswered(path)) return null;
  await rm(path, { force: true });
  return listen(path);
}

const listen = (path: string): Promise<(() => void) | null> =>
  new Promise((done, fail) => {
    const server = createServer((visitor) => visitor.end());
    server.on('error', (error: NodeJS.ErrnoException) => (error.code === 'EADDRINUSE' ? done(null) : fail(error)));
    server.listen(path, () => done(() => void server.close())).unref();
  });

const isAnswered = (path: string): Promise<boolean> =>
  new Promise((done) => {
    const visitor = connect(path, () => {
      visitor.destroy();
      done(true);
    });
    visitor.on('error', () => done(false));
  });
