import { Component } from '../component';
import type { FingerEvent } from '../input/input';
import { Label } from '../visuals/label';

/**
 * `open` shows the browser's text field over an edit box, and returns a function that closes it. It is null when the
 * game runs without a display.
 */
export const nativeTextInput: { open: ((box: EditBox) => () => void) | null } = { open: null };

/** A single-line text input. The player types into the browser's text field, and the node's label shows the text. */
export class EditBox extends Component {
  placeholder = '';
  maxLength = 0;
  readonly label = this.node.children.map((n) => n.getComponent(Label)).find((l) => l !== null)!;
  placeholderColor = 0xa89a86;

  /** Colour of the entered text. For the placeholder, see `placeholderColor`. */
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
