/**
 * Bags, capes and other objects on the heroes' backs. The origin is between the shoulders, and the back is to the
 * right.
 */
import { gradient } from '../kit';
import { shape, type Shape } from '../rig';
import { shadedEllipse, darken, line, lighten, ellipse, path, rect } from '../shapes';
import { DELIVERY_GREEN, star } from './clothes';

/**
 * A rounded box lit from one side: light first, then the plain colour, then dark. The result is
 * one string, and the gradient's definition goes in front of the rectangle that uses it, so
 * callers can join blocks with + and need not carry definitions around.
 */
const block = (x: number, y: number, w: number, h: number, c: string, r = 8): string => {
  const [defs, fill] = gradient([lighten(c, 0.25), c, darken(c, 0.28)], [0.1, 0, 0.8, 1]);
  return defs + rect(x, y, w, h, fill, r);
};

/** A cape with a ragged lower edge. */
const cape = (c: string, lining: string): Shape =>
  shape([-62, -20, 100, 112], () => {
    // The gradient is made inside the drawing function, so its definition ends up in the same
    // string as the path that refers to it. Only the outer cloth uses it, and the lining is a flat
    // colour.
    const [defs, fill] = gradient([lighten(c, 0.15), c, darken(c, 0.35)], [0.2, 0, 0.8, 1]);
    // The lining comes second, so it lies over the outer cloth along the left edge. The hero's
    // back is to the right, so that edge is the front of the cape, where the inside shows.
    return (
      defs +
      path('M-44 -8Q-12 -18 20 -8Q34 30 36 74L22 64L10 82L-6 68L-22 84L-36 66L-54 76Q-58 30 -44 -8Z', fill) +
      path('M-40 4Q-52 40 -50 66L-36 60L-26 72Q-34 40 -28 8Z', lining)
    );
  });

/** The ends of a knotted cloth, blown backwards. */
const knotEnds = (c: string): Shape =>
  shape([-10, -26, 80, 70], () => {
    // Both strips share this one gradient, so the definition is written once. They start near x =
    // -4 and run to about 66 and 50, which is backwards because the back is to the right.
    const [defs, fill] = gradient([lighten(c, 0.2), darken(c, 0.2)], [0, 0, 1, 1]);
    return (
      defs +
      path('M-4 -18Q24 -24 40 -12Q52 -4 66 -14Q60 8 42 8Q22 4 2 0Z', fill) +
      path('M-4 -10Q16 -2 26 14Q34 28 50 26Q40 42 24 32Q8 20 -4 2Z', fill)
    );
  });

/**
 * Later strings cover earlier ones, and several packs rely on this: the rod, the rockets and the
 * charms are drawn first and the bag last, so the bag hides their lower ends. The rocket entry
 * [20, -62, colour, 6] becomes a body from x 14 to 26 and y -62 to -2 with its tip at -77, turned
 * 6 degrees around (20, 0), and the bag covers it from y = -8 down. `satisfies` checks that each
 * entry is a Shape but keeps the exact keys, so a misspelt pack name is still a type error.
 */
