import type { DrawCall, Batcher } from './batcher';
import { VERTEX_WORDS } from './batcher';

const QUAD_WORDS = 4 * VERTEX_WORDS;

/** Some quads of an earlier frame, with all that their call had. */
export type RecordedCall = Omit<DrawCall, 'first' | 'count'> & { words: Uint32Array };

/** What something looked like when it went: drawn in its place for as long as its parent keeps it. */
export interface Snapshot {
  calls: RecordedCall[];
  /** Share of its opacity, and its size round the middle of the screen. */
  alpha: number;
  zoom: number;
  readonly zIndex: number;
  readonly order: number;
}

/** Notes what part of a frame a node drew, with all that is in it: a snapshot can be taken when it is destroyed. */
export class SnapshotRecorder {
  private batcher: Batcher | null = null;
  private frameId = 0;
  private from = 0;
  private to = 0;
  private firstCall = 0;
  private lastCall = 0;

  begin(batcher: Batcher): void {
    this.batcher = batcher;
    this.frameId = batcher.frameId;
    this.from = batcher.quadCount;
    this.firstCall = batcher.callCount - 1;
  }
  end(batcher: Batcher): void {
    this.to = batcher.quadCount;
    this.lastCall = batcher.callCount - 1;
  }

  /** Empty if it was not in the last frame. */
  snapshot(): RecordedCall[] {
    const { batcher, from, to } = this;
    if (!batcher || batcher.frameId !== this.frameId) return [];
    return batcher.calls.slice(this.firstCall, this.lastCall + 1).flatMap(({ first, count, ...call }) => {
      const start = Math.max(first, from);
      const end = Math.min(first + count, to);
      if (end <= start) return [];
      const words = batcher.words.slice(start * QUAD_WORDS, end * QUAD_WORDS);
      return [{ ...call, textures: [...call.textures], view: { ...call.view }, words }];
    });
  }
}
