/*
 * Tests how screens appear and disappear by comparing whole rendered frames as text. A picture
 * taken before a screen opens is compared with one taken after it has closed, so anything left
 * behind shows up as a difference. Below the screens lies a node that counts taps, which reveals
 * whether a closing screen still catches fingers.
 */
import { beforeEach, expect, it } from 'vitest';
import { randomNumbers } from '../../content/world/random';
import type { PlainScreen } from '../../src/configs';
import { director, input, Node } from '../../src/engine';
import { Renderer } from '../../src/engine/render/renderer';
import { BaseView } from '../../src/views/host/baseView';
import { boot, type Play } from '../harness';

/** Lies under all screens, and counts its taps. */
class Ground extends BaseView {
  taps = 0;
  override onLoad(): void {
    this.bindBtn(this.node, () => this.taps++, undefined, { noScale: true });
  }
}

const painter = new Renderer();
/** Everything that shows, in numbers: places and colours of each corner. */
function picture(): string {
  painter.render(director.scene);
  const { words, quads } = painter.batcher;
  // The buffer can be longer than the current frame needs, so only the quads in use are compared.
  // A quad takes 24 words, which is 6 for each corner.
  return words.slice(0, quads * 24).join();
}

let game: Play;
let ground: Ground;
beforeEach(async () => {
  game = await boot();
  const node = new Node('ground');
  node.setSize(720, 1280);
  ground = node.addComponent(Ground);
  game.node('layer_uis/ui').addChild(node);
});

/** Until all pictures of a screen have come, and none of them fades in any more. */
async function seeAll(): Promise<void> {
  // The number of rounds is fixed, and nothing checks that loading has finished. Drawing comes
  // first, so that pictures requested by it can arrive before the next step.
  for (let i = 0; i < 20; i++) {
    picture();
    await game.settle();
    game.step();
  }
}
async function open(name: PlainScreen): Promise<BaseView> {
  game.gd.open(name);
  return (await game.until(() => game.find(name))).getComponent(BaseView)!;
}

it('a hundred screens come and go, leave nothing behind, and cost no tap of two other fingers', async () => {
  const SCREENS: readonly PlainScreen[] = ['layer_signIn', 'ui_slug', 'layer_quitGame', 'ui_firstGift'];
  // The fixed seed gives the same waiting times in each run, so a failure can be repeated.
  const roll = randomNumbers(5);
  const before = picture();
  for (let i = 0; i < 100; i++) {
    const screen = await open(SCREENS[i % SCREENS.length]);
    // Some go before they are quite there, and some come while another still goes.
    game.step(roll() * 0.3);
    screen.closeSelf();
    const { taps } = ground;
    // Goes through seven columns from -300 to 300, and starts again at -300 when `i` is 7.
    const x = ((i % 7) - 3) * 100;
    input.down(1, x, 300);
    input.down(2, x, -300);
    game.step();
    input.up(2);
    input.up(1);
    // The count was read after `closeSelf`, so both fingers must have reached the ground while the
    // screen was disappearing.
    expect(ground.taps).toBe(taps + 2);
  }
  game.step(0.2);
  expect(picture()).toBe(before);
});

it('a panel grows into its place while fingers find it there, and is seen for a moment after it has gone', async () => {
  const empty = picture();
  const first = await open('layer_quitGame');
  await seeAll();
  // The pictures have been loaded by now, so the second opening can be compared with this frame
  // exactly.
  const whole = picture();
  first.closeSelf();
  game.step(0.2);
  expect(picture()).toBe(empty);

  const again = await open('layer_quitGame');
  const { x, y } = game.spot(again.node.findDeep('btn_no')!);
  const looks = Array.from({ length: 12 }, () => {
    game.step();
    const look = picture();
    const { calls, callCount } = painter.batcher;
    // The largest zoom of all draw calls in the frame. A value above 1.01 means that the panel
    // briefly grows beyond its final size.
    return { look, zoom: Math.max(...calls.slice(0, callCount).map(({ view }) => view.zoom)) };
  });
  expect(looks.map(({ zoom }) => zoom).some((zoom) => zoom > 1.01)).toBe(true);
  expect([looks[1].look === whole, looks.at(-1)!.look === whole]).toEqual([false, true]);
  // The growth changes what is drawn but not where the button is found, so fingers hit it during
  // the animation too.
  expect(game.spot(again.node.findDeep('btn_no')!)).toEqual({ x, y });
  again.closeSelf();
  game.step();
  // After one frame the node has left the scene tree, but its image is still being drawn.
  expect([game.find('layer_quitGame'), picture() === empty]).toEqual([null, false]);
  game.step(0.2);
  expect(picture()).toBe(empty);
});
