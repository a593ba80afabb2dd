import { expect, it } from 'vitest';
import { enter, serveGame, tapAt } from './served';

const game = serveGame();
/** A slow machine draws by hand. */
const PATIENCE = 120_000;

/** What the page tells of the running game. */
const LOOK = `(() => {
  const { gd } = androidSDK.getInstance();
  let scene = gd.uiRes.node;
  while (scene.parent) scene = scene.parent;
  const { mgr_game } = gd;
  const hand = scene.findDeep('n_finger');
  const isFree = !scene.findDeep('nodeTouchLimit').live;
  const hero = mgr_game.playerTs && { x: mgr_game.playerTs.node.x, y: mgr_game.playerTs.node.y };
  return {
    hand: isFree && hand?.live ? hand.toWorld(0, 0) : null,
    isOut: mgr_game.curUiWindow === 6 && !scene.findDeep('layer_crossStage'),
    isPaused: mgr_game.isPause,
    isRevealing: !!scene.findDeep('layer_gachaEffect'),
    hero,
  };
})()`;
interface Look {
  hand: { x: number; y: number } | null;
  isOut: boolean;
  isPaused: boolean;
  /** What a crate held is shown until it is tapped away. */
  isRevealing: boolean;
  hero: { x: number; y: number } | null;
}

it(
  'leads somebody who taps where the hand points from the first tap into the streets, where he walks',
  async () => {
    const context = await game.browser.newContext({
      viewport: { width: 360, height: 640 },
      hasTouch: true,
      isMobile: true,
    });
    const page = await context.newPage();
    const errors: string[] = [];
    page.on('pageerror', (error) => errors.push(error.message));
    const look = (): Promise<Look> => page.evaluate<Look>(LOOK);
    await page.goto(game.url);
    await enter(page);

    let taps = 0;
    let now = await look();
    for (const end = Date.now() + PATIENCE / 2; !now.isOut && Date.now() < end; now = await look()) {
      if (now.hand) {
        await tapAt(page, now.hand.x, now.hand.y);
        taps++;
      }
      if (now.isRevealing) await tapAt(page, 0, 0);
      await page.waitForTimeout(500);
    }
    expect([now.isOut, taps > 2 && taps < 20]).toEqual([true, true]);

    await page.waitForFunction('!!androidSDK.getInstance().gd.mgr_game.playerTs?.isInitFinish');
    const from = (await look()).hero!;
    const phone = await context.newCDPSession(page);
    const touch = (
      type: 'touchStart' | 'touchMove' | 'touchEnd',
      ...at: { x: number; y: number }[]
    ): Promise<unknown> => phone.send('Input.dispatchTouchEvent', { type, touchPoints: at });
    await touch('touchStart', { x: 90, y: 480 });
    await touch('touchMove', { x: 130, y: 480 });
    await page.waitForTimeout(700);
    await touch('touchEnd');
    const { hero } = await look();
    expect(hero!.x - from.x).toBeGreaterThan(30);
    expect(errors).toEqual([]);
  },
  PATIENCE,
);
