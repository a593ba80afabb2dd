/** What `npm start` ends in: the built game and its services on one port, for this machine and its network. */
import { existsSync, mkdirSync } from 'node:fs';
import { networkInterfaces } from 'node:os';
import { fileURLToPath } from 'node:url';
import { createServices } from '.';
import { Db } from './database';
import { createWebServer } from './web';

const root = fileURLToPath(new URL('..', import.meta.url));
const { PORT = '7280', HOST, DATABASE, ORIGINS = '' } = process.env;
const dist = `${root}dist`;

if (!existsSync(`${dist}/index.html`)) {
  console.error('The game is not built yet: run "npm start".');
  process.exit(1);
}

let database: Db;
try {
  if (!DATABASE) mkdirSync(`${root}data`, { recursive: true });
  database = new Db(DATABASE ?? `${root}data/camp.db`);
  await database.change(() => {});
} catch (error) {
  console.error(`Players can't be kept in ${DATABASE}: ${String(error)}\nGive the server another place: DATABASE=…`);
  process.exit(1);
}

const server = createWebServer(createServices({ database, origins: ORIGINS.split(/[\s,]+/).filter(Boolean) }), dist);
server.on('error', (error: NodeJS.ErrnoException) => {
  console.error(
    error.code === 'EADDRINUSE'
      ? `Port ${PORT} is taken. Is the game running already? Else choose another: PORT=${Number(PORT) + 1} npm start`
      : error,
  );
  process.exit(1);
});
server.listen(Number(PORT), HOST, () => {
  const phones = Object.values(networkInterfaces())
    .flatMap((addresses) => addresses ?? [])
    .filter(({ family, internal }) => family === 'IPv4' && !internal);
  console.log(`\nNight Camp is open:\n  here                       http://localhost:${PORT}/`);
  if (!HOST) for (const { address } of phones) console.log(`  a phone in the same Wi-Fi  http://${address}:${PORT}/`);
});
