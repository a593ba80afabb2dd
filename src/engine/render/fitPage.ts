import { LOW_PIXEL_RATIO } from '../bundle-index';
import { fitViewport, viewport } from '../viewport';
import { hasLittleMemory } from './decode';

/**
 * Maximum ratio of width to height at which the game fills the window. Tablets in portrait orientation are below this
 * limit. In wider windows, the game has the shape of a phone and is centred.
 */
const MAX_ASPECT = 0.76;
const PORTRAIT_ASPECT = 9 / 16;
/** Maximum number of pixels per design unit, if the device has enough memory. Hardly any picture has more detail. */
const MAX_DENSITY = 2;

export interface CanvasSize {
  /** Width of the canvas in CSS pixels. Its height is that of the available part of the page. */
  cssWidth: number;
  /** Resolution of the canvas in pixels. */
  width: number;
  height: number;
}

/**
 * Fits the game into a part of the page, whose size is in CSS pixels. Returns the size of the canvas. The cover's
 * styles in index.html must produce the same size, and a test compares both.
 */
export function fitPage(pageWidth: number, pageHeight: number): CanvasSize {
  const cssWidth = pageWidth / pageHeight > MAX_ASPECT ? Math.round(pageHeight * PORTRAIT_ASPECT) : pageWidth;
  fitViewport(cssWidth, pageHeight);
  const ratio = Math.min(
    window.devicePixelRatio || 1,
    (hasLittleMemory ? LOW_PIXEL_RATIO : MAX_DENSITY) / viewport.pixelRatio,
  );
  const [width, height] = [cssWidth, pageHeight].map((side) => Math.round(side * ratio));
  fitViewport(width, height);
  return { cssWidth, width, height };
}
