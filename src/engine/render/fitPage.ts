import { LOW_PIXEL_RATIO } from '../bundle-index';
import { fitViewport, viewport } from '../viewport';
import { hasLittleMemory } from './decode';

/** On wider windows the game is as wide as a phone, and in the middle. An upright tablet is narrower. */
const MAX_ASPECT = 0.76;
const PORTRAIT_ASPECT = 9 / 16;
/** Hardly any picture has more detail than this many pixels per design unit. */
const MAX_DENSITY = 2;

export interface CanvasSize {
  /** In CSS pixels; the canvas is as high as its part of the page. */
  cssWidth: number;
  /** In pixels of the screen. */
  width: number;
  height: number;
}

/**
 * Fits the game into a part of the page, whose size is in CSS pixels. The styles of the cover in index.html do the same; a
 * test compares them.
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
