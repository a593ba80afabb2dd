const WIDTH = 720;
const HEIGHT = 1280;
/** From this slenderness on the short side is fitted. */
const MIN_SLENDER_ASPECT = 1.5;

/** What the screen shows: at times more than the design, at times less. The origin is its centre. */
export const viewport = {
  /** What is visible, in design units. */
  width: WIDTH,
  height: HEIGHT,
  /** Pixels of the surface per design unit. */
  pixelRatio: 1,
};

/** Fits the design into a surface of w x h pixels. */
export function fitViewport(w: number, h: number): void {
  const portrait = w < h;
  const slender = Math.max(w, h) / Math.min(w, h) >= MIN_SLENDER_ASPECT;
  const fitsWidth = portrait === slender;
  viewport.pixelRatio = fitsWidth ? w / WIDTH : h / HEIGHT;
  viewport.width = fitsWidth ? WIDTH : (HEIGHT * w) / h;
  viewport.height = fitsWidth ? (WIDTH * h) / w : HEIGHT;
}
