import { Component, director, Layout, NodePool, ScrollView, prerenderTexts, type Node } from '../engine';
import { CELL } from './cells';

interface CellSize {
  w?: number;
  h?: number;
}
/** Cells that the caller creates and disposes of. */
interface BorrowedCells<T> extends CellSize {
  create(item: T): Node;
  /** Called when the cell is no longer visible, or when its item has been removed from the list. */
  release(cell: Node): void;
}
/** Cells that the list creates with `make`. When a cell is no longer visible, it is reused for another item. */
interface OwnCells<T> extends CellSize {
  make(): Node;
  fill(cell: Node, item: T): void;
}

/** Number of rows created in advance at each end of the visible area. */
const ROWS_AHEAD = 2;
/** Maximum number of cells created in advance per frame, and of glyphs prerendered for each cell. */
const CELLS_AHEAD = 2;
const GLYPHS_AHEAD = 12;

/**
 * A scrolling grid or horizontal row for hundreds of items. Only the cells in and near the visible area exist. Create
 * it with `virtualList`.
 */
export class VirtualList<T> extends Component {
  private readonly scroll = this.node.getComponent(ScrollView)!;
  private readonly grid = this.scroll.content.getComponent(Layout)!;
  private readonly shown = new Map<T, Node>();
  private items: readonly T[] = [];
  private readonly pool = new NodePool();
  private cells!: BorrowedCells<T> | OwnCells<T>;
  /** Index of the first visible row, and length of the visible area, at the last update. */
  private first = 0;
  private length = 0;
  /** Whether more cells must be created in the next frames. */
  private isIncomplete = false;

  /** @internal */
  _fillWith(cells: BorrowedCells<T> | OwnCells<T>): this {
    this.cells = cells;
    this.grid.enabled = false;
    return this;
  }

  override onDestroy(): void {
    this.pool.clear();
  }

  /** Replaces the list's items. If an item was already in the list, its cell is kept and not refilled. */
  show(items: readonly T[]): void {
    this.items = items;
    const { grid, scroll, gap } = this;
    const rows = Math.ceil(items.length / this.columns);
    const length = Math.max(0, rows * this.step - gap);
    if (scroll.horizontal) scroll.content.width = grid.left + grid.right + length;
    else scroll.content.height = grid.top + grid.bottom + length;
    this.refresh();
  }

  /**
   * Like `show`, but also refills the existing cells, because their items may have changed. Only for lists that create
   * their own cells.
   */
  refill(items: readonly T[] = this.items): void {
    const { fill } = this.cells as OwnCells<T>;
    const before = [...this.shown];
    this.show(items);
    for (const [item, cell] of before) if (this.shown.get(item) === cell) fill(cell, item);
  }

  /** Returns the cell of an item, or undefined if the cell doesn't exist at the moment. */
  cellOf(item: T): Node | undefined {
    return this.shown.get(item);
  }

  /** Removes all items and releases their cells, for example when the screen closes. */
  clear(): void {
    this.show([]);
  }

  /** Returns the centre of a cell relative to the content. The cell doesn't have to exist. */
  placeOf(index: number): { x: number; y: number } {
    const { w = CELL, h = CELL } = this.cells;
    const { left, top, spacingX } = this.grid;
    if (this.scroll.horizontal) return { x: left + index * this.step + w / 2, y: 0 };
    const column = index % this.columns;
    const row = Math.floor(index / this.columns);
    return {
      x: left + column * (w + spacingX) + (w - this.scroll.content.width) / 2,
      y: -top - row * this.step - h / 2,
    };
  }

  override update(): void {
    if (this.rowAt(this.scroll.offset) !== this.first || this.windowLength !== this.length) this.refresh();
    else if (this.isIncomplete) this.fill();
  }

  private get windowLength(): number {
    const { horizontal, view } = this.scroll;
    return horizontal ? view.width : view.height;
  }

  private get columns(): number {
    if (this.scroll.horizontal) return 1;
    const { left, right, spacingX } = this.grid;
    const room = this.scroll.content.width - left - right + spacingX;
    return Math.max(1, Math.floor((room + 1e-3) / ((this.cells.w ?? CELL) + spacingX)));
  }

  /** Gap between two rows. */
  private get gap(): number {
    return this.scroll.horizontal ? this.grid.spacingX : this.grid.spacingY;
  }
  private get step(): number {
    const { w = CELL, h = CELL } = this.cells;
    return (this.scroll.horizontal ? w : h) + this.gap;
  }

  private rowAt(offset: number): number {
    const before = this.scroll.horizontal ? this.grid.left : this.grid.top;
    return Math.max(0, Math.floor((offset - before) / this.step));
  }

  /** Returns the range of visible items, extended by `more` rows at both ends. */
  private rangeAround(more: number): { from: number; to: number } {
    const { items, first, columns } = this;
    const rows = Math.ceil(this.length / this.step) + 1;
    return { from: Math.max(0, first - more) * columns, to: Math.min(items.length, (first + rows + more) * columns) };
  }

  private refresh(): void {
    const { items, shown, scroll } = this;
    this.first = this.rowAt(scroll.offset);
    this.length = this.windowLength;
    const { from, to } = this.rangeAround(ROWS_AHEAD);
    const visible = new Set(items.slice(from, to));
    for (const [item, cell] of shown) {
      if (visible.has(item)) continue;
      shown.delete(item);
      this.releaseCell(cell);
    }
    this.fill();
  }

  private createCell(item: T): Node {
    const { cells } = this;
    if ('create' in cells) return cells.create(item);
    const cell = this.pool.get() ?? cells.make();
    cells.fill(cell, item);
    return cell;
  }
  private releaseCell(cell: Node): void {
    if ('release' in this.cells) this.cells.release(cell);
    else this.pool.put(cell);
  }

  /**
   * Creates at least one row of the missing visible cells, and more if the frame has time left. Also creates a few
   * cells outside the visible area in advance.
   */
  private fill(): void {
    const { items, shown, scroll } = this;
    const visible = this.rangeAround(0);
    const { from, to } = this.rangeAround(ROWS_AHEAD);
    let cellsLeft = CELLS_AHEAD;
    let made = 0;
    this.isIncomplete = false;
    for (let i = from; i < to; i++) {
      const item = items[i];
      const existing = shown.get(item);
      const isVisible = i >= visible.from && i < visible.to;
      if (!existing && (isVisible ? made >= this.columns && !director.hasTime() : this.isIncomplete || !cellsLeft)) {
        this.isIncomplete = true;
        continue;
      }
      const cell = existing ?? this.createCell(item);
      const { x, y } = this.placeOf(i);
      cell.setPosition(x, y);
      if (existing) continue;
      shown.set(item, cell);
      scroll.content.addChild(cell);
      made++;
      if (isVisible) continue;
      cellsLeft--;
      prerenderTexts(cell, GLYPHS_AHEAD);
    }
  }
}

/** Makes a list virtual. It must be horizontal or have `columns`, and each item may occur only once. */
export const virtualList = <T>(scroll: ScrollView, cells: BorrowedCells<T> | OwnCells<T>): VirtualList<T> =>
  (scroll.node.addComponent(VirtualList) as VirtualList<T>)._fillWith(cells);
