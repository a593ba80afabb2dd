/*
 * Renders small scenes and checks the quads and draw calls that end up in the renderer's batch,
 * along with the sizes that sprites, bars and labels give their nodes. One renderer serves the
 * whole file, while the scene is replaced and the pictures of a tiny in-memory atlas are loaded
 * before each test. Tests describe nodes with helpers such as `picture` and `label`, add them to
 * the scene, and read the result through `drawnQuads`, which renders a new frame on each call.
 * Loading effects therefore advance with the number of calls, not with time.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import {
  assets,
  Camera,
  compileSkeleton,
  component,
  Label,
  Mask,
  memorySource,
  Node,
  ProgressBar,
  Skeleton,
  Sprite,
  viewport,
  type Align,
  type NodeSpec,
} from '../../src/engine';
import { Renderer } from '../../src/engine/render/renderer';
import { Batcher, VERTEX_WORDS } from '../../src/engine/render/batcher';
import { Texture } from '../../src/engine/render/texture';
import { fitViewport } from '../../src/engine/viewport';
import { add, emptyScene } from './scene';

const renderer = new Renderer();
let scene: Node;

/**
 * A frame lists its page, its x, y, width and height in pixels, and the pixels per unit. `img/box`
 * has 200 × 100 pixels at 2 per unit, so it measures 100 × 50 units.
 */
const index = {
  pages: ['a.webp', 'b.webp'],
  frames: {
    'img/box': [0, 0, 0, 200, 100, 2],
    /** A picture of 40 × 40 units, with a transparent margin of 10 units on its left and slice borders of 15 units. */
    'img/panel': [0, 300, 0, 60, 80, 2, [20, 0, 80, 80], [15, 15, 15, 15]],
    'img/dot': [1, 0, 0, 20, 20, 2],
  },
  skeletons: {},
  json: {},
  audio: {},
};

beforeEach(async () => {
  scene = emptyScene();
  assets.source = memorySource({ 'async/index.json': index });
  // The frames can only be requested once the bundle exists, so this has to finish first.
  await new Promise<void>((done) => assets.loadBundle('async', () => done()));
  for (const path of Object.keys(index.frames)) {
    await new Promise<void>((done) => assets.bundle('async')!.load('frame', path, () => done()));
  }
});

/**
 * Only describes a node; `add` creates it. The sprite replaces any components given in `spec`.
 */
const picture = (picture: string, spec: NodeSpec = {}, props: Partial<Sprite> = {}): NodeSpec => ({
  ...spec,
  components: [component(Sprite, { picture, ...props })],
});

interface DrawnQuad {
  left: number;
  right: number;
  bottom: number;
  top: number;
  /**
   * The horizontal texture coordinates of the first two corners, in atlas pixels. They show which
   * part of which picture was drawn.
   */
  u: [number, number];
  alpha: number;
}
/** Renders the scene and returns its quads in draw order. */
function drawnQuads(): DrawnQuad[] {
  renderer.render(scene);
  const { floats, words, quadCount } = renderer.batcher;
  return Array.from({ length: quadCount }, (_, q) => {
    // Each quad has four corners of `VERTEX_WORDS` values: x and y come first, then the texture
    // coordinates, and the colour is at index 4.
    const at = (corner: number, i: number): number => floats[(q * 4 + corner) * VERTEX_WORDS + i];
    const xs = [0, 1, 2, 3].map((c) => at(c, 0));
    const ys = [0, 1, 2, 3].map((c) => at(c, 1));
    return {
      left: Math.min(...xs),
      right: Math.max(...xs),
      bottom: Math.min(...ys),
      top: Math.max(...ys),
      u: [at(0, 2), at(1, 2)],
      alpha: words[q * 4 * VERTEX_WORDS + 4] >>> 24,
    };
  });
}
const size = ({ left, right, bottom, top }: DrawnQuad): number[] => [right - left, top - bottom];

