// Copies a database, as it is at this moment, while a server goes on writing: `copy-database.mjs FROM TO`.
import { closeSync, fsyncSync, openSync } from 'node:fs';
import Sqlite from 'libsql';

const [from, to] = process.argv.slice(2);
// Other users of this machine can't read it.
const copy = openSync(to, 'a', 0o600);
new Sqlite(from, { timeout: 10_000 }).prepare('VACUUM INTO ?').run(to);
fsyncSync(copy);
closeSync(copy);
