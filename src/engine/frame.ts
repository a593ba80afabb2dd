import type { FrameEntry } from './bundle-index';
import type { Texture } from './render/texture';

/** A picture on an atlas page. Its size is known before its pixels have loaded. */
export class Frame {
  /** Last part of the path, which is unique in the whole game, except for the body parts of figures. */
  readonly name: string;
  /** Size in design units. */
  readonly width: number;
  readonly height: number;
  /** Edges that keep their size when the picture is stretched: left, top, right, bottom, in design units. */
  readonly slice: readonly [number, number, number, number] | null;

  /* Bounds of the part that remains after trimming empty edges, relative to the picture's lower left corner. */
  /** @internal */ readonly left: number;
  /** @internal */ readonly bottom: number;
  /** @internal */ readonly right: number;
  /** @internal */ readonly top: number;
  /* The remaining part's position on the texture, in pixels from the upper left corner. */
  /** @internal */ readonly u0: number;
  /** @internal */ readonly v0: number;
  /** @internal */ readonly u1: number;
  /** @internal */ readonly v1: number;

  constructor(
    readonly path: string,
    readonly texture: Texture,
    [, x, y, w, h, density, trim, slice]: FrameEntry,
  ) {
    this.name = path.slice(path.lastIndexOf('/') + 1);
    const [cutX, cutY, wholeW, wholeH] = trim ?? [0, 0, w, h];
    this.width = wholeW / density;
    this.height = wholeH / density;
    this.left = cutX / density;
    this.right = (cutX + w) / density;
    this.top = (wholeH - cutY) / density;
    this.bottom = (wholeH - cutY - h) / density;
    this.u0 = x;
    this.v0 = y;
    this.u1 = x + w;
    this.v1 = y + h;
    this.slice = slice ?? null;
  }
}
