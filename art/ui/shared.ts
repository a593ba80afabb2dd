/** Helpers for drawing panels and buttons, which are rounded, lit from above, and have a solid lower edge. */
import type { UiPicture } from '../../src/ui/pictures';
import { gradient } from '../kit';
import { rect } from '../shapes';
import type { Picture } from '../source';

export type NineSlice = NonNullable<Picture['slice']>;

export const picture = (
  name: UiPicture,
  w: number,
  h: number,
  svg: () => string,
  more: Partial<Picture> = {},
): Picture => ({ path: `img/ui/ui_${name}`, bundle: 'async', w, h, atlas: 'ui', svg, ...more });

/** A rectangle with different corner radii at the top and at the bottom. */
export const roundedRect = (
  x: number,
  y: number,
  w: number,
  h: number,
  top: number,
  bottom: number,
  fill: string,
  more = '',
): string =>
  `<path d="M${x} ${y + top}a${top} ${top} 0 0 1 ${top} ${-top}h${w - 2 * top}a${top} ${top} 0 0 1 ${top} ${top}` +
  `v${h - top - bottom}a${bottom} ${bottom} 0 0 1 ${-bottom} ${bottom}h${2 * bottom - w}` +
  `a${bottom} ${bottom} 0 0 1 ${-bottom} ${-bottom}z" fill="${fill}" ${more}/>`;

export interface ButtonColors {
  /** Colour of the bright upper edge. */
  edge: string;
  face: readonly [top: string, bottom: string];
  /** Colour of the lower edge. */
  lip: string;
}

/**
 * A button with a shaded surface and a bright upper edge. `lip` is the height reserved for its lower edge, and `depth`
 * is how much of that is visible.
 */
export function buttonFace(
  w: number,
  h: number,
  r: number,
  lip: number,
  { edge, face, lip: below }: ButtonColors,
  depth = lip,
): string {
  const [defs, fill] = gradient([...face]);
  const [gloss, light] = gradient(['rgba(255,255,255,.3)', 'rgba(255,255,255,0)']);
  const faceHeight = h - lip;
  return (
    defs +
    gloss +
    rect(0, depth, w, faceHeight, below, r) +
    rect(0, 0, w, faceHeight, edge, r) +
    rect(0, 3.5, w, faceHeight - 3.5, fill, r - 1) +
    rect(5, 6, w - 10, faceHeight * 0.42, light, r - 5)
  );
}
