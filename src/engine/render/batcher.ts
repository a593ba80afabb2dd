import type { Frame } from '../frame';
import type { Node } from '../node';
import { viewport } from '../viewport';
import type { Glyph, GlyphAtlas } from './glyphs';
import type { Snapshot } from './snapshot';
import type { Texture } from './texture';

/** Maximum number of textures per draw call. Old phones support only half as many. */
export const MAX_TEXTURE_UNITS = 16;
/**
 * Number of 32-bit words per vertex: x, y, u, v, colour, and one word for the texture unit and the grey and solid fill
 * flags.
 */
export const VERTEX_WORDS = 6;
const QUAD_WORDS = 4 * VERTEX_WORDS;

/** Quads that are drawn in one call. */
export interface DrawCall {
  /** Index of the first quad. */
  first: number;
  count: number;
  /** Textures by texture unit. Binding is slow, so a texture keeps its unit in the next call if possible. */
  readonly textures: (Texture | null)[];
  view: CameraView;
  /** Clip rectangle in the view's units. A negative width means that nothing is clipped. */
  left: number;
  bottom: number;
  width: number;
  height: number;
}

/** The part of the world that is visible on the screen. */
export interface CameraView {
  x: number;
  y: number;
  zoom: number;
}

const NO_CLIP = -1;
/** Number of frames over which a late texture fades in. */
const FADE_FRAMES = 8;

const EVEN_BYTES = 0x00ff00ff;
/** Multiplies all four channels of a colour by `ratio`. Two channels are processed at a time. */
function fade(color: number, ratio: number): number {
  const times = (ratio * 256) | 0;
  return (
    (((((color & EVEN_BYTES) * times) >>> 8) & EVEN_BYTES) | ((((color >>> 8) & EVEN_BYTES) * times) & ~EVEN_BYTES)) >>>
    0
  );
}

/**
 * Collects the contents of a frame as textured quads, in draw order. All quads are written to one reused buffer, which
 * is uploaded to the GPU in one go.
 */
export class Batcher {
  floats = new Float32Array(2048 * 4 * VERTEX_WORDS);
  words = new Uint32Array(this.floats.buffer);
  quadCount = 0;
  readonly calls: DrawCall[] = [];
  callCount = 0;
  frameId = 0;
  /** Whether pictures or glyphs are still missing from this frame. */
  isIncomplete = false;
  /** Whether the page's cover hides the game, so that missing pictures aren't visible yet. */
  isGameCovered = false;
  /** The atlas with the glyphs of all text. Null without a display. */
  glyphs: GlyphAtlas | null = null;
  /** Screen pixels per design unit. */
  pixelRatio = 1;
  /** Distance between the centre of the screen and the nearest pixel edge, in pixels. */
  private middleX = 0;
  private middleY = 0;
  /** Maximum number of textures per draw call on this device. */
  textureUnits = MAX_TEXTURE_UNITS;

  /** Combined opacity of the current node and its ancestors, 0 to 1. */
  alpha = 1;
  view: CameraView = { x: 0, y: 0, zoom: 1 };
  /** If set, all shapes are filled with this colour instead of the one passed to `setColor`. */
  solidColor: number | null = null;

  private call!: DrawCall;
  /** Number of unused texture units in the current draw call. */
  private freeTextureUnits = 0;
  private callId = 0;
  private offset = 0;

  private a = 1;
  private b = 0;
  private c = 0;
  private d = 1;
  private tx = 0;
  private ty = 0;
  private color = 0xffffffff;
  private vertexFlags = 0;

  private clipLeft = 0;
  private clipBottom = 0;
  private clipWidth = NO_CLIP;
  private clipHeight = 0;
  /** Stores the outer clip rectangles while an inner one is used. */
  private readonly clipStack: number[] = [];

  /**
   * Call this when the canvas has a new size. If its width or height is odd, the centre of the screen is in the middle
   * of a pixel instead of between two, which `snapToPixel` must take into account.
   */
  setCanvasSize({ width, height }: { width: number; height: number }): void {
    this.middleX = (width % 2) / 2;
    this.middleY = (height % 2) / 2;
  }

  begin(): void {
    this.frameId++;
    this.isIncomplete = false;
    this.quadCount = 0;
    this.offset = 0;
    this.callCount = 0;
    this.clipStack.length = 0;
    this.clipWidth = NO_CLIP;
  }

