/*
 * Plays a booted game to check the overlay ui_guide, which shows both the tutorial steps (inGuide)
 * and the hints (inResponseGuide). Each test starts a new game on day 2, chooses a step or hint,
 * opens the overlay and then taps at screen positions or emits events. The checks look at whether
 * the overlay is still there, which taps reach the controls below it, and whether the game is
 * paused. The step or hint is chosen before the overlay is opened, and a later inGuide changes the
 * overlay that is already open.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { enums, type UiName } from '../../src/configs';
import { input, scenes, viewport, type Node } from '../../src/engine';
import { game as scene } from '../../src/scenes/game';
import { boot, type TestGame } from '../../headless/harness';

const { guide, responseGuide, uiWindowType } = enums;

let game: TestGame;
let mgr_game: TestGame['gd']['mgr_game'];
beforeEach(async () => {
  game = await boot({ scene, prepare: (gd) => (gd.netData.surviveDay = 2) });
  await game.until(() => game.find('ui_gameTop'), 'start of play');
  await game.wait(0.3);
  mgr_game = game.gd.mgr_game;
});
const overlay = (): Node | null => game.find('ui_guide');
const openOverlay = async (): Promise<void> => {
  game.gd.open('ui_guide');
  await game.until(overlay, 'the overlay');
  game.step(0.2);
};
/** Taps the shop's tab. Returns whether the shop was requested. */
function canTouchShop(): boolean {
  const { x, y } = game.screenPosition(game.node('btn_shop'));
  const asked: UiName[] = [];
  // The array serves as the listener's identity as well, so targetOff(asked) removes exactly this
  // handler and repeated calls don't add up.
  game.gd.mgr_event.on('onShowUI', ({ name }) => void asked.push(name), asked);
  // A press at a fixed screen position goes to whatever lies on top there, so an overlay can
  // swallow it.
  game.drag({ x, y }, { x, y }, 0.05);
  game.gd.mgr_event.targetOff(asked);
  return asked.includes('ui_shop');
}

describe('a tutorial step', () => {
  it('allows taps only on its target, and continues with the next step', async () => {
    mgr_game.inGuide(guide.game2);
    await openOverlay();
    expect(game.node('n_bgLeft').live).toBe(false);
    mgr_game.inGuide(guide.game8);
    expect(game.text('lbl_talk')).toBe(enums.guideText.game8);
    expect(canTouchShop()).toBe(false);
    game.tap('btn_map');
    expect(mgr_game.curUiWindow).toBe(uiWindowType.map);
    // Nothing covers the screen while a crate opens.
    mgr_game.inGuide(guide.game3);
    expect([game.node('ui_guide/n_mask').live, game.node('ui_guide/n_talk').live]).toEqual([false, false]);
    game.gd.emit('onGuideDone', guide.game10);
    expect(overlay()).toBeNull();
  });

  it('appears a moment after the camp, but blocks other taps from the beginning', async () => {
    mgr_game.inGuide(guide.game5);
    scenes.isGameCovered = true;
    await openOverlay();
    scenes.isGameCovered = false;
    game.step(0.5);
    // The pointer comes between about 0.5 and 1 second after the cover is lifted. Without the
    // block, a quick player could tap something else in that gap.
    expect([game.node('n_finger').live, canTouchShop()]).toEqual([false, false]);
    game.step(0.5);
    expect(game.node('n_finger').live).toBe(true);
  });

  it("doesn't offer gems for sale", async () => {
    mgr_game.inGuide(guide.game4);
    game.gd.open('ui_weaponWorkshop');
    await game.until(() => game.find('ui_weaponWorkshop'));
    const opensOffer = async (): Promise<boolean> => {
      game.step(1);
      game.tap('btn_gacha_normal');
      await game.wait(0.5);
      return !!game.find('layer_newPlayerGift');
    };
    // Without keys and gems the player can't pay for the draw. Both attempts use the same save and
    // button, so only curGuideIndex decides whether the offer opens.
    Object.assign(game.gd.netData, { blueKey: 0, gem: 0 });
    expect(await opensOffer()).toBe(false);
    mgr_game.curGuideIndex = null;
    expect(await opensOffer()).toBe(true);
  });

  it('lets the player leave after several taps beside the target', async () => {
    mgr_game.inGuide(guide.game2);
    mgr_game.inGuide(guide.game5);
    await openOverlay();
    // Four taps beside the target are swallowed and the fifth reaches the shop. The arguments that
    // map passes are ignored.
    expect([1, 2, 3, 4, 5].map(canTouchShop)).toEqual([false, false, false, false, true]);
    await game.until(() => !game.node('nodeTouchLimit').live, 'the end of the touch block');
    mgr_game.inGuide(guide.game8);
    expect(canTouchShop()).toBe(false);
    // When the screen size changes, the spotlight moves with its target, and its frame stays on the screen.
    const hand = game.node('n_finger');
    const { x } = hand;
    game.node('btn_map').x += 30;
    viewport.height = 1400;
    game.step(0.4);
    viewport.height = 1280;
    // The height was changed and put back, and still the pointer ends 30 units further, as far as
    // btn_map was moved.
    expect(hand.x - x).toBeCloseTo(30);
    const frame = game.node('img_spotlight');
    // The frame's right edge, with x counted from the middle, has to end at the right edge of the
    // screen.
    expect(frame.x + frame.width / 2).toBeCloseTo(viewport.width / 2);
  });
});

