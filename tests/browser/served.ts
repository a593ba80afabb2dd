import { existsSync } from 'node:fs';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll } from 'vitest';
import { createServices } from '../../services';
import { createWebServer } from '../../services/web';

export interface Phones {
  /** A phone on which nobody has played yet. It may take as long as the machine needs. */
  open(options?: BrowserContextOptions): Promise<Page>;
}

/** A browser for all tests of a file. Unless they share a page, what one has opened ends with it and takes no time from the next. */
export function openBrowser({ isKept = false } = {}): Phones {
  let browser: Browser;
  beforeAll(async () => {
    browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium', timeout: 0 });
  });
  afterEach(async () => {
    if (!isKept) await Promise.all(browser.contexts().map((context) => context.close()));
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

/** The built game with its services, and phones to play it on. */
export function serveGame(): Phones & { readonly url: string } {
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

/** So many pictures later, however long the machine draws them. */
export const frames = (page: Page, count: number): Promise<unknown> =>
  page.evaluate(`new Promise((done) => {
    let left = ${count};
    const next = () => (left-- ? requestAnimationFrame(next) : done());
    next();
  })`);

export const startPanel = (page: Page): Promise<unknown> =>
  page.waitForFunction(() => performance.getEntriesByName('start panel').length > 0);
export const inCamp = (page: Page): Promise<unknown> =>
  page.waitForFunction(
    "document.querySelector('#cover.gone') && androidSDK.getInstance().gd.mgr_game.isPause === false",
  );

/** Touches a place of the design, from the middle of a screen of 360 x 640 and y up. */
export const tapAt = (page: Page, x: number, y: number): Promise<void> =>
  page.touchscreen.tap(180 + x / 2, 320 - y / 2);

/** Takes a new player through the start screen. */
export async function enter(page: Page): Promise<void> {
  await startPanel(page);
  await frames(page, 20);
  // First the documents, then the game.
  await tapAt(page, -280, -316);
  await frames(page, 6);
  await tapAt(page, 0, -216);
  await inCamp(page);
}
