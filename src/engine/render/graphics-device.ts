import { env } from '../env';
import { VERTEX_WORDS, MAX_TEXTURE_UNITS, type DrawCall, type Batcher } from './batcher';
import { hasLittleMemory } from './decode';
import { toUpload, rowsPerStrip, toRelease, type Texture } from './texture';

const vertexShader = (units: number): string => `
uniform vec4 uView;
uniform vec2 uTexelSize[${units}];
attribute vec2 aPosition;
attribute vec2 aUvPixels;
attribute vec4 aColor;
attribute vec4 aFlags;
varying vec2 vUv;
varying vec4 vColor;
varying vec4 vFlags;
void main() {
  gl_Position = vec4(aPosition * uView.xy + uView.zw, 0.0, 1.0);
  vUv = aUvPixels * uTexelSize[int(aFlags.x * 255.0 + 0.5)];
  vColor = aColor;
  vFlags = vec4(aFlags.x * 255.0, aFlags.yzw);
}`;

/**
 * Generates the shader code that reads from the texture unit `vFlags.x`. Binary search takes four comparisons instead
 * of sixteen.
 */
const sampleUnit = (from: number, to: number): string => {
  if (to - from === 1) return `c = texture2D(uTextures[${from}], vUv, -0.5);`;
  const middle = (from + to) >> 1;
  return `if (vFlags.x < ${middle - 1}.5) { ${sampleUnit(from, middle)} } else { ${sampleUnit(middle, to)} }`;
};

/**
 * Generates the fragment shader. Pictures have premultiplied alpha. `vFlags.y` makes a picture grey, for example for
 * locked content. `vFlags.z` fills it with one colour, for example for text and for units that are hit.
 */
const fragmentShader = (units: number): string => `
precision mediump float;
uniform sampler2D uTextures[${units}];
varying highp vec2 vUv;
varying vec4 vColor;
varying vec4 vFlags;
void main() {
  vec4 c;
  ${sampleUnit(0, units)}
  c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), vFlags.y);
  c.rgb = mix(c.rgb, vec3(c.a), vFlags.z);
  gl_FragColor = c * vColor;
}`;

/**
 * Maximum texture memory in bytes. Even cheap phones have this much. Above the limit, unused textures are replaced with
 * small copies.
 */
const MEMORY_LIMIT = hasLittleMemory ? 120e6 : 220e6;
/** Number of frames after which an unused texture may be replaced with a small copy. */
const IDLE_FRAMES = hasLittleMemory ? 40 : 120;
/**
 * A lower limit for phones with little memory. It applies while `isTimeToFreeTextures` returns true, and only to
 * textures that haven't been used for `LONG_IDLE_FRAMES`.
 */
const LONG_IDLE_MEMORY_LIMIT = 60e6;
const LONG_IDLE_FRAMES = 300;
/**
 * Time for uploading textures, in milliseconds per frame. The second value applies while the page's cover hides the
 * game.
 */
const UPLOAD_TIME = 4;
const COVERED_UPLOAD_TIME = 16;
/** Unused textures are reduced to a quarter of their width and height. */
const SHRINK_BY = 4;
const BACKGROUND = [0.165, 0.2, 0.184] as const;
/** Number of frames without a graphics context after which the device gives up. */
const MAX_LOST_FRAMES = 400;

/** Thrown if the browser doesn't support WebGL or has disabled it. Retrying doesn't help. */
export class NoGraphics extends Error {}

/** Draws the quads of a batcher with WebGL. */
export class GraphicsDevice {
  onLost: () => void = () => {};
  /** Called when the graphics context has been restored. All textures must be reloaded. */
  onRestored: () => void = () => {};
  /**
   * Called when the graphics context isn't restored in time. This happens on some phones after the game has been in the
   * background.
   */
  onGivenUp: () => void = () => {};

  /** Maximum number of textures per draw call. */
  readonly textureUnits: number;

  /** Whether the page's cover hides the game, so that slow frames don't matter. */
  isGameCovered = false;
  /** Whether textures that haven't been used for a while can be freed, because the game won't need them soon. */
  isTimeToFreeTextures: () => boolean = () => false;

