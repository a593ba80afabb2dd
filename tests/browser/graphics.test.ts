import { chromium, type Browser, type Page } from 'playwright-core';
import { createServer, type ViteDevServer } from 'vite';
import { afterAll, beforeAll, expect, it } from 'vitest';

let server: ViteDevServer;
let browser: Browser;
let page: Page;

beforeAll(async () => {
  server = await createServer({ configFile: false, logLevel: 'error', server: { port: 0, hmr: false } });
  await server.listen();
  browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
  page = await browser.newPage({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 3 });
  await page.goto(`${server.resolvedUrls!.local[0]}tests/browser/graphics.html`);
});
afterAll(async () => {
  await browser?.close();
  await server?.close();
});

const ask = <T>(question: string): Promise<T> =>
  page.evaluate(`import('/tests/browser/graphics-page.ts').then((page) => page.${question})`);

it.each(['webgl2', 'webgl'])('%s: pictures stay when there is no room for all of them', async (version) => {
  const { wrong, most, small } = await ask<{ wrong: string[]; most: number; small: number }>(`crowdOut('${version}')`);
  expect(wrong).toEqual([]);
  // Three of twelve fit.
  expect(most).toBeLessThan(3.5);
  expect(small).toBeGreaterThan(6);
});

it('no letter is missing, however many new ones a fight writes', async () => {
  const { missing, turned, pages } = await ask<{ missing: number; turned: number; pages: number }>('writeMuch()');
  expect(turned).toBeGreaterThan(4);
  expect(missing).toBe(0);
  expect(pages).toBeLessThanOrEqual(4);
});
