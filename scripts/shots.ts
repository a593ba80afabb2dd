/**
 * `npm run shots -- NAME…` shows things in Chromium and writes a picture of each to shots/NAME.png. NAME is a page of the
 * look (`look` stands for all of them) or the name of a screen, which opens with a rich save.
 * Options: `--sharp` for two pixels per design unit, `--tall` for a slender phone, `--wide` for a tablet.
 */
import { mkdirSync } from 'node:fs';
import { chromium } from 'playwright-core';
import { createServer } from 'vite';
import { browser as findBrowser } from './lib/setup.mjs';

const args = process.argv.slice(2);
const has = (option: string): boolean => args.includes(`--${option}`);
const names = args.filter((a) => !a.startsWith('--'));
if (!names.length) throw new Error('usage: npm run shots -- NAME…');

const viewport = { width: 720, height: has('tall') ? 1560 : has('wide') ? 960 : 1280 };
const server = await createServer({
  configFile: false,
  publicDir: 'generated/public',
  logLevel: 'error',
  optimizeDeps: { noDiscovery: true },
  server: { port: 0, hmr: false, watch: null },
});
await server.listen();
const browser = await chromium.launch({ executablePath: await findBrowser() });
const context = await browser.newContext({ viewport, deviceScaleFactor: has('sharp') ? 2 : 1 });
mkdirSync('shots', { recursive: true });

async function shoot(name: string): Promise<void> {
  const page = await context.newPage();
  page.on('pageerror', (error) => console.error(`${name}:`, error.message));
  page.on('console', (message) => {
    if (message.type() === 'error') console.error(`${name}:`, message.text());
  });
  await page.goto(`${server.resolvedUrls!.local[0]}scripts/lib/look/page.html?${name}`);
  await page.waitForFunction('window.ready', null, { timeout: 60_000 });
  await page.waitForLoadState('networkidle');
  await page.waitForTimeout(300);
  await page.screenshot({ path: `shots/${name}.png` });
  await page.close();
  console.log(`shots/${name}.png`);
}

const look = async (): Promise<string[]> => {
  const { pages } = await server.ssrLoadModule('/scripts/lib/look/pieces.ts');
  return Object.keys(pages as object);
};
for (const name of names) for (const each of name === 'look' ? await look() : [name]) await shoot(each);
await browser.close();
await server.close();
