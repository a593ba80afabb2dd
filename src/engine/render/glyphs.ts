import { director } from '../director';
import { FONT_FAMILY, OWN_FONT, type FontName } from '../visuals/font';
import { Texture } from './texture';

/**
 * The picture of a text character. All values are in pixels: position and size on its atlas page, and offset from the
 * character's origin, with y downwards.
 */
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

/** A glyph that hasn't been uploaded to the GPU yet, and its position on the scratch canvas. */
interface NewGlyph {
  glyph: Glyph;
  x: number;
  y: number;
}

/** The opacity of each pixel, or a canvas if the browser adds noise to pixels that are read. */
type Coverage = Uint8Array | HTMLCanvasElement;
type Upload = (glyph: Glyph, coverage: Coverage) => void;

/** Packs glyphs into rows. */
class ShelfPacker {
  x = 0;
  y = 0;
  private rowHeight = 0;

  constructor(readonly size: number) {}

  /** Finds a free position for a rectangle and stores it in x and y. Returns false if there is no space. */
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
  /** Width of the used area. */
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
/** Maximum number of atlas pages. One page is enough for all the text in a fight. */
const MAX_PAGES = 4;
/** Maximum width and height of a glyph with its outline, in pixels. */
const MAX_GLYPH = 512;
/** Number of new glyphs that can be drawn in every frame. More are drawn if the frame has time left. */
const GLYPHS_PER_FRAME = 6;

function makeContext(width: number, height: number): CanvasRenderingContext2D {
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  return canvas.getContext('2d', { willReadFrequently: true })!;
}

/**
 * Stores a picture of each text character in each font size. Characters are drawn only once, so changing a label is
 * fast, and they are as sharp as the device allows.
 */
export class GlyphAtlas {
  /** Incremented when glyphs are removed. References to glyphs of an earlier generation are invalid. */
  generation = 0;
  /** Number of the current frame. Pages that this frame uses aren't removed. */
  frameId = 0;
  /** Whether the page's cover hides the game. Slow frames then don't matter, and all glyphs are drawn immediately. */
  isGameCovered = false;
  /** Removed pages, which the device can delete from the GPU. */
  readonly removedPages: Texture[] = [];

  private readonly context: CanvasRenderingContext2D;
  private readonly sets = new Map<string, GlyphSet>();
  private readonly blank: Glyph = { page: new Texture(), u: 0, v: 0, w: 0, h: 0, left: 0, top: 0 };
  /** All atlas pages. New glyphs are added to the last one. */
  private pages: Texture[] = [];
  private readonly packer = new ShelfPacker(PAGE_SIZE);
  /*
   * Finds space for new glyphs on the scratch canvas. They are collected there and read together, because reading a
   * canvas is slower than drawing on it.
   */
  private readonly scratch = new ShelfPacker(SCRATCH_SIZE);
  private readonly newGlyphs: NewGlyph[] = [];
  private readonly toUpload: { glyph: Glyph; coverage: Coverage }[] = [];
  /** Characters that are available in the game's own font, which loads in parts. */
  private readonly fontCharacters = new Set<string>();
  /** Number of new glyphs in this frame. The initial value lets the first frame draw all its glyphs. */
  private drawnThisFrame = -Infinity;
  /** Whether some glyphs were drawn in a fallback font because the game's font was still loading. */
  private hasFallback = false;
  /** Whether the browser adds noise to the pixels of a canvas to prevent tracking. */
  private readonly isCanvasNoisy: boolean;

  constructor() {
    this.context = makeContext(SCRATCH_SIZE, SCRATCH_SIZE);
    this.isCanvasNoisy = this.context.getImageData(0, 0, 16, 16).data.some((part) => part !== 0);
    this.context.fillStyle = this.context.strokeStyle = '#fff';
    this.context.lineJoin = 'round';
  }

  /** Returns the glyphs of a font. Its size and the width of its outline are in screen pixels. */
  glyphSet(family: FontName, bold: boolean, size: number, outline: number): GlyphSet {
    // Fallback fonts aren't listed. The browser finds one for missing characters anyway, and a longer list would take
    // more time for every size.
    const font = `${bold ? 'bold ' : ''}${size}px ${family === 'display' ? OWN_FONT : FONT_FAMILY.text}`;
    const key = `${font}|${outline}`;
    let set = this.sets.get(key);
    if (!set) this.sets.set(key, (set = { font, outline, glyphs: new Map() }));
    return set;
  }

  /**
   * Returns the picture of a character. If it is new and this frame has no time left, returns null. Set `isAhead` if
   * the caller limits the number of new glyphs itself.
   */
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
    // The browser only draws the glyphs when they are read. This must happen now, so that the time is measured
    // correctly.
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

  /** Reads the new glyphs from the scratch canvas, and then clears the canvas. */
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

  /** Whether all pages are in use, so that new glyphs may replace existing ones. */
  get isFull(): boolean {
    return this.pages.length >= MAX_PAGES;
  }

  /** Passes all new glyphs to `upload`. */
  flush(upload: Upload): void {
    if (this.newGlyphs.length) this.readScratch();
    for (const { glyph, coverage } of this.toUpload) upload(glyph, coverage);
    this.toUpload.length = 0;
    this.drawnThisFrame = 0;
  }

  /**
   * Adds an empty page. If the maximum is reached, the least recently used page is removed, unless the current frame
   * uses it.
   */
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

  /** Call this when a font has loaded. */
  onFontLoaded(): void {
    if (this.hasFallback) this.clear();
  }

  /** Removes all glyphs. Necessary when the GPU has lost its textures, or when a missing font has loaded. */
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
