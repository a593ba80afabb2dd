/*
 * Checks the engine in a real browser by comparing screenshots, input logs and audio state with
 * the scene that the served page builds. One page is opened before the tests and shared by them,
 * so they depend on their order: sound must still be blocked until the tap test, and the key log
 * and tap count carry over from one test to the next. Tests that change the insets or the pixel
 * density therefore restore them at the end. Pictures arrive at their own pace, so their colours
 * are sampled repeatedly until they match.
 */
import type { Page } from 'playwright-core';
import sharp from 'sharp';
import type { ViteDevServer } from 'vite';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { servePages } from '../../scripts/lib/pages';
import { waitFrames, openBrowser } from './game-browser';

/**
 * Without `keepsPages`, the shared page would be closed after the first test.
 */
const phones = openBrowser({ keepsPages: true });
let server: ViteDevServer;
let page: Page;

beforeAll(async () => {
  server = await servePages();
  // The viewport of 360 × 640 gives screenshots of 720 × 1280, so one design unit is exactly one
  // pixel. `colors` relies on this.
  page = await phones.open({ deviceScaleFactor: 2 });
  await page.goto(`${server.resolvedUrls!.local[0]}tests/browser/engine.html`);
  // `ready` is a promise in the page, and `evaluate` waits until it resolves, which is when the
  // bundle has loaded.
  await page.evaluate('ready');
});
afterAll(() => server?.close());

/** Returns the colours at the given points, which are in design units from the centre, with y pointing up. */
async function colors(...points: [x: number, y: number][]): Promise<number[][]> {
  await waitFrames(page, 2);
  const { data, info } = await sharp(await page.screenshot())
    .removeAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true });
  return points.map(([x, y]) => {
    // The centre is at column 360 and row 640, and each pixel takes three bytes because alpha was
    // removed. For (0, 300), this is row 340, so the offset is (340 * 720 + 360) * 3 = 735480.
    const at = ((640 - y) * info.width + 360 + x) * 3;
    return [...data.subarray(at, at + 3)];
  });
}
const BACK = [42, 51, 47];
/**
 * In the same order as the points in `sampleColors`: world sprite, grey sprite, blue over red,
 * inside the mask, outside the mask.
 */
const expected = [[255, 0, 0], [77, 77, 77], [127, 0, 128], [255, 0, 0], BACK];
const sampleColors = (): Promise<number[][]> => colors([0, 300], [-200, 0], [200, 0], [20, 20], [40, 40]);
const isExpected = (seen: number[][]): boolean =>
  seen.every((rgb, i) => rgb.every((v, n) => Math.abs(v - expected[i][n]) < 4));
/** Timeout in milliseconds. Loading pictures can take this long on a busy machine. */
const TIMEOUT = 120_000;
const showsAll = (): Promise<void> =>
  vi.waitFor(async () => expect(await sampleColors()).toSatisfy(isExpected), { timeout: TIMEOUT });

it('draws the world, greyscale and translucent pictures, and masked content', async () => {
  await showsAll();
});

it('draws text that is sharp on high-density screens', async () => {
  // Reads 120 neighbouring pixels, from x = -60 to 59, through the middle of the label. Blurred
  // edges would raise the number of values between the background's 42 and white.
  const row = await colors(...Array.from({ length: 120 }, (_, i): [number, number] => [i - 60, -200]));
  const white = row.filter(([r]) => r > 250).length;
  const between = row.filter(([r]) => r > 60 && r < 230).length;
  expect(white).toBeGreaterThan(10);
  expect(between).toBeLessThan(white);
});

it('uploads pictures to the GPU before they are shown', async () => {
  // The array is evaluated from left to right, so the upload state is read before the first call
  // of `preload`.
  expect(await page.evaluate('[isUploaded(), preload()]')).toEqual([false, false]);
  await page.waitForFunction('preload()');
  expect(await page.evaluate('isUploaded()')).toBe(true);
});

/** Plays a clip of 0.2 s. Returns how long it was audible, in seconds. */
const playClip = (): Promise<number> =>
  page.evaluate(`(async () => {
    const { audio } = await import('/src/engine/audio.ts');
    const samples = 1600;
    const wav = new DataView(new ArrayBuffer(44 + samples));
    const text = (at, letters) => [...letters].forEach((c, i) => wav.setUint8(at + i, c.charCodeAt(0)));
    text(0, 'RIFF'), text(8, 'WAVEfmt '), text(36, 'data');
    [[4, 36 + samples], [16, 16], [24, 8000], [28, 8000], [40, samples]].forEach(([at, n]) => wav.setUint32(at, n, true));
    [[20, 1], [22, 1], [32, 1], [34, 8]].forEach(([at, n]) => wav.setUint16(at, n, true));
    await audio.speaker.load('clip', wav.buffer);
    const from = soundTime();
    await new Promise((ended) => audio.speaker.play('clip', false, ended));
    return soundTime() - from;
  })()`);

it("doesn't queue sounds while audio is blocked, even after a key press that doesn't unlock it", async () => {
  // The clock of a suspended context stands still, so 0 means that the clip was reported as ended
  // without being heard. If the end were not reported, `playClip` would hang.
  expect(await playClip()).toBe(0);
  // While audio is blocked, the promise returned by `resume` never settles.
  await page.evaluate('void (contexts[0].resume = () => new Promise(() => {}))');
  await page.keyboard.press('Escape');
  await page.waitForTimeout(400);
  expect(await playClip()).toBe(0);
  // Removes only the replacement set on this object, so the built-in `resume` works again. The
  // next test needs it to unlock audio.
  await page.evaluate('delete contexts[0].resume');
});

