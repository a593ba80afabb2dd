/*
 * Plays the built game in Chromium on a touch screen and checks how it starts, pauses, recovers
 * from failed files and limits its memory. The tests share the server behind `game`, but each
 * opens its own page. Most go to the start panel or, with `enter`, on into the game, and then read
 * the game's state through `androidSDK`. Routes, init scripts and listeners are set up before the
 * navigation they should affect.
 */
import type { RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openMeasuringPage } from '../../scripts/bench/phone';
import { createServices } from '../../services';
import { createWebServer } from '../../services/web';
import type { GD } from '../../src/center/GD';
import { fitViewport, viewport } from '../../src/engine/viewport';
import { enter, tapAt, waitFrames, serveGame, waitForStartPanel } from './game-browser';

declare const androidSDK: { getInstance(): { gd: GD } };

const game = serveGame();
const player = (page: Page): Promise<unknown> => page.evaluate('androidSDK.getInstance().userId');

it('a new player reaches the game with two taps, and is recognised after a reload', async () => {
  const page = await game.open();
  const errors: string[] = [];
  let bytes = 0;
  const files: string[] = [];
  page.on('pageerror', (error) => errors.push(error.message));
  page.on('requestfinished', (request) => {
    files.push(new URL(request.url()).pathname);
    // If the page closes before a request ends, the request has no size.
    request.sizes().then(
      ({ responseBodySize }) => (bytes += responseBodySize),
      () => {},
    );
  });
  await page.goto(game.url);
  await waitForStartPanel(page);
  // Each additional file delays the start on a slow network.
  expect(files.length).toBeLessThan(50);
  // Files that the page has prefetched aren't requested again.
  const tables = files.filter((path) => path.endsWith('.json'));
  // A path that was requested twice makes the list longer than its set: a, b, a is compared with
  // a, b.
  expect(tables).toEqual([...new Set(tables)]);
  const id = await player(page);
  expect(id).toBeGreaterThan(0);
  await enter(page);
  // Lets the files that load after entering finish, so that they count towards the limit below.
  await page.waitForLoadState('networkidle');
  expect(bytes).toBeLessThan(5_000_000);

  // A reload keeps the storage of the browser context, which is where a returning player differs
  // from a new one.
  await page.reload();
  await waitForStartPanel(page);
  expect(await player(page)).toBe(id);
  expect(errors).toEqual([]);
});

it('the start page shows its cover exactly where the game will appear, on any screen size', async () => {
  const page = await game.open();
  await page.goto(game.url);
  await waitForStartPanel(page);
  // `toJSON` turns the rectangle into a plain object, which can be passed from the page to the
  // test.
  const boxOf = (selector: string): Promise<{ x: number; width: number }> =>
    page.evaluate((name) => document.querySelector(name)!.getBoundingClientRect().toJSON(), selector);
  for (const [width, height] of [
    [360, 640],
    [390, 844],
    [600, 880],
    [768, 1024],
    [800, 1000],
    [1280, 720],
  ]) {
    await page.setViewportSize({ width, height });
    // The canvas may follow the new window size only later. Measuring before that would compare
    // boxes of the old layout.
    await page.waitForFunction(`document.querySelector('body > :not(#cover) canvas').clientHeight === ${height}`);
    const canvas = await boxOf('body > :not(#cover) canvas');
    const cover = await boxOf('#cover');
    expect(Math.abs(cover.x - canvas.x)).toBeLessThan(1);
    expect(Math.abs(cover.width - canvas.width)).toBeLessThan(1);
    // The title on the cover must be as wide as the design area.
    fitViewport(canvas.width, height);
    // `fitViewport` runs here in the test process and sets `viewport.pixelRatio` for the measured
    // canvas. The design is 720 wide, so at a ratio of 0.5 the title has to measure 360 pixels.
    expect(Math.abs((await boxOf('#cover svg')).width - 720 * viewport.pixelRatio)).toBeLessThan(1);
  }
});

it("the game runs on phones that don't support import maps", async () => {
  const page = await game.open();
  // Makes the browser look like one without `HTMLScriptElement.supports`. The game then has to
  // move to `old.html` and keep the query.
  await page.addInitScript('HTMLScriptElement.supports = undefined');
  await page.goto(`${game.url}?from=host`);
  await page.waitForURL('**/old.html?from=host');
  await enter(page);
});

