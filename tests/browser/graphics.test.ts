/*
 * Checks texture memory, uploads in strips, glyph pages and text sharpness by calling functions
 * that run the renderer inside a browser page. Each test sends a call as a string through `ask`
 * and compares the plain data that comes back. The server is shared, but each test gets a new
 * page, because the called functions replace the engine's clock and add fonts.
 */
import type { Page } from 'playwright-core';
import type { ViteDevServer } from 'vite';
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { servePages } from '../../scripts/lib/pages';
import { openBrowser } from './game-browser';

const phones = openBrowser();
let server: ViteDevServer;
let page: Page;

beforeAll(async () => {
  server = await servePages();
});
beforeEach(async () => {
  page = await phones.open({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 3 });
  await page.goto(`${server.resolvedUrls!.local[0]}tests/browser/graphics.html`);
});
afterAll(() => server?.close());

/**
 * `question` is a call such as 'drawManyTexts()', run in the page. Its result is awaited and must
 * be serialisable.
 */
const ask = <T>(question: string): Promise<T> =>
  page.evaluate(`import('/tests/browser/graphics-page.ts').then((page) => page.${question})`);

it.each(['webgl2', 'webgl'])(
  "%s: pictures are drawn correctly even if they don't all fit in memory",
  async (version) => {
    const { wrong, mostInFullSize, shrunk } = await ask<{ wrong: string[]; mostInFullSize: number; shrunk: number }>(
      `fillTextureMemory('${version}')`,
    );
    expect(wrong).toEqual([]);
    // Only three of the twelve textures fit in memory.
    expect(mostInFullSize).toBeLessThan(3.5);
    // With room for three of twelve, about nine have to shrink.
    expect(shrunk).toBeGreaterThan(6);
  },
);

it.each([false, true])(
  'a large texture is uploaded in strips, each at the right position (loaded in strips: %s)',
  async (comesInStrips) => {
    const { colors, frames } = await ask<{ colors: number[][]; frames: number }>(
      `uploadLargeTexture(${comesInStrips})`,
    );
    expect(colors).toEqual([
      [255, 0, 0],
      [0, 255, 0],
      [0, 0, 255],
      [255, 255, 0],
    ]);
    // The page's clock jumps by 100 ms at every reading, so a frame runs out of time early and the
    // upload must be spread out.
    expect(frames).toBeGreaterThan(5);
  },
);

it('every text is drawn completely, even if a fight needs many new glyphs', async () => {
  const { missing, discardedGlyphPages, glyphPages } = await ask<{
    missing: number;
    discardedGlyphPages: number;
    glyphPages: number;
  }>('drawManyTexts()');
  // Makes sure that the 1200 new characters really overflow the glyph pages. Otherwise `missing`
  // would prove little.
  expect(discardedGlyphPages).toBeGreaterThan(4);
  expect(missing).toBe(0);
  expect(glyphPages).toBeLessThanOrEqual(4);
});

it('a text with many new characters appears line by line over several frames, unless it is in the very first frame', async () => {
  // `String.raw` keeps \n as two characters, so that the page reads it as a line break inside the
  // quoted text.
  const [first, later] = await ask<number[][]>(
    String.raw`drawTextsSlowly('一丁七万丈三\n上下不与丐丑', '专且世丘丙\n业丛东丝丞丢两')`,
  );
  expect(first).toEqual([12]);
  expect(later).toEqual([5, 12]);
});

it("a character drawn in a fallback font is redrawn when the matching part of the game's font has loaded", async () => {
  expect(await ask<boolean>('drawsAnewInOwnFont()')).toBe(true);
});

it('text stays sharp in windows of any size, and in browsers that prevent scripts from reading canvases', async () => {
  const usual = await ask<number>('measureSharpness(360)');
  // A canvas without text would give 0, and the equalities below would then prove nothing.
  expect(usual).toBeGreaterThan(1000);
  expect(await ask<number>('measureSharpness(361)')).toBe(usual);
  expect(await ask<number>('measureSharpness(360, true)')).toBe(usual);
});
