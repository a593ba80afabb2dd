/**
 * Serves the game's sources with the save of a given day. Player data in `data/` and saves in the browser stay
 * unchanged. The services keep everything in memory, and each browser tab has its own save.
 */
import { randomUUID } from 'node:crypto';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Plugin } from 'vite';
import { CACHE } from '../../../art/build/cache';
import { DAYS } from '../../../content/levels/story';
import { createServices } from '../../../services';
import { createWebServer } from '../../../services/web';
import { servePages } from '../pages';
import type { Morning } from '../playtest/player';
import { run } from '../setup.mjs';

/** For this day, the game starts with the sample save instead of a simulated player's. It has entries in every list. */
const SAMPLE_DAY = 60;
const SNAPSHOTS = join(CACHE, 'mornings');
/** File names of snapshots of the simulated player "usual" with seed 1. */
const SNAPSHOT_NAME = /^usual-1-(\d+)\.json$/;

const { PORT = '7281' } = process.env;
const day = Number(process.argv[2]);
if (!DAYS[day - 1]) {
  console.error(`usage: npm run day -- DAY, where DAY is a number from 1 to ${DAYS.length}`);
  process.exit(1);
}

/**
 * Returns the snapshot of a simulated player on the morning of `day`. If there is none yet, simulates the days before
 * it first.
 */
async function readSnapshot(): Promise<Morning> {
  const file = join(SNAPSHOTS, `usual-1-${day}.json`);
  if (!existsSync(file)) {
    const names = existsSync(SNAPSHOTS) ? readdirSync(SNAPSHOTS) : [];
    const earlier = names.map((name) => Number(SNAPSHOT_NAME.exec(name)?.[1])).filter((morning) => morning < day);
    const days = `${Math.max(1, ...earlier)}-${day - 1}`;
    console.log(`Simulating days ${days}. This takes about a second per day and is only necessary once.`);
    const playtest = ['scripts/playtest.ts', '--days', days];
    if (await run('tsx', playtest, { stdio: ['ignore', 'ignore', 'inherit'] })) {
      console.error(
        `The simulated player didn't reach day ${day}. For details, run: npm run playtest -- --days ${days}`,
      );
      process.exit(1);
    }
  }
  return JSON.parse(readFileSync(file, 'utf8')) as Morning;
}

/** Identifies this run of the command. It is also the device key of the run's account. */
const key = randomUUID();
const startedAt = Date.now();
/** Time of the save. The game's clock continues from there. */
let saveTime = startedAt;

const services = createServices({ now: () => saveTime + Date.now() - startedAt });
const web = createWebServer(services, '');
const gameOfDay: Plugin = {
  name: 'game-of-day',
  transformIndexHtml: { order: 'pre', handler: (html) => html.replace('/src/main.ts', '/scripts/lib/day/page.ts') },
  configureServer({ middlewares }) {
    middlewares.use((request, response, next) => {
      const path = request.url!.split('?')[0];
      if (path === '/day.json') void storage.then((entries) => response.end(JSON.stringify({ key, storage: entries })));
      else if (services.knows(path)) web.emit('request', request, response);
      else next();
    });
  },
};
const server = await servePages({ plugins: [gameOfDay], server: { port: Number(PORT), hmr: true, watch: {} } });

async function prepareStorage(): Promise<Morning['kept']> {
  // Node.js can't load the headless game directly, so Vite loads it.
  const { sampleSave, withAccount } = (await server.ssrLoadModule(
    '/scripts/lib/day/storage.ts',
  )) as typeof import('./storage');
  if (day === 1) return [];
  if (day === SAMPLE_DAY) return withAccount(await sampleSave(startedAt), key);
  const { now, kept } = await readSnapshot();
  saveTime = now;
  return withAccount(kept, key);
}
const storage = prepareStorage();
await storage;
console.log(`\nDay ${day} is ready: ${server.resolvedUrls!.local[0]}`);
console.log('To see a change in the code, reload the page.');
