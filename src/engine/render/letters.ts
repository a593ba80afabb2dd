import { FONT_FAMILY, type FontName } from '../visuals/font';
import { Texture } from './texture';

/** A letter's picture: place and size on the page, and where it lies from the letter's origin, in pixels, y down. */
export interface Letter {
  u: number;
  v: number;
  w: number;
  h: number;
  left: number;
  top: number;
}

/** All letters of one look. */
export interface LetterSet {
  readonly font: string;
  readonly edge: number;
  readonly known: Map<string, Letter>;
}

const SIZE = 2048;
const GAP = 1;
const NONE: Letter = { u: 0, v: 0, w: 0, h: 0, left: 0, top: 0 };

/**
 * Pictures of single letters, drawn once for each size in which they appear on the screen, on one page. A text that
 * changes costs nothing but a look-up, and letters are as sharp as the device can show them.
 */
export class Letters {
  readonly texture = new Texture();
  /** Rises when the page was emptied: every letter has to be asked for again. */
  generation = 0;

  private readonly canvas: HTMLCanvasElement;
  private readonly paint: CanvasRenderingContext2D;
  private readonly sets = new Map<string, LetterSet>();
  /* Letters stand in rows. */
  private x = 0;
  private y = 0;
  private row = 0;
  /* Rows with letters that the graphics card has not seen. */
  private from = SIZE;
  private to = 0;
  private full = false;

  constructor() {
    this.canvas = document.createElement('canvas');
    this.canvas.width = this.canvas.height = SIZE;
    this.paint = this.canvas.getContext('2d', { willReadFrequently: true })!;
    this.paint.fillStyle = this.paint.strokeStyle = '#fff';
    this.paint.lineJoin = 'round';
    this.texture.mask = true;
    this.texture.fill(null, SIZE, SIZE);
  }

  /** Size and edge in screen pixels. */
  set(family: FontName, bold: boolean, size: number, edge: number): LetterSet {
    const font = `${bold ? 'bold ' : ''}${size}px ${FONT_FAMILY[family]}`;
    const key = `${font}|${edge}`;
    let set = this.sets.get(key);
    if (!set) this.sets.set(key, (set = { font, edge, known: new Map() }));
    return set;
  }

  letter(set: LetterSet, char: string): Letter {
    let letter = set.known.get(char);
    if (!letter) set.known.set(char, (letter = char.trim() ? this.draw(char, set) : NONE));
    return letter;
  }

  private draw(char: string, { font, edge }: LetterSet): Letter {
    const { paint } = this;
    paint.font = font;
    const box = paint.measureText(char);
    const pad = edge + 1;
    const left = Math.floor(-box.actualBoundingBoxLeft) - pad;
    const top = Math.floor(-box.actualBoundingBoxAscent) - pad;
    const w = Math.ceil(box.actualBoundingBoxRight) + pad - left;
    const h = Math.ceil(box.actualBoundingBoxDescent) + pad - top;
    if (this.x + w > SIZE) {
      this.x = 0;
      this.y += this.row;
      this.row = 0;
    }
    if (this.y + h > SIZE) {
      // No room: this picture goes without, the next one starts with an empty page.
      this.full = true;
      return NONE;
    }
    const { x, y } = this;
    paint.fillText(char, x - left, y - top);
    if (edge > 0) {
      paint.lineWidth = edge * 2;
      paint.strokeText(char, x - left, y - top);
    }
    this.x += w + GAP;
    this.row = Math.max(this.row, h + GAP);
    this.from = Math.min(this.from, y);
    this.to = Math.max(this.to, y + h);
    return { u: x, v: y, w, h, left, top };
  }

  /** Starts anew: the page is full, or the fonts have changed. */
  clear(): void {
    this.paint.clearRect(0, 0, SIZE, SIZE);
    this.sets.clear();
    this.generation++;
    this.x = this.y = this.row = 0;
    this.full = false;
    this.from = 0;
    this.to = SIZE;
  }

  /** The whole page has to go to the graphics card again. */
  refresh(): void {
    this.from = 0;
    this.to = Math.max(this.to, this.y + this.row);
  }

  /** There is something to hand over, or the page has to be emptied. */
  get isStale(): boolean {
    return this.to > this.from || this.full;
  }

  /** Hands over the rows that changed since the last time, coverage only. */
  flush(send: (row: number, rows: number, width: number, coverage: Uint8Array) => void): void {
    if (this.to > this.from) {
      const rows = this.to - this.from;
      const rgba = this.paint.getImageData(0, this.from, SIZE, rows).data;
      const coverage = new Uint8Array(SIZE * rows);
      for (let i = 0, o = 3; i < coverage.length; i++, o += 4) coverage[i] = rgba[o];
      send(this.from, rows, SIZE, coverage);
      this.from = SIZE;
      this.to = 0;
    }
    if (this.full) this.clear();
  }
}
