import { Component, viewport } from '../engine';

/**
 * Keeps the edges of a node at fixed distances from those of the visible screen. Two opposite distances stretch the
 * node. The scales of its ancestors are ignored.
 */
export class Edges extends Component {
  top: number | null = null;
  bottom: number | null = null;
  left: number | null = null;
  right: number | null = null;
  private width = 0;
  private height = 0;

  override onLoad(): void {
    this.refresh();
  }

  /** The window may be resized during the game. */
  override update(): void {
    if (viewport.width !== this.width || viewport.height !== this.height) this.refresh();
  }

  /** Updates the position. Call this after changing a distance. */
  refresh(): void {
    const { node, top, bottom, left, right } = this;
    const width = (this.width = viewport.width);
    const height = (this.height = viewport.height);
    let x = 0;
    let y = 0;
    for (let above = node.parent; above; above = above.parent) {
      x += above.x;
      y += above.y;
    }
    if (top !== null && bottom !== null) node.height = height - top - bottom;
    if (left !== null && right !== null) node.width = width - left - right;
    if (top !== null) node.y = height / 2 - top - (1 - node.anchorY) * node.height - y;
    else if (bottom !== null) node.y = bottom - height / 2 + node.anchorY * node.height - y;
    if (left !== null) node.x = left - width / 2 + node.anchorX * node.width - x;
    else if (right !== null) node.x = width / 2 - right - (1 - node.anchorX) * node.width - x;
  }
}
