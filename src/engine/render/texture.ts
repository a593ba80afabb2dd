/** A page of pixels on the graphics card. It is asked for when something first shows a part of it. */
export class Texture {
  /** Size in pixels; 0 until the pixels have come. */
  width = 0;
  height = 0;
  /** @internal Pixels that still have to go to the graphics card. */ pixels: TexImageSource | null = null;
  /** @internal */ handle: WebGLTexture | null = null;
  /** @internal Holds coverage only, which is tinted: letters. */ mask = false;

  /** @internal The draw call that uses it last, and its place there. */ call = -1;
  /** @internal */ unit = 0;
  /** @internal The picture that showed it last. */ seen = 0;

  private wanted = false;

  constructor(private readonly load: () => void = () => {}) {}

  /** Has its pixels, or asks for them. */
  get ready(): boolean {
    if (this.width > 0) return true;
    if (!this.wanted) {
      this.wanted = true;
      this.load();
    }
    return false;
  }

  fill(pixels: TexImageSource | null, width: number, height: number): void {
    this.pixels = pixels;
    this.width = width;
    this.height = height;
  }

  /** Its pixels are gone or never came; the next look asks for them again. */
  forget(): void {
    this.pixels = null;
    this.handle = null;
    this.wanted = false;
    this.width = this.height = 0;
  }
}
