/**
 * `npx tsx scripts/bench/start.ts`: starts the built game as a new player on a phone's network and plays up to the
 * first street, then starts it again with the phone's cache. For each step, it prints the number and size of the loaded
 * files, and how long a cheap phone was busy. Options: `--line 3g` uses a slower network. `--slow` slows the page down
 * to the speed of a cheap phone, instead of converting the times. `--sharp` uses a screen 1080 pixels wide. `--small`
 * simulates a phone with 2 GB of memory. `--panel` stops at the start panel. `--files` lists every file. `--tasks 5`
 * lists the five longest tasks of each step. `--dist FOLDER` measures another build.
 */
import { connect, createServer, type AddressInfo, type Server, type Socket } from 'node:net';
import { chromium, type Page } from 'playwright-core';
import { createServices } from '../../services';
import { createWebServer } from '../../services/web';
import type { GD } from '../../src/center/GD';
import type { Node, Point } from '../../src/engine';
import { findBrowser } from '../lib/setup.mjs';
import { GPU_ARGS, openMeasuringPage, SCREEN } from './phone';
import { PHONE_SLOWDOWN, startTrace } from './trace';

/** The game's interface for its host application. It also exists in browsers, and gives access to the hub. */
declare const androidSDK: { getInstance(): { gd: GD } };
declare global {
  interface Window {
    /** All text characters that the game has drawn to a canvas. It draws text one character at a time. */
    drawnLetters: Set<string>;
  }
}

/** Bandwidth in bytes per second, and latency in milliseconds in each direction. */
const NETWORKS = { '4g': { speed: 9e6 / 8, latency: 85 }, '3g': { speed: 1.6e6 / 8, latency: 150 } };
const TIMEOUT = 120_000;
/** Time that a player needs to read a screen, in milliseconds. */
const READING_TIME = 3000;

const args = process.argv.slice(2);
const option = (name: string, fallback: string): string => {
  const at = args.indexOf(`--${name}`);
  return at < 0 ? fallback : args[at + 1];
};
/** Factor that converts the measured times to those of a cheap phone. */
const slowdown = args.includes('--slow') ? 1 : PHONE_SLOWDOWN;
const network = NETWORKS[option('line', '4g') as keyof typeof NETWORKS];

interface LoadedFile {
  path: string;
  requestedAt: number;
  receivedAt: number;
  bytes: number;
}
let files: LoadedFile[] = [];

/** One of the phone's connections, with the data that hasn't arrived yet. */
interface Connection {
  socket: Socket;
  queue: { due: number; data: Buffer }[];
  file?: LoadedFile;
}

/**
 * Creates a proxy that simulates a phone's network. All connections share the bandwidth, and the latency applies in
 * each direction.
 */
function openSlowNetwork(to: number): Server {
  const PACKET = 1400;
  const open = new Set<Connection>();
  let last = performance.now();
  let credit = 0;
  setInterval(() => {
    const now = performance.now();
    credit += (network.speed * (now - last)) / 1000;
    last = now;
    for (let sent = true; sent && credit > 0;) {
      sent = false;
      for (const connection of [...open]) {
        const { socket, queue, file } = connection;
        if (!queue.length || queue[0].due > now || credit <= 0) continue;
        // Move the connection to the end of `open`, so that all connections take turns.
        open.delete(connection);
        open.add(connection);
        const data = queue[0].data.subarray(0, PACKET);
        if (data.length === queue[0].data.length) queue.shift();
        else queue[0].data = queue[0].data.subarray(PACKET);
        socket.write(data);
        credit -= data.length;
        sent = true;
        if (file) Object.assign(file, { receivedAt: Date.now(), bytes: file.bytes + data.length });
      }
    }
    credit = Math.min(credit, 0);
  }, 4).unref();
  return createServer((socket) => {
    const connection: Connection = { socket, queue: [] };
    const server = connect(to);
    open.add(connection);
    // The first request also has to wait until the connection is established.
    let wait = 3 * network.latency;
    socket.on('data', (data) => {
      const path = /^[A-Z]+ (\S+) HTTP/.exec(data.toString('latin1'))?.[1];
      if (path) files.push((connection.file = { path, requestedAt: Date.now(), receivedAt: 0, bytes: 0 }));
      setTimeout(() => server.write(data), wait);
      wait = network.latency;
    });
    server.on('data', (data) => connection.queue.push({ due: performance.now() + network.latency, data }));
    const close = (): void => {
      open.delete(connection);
      socket.destroy();
      server.destroy();
    };
    for (const one of [socket, server]) one.on('close', close).on('error', close);
  });
}

