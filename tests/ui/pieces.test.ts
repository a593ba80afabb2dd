/*
 * Checks the building blocks in `src/ui` by their measurements, pictures and colours. `show` puts
 * a spec into a new scene and runs one frame, after which tests read boxes, label metrics and
 * sprite paths from the nodes. The viewport and the director are shared by all tests, so the
 * viewport is set to 720 × 1280 before a test and the director is reset after it. Many checks
 * collect the offending names and expect an empty list, so a failure tells what is wrong.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { pictures } from '../../art/ui';
import { tables as gear } from '../../content/gear';
import { CAST } from '../../content/heroes/cast';
import { sampleSheets } from '../../scripts/lib/shots/pieces';
import { director, instantiate, Label, Node, ScrollView, Sprite, viewport, type NodeSpec } from '../../src/engine';
import { fitViewport } from '../../src/engine/viewport';
import * as ui from '../../src/ui';

/**
 * With ratios of 0.45 and 0.75, the two displays lie on either side of the usual 720 × 1280, which
 * has 0.5625. One is therefore relatively taller, and the other relatively wider.
 */
const TALL = [1080, 2400] as const;
const TABLET = [1536, 2048] as const;
/**
 * Has 26 characters and no spaces. Even at 22 units per character it needs about 572 units, more
 * than the boxes below offer in one line.
 */
const LONG = '一位在旧城区守了三百二十七天还没有睡过一个好觉的队长';

beforeEach(() => fitViewport(720, 1280));
afterEach(() => director._reset());

function show(spec: NodeSpec): Node {
  const scene = new Node('Canvas');
  director.runScene(scene);
  const node = instantiate(spec);
  scene.addChild(node);
  // Components get one frame to run before a test measures anything.
  director.step(1 / 60);
  return node;
}

/**
 * Returns the node itself first and then its descendants, including inactive ones.
 */
const all = (node: Node): Node[] => [node, ...node.children.flatMap(all)];

/**
 * The y axis points up, so `top` is larger than `bottom`.
 */
interface Box {
  left: number;
  right: number;
  bottom: number;
  top: number;
}
/**
 * The world position is that of the anchor, so it is first moved to the centre: with anchor 0, x =
 * 10 and width 200, the centre is 110 and the box reaches from 10 to 210. Another width or height
 * changes the box around the same centre. Scaling is not taken into account.
 */
const boxOf = (n: Node, width = n.width, height = n.height): Box => {
  const x = n.worldX + (0.5 - n.anchorX) * n.width;
  const y = n.worldY + (0.5 - n.anchorY) * n.height;
  return { left: x - width / 2, right: x + width / 2, bottom: y - height / 2, top: y + height / 2 };
};
/** Returns the box around a label's text, which must be centred in its node. */
const textBoxOf = (n: Node): Box => {
  // Widths and line height are measured before shrinking. Two lines of 300 and 250 with a line
  // height of 40 and a factor of 0.5 give a box of 150 × 40.
  const { widths, lines, shrinkFactor, lineHeight } = n.getComponent(Label)!;
  return boxOf(n, Math.max(...widths) * shrinkFactor, lines.length * lineHeight * shrinkFactor);
};
const inside = (inner: Box, outer: Box): boolean =>
  inner.left >= outer.left - 0.1 &&
  inner.right <= outer.right + 0.1 &&
  inner.bottom >= outer.bottom - 0.1 &&
  inner.top <= outer.top + 0.1;

