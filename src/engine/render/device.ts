import { env } from '../env';
import { CORNER, UNITS, type Call, type Batcher } from './batcher';
import { arrived, rowsOf, unwanted, type Texture } from './texture';

const vertexShader = (units: number): string => `
uniform vec4 uView;
uniform vec2 uTexel[${units}];
attribute vec2 aAt;
attribute vec2 aPixel;
attribute vec4 aColor;
attribute vec4 aMode;
varying vec2 vAt;
varying vec4 vColor;
varying vec4 vMode;
void main() {
  gl_Position = vec4(aAt * uView.xy + uView.zw, 0.0, 1.0);
  vAt = aPixel * uTexel[int(aMode.x * 255.0 + 0.5)];
  vColor = aColor;
  vMode = vec4(aMode.x * 255.0, aMode.yzw);
}`;

/** Halves the choice again and again: a phone asks four times, not sixteen. */
const pick = (from: number, to: number): string => {
  if (to - from === 1) return `c = texture2D(uPage[${from}], vAt, -0.5);`;
  const middle = (from + to) >> 1;
  return `if (vMode.x < ${middle - 1}.5) { ${pick(from, middle)} } else { ${pick(middle, to)} }`;
};

/** Pictures are premultiplied. Grey for what is locked; white for a hit and for letters, which hold coverage only. */
const fragmentShader = (units: number): string => `
precision mediump float;
uniform sampler2D uPage[${units}];
varying highp vec2 vAt;
varying vec4 vColor;
varying vec4 vMode;
void main() {
  vec4 c;
  ${pick(0, units)}
  c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), vMode.y);
  c.rgb = mix(c.rgb, vec3(c.a), vMode.z);
  gl_FragColor = c * vColor;
}`;

/** Bytes that cheap phones can hold; beyond them, pages that nobody has looked at for a while shrink. */
const ROOM = 220e6;
/** Browsers tell of memory in steps; some don't. */
const { deviceMemory = 8 } = navigator as { deviceMemory?: number };
/** A phone with 2 GB or less: it gets smaller pictures, and fewer. */
export const isSmallPhone = deviceMemory <= 2;
/** Pictures that somebody is shown. */
const A_WHILE = isSmallPhone ? 40 : 120;
/** Milliseconds of a frame that go into sending pages, and of one that nobody sees. */
const SHARE = 4;
const UNSEEN = 16;
/** How much smaller the picture is that stays of a page. */
const SMALL = 4;
const BACKGROUND = [0.165, 0.2, 0.184] as const;
/** So many pictures may fail before the card is given up. */
const PATIENCE = 400;

/** The browser has no graphics, or has them switched off. To ask it again doesn't help. */
export class NoGraphics extends Error {}

/** The graphics card: takes what a pen collected and shows it. */
export class Device {
  /** Called when the card has lost everything. */
  onLost: () => void = () => {};
  /** Called when it works again; textures have to come again. */
  onReset: () => void = () => {};
  /** Called when it does not come back, as on some phones after a while in the background. */
  onGone: () => void = () => {};

  /** Textures that it can use at once. */
  readonly units: number;

  /** Something lies over the canvas: no frame can be late. */
  isUnseen = false;

  private readonly gl: WebGL2RenderingContext | WebGLRenderingContext;
  private readonly modern: boolean;
  /** Nothing can be shown. */
  isLost = false;
  /** Pictures that were not shown since. */
  private missed = 0;
  private corners!: WebGLBuffer;
  private indexed = 0;
  private view!: WebGLUniformLocation;
  private texel!: WebGLUniformLocation;
  private readonly bound: (Texture | null)[] = [];
  private held = new Set<Texture>();
  /** Size of a pixel on each of the bound pages. */
  private readonly texels = new Float32Array(UNITS * 2);
  private hasNewTexels = true;

  constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly room = isSmallPhone ? ROOM / 2 : ROOM,
  ) {
    const wish: WebGLContextAttributes = { alpha: false, antialias: false, depth: false, stencil: false };
    const modern = canvas.getContext('webgl2', wish);
    const gl = modern ?? canvas.getContext('webgl', wish);
    if (!gl) throw new NoGraphics('no WebGL');
    this.gl = gl;
    this.modern = modern !== null;
    this.units = Math.min(UNITS, (gl.getParameter(gl.MAX_TEXTURE_IMAGE_UNITS) as number | null) ?? UNITS);
    canvas.addEventListener('webglcontextlost', (event) => {
      event.preventDefault();
      this.isLost = true;
      this.missed = 0;
      this.onLost();
    });
    canvas.addEventListener('webglcontextrestored', () => {
      this.isLost = false;
      this.setUp();
      this.onReset();
    });
    this.setUp();
  }

  /** Whether it shows what another thread has handed over. Nobody else asks for errors: such a picture would stay black. */
  takes(pixels: ImageBitmap): boolean {
    const gl = this.gl;
    gl.getError();
    const sample = this.make();
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
    gl.deleteTexture(sample);
    pixels.close();
    return gl.getError() !== gl.INVALID_VALUE;
  }

  private setUp(): void {
    const gl = this.gl;
    if (!this.modern && !gl.getExtension('OES_element_index_uint') && !gl.isContextLost()) {
      throw new Error('WebGL without large indices');
    }
    const program = gl.createProgram()!;
    for (const [type, source] of [
      [gl.VERTEX_SHADER, vertexShader(this.units)],
      [gl.FRAGMENT_SHADER, fragmentShader(this.units)],
    ] as const) {
      const shader = gl.createShader(type)!;
      gl.shaderSource(shader, source);
      gl.compileShader(shader);
      gl.attachShader(program, shader);
    }
    ['aAt', 'aPixel', 'aColor', 'aMode'].forEach((name, i) => gl.bindAttribLocation(program, i, name));
    gl.linkProgram(program);
    if (!gl.getProgramParameter(program, gl.LINK_STATUS) && !gl.isContextLost()) {
      throw new Error(`shader: ${gl.getProgramInfoLog(program)}`);
    }
    gl.useProgram(program);
    this.view = gl.getUniformLocation(program, 'uView')!;
    this.texel = gl.getUniformLocation(program, 'uTexel')!;
    gl.uniform1iv(gl.getUniformLocation(program, 'uPage'), [...Array(this.units).keys()]);

    this.corners = gl.createBuffer()!;
    gl.bindBuffer(gl.ARRAY_BUFFER, this.corners);
    gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, gl.createBuffer());
    this.indexed = 0;
    const stride = CORNER * 4;
    gl.vertexAttribPointer(0, 2, gl.FLOAT, false, stride, 0);
    gl.vertexAttribPointer(1, 2, gl.FLOAT, false, stride, 8);
    gl.vertexAttribPointer(2, 4, gl.UNSIGNED_BYTE, true, stride, 16);
    gl.vertexAttribPointer(3, 4, gl.UNSIGNED_BYTE, true, stride, 20);
    for (let i = 0; i < 4; i++) gl.enableVertexAttribArray(i);

    // Letters are of any width.
    gl.pixelStorei(gl.UNPACK_ALIGNMENT, 1);
    gl.enable(gl.BLEND);
    gl.blendFunc(gl.ONE, gl.ONE_MINUS_SRC_ALPHA);
    gl.disable(gl.DEPTH_TEST);
    gl.clearColor(...BACKGROUND, 1);
    this.bound.length = 0;
    this.held.clear();
  }

  show(batcher: Batcher): void {
    const gl = this.gl;
    if (this.isLost) {
      if (++this.missed === PATIENCE) this.onGone();
      return;
    }
    const { width, height } = this.canvas;
    this.sendLetters(batcher);
    this.putAway(batcher);
    // Others wait until the next page wants room.
    if (isSmallPhone && batcher.picture % A_WHILE === 0) this.makeRoom(0, batcher.picture);
    this.sendPages(batcher);
    this.sendCorners(batcher);
    gl.viewport(0, 0, width, height);
    gl.disable(gl.SCISSOR_TEST);
    gl.clear(gl.COLOR_BUFFER_BIT);
    for (let i = 0; i < batcher.callCount; i++) {
      const call = batcher.calls[i];
      if (call.count) this.run(call, width, height, batcher.density);
    }
  }

  private run(call: Call, width: number, height: number, density: number): void {
    const gl = this.gl;
    const scale = density * call.view.zoom;
    if (call.width < 0) gl.disable(gl.SCISSOR_TEST);
    else {
      const x0 = Math.round((call.left - call.view.x) * scale + width / 2);
      const y0 = Math.round((call.bottom - call.view.y) * scale + height / 2);
      const x1 = Math.round((call.left + call.width - call.view.x) * scale + width / 2);
      const y1 = Math.round((call.bottom + call.height - call.view.y) * scale + height / 2);
      const left = Math.max(0, x0);
      const bottom = Math.max(0, y0);
      const w = Math.min(width, x1) - left;
      const h = Math.min(height, y1) - bottom;
      if (w <= 0 || h <= 0) return;
      gl.enable(gl.SCISSOR_TEST);
      gl.scissor(left, bottom, w, h);
    }
    for (let i = 0; i < call.textures.length; i++) {
      const texture = call.textures[i];
      if (texture) this.bind(texture, i);
    }
    if (this.hasNewTexels) {
      gl.uniform2fv(this.texel, this.texels);
      this.hasNewTexels = false;
    }
    const sx = (2 * scale) / width;
    const sy = (2 * scale) / height;
    gl.uniform4f(this.view, sx, sy, -call.view.x * sx, -call.view.y * sy);
    gl.drawElements(gl.TRIANGLES, call.count * 6, gl.UNSIGNED_INT, call.first * 24);
  }

  private sendCorners(batcher: Batcher): void {
    const gl = this.gl;
    // Room of its own for every picture: the card may still be busy with the last one, and would have to be waited for.
    gl.bufferData(gl.ARRAY_BUFFER, batcher.floats.subarray(0, batcher.quads * 4 * CORNER), gl.STREAM_DRAW);
    if (batcher.quads > this.indexed) this.sendIndices(batcher.floats.length / (4 * CORNER));
  }

  private sendIndices(quads: number): void {
    if (quads <= this.indexed) return;
    const gl = this.gl;
    this.indexed = quads;
    const index = new Uint32Array(this.indexed * 6);
    for (let i = 0, v = 0; i < index.length; v += 4) {
      index[i++] = v;
      index[i++] = v + 1;
      index[i++] = v + 2;
      index[i++] = v;
      index[i++] = v + 2;
      index[i++] = v + 3;
    }
    gl.bufferData(gl.ELEMENT_ARRAY_BUFFER, index, gl.STATIC_DRAW);
  }

  /** As much of the pages that have come as a frame has time for; first of those that this picture lacks. */
  private sendPages({ picture }: Batcher): void {
    if (!arrived.size) return;
    const end = env.tick() + (this.isUnseen ? UNSEEN : SHARE);
    do {
      let [next] = arrived;
      for (const page of arrived) {
        if (page.seen !== picture) continue;
        next = page;
        break;
      }
      this.sendStrip(next, picture);
    } while (arrived.size && env.tick() < end);
  }

  private sendStrip(page: Texture, picture: number): void {
    const gl = this.gl;
    const pixels = page.pixels!;
    const strips = Array.isArray(pixels) ? pixels : null;
    const { width } = strips?.[0] ?? (pixels as ImageBitmap);
    const height = strips?.reduce((sum, strip) => sum + strip.height, 0) ?? (pixels as ImageBitmap).height;
    const bytes = width * height * (this.modern ? 16 / 3 : 4);
    // Of anything but a decoded picture the browser would read the whole for every part.
    const isStriped = strips !== null || (this.modern && 'close' in pixels);
    if (page.next) this.take(page.next);
    else {
      this.makeRoom(bytes, picture);
      this.held.add(page);
      // The small picture stays until the whole one is there.
      page.bytes += bytes;
      page.next = this.make();
      if (isStriped && !this.modern) {
        gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, width, height, 0, gl.RGBA, gl.UNSIGNED_BYTE, null);
      } else if (isStriped) {
        const levels = 1 + Math.floor(Math.log2(Math.max(width, height)));
        (gl as WebGL2RenderingContext).texStorage2D(gl.TEXTURE_2D, levels, gl.RGBA8, width, height);
      }
    }
    // Decoded ones are premultiplied already. Most browsers know that; to the others it has to be said.
    gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, true);
    if (strips) {
      const strip = strips[page.sent / rowsOf(width)];
      gl.texSubImage2D(gl.TEXTURE_2D, 0, 0, page.sent, gl.RGBA, gl.UNSIGNED_BYTE, strip);
      page.sent += strip.height;
      if (page.sent < height) return;
      for (const each of strips) each.close();
    } else if (isStriped) {
      const modern = gl as WebGL2RenderingContext;
      const rows = Math.min(rowsOf(width), height - page.sent);
      gl.pixelStorei(modern.UNPACK_SKIP_ROWS, page.sent);
      modern.texSubImage2D(
        gl.TEXTURE_2D,
        0,
        0,
        page.sent,
        width,
        rows,
        gl.RGBA,
        gl.UNSIGNED_BYTE,
        pixels as ImageBitmap,
      );
      gl.pixelStorei(modern.UNPACK_SKIP_ROWS, 0);
      page.sent += rows;
      if (page.sent < height) return;
    } else gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, pixels as TexImageSource);
    if (this.modern) {
      gl.generateMipmap(gl.TEXTURE_2D);
      gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR_MIPMAP_LINEAR);
    }
    if ('close' in pixels) pixels.close();
    gl.deleteTexture(page.handle);
    this.forget(page);
    page.handle = page.next;
    page.bytes = bytes;
    page.seen = picture;
    page.pixels = page.next = null;
    page.isSmall = false;
    arrived.delete(page);
  }

  private putAway({ picture }: Batcher): void {
    for (const page of unwanted) {
      // Somebody shows a part of it all the same.
      if (page.seen === picture) continue;
      this.drop(page);
      this.gl.deleteTexture(page.next);
      this.held.delete(page);
      page.forget();
    }
    unwanted.clear();
  }

  /** Of pages that nobody has looked at for a while only small pictures stay. */
  private makeRoom(bytes: number, picture: number): void {
    for (const texture of this.held) bytes += texture.bytes;
    if (bytes <= this.room) return;
    const idle = [...this.held].filter((t) => !t.mask && !t.isSmall && !t.pixels && t.seen < picture - A_WHILE);
    idle.sort((a, b) => a.seen - b.seen);
    for (const texture of idle) {
      bytes -= texture.bytes;
      this.shrink(texture);
      bytes += texture.bytes;
      if (bytes <= this.room) return;
    }
  }

  /** Draws the page once more, small. */
  private shrink(texture: Texture): void {
    const gl = this.gl;
    const whole = texture.handle;
    const width = Math.ceil(texture.width / SMALL);
    const height = Math.ceil(texture.height / SMALL);
    this.held.delete(texture);
    this.create(texture, width * height * 4);
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, width, height, 0, gl.RGBA, gl.UNSIGNED_BYTE, null);
    const target = gl.createFramebuffer();
    gl.bindFramebuffer(gl.FRAMEBUFFER, target);
    gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, texture.handle, 0);
    gl.activeTexture(gl.TEXTURE0);
    gl.bindTexture(gl.TEXTURE_2D, whole);

    const corners = new Float32Array(4 * CORNER);
    const colors = new Uint32Array(corners.buffer);
    [0, 1, 2, 3].forEach((i) => {
      const right = i === 1 || i === 2;
      const top = i > 1;
      corners.set([right ? 1 : -1, top ? 1 : -1, right ? 1 : 0, top ? 1 : 0], i * CORNER);
      colors[i * CORNER + 4] = 0xffffffff;
    });
    this.sendIndices(1);
    gl.bufferData(gl.ARRAY_BUFFER, corners, gl.STREAM_DRAW);
    gl.uniform4f(this.view, 1, 1, 0, 0);
    gl.uniform2fv(this.texel, new Float32Array(this.units * 2).fill(1));
    this.hasNewTexels = true;
    gl.viewport(0, 0, width, height);
    gl.disable(gl.SCISSOR_TEST);
    gl.disable(gl.BLEND);
    gl.drawElements(gl.TRIANGLES, 6, gl.UNSIGNED_INT, 0);
    gl.enable(gl.BLEND);

    gl.bindFramebuffer(gl.FRAMEBUFFER, null);
    gl.deleteFramebuffer(target);
    gl.deleteTexture(whole);
    this.bound[0] = null;
    texture.isSmall = true;
    texture.giveUp();
  }

  private create(texture: Texture, bytes: number): void {
    texture.handle = this.make();
    texture.bytes = bytes;
    this.held.add(texture);
    this.forget(texture);
  }

  /** A new one, to be filled at once. */
  private make(): WebGLTexture {
    const gl = this.gl;
    const made = gl.createTexture();
    this.take(made);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MAG_FILTER, gl.LINEAR);
    return made;
  }

  /** What is sent from now on goes there. */
  private take(texture: WebGLTexture): void {
    this.gl.activeTexture(this.gl.TEXTURE0);
    this.gl.bindTexture(this.gl.TEXTURE_2D, texture);
    this.bound[0] = null;
  }

  private drop(texture: Texture): void {
    if (!texture.handle) return;
    this.gl.deleteTexture(texture.handle);
    this.held.delete(texture);
    this.forget(texture);
  }

  /** A page with a new handle, or none, is bound nowhere. */
  private forget(texture: Texture): void {
    for (let i = 0; i < this.bound.length; i++) if (this.bound[i] === texture) this.bound[i] = null;
  }

  private bind(texture: Texture, unit: number): void {
    if (this.bound[unit] === texture) return;
    this.gl.activeTexture(this.gl.TEXTURE0 + unit);
    this.gl.bindTexture(this.gl.TEXTURE_2D, texture.handle);
    this.bound[unit] = texture;
    this.texels[unit * 2] = 1 / texture.width;
    this.texels[unit * 2 + 1] = 1 / texture.height;
    this.hasNewTexels = true;
  }

  private sendLetters({ letters }: Batcher): void {
    if (!letters) return;
    const gl = this.gl;
    for (const page of letters.gone) this.drop(page);
    letters.gone.length = 0;
    letters.flush(({ page, u, v, w, h }, coverage) => {
      gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, false);
      if (!page.handle) {
        const { width, height } = page;
        this.create(page, width * height);
        gl.texImage2D(gl.TEXTURE_2D, 0, gl.ALPHA, width, height, 0, gl.ALPHA, gl.UNSIGNED_BYTE, null);
      }
      this.bind(page, 0);
      gl.activeTexture(gl.TEXTURE0);
      if ('length' in coverage) {
        gl.texSubImage2D(gl.TEXTURE_2D, 0, u, v, w, h, gl.ALPHA, gl.UNSIGNED_BYTE, coverage);
      } else gl.texSubImage2D(gl.TEXTURE_2D, 0, u, v, gl.ALPHA, gl.UNSIGNED_BYTE, coverage);
    });
  }
}
