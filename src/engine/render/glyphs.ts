import { director } from '../director';
import { FONT_FAMILY, OWN_FONT, type FontName } from '../visuals/font';
import { Texture } from './texture';

/** A letter's picture: place and size on its page, and where it lies from the letter's origin, in pixels, y down. */
export interface Letter {
  page: Texture;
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

/** A letter that the graphics card has not seen, and where it stands on the sketch. */
interface Fresh {
  letter: Letter;
  x: number;
  y: number;
}

/** How much of each pixel a letter covers; as a picture where the browser lets nobody read one. */
type Coverage = Uint8Array | HTMLCanvasElement;
type Take = (letter: Letter, coverage: Coverage) => void;

/** Finds room for letters in rows. */
class Shelf {
  x = 0;
  y = 0;
  private row = 0;

  constructor(readonly size: number) {}

  /** Leaves x and y where the next rectangle goes; false when there is no room for it. */
  fits(w: number, h: number): boolean {
    if (this.x + w > this.size) {
      this.x = 0;
      this.y += this.row;
      this.row = 0;
    }
    return this.y + h <= this.size;
  }
  put(w: number, h: number): void {
    this.x += w + GAP;
    this.row = Math.max(this.row, h + GAP);
  }
  clear(): void {
    this.x = this.y = this.row = 0;
  }
  /** What is in use. */
  get width(): number {
    return this.y ? this.size : Math.min(this.size, this.x);
  }
  get height(): number {
    return Math.min(this.size, this.y + this.row);
  }
}

const SIZE = 2048;
const GAP = 1;
const SKETCH = 512;
/** So many pages stay, whatever is on them. One of them holds all that a fight writes. */
const ENOUGH = 4;
/** The largest picture of a letter with its edge. */
const LARGEST = 512;
/** New letters for which each picture has time, and which are drawn together. */
const SOME = 6;

function paper(width: number, height: number): CanvasRenderingContext2D {
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  return canvas.getContext('2d', { willReadFrequently: true })!;
}

/**
 * Pictures of single letters, drawn once for each size in which they appear on the screen, on pages that fill up one
 * after the other. A text that changes costs nothing but a look-up, and letters are as sharp as the device can show them.
 */
export class Letters {
  /** Rises when letters have gone: whoever keeps some has to ask for them again. */
  generation = 0;
  /** The picture that is being drawn now. Pages with letters in it stay. */
  picture = 0;
  /** Nobody sees the pictures: each waits for all its letters. */
  isUnseen = false;
  /** Pages that the graphics card can throw away. */
  readonly gone: Texture[] = [];

  private readonly paint: CanvasRenderingContext2D;
  private readonly sets = new Map<string, LetterSet>();
  private readonly nothing: Letter = { page: new Texture(), u: 0, v: 0, w: 0, h: 0, left: 0, top: 0 };
  /** The last one is being filled. */
  private pages: Texture[] = [];
  private readonly shelf = new Shelf(SIZE);
  /* New letters are drawn side by side, since looking at a drawing costs more than the drawing. */
  private readonly sketch = new Shelf(SKETCH);
  private readonly fresh: Fresh[] = [];
  private readonly read: { letter: Letter; coverage: Coverage }[] = [];
  /** Whose font is here. */
  private readonly sure = new Set<string>();
  /** New letters in this picture. The first one waits for all that it needs. */
  private drawn = -Infinity;
  /** Some had to do with another font: theirs is still to come. */
  private isMakeshift = false;
  /** Who reads a canvas gets noise, so that no page knows the player again. */
  private readonly isSecret: boolean;

  constructor() {
    this.paint = paper(SKETCH, SKETCH);
    this.isSecret = this.paint.getImageData(0, 0, 16, 16).data.some((part) => part !== 0);
    this.paint.fillStyle = this.paint.strokeStyle = '#fff';
    this.paint.lineJoin = 'round';
  }

  /** Size and edge in screen pixels. */
  set(family: FontName, bold: boolean, size: number, edge: number): LetterSet {
    // The browser finds letters that the game's own font lacks by itself. To name others costs time at every size.
    const font = `${bold ? 'bold ' : ''}${size}px ${family === 'display' ? OWN_FONT : FONT_FAMILY.text}`;
    const key = `${font}|${edge}`;
    let set = this.sets.get(key);
    if (!set) this.sets.set(key, (set = { font, edge, known: new Map() }));
    return set;
  }

