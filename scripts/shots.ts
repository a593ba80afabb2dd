/**
 * `npm run shots -- NAME…` shows things in Chromium and writes a picture of each to shots/NAME.png. NAME is
 * - the name of a screen, which opens with a rich save;
 * - a page of the look, or `look` for all of them;
 * - a folder of pictures such as img/item, or `gallery` for all folders and all figures.
 * Options: `--sharp` for two pixels per design unit, `--tall` for a slender phone, `--wide` for a tablet.
 */
import { existsSync, mkdirSync, readdirSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { chromium } from 'playwright-core';
import { createServer } from 'vite';
import type { BundleIndex } from '../src/engine/bundle-index';
import { browser as findBrowser, run } from './lib/setup.mjs';

const args = process.argv.slice(2);
const has = (option: string): boolean => args.includes(`--${option}`);
const names = args.filter((a) => !a.startsWith('--'));
if (!names.length) throw new Error('usage: npm run shots -- NAME…');

if (!existsSync('generated/public/assets/async/index.json'))
  throw new Error('no pictures yet: npm run assets -- --lenient');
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
  // Sheets of pictures are as high as they need to be.
  const height = await page.evaluate<number | undefined>('window.height');
  if (height) await page.setViewportSize({ width: 720, height: Math.max(1100, Math.ceil(height)) });
  await page.waitForLoadState('networkidle');
  await page.waitForTimeout(300);
  const path = `shots/${name.replaceAll('/', '-')}.png`;
  await page.screenshot({ path });
  await page.close();
  console.log(path);
}

const look = async (): Promise<string[]> => {
  const { pages } = await server.ssrLoadModule('/scripts/lib/look/pieces.ts');
  return Object.keys(pages as object);
};

/** Folders of pictures; parts of figures are better seen joined, see `figures`. */
function folders(): string[] {
  const paths = ['async', 'resRemote'].flatMap((bundle) => {
    const index = readFileSync(`generated/public/assets/${bundle}/index.json`, 'utf8');
    return Object.keys((JSON.parse(index) as BundleIndex).frames);
  });
  return [...new Set(paths.map((path) => path.slice(0, path.lastIndexOf('/'))))].filter((f) => !f.startsWith('spine/'));
}

async function figures(): Promise<void> {
  for (const slice of readdirSync('art')) {
    const file = `art/${slice}/index.ts`;
    if (!existsSync(file)) continue;
    const { skeletons = [] } = (await import(pathToFileURL(resolve(file)).href)) as { skeletons?: unknown[] };
    if (skeletons.length) await run('tsx', ['art/build/clips.ts', file, '*', `shots/figures-${slice}.png`]);
  }
}

for (const name of names) {
  const list = name === 'look' ? await look() : name === 'gallery' ? folders() : [name];
  for (const each of list) await shoot(each);
  if (name === 'gallery') await figures();
}
await browser.close();
await server.close();