describe('drawing', () => {
  it('follows `zIndex`, shows the UI above the world, and skips hidden subtrees', () => {
    add(picture('img/box', { x: 1, group: 'ui' }));
    add(picture('img/box', { x: 2, zIndex: 5 }));
    add(picture('img/box', { x: 3, zIndex: -1 }));
    const half = add(picture('img/box', { x: 4, opacity: 128 }));
    add(picture('img/box', { x: 10, opacity: 128 }), half);
    const hidden = add({ opacity: 0 });
    add(picture('img/box', { x: 6 }), hidden);
    add({ active: false, children: [picture('img/box', { x: 7 })] });
    // A box is 100 wide and centred on its node, so `left + 50` gives the x that identifies it.
    // The child of the half transparent node is at 4 + 10 = 14, and its alpha is 128 × 128 / 255 ≈
    // 64.
    expect(drawnQuads().map((q) => [q.left + 50, q.alpha])).toEqual([
      [3, 255],
      [4, 128],
      [14, 64],
      [2, 255],
      [1, 255],
    ]);
  });

  it('keeps the order of screens that close at the same time', () => {
    const screens = [1, 2, 3].map((x) => add(picture('img/box', { x })));
    for (const screen of screens) screen.enableSnapshot();
    drawnQuads();
    // Closes the third screen before the first. The second one stays open and must still be drawn
    // between them.
    for (const at of [2, 0]) screens[at].destroyToSnapshot();
    expect(drawnQuads().map((q) => q.left + 50)).toEqual([1, 2, 3]);
  });

  it('needs one draw call for pictures from several atlas pages, one for a masked window, and one for the UI above it', () => {
    // The pictures alternate between the two pages, so a batch that could hold only one page would
    // need 20 calls.
    for (let i = 0; i < 20; i++) add(picture(i % 2 ? 'img/box' : 'img/dot'));
    const calls = (): number =>
      renderer.batcher.calls.slice(0, renderer.batcher.callCount).filter((c) => c.count).length;
    drawnQuads();
    expect(calls()).toBe(1);
    const window = add({ group: 'ui', width: 100, height: 100, components: [component(Mask)] });
    add(picture('img/box'), window);
    add(picture('img/box', { group: 'ui' }));
    drawnQuads();
    expect(calls()).toBe(3);
    // The window's call comes after the one for the world. Its clip area is the node's 100 × 100
    // square around the origin.
    const call = renderer.batcher.calls[1];
    expect([call.left, call.bottom, call.width, call.height]).toEqual([-50, -50, 100, 100]);
  });

  it('clips content that scrolls inside a masked window', () => {
    const window = add({ group: 'ui', width: 100, height: 100, components: [component(Mask)] });
    const row = add(picture('img/box'), window);
    // Applies to the row only; the picture added next is drawn with the normal view.
    row.drawTransform = { alpha: 1, camera: { x: 0, y: 30, zoom: 2 } };
    add(picture('img/box'), window);
    drawnQuads();
    const windows = renderer.batcher.calls
      .slice(0, renderer.batcher.callCount)
      .filter(({ count }) => count)
      .map(({ left, bottom, width, height, view: { x, y, zoom } }) =>
        [left - x, bottom - y, width, height].map((length) => length * zoom),
      );
    expect(windows).toEqual([
      [-50, -50, 100, 100],
      [-50, -50, 100, 100],
    ]);
  });

  it.each([
    ['fades in', false, [null, 31, 63]],
    ["appears immediately if the page's cover still hid the game while it was loading", true, [null, 255, 255]],
  ])('a picture that loads late %s', (_, isGameCovered, expected) => {
    const batcher = new Batcher();
    const texture = new Texture();
    // Each call draws one frame. It returns null as long as the texture can't be used.
    const drawnAlpha = (): number | null => {
      batcher.begin();
      batcher.setView({ x: 0, y: 0, zoom: 1 });
      batcher.setTransform(scene);
      batcher.setColor(0xffffff);
      if (!batcher.useTexture(texture)) return null;
      batcher.drawRect(0, 0, 1, 1, 0, 0, 1, 1);
      return batcher.words[4] >>> 24;
    };
    // The cover is only present while the picture is requested for the first time. It is gone
    // before the pixels arrive, so the batcher has to remember that the player didn't see the gap.
    batcher.isGameCovered = isGameCovered;
    const before = drawnAlpha();
    batcher.isGameCovered = false;
    texture.setPixels(null, 8, 8);
    // The elements are evaluated from left to right, so the two calls are successive frames.
    // Fading in, alpha grows by an eighth of 255 per frame: 31, then 63.
    expect([before, drawnAlpha(), drawnAlpha()]).toEqual(expected);
  });

  it('a skeleton draws its parts at their bones, with the opacity of its node', () => {
    const data = compileSkeleton({
      name: 'a',
      width: 10,
      height: 20,
      bones: [{ name: 'root', parent: -1, x: 5, rotation: 90 }],
      slots: [{ name: 's', bone: 0, attachment: 'a', alpha: 0.5 }],
      attachments: { s: { a: { frame: 'img/box', x: 100, width: 50, height: 10 } } },
      clips: {},
    });
    // The attachment's centre is 100 units along a bone that is rotated by 90 degrees, so it is at
    // (5, 100) and covers x from 0 to 10 and y from 75 to 125. The negative scale mirrors x to the
    // range from -10 to 0. The slot's alpha of 0.5 halves the node's 128 to 64.
    const node = add({ scaleX: -1, opacity: 128 });
    node.addComponent(Skeleton, { data });
    const [part] = drawnQuads();
    // Adding 0 turns a rounded -0 into 0, which `toEqual` treats as different values.
    expect([part.left, part.right, part.bottom, part.top].map((v) => Math.round(v) + 0)).toEqual([-10, 0, 75, 125]);
    expect(part.alpha).toBe(64);
  });

  it('a figure fades in as a whole when its last picture has loaded', async () => {
    const data = compileSkeleton({
      name: 'a',
      width: 10,
      height: 20,
      bones: [{ name: 'root', parent: -1 }],
      slots: ['legs', 'head'].map((name) => ({ name, bone: 0, attachment: 'a' })),
      attachments: {
        legs: { a: { frame: 'img/box', width: 50, height: 10 } },
        head: { a: { frame: 'img/dot', width: 50, height: 10 } },
      },
      clips: {},
    });
    const alphas = (): number[] => drawnQuads().map(({ alpha }) => alpha);
    const { texture } = assets.frame('img/dot')!;
    // Makes the head's picture count as not loaded, while the one for the legs stays available.
    texture.reset();
    texture.allowReload();
    const node = add({});
    node.addComponent(Skeleton, { data });
    // The legs could be drawn already, but the figure waits until it is complete.
    expect(alphas()).toEqual([]);
    await assets._loadPixels(texture);
    const [legs, head] = alphas();
    expect(legs).toBeLessThan(64);
    expect(head).toBe(legs);
    // Ten more frames are enough to finish the fade.
    for (let i = 0; i < 10; i++) drawnQuads();
    expect(alphas()).toEqual([255, 255]);
    // If all pictures are already loaded, a new figure appears immediately.
    node.destroy();
    add({}).addComponent(Skeleton, { data });
    expect(alphas()).toEqual([255, 255]);
  });
});