describe('labels', () => {
  it.each<[string, NodeSpec]>([
    ['one line', ui.label('l', LONG, { w: 200, h: 40 })],
    ['a box', ui.label('l', LONG, { w: 130, h: 90, style: 'paragraph' })],
    ['a growing bubble', ui.bubble('b', LONG, { w: 260 }).children![0]],
    ['a button', ui.button('b', LONG, { size: 'small' })],
    [
      'a tab',
      ui.tabs(
        't',
        [
          ['a', LONG],
          ['b', '短'],
        ],
        { w: 300 },
      ),
    ],
    ['a ribbon', ui.ribbon('r', LONG)],
    ['a pill', ui.pill('l', 'gift', { text: '123456789012', plus: 'btn_more' })],
    ['a countdown that grows with its text', ui.countdown('l', '365天 23:59:59')],
  ])('stay inside %s', (_, spec) => {
    const node = show(spec);
    const texts = all(node).filter((n) => n.getComponent(Label));
    // Without this, a piece that has lost its label would pass, because the loop below would have
    // nothing to check.
    expect(texts.length).toBeGreaterThan(0);
    for (const text of texts) expect(inside(textBoxOf(text), boxOf(node))).toBe(true);
  });

  it('are never smaller than 22 units on the sample sheets, except for item levels in the corners of cells', () => {
    for (const [page, spec] of Object.entries(sampleSheets)) {
      for (const n of all(show(spec()))) {
        // What counts is the size after shrinking: a label of size 28 with a factor of 0.75
        // appears at 21 and fails.
        const text = n.getComponent(Label);
        if (text && n.parent?.name !== 'n_plate')
          expect(text.size * text.shrinkFactor, `${page}: ${text.text}`).toBeGreaterThanOrEqual(22);
      }
    }
  });
});

it("names of gear, items and heroes below cells aren't shrunk and don't overlap", () => {
  // `CAST` holds its rows directly, while a gear table keeps them under `rows`. Inside this
  // callback, `all` is a table and not the function above.
  const rows = [CAST, ...gear.map((table) => table.rows)].flatMap((all) => Object.values(all as object));
  const names = new Set(rows.map((row: { name?: string }) => row.name ?? '').filter(Boolean));
  // Makes sure that the names were really found, since an empty set would pass the check below.
  expect(names.size).toBeGreaterThan(300);
  const title = show(ui.cell('cell', { title: 'lbl_name' }))
    .findDeep('lbl_name')!
    .getComponent(Label)!;
  // One label is used for all names, as in a reused cell, so the shrinking or line breaks of one
  // name must not affect the next. The widths are compared before shrinking.
  const wrong = [...names].filter((name) => {
    ui.showNameBelow(title, name, 4);
    return title.lines.length > 2 || title.size * title.shrinkFactor < 22 || Math.max(...title.widths) > 126;
  });
  expect(wrong).toEqual([]);
  const inLines = (name: string): string => {
    ui.showNameBelow(title, name, 4);
    return title.lines.join('/');
  };
  // Long names break between words rather than after a fixed number of characters, and a dot stays
  // at the end of the first line.
  expect(['校队橄榄球盔', '老王家的菜刀', '皮匠金背心·强化'].map(inLines)).toEqual([
    '校队/橄榄球盔',
    '老王家的/菜刀',
    '皮匠金背心·/强化',
  ]);
});

/** The pop-ups in `src/views/start` and `src/views/settings`, as they look before their code runs. */
const startScreens = import.meta.glob<Record<string, { prefab?: NodeSpec }>>(
  '../../src/views/{start,settings}/layer_*.ts',
);

it.each(Object.entries(startScreens))('no buttons overlap in %s', async (path, load) => {
  const name = path.match(/layer_\w+/)![0];
  // Leaves out an inactive node together with everything below it.
  const visible = (n: Node): Node[] => (n.active ? [n, ...n.children.flatMap(visible)] : []);
  // Takes names that begin with `btn_`, except those that go on with `close`, and skips buttons
  // without a width.
  const buttons = visible(show((await load())[name].prefab!)).filter((n) => /^btn_(?!close)/.test(n.name) && n.width);
  const boxes = buttons.map((n) => ({ name: n.name, ...boxOf(n) }));
  // Compares each pair once. Overlaps of up to one unit are allowed: if one button ends at 100 and
  // its neighbour starts at 99.5, they don't clash, but at 98 they do, if they also overlap
  // vertically.
  const clashes = boxes.flatMap((a, i) =>
    boxes
      .slice(i + 1)
      .filter((b) => a.left < b.right - 1 && b.left < a.right - 1 && a.bottom < b.top - 1 && b.bottom < a.top - 1)
      .map((b) => `${a.name} and ${b.name}`),
  );
  expect(clashes).toEqual([]);
});

