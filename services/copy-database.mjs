// Copies a database, as it is at this moment, while a server goes on writing: `copy-database.mjs FROM TO`.
import { closeSync, fdatasync, fsyncSync, openSync } from 'node:fs';
import { setTimeout as pause } from 'node:timers/promises';
import { promisify } from 'node:util';
import Sqlite from 'libsql/promise';

// The server's log has room for a line.
process.on('uncaughtException', ({ message }) => {
  console.error(message);
  process.exit(1);
});
const [from, to] = process.argv.slice(2);
// Other users of this machine can't read it.
const copy = openSync(to, 'a', 0o600);
let isCopying = true;
// In small portions: the server's own writes would wait until a large one is on the disk.
const writing = (async () => {
  while (isCopying) {
    await promisify(fdatasync)(copy);
    await pause(10);
  }
})();
const database = new Sqlite(from, { timeout: 10_000 });
await (await database.prepare('VACUUM INTO ?')).all(to);
isCopying = false;
await writing;
fsyncSync(copy);
closeSync(copy);
process.exit(0);