  private readonly gl: WebGL2RenderingContext | WebGLRenderingContext;
  private readonly isWebGL2: boolean;
  /** Whether the graphics context is lost, so that nothing can be shown. */
  isLost = false;
  /** Number of frames since the context was lost. */
  private lostFrames = 0;
  private vertexBuffer!: WebGLBuffer;
  private indexedQuads = 0;
  private viewUniform!: WebGLUniformLocation;
  private texelSizeUniform!: WebGLUniformLocation;
  private readonly bound: (Texture | null)[] = [];
  private textures = new Set<Texture>();
  /** Width and height of a pixel in texture coordinates, for each bound texture. */
  private readonly texelSizes = new Float32Array(MAX_TEXTURE_UNITS * 2);
  private haveTexelSizesChanged = true;

  constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly memoryLimit = MEMORY_LIMIT,
  ) {
    const wish: WebGLContextAttributes = { alpha: false, antialias: false, depth: false, stencil: false };
    const modern = canvas.getContext('webgl2', wish);
    const gl = modern ?? canvas.getContext('webgl', wish);
    if (!gl) throw new NoGraphics('no WebGL');
    this.gl = gl;
    this.isWebGL2 = modern !== null;
    this.textureUnits = Math.min(
      MAX_TEXTURE_UNITS,
      (gl.getParameter(gl.MAX_TEXTURE_IMAGE_UNITS) as number | null) ?? MAX_TEXTURE_UNITS,
    );
    canvas.addEventListener('webglcontextlost', (event) => {
      event.preventDefault();
      this.isLost = true;
      this.lostFrames = 0;
      this.onLost();
    });
    canvas.addEventListener('webglcontextrestored', () => {
      this.isLost = false;
      this.init();
      this.onRestored();
    });
    this.init();
  }

  /**
   * Whether the GPU can show a picture that was decoded in a worker. On some devices, the upload fails
   * without an exception, and the picture would be black. Closes the picture.
   */
  canUpload(pixels: ImageBitmap): boolean {
    const gl = this.gl;
    gl.getError();
    const sample = this.createTexture();
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
    gl.deleteTexture(sample);
    pixels.close();
    return gl.getError() !== gl.INVALID_VALUE;
  }

  private init(): void {
    const gl = this.gl;
    if (!this.isWebGL2 && !gl.getExtension('OES_element_index_uint') && !gl.isContextLost()) {
      throw new Error('WebGL does not support 32-bit indices');
    }
    const program = gl.createProgram()!;
    for (const [type, source] of [
      [gl.VERTEX_SHADER, vertexShader(this.textureUnits)],
      [gl.FRAGMENT_SHADER, fragmentShader(this.textureUnits)],
    ] as const) {
      const shader = gl.createShader(type)!;
      gl.shaderSource(shader, source);
      gl.compileShader(shader);
      gl.attachShader(program, shader);
    }
    ['aPosition', 'aUvPixels', 'aColor', 'aFlags'].forEach((name, i) => gl.bindAttribLocation(program, i, name));
    gl.linkProgram(program);
    if (!gl.getProgramParameter(program, gl.LINK_STATUS) && !gl.isContextLost()) {
      throw new Error(`shader: ${gl.getProgramInfoLog(program)}`);
    }
    gl.useProgram(program);
    this.viewUniform = gl.getUniformLocation(program, 'uView')!;
    this.texelSizeUniform = gl.getUniformLocation(program, 'uTexelSize')!;
    gl.uniform1iv(gl.getUniformLocation(program, 'uTextures'), [...Array(this.textureUnits).keys()]);

    this.vertexBuffer = gl.createBuffer()!;
    gl.bindBuffer(gl.ARRAY_BUFFER, this.vertexBuffer);
    gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, gl.createBuffer());
    this.indexedQuads = 0;
    const stride = VERTEX_WORDS * 4;
    gl.vertexAttribPointer(0, 2, gl.FLOAT, false, stride, 0);
    gl.vertexAttribPointer(1, 2, gl.FLOAT, false, stride, 8);
    gl.vertexAttribPointer(2, 4, gl.UNSIGNED_BYTE, true, stride, 16);
    gl.vertexAttribPointer(3, 4, gl.UNSIGNED_BYTE, true, stride, 20);
    for (let i = 0; i < 4; i++) gl.enableVertexAttribArray(i);

    // Rows of a glyph can have any number of bytes.
    gl.pixelStorei(gl.UNPACK_ALIGNMENT, 1);
    gl.enable(gl.BLEND);
    gl.blendFunc(gl.ONE, gl.ONE_MINUS_SRC_ALPHA);
    gl.disable(gl.DEPTH_TEST);
    gl.clearColor(...BACKGROUND, 1);
    this.bound.length = 0;
    this.textures.clear();
  }

  render(batcher: Batcher): void {
    const gl = this.gl;
    if (this.isLost) {
      if (++this.lostFrames === MAX_LOST_FRAMES) this.onGivenUp();
      return;
    }
    const { width, height } = this.canvas;
    this.uploadGlyphs(batcher);
    this.releaseTextures(batcher);
    // Phones with little memory free textures regularly. On other devices, this only happens when a new texture needs
    // the memory.
    if (hasLittleMemory && batcher.frameId % IDLE_FRAMES === 0) {
      this.freeMemory(0, batcher.frameId);
      if (this.isTimeToFreeTextures()) this.freeMemory(0, batcher.frameId, LONG_IDLE_MEMORY_LIMIT, LONG_IDLE_FRAMES);
    }
    this.uploadTextures(batcher);
    this.uploadVertices(batcher);
    gl.viewport(0, 0, width, height);
    gl.disable(gl.SCISSOR_TEST);
    gl.clear(gl.COLOR_BUFFER_BIT);
    for (let i = 0; i < batcher.callCount; i++) {
      const call = batcher.calls[i];
      if (call.count) this.draw(call, width, height, batcher.pixelRatio);
    }
  }

  private draw(call: DrawCall, width: number, height: number, pixelRatio: number): void {
    const gl = this.gl;
    const scale = pixelRatio * call.view.zoom;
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
    if (this.haveTexelSizesChanged) {
      gl.uniform2fv(this.texelSizeUniform, this.texelSizes);
      this.haveTexelSizesChanged = false;
    }
    const sx = (2 * scale) / width;
    const sy = (2 * scale) / height;
    gl.uniform4f(this.viewUniform, sx, sy, -call.view.x * sx, -call.view.y * sy);
    gl.drawElements(gl.TRIANGLES, call.count * 6, gl.UNSIGNED_INT, call.first * 24);
  }

  private uploadVertices(batcher: Batcher): void {
    const gl = this.gl;
    // Allocates a new buffer in every frame. The device may still be reading the previous one, so overwriting it would
    // mean waiting.
    gl.bufferData(gl.ARRAY_BUFFER, batcher.floats.subarray(0, batcher.quadCount * 4 * VERTEX_WORDS), gl.STREAM_DRAW);
    if (batcher.quadCount > this.indexedQuads) this.uploadIndices(batcher.floats.length / (4 * VERTEX_WORDS));
  }

  private uploadIndices(quads: number): void {
    if (quads <= this.indexedQuads) return;
    const gl = this.gl;
    this.indexedQuads = quads;
    const index = new Uint32Array(this.indexedQuads * 6);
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

  /**
   * Uploads loaded textures until the time for this frame is used up. Textures that the frame needs are uploaded first.
   */
  private uploadTextures({ frameId }: Batcher): void {
    if (!toUpload.size) return;
    const end = env.perfNow() + (this.isGameCovered ? COVERED_UPLOAD_TIME : UPLOAD_TIME);
    do {
      let [next] = toUpload;
      for (const texture of toUpload) {
        if (texture.lastUsed !== frameId) continue;
        next = texture;
        break;
      }
      this.uploadStrip(next, frameId);
    } while (toUpload.size && env.perfNow() < end);
  }

  private uploadStrip(texture: Texture, frameId: number): void {
    const gl = this.gl;
    const pixels = texture.pixelsToUpload!;
    const strips = Array.isArray(pixels) ? pixels : null;
    const { width } = strips?.[0] ?? (pixels as ImageBitmap);
    const height = strips?.reduce((sum, strip) => sum + strip.height, 0) ?? (pixels as ImageBitmap).height;
    // Mipmaps are only useful for pictures that are drawn at a reduced size, which is rare for street scenery.
    const hasMipmaps = this.isWebGL2 && !(hasLittleMemory && texture.isReducible);
    const bytes = width * height * (hasMipmaps ? 16 / 3 : 4);
    // Only decoded pictures are uploaded in strips. For other sources, the browser would convert the whole picture for
    // every strip.
    const isStriped = strips !== null || (this.isWebGL2 && 'close' in pixels);
    if (texture.nextHandle) this.bindForUpload(texture.nextHandle);
    else {
      this.freeMemory(bytes, frameId);
      this.textures.add(texture);
      // Added to the size of the small copy, which is kept until the upload is complete.
      texture.bytes += bytes;
      texture.nextHandle = this.createTexture();
      if (isStriped && !this.isWebGL2) {
        gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, width, height, 0, gl.RGBA, gl.UNSIGNED_BYTE, null);
      } else if (isStriped) {
        const levels = hasMipmaps ? 1 + Math.floor(Math.log2(Math.max(width, height))) : 1;
        (gl as WebGL2RenderingContext).texStorage2D(gl.TEXTURE_2D, levels, gl.RGBA8, width, height);
      }
    }
    // Decoded pictures already have premultiplied alpha. Most browsers ignore this setting for them, but some require
    // it.
    gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, true);
    if (strips) {
      const strip = strips[texture.uploadedRows / rowsPerStrip(width)];
      gl.texSubImage2D(gl.TEXTURE_2D, 0, 0, texture.uploadedRows, gl.RGBA, gl.UNSIGNED_BYTE, strip);
      texture.uploadedRows += strip.height;
      if (texture.uploadedRows < height) return;
      for (const each of strips) each.close();
    } else if (isStriped) {
      const modern = gl as WebGL2RenderingContext;
      const rows = Math.min(rowsPerStrip(width), height - texture.uploadedRows);
      gl.pixelStorei(modern.UNPACK_SKIP_ROWS, texture.uploadedRows);
      modern.texSubImage2D(
        gl.TEXTURE_2D,
        0,
        0,
        texture.uploadedRows,
        width,
        rows,
        gl.RGBA,
        gl.UNSIGNED_BYTE,
        pixels as ImageBitmap,
      );
      gl.pixelStorei(modern.UNPACK_SKIP_ROWS, 0);
      texture.uploadedRows += rows;
      if (texture.uploadedRows < height) return;
    } else gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, pixels as TexImageSource);
    if (hasMipmaps) {
      gl.generateMipmap(gl.TEXTURE_2D);
      gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR_MIPMAP_LINEAR);
    }
    if ('close' in pixels) pixels.close();
    gl.deleteTexture(texture.handle);
    this.unbind(texture);
    texture.handle = texture.nextHandle;
    texture.bytes = bytes;
    texture.lastUsed = frameId;
    texture.pixelsToUpload = texture.nextHandle = null;
    texture.isShrunk = false;
    toUpload.delete(texture);
  }

  private releaseTextures({ frameId }: Batcher): void {
    for (const texture of toRelease) {
      // Textures that the current frame uses aren't released.
      if (texture.lastUsed === frameId) continue;
      this.deleteTexture(texture);
      this.gl.deleteTexture(texture.nextHandle);
      this.textures.delete(texture);
      texture.reset();
    }
    toRelease.clear();
  }

  /**
   * Replaces unused textures with small copies until memory usage is below the limit, starting with the least recently
   * used ones.
   */
  private freeMemory(bytes: number, frameId: number, limit = this.memoryLimit, idleFrames = IDLE_FRAMES): void {
    for (const texture of this.textures) bytes += texture.bytes;
    if (bytes <= limit) return;
    const idle = [...this.textures].filter(
      (t) => !t.isAlphaOnly && !t.isShrunk && !t.pixelsToUpload && t.lastUsed < frameId - idleFrames,
    );
    idle.sort((a, b) => a.lastUsed - b.lastUsed);
    for (const texture of idle) {
      bytes -= texture.bytes;
      this.shrink(texture);
      bytes += texture.bytes;
      if (bytes <= limit) return;
    }
  }

  /** Replaces a texture with a small copy. The copy is shown until the full texture has been reloaded. */
  private shrink(texture: Texture): void {
    const gl = this.gl;
    const oldHandle = texture.handle;
    const width = Math.ceil(texture.width / SHRINK_BY);
    const height = Math.ceil(texture.height / SHRINK_BY);
    this.textures.delete(texture);
    this.allocate(texture, width * height * 4);
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, width, height, 0, gl.RGBA, gl.UNSIGNED_BYTE, null);
    const target = gl.createFramebuffer();
    gl.bindFramebuffer(gl.FRAMEBUFFER, target);
    gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, texture.handle, 0);
    gl.activeTexture(gl.TEXTURE0);
    gl.bindTexture(gl.TEXTURE_2D, oldHandle);

    const corners = new Float32Array(4 * VERTEX_WORDS);
    const colors = new Uint32Array(corners.buffer);
    [0, 1, 2, 3].forEach((i) => {
      const right = i === 1 || i === 2;
      const top = i > 1;
      corners.set([right ? 1 : -1, top ? 1 : -1, right ? 1 : 0, top ? 1 : 0], i * VERTEX_WORDS);
      colors[i * VERTEX_WORDS + 4] = 0xffffffff;
    });
    this.uploadIndices(1);
    gl.bufferData(gl.ARRAY_BUFFER, corners, gl.STREAM_DRAW);
    gl.uniform4f(this.viewUniform, 1, 1, 0, 0);
    gl.uniform2fv(this.texelSizeUniform, new Float32Array(this.textureUnits * 2).fill(1));
    this.haveTexelSizesChanged = true;
    gl.viewport(0, 0, width, height);
    gl.disable(gl.SCISSOR_TEST);
    gl.disable(gl.BLEND);
    gl.drawElements(gl.TRIANGLES, 6, gl.UNSIGNED_INT, 0);
    gl.enable(gl.BLEND);

    gl.bindFramebuffer(gl.FRAMEBUFFER, null);
    gl.deleteFramebuffer(target);
    gl.deleteTexture(oldHandle);
    this.bound[0] = null;
    texture.isShrunk = true;
    texture.allowReload();
  }

  private allocate(texture: Texture, bytes: number): void {
    texture.handle = this.createTexture();
    texture.bytes = bytes;
    this.textures.add(texture);
    this.unbind(texture);
  }

  /** Creates a texture and binds it for uploading. */
  private createTexture(): WebGLTexture {
    const gl = this.gl;
    const texture = gl.createTexture();
    this.bindForUpload(texture);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MAG_FILTER, gl.LINEAR);
    return texture;
  }

  /** Binds a texture for the following uploads. */
  private bindForUpload(texture: WebGLTexture): void {
    this.gl.activeTexture(this.gl.TEXTURE0);
    this.gl.bindTexture(this.gl.TEXTURE_2D, texture);
    this.bound[0] = null;
  }

  private deleteTexture(texture: Texture): void {
    if (!texture.handle) return;
    this.gl.deleteTexture(texture.handle);
    this.textures.delete(texture);
    this.unbind(texture);
  }

  /** Removes a texture from its texture unit. Necessary when its handle has changed or has been deleted. */
  private unbind(texture: Texture): void {
    for (let i = 0; i < this.bound.length; i++) if (this.bound[i] === texture) this.bound[i] = null;
  }

  private bind(texture: Texture, unit: number): void {
    if (this.bound[unit] === texture) return;
    this.gl.activeTexture(this.gl.TEXTURE0 + unit);
    this.gl.bindTexture(this.gl.TEXTURE_2D, texture.handle);
    this.bound[unit] = texture;
    this.texelSizes[unit * 2] = 1 / texture.width;
    this.texelSizes[unit * 2 + 1] = 1 / texture.height;
    this.haveTexelSizesChanged = true;
  }

  private uploadGlyphs({ glyphs }: Batcher): void {
    if (!glyphs) return;
    const gl = this.gl;
    for (const page of glyphs.removedPages) this.deleteTexture(page);
    glyphs.removedPages.length = 0;
    glyphs.flush(({ page, u, v, w, h }, coverage) => {
      gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, false);
      if (!page.handle) {
        const { width, height } = page;
        this.allocate(page, width * height);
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
