import { gradient } from '../kit';
import { darken, lighten } from '../shapes';

/** A shape with a gradient from light at the upper left to dark at the lower right. */
export function shaded(d: string, color: string, more = '', depth = 1): string {
  const [defs, fill] = gradient(
    [
      [0, lighten(color, 0.34 * depth)],
      [0.45, color],
      [1, darken(color, 0.34 * depth)],
    ],
    [0.15, 0, 0.75, 1],
  );
  return `${defs}<path d="${d}" fill="${fill}" ${more}/>`;
}

/** A rounded box with the same gradient as `shaded`. */
export const shadedBox = (x: number, y: number, w: number, h: number, r: number, color: string): string =>
  shaded(
    `M${x + r} ${y}h${w - 2 * r}q${r} 0 ${r} ${r}v${h - 2 * r}q0 ${r} ${-r} ${r}h${2 * r - w}q${-r} 0 ${-r} ${-r}v${2 * r - h}q0 ${-r} ${r} ${-r}z`,
    color,
  );