export const PACKS = {
  nightCape: cape('#3a2450', '#d8304a'),
  fur: cape('#eef2fa', '#b8a4e8'),
  silk: cape('#37a8c0', '#ffc93a'),
  scarfEnds: knotEnds('#e63b52'),
  ribbons: knotEnds('#ffc93a'),
  rucksack: shape(
    [-16, -30, 58, 78],
    () =>
      block(0, -24, 36, 22, '#e8a33c', 10) +
      block(-6, -6, 44, 46, '#d9652f', 14) +
      block(6, 14, 28, 20, '#e88a3f', 7) +
      line('M4 -6V38', '#8a3c1c', 3),
  ),
  box: shape(
    [-14, -42, 70, 96],
    () =>
      block(-6, -34, 58, 66, DELIVERY_GREEN, 9) +
      rect(-6, -20, 58, 5, '#2d3142') +
      path('M30 -8q16 0 16 14h-20q0 -14 4 -14', '#2d3142') +
      ellipse(31, 10, 4, 4, '#2d3142') +
      ellipse(42, 10, 4, 4, '#2d3142'),
  ),
  speaker: shape(
    [-10, -40, 60, 84],
    () =>
      block(-2, -30, 46, 66, '#3a3350', 9) +
      ellipse(23, 14, 15, 15, '#1f1a30') +
      ellipse(23, 14, 9, 9, '#ff5f9e') +
      ellipse(23, -14, 8, 8, '#1f1a30') +
      ellipse(23, -14, 4, 4, '#ffd24a') +
      line('M6 -30q16 -14 32 0', '#ff5f9e', 4),
  ),
  tank: shape(
    [-10, -46, 52, 92],
    () =>
      block(4, -30, 25, 66, '#ffd24a', 12) +
      rect(4, -6, 25, 6, '#34384a') +
      rect(12, -40, 9, 12, '#8f98aa', 3) +
      line('M16 -38q-22 -4 -22 16', '#34384a', 4),
  ),
  rod: shape(
    [-20, -118, 72, 158],
    () =>
      line('M2 34Q16 -40 44 -112', '#7a4a2c', 4.4) +
      line('M44 -112Q50 -96 44 -84', '#dfe6ee', 1.4) +
      path('M41 -84h6l1 8l-4 4l-4 -4z', '#ff5a4a') +
      block(-2, -2, 34, 36, '#7f9a5a', 9),
  ),
  rockets: shape(
    [-12, -74, 66, 116],
    () =>
      (
        [
          [6, -52, '#ff5a6e', -6],
          [20, -62, '#ffd24a', 6],
          [33, -48, '#4fc3ff', 16],
        ] as const
      )
        .map(
          ([x, y, c, r]) =>
            `<g transform="rotate(${r} ${x} 0)">${block(x - 6, y, 12, 60, c, 3)}${path(`M${x - 8} ${y + 1}L${x} ${y - 15}L${x + 8} ${y + 1}Z`, darken(c, 0.2))}${star(x, y + 18, 4, '#fff')}</g>`,
        )
        .join('') + block(-4, -8, 46, 42, '#5a2fa0', 12),
  ),
  sapling: shape(
    [-12, -88, 66, 128],
    () =>
      line('M18 0Q14 -30 22 -52', '#7a5230', 5) +
      shadedEllipse(22, -62, 17, 15, '#6fbf4a') +
      shadedEllipse(8, -50, 12, 11, '#5fae40') +
      shadedEllipse(34, -46, 12, 11, '#82cc58') +
      block(-4, -6, 42, 40, '#b06a3a', 8) +
      rect(-6, -8, 46, 9, '#c98250', 4),
  ),
  /** A set square for the blackboard */
  ruler: shape([-30, -76, 90, 120], () => {
    const [defs, fill] = gradient([lighten('#e8b64c', 0.3), '#e8b64c', '#b97f2a'], [0, 0, 1, 1]);
    // Both triangles are outlined in the same direction, so the default fill rule would paint the
    // inner one too. `evenodd` turns it into the hole of the set square. The eight marks start on
    // the right edge at x = 44 and go left, from y = -48 to 22 in steps of 10, 7 long for even i
    // and 4 long for odd.
    return (
      `${defs}<path fill-rule="evenodd" d="M44 -66V34H-22Q10 -16 44 -66ZM34 -34V24H-4Q16 -8 34 -34Z" fill="${fill}"/>` +
      [0, 1, 2, 3, 4, 5, 6, 7].map((i) => line(`M44 ${-48 + i * 10}h-${i % 2 ? 4 : 7}`, '#8a5a1c', 1.8)).join('')
    );
  }),
  /** The steering wheel of a bus */
  wheel: shape(
    [-30, -40, 92, 92],
    () =>
      `<circle cx="14" cy="4" r="36" fill="none" stroke="#2b2a33" stroke-width="9"/>` +
      line('M-14 -18Q-2 -32 14 -32', '#6a6a7c', 3) +
      line('M-20 4H48M14 6V38', '#4a4a58', 7) +
      ellipse(14, 4, 11, 11, '#d8403a') +
      ellipse(14, 4, 5, 5, '#ffe9a8'),
  ),
  oxygen: shape(
    [-10, -34, 56, 84],
    () =>
      block(-2, -26, 40, 62, '#e3e8f2', 12) +
      rect(4, -14, 26, 8, '#ff9a3c', 4) +
      ellipse(10, 6, 4, 4, '#4fc3ff') +
      ellipse(22, 6, 4, 4, '#ff6a6a'),
  ),
  charms: shape(
    [-20, -70, 70, 110],
    () =>
      [-14, 2, 18]
        .map(
          (r, i) =>
            `<g transform="rotate(${r} 14 20)">${rect(8 + i * 3, -58, 14, 46, '#ffd95a', 2)}${line(`M${15 + i * 3} -52v32`, '#d8342e', 2.6)}</g>`,
        )
        .join('') + block(-4, -8, 40, 42, '#7a4a2c', 8),
  ),
  coil: shape(
    [-12, -60, 64, 104],
    () =>
      block(0, -14, 38, 50, '#3a4058', 10) +
      [0, 1, 2].map((i) => rect(8, -24 - i * 11, 22, 7, '#f2b632', 3.5)).join('') +
      ellipse(19, -52, 8, 8, '#8ff0ff') +
      path('M14 4h12l-5 9h8l-14 16l4 -11h-8z', '#ffd93a'),
  ),
} satisfies Record<string, Shape>;
