import type { Pixels } from '../assets';

/** Pixels that are sent in one piece. For larger ones the browser gets new memory every time, which costs ten times as much. */
const STRIP_PIXELS = 1 << 16;
/** Rows of a page that are sent together. */
export const rowsOf = (width: number): number => Math.ceil(STRIP_PIXELS / width);

/** Pages whose pixels have come and are not yet on the graphics card. */
export const toUpload = new Set<Texture>();
/** Pages that nobody will look at for long. */
export const unwanted = new Set<Texture>();

/** A page of pixels on the graphics card. It is asked for when something first shows a part of it. */
export class Texture {
  /** Size in pixels; 0 until the pixels have come. */
  width = 0;
  height = 0;
  /** @internal Pixels that still have to go to the graphics card. */ pixels: Pixels['pixels'] = null;
  /** @internal */ handle: WebGLTexture | null = null;
  /** @internal Where they go, and how many rows are there. */ nextHandle: WebGLTexture | null = null;
  /** @internal */ uploadedRows = 0;
  /** @internal What it takes on the graphics card. */ bytes = 0;
  /** @internal The device keeps a small version only, to show until the whole one is back. */ isSmall = false;
  /** @internal The least pixels per design unit of its pictures. */ density = Infinity;
  /** @internal The device has fewer pixels of it than there are. */ isCoarse = false;
  /** @internal Nobody sees it from afar, and small phones hold fewer pixels of it. */ isScenery = false;
  /** @internal Holds coverage only, which is tinted: letters. */ isAlphaOnly = false;

  /** @internal The draw call that uses it last, and its place there. */ callId = -1;
  /** @internal */ unit = 0;
  /** @internal The frame that used it last. */ lastUsed = 0;
  /** @internal The first frame with it, after others that lacked it: it fades in from there. 0 when it is all there. */
  fadeStart = 0;

  private isRequested = false;

  constructor(private readonly load: () => void = () => {}) {}

  /** Asks for the pixels when they are missing. Returns whether there is something to show. */
  requestPixels(): boolean {
    if (!this.isRequested && (this.width === 0 || this.isSmall)) {
      this.isRequested = true;
      this.load();
    }
    return this.width > 0 && (this.pixels === null || this.handle !== null);
  }

  /** The whole picture has come. */
  get isComplete(): boolean {
    return this.width > 0 && (!this.isSmall || this.pixels !== null);
  }

  fill(pixels: Pixels['pixels'], width: number, height: number, isCoarse = false): void {
    this.pixels = pixels;
    this.isCoarse = isCoarse;
    this.uploadedRows = 0;
    this.width = width;
    this.height = height;
    if (pixels) toUpload.add(this);
  }

  /** Asks for the fine version. What the device has shows until it comes. */
  requestFine(): void {
    this.isCoarse = false;
    if (!this.handle) return;
    this.isSmall = true;
    this.allowRetry();
  }

  /** They did not come; the next look asks for them again. */
  allowRetry(): void {
    this.isRequested = false;
  }

  /** The device has nothing of it any more. */
  reset(): void {
    toUpload.delete(this);
    this.pixels = null;
    this.handle = this.nextHandle = null;
    this.bytes = 0;
    this.isSmall = false;
    this.isRequested = false;
    this.width = this.height = 0;
  }
}
