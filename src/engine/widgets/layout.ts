import { Component } from '../component';
import { director } from '../director';
import type { Node } from '../node';

const layouts: Layout[] = [];
director._onReset(() => (layouts.length = 0));

/**
 * Places the children in draw order: in a row, in a column, or in rows as wide as the node. Inactive ones take no place;
 * scales don't count. The node grows with them. A row leaves their y alone, a column their x.
 */
export class Layout extends Component {
  private _type: 'row' | 'column' | 'grid' = 'column';
  private _spacingX = 0;
  private _spacingY = 0;
  private _top = 0;
  private _bottom = 0;
  private _left = 0;
  private _right = 0;
  private stale = true;
  private placing = false;
  private wasOn = true;

  constructor(node: Node) {
    super(node);
    this.node._layout = () => {
      if (!this.placing) this.stale = true;
    };
  }

  get type(): 'row' | 'column' | 'grid' {
    return this._type;
  }
  set type(v: 'row' | 'column' | 'grid') {
    this._type = v;
    this.stale = true;
  }
  /** Between neighbours of a row. */
  get spacingX(): number {
    return this._spacingX;
  }
  set spacingX(v: number) {
    this._spacingX = v;
    this.stale = true;
  }
  /** Between rows. */
  get spacingY(): number {
    return this._spacingY;
  }
  set spacingY(v: number) {
    this._spacingY = v;
    this.stale = true;
  }
  /** Margins inside the node. */
  get top(): number {
    return this._top;
  }
  set top(v: number) {
    this._top = v;
    this.stale = true;
  }
  get bottom(): number {
    return this._bottom;
  }
  set bottom(v: number) {
    this._bottom = v;
    this.stale = true;
  }
  get left(): number {
    return this._left;
  }
  set left(v: number) {
    this._left = v;
    this.stale = true;
  }
  get right(): number {
    return this._right;
  }
  set right(v: number) {
    this._right = v;
    this.stale = true;
  }

  override onLoad(): void {
    layouts.push(this);
  }

  override onDestroy(): void {
    this.node._layout = null;
    const i = layouts.indexOf(this);
    if (i >= 0) layouts.splice(i, 1);
  }

  /** @internal Answers whether it had something to do. Switched on again, it places everything once. */
  _settle(): boolean {
    const on = this.enabled;
    if (on && !this.wasOn) this.stale = true;
    this.wasOn = on;
    if (!on || !this.stale || !this.node.live) return false;
    this.refresh();
    return true;
  }

  /** Places the children now, without waiting for the end of the frame. */
  refresh(): void {
    this.stale = false;
    this.placing = true;
    this.node.sortChildren();
    if (this._type === 'row') this.placeRow();
    else if (this._type === 'column') this.placeColumn();
    else this.placeGrid();
    this.placing = false;
  }

  private placeRow(): void {
    const { node } = this;
    const shown = node.children.filter((c) => c.active);
    let width = this._left + this._right + this._spacingX * Math.max(0, shown.length - 1);
    for (const c of shown) width += c.width;
    node.width = width;
    let x = -node.anchorX * width + this._left;
    for (const c of shown) {
      c.x = x + c.anchorX * c.width;
      x += c.width + this._spacingX;
    }
  }

  private placeColumn(): void {
    const { node } = this;
    const shown = node.children.filter((c) => c.active);
    let height = this._top + this._bottom + this._spacingY * Math.max(0, shown.length - 1);
    for (const c of shown) height += c.height;
    node.height = height;
    let y = (1 - node.anchorY) * height - this._top;
    for (const c of shown) {
      c.y = y - (1 - c.anchorY) * c.height;
      y -= c.height + this._spacingY;
    }
  }

  private placeGrid(): void {
    const { node } = this;
    const rows: { cells: Node[]; height: number }[] = [];
    const room = node.width - this._left - this._right + 1e-3;
    let used = 0;
    for (const c of node.children) {
      if (!c.active) continue;
      let row = rows.at(-1);
      if (!row || used + this._spacingX + c.width > room) {
        rows.push((row = { cells: [], height: 0 }));
        used = -this._spacingX;
      }
      row.cells.push(c);
      row.height = Math.max(row.height, c.height);
      used += this._spacingX + c.width;
    }
    const height = rows.reduce(
      (sum, row) => sum + row.height,
      this._top + this._bottom + this._spacingY * Math.max(0, rows.length - 1),
    );
    node.height = height;
    let y = (1 - node.anchorY) * height - this._top;
    for (const { cells, height: tall } of rows) {
      let x = -node.anchorX * node.width + this._left;
      for (const c of cells) {
        c.setPosition(x + c.anchorX * c.width, y - (1 - c.anchorY) * c.height);
        x += c.width + this._spacingX;
      }
      y -= tall + this._spacingY;
    }
  }
}

/** One that grows changes what the next one outside has to do. */
director.on('layout', () => {
  for (let round = 0; round < 8; round++) {
    let busy = false;
    for (let i = layouts.length - 1; i >= 0; i--) if (layouts[i]?._settle()) busy = true;
    if (!busy) return;
  }
});
