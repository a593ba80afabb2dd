/*
 * Drives the two pop-ups that reveal drawn rewards in a headless game, which is booted anew before
 * each test. A test opens a pop-up with a list of results, waits until the prompt to continue is
 * among the texts, and then taps the background or the skip button. The checks cover the cards on
 * the screen, the closing callback, the summary in layer_happyGet and the tutorial's index.
 */
import { beforeEach, expect, it } from 'vitest';
import { enums } from '../../src/configs';
import type { DrawRevealEntry, HeroDrawResult } from '../../src/libs/payloads';
import { boot, type TestGame } from '../../headless/harness';

const { guide } = enums;

let game: TestGame;
beforeEach(async () => {
  game = await boot();
});
const canGoOn = (): boolean => game.texts().includes('点击继续');

it.each([0, 1, 10])(
  'recruited heroes are revealed one after another, and then the player can continue (heroes: %i)',
  async (count) => {
    const { gd } = game;
    const results = Array.from({ length: count }, (_, i): HeroDrawResult => ({ rType: 1, rId: 2 + i, rNum: 5 }));
    let closed = 0;
    gd.open('layer_roleGachaEffect', results, () => closed++);
    // With a count of 0 no card ever appears, so the wait must end as soon as n_cards exists.
    await game.until(() => game.find('n_cards') && (!count || game.node('n_cards').children.length));
    game.tap('layer_roleGachaEffect/n_bg');
    await game.until(canGoOn, 'all heroes');
    expect(game.node('n_cards').children).toHaveLength(count);
    game.tap('layer_roleGachaEffect/n_bg');
    expect([closed, game.find('layer_roleGachaEffect')]).toEqual([1, null]);
  },
);

const drawn: DrawRevealEntry[] = [
  { eType: 1, eID: 5 },
  { eType: 3, eID: 7 },
  { eType: 7, eID: 3, eUID: 20 },
];

it('a chest reveals its items one by one and then all together, and the player can skip the rest', async () => {
  const { gd } = game;
  // The skipping run waits for the first item only, but its summary must still hold all three.
  for (const isSkipped of [false, true]) {
    gd.open('layer_gachaEffect', drawn, 4);
    for (let i = 0; i < (isSkipped ? 1 : drawn.length); i++) {
      await game.until(canGoOn);
      if (!isSkipped) game.tap('layer_gachaEffect/n_bg');
    }
    if (isSkipped) game.tap('btn_skip');
    await game.until(() => game.find('layer_happyGet'));
    expect(game.node('n_getDtListContent').children).toHaveLength(drawn.length);
    expect(game.find('layer_gachaEffect')).toBeNull();
    game.step(0.2);
    game.tap('layer_happyGet/btn_continue');
  }
});

it('the first chest continues the tutorial', async () => {
  const { mgr_game } = game.gd;
  mgr_game.inGuide(guide.game2);
  game.gd.open('layer_gachaEffect', drawn.slice(0, 1), 1);
  await game.until(canGoOn);
  // The index is at game3 while the item is shown, and moves to game4 with the tap. No summary
  // follows here.
  expect([mgr_game.curGuideIndex, game.node('btn_skip').live]).toEqual([guide.game3, false]);
  game.tap('layer_gachaEffect/n_bg');
  expect([mgr_game.curGuideIndex, game.find('layer_happyGet')]).toEqual([guide.game4, null]);
});
