import { existsSync } from 'node:fs';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { chromium, type Browser, type Page } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { createServices } from '../../services';
import { createWebServer } from '../../services/web';

let server: Server;
let browser: Browser;

beforeAll(async () => {
  if (!existsSync('dist/index.html')) throw new Error('build the game first: npm run build');
  server = createWebServer(createServices(), 'dist');
  await new Promise<void>((open) => server.listen(0, open));
  browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
});
afterAll(async () => {
  await browser?.close();
  server?.close();
});

const startPanel = (page: Page): Promise<unknown> =>
  page.waitForFunction(() => performance.getEntriesByName('start panel').length > 0);
const player = (page: Page): Promise<unknown> => page.evaluate('androidSDK.getInstance().userId');
const inCamp = (page: Page): Promise<unknown> =>
  page.waitForFunction('androidSDK.getInstance().gd.mgr_game.isPause === false');

it('lets a new player in by two taps, and knows him after a reload', async () => {
  const page = await browser.newPage({ viewport: { width: 360, height: 640 }, hasTouch: true });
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
  // A place of the design, from the middle of the screen and y up.
  const tap = (x: number, y: number): Promise<void> => page.touchscreen.tap(180 + x / 2, 320 - y / 2);
  const agreement = [-280, -316] as const;
  const start = [0, -216] as const;

  await page.goto(`http://localhost:${(server.address() as AddressInfo).port}/`);
  await startPanel(page);
  // Each costs a slow network time: battle and lists come as one file.
  expect(files).toBeLessThan(50);
  const id = await player(page);
  expect(id).toBeGreaterThan(0);
  await page.waitForTimeout(300);
  await tap(...agreement);
  await page.waitForTimeout(100);
  await tap(...start);
  await inCamp(page);
  await page.waitForLoadState('networkidle');
  expect(bytes).toBeLessThan(5_000_000);

  await page.reload();
  await startPanel(page);
  expect(await player(page)).toBe(id);
  expect(errors).toEqual([]);
});

it('a question of the host stays until it is answered', async () => {
  const page = await browser.newPage({ viewport: { width: 360, height: 640 }, hasTouch: true });
  await page.goto(`http://localhost:${(server.address() as AddressInfo).port}/`);
  await startPanel(page);
  await page.evaluate(`document.querySelector('canvas').addEventListener('touchend',
    () => androidSDK.getInstance().changeLogin(), { once: true })`);
  // Where the question has its answers.
  await page.touchscreen.tap(180, 500);
  await page.waitForTimeout(300);
  const answers = page.getByRole('button');
  expect(await answers.allTextContents()).toEqual(['新建账号', '取消']);
  await answers.last().tap();
  expect(await answers.count()).toBe(0);
});
