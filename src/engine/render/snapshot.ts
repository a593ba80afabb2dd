import type { DrawCall, Batcher } from './batcher';
import { VERTEX_WORDS } from './batcher';

const QUAD_WORDS = 4 * VERTEX_WORDS;

/** Quads from an earlier frame, and the settings of their draw call. */
export type RecordedCall = Omit<DrawCall, 'first' | 'count'> & { words: Uint32Array };

/** The last picture of a destroyed node, which is drawn in the node's place until it is removed from the parent. */
export interface Snapshot {
  calls: RecordedCall[];
  /** `alpha` is a factor for the opacity, and `zoom` scales the picture from the centre of the screen. */
  alpha: number;
  zoom: number;
  readonly zIndex: number;
  readonly order: number;
}

/**
 * Records which quads a node and its descendants have drawn, so that a snapshot can be taken when the node is
 * destroyed.
 */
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

  /** Returns the recorded quads. Empty if the node wasn't drawn in the last frame. */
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