it('passes taps to nodes and text fields, and unlocks audio with the first one', async () => {
  // `sound` joins the states of all recorded contexts, so this also checks that there is exactly
  // one.
  expect(await page.evaluate('state()')).toMatchObject({ taps: 0, sound: 'suspended' });
  // Taps use CSS pixels from the top left. The world sprite at (0, 300) is at 320 - 300 / 2 = 170,
  // and the field at y = -400 is at 320 + 400 / 2 = 520.
  await page.touchscreen.tap(180, 170);
  await page.touchscreen.tap(180, 520);
  // Types one character more than the field's `maxLength` of 4, so the last one must be dropped.
  await page.keyboard.type('12345');
  await page.keyboard.press('Enter');
  await page.waitForFunction(`state().text && state().sound === 'running'`);
  expect(await page.evaluate('state()')).toMatchObject({ taps: 1, text: '1234', sound: 'running' });
  // The clip has 1600 samples at 8000 per second, which is 0.2 s. The limit leaves some tolerance.
  expect(await playClip()).toBeGreaterThan(0.15);
});

it('releases a held key when the player starts to type', async () => {
  await page.keyboard.down('w');
  await page.touchscreen.tap(180, 520);
  await page.keyboard.up('w');
  // Compares the whole log since the page opened. Escape and the characters typed in earlier tests
  // must not appear in it, and lifting the key after its forced release must not add a second 'w
  // false'.
  expect(await page.evaluate('keys')).toEqual(['w true', 'w false']);
  await page.keyboard.press('Enter');
});

it('shows a hand cursor over clickable nodes', async () => {
  const cursorAt = async (x: number, y: number): Promise<string> => {
    await page.mouse.move(x, y);
    return page.evaluate(`document.querySelector('canvas').style.cursor`);
  };
  expect([await cursorAt(180, 170), await cursorAt(20, 20)]).toEqual(['pointer', '']);
});

it("ignores browser shortcuts, and releases all keys when Cmd is pressed, because macOS doesn't report their release", async () => {
  // Empties the array in place, because the key listener in the page keeps adding to this same
  // array.
  await page.evaluate('void (keys.length = 0)');
  for (const key of ['Control', 'Meta']) {
    await page.keyboard.down(key);
    await page.keyboard.press('d');
    await page.keyboard.up(key);
  }
  expect(await page.evaluate('keys')).toEqual([]);
  await page.keyboard.down('a');
  await page.keyboard.down('Meta');
  // Checked while both keys are still down, so the release of 'a' can only come from pressing
  // Meta.
  expect(await page.evaluate('keys')).toEqual(['a true', 'a false']);
  await page.keyboard.up('Meta');
  await page.keyboard.up('a');
});

it('recovers after losing the graphics context', async () => {
  await page.evaluate(async () => {
    const card = document.querySelector('canvas')!.getContext('webgl2')!.getExtension('WEBGL_lose_context')!;
    card.loseContext();
    // Gives the browser time to report the loss, because a context can't be restored before that.
    await new Promise((done) => setTimeout(done, 100));
    card.restoreContext();
  });
  await showsAll();
});

const boxOf = (name: string): Promise<DOMRect> =>
  page.evaluate(`document.querySelector('${name}').getBoundingClientRect().toJSON()`);

it('keeps clear of the camera notch and the home bar', async () => {
  const session = await page.context().newCDPSession(page);
  const keep = (top: number, bottom: number): Promise<unknown> =>
    session.send('Emulation.setSafeAreaInsetsOverride', { insets: { top, bottom } });
  await keep(40, 20);
  await page.waitForFunction(`document.querySelector('canvas').clientHeight < 640`);
  // 640 - 40 - 20 leaves a height of 580.
  expect(await boxOf('canvas')).toMatchObject({ top: 40, height: 580, width: 360 });
  await keep(0, 0);
  await page.waitForFunction(`document.querySelector('canvas').clientHeight === 640`);
});

it('renders at a higher resolution after its window moves to a high-density screen', async () => {
  const session = await page.context().newCDPSession(page);
  const before = await page.evaluate(() => devicePixelRatio);
  // The canvas must become 540 pixels wide, then 720 again. Ending with the initial density keeps
  // the page usable for the next test.
  for (const deviceScaleFactor of [1.5, before]) {
    const size = { width: 360, height: 640, mobile: false };
    await session.send('Emulation.setDeviceMetricsOverride', { ...size, deviceScaleFactor });
    await page.waitForFunction(`document.querySelector('canvas').width === ${360 * deviceScaleFactor}`);
  }
});

it('is resized when the phone is rotated, but not when the on-screen keyboard opens', async () => {
  await page.touchscreen.tap(180, 520);
  await page.setViewportSize({ width: 360, height: 330 });
  // A few frames pass so that an unwanted resize would have happened by now.
  await waitFrames(page, 6);
  expect(await boxOf('canvas')).toMatchObject({ width: 360, height: 640 });
  // The text field must stay above the keyboard.
  expect((await boxOf('input')).bottom).toBeLessThan(330);
  await page.keyboard.press('Enter');
  await page.setViewportSize({ width: 640, height: 360 });
  await page.waitForFunction(`document.querySelector('canvas').clientHeight === 360`);
  // The design's 360:640 shape at a height of 360 is 202.5 wide, which is rounded to 203.
  expect(await boxOf('canvas')).toMatchObject({ width: 203, top: 0 });
});
