import { director } from '../../src/engine';
import { GlyphAtlas } from '../../src/engine/render/glyphs';
import { Renderer } from '../../src/engine/render/renderer';
import { VERTEX_WORDS } from '../../src/engine/render/batcher';
import type { Texture } from '../../src/engine/render/texture';

/** The quads of several frames, which another renderer can draw for comparison. */
export interface RecordedFrames {
  /** One array per frame. It contains x, y, rotation, width, height, opacity and texture number of each quad. */
  frames: number[][];
  textureCount: number;
}
export const VALUES_PER_QUAD = 7;

/** Runs `count` frames and records the quads that are drawn. */
export async function recordFrames(count: number, play: (seconds: number) => Promise<void>): Promise<RecordedFrames> {
  const renderer = new Renderer();
  const { batcher } = renderer;
  batcher.glyphs = new GlyphAtlas();
  const textureNumbers = new Map<Texture, number>();
  const frames: number[][] = [];
  for (let i = 0; i < count; i++) {
    await play(1 / 60);
    renderer.render(director.scene);
    const frame: number[] = [];
    for (let c = 0; c < batcher.callCount; c++) {
      const { first, count: quads, textures } = batcher.calls[c];
      for (let q = first; q < first + quads; q++) {
        const at = q * 4 * VERTEX_WORDS;
        const corner = (n: number): [number, number] => [
          batcher.floats[at + n * VERTEX_WORDS],
          batcher.floats[at + n * VERTEX_WORDS + 1],
        ];
        const [[x0, y0], , [x2, y2], [x, y]] = [corner(0), corner(1), corner(2), corner(3)];
        const texture = textures[batcher.words[at + 5] & 255]!;
        if (!textureNumbers.has(texture)) textureNumbers.set(texture, textureNumbers.size);
        // In WebGL, y points up.
        frame.push(x, -y, Math.atan2(y - y2, x2 - x), Math.hypot(x2 - x, y2 - y), Math.hypot(x0 - x, y0 - y));
        frame.push((batcher.words[at + 4] >>> 24) / 255, textureNumbers.get(texture)!);
      }
    }
    frames.push(frame.map((n) => Math.round(n * 100) / 100));
  }
  return { frames, textureCount: textureNumbers.size };
}
