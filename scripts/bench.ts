/**
 * `npm run bench`: measures the frame time of a fight, the time to write a save, and the start time. Ratios are
 * comparable between machines, but milliseconds aren't.
 */
import { execFileSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { chromium } from 'playwright-core';
import { createServer } from 'vite';
import { createServices } from '../services';
import { createWebServer } from '../services/web';
import { DUEL, ENDLESS, FIGHT, FRAMES, openFight, quadsPerFrame, SCREEN, scriptTime } from './bench/fight';
import { PHONE_SLOWDOWN } from './bench/trace';
import { findBrowser, root } from './lib/setup.mjs';

/**
 * Measures a synthetic crowd, recorded fights, an endless fight, the writing of a save and the
 * start of the built game, and prints each result as it arrives. The measurements run one after
 * another, so they don't compete for the processor. The pages opened here share one browser, and
 * all but the start page come from one Vite server, so both must stay open until the last of them
 * is done. A headless benchmark follows in its own process.
 */
const ROUNDS = 3;

const server = await createServer({
  configFile: false,
  root,
  logLevel: 'error',
  // Browsers provide a precise clock only to cross-origin isolated pages.
  server: {
    port: 0,
    hmr: false,
    headers: { 'Cross-Origin-Opener-Policy': 'same-origin', 'Cross-Origin-Embedder-Policy': 'require-corp' },
  },
});
// `resolvedUrls` is null until the server listens, and port 0 lets the system pick a free port, so
// page addresses can't be built earlier.
await server.listen();
const browser = await chromium.launch({ executablePath: await findBrowser() });
const url = `${server.resolvedUrls!.local[0]}scripts/bench/page.html`;

/** Median script time per frame, in milliseconds, for a crowd of moving units and shots without the game's rules. */
async function crowdTime(renderer: 'pixiOnly' | 'engine'): Promise<number> {
  const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
  page.on('pageerror', (error) => console.error(renderer, error));
  page.setDefaultTimeout(120_000);
  await page.goto(`${url}?${renderer}`);
  await page.waitForFunction('window.times?.length >= 160');
  const times = await page.evaluate<number[]>('times');
  await page.close();
  // Drops the first 50 frames as warm-up. With 160 samples, 110 remain and the median is read at
  // index 55.
  const measured = times.slice(50).sort((a, b) => a - b);
  return measured[measured.length >> 1];
}

async function saveTime(): Promise<{ cost: number; size: number }> {
  const page = await browser.newPage();
  await page.goto(`${server.resolvedUrls!.local[0]}tests/browser/engine.html`);
  // The code is a string because the path is resolved by the Vite server inside the page, not by
  // Node.js. `evaluate` waits for the promise and returns its result.
  const result = await page.evaluate<{ cost: number; size: number }>(
    `import('/scripts/bench/late-save.ts').then((module) => module.writeLateSave())`,
  );
  await page.close();
  return result;
}

/** Milliseconds until the start button appears in the built game, with its services running. */
async function startTime(): Promise<number> {
  // Serves the built files from `dist` instead of using Vite, so the caller first checks that a
  // build exists.
  const game = createWebServer(createServices(), `${root}/dist`);
  await new Promise<void>((open) => game.listen(0, open));
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    // A new context starts with empty storage and an empty cache, so no round profits from the one
    // before.
    const context = await browser.newContext({ viewport: { width: 360, height: 640 }, hasTouch: true });
    const page = await context.newPage();
    await page.goto(`http://localhost:${(game.address() as AddressInfo).port}/`);
    // The expression stays undefined until the game records a `start panel` performance entry,
    // which ends the wait. Its `startTime` counts from the start of the page's navigation.
    const shown = await page.waitForFunction(() => performance.getEntriesByName('start panel')[0]?.startTime);
    times.push((await shown.jsonValue()) as number);
    await context.close();
  }
  game.close();
  return Math.min(...times);
}

