import { existsSync } from 'node:fs';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { chromium, type Browser, type Page } from 'playwright-core';
import { afterAll, beforeAll } from 'vitest';
import { createServices } from '../../services';
import { createWebServer } from '../../services/web';

/** The built game with its services, and a browser to play it in, for all tests of a file. */
export function serveGame(): { readonly url: string; readonly browser: Browser } {
  const served = { url: '', browser: null as unknown as Browser };
  let server: Server;
  beforeAll(async () => {
    if (!existsSync('dist/index.html')) throw new Error('build the game first: npm run build');
    server = createWebServer(createServices(), 'dist');
    await new Promise<void>((open) => server.listen(0, open));
    served.url = `http://localhost:${(server.address() as AddressInfo).port}/`;
    served.browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
  });
  afterAll(async () => {
    await served.browser?.close();
    server?.close();
  });
  return served;
}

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
  await page.waitForTimeout(300);
  // First the documents, then the game.
  await tapAt(page, -280, -316);
  await page.waitForTimeout(100);
  await tapAt(page, 0, -216);
  await inCamp(page);
}