// Both orders of opening are tried, overlay first or dialog first. In either case the tap must
// reach btn_no, and the overlay must survive the closing of the dialog.
it.each([
  ['in', true],
  ['just before', false],
])(
  "if the phone's back button is pressed %s the tutorial, a single tap closes the quit dialog",
  async (_, isInTutorial) => {
    mgr_game.inGuide(guide.game8);
    if (isInTutorial) await openOverlay();
    game.gd.open('layer_quitGame');
    await game.until(() => game.find('btn_no')?.live, 'the quit dialog');
    if (!isInTutorial) await openOverlay();
    game.step(0.5);
    const spot = game.screenPosition(game.node('btn_no'));
    game.drag(spot, spot, 0.05);
    await game.until(() => !game.find('layer_quitGame'), 'the end of the quit dialog');
    expect(overlay()?.live).toBe(true);
  },
);

describe('a hint', () => {
  it('about shooting is shown once, and disappears automatically', async () => {
    mgr_game.inResponseGuide(responseGuide.autoAtk);
    await openOverlay();
    expect(game.gd.isDoneResponseGuide(responseGuide.autoAtk)).toBe(true);
    expect(game.texts()).toContain(enums.responseGuideText.autoAtk);
    game.step(5.1);
    expect(overlay()).toBeNull();
  });

  it('about searching replaces the previous hint, and pauses the game until the player taps the button', async () => {
    mgr_game.setCurUiWindow(uiWindowType.outMap);
    game.gd.emit('onShowJiaoHuUi', true);
    mgr_game.inResponseGuide(responseGuide.autoAtk);
    await openOverlay();
    mgr_game.inResponseGuide(responseGuide.collect);
    await openOverlay();
    game.step(5.1);
    // Counts the overlays in the whole tree below a node. The wait in openOverlay can already be
    // satisfied by the old overlay, so only this shows that the second hint replaced it instead of
    // adding another.
    const count = (node: Node): number =>
      Number(node.name === 'ui_guide') + node.children.reduce((n, child) => n + count(child), 0);
    expect(count(game.node('layer_uis'))).toBe(1);

    game.gd.emit('onGameResponse', { id: 'col_1', type: enums.playerResponseType.collect, pos: { x: 0, y: 0 } });
    expect([game.text('lbl_talk'), mgr_game.isPause]).toEqual([enums.responseGuideText.collect2, true]);
    game.tap('btn_jiaohu');
    // Both the pause flag and its counter must be back, so the hint has released the pause it
    // took.
    expect([overlay(), mgr_game.isPause, mgr_game.pauseGameNum]).toEqual([null, false, 0]);
  });

  it('disappears when the player does something else', async () => {
    mgr_game.inResponseGuide(responseGuide.addHp);
    await openOverlay();
    // The hint is gone after these four taps, and yet none of them got through to the shop, not
    // even the one that closed it.
    expect([1, 2, 3, 4].map(canTouchShop)).toEqual([false, false, false, false]);
    expect([overlay(), mgr_game.curResponseGuideIndex]).toEqual([null, null]);
    // This hint counts as read when the player closes it. Otherwise, he would see it on every visit to the map.
    mgr_game.inResponseGuide(responseGuide.toFollow);
    await openOverlay();
    game.step(0.5);
    expect([1, 2, 3, 4].map(canTouchShop)).toEqual([false, false, false, false]);
    expect([overlay(), game.gd.isDoneResponseGuide(responseGuide.toFollow)]).toEqual([null, true]);
  });

  it("that is no longer needed disappears and doesn't leave the game paused", async () => {
    mgr_game.inResponseGuide(responseGuide.collect);
    await openOverlay();
    game.gd.emit('onClearCollectGuide');
    expect([overlay(), mgr_game.pauseGameNum]).toEqual([null, 0]);
    // Finding a container afterwards doesn't complete the hint.
    game.gd.emit('onGameResponse', { id: 'col_1', type: enums.playerResponseType.collect, pos: { x: 0, y: 0 } });
    expect(game.gd.isDoneResponseGuide(responseGuide.collect)).toBe(false);
  });

  it('leads the player from the medical room to the task bar', async () => {
    const opened: UiName[] = [];
    mgr_game.inResponseGuide(responseGuide.getTaskReward);
    await openOverlay();
    game.gd.mgr_event.on('onShowUI', ({ name }) => void opened.push(name), opened);
    game.gd.emit('onGuideGetTaskReward');
    expect(game.text('lbl_talk')).toBe(enums.responseGuideText.getTaskReward2);
    game.tap('n_task');
    expect([overlay(), game.gd.isDoneResponseGuide(responseGuide.getTaskReward2)]).toEqual([null, true]);
  });

  it.each(['before', 'after'])("that opens %s the game is stopped doesn't cover the notice about it", async (when) => {
    const hint = (): void => {
      mgr_game.inResponseGuide(responseGuide.addHp);
      game.gd.open('ui_guide');
    };
    if (when === 'before') {
      hint();
      await game.until(overlay);
    }
    game.gd.stopGame('网络不稳定!请重新登录!');
    await game.until(() => game.find('layer_moreLoadTip'));
    if (when === 'after') hint();
    await game.wait(1);
    const button = game.node('layer_moreLoadTip/btn_ok');
    const { x, y } = game.screenPosition(button);
    // If the overlay lay above the notice, this position would belong to one of its nodes and the
    // button would be out of reach.
    expect(input.nodeAt(x, y)).toBe(button);
  });
});