  /** Null for a new one when this picture has no time left: the next one has. Who draws ahead minds the time himself. */
  letter(set: LetterSet, char: string, isAhead = false): Letter | null {
    let letter = set.known.get(char);
    if (!letter) {
      if (!isAhead && !this.hasTime()) return null;
      set.known.set(char, (letter = char.trim() ? this.draw(char, set) : this.nothing));
    }
    letter.page.seen = this.picture;
    return letter;
  }

  private hasTime(): boolean {
    // Only now the browser draws them.
    if (this.fresh.length >= SOME) this.look();
    return this.drawn++ < SOME || this.isUnseen || director.hasTime();
  }

  private draw(char: string, { font, edge }: LetterSet): Letter {
    const { paint } = this;
    paint.font = font;
    if (!this.sure.has(char)) {
      if (document.fonts.check(font, char)) this.sure.add(char);
      else this.isMakeshift = true;
    }
    const box = paint.measureText(char);
    const pad = edge + 1;
    const left = Math.floor(-box.actualBoundingBoxLeft) - pad;
    const top = Math.floor(-box.actualBoundingBoxAscent) - pad;
    const w = Math.min(LARGEST, Math.ceil(box.actualBoundingBoxRight) + pad - left);
    const h = Math.min(LARGEST, Math.ceil(box.actualBoundingBoxDescent) + pad - top);
    if (!this.sketch.fits(w, h)) this.look();
    const { x, y } = this.sketch;
    this.sketch.put(w, h);
    paint.fillText(char, x - left, y - top);
    if (edge > 0) {
      paint.lineWidth = edge * 2;
      paint.strokeText(char, x - left, y - top);
    }
    if (!this.pages.length || !this.shelf.fits(w, h)) this.turnPage();
    const letter = { page: this.pages.at(-1)!, u: this.shelf.x, v: this.shelf.y, w, h, left, top };
    this.shelf.put(w, h);
    this.fresh.push({ letter, x, y });
    return letter;
  }

  /** Reads the new letters off the sketch, which is empty then. */
  private look(): void {
    const { width, height } = this.sketch;
    if (this.isSecret) this.cutOut();
    else this.readOff(width, height);
    this.paint.clearRect(0, 0, width, height);
    this.sketch.clear();
    this.fresh.length = 0;
  }

  private cutOut(): void {
    for (const { letter, x, y } of this.fresh) {
      const { canvas } = paper(letter.w, letter.h);
      canvas.getContext('2d')!.drawImage(this.paint.canvas, -x, -y);
      this.read.push({ letter, coverage: canvas });
    }
  }

  private readOff(width: number, height: number): void {
    const rgba = this.paint.getImageData(0, 0, width, height).data;
    for (const { letter, x, y } of this.fresh) {
      const { w, h } = letter;
      const coverage = new Uint8Array(w * h);
      for (let row = 0, i = 0; row < h; row++) {
        for (let from = ((y + row) * width + x) * 4 + 3, end = from + w * 4; from < end; from += 4) {
          coverage[i++] = rgba[from];
        }
      }
      this.read.push({ letter, coverage });
    }
  }

  /** What is drawn now drives out what others have used. */
  get isFull(): boolean {
    return this.pages.length >= ENOUGH;
  }

  /** Hands over what is new. */
  flush(take: Take): void {
    if (this.fresh.length) this.look();
    for (const { letter, coverage } of this.read) take(letter, coverage);
    this.read.length = 0;
    this.drawn = 0;
  }

  /** Begins an empty page. For it goes the one that nobody has looked at for the longest time. */
  private turnPage(): void {
    if (this.pages.length >= ENOUGH) {
      const oldest = this.pages.reduce((a, b) => (b.seen < a.seen ? b : a));
      if (oldest.seen < this.picture) this.drop(oldest);
    }
    const page = new Texture();
    page.mask = true;
    page.fill(null, SIZE, SIZE);
    this.pages.push(page);
    this.shelf.clear();
  }

  private drop(page: Texture): void {
    this.generation++;
    this.gone.push(page);
    this.pages = this.pages.filter((p) => p !== page);
    for (const [key, { known }] of this.sets) {
      for (const [char, letter] of known) if (letter.page === page) known.delete(char);
      if (!known.size) this.sets.delete(key);
    }
  }

  /** A font has come. */
  takeFont(): void {
    if (this.isMakeshift) this.clear();
  }

  /** Starts anew: the graphics card has lost everything, or a font was missing. */
  clear(): void {
    this.isMakeshift = false;
    this.drawn = -Infinity;
    if (!this.pages.length) return;
    this.generation++;
    this.gone.push(...this.pages);
    this.pages = [];
    this.sets.clear();
    this.paint.clearRect(0, 0, SKETCH, SKETCH);
    this.sketch.clear();
    this.fresh.length = this.read.length = 0;
  }
}
