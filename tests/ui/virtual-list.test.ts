/*
 * Checks that a virtual list builds cells only for the rows near the visible part of a scroll
 * view, spreads this work over several frames when time is short, and reuses cells when it scrolls
 * or its items change. The tests give it items, move the scroll view, run frames, and then look at
 * the children of the content node.
 */
import { expect, it } from 'vitest';
import { env, Node, ScrollView } from '../../src/engine';
import { CELL, list, virtualList } from '../../src/ui';
import { add, emptyScene, frames } from '../engine/scene';

it('a long list contains only the visible cells and their neighbours, and keeps the cell of an item that moves', () => {
  emptyScene();
  const scroll = add(list('n_list', { w: 600, h: 500, columns: 4, gap: 10 })).getComponent(ScrollView)!;
  const items = Array.from({ length: 300 }, (_, id) => ({ id }));
  const free: Node[] = [];
  let made = 0;
  const rows = virtualList<{ id: number }>(scroll, {
    create({ id }) {
      // Counting only when the pool is empty makes `made` the number of nodes ever created, not of
      // cells shown.
      const cell = free.pop() ?? (made++, new Node());
      cell.name = String(id);
      return cell;
    },
    release(cell) {
      cell.removeFromParent();
      free.push(cell);
    },
  });
  const names = (): number[] => scroll.content.children.map((cell) => Number(cell.name)).sort((a, b) => a - b);
  rows.show(items);
  expect([names().length < 40, names()[0]]).toEqual([true, 0]);
  // 300 items in 4 columns make 75 rows. The last row has no gap below it, 24 is the padding at
  // both ends together, and 500 is the visible height.
  expect(scroll.maxOffset).toBeCloseTo(75 * (CELL + 10) - 10 + 24 - 500);

  scroll.scrollTo(scroll.maxOffset);
  frames(2);
  expect(names().at(-1)).toBe(299);
  const lowest = Math.min(...scroll.content.children.map((cell) => cell.y + scroll.content.y - CELL / 2));
  expect(lowest).toBeCloseTo(-500 + 12);
  expect(made).toBeLessThan(45);

  scroll.scrollToTop();
  frames(2);
  const first = scroll.content.getChildByName('7')!;
  rows.show([items[7], ...items.slice(0, 7)]);
  expect(scroll.content.getChildByName('7')).toBe(first);
  expect({ x: first.x, y: first.y }).toEqual(rows.placeOf(0));
  rows.clear();
  expect([names(), scroll.content.height]).toEqual([[], 24]);
});

it('a frame without spare time creates only one visible row, and the others follow in the next frames', () => {
  emptyScene();
  const { perfNow } = env;
  let now = 0;
  // Each reading of the clock is a second later than the last, so any time budget for a frame
  // looks spent at once.
  env.perfNow = () => (now += 1000);
  frames(1);
  const scroll = add(list('n_list', { w: 600, h: 400, columns: 4, gap: 10 })).getComponent(ScrollView)!;
  const rows = virtualList<number>(scroll, {
    make: () => new Node(),
    fill: (cell, item) => (cell.name = String(item)),
  });
  rows.show(Array.from({ length: 300 }, (_, i) => i));
  // The same array is read again after each frame, so this relies on the node changing its
  // children in place.
  const { children } = scroll.content;
  const counts = [children.length];
  while (counts.length < 4) counts.push((frames(1), children.length));
  env.perfNow = perfNow;
  expect(counts).toEqual([4, 8, 12, 16]);
  expect(children.map(({ name }) => name)).toEqual(Array.from({ length: 16 }, (_, i) => String(i)));
  frames(20);
  expect(children.length).toBeGreaterThan(20);
});

it('cells are reused for other items, and each is filled only once when the items change', () => {
  emptyScene();
  const scroll = add(list('n_list', { w: 600, h: 500, columns: 1, cell: 600 })).getComponent(ScrollView)!;
  let made = 0;
  let filled: number[] = [];
  const rows = virtualList<number>(scroll, {
    w: 600,
    make: () => (made++, new Node()),
    fill: (cell, item) => (filled.push(item), (cell.name = String(item))),
  });
  const all = Array.from({ length: 50 }, (_, i) => i);
  rows.show(all);
  frames(3);
  scroll.scrollTo(scroll.maxOffset);
  frames(3);
  scroll.scrollToTop();
  frames(3);
  expect(made).toBeLessThan(15);
  expect(rows.cellOf(0)!.name).toBe('0');
  filled = [];
  rows.refill([50, 1, 2]);
  // Items 1 and 2 were shown before, yet each is filled again, once. The default sort compares
  // numbers as text, which gives the same order for these three.
  expect(filled.sort()).toEqual([1, 2, 50]);
  expect(scroll.content.children).toHaveLength(3);
});
