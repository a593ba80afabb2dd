/**
 * Runs a server in a process that tests can kill, and prints its port. Usage: `server-process.ts FOLDER AHEAD`. AHEAD
 * is how far the server's clock is ahead, in milliseconds.
 */
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { createServices } from '../../services';
import { Db } from '../../services/database';
import { createWebServer } from '../../services/web';

const [folder, ahead] = process.argv.slice(2);
const database = new Db(join(folder, 'camp.db'));
const services = createServices({ database, now: () => Date.now() + Number(ahead), newAccountsPerMinute: 1e6 });
const server = createWebServer(services, folder);
server.listen({ port: 0, host: '127.0.0.1', backlog: 4096 }, () => console.log((server.address() as AddressInfo).port));
