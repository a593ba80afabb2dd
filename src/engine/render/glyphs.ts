import { director } from '../director';
import { FONT_FAMILY, OWN_FONT, type FontName } from '../visuals/font';
import { Texture } from './texture';

/** A letter's picture: place and size on its atlas page, and its place from the letter's origin, in pixels, y down. */
export interface Glyph {
  page: Texture;
  u: number;
  v: number;
  w: number;
  h: number;
  left: number;
  top: number;
}

/** All glyphs of one font, size and outline. */
export interface GlyphSet {
  readonly font: string;
  readonly outline: number;
  readonly glyphs: Map<string, Glyph>;
}

/** One that is not on the graphics card yet, and where it stands on the scratch canvas. */
interface NewGlyph {
  glyph: Glyph;
  x: number;
  y: number;
}

/** How much of each pixel a letter covers; as a picture where the browser lets nobody read one. */
type Coverage = Uint8Array | HTMLCanvasElement;
type Upload = (glyph: Glyph, coverage: Coverage) => void;

/** Finds room for glyphs in rows. */
class ShelfPacker {
  x = 0;
  y = 0;
  private rowHeight = 0;

  constructor(readonly size: number) {}

  /** Leaves x and y where the next rectangle goes; false when there is no room for it. */
  fits(w: number, h: number): boolean {
    if (this.x + w > this.size) {
      this.x = 0;
      this.y += this.rowHeight;
      this.rowHeight = 0;
    }
    return this.y + h <= this.size;
  }
  put(w: number, h: number): void {
    this.x += w + GAP;
    this.rowHeight = Math.max(this.rowHeight, h + GAP);
  }
  clear(): void {
    this.x = this.y = this.rowHeight = 0;
  }
  /** What is in use. */
  get width(): number {
    return this.y ? this.size : Math.min(this.size, this.x);
  }
  get height(): number {
    return Math.min(this.size, this.y + this.rowHeight);
  }
}

const PAGE_SIZE = 2048;
const GAP = 1;
const SCRATCH_SIZE = 512;
/** Pages that are kept at most. All texts of a fight fit on one. */
const MAX_PAGES = 4;
/** The largest glyph with its outline. */
const MAX_GLYPH = 512;
/** New glyphs for which each frame has time, and which are drawn together. */
const GLYPHS_PER_FRAME = 6;

function makeContext(width: number, height: number): CanvasRenderingContext2D {
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  return canvas.getContext('2d', { willReadFrequently: true })!;
}

/**
 * Pictures of single letters, drawn once for each size of text, on pages that fill up one after the other. A text that
 * changes costs nothing but a look-up, and letters are as sharp as the device can show them.
 */
export class GlyphAtlas {
  /** Rises when glyphs were removed: kept ones are no longer valid. */
  generation = 0;
  /** The frame that is being drawn now. Pages that it uses stay. */
  frameId = 0;
  /** The cover of the web page hides the game: frames may take as long as all their glyphs need. */
  isGameCovered = false;
  /** Pages that the graphics card can throw away. */
  readonly removedPages: Texture[] = [];

  private readonly context: CanvasRenderingContext2D;
  private readonly sets = new Map<string, GlyphSet>();
  private readonly blank: Glyph = { page: new Texture(), u: 0, v: 0, w: 0, h: 0, left: 0, top: 0 };
  /** The last one is being filled. */
  private pages: Texture[] = [];
  private readonly packer = new ShelfPacker(PAGE_SIZE);
  /* New glyphs are drawn side by side, since reading a canvas costs more than drawing on it. */
  private readonly scratch = new ShelfPacker(SCRATCH_SIZE);
  private readonly newGlyphs: NewGlyph[] = [];
  private readonly toUpload: { glyph: Glyph; coverage: Coverage }[] = [];
  /** Characters whose part of the game's own font has come. */
  private readonly fontCharacters = new Set<string>();
  /** New glyphs in this frame. The first frame of all draws as many as it needs. */
  private drawnThisFrame = -Infinity;
  /** Some were drawn in another font, since theirs is still to come. */
  private hasFallback = false;
  /** This browser adds noise to what is read off a canvas, against tracking. */
  private readonly isCanvasNoisy: boolean;

  constructor() {
    this.context = makeContext(SCRATCH_SIZE, SCRATCH_SIZE);
    this.isCanvasNoisy = this.context.getImageData(0, 0, 16, 16).data.some((part) => part !== 0);
    this.context.fillStyle = this.context.strokeStyle = '#fff';
    this.context.lineJoin = 'round';
  }

  /** Size and edge in screen pixels. */
  glyphSet(family: FontName, bold: boolean, size: number, outline: number): GlyphSet {
    // The browser finds letters that the game's own font lacks by itself. To name others costs time at every size.
    const font = `${bold ? 'bold ' : ''}${size}px ${family === 'display' ? OWN_FONT : FONT_FAMILY.text}`;
    const key = `${font}|${outline}`;
    let set = this.sets.get(key);
    if (!set) this.sets.set(key, (set = { font, outline, glyphs: new Map() }));
    return set;
  }