  end(): void {
    this.endCall();
  }

  setView(view: CameraView): void {
    this.view = view;
    this.beginCall();
  }

  /**
   * Switches to another camera until `popView` is called. The current clip rectangle keeps its position on the screen.
   */
  pushView(view: CameraView): void {
    const { x, y, zoom } = this.view;
    const scale = zoom / view.zoom;
    this.pushClipState();
    this.clipLeft = view.x + (this.clipLeft - x) * scale;
    this.clipBottom = view.y + (this.clipBottom - y) * scale;
    if (this.clipWidth !== NO_CLIP) this.clipWidth *= scale;
    this.clipHeight *= scale;
    this.setView(view);
  }

  /** Undoes `pushView`. `view` is the camera that was used before. */
  popView(view: CameraView): void {
    this.view = view;
    this.popClip();
  }

  /**
   * Whether any part of the current node's box, extended by `margin`, is on the screen and inside the clip rectangle.
   */
  isVisible(node: Node, margin: number): boolean {
    const { view, a, b, c, d } = this;
    const w = node.width;
    const h = node.height;
    const x = (0.5 - node.anchorX) * w;
    const y = (0.5 - node.anchorY) * h;
    const midX = a * x + c * y + this.tx;
    const midY = b * x + d * y + this.ty;
    const halfX = (Math.abs(a) * w + Math.abs(c) * h) / 2 + margin;
    const halfY = (Math.abs(b) * w + Math.abs(d) * h) / 2 + margin;
    if (
      Math.abs(midX - view.x) - halfX > viewport.width / 2 / view.zoom ||
      Math.abs(midY - view.y) - halfY > viewport.height / 2 / view.zoom
    ) {
      return false;
    }
    return (
      this.clipWidth < 0 ||
      (midX + halfX > this.clipLeft &&
        midX - halfX < this.clipLeft + this.clipWidth &&
        midY + halfY > this.clipBottom &&
        midY - halfY < this.clipBottom + this.clipHeight)
    );
  }

  private endCall(): void {
    if (this.callCount) this.call.count = this.quadCount - this.call.first;
  }

  private beginCall(): void {
    this.endCall();
    // Reuses the current call if it is empty.
    if (!this.callCount || this.call.count) {
      this.call = this.calls[this.callCount] ??= {
        first: 0,
        count: 0,
        textures: new Array<null>(MAX_TEXTURE_UNITS).fill(null),
        view: this.view,
        left: 0,
        bottom: 0,
        width: 0,
        height: 0,
      };
      this.callCount++;
    }
    const call = this.call;
    this.callId++;
    call.first = this.quadCount;
    call.count = 0;
    call.textures.fill(null);
    this.freeTextureUnits = this.textureUnits;
    call.view = this.view;
    call.left = this.clipLeft;
    call.bottom = this.clipBottom;
    call.width = this.clipWidth;
    call.height = this.clipHeight;
  }

  /**
   * Restricts drawing to a rectangle, in the current view's units, until `popClip` is called. Outer clip rectangles
   * still apply.
   */
  pushClip(left: number, bottom: number, right: number, top: number): void {
    this.pushClipState();
    if (this.clipWidth >= 0) {
      left = Math.max(left, this.clipLeft);
      bottom = Math.max(bottom, this.clipBottom);
      right = Math.min(right, this.clipLeft + this.clipWidth);
      top = Math.min(top, this.clipBottom + this.clipHeight);
    }
    this.clipLeft = left;
    this.clipBottom = bottom;
    this.clipWidth = Math.max(0, right - left);
    this.clipHeight = Math.max(0, top - bottom);
    this.beginCall();
  }

  private pushClipState(): void {
    this.clipStack.push(this.clipLeft, this.clipBottom, this.clipWidth, this.clipHeight);
  }

  popClip(): void {
    this.clipHeight = this.clipStack.pop()!;
    this.clipWidth = this.clipStack.pop()!;
    this.clipBottom = this.clipStack.pop()!;
    this.clipLeft = this.clipStack.pop()!;
    this.beginCall();
  }

  /** Sets the coordinate system to this node's space, offset by (x, y) in world units. */
  setTransform(node: Node, x = 0, y = 0): void {
    node._updateWorld();
    this.a = node._a;
    this.b = node._b;
    this.c = node._c;
    this.d = node._d;
    this.tx = node._tx + x;
    this.ty = node._ty + y;
  }

