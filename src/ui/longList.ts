import { Component, Layout, ScrollView, type Node } from '../engine';
import { CELL } from './cells';

interface Cells<T> {
  /** Of a cell. */
  w?: number;
  h?: number;
  /** Takes a cell out of its pool and fills it. */
  take(item: T): Node;
  /** The cell has left the window, or its item the list. */
  give(cell: Node): void;
}

/** Rows beyond the window that exist already. */
const AHEAD = 1;

/** A grid of hundreds of cells, of which only those in sight exist. Made by `longList`. */
export class LongList<T> extends Component {
  private readonly scroll = this.node.getComponent(ScrollView)!;
  private readonly grid = this.scroll.content.getComponent(Layout)!;
  private readonly shown = new Map<T, Node>();
  private items: readonly T[] = [];
  private cells!: Cells<T>;
  /** First row that exists, and the window's height then. */
  private first = 0;
  private height = 0;

  /** @internal */
  _fillWith(cells: Cells<T>): this {
    this.cells = cells;
    this.grid.enabled = false;
    return this;
  }

  /** An item that was there before keeps its cell, wherever it stands now: hand out new ones for what has changed. */
  show(items: readonly T[]): void {
    this.items = items;
    const { grid, scroll } = this;
    const rows = Math.ceil(items.length / this.columns);
    scroll.content.height = grid.top + grid.bottom + Math.max(0, rows * this.step - grid.spacingY);
    this.refresh();
  }

  /** Gives all cells back: for who closes, or lends them to another screen. */
  clear(): void {
    this.show([]);
  }

  /** Where the middle of a cell lies in the content, whether it exists or not. */
  placeOf(index: number): { x: number; y: number } {
    const { w = CELL, h = CELL } = this.cells;
    const { left, top, spacingX } = this.grid;
    const column = index % this.columns;
    const row = Math.floor(index / this.columns);
    return {
      x: left + column * (w + spacingX) + (w - this.scroll.content.width) / 2,
      y: -top - row * this.step - h / 2,
    };
  }

  override update(): void {
    if (this.rowAt(this.scroll.offset) !== this.first || this.scroll.view.height !== this.height) this.refresh();
  }

  private get columns(): number {
    const { left, right, spacingX } = this.grid;
    const room = this.scroll.content.width - left - right + spacingX;
    return Math.max(1, Math.floor((room + 1e-3) / ((this.cells.w ?? CELL) + spacingX)));
  }

  private get step(): number {
    return (this.cells.h ?? CELL) + this.grid.spacingY;
  }

  private rowAt(offset: number): number {
    return Math.max(0, Math.floor((offset - this.grid.top) / this.step) - AHEAD);
  }

  private refresh(): void {
    const { items, shown, scroll, columns } = this;
    this.first = this.rowAt(scroll.offset);
    this.height = scroll.view.height;
    const from = this.first * columns;
    const rows = Math.ceil(this.height / this.step) + 1 + 2 * AHEAD;
    const near = new Set(items.slice(from, from + rows * columns));
    for (const [item, cell] of shown) {
      if (near.has(item)) continue;
      shown.delete(item);
      this.cells.give(cell);
    }
    let index = from;
    for (const item of near) {
      let cell = shown.get(item);
      if (!cell) {
        shown.set(item, (cell = this.cells.take(item)));
        scroll.content.addChild(cell);
      }
      const { x, y } = this.placeOf(index++);
      cell.setPosition(x, y);
    }
  }
}

/** Fills a `list` with `columns`. Each item stands in it once. */
export const longList = <T>(scroll: ScrollView, cells: Cells<T>): LongList<T> =>
  (scroll.node.addComponent(LongList) as LongList<T>)._fillWith(cells);
