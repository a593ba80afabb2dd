import { mkdirSync, statfsSync } from 'node:fs';
import { networkInterfaces } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { createServices } from '.';
import { backUp } from './backup';
import { operatorContent } from './content';
import { claimFolder, DATABASE, Db } from './database';
import { log } from './log';
import { importOldSaves } from './importOldSaves';
import { prepareStrengths } from './ladder/bots';
import { createWebServer } from './web';

const root = fileURLToPath(new URL('..', import.meta.url));
/**
 * Settings from environment variables. HOST is the address to listen on. HOST_KEY is the secret that authenticates the
 * host application's server.
 */
const { PORT = '7280', HOST, DATA = `${root}data`, ORIGINS = '', HOST_KEY } = process.env;
const NEWCOMERS = process.env.NEWCOMERS || '60';
const HOUR = 3_600_000;
/** Maximum number of connections that wait for the server to accept them. */
const MAX_PENDING_CONNECTIONS = 4096;
/** Minimum free disk space in bytes. Below this, the server rejects saves. */
const MIN_FREE_BYTES = 50_000_000;

function exitWith(...why: unknown[]): never {
  console.error(...why);
  process.exit(1);
}

/** Returns an error message if the settings are invalid. */
function findFault(): string | undefined {
  if (!/^\d+$/.test(PORT) || Number(PORT) > 65_535) return `PORT must be a number up to 65535, not "${PORT}"`;
  if (!/^\d+$/.test(NEWCOMERS)) return `NEWCOMERS must be a number of players per minute, not "${NEWCOMERS}"`;
  // This happens, for example, if the key is read from a file that is missing.
  if (HOST_KEY?.trim() === '')
    return 'HOST_KEY is empty, so everything in the shop would be free. Set it to your secret key, or remove it.';
}

async function keepBackup(again = false): Promise<void> {
  try {
    const file = await backUp(DATA, Date.now(), again);
    if (file) log(`backup: ${file}`);
  } catch (error) {
    log(`backup failed: ${error}`);
  }
}

/** Locks the data folder and opens its database. Exits if another server is using the folder. */
async function openDatabase(): Promise<Db> {
  try {
    mkdirSync(DATA, { recursive: true });
    claimFolder(DATA);
    const database = new Db(join(DATA, DATABASE), { upgrades: false });
    // Keep a backup in case the upgrade fails.
    if (database.isOutdated()) await keepBackup(true);
    database.upgrade();
    return database;
  } catch (error) {
    return exitWith(
      String(error).includes('locked')
        ? `Another server is using the data folder ${DATA}.\nStop it, or set DATA to a different folder.`
        : `The database in ${DATA} can't be opened: ${error}\nSet DATA to a folder that the server can write to.`,
    );
  }
}

/**
 * The last step of `npm start`. Serves the game and its services on one port, for this machine and its network. Another
 * server may be using the port or the data folder, so this claims both before `build` changes any files. Open pages
 * keep working during the build.
 */
export async function startServer(build: () => Promise<void>): Promise<void> {
  const fault = findFault();
  if (fault) exitWith(fault);
  const database = await openDatabase();
  // Browsers send origins without a trailing slash, so trailing slashes are removed from the setting.
  const origins = ORIGINS.split(/\/*(?:[\s,]+|$)/).filter(Boolean);
  const hasDiskSpace = (): boolean => {
    const { bavail, bsize } = statfsSync(DATA);
    return bavail * bsize > MIN_FREE_BYTES;
  };
  const newAccountsPerMinute = Number(NEWCOMERS);
  const services = createServices({
    database,
    operator: operatorContent(DATA, log),
    origins,
    newAccountsPerMinute,
    hasDiskSpace,
    hostAppKey: HOST_KEY,
    log,
  });
  const server = createWebServer(services, `${root}dist`);
  await new Promise<void>((listening) => {
    server.on('error', (error: NodeJS.ErrnoException) =>
      exitWith(
        error.code === 'EADDRINUSE'
          ? `Port ${PORT} is in use. If the game isn't already running, choose another port: PORT=${Number(PORT) + 1} npm start`
          : `The server can't listen on port ${PORT}${HOST ? ` of ${HOST}` : ''}: ${error.message}`,
      ),
    );
    server.listen({ port: Number(PORT), host: HOST, backlog: MAX_PENDING_CONNECTIONS }, listening);
  });
  const count = await database.transaction((db) => {
    try {
      return importOldSaves(db, DATA);
    } catch (error) {
      // Exit immediately, so that requests that arrived at the same time aren't written to the database.
      return exitWith(error instanceof Error ? error.message : error);
    }
  });
  if (count)
    log(`Players imported into ${DATA}/camp.db: ${count}. Their old files still exist but are no longer used.`);

  void prepareStrengths();
  void keepBackup();
  setInterval(() => void keepBackup(), HOUR).unref();

  await build();
  const lanAddresses = Object.values(networkInterfaces())
    .flatMap((addresses) => addresses ?? [])
    .filter(({ family, internal }) => family === 'IPv4' && !internal);
  console.log(`\nNight Camp is running:\n  on this computer           http://localhost:${PORT}/`);
  if (!HOST)
    for (const { address } of lanAddresses) console.log(`  on the same network        http://${address}:${PORT}/`);
  log(HOST_KEY ? 'Payments are confirmed by your own server.' : 'Payments are off: everything in the shop is free.');
}