const listen = (server: { listen(port: number, done: () => void): unknown; address(): unknown }): Promise<number> =>
  new Promise((done) => server.listen(0, () => done((server.address() as AddressInfo).port)));

const server = createWebServer(createServices(), option('dist', 'dist'));
const phoneNetwork = openSlowNetwork(await listen(server));
const address = `http://localhost:${await listen(phoneNetwork)}/`;
const browser = await chromium.launch({
  executablePath: await findBrowser(),
  args: GPU_ARGS,
});
const deviceScaleFactor = args.includes('--sharp') ? 3 : 1;
const context = await browser.newContext({ viewport: SCREEN, hasTouch: true, deviceScaleFactor });
if (args.includes('--small')) {
  await context.addInitScript(() => Object.defineProperty(navigator, 'deviceMemory', { value: 2 }));
}
await context.addInitScript(() => {
  const written = (window.drawnLetters = new Set<string>());
  const { prototype } = CanvasRenderingContext2D;
  const { fillText } = prototype;
  prototype.fillText = function (text, x, y) {
    written.add(text);
    fillText.call(this, text, x, y);
  };
});

/** The screens on which a new player has to tap something, each with the name of the node to tap. */
const NEXT_TAPS = [
  ['ui_guide', 'n_finger'],
  ['layer_gachaEffect', 'n_bg'],
  ['layer_commonGet', 'btn_close'],
  ['layer_goOutMap', 'btn_goOut'],
];

