/** The basic shapes of bodies, lit from the upper left and drawn around their joints. The y axis points down. */
import { gradient, groundShadow, uniqueId } from '../kit';
import { toSvg, type Drawing } from '../source';
import type { Shape } from './index';

export type Shades = readonly [light: string, dark: string];

export const shape = (box: Shape['box'], svg: Shape['svg'], density?: number): Shape =>
  density ? { box, svg, density } : { box, svg };

/** The outline of a limb from (0, 0) to (0, length). `top` and `end` are half its width at each end. */
const limbPath = (length: number, top: number, end: number): string =>
  `M${-top} 0A${top} ${top} 0 0 1 ${top} 0L${end} ${length}A${end} ${end} 0 0 1 ${-end} ${length}Z`;

/** A gradient across a limb, from its light side to its dark side. */
const limbGradient = ([light, dark]: Shades): [string, string] =>
  gradient(
    [
      [0, light],
      [0.3, light],
      [0.85, dark],
      [1, dark],
    ],
    [0, 0, 1, 0.25],
  );

/** Draws an arm, a forearm or a thigh. */
export function limb(length: number, top: number, end: number, shades: Shades, detail = ''): Shape {
  const r = Math.max(top, end);
  return shape([-r - 1, -top - 1, 2 * r + 2, length + top + end + 2], () => {
    const [defs, fill] = limbGradient(shades);
    const clip = uniqueId();
    const path = limbPath(length, top, end);
    return (
      `${defs}<path d="${path}" fill="${fill}"/>` +
      (detail && `<clipPath id="${clip}"><path d="${path}"/></clipPath><g clip-path="url(#${clip})">${detail}</g>`)
    );
  });
}

/** Draws a lower leg with its shoe. The sole is at (0, length). */
export function shin(length: number, top: number, end: number, shades: Shades, shoe: Shades): Shape {
  const cuff = length - 12;
  return shape([-end - 10, -top - 1, 2 * Math.max(top, end) + 12, length + top + 2], () => {
    const [legDefs, leg] = limbGradient(shades);
    const [shoeDefs, fill] = gradient([shoe[0], shoe[1]]);
    const [l, r] = [-end - 8, end + 1];
    return (
      `${legDefs}${shoeDefs}<path d="${limbPath(cuff, top, end)}" fill="${leg}"/>` +
      `<path d="M${r} ${length - 11}v7q0 4-4 4H${l + 4}q-4 0-4-4q0-6 8-8q3-1 5-5q4 3 9 3z" fill="${fill}"/>` +
      `<path d="M${l} ${length - 4}H${r}q0 4-4 4H${l + 4}q-4 0-4-4" fill="#000" opacity=".28"/>`
    );
  });
}

/** Draws a fist around the origin. */
export const hand = (r: number, shades: Shades): Shape =>
  shape([-r - 1, -r - 1, 2 * r + 2, 2 * r + 2], () => {
    const [defs, fill] = gradient([shades[0], shades[1]], [0.2, 0, 0.8, 1]);
    return (
      `${defs}<circle r="${r}" fill="${fill}"/>` +
      `<path d="M${-r * 0.75} ${r * 0.1}q${r * 0.5} ${r * 0.25} ${r * 0.9} ${-r * 0.15}" fill="none" stroke="${shades[1]}" ` +
      `stroke-width="${r * 0.22}" stroke-linecap="round"/>`
    );
  });

/**
 * Draws a body from the hips to the neck. `shoulders` and `waist` are its widths. `detail` is clipped to the outline,
 * but `overlay` isn't.
 * The upper part is darker because the head casts a shadow on it.
 */
export function trunk(
  height: number,
  shoulders: number,
  waist: number,
  shades: Shades,
  detail: Drawing = '',
  overlay: Drawing = '',
): Shape {
  const [s, w] = [shoulders / 2, waist / 2];
  const half = Math.max(s, w) + 6;
  return shape([-half, -height - 10, half * 2, height + 26], () => {
    const [defs, fill] = gradient([shades[0], shades[0], shades[1]], [0.1, 0, 0.75, 1]);
    const [shadeDefs, shade] = gradient(['#1d1a33', '#1d1a3300']);
    const clip = uniqueId();
    const path =
      `M${-s + 14} ${-height}H${s - 14}Q${s} ${-height} ${s + 1} ${-height + 16}L${w} -6` +
      `Q${w + 1} 12 ${w - 14} 12H${-w + 14}Q${-w - 1} 12 ${-w} -6L${-s - 1} ${-height + 16}Q${-s} ${-height} ${-s + 14} ${-height}`;
    return (
      `${defs}${shadeDefs}<clipPath id="${clip}"><path d="${path}"/></clipPath><path d="${path}" fill="${fill}"/>` +
      `<g clip-path="url(#${clip})">${toSvg(detail)}` +
      `<ellipse cx="-2" cy="${-height}" rx="${s}" ry="15" fill="${shade}" opacity=".45"/>` +
      `<rect x="${-half}" y="0" width="${half * 2}" height="14" fill="#1d1a33" opacity=".12"/></g>${toSvg(overlay)}`
    );
  });
}

export const floorShadow = (rx = 40): Shape =>
  shape([-rx, -rx * 0.3, rx * 2, rx * 0.6], () => groundShadow(0, 0, rx, rx * 0.29), 1);
