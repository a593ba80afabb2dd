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
 * Shows time left and keeps it right: `text` is asked every second, so every `…TimeLeft` of the hub will do. Null says that
 * the time is up. A second call on the same label takes the place of the first.
 */
export function startCountdown(label: Label, text: () => string | null, done?: () => void): void {
  const running = label.node.getComponent(Countdown) ?? label.node.addComponent(Countdown);
  running.begin(text, done);
}
