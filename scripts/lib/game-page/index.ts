/**
 * Opens the running game in a browser and controls it from a script: `const gamePage = await openGamePage({ day: 5 });
 * await gamePage.play(1, "game.gd.emit(…)"); await gamePage.strip('swing', 8, 0.05); await gamePage.close();` writes
 * shots/swing.png with eight frames, four per row.
 */
import { mkdirSync } from 'node:fs';
import { chromium } from 'playwright-core';
import sharp from 'sharp';
import { serveBuilt, servePages } from '../pages';
import { findBrowser } from '../setup.mjs';

export interface GamePageOptions {
  /**
   * The save to load: a new one, one right after the tutorial (the default), one from day 12, or one with everything.
   */
  save?: 'new' | 'afterTutorial' | 'middle' | 'rich';
  day?: number;
  seed?: number;
  width?: number;
  height?: number;
  /** Device pixels per CSS pixel. */
  scale?: number;
  /** Path of another page to open instead. It is built like the game itself. */
  builtPage?: string;
  /** The part of the page that `strip` captures: left, top, width, height. */
  clip?: [number, number, number, number];
}

export async function openGamePage(options: GamePageOptions = {}) {
  const { width = 720, height = 1280, scale = 1 } = options;
  const { builtPage, ...queryOptions } = options;
  const address = builtPage ?? 'scripts/lib/game-page/page.html';
  const server = await (builtPage ? serveBuilt(builtPage) : servePages());
  const browser = await chromium.launch({ executablePath: await findBrowser() });
  const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: scale });
  const errors: string[] = [];
  const note = (text: string): void => void (errors.push(text), console.error(text));
  page.on('pageerror', (error) => note(error.stack ?? error.message));
  page.on('console', (message) => message.type() === 'error' && note(message.text()));
  const query = new URLSearchParams(
    Object.entries(queryOptions)
      .filter(([name]) => ['save', 'day', 'seed'].includes(name))
      .map(([name, value]) => [name, String(value)]),
  );
  const close = async (): Promise<void> => {
    await browser.close();
    await server.close();
  };
  try {
    await page.goto(`${server.resolvedUrls!.local[0]}${address}?${query}`);
    await page.waitForFunction('window.ready', null, { timeout: 90_000 });
  } catch (error) {
    await close();
    throw error;
  }
  mkdirSync('shots', { recursive: true });

  const gamePage = {
    page,
    errors,
    /**
     * Runs code in the page and returns its result. The code can use `game` with gd, find, texts, tap, step, runFrames,
     * until, input and director.
     */
    run: <T>(code: string) =>
      page.evaluate<T>(`(async () => { ${code.includes('return') ? code : `return ${code}`} })()`),
    /** Runs `code`, then runs the game for `seconds`. */
    async play(seconds: number, code = '') {
      await page.evaluate(`(async () => { ${code}; await game.step(${seconds}) })()`);
    },
    async shot(name: string) {
      const path = `shots/${name}.png`;
      await page.screenshot({ path });
      console.log(path);
    },
    /** Takes `frames` screenshots, `every` seconds apart, and arranges them in rows in one picture. */
    async strip(name: string, frames = 8, every = 0.05, clip = options.clip ?? [160, 400, 400, 400]) {
      const [x, y, w, h] = clip;
      const pictures: Buffer[] = [];
      for (let i = 0; i < frames; i++) {
        pictures.push(await page.screenshot({ clip: { x, y, width: w, height: h } }));
        await gamePage.play(every);
      }
      const columns = Math.min(frames, Math.max(1, Math.floor(1800 / w)));
      const path = `shots/${name}.png`;
      await sharp({
        create: { width: columns * w, height: Math.ceil(frames / columns) * h, channels: 3, background: '#000' },
      })
        .composite(pictures.map((input, i) => ({ input, left: (i % columns) * w, top: Math.floor(i / columns) * h })))
        .png()
        .toFile(path);
      console.log(path);
    },
    close,
  };
  return gamePage;
}

/** Opens the game, runs `script` and closes the game. An error in the page ends the script immediately. */
export async function withGamePage(
  options: GamePageOptions,
  script: (gamePage: Awaited<ReturnType<typeof openGamePage>>) => Promise<void>,
): Promise<void> {
  const gamePage = await openGamePage(options);
  const broken = new Promise<never>((_, fail) => {
    gamePage.page.on('pageerror', fail);
    gamePage.page.on('console', (message) => message.type() === 'error' && fail(new Error(message.text())));
  });
  await Promise.race([script(gamePage), broken]).finally(gamePage.close);
}
