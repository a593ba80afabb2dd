import { Component } from './component';
import { Dirty } from './node';

/**
 * A component that shows something. It holds the state only and works without a renderer; src/engine/render/ knows how
 * each kind is drawn.
 */
export abstract class Visual extends Component {
  /** Asks the renderer to look at this component again before the next picture. */
  redraw(): void {
    this.node.mark(Dirty.Content);
  }
}
