import { expect, it } from 'vitest';
import { Newcomer, ManualClockPhone } from './newcomer';
import { enter, serveGame } from './game-browser';

const game = serveGame();
const CAMP = 3;
const NIGHT = 7;

it('a player who follows the tutorial survives two sorties and the first night', async () => {
  // Use a low resolution, because drawing would otherwise take most of the time.
  const page = await game.open({ deviceScaleFactor: 0.1, isMobile: true });
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(error.message));
  const phone = await ManualClockPhone.with(page);
  const player = new Newcomer(phone);
  await page.goto(game.url);
  await enter(page);
  await phone.stopClock();

  const { heroOnField } = await player.play((screen) => !!screen.heroOnField, 120);
  const { heroOnField: there } = await player.play(
    ({ heroOnField: at }) => !!at && Math.abs(at.x - heroOnField!.x) > 60,
    60,
  );
  expect(there).not.toEqual(heroOnField);
  // The last part of the font is larger than all the others combined, so it must not load this early. To prevent this,
  // art/font/first-evening.txt must contain every Chinese character that a new player has seen by now.
  expect(await page.evaluate('[...document.fonts].at(-1).status')).toBe('unloaded');

  const task = (): Promise<unknown> => page.evaluate('androidSDK.getInstance().gd.netData.taskRecord.id');
  await player.play(({ day }) => day === 2, 600);
  const first = await task();
  await player.play(({ uiWindow }) => uiWindow === NIGHT, 600);
  // By now, the player has completed the clinic's task and claimed its reward.
  expect(await task()).not.toBe(first);
  const morning = await player.play(({ day, uiWindow }) => day === 3 && uiWindow === CAMP, 600);
  expect(morning.isPaused).toBe(false);
  expect(errors).toEqual([]);
});
