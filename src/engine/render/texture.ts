import type { Pixels } from '../assets';

/**
 * Maximum number of pixels per upload. For larger uploads, the browser allocates new memory each time, which is ten
 * times slower.
 */
const STRIP_PIXELS = 1 << 16;
/** Number of rows per upload. */
export const rowsPerStrip = (width: number): number => Math.ceil(STRIP_PIXELS / width);

/** Textures that have loaded but must still be uploaded to the GPU. */
export const toUpload = new Set<Texture>();
/** Textures that won't be needed for a while. The device frees them in the next frame. */
export const toRelease = new Set<Texture>();

/** An atlas page on the GPU, which loads when one of its pictures is first shown. */
export class Texture {
  /**
   * Size of the full-resolution page in pixels, even if the low-resolution version is loaded. 0 until the page has
   * loaded.
   */
  width = 0;
  height = 0;
  /** @internal Pixels that must still be uploaded. */ pixelsToUpload: Pixels['pixels'] = null;
  /** @internal */ handle: WebGLTexture | null = null;
  /** @internal The new texture during an upload. `uploadedRows` is its number of finished rows. */ nextHandle: WebGLTexture | null =
    null;
  /** @internal */ uploadedRows = 0;
  /** @internal Memory on the GPU in bytes. */ bytes = 0;
  /** @internal Whether only a small copy is on the GPU. It is shown until the full texture has been reloaded. */ isShrunk = false;
  /** @internal The lowest number of pixels per design unit among the pictures on this page. */ density = Infinity;
  /** @internal Whether the low-resolution version is loaded. */ isLowRes = false;
  /**
   * @internal Whether phones with little memory load this page at a lower resolution and without mipmaps. Set for
   * scenery, which is rarely scaled down when it is drawn.
   */
  isReducible = false;
  /** @internal Whether the texture only contains opacity, as for glyphs. The colour is added when it is drawn. */ isAlphaOnly = false;

  /** @internal The last draw call that used the texture, and the texture unit in that call. */ callId = -1;
  /** @internal */ unit = 0;
  /** @internal The last frame that used the texture. */ lastUsed = 0;
  /** @internal The frame in which a texture that loaded late starts to fade in. 0 if it is fully visible. */
  fadeStart = 0;

  private isRequested = false;

  constructor(private readonly load: () => void = () => {}) {}

  /** Requests the pixels if they are missing. Returns whether the texture can be drawn. */
  requestPixels(): boolean {
    if (!this.isRequested && (this.width === 0 || this.isShrunk)) {
      this.isRequested = true;
      this.load();
    }
    return this.width > 0 && (this.pixelsToUpload === null || this.handle !== null);
  }

  /** Whether the full texture has loaded, even if it isn't on the GPU yet. */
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

  /**
   * Loads the full-resolution version when the texture is next used. The low-resolution version is shown until then.
   */
  requestFullSize(): void {
    this.isLowRes = false;
    if (!this.handle) return;
    this.isShrunk = true;
    this.allowReload();
  }

  /** Allows the pixels to be requested again when the texture is next used. */
  allowReload(): void {
    this.isRequested = false;
  }

  /** Resets the texture after it has been removed from the GPU. */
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
