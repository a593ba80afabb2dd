const WIDTH = 720;
const HEIGHT = 1280;
/**
 * Minimum ratio of the screen's long side to its short side at which the design is scaled to fit the short side. Below
 * this ratio, it is scaled to fit the long side.
 */
const MIN_SLENDER_ASPECT = 1.5;

/** The visible area, which can be larger or smaller than the design. The origin is its centre. */
export const viewport = {
  /** Size of the visible area in design units. */
  width: WIDTH,
  height: HEIGHT,
  /** Canvas pixels per design unit. */
  pixelRatio: 1,
};

/** Fits the design to a canvas of w × h pixels. */
export function fitViewport(w: number, h: number): void {
  const portrait = w < h;
  const slender = Math.max(w, h) / Math.min(w, h) >= MIN_SLENDER_ASPECT;
  const fitsWidth = portrait === slender;
  viewport.pixelRatio = fitsWidth ? w / WIDTH : h / HEIGHT;
  viewport.width = fitsWidth ? WIDTH : (HEIGHT * w) / h;
  viewport.height = fitsWidth ? (WIDTH * h) / w : HEIGHT;
}
