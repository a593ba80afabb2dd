import { director } from '../../src/engine';
import { Letters } from '../../src/engine/render/glyphs';
import { Painter } from '../../src/engine/render/painter';
import { CORNER } from '../../src/engine/render/batcher';
import type { Texture } from '../../src/engine/render/texture';

/** What some frames show, picture by picture, so that another renderer can draw the same. */
export interface Drawn {
  /** Of each picture: x, y, turn, width, height, opacity, number of its page. */
  frames: number[][];
  pages: number;
}
export const FIELDS = 7;

/** Plays frame after frame and notes what is drawn. */
export async function noteFrames(count: number, play: (seconds: number) => Promise<void>): Promise<Drawn> {
  const painter = new Painter();
  const { batcher: pen } = painter;
  pen.letters = new Letters();
  const pages = new Map<Texture, number>();
  const frames: number[][] = [];
  for (let i = 0; i < count; i++) {
    await play(1 / 60);
    painter.paint(director.scene);
    const frame: number[] = [];
    for (let c = 0; c < pen.callCount; c++) {
      const { first, count: quads, textures } = pen.calls[c];
      for (let q = first; q < first + quads; q++) {
        const at = q * 4 * CORNER;
        const corner = (n: number): [number, number] => [pen.floats[at + n * CORNER], pen.floats[at + n * CORNER + 1]];
        const [[x0, y0], , [x2, y2], [x, y]] = [corner(0), corner(1), corner(2), corner(3)];
        const page = textures[pen.words[at + 5] & 255]!;
        if (!pages.has(page)) pages.set(page, pages.size);
        // The card's picture is upside down.
        frame.push(x, -y, Math.atan2(y - y2, x2 - x), Math.hypot(x2 - x, y2 - y), Math.hypot(x0 - x, y0 - y));
        frame.push((pen.words[at + 4] >>> 24) / 255, pages.get(page)!);
      }
    }
    frames.push(frame.map((n) => Math.round(n * 100) / 100));
  }
  return { frames, pages: pages.size };
}
