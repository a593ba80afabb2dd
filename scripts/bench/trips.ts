/**
 * `npx tsx scripts/bench/trips.ts [DAY…]`: measures the start of the built game, and a trip to the streets of each
 * given day and back. Prints how long a cheap phone takes, and what keeps its main thread busy. `--often 10` makes ten
 * trips on the first of these days instead, and prints the memory in use after each trip. `--dist FOLDER` measures
 * another build. `--keep FOLDER` saves the traces.
 */
import type { AddressInfo } from 'node:net';
import { chromium } from 'playwright-core';
import { createServer } from 'vite';
import { createServices } from '../../services';
import { createWebServer } from '../../services/web';
import type { GD } from '../../src/center/GD';
import type { UiName } from '../../src/configs';
import type { Node } from '../../src/engine';
import { findBrowser } from '../lib/setup.mjs';
import { GPU_ARGS, openMeasuringPage, SCREEN } from './phone';
import { startTrace } from './trace';

/** The game's interface for its host application. It also exists in browsers, and gives access to the hub. */
declare const androidSDK: { getInstance(): { gd: GD } };
const TIMEOUT = 90_000;
/** Time that a player needs to read a screen, in milliseconds. */
const READING_TIME = 1500;

const args = process.argv.slice(2);
const option = (name: string, fallback: string): string => {
  const at = args.indexOf(`--${name}`);
  return at < 0 ? fallback : args.splice(at, 2)[1];
};
const folder = option('dist', 'dist');
const keep = option('keep', '');
const repeat = Number(option('often', '0'));
const days = args.length ? args.map(Number) : [1, 11];

/** Returns the save of a player on day 12. */
async function loadSampleSave(): Promise<string> {
  const sources = await createServer({
    configFile: false,
    logLevel: 'error',
    appType: 'custom',
    server: { middlewareMode: true, hmr: false, watch: null, ws: false },
    optimizeDeps: { noDiscovery: true },
  });
  const { sampleSave } = (await sources.ssrLoadModule(
    '/scripts/bench/sample-save.ts',
  )) as typeof import('./sample-save');
  const save = await sampleSave('middle');
  await sources.close();
  return save;
}

const save = await loadSampleSave();
const server = createWebServer(createServices(), folder);
await new Promise<void>((open) => server.listen(0, open));
const browser = await chromium.launch({ executablePath: await findBrowser(), args: GPU_ARGS });

const page = await openMeasuringPage(await browser.newContext({ viewport: SCREEN, hasTouch: true }));

const until = (test: string): Promise<unknown> => page.waitForFunction(test, null, { polling: 100, timeout: TIMEOUT });
const isThere = (name: string): string =>
  `(() => { let n = androidSDK.getInstance().gd.uiRes.node; while (n.parent) n = n.parent; return !!n.findDeep('${name}') })()`;

