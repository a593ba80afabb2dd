import { env, type Node, type TimerHandle } from '../engine';

/** Despawns nodes one at a time. Despawning a hundred nodes in one frame would cause a stutter. */
export class DespawnQueue {
  private readonly waiting: Node[] = [];
  private timer: TimerHandle = 0;

  constructor(
    private readonly put: (node: Node) => void,
    /** Milliseconds between two removals. */
    private readonly interval: number,
  ) {}

  add(node: Node): void {
    if (this.waiting.push(node) === 1) this.timer = env.setInterval(() => this.next(), this.interval);
  }

  private next(): void {
    const node = this.waiting.shift();
    if (!this.waiting.length) env.clearTimer(this.timer);
    if (node) this.put(node);
  }
}