it('every picture used on the sample sheets exists', () => {
  const drawn = new Set(pictures.map((p) => p.path));
  const shown = Object.values(sampleSheets)
    .flatMap((spec) => all(instantiate(spec())))
    .map((n) => n.getComponent(Sprite)?.picture ?? '')
    .filter((path) => path.startsWith('img/ui/'));
  // Guards against an empty list, which would let the next line pass without checking anything.
  expect(shown.length).toBeGreaterThan(100);
  expect(shown.filter((path) => !drawn.has(path))).toEqual([]);
});

describe('screens', () => {
  it.each([TALL, TABLET])('reach the edges of a display of %i × %i pixels', (w, h) => {
    fitViewport(w, h);
    const node = show(
      ui.screen({ name: 'ui_test' }, [
        ui.list('n_list', { w: 700, top: 200, bottom: 100 }, [ui.card('n_row', { w: 680, h: 3000 })]),
        ui.footer('n_down', 100),
      ]),
    );
    const at = (name: string): Box => boxOf(node.findDeep(name)!);
    const { width, height } = viewport;
    // The origin is the centre of the display. The edges are therefore at half the viewport's
    // size, which is measured in units and not in the pixels given to `fitViewport`.
    expect(at('n_bg')).toEqual({ left: -width / 2, right: width / 2, bottom: -height / 2, top: height / 2 });
    expect(at('n_header').top).toBeCloseTo(height / 2);
    expect(at('btn_close').left).toBeCloseTo(16 - width / 2);
    expect(at('n_view')).toMatchObject({ top: height / 2 - 200, bottom: 100 - height / 2 });
    const list = node.findDeep('n_list')!.getComponent(ScrollView)!;
    expect(list.offset).toBeCloseTo(0);
    // The list starts 200 units below the top edge, and its first row another 12 units further
    // down.
    expect(at('n_row').top).toBeCloseTo(height / 2 - 200 - 12);
  });

  it('adapt when the window is resized', () => {
    const node = show(ui.footer('n_down', 100));
    fitViewport(...TALL);
    // The footer was placed for the old size, and gets one frame to move to the new edge.
    director.step(1 / 60);
    expect(boxOf(node).bottom).toBeCloseTo(-viewport.height / 2);
  });

  it('a pop-up is just tall enough for its content', () => {
    // An inner array puts its pieces side by side, so the two buttons share one line between the
    // text and the cost.
    const lines = [
      ui.label('lbl_text', LONG, { w: 400, wrap: true }),
      [ui.button('btn_no', '不'), ui.button('btn_yes', '好')],
      ui.cost('n_cost', { have: ['lbl_have', '12'], need: ['lbl_need', '/100'] }),
    ];
    const node = show(ui.popup({ name: 'layer_test', title: '提示' }, lines));
    const [panel, text, no, yes, cost] = ['n_panel', 'lbl_text', 'btn_no', 'btn_yes', 'n_cost'].map((name) =>
      boxOf(node.findDeep(name)!),
    );
    // Equal distances from the origin mean that the panel is centred vertically, whatever height
    // its content gives it.
    expect(panel.top).toBeCloseTo(-panel.bottom);
    expect(text.top).toBeLessThan(panel.top - 100);
    expect(no.top).toBeLessThan(text.bottom);
    expect(no.right).toBeLessThan(yes.left);
    expect(cost.top).toBeLessThan(yes.bottom);
    expect(cost.bottom).toBeGreaterThan(panel.bottom + 24);
  });
});

it('selecting a tab deselects the previous one', () => {
  const tabs = show(
    ui.tabs('n_tabs', [
      ['a', '一'],
      ['b', '二'],
    ]),
  );
  const picture = (n: Node): string => n.getComponent(Sprite)!.picture;
  ui.selectTab(tabs.children, 1);
  expect(tabs.children.map(picture)).toEqual(['img/ui/ui_tab_off', 'img/ui/ui_tab_on']);
});

