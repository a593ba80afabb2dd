import type { Pixels } from '../assets';

/** Pixels that are sent in one piece. For more the browser gets new memory each time, which costs ten times as much. */
const STRIP_PIXELS = 1 << 16;
/** Rows of a page that are sent together. */
export const rowsPerStrip = (width: number): number => Math.ceil(STRIP_PIXELS / width);

/** Textures whose pixels are loaded, but not yet on the graphics card. */
export const toUpload = new Set<Texture>();
/** Textures that won't be needed for long: the device frees them in the next frame. */
export const toRelease = new Set<Texture>();

/** An atlas page on the graphics card. It is loaded when something first shows a part of it. */
export class Texture {
  /** Size in pixels of the page in full resolution, whatever has been loaded; 0 until the pixels have come. */
  width = 0;
  height = 0;
  /** @internal Pixels that still have to go to the graphics card. */ pixelsToUpload: Pixels['pixels'] = null;
  /** @internal */ handle: WebGLTexture | null = null;
  /** @internal Where they go, and how many rows are there. */ nextHandle: WebGLTexture | null = null;
  /** @internal */ uploadedRows = 0;
  /** @internal What it takes on the graphics card. */ bytes = 0;
  /** @internal The device has only a smaller version, which shows until the full one has come. */ isShrunk = false;
  /** @internal The least pixels per design unit of its pictures. */ density = Infinity;
  /** @internal It was loaded in its low-resolution version. */ isLowRes = false;
  /** @internal Phones with little memory hold fewer pixels of it, and no mipmaps: it is hardly ever shown smaller. */
  isReducible = false;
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
    if (!this.isRequested && (this.width === 0 || this.isShrunk)) {
      this.isRequested = true;
      this.load();
    }
    return this.width > 0 && (this.pixelsToUpload === null || this.handle !== null);
  }

  /** All pixels have come, though perhaps not yet to the graphics card; a small copy is not enough. */
  get isLoaded(): boolean {
    return this.width > 0 && (!this.isShrunk || this.pixelsToUpload !== null);
  }

  setPixels(pixels: Pixels['pixels'], width: number, height: number, isLowRes = false): void {
    this.pixelsToUpload = pixels;
    this.isLowRes = isLowRes;
    this.uploadedRows = 0;
    this.width = width;
    this.height = height;
    if (pixels) toUpload.add(this);
  }

  /** The version in full resolution is loaded when it is next used. The other one shows until it comes. */
  requestFullSize(): void {
    this.isLowRes = false;
    if (!this.handle) return;
    this.isShrunk = true;
    this.allowReload();
  }

  /** The pixels are loaded anew when the texture is next used. */
  allowReload(): void {
    this.isRequested = false;
  }

  /** The device has nothing of it any more. */
  reset(): void {
    toUpload.delete(this);
    this.pixelsToUpload = null;
    this.handle = this.nextHandle = null;
    this.bytes = 0;
    this.isShrunk = false;
    this.isRequested = false;
    this.width = this.height = 0;
  }
}
