import { existsSync } from 'node:fs';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll } from 'vitest';
import { createServices } from '../../services';
import { createWebServer } from '../../services/web';

export interface PhoneBrowser {
  /** Opens an empty page with fresh storage and no time limits. */
  open(options?: BrowserContextOptions): Promise<Page>;
}

/** Opens one browser for all tests of a file. Its pages are closed after each test unless `keepsPages` is set. */
export function openBrowser({ keepsPages = false } = {}): PhoneBrowser {
  let browser: Browser;
  beforeAll(async () => {
    browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium', timeout: 0 });
  });
  afterEach(async () => {
    if (!keepsPages) await Promise.all(browser.contexts().map((context) => context.close()));
  });
  afterAll(() => browser?.close());
  return {
    async open(options) {
      const context = await browser.newContext({ viewport: { width: 360, height: 640 }, hasTouch: true, ...options });
      context.setDefaultTimeout(0);
      return context.newPage();
    },
  };
}

/** Serves the built game with its services and opens a browser for it. */
export function serveGame(): PhoneBrowser & { readonly url: string } {
  const served = { url: '', ...openBrowser() };
  let server: Server;
  beforeAll(async () => {
    if (!existsSync('dist/index.html')) throw new Error('build the game first: npm run build');
    server = createWebServer(createServices(), 'dist');
    await new Promise<void>((open) => server.listen(0, open));
    served.url = `http://localhost:${(server.address() as AddressInfo).port}/`;
  });
  afterAll(() => void server?.close());
  return served;
}

/** Waits for the given number of frames, regardless of how long they take. */
export const waitFrames = (page: Page, count: number): Promise<unknown> =>
  page.evaluate(`new Promise((done) => {
    let left = ${count};
    const next = () => (left-- ? requestAnimationFrame(next) : done());
    next();
  })`);

export const waitForStartPanel = (page: Page): Promise<unknown> =>
  page.waitForFunction(() => performance.getEntriesByName('start panel').length > 0);
export const waitForCamp = (page: Page): Promise<unknown> =>
  page.waitForFunction(
    "document.querySelector('#cover.gone') && androidSDK.getInstance().gd.mgr_game.isPause === false",
  );

/** Taps a point, given in design units from the middle of a 360 × 640 screen, with y pointing up. */
export const tapAt = (page: Page, x: number, y: number): Promise<void> =>
  page.touchscreen.tap(180 + x / 2, 320 - y / 2);

/** Takes a new player through the start screen. */
export async function enter(page: Page): Promise<void> {
  await waitForStartPanel(page);
  await waitFrames(page, 20);
  // Tap the agreement's checkbox, then the start button.
  await tapAt(page, -280, -316);
  await waitFrames(page, 6);
  await tapAt(page, 0, -216);
  await waitForCamp(page);
}
