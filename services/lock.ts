import { createHash, randomBytes } from 'node:crypto';
import { existsSync } from 'node:fs';
import { mkdir, readdir, realpath, rm } from 'node:fs/promises';
import { connect, createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';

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
  // Windows gives such a name to one process only.
  if (process.platform === 'win32') return (await listen(`\\\\.\\pipe\\${name}`))?.leave ?? null;

  // Elsewhere a name outlives its process, and two who both clear it away would both have it. So everybody first answers
  // under a name of his own and then looks for the others: the later one surely sees the earlier.
  for (;;) {
    const own = `${name}-${randomBytes(4).toString('hex')}`;
    const door = await listen(join(tmpdir(), own));
    const others = (await readdir(tmpdir())).filter((one) => one.startsWith(`${name}-`) && one !== own);
    const found = await Promise.all(others.map((one) => ask(join(tmpdir(), one))));
    // Who looked in the moment before this one answered took it for a leftover.
    if (door && found.every((one) => one === 'nobody') && existsSync(join(tmpdir(), own))) {
      door.isOwner = true;
      return door.leave;
    }
    door?.leave();
    if (found.includes('owner')) return null;
    await pause(Math.random() * 100);
  }
}

interface Door {
  isOwner: boolean;
  leave(): void;
}

/** Answers under that name; null when somebody else does. */
const listen = (path: string): Promise<Door | null> =>
  new Promise((done, fail) => {
    const door = { isOwner: false, leave: () => void server.close() };
    const server = createServer((visitor) => visitor.on('error', () => {}).end(door.isOwner ? 'owner' : 'looking'));
    server.on('error', (error: NodeJS.ErrnoException) => (error.code === 'EADDRINUSE' ? done(null) : fail(error)));
    server.listen({ path, writableAll: true }, () => done(door)).unref();
  });

/** Who answers there. Whoever only keeps silent may be busy: he counts as the owner. */
const ask = (path: string): Promise<string> =>
  new Promise((done) => {
    let word = '';
    const visitor = connect(path).setEncoding('utf8');
    visitor.on('data', (part) => (word += part));
    visitor.on('end', () => done(word));
    visitor.setTimeout(5000, () => visitor.destroy(new Error('silent')));
    visitor.on('error', async ({ message }) => {
      if (message === 'silent') return done('owner');
      await rm(path, { force: true }).catch(() => {});
      done('nobody');
    });
  });