it('a skeleton can show an attachment of another skeleton until its own data is set again', () => {
  const skeleton = (slot: string, frame: string) =>
    compileSkeleton({
      name: slot,
      width: 10,
      height: 10,
      bones: [{ name: 'root', parent: -1 }],
      slots: [{ name: slot, bone: 0, attachment: slot }],
      attachments: { [slot]: { [slot]: { frame, width: 10, height: 10 } } },
      clips: {},
    });
  const [hand, store] = [skeleton('hand', 'img/box'), skeleton('axe', 'img/dot')];
  // All three share the same data object, so a change to one skeleton's slot must not show up in
  // the others. The middle one stays as it is for comparison.
  const [armed, , bare] = [1, 2, 3].map(() => add({}).addComponent(Skeleton, { data: hand }));
  const drawnPictures = () => {
    // The right edge in the atlas tells the pictures apart: 200 for the box, 20 for the dot.
    const pictures = drawnQuads().map(({ u }) => u[1]);
    return [pictures, renderer.batcher.calls[0].textures.filter(Boolean).length];
  };
  armed.setSlot('hand', { from: store, slot: 'axe', name: 'axe' });
  bare.setSlot('hand', null);
  expect(drawnPictures()).toEqual([[20, 200], 2]);
  // Assigning data discards the skeleton's slot changes, even if it is the same object as before.
  // The bare hand isn't reset and stays empty, which leaves two quads.
  armed.data = hand;
  expect(drawnPictures()).toEqual([[200, 200], 1]);
});

