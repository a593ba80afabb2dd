import type { Call, Pen } from './pen';
import { CORNER } from './pen';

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
  private pen: Pen | null = null;
  private picture = 0;
  private from = 0;
  private to = 0;
  private firstCall = 0;
  private lastCall = 0;

  begin(pen: Pen): void {
    this.pen = pen;
    this.picture = pen.picture;
    this.from = pen.quads;
    this.firstCall = pen.callCount - 1;
  }
  end(pen: Pen): void {
    this.to = pen.quads;
    this.lastCall = pen.callCount - 1;
  }

  /** Nothing if the last picture was one without it. */
  take(): Strip[] {
    const { pen, from, to } = this;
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
