import { afterEach, expect, it, vi } from 'vitest';
import { enums } from '../../src/configs';
import type { Node } from '../../src/engine';
import { line } from '../../src/engine/line';
import { game as scene } from '../../src/scenes/game';
import { boot, type Play } from '../harness';

const { outMap } = enums.uiWindowType;

let game: Play;
afterEach(() => vi.restoreAllMocks());

const isShown = (node: Node | null): node is Node => !!node?.live && node.opacity > 0;
/** What the hand points at, once it can be touched. */
const hand = (): Node | null => {
  const finger = game.find('ui_guide/n_finger');
  return isShown(finger) && !game.node('nodeTouchLimit').live ? finger : null;
};

/** Somebody who knows nothing taps what the hand points at, so many times or until he is in the streets. */
async function follow(kept: Map<string, string>, taps = 12): Promise<number> {
  game = await boot({ scene, kept, isNew: true });
  for (let n = 0; n < taps; n++) {
    const finger = await game.until(() => {
      // What was drawn says by itself how to go on.
      if (isShown(game.find('btn_continue'))) game.tap('layer_gachaEffect/n_bg');
      return hand();
    }, `a hand after ${n} taps`);
    game.step(0.4);
    const { x, y } = game.spot(finger);
    game.drag({ x, y }, { x, y }, 0.05);
    await game.wait(0.3);
    // Nobody taps faster than screens can come.
    await game.until(() => !line.isBusy, 'what the tap asked for');
    if (!game.gd.mgr_game.isDoneGuide(enums.guide.game10)) continue;
    await game.until(() => game.gd.mgr_game.curUiWindow === outMap, 'the streets');
    return n + 1;
  }
  return taps;
}

it('the hand leads a new player into the streets, also when he leaves and comes back at any moment', async () => {
  const all = await follow(new Map());
  expect(game.gd.mgr_game.curUiWindow).toBe(outMap);
  expect(all).toBeGreaterThan(2);
  await game.until(() => !game.find('layer_crossStage') && !game.gd.mgr_game.isPause, 'the street');
  expect(game.gd.isNewGuide).toBe(false);

  for (let taps = 1; taps < all; taps++) {
    const kept = new Map<string, string>();
    await follow(kept, taps);
    // Screens that have come once answer at once: fewer taps are lost.
    if (!game.gd.isNewGuide) return;
    await game.wait(3);
    await follow(kept);
    expect([taps, game.gd.mgr_game.curUiWindow]).toEqual([taps, outMap]);
    expect(game.gd.netData.oil).toBe(25);
  }
});