describe('buttons', () => {
  const looks = (button: Node): string => button.getComponent(Sprite)!.picture.replace('img/ui/ui_small_', '');

  // Some texts have a colour of their own: '升级' stays green even if amber is requested. For '确定' a
  // request for red wins over its usual amber, and an unknown text simply gets the requested
  // colour.
  it.each([
    ['升级', undefined, 'green'],
    ['升级', 'amber', 'green'],
    ['确定', undefined, 'amber'],
    ['确定', 'red', 'red'],
    ['使用中', undefined, 'on'],
    ['一句没人知道的话', 'cream', 'cream'],
  ] as const)('have the right colour (text: %s, requested colour: %s, result: %s)', (word, tone, expected) => {
    expect(looks(show(ui.button('btn', word, { size: 'small', tone })))).toBe(expected);
  });

  it('are flat with a red price while they are unavailable, and raised again afterwards', () => {
    const button = show(ui.button('btn', '购买', { size: 'small', price: { icon: 'gift', text: 280 }, badge: true }));
    const price = button.findDeep('lbl_cost')!;
    // Describes the background, whether the first child is dimmed, and the colour of the price.
    const state = (): unknown[] => [looks(button), button.children[0].opacity < 255, price.color];
    ui.setAvailableLook(button, false);
    expect(state()).toEqual(['flat_green', true, ui.COLOR.unaffordable]);
    // The red dot must stay fully visible while the rest of the button is dimmed.
    expect(button.findDeep('img_hongdian')!.opacity).toBe(255);
    ui.setAvailableLook(button, true);
    expect(state()).toEqual(['green', false, ui.COLOR.light]);
    ui.setAvailableLook(button, false);
    // The new text replaces the unavailable look: the button becomes grey instead of flat green,
    // and its first child is no longer dimmed.
    ui.setButtonText(button, '已领取');
    expect(state()).toEqual(['grey', false, expect.any(Number)]);
  });
});

it('small text has a contrast of at least 4.5:1 on panels, cards and slate', () => {
  const { COLOR: c, NAME_COLOR } = ui;
  // Calculates the relative luminance as defined by WCAG, from 0 for black to 1 for white.
  const light = (colour: number): number =>
    [0.2126, 0.7152, 0.0722].reduce((sum, weight, i) => {
      // The shifts are 16, 8 and 0, for red, green and blue. The colour 0xfbf1dc is split into
      // 251, 241 and 220.
      const part = ((colour >> (16 - 8 * i)) & 255) / 255;
      return sum + weight * (part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4);
    }, 0);
  const contrast = (a: number, b: number): number => {
    // Sorting makes the result independent of the order of the arguments, and never less than 1.
    // Black and white give (1 + 0.05) / (0 + 0.05) = 21.
    const [dark, bright] = [light(a), light(b)].sort((x, y) => x - y);
    return (bright + 0.05) / (dark + 0.05);
  };
  const grounds = {
    panel: 0xfbf1dc,
    ground: c.ground,
    card: c.card,
    sunny: c.sunny,
    fresh: c.fresh,
    cool: c.cool,
    muted: c.muted,
    well: c.well,
  };
  const letters = { ink: c.ink, strong: c.strong, soft: c.soft, good: c.good, bad: c.bad };
  const dark = { slate: c.slate };
  const onDark = { light: c.light, pale: c.pale };
  // Tries each colour of the first group on each ground of the second, and describes the pairs
  // below 4.5 with their ratio.
  const tooPale = ([colours, on]: readonly [Record<string, number>, Record<string, number>]): string[] =>
    Object.entries(colours).flatMap(([name, colour]) =>
      Object.entries(on)
        .filter(([, ground]) => contrast(colour, ground) < 4.5)
        .map(([ground, under]) => `${name} on ${ground}: ${contrast(colour, under).toFixed(2)}`),
    );
  const names = Object.fromEntries(NAME_COLOR.onLight.map((colour, quality) => [`name ${quality}`, colour]));
  const cards = { panel: grounds.panel, card: c.card };
  expect([[letters, grounds] as const, [onDark, dark] as const, [names, cards] as const].flatMap(tooPale)).toEqual([]);
});
