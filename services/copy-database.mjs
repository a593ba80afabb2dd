// Copies the current state of a database: `copy-database.mjs FROM TO`. The server can write to the database in the
// meantime.
import { closeSync, fdatasync, fsyncSync, openSync } from 'node:fs';
import { setTimeout as pause } from 'node:timers/promises';
import { promisify } from 'node:util';
import Sqlite from 'libsql/promise';

// Only print the error message, because the server logs it as one line.
process.on('uncaughtException', ({ message }) => {
  console.error(message);
  process.exit(1);
});
const [from, to] = process.argv.slice(2);
// Only the current user can read the copy.
const copy = openSync(to, 'a', 0o600);
let isCopying = true;
// Flush the copy to the disk in small portions, because the server's own writes would have to wait for a large one.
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