  /** Null for a new one when this frame has no time left: the next one has. `isAhead`: the caller minds the time. */
  glyph(set: GlyphSet, char: string, isAhead = false): Glyph | null {
    let glyph = set.glyphs.get(char);
    if (!glyph) {
      if (!isAhead && !this.hasTime()) return null;
      set.glyphs.set(char, (glyph = char.trim() ? this.draw(char, set) : this.blank));
    }
    glyph.page.lastUsed = this.frameId;
    return glyph;
  }

  private hasTime(): boolean {
    // Reading makes the browser draw them, which takes time.
    if (this.newGlyphs.length >= GLYPHS_PER_FRAME) this.readScratch();
    return this.drawnThisFrame++ < GLYPHS_PER_FRAME || this.isGameCovered || director.hasTime();
  }

  private draw(char: string, { font, outline }: GlyphSet): Glyph {
    const { context } = this;
    context.font = font;
    if (font.endsWith(OWN_FONT) && !this.fontCharacters.has(char)) {
      if (document.fonts.check(font, char)) this.fontCharacters.add(char);
      else this.hasFallback = true;
    }
    const box = context.measureText(char);
    const pad = outline + 1;
    const left = Math.floor(-box.actualBoundingBoxLeft) - pad;
    const top = Math.floor(-box.actualBoundingBoxAscent) - pad;
    const w = Math.min(MAX_GLYPH, Math.ceil(box.actualBoundingBoxRight) + pad - left);
    const h = Math.min(MAX_GLYPH, Math.ceil(box.actualBoundingBoxDescent) + pad - top);
    if (!this.scratch.fits(w, h)) this.readScratch();
    const { x, y } = this.scratch;
    this.scratch.put(w, h);
    context.fillText(char, x - left, y - top);
    if (outline > 0) {
      context.lineWidth = outline * 2;
      context.strokeText(char, x - left, y - top);
    }
    if (!this.pages.length || !this.packer.fits(w, h)) this.addPage();
    const glyph = { page: this.pages.at(-1)!, u: this.packer.x, v: this.packer.y, w, h, left, top };
    this.packer.put(w, h);
    this.newGlyphs.push({ glyph, x, y });
    return glyph;
  }

  /** Reads the new glyphs off the scratch canvas, which is empty then. */
  private readScratch(): void {
    const { width, height } = this.scratch;
    if (this.isCanvasNoisy) this.copyCanvases();
    else this.readCoverage(width, height);
    this.context.clearRect(0, 0, width, height);
    this.scratch.clear();
    this.newGlyphs.length = 0;
  }

  private copyCanvases(): void {
    for (const { glyph, x, y } of this.newGlyphs) {
      const { canvas } = makeContext(glyph.w, glyph.h);
      canvas.getContext('2d')!.drawImage(this.context.canvas, -x, -y);
      this.toUpload.push({ glyph, coverage: canvas });
    }
  }

  private readCoverage(width: number, height: number): void {
    const rgba = this.context.getImageData(0, 0, width, height).data;
    for (const { glyph, x, y } of this.newGlyphs) {
      const { w, h } = glyph;
      const coverage = new Uint8Array(w * h);
      for (let row = 0, i = 0; row < h; row++) {
        for (let from = ((y + row) * width + x) * 4 + 3, end = from + w * 4; from < end; from += 4) {
          coverage[i++] = rgba[from];
        }
      }
      this.toUpload.push({ glyph, coverage });
    }
  }

  /** Drawing more glyphs may soon remove others. */
  get isFull(): boolean {
    return this.pages.length >= MAX_PAGES;
  }

  /** Hands over what is new. */
  flush(upload: Upload): void {
    if (this.newGlyphs.length) this.readScratch();
    for (const { glyph, coverage } of this.toUpload) upload(glyph, coverage);
    this.toUpload.length = 0;
    this.drawnThisFrame = 0;
  }

  /** Begins an empty page. When there are too many, the one that was not used for the longest time goes. */
  private addPage(): void {
    if (this.pages.length >= MAX_PAGES) {
      const oldest = this.pages.reduce((a, b) => (b.lastUsed < a.lastUsed ? b : a));
      if (oldest.lastUsed < this.frameId) this.removePage(oldest);
    }
    const page = new Texture();
    page.isAlphaOnly = true;
    page.setPixels(null, PAGE_SIZE, PAGE_SIZE);
    this.pages.push(page);
    this.packer.clear();
  }

  private removePage(page: Texture): void {
    this.generation++;
    this.removedPages.push(page);
    this.pages = this.pages.filter((p) => p !== page);
    for (const [key, { glyphs }] of this.sets) {
      for (const [char, glyph] of glyphs) if (glyph.page === page) glyphs.delete(char);
      if (!glyphs.size) this.sets.delete(key);
    }
  }

  /** A font has come. */
  onFontLoaded(): void {
    if (this.hasFallback) this.clear();
  }

  /** Starts anew: the graphics card has lost everything, or a font was missing. */
  clear(): void {
    this.hasFallback = false;
    this.drawnThisFrame = -Infinity;
    if (!this.pages.length) return;
    this.generation++;
    this.removedPages.push(...this.pages);
    this.pages = [];
    this.sets.clear();
    this.context.clearRect(0, 0, SCRATCH_SIZE, SCRATCH_SIZE);
    this.scratch.clear();
    this.newGlyphs.length = this.toUpload.length = 0;
  }
}
