/** Draws frames directly with the renderer, and checks their pixels and glyphs. */
import { component, director, env, instantiate, Label, Node } from '../../src/engine';
import { splitIntoStrips } from '../../src/engine/render/browser-source';
import { GraphicsDevice } from '../../src/engine/render/graphics-device';
import { GlyphAtlas } from '../../src/engine/render/glyphs';
import { Renderer } from '../../src/engine/render/renderer';
import { Batcher } from '../../src/engine/render/batcher';
import { toUpload, Texture } from '../../src/engine/render/texture';
import { fitViewport, viewport } from '../../src/engine/viewport';

const SIZE = 64;
const VIEW = { x: 0, y: 0, zoom: 1 };
// Removes the time limit for uploads and texts, so that each frame completes all its work.
env.perfNow = () => 0;

function solid(color: string): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = SIZE;
  const paint = canvas.getContext('2d')!;
  paint.fillStyle = color;
  paint.fillRect(0, 0, SIZE, SIZE);
  return canvas;
}

/**
 * Shows twelve textures one after another, with enough memory for three. Returns descriptions of textures drawn in the
 * wrong colour, the maximum number of textures at full size, and the number of shrunk textures.
 */
export async function fillTextureMemory(
  version: 'webgl' | 'webgl2',
): Promise<{ wrong: string[]; mostInFullSize: number; shrunk: number }> {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = SIZE;
  const getContext = canvas.getContext.bind(canvas) as (...args: unknown[]) => unknown;
  const gl = getContext(version, { alpha: false, preserveDrawingBuffer: true }) as WebGLRenderingContext;
  canvas.getContext = ((name: string) => (name === version ? gl : null)) as never;
  const fullSizeBytes = SIZE * SIZE * (version === 'webgl2' ? 16 / 3 : 4);
  const device = new GraphicsDevice(canvas, fullSizeBytes * 3);
  const batcher = new Batcher();
  fitViewport(SIZE, SIZE);
  batcher.pixelRatio = 1;
  const colors = Array.from({ length: 12 }, (_, i): [number, number, number] => [20 * i + 10, 240 - 20 * i, 128]);
  /** Requested pixels that haven't arrived yet. They arrive three frames after the request. */
  let late: { due: number; come: () => void }[] = [];
  const pages = colors.map((color) => {
    const come = (): void => page.setPixels(solid(`rgb(${color.join()})`), SIZE, SIZE);
    const page: Texture = new Texture(() => late.push({ due: batcher.frameId + 3, come }));
    return page;
  });
  const wrong: string[] = [];
  const pixel = new Uint8Array(4);
  let mostInFullSize = 0;

  const show = (shown: number[], frames: number, mayBeNew = false): void => {
    for (let i = 0; i < frames; i++) {
      batcher.begin();
      batcher.setView(VIEW);
      batcher.setColor(0xffffff);
      const node = new Node();
      batcher.setTransform(node);
      shown.forEach((n, at) => {
        const x = (at / shown.length - 0.5) * SIZE;
        if (batcher.useTexture(pages[n])) batcher.drawRect(x, -32, x + SIZE / shown.length, 32, 0, 0, SIZE, SIZE);
      });
      batcher.end();
      device.render(batcher);
      for (const { due, come } of late) if (due === batcher.frameId) come();
      late = late.filter(({ due }) => due > batcher.frameId);
      if (mayBeNew && i < 12) continue;
      shown.forEach((n, at) => {
        gl.readPixels(Math.floor(((at + 0.5) * SIZE) / shown.length), 32, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
        if (colors[n].some((c, k) => Math.abs(c - pixel[k]) > 3))
          wrong.push(`frame ${batcher.frameId}: page ${n} ${pixel}`);
      });
      mostInFullSize = Math.max(
        mostInFullSize,
        pages.reduce((sum, page) => sum + (page.isShrunk ? 0 : page.bytes), 0) / fullSizeBytes,
      );
    }
  };
  show([0, 1, 2], 20, true);
  show([0, 1], 130);
  for (let n = 3; n < 12; n++) {
    show([0, n], 20, true);
    show([0], 130);
  }
  const shrunk = pages.filter((page) => page.isShrunk).length;
  const held = mostInFullSize;
  // Switch quickly between screens. Textures that were visible a moment ago aren't shrunk yet, so memory may hold more
  // than three.
  for (const screen of [
    [0, 2],
    [0, 1, 2],
    [5, 4, 3],
    [2, 0, 1],
    [11, 2],
  ])
    show(screen, 30);
  toUpload.clear();
  return { wrong: wrong.slice(0, 5), mostInFullSize: held, shrunk };
}

/** Uploads a large texture over several frames. Returns its colours from top to bottom, and the number of frames. */
export async function uploadLargeTexture(comesInStrips: boolean): Promise<{ colors: number[][]; frames: number }> {
  const source = new OffscreenCanvas(700, 700);
  const paint = source.getContext('2d')!;
  ['#f00', '#0f0', '#00f', '#ff0'].forEach((color, i) => {
    paint.fillStyle = color;
    paint.fillRect(0, i * 175, 700, 175);
  });
  const texture = new Texture();
  const whole = await createImageBitmap(source, { premultiplyAlpha: 'premultiply' });
  texture.setPixels(comesInStrips ? await splitIntoStrips(whole) : whole, 700, 700);
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = SIZE;
  const gl = canvas.getContext('webgl2', { alpha: false, preserveDrawingBuffer: true })!;
  const device = new GraphicsDevice(canvas);
  const batcher = new Batcher();
  fitViewport(SIZE, SIZE);
  batcher.pixelRatio = 1;
  let frames = 0;
  const show = (): void => {
    batcher.begin();
    batcher.setView(VIEW);
    batcher.setColor(0xffffff);
    batcher.setTransform(new Node());
    if (batcher.useTexture(texture)) batcher.drawRect(-32, -32, 32, 32, 0, 0, 700, 700);
    batcher.end();
    device.render(batcher);
  };
  let now = 0;
  env.perfNow = () => (now += 100);
  for (; toUpload.size; frames++) show();
  env.perfNow = () => 0;
  for (let i = 0; i < 60; i++) show();
  const pixel = new Uint8Array(4);
  const colors = [56, 40, 24, 8].map((y) => {
    gl.readPixels(32, y, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
    return [...pixel.subarray(0, 3)];
  });
  return { colors, frames };
}

/**
 * Keeps drawing new texts, as in a fight, next to a label that never changes. Returns how many times a text lacked
 * glyphs, how many times glyph pages were discarded, and how many pages are left.
 */
export function drawManyTexts(): { missing: number; discardedGlyphPages: number; glyphPages: number } {
  fitViewport(1170, 2532);
  const renderer = new Renderer();
  const { batcher } = renderer;
  const glyphs = (batcher.glyphs = new GlyphAtlas());
  batcher.pixelRatio = 1170 / 720;
  const scene = new Node('scene');
  director.runScene(scene);
  const write = (text: string, scale: number): Node => {
    const node = instantiate({ group: 'ui', scale, components: [component(Label, { text, size: 42, outline: 5 })] });
    scene.addChild(node);
    return node;
  };
  write('第12天', 1);
  const alive = new Set<Texture>();
  let missing = 0;
  let discardedGlyphPages = 0;
  let generation = glyphs.generation;
  let next = 0x4e00;
  for (let i = 0; i < 80; i++) {
    const hits = Array.from({ length: 5 }, () =>
      write(String.fromCharCode(next++, next++, next++) + next, 1 + (i % 12) / 10),
    );
    renderer.render(scene);
    glyphs.flush(({ page }) => void alive.add(page));
    for (const page of glyphs.removedPages.splice(0)) alive.delete(page);
    for (const node of scene.children) {
      const { run, text } = node.getComponent(Label)!;
      if (run!.glyphs.filter((l) => l.w > 0 && alive.has(l.page)).length !== [...text].length) missing++;
    }
    if (glyphs.generation !== generation) discardedGlyphPages++;
    generation = glyphs.generation;
    for (const hit of hits) hit.destroy();
  }
  return { missing, discardedGlyphPages, glyphPages: alive.size };
}

/**
 * Draws texts as on a slow phone. For each text, returns how many characters are visible in each frame until the text
 * is complete.
 */
export function drawTextsSlowly(...texts: string[]): number[][] {
  fitViewport(720, 1280);
  const renderer = new Renderer();
  const glyphs = (renderer.batcher.glyphs = new GlyphAtlas());
  const scene = new Node('scene');
  director.runScene(scene);
  // Simulate frames without any time to spare.
  env.perfNow = () => 1000;
  const countsByText = texts.map((text) => {
    const node = instantiate({ group: 'ui', components: [component(Label, { text })] });
    scene.addChild(node);
    const label = node.getComponent(Label)!;
    const counts: number[] = [];
    do {
      renderer.render(scene);
      glyphs.flush(() => {});
      counts.push(label.run!.glyphs.length);
    } while (renderer.batcher.isIncomplete);
    return counts;
  });
  env.perfNow = () => 0;
  return countsByText;
}

/**
 * Draws a character in the device's font while the matching part of the game's font is still loading. Returns whether
 * the character is redrawn once that part has loaded.
 */
export function drawsAnewInOwnFont(): boolean {
  document.fonts.add(new FontFace('ZCOOL KuaiLe', 'url(late.woff2)', { unicodeRange: 'U+4EC0' }));
  const glyphs = new GlyphAtlas();
  for (const font of ['text', 'display'] as const) glyphs.glyph(glyphs.glyphSet(font, false, 20, 0), '什');
  const { generation } = glyphs;
  glyphs.onFontLoaded();
  return glyphs.generation > generation;
}

/**
 * Returns the sharpness of a small text on a canvas of this size, measured by the differences between neighbouring
 * pixels. If `isSecret` is set, the browser prevents scripts from reading canvases.
 */
export function measureSharpness(size: number, isSecret = false): number {
  const { prototype } = CanvasRenderingContext2D;
  const { getImageData } = prototype;
  if (isSecret) {
    prototype.getImageData = function (...box: Parameters<typeof getImageData>) {
      const image = getImageData.apply(this, box);
      image.data.forEach((_, i, all) => (all[i] = (i * 7919) % 256));
      return image;
    };
  }
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = size;
  const gl = canvas.getContext('webgl2', { alpha: false, preserveDrawingBuffer: true })!;
  const device = new GraphicsDevice(canvas);
  const renderer = new Renderer();
  const { batcher } = renderer;
  batcher.glyphs = new GlyphAtlas();
  prototype.getImageData = getImageData;
  fitViewport(360, 640);
  batcher.pixelRatio = viewport.pixelRatio;
  batcher.setCanvasSize(canvas);
  const scene = new Node('scene');
  director.runScene(scene);
  scene.addChild(
    instantiate({ group: 'ui', components: [component(Label, { text: '夜营 5035', size: 26, font: 'text' })] }),
  );
  renderer.render(scene);
  device.render(batcher);
  const pixels = new Uint8Array(size * size * 4);
  gl.readPixels(0, 0, size, size, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
  let sum = 0;
  for (let i = 4; i < pixels.length; i += 4) sum += Math.abs(pixels[i] - pixels[i - 4]);
  return sum;
}
