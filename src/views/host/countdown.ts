import { Component, Label } from '../../engine';

/** @internal Updates the label of its node. */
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
 * Shows the remaining time on a label. `text` is called every second and returns null when the time is up. Another call
 * for the same label replaces the countdown.
 */
export function startCountdown(label: Label, text: () => string | null, done?: () => void): void {
  const running = label.node.getComponent(Countdown) ?? label.node.addComponent(Countdown);
  running.begin(text, done);
}