/** Runs in the page. Returns the position of the next tap, or null if the player has to wait. */
function findNextTap(nextTaps: typeof NEXT_TAPS): Point | null {
  let scene: Node = androidSDK.getInstance().gd.uiRes.node;
  while (scene.parent) scene = scene.parent;
  const touchLimit = scene.findDeep('nodeTouchLimit');
  if ((touchLimit?.live && touchLimit.opacity) || scene.findDeep('layer_crossStage')) return null;
  for (const [screen, name] of nextTaps) {
    const node = scene.findDeep(screen)?.live ? scene.findDeep(screen)!.findDeep(name) : null;
    if (node?.live && node.opacity) {
      return node.toWorld((0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height);
    }
  }
  return null;
}

/** Returns the drawn characters that are only in the last part of the font, which loads late. */
async function lateLetters(page: Page): Promise<string> {
  const [letters, range] = await page.evaluate(() => [
    [...window.drawnLetters],
    [...document.fonts].at(-1)!.unicodeRange,
  ]);
  const ranges = (range as string).split(',').map((part) => part.replace(/^\s*U\+/i, '').split('-'));
  const isLate = (code: number): boolean =>
    ranges.some(([from, to = from]) => code >= parseInt(from, 16) && code <= parseInt(to, 16));
  return (letters as string[]).filter((letter) => isLate(letter.codePointAt(0)!)).join('');
}

const until = (page: Page, test: string): Promise<unknown> =>
  page.waitForFunction(test, null, { polling: 50, timeout: TIMEOUT });
const mark = (page: Page, name: string): Promise<unknown> => page.evaluate((text) => performance.mark(text), name);

/** Enters the camp from the start panel. A new player continues to the first street. */
async function enterGame(page: Page, isNew: boolean): Promise<void> {
  await page.waitForTimeout(READING_TIME);
  // Accept the agreement.
  if (await page.evaluate(() => androidSDK.getInstance().gd.netData.isNew)) await page.touchscreen.tap(40, 478);
  await page.waitForTimeout(100);
  await mark(page, 'tap: in');
  await page.touchscreen.tap(180, 428);
  await until(page, "document.querySelector('#cover.gone') && androidSDK.getInstance().gd.mgr_game.isPause === false");
  await mark(page, 'camp');
  const isOut = (): Promise<boolean> =>
    page.evaluate(() => {
      const { mgr_game } = androidSDK.getInstance().gd;
      return mgr_game.curMapType === 1 && !mgr_game.isPause;
    });
  for (let taps = 0; isNew && !(await isOut());) {
    const spot = await page.evaluate(findNextTap, NEXT_TAPS);
    if (spot) {
      await page.waitForTimeout(READING_TIME / 3);
      await mark(page, `tap ${++taps}`);
      await page.touchscreen.tap((SCREEN.width + spot.x) / 2, (SCREEN.height - spot.y) / 2);
    }
    await page.waitForTimeout(200);
  }
  if (isNew) await mark(page, 'street');
}

async function measureStart(what: string, isNew: boolean): Promise<void> {
  files = [];
  const page = await openMeasuringPage(context, slowdown);
  const stop = await startTrace(browser, page, { details: args.includes('--tasks'), slowdown });
  await page.goto(address, { waitUntil: 'commit' });
  await until(page, "document.querySelector('#cover.gone')");
  await mark(page, 'start screen');
  await until(page, "performance.getEntriesByName('start panel').length");
  if (!args.includes('--panel')) await enterGame(page, isNew);
  const trace = await stop();
  const { origin, marks } = await page.evaluate(() => ({
    origin: performance.timeOrigin,
    marks: performance
      .getEntries()
      .filter(({ entryType, name }) => entryType === 'mark' || name === 'first-contentful-paint')
      .map(({ name, startTime }) => ({ name, at: startTime })),
  }));
  const late = await lateLetters(page);
  const textureBytes = await page.evaluate(() => window.textureBytes());
  await page.close();

  console.log(`\n${what}`);
  console.log(`${(textureBytes / 1e6).toFixed(0)} MB of textures on the GPU at the end`);
  if (late) console.log(`characters missing from art/font/first-evening.txt: ${late}`);
  let from = 0;
  let traceFrom = 0;
  let sum = 0;
  for (const { name, at } of marks.sort((a, b) => a.at - b.at)) {
    const traceAt = trace.marks.get(name) ?? trace.marks.get('firstContentfulPaint') ?? 0;
    const came = files.filter((file) => file.receivedAt - origin > from && file.receivedAt - origin <= at);
    const bytes = came.reduce((all, file) => all + file.bytes, 0);
    sum += bytes;
    const tasks = trace.between(traceFrom, traceAt).sort((a, b) => b.time - a.time);
    const work = tasks.reduce((all, { time }) => all + time, 0);
    console.log(
      `${name.padEnd(24)} ${(at / 1000).toFixed(2).padStart(6)} s, files:${String(came.length).padStart(4)}, ` +
        `${(bytes / 1000).toFixed(0).padStart(5)} KB (${(sum / 1000).toFixed(0)}), ${(work / 1000).toFixed(2)} s of work, ` +
        `tasks above 50 ms: ${tasks.filter(({ time }) => time > 50).length}, longest ${tasks[0]?.time.toFixed(0) ?? 0} ms`,
    );
    if (args.includes('--files')) {
      for (const file of came.sort((a, b) => a.receivedAt - b.receivedAt)) {
        console.log(
          `  ${((file.requestedAt - origin) / 1000).toFixed(2).padStart(6)} ${((file.receivedAt - origin) / 1000).toFixed(2).padStart(6)} ${(file.bytes / 1000).toFixed(1).padStart(7)} KB ${file.path}`,
        );
      }
    }
    for (const task of tasks.slice(0, Number(option('tasks', '0')))) {
      console.log(`  ${task.time.toFixed(0).padStart(6)} ms ${task.at.toFixed(1).padStart(5)} s  ${task.why}`);
    }
    from = at;
    traceFrom = traceAt;
  }
}

await measureStart('first start', true);
await measureStart('second start', false);
await browser.close();
server.close();
phoneNetwork.close();
process.exit();
