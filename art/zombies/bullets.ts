/**
 * Projectiles that zombies throw or shoot. Some are also shown in a zombie's hand. Projectiles that fly straight are
 * drawn pointing right.
 */
import { emoji } from '../kit';
import { shadedEllipse, darken, softSpot, line, lighten, ellipse, path } from '../shapes';
import type { Picture } from '../source';
import { shape, type Shape } from '../rig';
import { shadedBox, shaded } from './shading';

/**
 * A tuple of width, height and a function that returns the markup. Coordinates start at 0,0 in the
 * upper left, and y grows downwards. The size is plain data so that callers can read it without
 * drawing: `bullets` copies it into the picture list and `heldBullet` uses it to find the centre.
 */
type BulletDrawing = [w: number, h: number, svg: () => string];
/**
 * Makes a square drawing from an emoji. The turn is around w / 2 on both axes, so the emoji stays
 * centred in its box; an angle of 0 skips the wrapping group. A turned square needs more room than
 * its box: at size 40 and 20 degrees its corners reach about 25.6 from the centre instead of 20.
 */
const emojiBullet = (name: string, w: number, angle = 0): BulletDrawing => [
  w,
  w,
  () =>
    angle ? `<g transform="rotate(${angle} ${w / 2} ${w / 2})">${emoji(name, 0, 0, w)}</g>` : emoji(name, 0, 0, w),
];
/**
 * The point x, y lies near the foot of the flame, not at its top or centre. The outline runs from
 * 10 below that point to 22 above it, times `k`. In drawing 4, at y 9 with scale 0.62, the tip
 * ends at 9 - 13.6 = -4.6, above the drawing's own box. The yellow core must follow the orange
 * body, which would otherwise cover it.
 */
const flame = (x: number, y: number, k: number): string =>
  `<g transform="translate(${x},${y}) scale(${k})">` +
  path('M0 10C-10 8 -11 -4 -4 -10C-4 -5 -1 -5 0 -8C1 -14 -3 -17 -2 -22C8 -17 13 -6 10 2C9 7 5 10 0 10Z', '#ff7a2f') +
  path('M0 9C-5 7 -5 0 -1 -4C0 0 3 -2 3 -7C8 -1 7 8 0 9Z', '#ffe27a') +
  '</g>';

