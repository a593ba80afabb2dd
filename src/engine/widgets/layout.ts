import { Component } from '../component';
import { director } from '../director';
import type { Node } from '../node';

const layouts: Layout[] = [];
director._onTestReset(() => (layouts.length = 0));

/**
 * Arranges the active children in draw order, as a row, a column, or a grid whose rows are as wide as the node. The
 * node's size is adjusted to its children, ignoring their scales. A row doesn't change the children's y, and a column
 * doesn't change their x.
 */
export class Layout extends Component {
  readonly type: 'row' | 'column' | 'grid' = 'column';
  /** Horizontal gap between children. `spacingY` is the vertical gap. */
  readonly spacingX: number = 0;
  readonly spacingY: number = 0;
  /** Distances between the node's edges and its children. */
  readonly top: number = 0;
  readonly bottom: number = 0;
  readonly left: number = 0;
  readonly right: number = 0;
  private stale = true;
  private isPlacing = false;
  private wasEnabled = true;

  constructor(node: Node) {
    super(node);
    this.node._onLayoutChange = () => {
      if (!this.isPlacing) this.stale = true;
    };
  }

  set(to: Partial<Pick<Layout, 'type' | 'spacingX' | 'spacingY' | 'top' | 'bottom' | 'left' | 'right'>>): void {
    Object.assign(this, to);
    this.stale = true;
  }

  override onLoad(): void {
    layouts.push(this);
  }

  override onDestroy(): void {
    this.node._onLayoutChange = null;
    const i = layouts.indexOf(this);
    if (i >= 0) layouts.splice(i, 1);
  }

  /**
   * @internal Arranges the children if anything has changed or if the layout has just been enabled. Returns whether the
   * children were arranged.
   */
  _refreshIfStale(): boolean {
    const on = this.enabled;
    if (on && !this.wasEnabled) this.stale = true;
    this.wasEnabled = on;
    if (!on || !this.stale || !this.node.live) return false;
    this.refresh();
    return true;
  }

  /** Arranges the children immediately instead of later in the frame. */
  refresh(): void {
    this.stale = false;
    this.isPlacing = true;
    this.node.sortChildren();
    if (this.type === 'row') this.placeRow();
    else if (this.type === 'column') this.placeColumn();
    else this.placeGrid();
    this.isPlacing = false;
  }

  private placeRow(): void {
    const { node } = this;
    const shown = node.children.filter((c) => c.active);
    let width = this.left + this.right + this.spacingX * Math.max(0, shown.length - 1);
    for (const c of shown) width += c.width;
    node.width = width;
    let x = -node.anchorX * width + this.left;
    for (const c of shown) {
      c.x = x + c.anchorX * c.width;
      x += c.width + this.spacingX;
    }
  }

  private placeColumn(): void {
    const { node } = this;
    const shown = node.children.filter((c) => c.active);
    let height = this.top + this.bottom + this.spacingY * Math.max(0, shown.length - 1);
    for (const c of shown) height += c.height;
    node.height = height;
    let y = (1 - node.anchorY) * height - this.top;
    for (const c of shown) {
      c.y = y - (1 - c.anchorY) * c.height;
      y -= c.height + this.spacingY;
    }
  }

  private placeGrid(): void {
    const { node } = this;
    const rows: { cells: Node[]; height: number }[] = [];
    const room = node.width - this.left - this.right + 1e-3;
    let used = 0;
    for (const c of node.children) {
      if (!c.active) continue;
      let row = rows.at(-1);
      if (!row || used + this.spacingX + c.width > room) {
        rows.push((row = { cells: [], height: 0 }));
        used = -this.spacingX;
      }
      row.cells.push(c);
      row.height = Math.max(row.height, c.height);
      used += this.spacingX + c.width;
    }
    const height = rows.reduce(
      (sum, row) => sum + row.height,
      this.top + this.bottom + this.spacingY * Math.max(0, rows.length - 1),
    );
    node.height = height;
    let y = (1 - node.anchorY) * height - this.top;
    for (const { cells, height: tall } of rows) {
      let x = -node.anchorX * node.width + this.left;
      for (const c of cells) {
        c.setPosition(x + c.anchorX * c.width, y - (1 - c.anchorY) * c.height);
        x += c.width + this.spacingX;
      }
      y -= tall + this.spacingY;
    }
  }
}

/** Updates inner layouts first, because their size affects the layouts around them. */
director.on('layout', () => {
  for (let round = 0; round < 8; round++) {
    let busy = false;
    for (let i = layouts.length - 1; i >= 0; i--) if (layouts[i]?._refreshIfStale()) busy = true;
    if (!busy) return;
  }
});
