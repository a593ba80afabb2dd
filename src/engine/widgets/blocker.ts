import { Component } from '../component';
import type { FingerEvent } from '../input/input';

/** Prevents touches from reaching the nodes behind this one. */
export class Blocker extends Component {
  override onLoad(): void {
    this.node.yieldsToNearbyButtons = true;
    for (const type of ['touchstart', 'touchmove', 'touchend', 'touchcancel']) {
      this.node.on(type, (event: FingerEvent) => event.stop());
    }
  }
}
