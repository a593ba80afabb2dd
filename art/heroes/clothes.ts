/**
 * Clothing details on the chest. The origin is between the hips, and the y axis points down. The neck is at y = -52,
 * the belt at y = 0, and the middle of the chest at x = -6.
 */
import { gradient } from '../kit';
import { darken, line, lighten, ellipse, path, rect, starPoints } from '../shapes';

const panel = (d: string, c: string): string => {
  const [defs, fill] = gradient([lighten(c, 0.2), c, darken(c, 0.2)], [0.1, 0, 0.7, 1]);
  return defs + path(d, fill);
};

/** The colour of the delivery service's helmet and box. */
export const DELIVERY_GREEN = '#3fc47c';

export const zip = (c: string): string => line('M-7 -44V12', c, 2.6) + rect(-9.5, -34, 5, 8, lighten(c, 0.4), 2);
export const collar = (c: string): string =>
  panel('M-27 -54L-7 -36L-15 -30L-30 -44Z', c) + panel('M14 -54L-7 -36L4 -30L20 -42Z', c);
export const neckline = (c: string): string => path('M-20 -54L-7 -36L8 -54Z', c);
export const tie = (c: string): string => path('M-10 -42h7l1 5l-3 4l5 26l-6.5 7l-6.5 -7l4 -26l-3 -4z', c);
export const band = (y: number, c: string, h = 7): string =>
  rect(-40, y, 80, h, c) + rect(-40, y + h - 1.6, 80, 1.6, '#000', 0, 'opacity=".18"');
export const belt = (c: string, buckle = '#f2c14e'): string =>
  band(-2, c, 8) + rect(-12, -3.5, 11, 11, buckle, 3) + rect(-9, -0.5, 5, 5, c, 1);
export const buttons = (c: string, x = -7): string => [-34, -21, -8].map((y) => ellipse(x, y, 2.6, 2.6, c)).join('');
export const pocket = (x: number, y: number, c: string, w = 14): string =>
  panel(`M${x} ${y}h${w}v9q0 4 -4 4h-${w - 8}q-4 0 -4 -4z`, c) + rect(x, y, w, 3.6, darken(c, 0.22), 1);
/** An open vest over a shirt. */
export const vest = (c: string): string =>
  panel('M-40 -54H-24L-15 -30L-16 14H-40Z', c) + panel('M40 -54H12L3 -30L4 14H40Z', c);
export const apron = (c: string): string =>
  line('M-20 -54L-18 -34M10 -54L6 -34', darken(c, 0.15), 4) +
  panel('M-21 -36Q-6 -31 10 -36L13 -8L22 14H-32L-24 -8Z', c) +
  line('M-40 -8H-24M13 -8H40', darken(c, 0.15), 4);
export const bib = (c: string): string =>
  line('M-22 -54L-17 -32M14 -54L6 -32', c, 7) +
  panel('M-21 -34H10L14 -10H40V14H-40V-10H-24Z', c) +
  ellipse(-17, -30, 2.8, 2.8, '#ffd95a') +
  ellipse(6, -30, 2.8, 2.8, '#ffd95a') +
  pocket(-13, -22, darken(c, 0.1), 16);
export const strap = (c: string): string =>
  line('M-34 -46L30 6', c, 8) + line('M-34 -48L30 4', lighten(c, 0.3), 1.6, 'opacity=".6"');
export const cross = (x: number, y: number, c: string, r = 5): string =>
  rect(x - r, y - r / 3, r * 2, (r * 2) / 3, c, 1) + rect(x - r / 3, y - r, (r * 2) / 3, r * 2, c, 1);
export const star = (x: number, y: number, r: number, c: string): string => path(`M${starPoints(x, y, r)}Z`, c);
/** A scarf drawn over all other clothes. One end blows backwards. */
export const muffler = (c: string): string =>
  panel('M4 -44L20 -42L30 -20L22 -12L16 -18L10 -12Z', darken(c, 0.16)) +
  panel('M-31 -50Q-6 -34 27 -50Q31 -42 26 -37Q-6 -24 -30 -38Q-34 -44 -31 -50Z', c) +
  line('M-22 -42Q-6 -34 18 -42', lighten(c, 0.35), 2.4, 'opacity=".6"');
