/*
 * Exercises the layout, paging, scrolling and text field components on real nodes, in an empty
 * scene that is set up again before each test. Specs passed to `add` build the nodes, `input`
 * calls play the finger or the mouse wheel, and `frames` advances the engine so that layouts,
 * drags and animations take effect. The assertions then read positions, sizes and offsets, so the
 * order of input calls and frames decides what a gesture means.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import {
  Component,
  component,
  EditBox,
  input,
  Label,
  Layout,
  Node,
  PageView,
  ScrollView,
  type NodeSpec,
} from '../../src/engine';
import { add, emptyScene, frames } from './scene';

let scene: Node;
beforeEach(() => {
  scene = emptyScene();
});

describe('a layout', () => {
  // Cells are 100 × 50 unless their spec says otherwise. One frame runs before the node is
  // returned, so that the layout has placed them by then.
  const make = (props: Partial<Layout>, cells: NodeSpec[], spec: NodeSpec = {}): Node => {
    const node = add({
      ...spec,
      components: [component(Layout, props)],
      children: cells.map((c) => ({ width: 100, height: 50, ...c })),
    });
    frames(1);
    return node;
  };
  // Sorts a copy by name, so that the expected lists don't depend on the draw order and the node's
  // own list of children isn't reordered.
  const places = (node: Node): [string, number, number][] =>
    [...node.children].sort((a, b) => (a.name < b.name ? -1 : 1)).map((c) => [c.name, c.x, c.y]);

  it('arranges its active children in a row in draw order, and ignores their scale and y position', () => {
    const row = make({ type: 'row', spacingX: 10, left: 5 }, [
      { name: 'a', y: -100 },
      { name: 'b', zIndex: -1, scale: 3 },
      { name: 'c', active: false, x: 7 },
      { name: 'd', opacity: 0, anchorX: 0 },
    ]);
    // Left padding of 5, three cells of 100 and two gaps of 10. The inactive `c` takes no room,
    // the transparent `d` does, and `b` counts as 100 wide despite its scale.
    expect(row.width).toBe(325);
    // The left edge is at -162.5. `b` has the lowest zIndex, so it comes first and spans -157.5 to
    // -57.5, with its centre at -107.5. `a` follows around 2.5. `d` begins at 62.5, which is also
    // its x because it is anchored at its left side.
    expect(places(row)).toEqual([
      ['a', 2.5, -100],
      ['b', -107.5, 0],
      ['c', 7, 0],
      ['d', 62.5, 0],
    ]);
  });

  it('can become a grid that starts at its top edge and grows with its content', () => {
    const cells = ['a', 'b', 'c', 'd', 'e'].map((name) => ({ name, y: -100 }));
    const list = make({ type: 'row' }, cells, { anchorY: 1 });
    const layout = list.getComponent(Layout)!;
    // Two cells and one gap need 210 units, so this width gives two columns.
    list.width = 220;
    Object.assign(layout, { type: 'grid', spacingX: 10, spacingY: 40, top: 45 });
    frames(1);
    expect(list.height).toBe(45 + 3 * 50 + 2 * 40);
    // With the anchor at the top, the first row is centred at -(45 + 25) = -70, and each further
    // row is 50 + 40 = 90 lower. The left edge is at -110, which puts the columns at -60 and 50.
    expect(places(list).map(([, x, y]) => [x, y])).toEqual([
      [-60, -70],
      [50, -70],
      [-60, -160],
      [50, -160],
      [-60, -250],
    ]);
  });

  it('is up to date before the timers of the next frame run, and so is a layout around it', () => {
    const outer = make({ type: 'column', spacingY: 5 }, []);
    const inner = add({ components: [component(Layout)], width: 10 }, outer);
    add({ height: 1, width: 10 }, outer);
    frames(1);
    let seen: number[] = [];
    class Look extends Component {}
    // The timer is due in the very next frame and reads both heights when it fires, so an outdated
    // layout would show up in `seen`.
    scene.addComponent(Look).scheduleOnce(() => (seen = [inner.height, outer.height]), 0.001);
    add({ height: 30 }, inner);
    add({ height: 30 }, inner);
    frames(1);
    // The inner layout holds 2 × 30 = 60. The outer one adds a gap of 5 and a child of 1, and
    // reaches 66 only if the inner layout is updated first.
    expect(seen).toEqual([60, 66]);
  });

  it('changes nothing while it is disabled, and updates once when it is enabled again', () => {
    const list = make({}, [{ name: 'a' }, { name: 'b' }]);
    const layout = list.getComponent(Layout)!;
    layout.enabled = false;
    const [a, b] = list.children;
    a.y = 500;
    add({ height: 50 }, list);
    a.zIndex = 1;
    frames(2);
    expect([a.y, list.height]).toEqual([500, 100]);
    layout.enabled = true;
    frames(1);
    // The top edge is at 75. `b` comes first at 50, the added cell is at 0, and `a` is last at -50
    // because of its zIndex of 1.
    expect([list.height, b.y, a.y]).toEqual([150, 50, -50]);
  });
});

it('a swipe or a call to `showPage` turns the pages, and the dots show the current page', () => {
  const node = add({
    group: 'ui',
    width: 600,
    height: 200,
    components: [component(PageView)],
    children: [{ width: 600, height: 200, children: [{}] }, { children: [{ name: 'dot', width: 10 }] }],
  });
  const view = node.getComponent(PageView)!;
  view.indicator = node.children[1];
  const turned: number[] = [];
  node.on('pageturned', () => turned.push(view.page));
  for (let i = 0; i < 3; i++) view.addPage(new Node(`page ${i}`));
  // A page counts as shown if its origin is within one unit of the middle. The number after its
  // name is the index of the bright dot.
  const shown = (): string[] =>
    view.pages.filter((p) => Math.abs(p.toWorld(0, 0).x) < 1).map((p) => `${p.name}, ${bright()}`);
  const bright = (): number => view.indicator!.children.findIndex((dot) => dot.active && dot.opacity === 255);
  expect(shown()).toEqual(['page 0, 0']);
  input.down(1, 0, 0);
  for (let x = -20; x >= -100; x -= 20) {
    input.move(1, x, 0);
    frames(1);
  }
  input.up(1);
  frames(20);
  expect(shown()).toEqual(['page 1, 1']);
  view.showPage(2);
  frames(20);
  // `turned` still holds only the page reached by the swipe, as `showPage` emits no `pageturned`.
  expect([shown(), turned]).toEqual([['page 2, 2'], [1]]);
  view.removeAllPages();
  view.addPage(new Node('new'));
  // With a single page, no dot is both active and fully opaque, hence -1.
  expect(shown()).toEqual(['new, -1']);
});

/** Creates a scroll view of 600 × 300 units, and scrolls it to the top. */
function showList(content: NodeSpec): ScrollView {
  const list = add({
    group: 'ui',
    width: 600,
    height: 300,
    components: [component(ScrollView)],
    children: [{ width: 600, height: 300, children: [{ width: 600, ...content }] }],
  }).getComponent(ScrollView)!;
  list.scrollToTop();
  return list;
}