it('the back button asks for confirmation during a game, but leaves the start panel immediately', async () => {
  const page = await game.open();
  // Gives the history an earlier page, to which the last step of this test returns.
  await page.goto(`${game.url}credits.txt`);
  await page.goto(game.url);
  await enter(page);
  const pauses = (count: number): Promise<unknown> =>
    page.waitForFunction(`androidSDK.getInstance().gd.mgr_game.pauseGameNum === ${count}`);
  // The page handles the back navigation after `evaluate` has returned, so some frames have to
  // pass before the state is checked.
  const goBack = async (): Promise<void> => {
    await page.evaluate('history.back()');
    await waitFrames(page, 20);
  };
  await tapAt(page, 0, 500);
  // The second press arrives while the confirmation is open.
  for (let i = 0; i < 2; i++) {
    await goBack();
    // The count has to stay at 1 after the second press too. At 2, the single tap on the left
    // button below couldn't bring it back to 0.
    await pauses(1);
  }
  await tapAt(page, -128, -102);
  await pauses(0);
  await goBack();
  await pauses(1);
  // The right button confirms leaving. It leads to a text that asks for a tap, and that tap leads
  // to the start panel.
  await tapAt(page, 128, -102);
  await page.waitForFunction("document.body.innerText.includes('点一下屏幕回来')");
  await page.touchscreen.tap(180, 320);
  await waitForStartPanel(page);
  // The call must return before the page is left.
  await page.evaluate('void setTimeout(() => history.back())');
  await page.waitForURL('**/credits.txt');
});

it('the game pauses while the graphics context is lost, for example after a long phone call', async () => {
  const page = await game.open();
  await page.goto(game.url);
  await enter(page);
  const card = `document.querySelector('body > :not(#cover) canvas').getContext('webgl2').getExtension('WEBGL_lose_context')`;
  // Checks two things together: at rest, the pause count is 1 and the cover is visible again;
  // otherwise, the count is 0 and the cover is gone.
  const waitForRest = (isResting: boolean): Promise<unknown> =>
    page.waitForFunction(
      `androidSDK.getInstance().gd.mgr_game.pauseGameNum === ${Number(isResting)} && !document.querySelector('#cover.gone') === ${isResting}`,
    );
  // The extension is stored in the page, because `getExtension` returns null while the context is
  // lost and `restoreContext` needs the same object.
  await page.evaluate(`(window.card = ${card}).loseContext()`);
  await waitForRest(true);
  await page.evaluate('card.restoreContext()');
  await waitForRest(false);
});

it('the game starts even if a picture, an asset index and a code file stall after their first bytes', async () => {
  // Paths that have stalled once. A second request for the same path gets the real file, so a
  // retry can succeed.
  const held = new Set<string>();
  // This needs a real server, because `page.route` would disable the browser's cache. With the cache, a retry has to
  // wait until the stalled request for the same file is aborted.
  const server = createWebServer(createServices(), 'dist');
  // The server's own handler is taken out and called from the new one, so that only one of them
  // answers a request.
  const [serve] = server.listeners('request') as RequestListener[];
  server.removeAllListeners('request').on('request', (request, response) => {
    const path = request.url!;
    if (!/start\/.*city.*webp|async\/index\.json|\/pieces-.*js/.test(path) || held.has(path)) {
      serve(request, response);
      return;
    }
    held.add(path);
    const headers = { 'Content-Length': 1_000_000, 'Cache-Control': 'public, max-age=31536000, immutable' };
    // Four of the promised 1,000,000 bytes are sent and the response is never ended, so the
    // browser goes on waiting for the rest.
    response.writeHead(200, headers).write('RIFF');
  });
  await new Promise<void>((open) => server.listen(0, open));
  try {
    const page = await game.open();
    // Waits only for the first response, because a stalled file can hold back the page's `load`
    // event.
    await page.goto(`http://localhost:${(server.address() as AddressInfo).port}/`, { waitUntil: 'commit' });
    await waitForStartPanel(page);
    // Proves that one file of each of the three kinds really stalled.
    expect(held.size).toBe(3);
  } finally {
    server.close();
    // `close` alone waits for open connections, and the stalled responses would keep theirs open.
    server.closeAllConnections();
  }
});

