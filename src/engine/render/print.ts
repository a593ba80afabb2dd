import type { Call, Batcher } from './batcher';
import { CORNER } from './batcher';

const QUAD = 4 * CORNER;

/** Some quads of an earlier picture, with all that their call had. */
export type Strip = Omit<Call, 'first' | 'count'> & { words: Uint32Array };

/** What something looked like when it went: drawn in its place for as long as its parent keeps it. */
export interface Afterimage {
  strips: Strip[];
  /** Share of its opacity, and its size round the middle of the screen. */
  alpha: number;
  zoom: number;
  readonly zIndex: number;
  readonly order: number;
}

/** Where in the last picture a node lies with all that is in it. */
export class Print {
  private batcher: Batcher | null = null;
  private picture = 0;
  private from = 0;
  private to = 0;
  private firstCall = 0;
  private lastCall = 0;

  begin(batcher: Batcher): void {
    this.batcher = batcher;
    this.picture = batcher.picture;
    this.from = batcher.quads;
    this.firstCall = batcher.callCount - 1;
  }
  end(batcher: Batcher): void {
    this.to = batcher.quads;
    this.lastCall = batcher.callCount - 1;
  }

  /** Nothing if the last picture was one without it. */
  take(): Strip[] {
    const { batcher: pen, from, to } = this;
    if (!pen || pen.picture !== this.picture) return [];
    return pen.calls.slice(this.firstCall, this.lastCall + 1).flatMap(({ first, count, ...call }) => {
      const start = Math.max(first, from);
      const end = Math.min(first + count, to);
      if (end <= start) return [];
      const words = pen.words.slice(start * QUAD, end * QUAD);
      return [{ ...call, textures: [...call.textures], view: { ...call.view }, words }];
    });
  }
}