it('the mouse wheel scrolls the list that contains a page view, but not the pages', () => {
  const pages = {
    width: 600,
    height: 200,
    components: [component(PageView)],
    children: [{ width: 600, height: 200, children: [{}] }],
  };
  // At the top of the list, the centre of the content is at 150 - 450 = -300. The page view at 350
  // therefore lies around y = 50, under the wheel event below.
  const list = showList({ height: 900, children: [{ ...pages, y: 350 }] });
  const view = list.content.children[0].getComponent(PageView)!;
  for (let i = 0; i < 3; i++) view.addPage(new Node(`page ${i}`));
  input.wheel(0, 50, 0, 100);
  frames(30);
  expect([list.offset, view.offset]).toEqual([100, 0]);
});

it('a list that is flung past its end bounces back immediately, and stops at its end', () => {
  const list = showList({ height: 500 });
  input.down(1, 0, -100);
  for (let y = -100; y <= 100; y += 40) {
    input.move(1, 0, y);
    frames(1);
  }
  input.up(1);
  // Each element runs one frame first and then reads the offset, so `way` is the path after the
  // finger is lifted.
  const way = Array.from({ length: 60 }, () => (frames(1), list.offset));
  const turn = way.indexOf(Math.max(...way));
  // Content of 500 in a view of 300 can scroll by 200, so the list must overshoot by more than 50
  // and still come to rest at exactly 200.
  expect(way[turn]).toBeGreaterThan(250);
  expect(turn).toBeLessThan(8);
  expect(way.at(-1)).toBe(200);
});

it('a list keeps scrolling after a quick flick, but not if the finger had stopped before it was lifted', () => {
  const list = showList({ height: 5000 });
  const drag = (): void => {
    input.down(1, 0, -100);
    // The finger covers 200 units without a frame in between, so an offset above 300 can only come
    // from momentum.
    for (let y = -60; y <= 100; y += 40) input.move(1, 0, y);
  };
  drag();
  input.up(1);
  frames(30);
  expect(list.offset).toBeGreaterThan(300);
  list.scrollToTop();
  drag();
  // The finger rests here before it is lifted, which must use up the speed of the drag and leave
  // just its 200 units.
  frames(30);
  input.up(1);
  frames(30);
  expect(list.offset).toBeCloseTo(200, 0);
});

it('a row of cards always snaps to a card', () => {
  const row = { width: 2100, height: 200, anchorX: 0 };
  const node = add({
    group: 'ui',
    width: 600,
    height: 200,
    components: [component(ScrollView, { horizontal: true, step: 500 })],
    children: [{ width: 600, height: 200, children: [row] }],
  });
  const view = node.getComponent(ScrollView)!;
  view.scrollToTop();
  /**
   * Swipes by `way` units, and holds the finger still for `still` frames before lifting it. Returns the scroll offset
   * at which the row stops.
   */
  const swipe = (way: number, still: number): number => {
    input.down(1, 0, 0);
    for (let i = 1; i <= 10; i++) {
      input.move(1, (way * i) / 10, 0);
      frames(1);
    }
    frames(still);
    input.up(1);
    frames(30);
    return view.offset;
  };
  // The row can scroll by 1500, with stops every 500. A quick swipe of 100 goes on to the next
  // card, but after a pause the nearest card wins: 600 returns to 500, while 800 goes on to 1000.
  // The fifth swipe is already at the end and stays there.
  const rests = [swipe(-100, 0), swipe(-100, 30), swipe(-300, 30), swipe(-450, 0), swipe(-300, 0), swipe(100, 0)];
  expect(rests).toEqual([500, 500, 1000, 1500, 1500, 1000]);
});

it('a text field shows its placeholder while it is empty, and limits the length of its text', () => {
  const box = add({
    components: [component(EditBox, { placeholder: '请输入名字', maxLength: 3 })],
    children: [{ components: [component(Label)] }],
  }).getComponent(EditBox)!;
  expect(box.label.text).toBe('请输入名字');
  // Four characters, of which the first three are kept.
  box.text = '夜营的人';
  expect([box.text, box.label.text]).toEqual(['夜营的', '夜营的']);
});
