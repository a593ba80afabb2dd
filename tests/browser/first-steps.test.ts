import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { play } from './newcomer';
import { enter, serveGame, tapAt } from './served';

const game = serveGame();
/** A slow machine draws by hand. */
const PATIENCE = 240_000;
const CAMP = 3;
const STREETS = 6;
const NIGHT = 7;

/** Taps what he knows by now. */
async function tap(page: Page, name: string): Promise<void> {
  const spot = `(() => {
    const { gd } = androidSDK.getInstance();
    let scene = gd.uiRes.node;
    while (scene.parent) scene = scene.parent;
    const [screen, name] = '${name}'.split('/');
    const node = scene.findDeep(screen)?.findDeep(name);
    return node?.live && !scene.findDeep('nodeTouchLimit').live ? node.toWorld(0, 0) : null;
  })()`;
  const at = await page.waitForFunction(spot);
  const { x, y } = (await at.jsonValue()) as { x: number; y: number };
  await tapAt(page, x, y);
}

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

    // The rest of it three times as fast.
    await page.evaluate(`androidSDK.getInstance().gd.emit('upDateEngineSpeed', 3)`);
    const task = (): Promise<unknown> => page.evaluate('androidSDK.getInstance().gd.netData.taskRecord.id');
    const first = await task();
    await play(page, ({ day, window }) => day === 2 && window === CAMP, 90);
    // Healed, and paid for it.
    for (const end = Date.now() + 30_000; (await task()) === first && Date.now() < end;) {
      await play(page, ({ tap: isShown }) => !isShown, 20);
    }
    expect(await task()).not.toBe(first);

    await play(page, ({ tap: isShown }) => !isShown, 20);
    await tap(page, 'n_windowList/btn_map');
    await tap(page, 'ui_map/btn_goOut');
    await tap(page, 'layer_goOutMap/btn_goOut');
    await play(page, ({ window }) => window === STREETS, 20);
    await play(page, ({ window }) => window === NIGHT, 90);
    const morning = await play(page, ({ day, window }) => day === 3 && window === CAMP, 90);
    expect(morning.isPaused).toBe(false);
    expect(errors).toEqual([]);
  },
  PATIENCE,
);
