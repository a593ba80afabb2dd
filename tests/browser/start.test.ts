import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { enter, frames, serveGame, startPanel } from './served';

const game = serveGame();
const player = (page: Page): Promise<unknown> => page.evaluate('androidSDK.getInstance().userId');

it('lets a new player in by two taps, and knows him after a reload', async () => {
  const page = await game.open();
  const errors: string[] = [];
  let bytes = 0;
  let files = 0;
  page.on('pageerror', (error) => errors.push(error.message));
  page.on('requestfinished', (request) => {
    files++;
    // One that ends with its page has no size any more.
    request.sizes().then(
      ({ responseBodySize }) => (bytes += responseBodySize),
      () => {},
    );
  });
  await page.goto(game.url);
  await startPanel(page);
  // Each costs a slow network time: battle and lists come as one file.
  expect(files).toBeLessThan(50);
  const id = await player(page);
  expect(id).toBeGreaterThan(0);
  await enter(page);
  await page.waitForLoadState('networkidle');
  expect(bytes).toBeLessThan(5_000_000);

  await page.reload();
  await startPanel(page);
  expect(await player(page)).toBe(id);
  expect(errors).toEqual([]);
});

it('rests while the graphics card has no pictures, as after a long call', async () => {
  const page = await game.open();
  await page.goto(game.url);
  await enter(page);
  const card = `document.querySelector('canvas').getContext('webgl2').getExtension('WEBGL_lose_context')`;
  const isResting = (is: boolean): Promise<unknown> =>
    page.waitForFunction(
      `androidSDK.getInstance().gd.mgr_game.pauseGameNum === ${Number(is)} && !document.querySelector('#cover.gone') === ${is}`,
    );
  await page.evaluate(`(window.card = ${card}).loseContext()`);
  await isResting(true);
  await page.evaluate('card.restoreContext()');
  await isResting(false);
});

it('gets in though a picture, a list and the code hang at first', async () => {
  const page = await game.open();
  const held = new Set<string>();
  await page.route(/start\/city.*webp|async\/index\.json|\/pieces-.*js/, async (route) => {
    const url = route.request().url();
    if (held.has(url)) await route.continue();
    else held.add(url);
  });
  await page.goto(game.url, { waitUntil: 'commit' });
  await startPanel(page);
  expect(held.size).toBe(3);
});

it('gets in where the host allows no workers', async () => {
  const page = await game.open();
  await page.route(game.url, async (route) => {
    const response = await route.fetch();
    const headers = { ...response.headers(), 'content-security-policy': "worker-src 'none'" };
    await route.fulfill({ response, headers });
  });
  await page.goto(game.url, { waitUntil: 'commit' });
  await startPanel(page);
});

it('a question of the host stays until it is answered', async () => {
  const page = await game.open();
  await page.goto(game.url);
  await startPanel(page);
  await page.evaluate(`document.querySelector('canvas').addEventListener('touchend',
    () => androidSDK.getInstance().changeLogin(), { once: true })`);
  // Where the question has its answers.
  await page.touchscreen.tap(180, 500);
  await frames(page, 20);
  const answers = page.getByRole('button');
  expect(await answers.allTextContents()).toEqual(['新建账号', '取消']);
  await answers.last().tap();
  expect(await answers.count()).toBe(0);
});
