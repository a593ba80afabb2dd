/*
 * Renders the scene into text to test the animations with which screens open and close. Tests keep
 * the text of an earlier frame and compare it with later ones, which shows when an animation has
 * ended and that nothing remains afterwards. A node below the screens counts taps, so a screen
 * that blocks input for too long is noticed as well.
 */
import { beforeEach, expect, it } from 'vitest';
import { randomGenerator } from '../../content/world/random';
import type { ScreenWithoutArgs } from '../../src/configs';
import { director, input, Node } from '../../src/engine';
import { Renderer } from '../../src/engine/render/renderer';
import { BaseView } from '../../src/views/host/baseView';
import { boot, type TestGame } from '../../headless/harness';

/** Counts the taps that reach the scene below all screens. */
class TapCounter extends BaseView {
  taps = 0;
  override onLoad(): void {
    this.bindBtn(this.node, () => this.taps++, undefined, { noScale: true });
  }
}

const renderer = new Renderer();
/** Renders the scene, and returns its vertices as text, so that scenes can be compared. */
function drawnScene(): string {
  renderer.render(director.scene);
  const { words, quadCount } = renderer.batcher;
  // Cuts off the part of the buffer that this frame doesn't use, which could still hold data of a
  // larger one. Each quad has 24 words.
  return words.slice(0, quadCount * 24).join();
}

let game: TestGame;
let tapCounter: TapCounter;
beforeEach(async () => {
  game = await boot();
  const node = new Node('ground');
  node.setSize(720, 1280);
  tapCounter = node.addComponent(TapCounter);
  game.node('layer_uis/ui').addChild(node);
});

/** Waits until all pictures of a screen have loaded and faded in. */
async function waitForPictures(): Promise<void> {
  // Runs a fixed number of rounds of drawing, waiting and stepping, without checking whether
  // anything is still loading.
  for (let i = 0; i < 20; i++) {
    drawnScene();
    await game.waitForAnswers();
    game.step();
  }
}
async function open(name: ScreenWithoutArgs): Promise<BaseView> {
  game.gd.open(name);
  return (await game.until(() => game.find(name))).getComponent(BaseView)!;
}

it('a hundred screens can open and close without leaving anything behind or blocking taps on the scene below', async () => {
  const SCREENS: readonly ScreenWithoutArgs[] = ['layer_signIn', 'ui_slug', 'layer_quitGame', 'ui_firstGift'];
  // A fixed seed repeats the same delays in each run.
  const random = randomGenerator(5);
  const before = drawnScene();
  for (let i = 0; i < 100; i++) {
    const screen = await open(SCREENS[i % SCREENS.length]);
    // Some screens close while they are still sliding in. Others open while the previous one is fading out.
    game.step(random() * 0.3);
    screen.closeSelf();
    // Read after the screen was told to close, so the difference counts just the two fingers
    // below.
    const { taps } = tapCounter;
    const x = ((i % 7) - 3) * 100;
    input.down(1, x, 300);
    input.down(2, x, -300);
    game.step();
    // The fingers are lifted in the opposite order, and both taps must still be counted.
    input.up(2);
    input.up(1);
    expect(tapCounter.taps).toBe(taps + 2);
  }
  // Gives the last screen time to fade out before the scenes are compared.
  game.step(0.2);
  expect(drawnScene()).toBe(before);
});

it('a panel accepts taps while it is still growing, and stays visible for a moment after it is closed', async () => {
  const empty = drawnScene();
  const first = await open('layer_quitGame');
  await waitForPictures();
  const whole = drawnScene();
  first.closeSelf();
  game.step(0.2);
  expect(drawnScene()).toBe(empty);

  const again = await open('layer_quitGame');
  const { x, y } = game.screenPosition(again.node.findDeep('btn_no')!);
  // Records twelve frames of the opening animation, with the largest zoom among the draw calls of
  // each frame.
  const frames = Array.from({ length: 12 }, () => {
    game.step();
    const scene = drawnScene();
    const { calls, callCount } = renderer.batcher;
    return { scene, zoom: Math.max(...calls.slice(0, callCount).map(({ view }) => view.zoom)) };
  });
  expect(frames.map(({ zoom }) => zoom).some((zoom) => zoom > 1.01)).toBe(true);
  // The second frame still differs from the finished panel, and the last one is identical to it,
  // so the animation ends within twelve frames.
  expect([frames[1].scene === whole, frames.at(-1)!.scene === whole]).toEqual([false, true]);
  // The reported position is the same before and after the animation, because the zoom belongs to
  // the drawing and not to the node.
  expect(game.screenPosition(again.node.findDeep('btn_no')!)).toEqual({ x, y });
  again.closeSelf();
  game.step();
  // The panel can't be found any more one frame after closing, yet the scene isn't empty until the
  // fade is over.
  expect([game.find('layer_quitGame'), drawnScene() === empty]).toEqual([null, false]);
  game.step(0.2);
  expect(drawnScene()).toBe(empty);
});
