import { expect, it } from 'vitest';
import { play } from './newcomer';
import { enter, serveGame } from './served';

const game = serveGame();
/** A slow machine draws by hand. */
const PATIENCE = 240_000;
const CAMP = 3;
const NIGHT = 7;

it(
  'leads somebody who taps what he is shown from the first tap through two sorties and the first night',
  async () => {
    const context = await game.browser.newContext({
      viewport: { width: 360, height: 640 },
      hasTouch: true,
      isMobile: true,
    });
    const page = await context.newPage();
    const errors: string[] = [];
    page.on('pageerror', (error) => errors.push(error.message));
    await page.goto(game.url);
    await enter(page);

    const { hero } = await play(page, ({ hero: isOut }) => !!isOut, 90);
    const { hero: there } = await play(page, ({ hero: at }) => !!at && Math.abs(at.x - hero!.x) > 60, 20);
    expect(there).not.toEqual(hero);

    // The rest of it four times as fast.
    await page.evaluate(`androidSDK.getInstance().gd.emit('upDateEngineSpeed', 4)`);
    const task = (): Promise<unknown> => page.evaluate('androidSDK.getInstance().gd.netData.taskRecord.id');
    await play(page, ({ day }) => day === 2, 120);
    const first = await task();
    await play(page, ({ window }) => window === NIGHT, 120);
    // On the way he was shown where to be healed, and what that pays.
    expect(await task()).not.toBe(first);
    const morning = await play(page, ({ day, window }) => day === 3 && window === CAMP, 90);
    expect(morning.isPaused).toBe(false);
    expect(errors).toEqual([]);
  },
  PATIENCE,
);
