import { Component } from '../component';
import type { FingerEvent } from '../input/input';
import { Label } from '../visuals/label';

/** Lays the device's own text field over the box, where there is a device. Returns a function that takes it away. */
export const nativeTextInput: { open: ((box: EditBox) => () => void) | null } = { open: null };

/** A line of text that the player types. Shown by the label in the node; typed into the device's own field. */
export class EditBox extends Component {
  placeholder = '';
  maxLength = 0;
  readonly label = this.node.children.map((n) => n.getComponent(Label)).find((l) => l !== null)!;
  placeholderColor = 0xa89a86;

  /** Colour of the text; the placeholder's is `placeholderColor`. */
  readonly color = this.label.node.color;
  private close: (() => void) | null = null;
  private _text = '';

  get text(): string {
    return this._text;
  }
  set text(text: string) {
    this._text = this.maxLength > 0 ? [...text].slice(0, this.maxLength).join('') : text;
    this.show();
  }

  override onLoad(): void {
    this.show();
    this.node.on('touchstart', (event: FingerEvent) => event.stop());
    this.node.on('touchend', (event: FingerEvent) => {
      event.stop();
      this.close = nativeTextInput.open?.(this) ?? null;
    });
  }

  override onDestroy(): void {
    this.close?.();
  }

  private show(): void {
    this.label.text = this._text || this.placeholder;
    this.label.node.color = this._text ? this.color : this.placeholderColor;
  }
}