describe('a sprite', () => {
  it('takes the size of its picture, unless its node has a fixed size', () => {
    const free = add(picture('img/box'));
    const fixed = add(picture('img/box', { width: 30, height: 40 }));
    expect([free.width, free.height, fixed.width, fixed.height]).toEqual([100, 50, 30, 40]);
    free.getComponent(Sprite)!.picture = 'img/dot';
    fixed.getComponent(Sprite)!.picture = 'img/dot';
    // Neither a missing frame nor a new anchor counts as setting a size, so the node still adopts
    // the size of the next picture.
    free.getComponent(Sprite)!.frame = null;
    free.anchorX = 0;
    free.getComponent(Sprite)!.picture = 'img/box';
    expect([free.width, fixed.width]).toEqual([100, 30]);
    // From here on the size is fixed, and the dot no longer changes it.
    free.setSize(70, 70);
    free.getComponent(Sprite)!.picture = 'img/dot';
    expect(free.width).toBe(70);
  });

  it("doesn't stretch the edges of a sliced picture, and skips its empty parts", () => {
    add(picture('img/panel', { width: 100, height: 40 }));
    const pieces = drawnQuads();
    const row = pieces.filter((p) => p.bottom === -20);
    // The node spans -50 to 50. Its left border should take up 15 units, but the first 10 are the
    // transparent margin, so only -40 to -35 is drawn, from 10 pixels. The middle stretches 20
    // pixels over 70 units, and the right border keeps its 30 pixels for 15 units.
    expect(row.map((p) => [p.left, p.right, ...p.u])).toEqual([
      [-40, -35, 300, 310],
      [-35, 35, 310, 330],
      [35, 50, 330, 360],
    ]);
  });

  it.each([
    ['right', 0.25, [25, 50]],
    ['up', 0.5, [100, 25]],
    ['right', -1, null],
  ] as const)('shows only its filled part (direction: %s, fraction: %s)', (fill, fillAmount, expected) => {
    add(picture('img/box', {}, { fill, fillAmount }));
    // With a negative fraction nothing is drawn at all, so there is no first quad and the result
    // is null.
    expect(drawnQuads().map(size)[0] ?? null).toEqual(expected);
  });

  it('draws a sector clockwise for negative fractions, and counter-clockwise for positive ones', () => {
    const node = add(picture('img/box', {}, { fill: 'round', fillAmount: -0.25 }));
    const reach = (): number[] => {
      const all = drawnQuads();
      return [Math.min(...all.map((q) => q.left)), Math.max(...all.map((q) => q.right))].map(Math.round);
    };
    // A quarter turn clockwise covers only the right half of the picture, and the same turn in the
    // other direction only the left half.
    expect(reach()).toEqual([0, 50]);
    node.getComponent(Sprite)!.fillAmount = 0.25;
    expect(reach()).toEqual([-50, 0]);
  });

  it('a progress bar clamps its progress to the range from empty to full', () => {
    const node = add({
      components: [component(ProgressBar)],
      children: [picture('img/box', { width: 200, height: 10 })],
    });
    const bar = node.getComponent(ProgressBar)!;
    const widths = [0.5, 3, -1].map((p) => {
      bar.progress = p;
      return [bar.filledLength, bar.bar.width];
    });
    expect(widths).toEqual([
      [100, 100],
      [200, 200],
      [0, 0],
    ]);
    bar.progress = 0.5;
    // The bar shrinks towards its left end, which stays at -100, instead of towards its centre.
    expect(drawnQuads()[0].left).toBe(-100);
  });
});

