/**
 * `npm run shots -- NAME…` takes screenshots in Chromium and writes them to shots/NAME.png. NAME is
 * - the name of a screen, which opens with a sample save from day 60;
 * - a page of UI elements such as `look-buttons`, or `look` for all of them;
 * - a folder of pictures such as img/item, or figures such as spine/mon or spine/mon/mon_3, whose clips appear in rows;
 *   `gallery` for all of them;
 * - `duel`: four screenshots of a duel;
 * - a side mode such as `endLessDef`: three screenshots of its fight; `fights` for all of them.
 * `--new` uses the save of a new player instead, and `--middle` uses the save of a player on day 12.
 * `--sharp` takes screenshots with two pixels per design unit, and `--small` with half a pixel.
 * By default, screens are shown on phones of 360 x 640 (`--usual`) and 390 x 844 (`--tall`). `--wide` simulates a
 * tablet, and `--each` uses all three sizes.
 */
import { existsSync, mkdirSync } from 'node:fs';
import { chromium, type Page } from 'playwright-core';
import { takeDuelScreenshots } from './lib/game-page/duel';
import { MODE_DAYS, takeRunScreenshots, type ScreenshotMode } from './lib/game-page/mode-run';
import { servePages } from './lib/pages';
import { findBrowser } from './lib/setup.mjs';

const args = process.argv.slice(2);
const has = (option: string): boolean => args.includes(`--${option}`);
const names = args.filter((a) => !a.startsWith('--'));
if (!names.length) throw new Error('usage: npm run shots -- NAME…');

if (!existsSync('generated/public/assets/async/index.json'))
  throw new Error('There are no pictures yet. Run: npm run assets -- --lenient');
/** Window size for contact sheets. */
const SHEET_SIZE = { width: 1056, height: 1408 };
const save = ['new', 'middle'].find(has);
const HEIGHT = { usual: 1280, tall: 1560, wide: 960 };
const shapes = (Object.keys(HEIGHT) as (keyof typeof HEIGHT)[]).filter((shape) => has('each') || has(shape));
if (!shapes.length) shapes.push('usual', 'tall');
const sizeOf = (shape: keyof typeof HEIGHT) => ({ width: 720, height: HEIGHT[shape] });
const server = await servePages();
const browser = await chromium.launch({ executablePath: await findBrowser() });
const scale = has('sharp') ? 2 : has('small') ? 0.5 : 1;
const context = await browser.newContext({ viewport: sizeOf(shapes[0]), deviceScaleFactor: scale });
mkdirSync('shots', { recursive: true });

const isScreen = (name: string): boolean => /^(ui|layer)_/.test(name);
/** The page that shows the screens, one after another. They all use the same save. */
let screens: Page | null = null;

async function openPage(name: string): Promise<Page> {
  if (isScreen(name) && screens) {
    await screens.evaluate((next) => (window as unknown as { show(name: string): Promise<void> }).show(next), name);
    return screens;
  }
  const page = await context.newPage();
  const broken = new Promise<never>((_, fail) => page.on('pageerror', fail));
  page.on('console', (message) => {
    if (message.type() === 'error') console.error(message.text());
  });
  await page.goto(`${server.resolvedUrls!.local[0]}scripts/lib/shots/page.html?${name}${save ? `&${save}` : ''}`);
  await Promise.race([page.waitForFunction('window.ready', null, { timeout: 180_000 }), broken]);
  if (isScreen(name)) screens = page;
  return page;
}

async function shootPage(name: string): Promise<void> {
  const page = await openPage(name);
  const sheets = await page.evaluate<string[] | undefined>('window.sheets');
  if (sheets) await page.setViewportSize(SHEET_SIZE);
  for (const [i, sheet] of (sheets ?? [name]).entries()) {
    if (sheets) await page.evaluate(`window.turn(${i})`);
    await page.waitForTimeout(sheets ? 60 : 300);
    await page.waitForLoadState('networkidle');
    for (const shape of shapes) {
      if (!sheets && shapes.length > 1) {
        await page.setViewportSize(sizeOf(shape));
        await page.waitForTimeout(300);
      }
      const parts = [sheet.replaceAll('/', '-'), save, has('small') && 'small', shape !== 'usual' && shape];
      const path = `shots/${parts.filter(Boolean).join('-')}.png`;
      await page.screenshot({ path });
      console.log(path);
    }
  }
  if (page !== screens) await page.close();
}

const elementPages = async (): Promise<string[]> => {
  const pieces = (await server.ssrLoadModule('/scripts/lib/shots/pieces.ts')) as typeof import('./lib/shots/pieces');
  return Object.keys(pieces.sampleSheets);
};

const groups: Record<string, () => string[] | Promise<string[]>> = {
  look: elementPages,
  fights: () => Object.keys(MODE_DAYS),
};
const shotOptions = [{ ...sizeOf(shapes[0]), scale }, has('small') ? '-small' : ''] as const;
for (const name of names) {
  for (const each of (await groups[name]?.()) ?? [name]) {
    const shot =
      each === 'duel'
        ? takeDuelScreenshots(...shotOptions)
        : each in MODE_DAYS
          ? takeRunScreenshots(each as ScreenshotMode, ...shotOptions)
          : shootPage(each);
    await shot.catch((error: Error) => {
      console.error(`${each}:`, error.message);
      process.exitCode = 1;
    });
  }
}
await browser.close();
await server.close();
