import { Component } from '../component';
import type { Node, Point } from '../node';
import type { Batcher } from '../render/batcher';

const UNBOUNDED = 1e6;
const p: Point = { x: 0, y: 0 };

/**
 * Cuts the children to the node's box, for the eye and for the finger. Reversed, they show everywhere but in the box:
 * a window in the dark. The box must stand upright.
 */
export class Mask extends Component {
  reverse = false;

  constructor(node: Node) {
    super(node);
    this.node._mask = this;
  }

  /** Whether a point of the world falls on the children. */
  showsPoint(x: number, y: number): boolean {
    return !this.enabled || this.node.contains(x, y) !== this.reverse;
  }

  /** @internal In how many rectangles the children show: they are drawn once for each. */
  get visibleRectCount(): number {
    return this.reverse ? 4 : 1;
  }

  /** @internal False when nothing of this rectangle can show. */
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