async function tap(path: string): Promise<void> {
  const spot = await page.evaluate((names) => {
    let node: Node = androidSDK.getInstance().gd.uiRes.node;
    while (node.parent) node = node.parent;
    for (const name of names) node = node.findDeep(name)!;
    performance.mark('tap');
    return node.toWorld((0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height);
  }, path.split('/'));
  await page.touchscreen.tap((SCREEN.width + spot.x) / 2, (SCREEN.height - spot.y) / 2);
}

async function enterGame(isNew: boolean): Promise<void> {
  await page.waitForFunction(() => performance.getEntriesByName('start panel').length > 0, null, { timeout: TIMEOUT });
  await page.waitForTimeout(300);
  if (isNew) await page.touchscreen.tap(40, 478);
  await page.waitForTimeout(100);
  await page.evaluate(() => performance.mark('tap'));
  await page.touchscreen.tap(180, 428);
  await until("document.querySelector('#cover.gone') && androidSDK.getInstance().gd.mgr_game.isPause === false");
  await page.evaluate(() => performance.mark('world ready'));
}

async function measure(what: string, run: () => Promise<unknown>): Promise<void> {
  const stop = await startTrace(browser, page, { saveAs: keep && `${keep}/${what.replaceAll(' ', '-')}.json` });
  await run();
  await page.waitForTimeout(500);
  const trace = await stop();
  const from = trace.marks.get('tap')!;
  const worldReady = trace.marks.get('world ready')!;
  const tasks = trace.between(from, Infinity).sort((a, b) => b.time - a.time);
  const work = trace.between(from, worldReady).reduce((sum, { time }) => sum + time, 0) / 1000;
  console.log(
    `${what}: ready ${trace.phoneTime(from, worldReady).toFixed(1)} s after the tap, ${work.toFixed(1)} s of it busy; ` +
      `${tasks.filter(({ time }) => time > 50).length} of ${tasks.length} tasks above 50 ms`,
  );
  for (const { at, time, why } of tasks.slice(0, 10)) {
    console.log(`${time.toFixed(0).padStart(6)} ms ${(at - from).toFixed(1).padStart(5)} s  ${why}`);
  }
}

await page.goto(`http://localhost:${(server.address() as AddressInfo).port}/`);
await enterGame(true);
await page.evaluate((text) => {
  const { gd } = androidSDK.getInstance();
  Object.assign(gd.netData, JSON.parse(text));
  gd.writeLocalSave();
}, save);
await measure('start', async () => {
  await page.reload();
  await enterGame(false);
});

/** Enters the streets of a day and returns to the camp. */
async function trip(day: number, measureStep: typeof measure): Promise<void> {
  await page.evaluate((today) => {
    const { gd } = androidSDK.getInstance();
    let scene: Node = gd.uiRes.node;
    while (scene.parent) scene = scene.parent;
    // Close the news and offers that have opened.
    for (const { name } of [...scene.findDeep('nodeLayerParent')!.children])
      gd.emit('onShowUI', { name: name as UiName, isShow: false });
    if (gd.mgr_game.isNight) gd.mgr_game.toTomorrow();
    gd.netData.surviveDay = today;
    gd.netData.oil = 1000;
    gd.mgr_game.updateDay();
    gd.open('layer_goOutMap');
  }, day);
  await until(isThere('layer_goOutMap'));
  await page.waitForTimeout(READING_TIME);
  const drive = async (button: string): Promise<void> => {
    await tap(button);
    await until(isThere('layer_crossStage'));
    await until(`!${isThere('layer_crossStage')}`);
  };
  await measureStep(`day ${day} out`, () => drive('layer_goOutMap/btn_goOut'));
  await page.evaluate(() => androidSDK.getInstance().gd.open('layer_dayEnd', 1));
  await until(isThere('layer_dayEnd'));
  await page.waitForTimeout(READING_TIME);
  await measureStep(`day ${day} home`, () => drive('layer_dayEnd/btn_close'));
  await page.waitForTimeout(1000);
}

/** Returns the number of nodes, textures and listeners in the game, and the size of the heap. */
async function memoryInUse(): Promise<string> {
  const session = await page.context().newCDPSession(page);
  for (let i = 0; i < 3; i++) await session.send('HeapProfiler.collectGarbage');
  await session.send('Performance.enable');
  const { metrics } = await session.send('Performance.getMetrics');
  await session.detach();
  const metric = (name: string): number => metrics.find((metric) => metric.name === name)!.value;
  const [nodes, textures] = await page.evaluate(() => {
    let scene: Node = androidSDK.getInstance().gd.uiRes.node;
    while (scene.parent) scene = scene.parent;
    let count = 0;
    for (const open = [scene]; open.length; count++) open.push(...open.pop()!.children);
    return [count, window.textureCount];
  });
  const heap = (metric('JSHeapUsedSize') / 1e6).toFixed(1);
  return `${nodes} nodes, ${textures} textures, ${metric('JSEventListeners')} event listeners, heap ${heap} MB`;
}

/** Waits until the screens' code has loaded in the background. */
async function waitForScreens(): Promise<void> {
  const files = (): Promise<number> =>
    page.evaluate(() => {
      performance.setResourceTimingBufferSize(5000);
      return performance.getEntriesByType('resource').filter(({ name }) => name.endsWith('.js')).length;
    });
  for (let count = -1, now = await files(); now !== count; now = await files()) {
    count = now;
    await page.waitForTimeout(5000);
  }
}

if (repeat) {
  await waitForScreens();
  for (let i = 1; i <= repeat; i++) {
    await trip(days[0], (_, run) => run().then(() => {}));
    console.log(`trip ${i}: ${await memoryInUse()}`);
  }
} else for (const day of days) await trip(day, measure);
await browser.close();
server.close();
