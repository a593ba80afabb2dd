import type { Batcher } from '../render/batcher';
import { drawText, type GlyphRun } from '../render/text';
import { Visual } from '../visual';
import { breakLines, textWidth, type FontName } from './font';

export type Align = 'left' | 'center' | 'right';
export type Fit = 'grow' | 'wrap' | 'shrink' | 'box';

/** Shows text in the node's colour. Setting the text updates the node's size immediately. */
export class Label extends Visual {
  /** @internal The displayed lines. `widths` contains the width of each. */ readonly lines: string[] = [];
  /** @internal */ readonly widths: number[] = [];
  /** @internal Factor for the font size. Below 1 if the text had to shrink. */ shrinkFactor = 1;
  /** @internal Incremented whenever the lines change. */ version = 0;
  /** @internal The positioned glyphs, set by the renderer. */ run: GlyphRun | null = null;

  override cullMargin = 40;
  align: Align = 'center';
  /** Width of the outline around the text, in design units. */
  outline = 0;
  outlineColor = 0x2a1c14;
  /** Distance of the shadow below the text, in design units. */
  shadow = 0;
  shadowColor = 0x2a1c14;
  italic = false;

  private _text = '';
  private _size = 28;
  private _lineHeight = 0;
  private _font: FontName = 'display';
  private _bold = false;
  private _fit: Fit = 'grow';
  /** The size that was set for the node. The label may change the node's current size to that of the text. */
  private boxWidth = this.node.width;
  private boxHeight = this.node.height;
  private isLayingOut = false;

  get text(): string {
    return this._text;
  }
  set text(text: string | number) {
    text = String(text);
    if (text === this._text) return;
    this._text = text;
    this.layOut();
  }
  get size(): number {
    return this._size;
  }
  set size(size: number) {
    if (size === this._size) return;
    this._size = size;
    this.layOut();
  }
  /** Distance between two lines. By default, 1.3 times the font size. */
  get lineHeight(): number {
    return this._lineHeight || Math.round(this._size * 1.3);
  }
  set lineHeight(height: number) {
    this._lineHeight = height;
    this.layOut();
  }
  get font(): FontName {
    return this._font;
  }
  set font(font: FontName) {
    this._font = font;
    this.layOut();
  }
  get bold(): boolean {
    return this._bold;
  }
  set bold(bold: boolean) {
    this._bold = bold;
    this.layOut();
  }
  /**
   * How the text is fitted to the node, or the node to the text:
   * - "grow": the node takes the size of the text.
   * - "wrap": the node keeps its width. Lines are broken to fit, and the height is adjusted.
   * - "shrink": the node keeps its size, and the text shrinks if necessary.
   * - "box": like "shrink", but with line breaks.
   */
  get fit(): Fit {
    return this._fit;
  }
  set fit(fit: Fit) {
    this._fit = fit;
    this.layOut();
  }

  override onResize(): void {
    if (this.isLayingOut) return;
    this.boxWidth = this.node.width;
    this.boxHeight = this.node.height;
    if (this._fit !== 'grow') this.layOut();
  }

  private layOut(): void {
    const { lines, widths, _font, _bold, _size, _fit, boxWidth, boxHeight } = this;
    this.version++;
    this.shrinkFactor = 1;
    lines.length = widths.length = 0;
    if (_fit === 'box') this.fillBox();
    else if (_fit === 'wrap') lines.push(...this.breakAt(_size));
    else if (this._text.includes('\n')) lines.push(...this._text.split('\n'));
    else lines.push(this._text);
    let width = 0;
    for (const line of lines) {
      const w = textWidth(_font, _bold, line) * _size;
      widths.push(w);
      if (w > width) width = w;
    }
    let height = lines.length * this.lineHeight;
    if (_fit === 'box') height = boxHeight;
    if (_fit === 'shrink') {
      const ratio = Math.min(boxWidth / (width || 1), boxHeight ? boxHeight / height : 1);
      if (ratio < 1) this.shrinkFactor = Math.max(1, Math.floor(_size * ratio + 1e-6)) / _size;
      height = boxHeight || height;
    }
    this.isLayingOut = true;
    this.node.setSize(_fit === 'grow' ? width : boxWidth, height);
    this.isLayingOut = false;
  }

  private breakAt(size: number): string[] {
    return breakLines(this._text, this._font, this._bold, this.boxWidth / size, this.align === 'center');
  }

  /** Finds the largest font size at which the text fits into the box, and breaks it into lines. */
  private fillBox(): void {
    const { lines, _size, boxHeight } = this;
    for (let size = _size; ; size--) {
      const broken = this.breakAt(size);
      this.shrinkFactor = size / _size;
      if (size > 1 && broken.length * this.lineHeight * this.shrinkFactor > boxHeight + 1e-3) continue;
      lines.push(...broken);
      return;
    }
  }

  override draw(batcher: Batcher): void {
    if (this._text) drawText(this, batcher);
  }
}
