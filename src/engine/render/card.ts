/*
 * Draws the quads that a pen has collected onto a canvas through WebGL, with one shader program
 * for pictures and letters alike. For each picture, show sends changed letters and all corners
 * first, then goes through the pen's calls, and run clips, binds or uploads textures and draws.
 * Textures reach the card only when a call first needs them, and idle ones are deleted to make
 * room. The record of what is bound on each unit spares repeated binds, so it has to change with
 * every bind. After a lost context, setUp builds all card state anew before the owner is told.
 */
import { CORNER, UNITS, type Call, type Pen } from './pen';
import type { Texture } from './texture';

/**
 * aMode arrives as bytes scaled to 0..1, so unit 3 comes in as 3/255. Multiplying by 255 and
 * adding 0.5 before int() cuts off the fraction gives 3 again, even if rounding left 2.9999.
 */
const VERTEX = `
uniform vec4 uView;
uniform vec2 uTexel[${UNITS}];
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

/**
 * Writes a chain of ifs, one per unit, because a WebGL 1 fragment shader can't be relied on to
 * index samplers with a varying. Unit 2 is taken when vMode.x is below 2.5, which tolerates small
 * interpolation errors; the last unit needs no test and ends the recursion. The bias of -0.5
 * favours a sharper mipmap level.
 */
const pick = (unit: number): string =>
  unit === UNITS - 1
    ? `c = texture2D(uPage[${unit}], vAt, -0.5);`
    : `if (vMode.x < ${unit}.5) c = texture2D(uPage[${unit}], vAt, -0.5);\n  else ${pick(unit + 1)}`;

/** Pictures are premultiplied. Grey for what is locked; white for a hit and for letters, which hold coverage only. */
const FRAGMENT = `
precision mediump float;
uniform sampler2D uPage[${UNITS}];
varying highp vec2 vAt;
varying vec4 vColor;
varying vec4 vMode;
void main() {
  vec4 c;
  ${pick(0)}
  c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), vMode.y);
  c.rgb = mix(c.rgb, vec3(c.a), vMode.z);
  gl_FragColor = c * vColor;
}`;

/** Pixels that cheap phones can hold; beyond them, pages that nobody has looked at for a while make room. */
const ROOM = 40e6;
/**
 * Compared with pen.picture, not with a clock: at picture 1000 only pages last seen before 400 may
 * go.
 */
const A_WHILE = 600;
const BACKGROUND = [0.165, 0.2, 0.184] as const;
/** So many pictures may fail before the card is given up. */
const PATIENCE = 400;

/** The graphics card: takes what a pen collected and shows it. */
export class Card {
  /** Called when the card has lost everything and works again; textures have to come again. */
  onReset: () => void = () => {};
  /** Called when it does not come back, as on some phones after a while in the background. */
  onGone: () => void = () => {};

  private readonly gl: WebGL2RenderingContext | WebGLRenderingContext;
  /**
   * Whether the context is WebGL 2. It decides about mipmaps and about the extension for large
   * indices.
   */
  private readonly modern: boolean;
  private lost = false;
  /** Pictures that were not shown since. */
  private missed = 0;
  private corners!: WebGLBuffer;
  /**
   * Quads that the index buffer covers. Zero makes the next sendCorners with any quads fill it
   * again.
   */
  private indexed = 0;
  private view!: WebGLUniformLocation;
  private texel!: WebGLUniformLocation;
  /**
   * What each texture unit holds. A bind that isn't noted here would make run skip one that it
   * needs.
   */
  private readonly bound: (Texture | null)[] = [];
  /**
   * Uploaded pages that count towards ROOM. The letters' texture never enters, so makeRoom can't
   * delete it.
   */
  private held: Texture[] = [];
  private readonly texels = new Float32Array(UNITS * 2);

  constructor(private readonly canvas: HTMLCanvasElement) {
    const wish: WebGLContextAttributes = { alpha: false, antialias: false, depth: false, stencil: false };
    const modern = canvas.getContext('webgl2', wish);
    const gl = modern ?? canvas.getContext('webgl', wish);
    if (!gl) throw new Error('no WebGL');
    this.gl = gl;
    this.modern = modern !== null;
    canvas.addEventListener('webglcontextlost', (event) => {
      // Without this the browser would never restore the context.
      event.preventDefault();
      this.lost = true;
      this.missed = 0;
    });
    canvas.addEventListener('webglcontextrestored', () => {
      this.lost = false;
      this.setUp();
      this.onReset();
    });
    this.setUp();
  }

  private setUp(): void {
    const gl = this.gl;
    // WebGL 1 accepts the 32-bit indices that run draws with only once this is enabled.
    if (!this.modern) gl.getExtension('OES_element_index_uint');
    const program = gl.createProgram()!;
    for (const [type, source] of [
      [gl.VERTEX_SHADER, VERTEX],
      [gl.FRAGMENT_SHADER, FRAGMENT],
    ] as const) {
      const shader = gl.createShader(type)!;
      gl.shaderSource(shader, source);
      gl.compileShader(shader);
      gl.attachShader(program, shader);
    }
    // Locations take effect at linking, so this has to come before it. The numbers match the
    // vertexAttribPointer calls below.
    ['aAt', 'aPixel', 'aColor', 'aMode'].forEach((name, i) => gl.bindAttribLocation(program, i, name));
    gl.linkProgram(program);
    // A lost context also reports a failed link; that is no shader error, and setUp runs again on
    // restoring.
    if (!gl.getProgramParameter(program, gl.LINK_STATUS) && !gl.isContextLost()) {
      throw new Error(`shader: ${gl.getProgramInfoLog(program)}`);
    }
    gl.useProgram(program);
    this.view = gl.getUniformLocation(program, 'uView')!;
    this.texel = gl.getUniformLocation(program, 'uTexel')!;
    gl.uniform1iv(gl.getUniformLocation(program, 'uPage'), [...Array(UNITS).keys()]);

    this.corners = gl.createBuffer()!;
    gl.bindBuffer(gl.ARRAY_BUFFER, this.corners);
    gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, gl.createBuffer());
    this.indexed = 0;
    // CORNER counts floats of 4 bytes. Position takes bytes 0 to 7, pixel 8 to 15, colour 16 to 19
    // and mode 20 to 23; the pen has to write the same layout.
    const stride = CORNER * 4;
    gl.vertexAttribPointer(0, 2, gl.FLOAT, false, stride, 0);
    gl.vertexAttribPointer(1, 2, gl.FLOAT, false, stride, 8);
    gl.vertexAttribPointer(2, 4, gl.UNSIGNED_BYTE, true, stride, 16);
    gl.vertexAttribPointer(3, 4, gl.UNSIGNED_BYTE, true, stride, 20);
    for (let i = 0; i < 4; i++) gl.enableVertexAttribArray(i);

    gl.enable(gl.BLEND);
    // Colours are already multiplied by their alpha. Half-transparent red (0.5, 0, 0, 0.5) over
    // white gives (1, 0.5, 0.5).
    gl.blendFunc(gl.ONE, gl.ONE_MINUS_SRC_ALPHA);
    gl.disable(gl.DEPTH_TEST);
    gl.clearColor(...BACKGROUND, 1);
    this.bound.length = 0;
    this.held = [];
  }

  show(pen: Pen): void {
    const gl = this.gl;
    if (this.lost) {
      // Equality, not >=, so that onGone is called once per loss however long show goes on being
      // called.
      if (++this.missed === PATIENCE) this.onGone();
      return;
    }
    const { width, height } = this.canvas;
    this.sendLetters(pen);
    this.sendCorners(pen);
    gl.viewport(0, 0, width, height);
    // Clearing obeys the scissor, and the last call of the previous picture may have left one on.
    gl.disable(gl.SCISSOR_TEST);
    gl.clear(gl.COLOR_BUFFER_BIT);
    for (let i = 0; i < pen.callCount; i++) {
      const call = pen.calls[i];
      if (call.count) this.run(call, width, height, pen.density, pen.picture);
    }
  }

  private run(call: Call, width: number, height: number, density: number, picture: number): void {
    const gl = this.gl;
    const scale = density * call.view.zoom;
    // A negative width means that the call isn't clipped.
    if (call.width < 0) gl.disable(gl.SCISSOR_TEST);
    else {
      // Both edges are rounded, not the size, so neighbouring areas meet without a gap. On a
      // canvas 800 wide, with scale 2 and view.x 100, an area from 50 to 150 becomes pixels 300 to
      // 500.
      const x0 = Math.round((call.left - call.view.x) * scale + width / 2);
      const y0 = Math.round((call.bottom - call.view.y) * scale + height / 2);
      const x1 = Math.round((call.left + call.width - call.view.x) * scale + width / 2);
      const y1 = Math.round((call.bottom + call.height - call.view.y) * scale + height / 2);
      const left = Math.max(0, x0);
      const bottom = Math.max(0, y0);
      const w = Math.min(width, x1) - left;
      const h = Math.min(height, y1) - bottom;
      // Entirely off the canvas. Returning here also leaves its textures unsent, and spares
      // scissor a negative size, which is an error.
      if (w <= 0 || h <= 0) return;
      gl.enable(gl.SCISSOR_TEST);
      gl.scissor(left, bottom, w, h);
    }
    for (let i = 0; i < call.textures.length; i++) {
      const texture = call.textures[i];
      if (texture.pixels) this.upload(texture, i, picture);
      else if (this.bound[i] !== texture) {
        gl.activeTexture(gl.TEXTURE0 + i);
        gl.bindTexture(gl.TEXTURE_2D, texture.handle);
        this.bound[i] = texture;
      }
      this.texels[i * 2] = 1 / texture.width;
      this.texels[i * 2 + 1] = 1 / texture.height;
    }
    // Maps the world to -1..1 around the view's centre. With width 800 and scale 2, sx is 0.005,
    // so a point 200 units right of view.x lands on the right edge.
    const sx = (2 * scale) / width;
    const sy = (2 * scale) / height;
    gl.uniform4f(this.view, sx, sy, -call.view.x * sx, -call.view.y * sy);
    gl.uniform2fv(this.texel, this.texels);
    // A quad has 6 indices of 4 bytes, hence 24: first = 10 starts at byte 240, which is index 60
    // and corner 40.
    gl.drawElements(gl.TRIANGLES, call.count * 6, gl.UNSIGNED_INT, call.first * 24);
  }

  private sendCorners(pen: Pen): void {
    const gl = this.gl;
    // Room of its own for every picture: the card may still be busy with the last one, and would have to be waited for.
    gl.bufferData(gl.ARRAY_BUFFER, pen.floats.subarray(0, pen.quads * 4 * CORNER), gl.STREAM_DRAW);
    if (pen.quads <= this.indexed) return;
    // Covers the pen's whole array, not just this picture's quads, so it is sent again only after
    // that array has grown. The pattern never changes: quad 1 is 4, 5, 6 and 4, 6, 7.
    this.indexed = pen.floats.length / (4 * CORNER);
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

  private upload(texture: Texture, unit: number, picture: number): void {
    const gl = this.gl;
    this.makeRoom(texture, picture);
    this.create(texture, unit);
    const pixels = texture.pixels!;
    // Decoded ones are premultiplied already. Most browsers know that; to the others it has to be said.
    gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, true);
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
    if (this.modern) {
      gl.generateMipmap(gl.TEXTURE_2D);
      // Only in WebGL 2, since WebGL 1 can't make mipmaps for sizes that aren't powers of two.
      gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR_MIPMAP_LINEAR);
    }
    if ('close' in pixels) pixels.close();
    // The pixels are used up. From the next call on, run takes the branch that merely binds.
    texture.pixels = null;
  }

  /**
   * ROOM is a soft limit: the oldest page comes first, and if even that was seen lately, nothing
   * is deleted and the new page is added all the same. With nine pages of 2048 x 2048 held, a
   * tenth makes 41.9 million pixels, and deleting one idle page is enough.
   */
  private makeRoom(next: Texture, picture: number): void {
    let pixels = next.width * next.height;
    for (const t of this.held) pixels += t.width * t.height;
    this.held.sort((a, b) => a.seen - b.seen);
    while (pixels > ROOM && this.held.length && this.held[0].seen < picture - A_WHILE) {
      const old = this.held.shift()!;
      pixels -= old.width * old.height;
      this.gl.deleteTexture(old.handle);
      old.forget();
    }
    this.held.push(next);
  }

  /**
   * Leaves the texture bound on the unit, so that the caller's texImage2D fills it. Clamping and a
   * filter without mipmaps are what WebGL 1 demands for sizes that aren't powers of two.
   */
  private create(texture: Texture, unit: number): void {
    const gl = this.gl;
    texture.handle = gl.createTexture();
    gl.activeTexture(gl.TEXTURE0 + unit);
    gl.bindTexture(gl.TEXTURE_2D, texture.handle);
    this.bound[unit] = texture;
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MAG_FILTER, gl.LINEAR);
  }

  private sendLetters(pen: Pen): void {
    const letters = pen.letters;
    if (!letters) return;
    const gl = this.gl;
    const texture = letters.texture;
    if (!texture.handle) {
      this.create(texture, 0);
      // Reserves empty storage, because texSubImage2D can only write into what exists.
      gl.texImage2D(gl.TEXTURE_2D, 0, gl.ALPHA, texture.width, texture.height, 0, gl.ALPHA, gl.UNSIGNED_BYTE, null);
      letters.refresh();
    }
    if (!letters.isStale) return;
    letters.flush((row, rows, width, coverage) => {
      gl.activeTexture(gl.TEXTURE0);
      gl.bindTexture(gl.TEXTURE_2D, texture.handle);
      this.bound[0] = texture;
      // This setting stays until changed, and upload turns it on, so each sets it before sending.
      gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, false);
      // Sends only the given rows. They are read with the default alignment of 4 bytes, so width
      // has to be a multiple of 4.
      gl.texSubImage2D(gl.TEXTURE_2D, 0, 0, row, width, rows, gl.ALPHA, gl.UNSIGNED_BYTE, coverage);
    });
  }
}
