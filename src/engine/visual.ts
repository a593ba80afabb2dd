import { Component } from './component';
import type { Node } from './node';
import type { Batcher } from './render/batcher';

/**
 * A component that draws something. Each node can have only one. Its properties can be set even when the game runs
 * without a display.
 */
export abstract class Visual extends Component {
  /**
   * How far the drawing can extend beyond the node's box, in design units. If this is infinite, the node is drawn even
   * when it is off-screen.
   */
  cullMargin = Infinity;

  constructor(node: Node) {
    super(node);
    const other = this.node._visual;
    if (other) throw new Error(`${this.constructor.name}: "${this.node.name}" already has a ${other.constructor.name}`);
    this.node._visual = this;
  }

  /**
   * Draws the node in its current state. Called in every frame, unless the node is hidden or, according to
   * `cullMargin`, outside the screen.
   */
  abstract draw(batcher: Batcher): void;

  /** @internal Called when the node's size has changed. */
  onResize?(): void;
}