describe('a label', () => {
  const label = (text: string, spec: NodeSpec = {}, props: Partial<Label> = {}): Label =>
    add({ ...spec, components: [component(Label, { text, size: 20, ...props })] }).getComponent(Label)!;

  it('immediately has the size of its text', () => {
    const l = label('第3天');
    const width = l.node.width;
    expect(width).toBeGreaterThan(45);
    l.text = '第3天\n第3天  第3天';
    // The second line contains the text twice with spaces in between, so the widest line decides
    // the width.
    expect(l.node.width).toBeGreaterThan(width * 2);
    expect(l.node.height).toBe(2 * l.lineHeight);
  });

  // The widths are chosen so that filling each line greedily would give another result. At 111
  // units, 人 still fits on the first line but the comma after it doesn't, so both move down. At
  // 170 units, nine of the ten characters would fit, yet centred text is split into 5 and 5, and
  // left-aligned text into 6 and 4, which avoids a single character on the last line.
  it.each([
    ['Chinese text at any character', '活着回来的人都值得', 100, ['活着回来的', '人都值得']],
    ['never before punctuation', '活着回来的人，都值得', 111, ['活着回来的', '人，都值得']],
    ['never inside words and numbers', '攻击 attack 1,234.5', 90, ['攻击 ', 'attack ', '1,234.5']],
    ['at existing line breaks', '一\n\n二', 90, ['一', '', '二']],
    ['never between a number and its unit', '每份随机多1件绿色', 100, ['每份随机', '多1件绿色']],
    ['evenly if the text is centred', '活着回来的人都值得一', 170, ['活着回来的', '人都值得一']],
    ['preferably after punctuation', '没有词条，有金色或更好', 170, ['没有词条，', '有金色或更好']],
    [
      'without a short last line if the text is left-aligned',
      '活着回来的人都值得一',
      170,
      ['活着回来的人', '都值得一'],
      'left',
    ],
  ] as [string, string, number, string[], Align?][])(
    'breaks lines: %s',
    (_rule, text, width, lines, align = 'center') => {
      const l = label(text, { width }, { align, fit: 'wrap' });
      expect(l.lines).toEqual(lines);
      // When wrapping, the width stays as given and the height follows the number of lines,
      // including empty ones.
      expect([l.node.width, l.node.height]).toEqual([width, lines.length * l.lineHeight]);
    },
  );

  it('shrinks a long text to fit the node, and shows a short one at full size', () => {
    const l = label('一二三四五六七八九十', { width: 92, height: 30 }, { fit: 'shrink' });
    expect([l.node.width, l.node.height, l.shrinkFactor]).toEqual([92, 30, 0.5]);
    // The factor is calculated again for each text and stops at 1, so a short text isn't enlarged
    // to fill the node.
    l.text = '一';
    expect(l.shrinkFactor).toBe(1);
  });
});

describe('the screen', () => {
  // The proportions of the window are kept. 1080 × 1440 is wider than the design of 720 × 1280, so
  // the height stays 1280 and the width grows to 960. 1080 × 2340 is narrower, so the width stays
  // 720 and the height grows to 1560.
  it.each([
    [720, 1280, 720, 1280],
    [1080, 1440, 960, 1280],
    [1080, 2340, 720, 1560],
    [1600, 1200, 720, 540],
    [1920, 1080, 1280 * (16 / 9), 1280],
  ])('of %d × %d pixels shows %d × %d design units', (w, h, width, height) => {
    fitViewport(w, h);
    expect([viewport.width, viewport.height]).toEqual([width, height]);
  });

  it("converts its coordinates to world coordinates and back, using the camera's position and zoom", () => {
    const camera = add({ x: 100, y: 50 }).addComponent(Camera, { zoom: 1.25 });
    // The distance from the camera is multiplied by the zoom: (140 - 100) × 1.25 = 50. The way
    // back divides by it and adds the camera's position.
    expect(Camera.toScreen(140, 50)).toEqual({ x: 50, y: 0 });
    expect(Camera.toWorld(50, 0)).toEqual({ x: 140, y: 50 });
    camera.node.destroy();
    // Without a camera, screen and world coordinates are the same.
    expect(Camera.toWorld(50, 0)).toEqual({ x: 50, y: 0 });
  });
});
