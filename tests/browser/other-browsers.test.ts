/*
 * Runs one test for each browser in `otherBrowsers` and skips those whose opener is null. A new
 * player taps through the start panel, `Newcomer` plays through the controls of `OtherPhone`, and
 * the page is then opened again to compare the user id.
 */
import { it } from 'vitest';
import { Newcomer } from './newcomer';
import { OtherPhone, otherBrowsers } from './other-browsers';
import { serveGame } from './game-browser';

const game = serveGame();
/**
 * Number of days to play. By default, the test ends at the first sortie, because playing a whole day takes a long time.
 */
const DAYS = Number(process.env.DAYS ?? 0);
const CAMP = 3;

/**
 * This and `INSIDE` are bare expressions without `return`, because `until` wraps them in its own
 * script.
 */
const START = "performance.getEntriesByName('start panel').length";
const INSIDE = "document.querySelector('#cover.gone') && androidSDK.getInstance().gd.mgr_game.isPause === false";
/** Runs in the page. Returns the number of different colours on the canvas. */
const COLORS = `
  const from = document.querySelector('body > :not(#cover) canvas');
  const to = document.createElement('canvas');
  to.width = to.height = 16;
  const paint = to.getContext('2d');
  paint.drawImage(from, 0, 0, 16, 16);
  return new Set(new Uint32Array(paint.getImageData(0, 0, 16, 16).data.buffer)).size`;

for (const [name, open] of Object.entries(otherBrowsers)) {
  if (!open) console.log(`${name} or Xvfb isn't installed, so the ${name} test is skipped`);
  const what = `${name}: a new player reaches the streets, and is recognised after a reload`;
  it(what, { skip: !open, concurrent: true }, async ({ expect }) => {
    const browser = await open!();
    try {
      const phone = new OtherPhone(browser);
      const player = new Newcomer(phone);
      await phone.open(game.url);
      await phone.until(START);
      await phone.tap({ x: -280, y: -316 });
      await phone.tap({ x: 0, y: -216 });
      await phone.until(INSIDE);
      // This must come before `play` and `wait`, because it defines `playFrames`.
      await phone.stopClock();
      await player.play(({ heroOnField }) => !!heroOnField, 300);
      await phone.wait(1000);
      // One script both draws and reads, because a WebGL canvas may be empty once the browser has
      // shown it.
      expect(await phone.run(`playFrames(20); ${COLORS}`)).toBeGreaterThan(20);
      if (DAYS) await player.play(({ day, uiWindow }) => day > DAYS && uiWindow === CAMP, 1200 * DAYS);
      // Read before the page is opened again, because the new page starts with an empty list.
      expect(await phone.run('return faults')).toEqual([]);
      const who = 'return androidSDK.getInstance().userId';
      const id = await phone.run(who);
      await phone.open(game.url);
      await phone.until(START);
      expect(await phone.run(who)).toBe(id);
    } finally {
      await browser.close();
    }
  });
}