  /**
   * Adjusts the coordinate system so that (x, y) is on a pixel boundary, which makes edges crisp. Does nothing if the
   * node is rotated or scaled.
   */
  snapToPixel(x: number, y: number): void {
    const scale = this.pixelRatio * this.view.zoom;
    const px = this.a * x + this.c * y + this.tx - this.view.x;
    const py = this.b * x + this.d * y + this.ty - this.view.y;
    if (this.a === 1 && this.d === 1 && this.b === 0 && this.c === 0) {
      this.tx += (Math.round(px * scale + this.middleX) - this.middleX) / scale - px;
      this.ty += (Math.round(py * scale + this.middleY) - this.middleY) / scale - py;
    }
  }

  /** The scale of the current coordinate system relative to design units. */
  get scale(): number {
    return Math.sqrt(Math.abs(this.a * this.d - this.b * this.c)) * this.view.zoom;
  }

  /**
   * Sets the colour (0xRRGGBB) and opacity for drawing. The opacity is multiplied by the node's. `solidFill` is the
   * fraction by which this colour replaces all colours of a picture. With `additive`, the picture brightens the content
   * behind it.
   */
  setColor(color: number, alpha = 1, grey = false, solidFill = 0, additive = false): void {
    if (this.solidColor !== null) {
      color = this.solidColor;
      solidFill = 1;
    }
    this.vertexFlags = (grey ? 0xff00 : 0) | ((255 * solidFill) << 16);
    alpha *= this.alpha;
    if (alpha >= 1 && color === 0xffffff && !additive) {
      this.color = 0xffffffff;
      return;
    }
    const r = ((color >>> 16) * alpha) | 0;
    const g = (((color >>> 8) & 255) * alpha) | 0;
    const b = ((color & 255) * alpha) | 0;
    const a = additive ? 0 : (255 * alpha) | 0;
    this.color = ((a << 24) | (b << 16) | (g << 8) | r) >>> 0;
  }

  /** Returns whether a texture can be drawn. If its pixels are missing, they are requested. */
  requestTexture(texture: Texture): boolean {
    if (texture.requestPixels()) return true;
    // Marks the texture as used in this frame, so that it is uploaded before others.
    texture.lastUsed = this.frameId;
    this.isIncomplete = true;
    return false;
  }

  /** Selects a texture for drawing. Returns false if its pixels haven't loaded. */
  useTexture(texture: Texture): boolean {
    if (!this.requestTexture(texture)) {
      if (!this.isGameCovered) texture.fadeStart = Infinity;
      return false;
    }
    if (texture.fadeStart) this.fadeIn(texture);
    if (texture.callId !== this.callId) {
      if (!this.freeTextureUnits) this.beginCall();
      const { textures } = this.call;
      texture.callId = this.callId;
      texture.lastUsed = this.frameId;
      if (textures[texture.unit]) texture.unit = textures.indexOf(null);
      textures[texture.unit] = texture;
      this.freeTextureUnits--;
    }
    this.vertexFlags = (this.vertexFlags & 0xffff00) | texture.unit;
    if (texture.isAlphaOnly) this.vertexFlags |= 0xff0000;
    return true;
  }

  /** Fades in a texture that loaded late, because its sudden appearance would distract the player. */
  private fadeIn(texture: Texture): void {
    texture.fadeStart = Math.min(texture.fadeStart, this.frameId);
    const share = this.fadeShare(texture.fadeStart);
    if (share === 1) texture.fadeStart = 0;
    else this.color = fade(this.color, share);
  }

  /** The current opacity of content that loaded late, from 0 to 1. `since` is the frame in which it appeared. */
  fadeShare(since: number): number {
    return Math.min(1, (this.frameId - since + 1) / FADE_FRAMES);
  }

