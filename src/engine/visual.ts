import { Component } from './component';
import type { Node } from './node';
import type { Batcher } from './render/batcher';

/** A component that shows something. A node has at most one. Its state works without a screen. */
export abstract class Visual extends Component {
  /** It draws at most this far beyond the node's box. */
  cullMargin = Infinity;

  constructor(node: Node) {
    super(node);
    const other = this.node._visual;
    if (other) throw new Error(`${this.constructor.name}: "${this.node.name}" has a ${other.constructor.name} already`);
    this.node._visual = this;
  }

  /** Draws the node as it is now. Called every frame, unless the node is hidden or out of view. */
  abstract draw(batcher: Batcher): void;

  /** @internal The node has another size. */
  onResize?(): void;
}
