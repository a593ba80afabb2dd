/**
 * The clothes that zombies wear and the objects that they carry. The origin of clothes is between the hips. On a body
 * of normal size, the neck is at y = -52, and the sides are at x = -27 and x = 27.
 */
import { emoji } from '../kit';
import { shape, type Shape } from '../rig';
import { darken, line, lighten, ellipse, path, rect } from '../shapes';
import { shadedBox, shaded } from './shading';

export const tie = (c: string, shirt = '#dfe5f0'): string =>
  path('M-15 -54L-4 -34L7 -54Z', darken(shirt, 0.08)) + shaded('M-8 -44h9l-2 7l5 22l-8 9l-8 -9l5 -22z', c);
export const lapels = (coat: string, shirt: string, more = ''): string =>
  path('M-17 -54L-3 -14L11 -54Z', shirt) +
  more +
  shaded('M-20 -56L-14 -54L-2 -12L-12 -20L-16 -30L-24 -34Z', lighten(coat, 0.16)) +
  shaded('M16 -56L10 -54L-1 -12L8 -20L12 -30L22 -34Z', lighten(coat, 0.06));
export const apron = (c: string, more = ''): string =>
  shaded('M-17 -42H14L24 -18V16H-28V-18Z', c) +
  line('M-17 -42L-12 -56M14 -42L9 -56', darken(c, 0.1), 4) +
  rect(-14, -16, 24, 3, darken(c, 0.22), 1.5) +
  more;
export const vest = (c: string, stripe = '#f4f1d0'): string =>
  shaded('M-34 -60H-14L-6 -10V16H-34Z', c) +
  shaded('M34 -60H8L2 -10V16H34Z', darken(c, 0.06)) +
  rect(-34, -20, 70, 7, stripe, 0, 'opacity=".9"') +
  rect(-24, -56, 7, 36, stripe, 0, 'opacity=".9"') +
  rect(14, -56, 7, 36, stripe, 0, 'opacity=".9"');
export const buttons = (c: string, x = -4, n = 3): string =>
  Array.from({ length: n }, (_, i) => ellipse(x, -38 + i * 14, 2.6, 2.6, c)).join('');
export const zip = (c: string): string => line('M-4 -54V14', c, 3);
export const belt = (c = '#3a2f3a', buckle = '#ffd25e'): string =>
  rect(-60, -6, 120, 8, c) + shadedBox(-10, -8, 12, 12, 2, buckle);
export const stain = (x: number, y: number, r: number, c = '#8d2f45'): string =>
  ellipse(x, y, r, r * 0.8, c, 'opacity=".75"') +
  ellipse(x + r * 0.8, y + r * 0.7, r * 0.35, r * 0.3, c, 'opacity=".7"') +
  ellipse(x - r * 0.3, y + r, r * 0.28, r * 0.5, c, 'opacity=".7"');
export const lanyard = (c = '#3c8fe0'): string =>
  line('M-16 -54L-3 -22L12 -54', c, 2.6) +
  shadedBox(-10, -24, 15, 19, 2, '#f7f9fd') +
  rect(-7, -20, 6, 6, '#8fb7a0', 1) +
  rect(-7, -11, 9, 2, '#9aa3b2');
export const flowers = (c: string): string =>
  [
    [-18, -42],
    [4, -46],
    [18, -30],
    [-8, -26],
    [-20, -10],
    [10, -8],
  ]
    .map(([x, y]) => ellipse(x, y, 5, 5, c) + ellipse(x, y, 1.8, 1.8, '#fff3b0'))
    .join('');
export const stripes = (c: string, step = 12): string =>
  Array.from({ length: 7 }, (_, i) => rect(-60, -60 + i * step, 120, step * 0.45, c)).join('');

/** A custom drawing of an object that is held or carried on the back. It is attached at (0, 0). */
export const customShape = (x: number, y: number, w: number, h: number, svg: () => string): Shape =>
  shape([x, y, w, h], svg);

/**
 * An emoji as a held object, `w` wide and rotated by `angle` degrees. (gx, gy) is the position of the grip as a
 * fraction of the picture.
 */
export function held(name: string, w: number, angle = 0, gx = 0.5, gy = 0.5): Shape {
  const r = Math.ceil(Math.hypot(Math.max(gx, 1 - gx), Math.max(gy, 1 - gy)) * w);
  return shape(
    [-r, -r, 2 * r, 2 * r],
    () => `<g transform="rotate(${angle}) translate(${-gx * w} ${-gy * w})">${emoji(name, 0, 0, w)}</g>`,
  );
}

/** A box carried on the back, attached near its left edge. */
export const crate = (w: number, h: number, c: string, more: () => string = () => ''): Shape =>
  shape(
    [-14, -h * 0.62, w + 4, h + 8],
    () =>
      shadedBox(-12, -h * 0.6, w, h, 8, c) +
      path(`M-12 ${-h * 0.6 + 8}q0 -8 8 -8h${w - 16}q8 0 8 8v6h${-w}z`, lighten(c, 0.4), 'opacity=".7"') +
      more(),
  );

/** `up` and `down` are the lengths above and below the grip. */
export const pole = (up: number, down: number, c: string, w = 6): string =>
  shadedBox(-w / 2, -up, w, up + down, w / 2, c);