/** Drawings by the number in the picture's name. Number 21 belongs to heroes (see art/gear/shots.ts). */
const DRAWINGS: Record<number, BulletDrawing> = {
  // Steamed bun
  1: [
    36,
    32,
    () =>
      shadedEllipse(18, 18, 17, 13, '#f6ead2') +
      line('M18 6Q10 10 8 17M18 6Q15 11 15 18M18 6Q22 11 24 17M18 6Q27 9 30 15', '#c9b48c', 2) +
      shadedEllipse(18, 7, 4, 3, '#f0dfc0'),
  ],
  2: [38, 14, () => shadedBox(1, 2, 36, 10, 4, '#f4f6fa') + shadedBox(1, 2, 9, 10, 4, '#ffb3c4')],
  3: [
    58,
    20,
    () =>
      line('M40 10H57', '#dfe6ef', 2.5) +
      shadedBox(16, 3, 26, 14, 3, '#d7ecff') +
      path('M22 6h16v8H22z', '#7ee08a') +
      shadedBox(9, 7, 9, 6, 1, '#8f9bb0') +
      shadedBox(4, 2, 5, 16, 2, '#4a86e0'),
  ],
  4: [
    38,
    48,
    () =>
      softSpot(19, 10, 19, 14, '#ff9a3c', 0.6) +
      shadedBox(9, 20, 20, 27, 6, '#4f9a63') +
      shadedBox(14, 11, 10, 14, 3, '#3f8052') +
      path('M12 28h14v10H12z', '#f4f1d0') +
      flame(19, 9, 0.62),
  ],
  5: [
    30,
    50,
    () =>
      shadedBox(12, 32, 6, 17, 3, '#d9a765') +
      shadedBox(3, 2, 24, 34, 11, '#8fdcff') +
      line('M10 9v18M17 9v18', lighten('#8fdcff', 0.6), 3),
  ],
  6: [
    54,
    24,
    () =>
      shaded('M2 12C12 0 32 0 42 12C32 24 12 24 2 12Z', '#ff8a3c') +
      shaded('M8 12L-2 3V21Z', '#e2492f') +
      ellipse(33, 9, 3, 3, '#fff') +
      ellipse(34, 9, 1.4, 1.4, '#222') +
      `<path d="M42 12h6q5 0 5 5t-6 5" fill="none" stroke="#dfe6ef" stroke-width="2.6"/>`,
  ],
  7: emojiBullet('joker', 40),
  8: emojiBullet('package', 42),
  9: emojiBullet('keyboard', 46),
  10: [
    56,
    22,
    () =>
      softSpot(44, 11, 13, 11, '#ff5a3c', 0.9) +
      shadedBox(4, 6, 30, 10, 3, '#c9473a') +
      shadedBox(4, 6, 8, 10, 3, '#ffd25e') +
      ellipse(42, 11, 9, 6, '#ff9a5e') +
      ellipse(43, 11, 5, 3.4, '#fff3d0'),
  ],
  11: [42, 16, () => path('M0 8L24 2V14Z', '#c9d4e0', 'opacity=".5"') + shadedBox(18, 2, 22, 12, 6, '#3d4552')],
  12: [
    40,
    42,
    () =>
      shaded('M20 2C31 2 38 13 38 24C38 36 30 41 20 41C10 41 2 36 2 24C2 13 9 2 20 2Z', '#e0a03a') +
      line('M7 15q13 5 26 0M3 25q17 6 34 0M6 34q14 5 28 0', darken('#e0a03a', 0.3), 2.6) +
      ellipse(20, 27, 5, 4.5, '#4a2d1c'),
  ],
  13: [
    36,
    36,
    () =>
      shadedEllipse(18, 18, 17, 17, '#e8f6ff') +
      ellipse(12, 24, 4, 3, '#a9d4ec', 'opacity=".8"') +
      ellipse(25, 13, 3, 3, '#a9d4ec', 'opacity=".7"'),
  ],
  14: emojiBullet('test-tube', 40, 20),
  // Sound waves from a megaphone or a singer
  15: [
    50,
    44,
    () =>
      [0, 1, 2]
        .map(
          (i) =>
            `<path d="M${8 + i * 13} ${14 - i * 5}q${8 + i * 2} ${8 + i * 5} 0 ${16 + i * 10}" fill="none" stroke="${['#ffe27a', '#ff9ad5', '#ff5aa8'][i]}" stroke-width="${6 - i * 0.6}" stroke-linecap="round"/>`,
        )
        .join(''),
  ],
  16: emojiBullet('brick', 38),
  17: [
    30,
    60,
    () =>
      softSpot(15, 22, 15, 24, '#ff8a3c', 0.65) +
      line('M15 4V58', '#d9a765', 3) +
      [8, 20, 32].map((y, i) => shadedBox(5, y, 20, 11, 4, ['#b5563a', '#c96a45', '#a84a34'][i])).join('') +
      flame(16, 8, 0.5),
  ],
  18: [
    44,
    44,
    () =>
      shadedEllipse(22, 22, 20, 20, '#6fb7c9') +
      line(
        'M6 12Q22 24 40 14M3 24Q22 34 41 26M12 38Q22 30 34 39M12 4Q20 22 10 38M24 2Q30 22 24 42M36 8Q38 22 36 36',
        '#e6dcb8',
        2.4,
      ),
  ],
  19: [
    72,
    18,
    () =>
      line('M2 9H56', '#8a4a34', 4.5) +
      shaded('M50 2L71 9L50 16L55 9Z', '#dfe6ef') +
      shaded('M40 9q4 -8 10 -7q2 7 0 14q-6 1 -10 -7z', '#e2492f') +
      path('M0 3l12 6l-12 6z', '#ffd25e'),
  ],
  20: [
    46,
    24,
    () =>
      shaded('M2 3H44V9a3.5 3.5 0 0 0 0 7V21H2V16a3.5 3.5 0 0 0 0 -7Z', '#ffd25e') +
      line('M12 8h16M12 13h22M12 17h10', '#a8702a', 2.4),
  ],
  22: [
    48,
    26,
    () =>
      line('M8 13H40', '#9aa6b5', 6) +
      shadedBox(5, 2, 9, 22, 3, '#3d4552') +
      shadedBox(34, 2, 9, 22, 3, '#3d4552') +
      shadedBox(0, 6, 6, 14, 2, '#59657a') +
      shadedBox(42, 6, 6, 14, 2, '#59657a'),
  ],
  23: [
    46,
    46,
    () =>
      softSpot(23, 23, 23, 23, '#b6f36a', 0.8) +
      Array.from({ length: 8 }, (_, i) => {
        // Eight spokes at steps of 45 degrees, starting on the right and going clockwise because y
        // grows downwards.
        const a = (i * Math.PI) / 4;
        // The tips sit 17 from the centre at 23, 23. With a tip radius of 3.2 they reach 20.2,
        // which stays inside the 46 unit box. For i = 1 both coordinates are 23 + 12.02, so about
        // 35.
        const [x, y] = [23 + Math.cos(a) * 17, 23 + Math.sin(a) * 17];
        // `toFixed` returns a string, which suits the path text, while the unary plus turns it
        // back into a number for `ellipse`. Both use the same rounding, so each dot sits exactly
        // on the end of its spoke. The inner ends all meet in the centre and are hidden by the
        // round body drawn afterwards.
        return (
          line(`M23 23L${x.toFixed(1)} ${y.toFixed(1)}`, '#5f9a3a', 3) +
          ellipse(+x.toFixed(1), +y.toFixed(1), 3.2, 3.2, '#a7e257')
        );
      }).join('') +
      shadedEllipse(23, 23, 12, 12, '#7fc244') +
      ellipse(19, 21, 2.6, 2.6, '#3a5a24') +
      ellipse(27, 26, 2, 2, '#3a5a24'),
  ],
  24: [
    44,
    28,
    () =>
      shaded('M2 9Q8 16 13 12Q22 -2 31 12Q36 16 42 9Q42 27 22 27Q2 27 2 9Z', '#ffd23c') +
      ellipse(22, 12, 9, 5.5, '#fff0a0') +
      line('M8 17q6 6 14 6', '#fff3b0', 3, 'opacity=".8"'),
  ],
  25: emojiBullet('firecracker', 44),
  // Camera flash
  26: [
    52,
    40,
    () =>
      softSpot(30, 20, 22, 20, '#fff6c8', 0.95) +
      path('M52 20L34 24L30 40L26 25L0 20L26 15L30 0L34 16Z', '#ffffff') +
      ellipse(30, 20, 7, 7, '#fffbe0'),
  ],
  // Queue ticket
  27: [
    34,
    26,
    () =>
      shadedBox(1, 1, 32, 24, 3, '#fff3b0') +
      path('M1 4q0 -3 3 -3h26q3 0 3 3v5H1z', '#e0559f') +
      line('M7 15h12M7 20h18', '#8a7a52', 2.4),
  ],
  // Half-full drip bottle
  28: [
    32,
    50,
    () =>
      shadedBox(12, 40, 8, 9, 2, '#8f9bb0') +
      shadedBox(3, 4, 26, 37, 9, '#e6f4ff') +
      path('M5 20h22v12q0 7 -7 7h-8q-7 0 -7 -7z', '#7ee0c8') +
      line('M9 10v22', '#fff', 3.4, 'opacity=".9"'),
  ],
  // Bag of rice
  29: [
    52,
    34,
    () =>
      shaded('M6 8Q2 2 9 2H43Q50 2 46 8Q51 17 46 26Q50 32 43 32H9Q2 32 6 26Q1 17 6 8Z', '#e0c89a') +
      line('M12 7q3 10 0 20M40 7q-3 10 0 20', '#b8985e', 2.4) +
      line('M20 14h12M20 20h12', '#c9344f', 3),
  ],
  // Menu with prices
  30: [
    36,
    28,
    () =>
      shadedBox(1, 1, 34, 26, 3, '#fff8e6') +
      path('M1 4q0 -3 3 -3h28q3 0 3 3v5H1z', '#ffc53a') +
      line('M7 15h14M7 21h18M28 15h2M28 21h2', '#a8702a', 2.4),
  ],
  // Burning straw
  31: [
    44,
    46,
    () =>
      softSpot(22, 16, 20, 18, '#ff9a3c', 0.7) +
      [-14, -7, 0, 7, 14].map((x) => line(`M${22 + x * 0.35} 44L${22 + x} 12`, '#e0b85a', 4)).join('') +
      line('M15 32h14', '#a8453a', 4) +
      flame(22, 14, 0.8),
  ],
};