  /** Draws a recorded part of an earlier frame. */
  drawSnapshot({ calls, alpha, zoom }: Snapshot): void {
    const { view, clipLeft, clipBottom, clipWidth, clipHeight } = this;
    for (const call of calls) {
      const { words, textures } = call;
      if (textures.some((texture) => texture && !texture.requestPixels())) continue;
      this.view = { ...call.view, zoom: call.view.zoom * zoom };
      this.clipLeft = call.left;
      this.clipBottom = call.bottom;
      this.clipWidth = call.width;
      this.clipHeight = call.height;
      this.beginCall();
      textures.forEach((texture, unit) => {
        this.call.textures[unit] = texture;
        if (texture) texture.lastUsed = this.frameId;
      });
      const end = this.offset + words.length;
      while (end > this.floats.length) this.grow();
      this.words.set(words, this.offset);
      for (let i = this.offset + 4; i < end; i += VERTEX_WORDS) this.words[i] = fade(this.words[i], alpha);
      this.offset = end;
      this.quadCount += words.length / QUAD_WORDS;
    }
    Object.assign(this, { clipLeft, clipBottom, clipWidth, clipHeight });
    this.setView(view);
  }

  /**
   * Draws a rectangle in the current coordinate system, filled with a part of the current texture. `v0` is the upper
   * edge of that part.
   */
  drawRect(x0: number, y0: number, x1: number, y1: number, u0: number, v0: number, u1: number, v1: number): void {
    const { a, b, c, d, tx, ty } = this;
    const x = a * x0 + c * y0 + tx;
    const y = b * x0 + d * y0 + ty;
    const acrossX = a * (x1 - x0);
    const acrossY = b * (x1 - x0);
    const upX = c * (y1 - y0);
    const upY = d * (y1 - y0);
    const at = this.nextQuad();
    const { floats } = this;
    floats[at] = x;
    floats[at + 1] = y;
    floats[at + 2] = u0;
    floats[at + 3] = v1;
    floats[at + 6] = x + acrossX;
    floats[at + 7] = y + acrossY;
    floats[at + 8] = u1;
    floats[at + 9] = v1;
    floats[at + 12] = x + acrossX + upX;
    floats[at + 13] = y + acrossY + upY;
    floats[at + 14] = u1;
    floats[at + 15] = v0;
    floats[at + 18] = x + upX;
    floats[at + 19] = y + upY;
    floats[at + 20] = u0;
    floats[at + 21] = v0;
  }

  /**
   * Draws glyphs. Their positions (xs, ys) are relative to (x, y), in glyph pixels, with y downwards. `pixelSize` is
   * the length of a glyph pixel in design units. `slant` tilts the glyphs to the right.
   */
  drawGlyphs(
    glyphs: readonly Glyph[],
    xs: readonly number[],
    ys: readonly number[],
    x: number,
    y: number,
    pixelSize: number,
    slant: number,
  ): void {
    const { a, b, c, d, tx, ty } = this;
    let page: Texture | null = null;
    for (let i = 0; i < glyphs.length; i++) {
      const glyph = glyphs[i];
      const { u, v, w, h } = glyph;
      if (w === 0) continue;
      if (glyph.page !== page) this.useTexture((page = glyph.page));
      const foot = y - ys[i] * pixelSize;
      const high = foot - glyph.top * pixelSize;
      const low = high - h * pixelSize;
      const left = x + (xs[i] + glyph.left) * pixelSize + (low - foot) * slant;
      // The lower left corner, followed by the edge vectors to the right and up.
      const cornerX = a * left + c * low + tx;
      const cornerY = b * left + d * low + ty;
      const acrossX = a * w * pixelSize;
      const acrossY = b * w * pixelSize;
      const upX = (a * slant + c) * h * pixelSize;
      const upY = (b * slant + d) * h * pixelSize;
      const at = this.nextQuad();
      const { floats } = this;
      floats[at] = cornerX;
      floats[at + 1] = cornerY;
      floats[at + 2] = u;
      floats[at + 3] = v + h;
      floats[at + 6] = cornerX + acrossX;
      floats[at + 7] = cornerY + acrossY;
      floats[at + 8] = u + w;
      floats[at + 9] = v + h;
      floats[at + 12] = cornerX + acrossX + upX;
      floats[at + 13] = cornerY + acrossY + upY;
      floats[at + 14] = u + w;
      floats[at + 15] = v;
      floats[at + 18] = cornerX + upX;
      floats[at + 19] = cornerY + upY;
      floats[at + 20] = u;
      floats[at + 21] = v;
    }
  }

  /** Draws a whole picture, stretched to the node's box. */
  drawPicture(frame: Frame, node: Node): void {
    const x = -node.anchorX * node.width;
    const y = -node.anchorY * node.height;
    const scaleX = node.width / frame.width;
    const scaleY = node.height / frame.height;
    this.drawRect(
      x + frame.left * scaleX,
      y + frame.bottom * scaleY,
      x + frame.right * scaleX,
      y + frame.top * scaleY,
      frame.u0,
      frame.v0,
      frame.u1,
      frame.v1,
    );
  }

