/**
 * `npm run bench`: script time of a frame with 60 animated units of 14 parts, 300 pieces of ground and 150 shots, sorted
 * by height every frame, against the bare PixiJS renderer that only moves the same pictures.
 */
import { chromium } from 'playwright-core';
import { createServer } from 'vite';

/** The game may take three times what the bare renderer takes; drawing must leave most of that to it. */
const LIMIT = 1.5;
const ROUNDS = 3;

const server = await createServer({
  configFile: false,
  logLevel: 'error',
  // Isolated pages get an exact clock.
  server: {
    port: 0,
    hmr: false,
    headers: { 'Cross-Origin-Opener-Policy': 'same-origin', 'Cross-Origin-Embedder-Policy': 'require-corp' },
  },
});
await server.listen();
const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });

async function measure(who: string): Promise<number> {
  const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
  page.on('pageerror', (error) => console.error(who, error));
  await page.goto(`${server.resolvedUrls!.local[0]}scripts/bench/page.html?${who}`);
  await page.waitForFunction('window.times?.length >= 160', null, { timeout: 120_000 });
  const times = await page.evaluate<number[]>('times');
  await page.close();
  const warm = times.slice(50).sort((a, b) => a - b);
  return warm[warm.length >> 1];
}

// In turns, so that a busy machine troubles both; the quietest round counts.
const best = { bare: Infinity, engine: Infinity };
for (let round = 0; round < ROUNDS; round++) {
  best.bare = Math.min(best.bare, await measure('bare'));
  best.engine = Math.min(best.engine, await measure('engine'));
}
await browser.close();
await server.close();

const ratio = best.engine / best.bare;
console.log(`bare renderer ${best.bare.toFixed(2)} ms, engine ${best.engine.toFixed(2)} ms: ratio ${ratio.toFixed(2)}`);
if (ratio > LIMIT) {
  console.error(`more than ${LIMIT}`);
  process.exitCode = 1;
}
