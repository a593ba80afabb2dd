import { Component } from '../component';
import type { Node } from '../node';
import { Sprite } from '../visuals/sprite';

/**
 * Shows progress as the length of its first child. If this child is a sprite with `fill` set to "right", its picture is
 * cut off. Otherwise, the child becomes shorter.
 */
export class ProgressBar extends Component {
  readonly bar: Node;
  private readonly length: number;
  private value = 1;

  constructor(node: Node) {
    super(node);
    const bar = this.node.children[0];
    if (!bar) throw new Error(`${this.node.name}: a progress bar needs a child node`);
    this.bar = bar;
    this.length = bar.width;
    // The left end stays in place when the length changes.
    bar.x -= bar.anchorX * bar.width;
    bar.anchorX = 0;
  }

  /** The progress from 0 to 1. Larger values are shown as 1. */
  get progress(): number {
    return this.value;
  }
  set progress(progress: number) {
    this.value = progress;
    const sprite = this.bar.getComponent(Sprite);
    if (sprite?.fill === 'right') sprite.fillAmount = Math.min(Math.max(progress, 0), 1);
    else this.bar.width = this.filledLength;
  }

  get filledLength(): number {
    return this.length * Math.min(Math.max(this.value, 0), 1);
  }
}
