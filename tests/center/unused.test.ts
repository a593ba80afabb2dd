/*
 * Tests a recycling list and a frame animator on the real engine classes. The list tests build a
 * small scene, scroll it and read back which rows lie inside the window. The animation tests
 * advance time by hand and write down the frame shown after each step.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { Component, component, director, instantiate, Node, ScrollView, Sprite, type Frame } from '../../src/engine';
import { AniMgr } from '../../src/center/unused/AniMgr';
import { com_scroll } from '../../src/center/unused/com_scroll';

class pre_row extends Component {
  entry = -1;
  setData(entry: number): void {
    this.entry = entry;
  }
}

afterEach(() => director._reset());

/** Creates a list with a window of 100 × 100 and rows of 40 × 25. */
function listOf(length: number, horizontal: boolean): Node {
  const pbTempItem = { name: 'pre_row', type: pre_row, spec: { width: 40, height: 25 } };
  const size = { width: 100, height: 100 };
  const list = instantiate({
    ...size,
    children: [{ ...size, children: [size] }],
    components: [component(ScrollView, { horizontal }), component(com_scroll, { pbTempItem, onPageNum: 4 })],
  });
  director.runScene(list);
  // The scene must be running before the list receives its entries, which are the numbers from 0
  // to length - 1.
  list.getComponent(com_scroll)!.setData([...Array(length).keys()]);
  return list;
}

/** Returns the entry of each visible row, and the distance of the row from the start of the window. */
function seen(list: Node): [entry: number, from: number][] {
  const { view, horizontal } = list.getComponent(ScrollView)!;
  return view.children[0].children
    .filter((row) => row.active)
    .map((row): [number, number] => {
      const { entry } = row.getComponent(pre_row)!;
      // Positions refer to a row's centre, and the window reaches from -50 to 50. A row at worldX
      // -30 has its left edge at -50, so its distance is 0. Vertically, worldY 37.5 puts the top
      // edge at 50, again 0.
      return [entry, horizontal ? row.worldX - 20 + 50 : 50 - row.worldY - 12.5];
    })
    .filter(([, from]) => from > (horizontal ? -40 : -25) && from < 100)
    .sort(([a], [b]) => a - b);
}

it.each([
  ['down', false, 25, 4],
  ['sideways', true, 40, 3],
])(
  'a long list that scrolls %s shows every entry at the right position with only five nodes',
  (_, horizontal, size, fitting) => {
    const list = listOf(1000, horizontal);
    const scroll = list.getComponent(ScrollView)!;
    const end = 1000 * size - 100;
    // The offsets include long jumps in both directions, so rows must be reassigned correctly
    // without passing the entries between.
    for (const offset of [0, 10, 60, 20_000, 500, end]) {
      scroll.scrollTo(offset);
      const first = Math.floor(offset / size);
      const rows = seen(list);
      expect(rows.slice(0, fitting)).toEqual(
        Array.from({ length: fitting }, (_, i) => [first + i, expect.closeTo((first + i) * size - offset, 3)]),
      );
    }
    expect(scroll.content.children).toHaveLength(5);
  },
);

it('a short list hides unused nodes, and new entries replace the old ones', () => {
  const list = listOf(9, false);
  const scroll = list.getComponent(ScrollView)!;
  // Scrolled to the end, the list must return to its start when only two entries remain.
  scroll.scrollTo(scroll.maxOffset);
  list.getComponent(com_scroll)!.setData([7, 8]);
  expect(seen(list)).toEqual([
    [7, 0],
    [8, 25],
  ]);
});

describe('animated pictures', () => {
  const frames = ['a', 'b', 'c'].map((name) => ({ name, width: 1, height: 1 }) as Frame);
  const ani = new AniMgr();
  const play = (shown: Node, steps: number): string =>
    Array.from({ length: steps }, () => {
      // Time advances before the frame is read, so the string begins with the second frame. A dash
      // stands for a node that is hidden or destroyed.
      ani.update(0.1);
      return shown.valid && shown.active ? shown.getComponent(Sprite)!.frame!.name : '-';
    }).join('');

  it('are shown one after another and then disappear', () => {
    const next = vi.fn();
    expect(play(ani.playAtlas(frames, next, 2), 7)).toBe('bcabc--');
    expect(next).toHaveBeenCalledOnce();
  });

  it("can be replayed if their node isn't destroyed at the end, and pause while they are hidden", () => {
    const shown = ani.playAtlas(frames, undefined, 1, 0.1, false);
    // With the last argument false, the node is only hidden at the end, so replay can start it
    // again from the first frame.
    expect(play(shown, 3)).toBe('bc-');
    ani.replay(shown);
    shown.opacity = 0;
    expect(play(shown, 2)).toBe('aa');
    shown.opacity = 255;
    expect(play(shown, 1)).toBe('b');
  });
});
