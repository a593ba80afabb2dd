/*
 * Serves the sources through Vite, so that Chromium can import a TypeScript module directly, and
 * measures there how long `writeLateSave` takes.
 */
import { chromium, type Browser } from 'playwright-core';
import { createServer, type ViteDevServer } from 'vite';
import { afterAll, beforeAll, expect, it } from 'vitest';

let server: ViteDevServer;
let browser: Browser;

beforeAll(async () => {
  server = await createServer({ configFile: false, logLevel: 'error', server: { port: 0, hmr: false } });
  await server.listen();
  browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
});
afterAll(async () => {
  await browser?.close();
  await server?.close();
});

it('writes the save of a late game within 5 ms', async () => {
  const page = await browser.newPage();
  await page.goto(`${server.resolvedUrls!.local[0]}tests/browser/engine.html`);
  const { cost, size } = await page.evaluate<{ cost: number; size: number }>(
    `import('/tests/browser/late-save.ts').then((page) => page.writeLateSave())`,
  );
  // The lower limit on the size keeps the time meaningful: a nearly empty save would be fast too.
  expect(size).toBeGreaterThan(80_000);
  expect(cost).toBeLessThan(5);
});
