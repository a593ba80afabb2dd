import { Component } from '../component';
import type { Node, Point } from '../node';
import type { Batcher } from '../render/batcher';

const UNBOUNDED = 1e6;
const p: Point = { x: 0, y: 0 };

/**
 * Clips the node's children to its box, for drawing and for touches. With `reverse`, the children are only visible
 * outside the box, like a dark cover with a hole. The box must not be rotated.
 */
export class Mask extends Component {
  reverse = false;

  constructor(node: Node) {
    super(node);
    this.node._mask = this;
  }

  /** Whether children are visible at this world position. */
  showsPoint(x: number, y: number): boolean {
    return !this.enabled || this.node.contains(x, y) !== this.reverse;
  }

  /** @internal Number of rectangles that make up the visible area. The children are drawn once for each. */
  get visibleRectCount(): number {
    return this.reverse ? 4 : 1;
  }

  /** @internal Restricts drawing to one of the visible rectangles. Returns false if the rectangle is empty. */
  pushClip(batcher: Batcher, rectIndex: number): boolean {
    const n = this.node;
    n.toWorld(-n.anchorX * n.width, -n.anchorY * n.height, p);
    const ax = p.x;
    const ay = p.y;
    n.toWorld((1 - n.anchorX) * n.width, (1 - n.anchorY) * n.height, p);
    const left = Math.min(ax, p.x);
    const right = Math.max(ax, p.x);
    const bottom = Math.min(ay, p.y);
    const top = Math.max(ay, p.y);
    if (!this.reverse) {
      if (left === right || bottom === top) return false;
      batcher.pushClip(left, bottom, right, top);
    } else if (rectIndex === 0) batcher.pushClip(-UNBOUNDED, -UNBOUNDED, left, UNBOUNDED);
    else if (rectIndex === 1) batcher.pushClip(right, -UNBOUNDED, UNBOUNDED, UNBOUNDED);
    else if (rectIndex === 2) batcher.pushClip(left, top, right, UNBOUNDED);
    else batcher.pushClip(left, -UNBOUNDED, right, bottom);
    return true;
  }
}
