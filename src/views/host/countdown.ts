import { Component, Label } from '../../engine';

/** @internal Lies on the label that it writes. */
export class Countdown extends Component {
  private text!: () => string | null;
  private done?: () => void;

  begin(text: () => string | null, done?: () => void): void {
    this.text = text;
    this.done = done;
    this.unschedule(this.tick);
    this.schedule(this.tick, 1);
    this.tick();
  }

  private tick(): void {
    const text = this.text();
    this.node.getComponent(Label)!.text = text ?? '';
    if (text !== null) return;
    this.unschedule(this.tick);
    this.done?.();
  }
}

/**
 * Shows the time left. `text` is called every second, for instance a `…TimeLeft` of the hub, and returns null when the time
 * is up. A second call for the same label replaces the first.
 */
export function startCountdown(label: Label, text: () => string | null, done?: () => void): void {
  const running = label.node.getComponent(Countdown) ?? label.node.addComponent(Countdown);
  running.begin(text, done);
}