  /**
   * Draws a picture as a parallelogram. Starting at index `from`, `quad` contains the lower left corner and the edge
   * vectors to the right and up.
   */
  drawQuad(quad: Float32Array, from: number, frame: Frame): void {
    const { a, b, c, d } = this;
    const x = a * quad[from] + c * quad[from + 1] + this.tx;
    const y = b * quad[from] + d * quad[from + 1] + this.ty;
    const acrossX = a * quad[from + 2] + c * quad[from + 3];
    const acrossY = b * quad[from + 2] + d * quad[from + 3];
    const upX = a * quad[from + 4] + c * quad[from + 5];
    const upY = b * quad[from + 4] + d * quad[from + 5];
    const at = this.nextQuad();
    const { floats } = this;
    const { u0, v0, u1, v1 } = frame;
    floats[at] = x;
    floats[at + 1] = y;
    floats[at + 2] = u0;
    floats[at + 3] = v1;
    floats[at + 6] = x + acrossX;
    floats[at + 7] = y + acrossY;
    floats[at + 8] = u1;
    floats[at + 9] = v1;
    floats[at + 12] = x + acrossX + upX;
    floats[at + 13] = y + acrossY + upY;
    floats[at + 14] = u1;
    floats[at + 15] = v0;
    floats[at + 18] = x + upX;
    floats[at + 19] = y + upY;
    floats[at + 20] = u0;
    floats[at + 21] = v0;
  }

  /**
   * Draws a grid of squares with smoothly interpolated colours. (x, y) is its lower left corner, and `size` the length
   * of a square's side. `colors` contains one colour per grid point, row by row, as 0xAABBGGRR with premultiplied
   * alpha. An alpha of 0 makes a colour additive.
   */
  drawMesh(frame: Frame, x: number, y: number, size: number, columns: number, rows: number, colors: Uint32Array): void {
    const u = (frame.u0 + frame.u1) / 2;
    const v = (frame.v0 + frame.v1) / 2;
    for (let row = 0, vertex = 0; row < rows; row++, vertex++) {
      for (let column = 0; column < columns; column++, vertex++) {
        const left = x + column * size;
        const low = y + row * size;
        this.drawRect(left, low, left + size, low + size, u, v, u, v);
        const at = this.offset - QUAD_WORDS + 4;
        const { words } = this;
        words[at] = colors[vertex];
        words[at + VERTEX_WORDS] = colors[vertex + 1];
        words[at + 2 * VERTEX_WORDS] = colors[vertex + columns + 2];
        words[at + 3 * VERTEX_WORDS] = colors[vertex + columns + 1];
      }
    }
  }

  /** Draws a triangle in the current coordinate system. `p` contains x, y, u and v of each corner. */
  drawTriangle(p: ArrayLike<number>): void {
    const { a, b, c, d, tx, ty } = this;
    let at = this.nextQuad();
    const { floats } = this;
    for (let corner = 0; corner < 4; corner++, at += VERTEX_WORDS) {
      const o = Math.min(corner * 4, 8);
      floats[at] = a * p[o] + c * p[o + 1] + tx;
      floats[at + 1] = b * p[o] + d * p[o + 1] + ty;
      floats[at + 2] = p[o + 2];
      floats[at + 3] = p[o + 3];
    }
  }

  /**
   * Adds a quad with the current colour, and returns its position in the buffer. The caller then writes the corners:
   * lower left, lower right, upper right, upper left. They aren't passed as arguments, because the browser would
   * allocate memory for the numbers in every frame.
   */
  private nextQuad(): number {
    const at = this.offset;
    if (at + QUAD_WORDS > this.floats.length) this.grow();
    this.offset = at + QUAD_WORDS;
    this.quadCount++;
    const { words, color, vertexFlags } = this;
    words[at + 4] = words[at + 10] = words[at + 16] = words[at + 22] = color;
    words[at + 5] = words[at + 11] = words[at + 17] = words[at + 23] = vertexFlags;
    return at;
  }

  private grow(): void {
    const floats = new Float32Array(this.floats.length * 2);
    floats.set(this.floats);
    this.floats = floats;
    this.words = new Uint32Array(floats.buffer);
  }
}