it("the game asks for a tap if its code can't be loaded, and keeps asking after the pictures have loaded", async () => {
  const page = await game.open();
  const code = /\/loading-.*js/;
  // An aborted request looks like a network failure. The next test answers with 404 instead, and
  // the game shows a different message.
  await page.route(code, (route) => route.abort());
  await page.goto(game.url);
  const asking = page.getByText('网络不稳定');
  await asking.waitFor();
  // By now the other files have loaded, and the message must still be there.
  await page.waitForLoadState('networkidle');
  await waitFrames(page, 20);
  expect(await asking.isVisible()).toBe(true);
  // The route has to go before the tap, because the tap makes the game load the code again.
  await page.unroute(code);
  await asking.tap();
  await waitForStartPanel(page);
});

it('the game asks the player to reload if a code file no longer exists', async () => {
  const page = await game.open();
  const code = /\/loading-.*js/;
  await page.route(code, (route) => route.fulfill({ status: 404 }));
  await page.goto(game.url);
  const asking = page.getByText('游戏已更新');
  await asking.waitFor();
  await page.unroute(code);
  await asking.tap();
  await waitForStartPanel(page);
});

it("the game starts even if the host application doesn't allow workers", async () => {
  const page = await game.open();
  // Matches only the page itself. The real response is passed on with one more header, which makes
  // the browser refuse to start workers.
  await page.route(game.url, async (route) => {
    const response = await route.fetch();
    const headers = { ...response.headers(), 'content-security-policy': "worker-src 'none'" };
    await route.fulfill({ response, headers });
  });
  await page.goto(game.url, { waitUntil: 'commit' });
  await waitForStartPanel(page);
});

it('a question from the host application stays open until the player answers it', async () => {
  const page = await game.open();
  await page.goto(game.url);
  await waitForStartPanel(page);
  await page.evaluate(`document.querySelector('body > :not(#cover) canvas').addEventListener('touchend',
    () => androidSDK.getInstance().changeLogin(), { once: true })`);
  // This tap opens the question. The question's buttons appear at the same point, but the tap must not press them.
  await page.touchscreen.tap(180, 500);
  await waitFrames(page, 20);
  const answers = page.getByRole('button');
  // Both answers are still there after 20 frames, so the tap that opened the question didn't also
  // choose one.
  expect(await answers.allTextContents()).toEqual(['新建账号', '取消']);
  await answers.last().tap();
  expect(await answers.count()).toBe(0);
});

it('a phone with 2 GB of memory holds at most 150 MB of pictures, even while a winter street loads', async () => {
  // Only the context of this page is used. The init script has to be added before
  // `openMeasuringPage` creates the page that is measured.
  const context = (await game.open({ deviceScaleFactor: 3 })).context();
  await context.addInitScript("Object.defineProperty(navigator, 'deviceMemory', { value: 2 })");
  const page = await openMeasuringPage(context);
  await page.goto(game.url);
  await enter(page);
  // The function runs in the page and can't see variables of the test, so the day is passed as an
  // argument. The map is requested only once the layer is open.
  await page.evaluate((day) => {
    const { gd } = androidSDK.getInstance();
    gd.netData.surviveDay = day;
    gd.mgr_game.updateDay();
    const { mapId } = gd.mgr_table.getT_mapLoadConfig()[day];
    gd.open('layer_crossStage', 1).onOpen(() => gd.emit('onInitShowMap', { targeMapId: mapId, fromId: 0 }));
  }, 110);
  await page.waitForFunction(() => performance.getEntriesByName('world ready').length > 0);
  // The page has tracked this maximum since its start: see `scripts/bench/phone.ts`.
  const held = await page.evaluate(() => window.peakTextureBytes);
  // The lower limit shows that pictures were really counted. Without it, a measurement of 0 would
  // pass.
  expect(held).toBeGreaterThan(80e6);
  expect(held).toBeLessThan(150e6);
});