/**
 * Builds the name only and does not look at `DRAWINGS`, so 21 also gives a name, `monBullet_21`,
 * although the table here has no such entry.
 */
export const bulletName = (n: number): string => `monBullet_${n}`;

/**
 * `Object.entries` hands the keys over as strings, hence the plus before `n`. The `svg` functions
 * are passed on without being called, so building this list draws nothing. The overflow flag
 * matters to drawings that leave their box, such as number 6, whose tail fin starts at x = -2, and
 * those topped by a flame.
 */
export const bullets: Picture[] = Object.entries(DRAWINGS).map(([n, [w, h, svg]]) => ({
  path: `img/bullet/${bulletName(+n)}`,
  bundle: 'async',
  atlas: 'battle',
  overflow: true,
  w,
  h,
  svg,
}));

/**
 * Returns a projectile as an object in a zombie's hand. It is enlarged because figures are drawn larger than they
 * appear in the world.
 */
export function heldBullet(n: number, angle = 0): Shape {
  // `n` must be a key of `DRAWINGS`. For a number without an entry, such as 21, taking the tuple
  // apart throws at once, not later when the shape is drawn.
  const [w, h, svg] = DRAWINGS[n];
  // The same factor goes into the radius and into the transform below, so the two must change
  // together.
  const k = 1.5;
  // Half the diagonal is the distance from the centre to a corner, and turning the drawing doesn't
  // change it, so the size doesn't depend on `angle`. For the 40 by 40 drawing 7 this gives 56.6 /
  // 2 * 1.5, about 42.4.
  const r = (Math.hypot(w, h) / 2) * k;
  // The transforms apply from right to left. The drawing is first moved so that its centre lies on
  // the origin, then enlarged, turned, and finally lowered by 17. Moving it to the origin later
  // would make it swing around its upper left corner instead of turning in place.
  return shape(
    [-r, -r + 10, 2 * r, 2 * r],
    () => `<g transform="translate(0,17) rotate(${angle}) scale(${k}) translate(${-w / 2} ${-h / 2})">${svg()}</g>`,
  );
}