/** Script time per frame of a complete fight, and of PixiJS alone drawing the same quads. */
async function battleTime(setupCode: string): Promise<Record<'game' | 'bare' | 'gameQuads' | 'bareQuads', number>> {
  const fight = await openFight(setupCode);
  const page = await browser.newPage({ viewport: SCREEN });
  await page.goto(`${server.resolvedUrls!.local[0]}tests/browser/engine.html`);
  // Hands the recorded drawing to the page. This must finish before `replay` is called below,
  // because that call expects a global function in the page.
  await page.evaluate(
    (drawn) =>
      import('/scripts/bench/replay.ts' as string).then((bench: typeof import('./bench/replay')) =>
        bench.openReplay(drawn),
      ),
    fight.recorded,
  );
  const replay = (): Promise<unknown> => page.evaluate(`replay(${FRAMES})`);
  // This first run isn't timed, so loading and compiling don't count towards the first round.
  await replay();
  const times = { game: Infinity, bare: Infinity, gameQuads: 0, bareQuads: quadsPerFrame(fight.recorded) };
  for (let round = 0; round < ROUNDS; round++) {
    times.bare = Math.min(times.bare, await scriptTime(page, replay));
    const time = await fight.time();
    // Quads are counted again only after a new fastest round, so that the printed time and count
    // belong together. With rounds of 5, 4 and 6 ms, the result keeps 4 ms and the count taken
    // after the second round.
    if (time < times.game) Object.assign(times, { game: time, gameQuads: await fight.countQuads() });
  }
  await fight.close();
  return times;
}

/**
 * Has no run of PixiJS alone to compare with, so the result is only printed as an estimate in
 * milliseconds.
 */
async function endlessTime(): Promise<number> {
  const fight = await openFight(ENDLESS);
  let time = Infinity;
  for (let round = 0; round < ROUNDS; round++) time = Math.min(time, await fight.time());
  await fight.close();
  return time;
}

// Alternates between PixiJS and the engine, so that a busy machine slows down both. Only the fastest round counts.
const best = { pixiOnly: Infinity, engine: Infinity };
for (let round = 0; round < ROUNDS; round++) {
  best.pixiOnly = Math.min(best.pixiOnly, await crowdTime('pixiOnly'));
  best.engine = Math.min(best.engine, await crowdTime('engine'));
}
console.log(
  `a crowd: PixiJS alone ${best.pixiOnly.toFixed(2)} ms, our engine ${best.engine.toFixed(2)} ms (script time per frame)`,
);
// Above 1, the engine needs more script time than PixiJS alone: 3 ms against 2 ms gives 1.50.
console.log(`crowd ratio ${(best.engine / best.pixiOnly).toFixed(2)}`);
for (const [name, setupCode] of Object.entries({ fight: FIGHT, duel: DUEL })) {
  const battle = await battleTime(setupCode);
  console.log(
    `a complete ${name}: PixiJS alone ${battle.bare.toFixed(2)} ms for ${battle.bareQuads.toFixed(0)} quads, ` +
      `game ${battle.game.toFixed(2)} ms for ${battle.gameQuads.toFixed(0)} quads (script time per frame)`,
  );
  console.log(
    `${name} ratio ${(battle.game / battle.bare).toFixed(2)}, ${(battle.game * PHONE_SLOWDOWN).toFixed(1)} ms on a cheap phone`,
  );
}
console.log(`endless, wave 60: ${((await endlessTime()) * PHONE_SLOWDOWN).toFixed(1)} ms on a cheap phone`);
const { cost, size } = await saveTime();
console.log(`writing a save: up to ${cost.toFixed(1)} ms per frame (${(size / 1000).toFixed(0)} KB in total)`);
if (existsSync(`${root}/dist/index.html`)) console.log(`start time: ${(await startTime()).toFixed(0)} ms`);
else console.log('start time: not measured, because the game is not built');
await browser.close();
await server.close();

// Runs after the browser and server have closed, so they don't take processor time from it. The
// call blocks until the child exits and throws if it fails, which makes the whole benchmark fail.
// `--expose-gc` lets the script trigger garbage collection itself.
execFileSync(process.execPath, ['--expose-gc', '--import', 'tsx', 'scripts/bench/headless.ts'], {
  cwd: root,
  stdio: 'inherit',
});
