import type { Frame } from '../frame';
import type { Node } from '../node';
import { viewport } from '../viewport';
import type { Glyph, GlyphAtlas } from './glyphs';
import type { Snapshot } from './snapshot';
import type { Texture } from './texture';

/** Textures that one draw call can use. Old phones have half as many. */
export const MAX_TEXTURE_UNITS = 16;
/** 32-bit words of a vertex: x, y, u, v, colour, (texture unit, grey, solid fill). */
export const VERTEX_WORDS = 6;
const QUAD_WORDS = 4 * VERTEX_WORDS;

/** Quads that go to the screen in one call. */
export interface DrawCall {
  /** In quads. */
  first: number;
  count: number;
  /** By their unit. A texture keeps its unit from call to call when it can: to bind it costs time. */
  readonly textures: (Texture | null)[];
  view: CameraView;
  /** Rectangle in the view's units that everything is cut to; none when the width is below 0. */
  left: number;
  bottom: number;
  width: number;
  height: number;
}

/** What part of the world fills the screen. */
export interface CameraView {
  x: number;
  y: number;
  zoom: number;
}

const NO_CLIP = -1;
/** Frames in which a texture that came late fades in. */
const FADE_FRAMES = 8;

const EVEN_BYTES = 0x00ff00ff;
/** Multiplies all four channels of a colour by `ratio`, two at a time. */
function fade(color: number, ratio: number): number {
  const times = (ratio * 256) | 0;
  return (
    (((((color & EVEN_BYTES) * times) >>> 8) & EVEN_BYTES) | ((((color >>> 8) & EVEN_BYTES) * times) & ~EVEN_BYTES)) >>>
    0
  );
}

/**
 * Collects everything that one frame shows as textured quads, in draw order. Pure arithmetic over one buffer that is
 * kept from frame to frame; the graphics card gets it in one piece.
 */
export class Batcher {
  floats = new Float32Array(2048 * 4 * VERTEX_WORDS);
  words = new Uint32Array(this.floats.buffer);
  quadCount = 0;
  readonly calls: DrawCall[] = [];
  callCount = 0;
  /** Counts the frames drawn. */
  frameId = 0;
  /** This frame lacks something that is still to come: pictures, or letters. */
  isIncomplete = false;
  /** The cover of the web page hides the game: nobody sees yet that pictures are missing. */
  isGameCovered = false;
  /** None without a screen. */
  glyphs: GlyphAtlas | null = null;
  /** Screen pixels per design unit. */
  pixelRatio = 1;
  /** How far the middle of the screen lies from the nearest pixel edge, in pixels. */
  private middleX = 0;
  private middleY = 0;
  /** Textures that a call can use on this device. */
  textureUnits = MAX_TEXTURE_UNITS;

  /** Opacity of the current node with its ancestors, 0 to 1. */
  alpha = 1;
  view: CameraView = { x: 0, y: 0, zoom: 1 };
  /** Set: everything is filled with this colour, whatever `setColor` asks for. */
  solidColor: number | null = null;

  private call!: DrawCall;
  /** Texture units that are free in the current draw call. */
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
  /** Clips that hold again when the inner ones end. */
  private readonly clipStack: number[] = [];

  /** The middle of the screen lies between two pixels, or within one. */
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

  /** Draws what follows with another camera, until `popView`: the clip that holds stays where it is on the screen. */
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

  /** `view`: the camera from before. */
  popView(view: CameraView): void {
    this.view = view;
    this.popClip();
  }

  /** Whether the box of the current node, widened by `margin`, shows on the screen and within the clips. */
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
    // A call that drew nothing is used again.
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

  /** Cuts what follows to a rectangle of the world, within the one that holds already. */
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

  /** Draws from now on in this node's space, moved by so much of the world. */
  setTransform(node: Node, x = 0, y = 0): void {
    node._updateWorld();
    this.a = node._a;
    this.b = node._b;
    this.c = node._c;
    this.d = node._d;
    this.tx = node._tx + x;
    this.ty = node._ty + y;
  }

  /** Moves what follows, so that (x, y) lies on a pixel and edges are crisp, if the node is upright at its own size. */
  snapToPixel(x: number, y: number): void {
    const scale = this.pixelRatio * this.view.zoom;
    const px = this.a * x + this.c * y + this.tx - this.view.x;
    const py = this.b * x + this.d * y + this.ty - this.view.y;
    if (this.a === 1 && this.d === 1 && this.b === 0 && this.c === 0) {
      this.tx += (Math.round(px * scale + this.middleX) - this.middleX) / scale - px;
      this.ty += (Math.round(py * scale + this.middleY) - this.middleY) / scale - py;
    }
  }

  /** How much larger than design units things come out here. */
  get scale(): number {
    return Math.sqrt(Math.abs(this.a * this.d - this.b * this.c)) * this.view.zoom;
  }

  /**
   * Colour 0xRRGGBB and opacity (with that of the node) of what follows. `solidFill`: all of the shape has this colour,
   * whatever its picture shows. `additive`: it only adds light to what is below.
   */
  setColor(color: number, alpha = 1, grey = false, solidFill = false, additive = false): void {
    if (this.solidColor !== null) {
      color = this.solidColor;
      solidFill = true;
    }
    this.vertexFlags = (grey ? 0xff00 : 0) | (solidFill ? 0xff0000 : 0);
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

  /** Whether there is something to show of a texture; else it is on its way. */
  requestTexture(texture: Texture): boolean {
    if (texture.requestPixels()) return true;
    // Marked as used: so it is uploaded before others.
    texture.lastUsed = this.frameId;
    this.isIncomplete = true;
    return false;
  }

  /** Makes a texture usable for what follows. False while its pixels have not come. */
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

  /** A texture that comes late fades in, since popping up would disturb the player. */
  private fadeIn(texture: Texture): void {
    texture.fadeStart = Math.min(texture.fadeStart, this.frameId);
    const share = this.fadeShare(texture.fadeStart);
    if (share === 1) texture.fadeStart = 0;
    else this.color = fade(this.color, share);
  }

  /** How much of something shows that came late, in that frame; at most 1. */
  fadeShare(since: number): number {
    return Math.min(1, (this.frameId - since + 1) / FADE_FRAMES);
  }

  /** Draws a part of an earlier frame once more. */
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

  /** A rectangle of the current node with a part of the texture in use; v0 is its upper edge. */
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
   * Glyphs that stand at (xs, ys) from (x, y), in pixels and y down; a pixel is `pixelSize` long. They slant to the
   * right by `slant`.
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
      // From the lower left corner to the right and up.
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

  /** The whole picture, stretched to the node's box. */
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

  /** A picture that lies askew. `quad` has, at `from`, its lower left corner and the edges from there right and up. */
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
   * A mesh of squares, each `size` long, from (x, y) of the current node to the right and up. Every vertex has a colour
   * of its own, row by row, 0xAABBGGRR with premultiplied alpha, except where it is additive. They run into each other.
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

  /** A triangle of the current node with its own place on the texture at each corner. */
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
   * Where the next quad's corners go (lower left, lower right, upper right, upper left), its colour written already.
   * Callers write the positions themselves: numbers passed to a function would be allocated in every frame.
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
