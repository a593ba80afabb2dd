/** What `npm start` ends in: the built game and its services on one port, for this machine and its network. */
import { existsSync } from 'node:fs';
import { networkInterfaces } from 'node:os';
import { fileURLToPath } from 'node:url';
import { createServices } from '.';
import { claim } from './lock';
import { fileStore } from './store';
import { createWebServer } from './web';

const root = fileURLToPath(new URL('..', import.meta.url));
const { PORT = '7280', HOST, DATA = `${root}data`, ORIGINS = '' } = process.env;
const dist = `${root}dist`;

if (!existsSync(`${dist}/index.html`)) {
  console.error('The game is not built yet: run "npm start".');
  process.exit(1);
}

const store = fileStore(DATA);
let isOurs: unknown;
try {
  isOurs = await claim(DATA);
  await store.write('opened', JSON.stringify({ at: new Date() }));
} catch (error) {
  console.error(`Players can't be kept in ${DATA}: ${String(error)}\nGive the server a folder of its own: DATA=…`);
  process.exit(1);
}
if (!isOurs) {
  console.error(
    `Another server works with the players of ${DATA}. End it, or give this one a folder of its own: DATA=…`,
  );
  process.exit(1);
}

const server = createWebServer(createServices({ store, origins: ORIGINS.split(/[\s,]+/).filter(Boolean) }), dist);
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
