/**
 * Films the running game: `const film = await openFilm({ day: 5 }); await film.play(1, "film.gd.emit(…)");
 * await film.strip('swing', 8, 0.05); await film.close();` writes shots/swing.png with eight frames side by side.
 */
import { mkdirSync } from 'node:fs';
import { chromium } from 'playwright-core';
import sharp from 'sharp';
import { serveBuilt, servePages } from '../pages';
import { browser as findBrowser } from '../setup.mjs';

export interface FilmOptions {
  /** A record that has just begun, one right behind the tutorial (the usual one), one of some weeks, one with everything. */
  save?: 'new' | 'done' | 'middle' | 'rich';
  day?: number;
  seed?: number;
  width?: number;
  height?: number;
  /** Pixels of a design unit. */
  scale?: number;
  /** A page that brings more than this one; its code comes as players get it, in a few files. */
  built?: string;
  /** Part of the picture that strips show: left, top, width, height in design units. */
  clip?: [number, number, number, number];
}

export async function openFilm(options: FilmOptions = {}) {
  const { width = 720, height = 1280, scale = 1 } = options;
  const { built, ...own } = options;
  const address = built ?? 'scripts/lib/film/page.html';
  const server = await (built ? serveBuilt(built) : servePages());
  const browser = await chromium.launch({ executablePath: await findBrowser() });
  const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: scale });
  const errors: string[] = [];
  const note = (text: string): void => void (errors.push(text), console.error(text));
  page.on('pageerror', (error) => note(error.stack ?? error.message));
  page.on('console', (message) => message.type() === 'error' && note(message.text()));
  const query = new URLSearchParams(
    Object.entries(own)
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

  const film = {
    page,
    errors,
    /** Runs code in the game; `film` there has gd, find, texts, tap, step, until, input, director. */
    run: <T>(code: string) =>
      page.evaluate<T>(`(async () => { ${code.includes('return') ? code : `return ${code}`} })()`),
    /** Plays on, after the code if there is any. */
    async play(seconds: number, code = '') {
      await page.evaluate(`(async () => { ${code}; await film.step(${seconds}) })()`);
    },
    /** What the screen shows now. */
    async shot(name: string) {
      const path = `shots/${name}.png`;
      await page.screenshot({ path });
      console.log(path);
    },
    /** Frames side by side, `every` seconds apart. */
    async strip(name: string, frames = 8, every = 0.05, clip = options.clip ?? [160, 400, 400, 400]) {
      const [x, y, w, h] = clip;
      const pictures: Buffer[] = [];
      for (let i = 0; i < frames; i++) {
        pictures.push(await page.screenshot({ clip: { x, y, width: w, height: h } }));
        await film.play(every);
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
  return film;
}

/** Ends when it is done, or when something breaks: a fight that can't begin is not waited for. */
export async function shootFilm(
  options: FilmOptions,
  show: (film: Awaited<ReturnType<typeof openFilm>>) => Promise<void>,
): Promise<void> {
  const film = await openFilm(options);
  const broken = new Promise<never>((_, fail) => {
    film.page.on('pageerror', fail);
    film.page.on('console', (message) => message.type() === 'error' && fail(new Error(message.text())));
  });
  await Promise.race([show(film), broken]).finally(film.close);
}
