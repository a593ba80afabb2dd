/**
 * Blade cuts, and the dust and stones that heavy hits throw up. The dust covers the area of a small slam, which is 139
 * × 62 pixels. For a large slam, the game draws the effect at twice the size.
 */
import { EASE_IN, EASE_IN_OUT, LINEAR } from '../rig/keyframes';
import type { SkeletonSource } from '../source';
import { repeat, effect, type Layer } from './effect';
import { CHUNK, CRACK, PUFF, RING, SLASH, SPARK, STAR } from './sprites';

/**
 * These are half-axes, so the full ellipse is 140 by 62 pixels. The cracks, the shock wave and the
 * dust ring all take their size from them and grow or shrink together. The stones don't follow,
 * because they use their own spacing.
 */
const [RADIUS_X, RADIUS_Y] = [70, 31];

/**
 * The cracks reach full size within the first 12% of the clip, then stay still and fade after 55%.
 * They aren't additive like the shock wave, because adding a dark tint to the ground would hardly
 * show.
 */
const cracks = (tint: number): Layer => ({
  sprite: CRACK,
  tint,
  size: [RADIUS_X * 1.9, RADIUS_Y * 2.2],
  s: [
    [0, 0.5],
    [0.12, 1],
  ],
  a: [
    [0, 0.8, LINEAR],
    [0.55, 0.7, EASE_IN_OUT],
    [1, 0],
  ],
});

/**
 * The ring finishes growing at 40% of the clip and is invisible at 45%, so the dust remains after
 * it. Its size comes out at 154 by 71.3 pixels, and a caller can replace it by spreading the layer
 * and setting size afterwards.
 */
const shockwave = (tint: number): Layer => ({
  sprite: RING,
  tint,
  additive: true,
  size: [RADIUS_X * 2.2, RADIUS_Y * 2.3],
  s: [
    [0, 0.2],
    [0.4, 1],
  ],
  a: [
    [0, 0.8, EASE_IN_OUT],
    [0.45, 0],
  ],
});

/**
 * Later layers are drawn over earlier ones. The sort puts the puffs that end highest on the screen
 * first, so that nearer puffs cover farther ones. It compares the last key of the y track, which
 * is why that track must keep exactly two keys.
 */
const dustRing = (tint: number, n: number, size: number): Layer[] =>
  repeat(n, (i, ratio): Layer => {
    // The extra 0.4 radians turn the whole ring by about 23 degrees.
    const a = Math.PI * 2 * ratio + 0.4;
    // Separate factors for x and y put the puffs on a flattened ellipse. The sign of x also
    // decides the direction in which a puff turns, so the two sides roll in opposite ways.
    const [x, y] = [Math.cos(a) * RADIUS_X, Math.sin(a) * RADIUS_Y];
    return {
      sprite: PUFF,
      tint,
      size: size * (i % 2 ? 0.76 : 1),
      x: [
        [0, x * 0.35],
        [1, x],
      ],
      y: [
        [0, y * 0.35],
        [1, y + 16],
      ],
      r: [
        [0, i * 70],
        [1, i * 70 + (x < 0 ? 90 : -90)],
      ],
      s: [
        [0, 0.4],
        [0.25, 1, EASE_IN_OUT],
        [1, 0.08],
      ],
      a: [
        [0, 0.95, LINEAR],
        [0.6, 0.85, EASE_IN],
        [1, 0],
      ],
    };
  }).sort((a, b) => (b.y?.[1][1] ?? 0) - (a.y?.[1][1] ?? 0));

/**
 * Odd stones are smaller and fly higher, to 62 instead of 44, and land a little lower. All of them
 * land at 75% of the clip and are gone at 85%.
 */
const stones = (tint: number, n: number): Layer[] =>
  repeat(n, (i): Layer => {
    // This centres the row on zero: four stones get -42, -14, 14 and 42. The rotation is x times
    // 8, so with five stones the middle one goes straight up without turning.
    const x = (i - (n - 1) / 2) * 28;
    return {
      sprite: CHUNK,
      tint,
      size: i % 2 ? 0.5 : 0.66,
      x: [
        [0, x * 0.3],
        [0.75, x],
      ],
      y: [
        [0, 4],
        [0.32, i % 2 ? 62 : 44, EASE_IN],
        [0.75, i % 2 ? -8 : 6],
      ],
      r: [
        [0, 0],
        [0.75, x * 8],
      ],
      a: [
        [0, 1, LINEAR],
        [0.65, 1, EASE_IN],
        [0.85, 0],
      ],
    };
  });

/** Directions of the sparks, in degrees. */
const SPARK_ANGLES = [-46, -20, 4, 26, 52];
const FEW_SPARK_ANGLES = [-14, 16];
/** Light that trails the blade: a broad blue glow with a thinner, brighter streak over it. */
const trail: Layer[] = [0x2f8dff, 0x5ff0ff].map((tint, i) => ({
  sprite: SLASH,
  tint,
  additive: true,
  at: [0, i * 6],
  sx: [
    [0, 0.4],
    [0.25, 1.1],
    [1, 1.25 + i * 0.1],
  ],
  sy: [
    [0, 1.5 - i * 0.6],
    [1, 0.9 - i * 0.5],
  ],
  a: [
    [0, 1, LINEAR],
    [0.5, 0.85, EASE_IN],
    [1, 0],
  ],
}));
/** A cut from left to right: an arc, a star at the point of impact, and sparks. */
const slash = (
  name: string,
  [arcTint, starTint, sparkTint]: readonly number[],
  sparks: readonly number[],
  seconds = 0.2,
  trail: Layer[] = [],
): SkeletonSource =>
  effect(
    name,
    'async',
    seconds,
    [150, 100],
    [
      ...trail,
      {
        sprite: SLASH,
        tint: arcTint,
        additive: true,
        sx: [
          [0, 0.45],
          [0.35, 1],
          [1, 1.12],
        ],
        sy: [
          [0, 1.1],
          [1, 0.35],
        ],
        a: [
          [0, 1, LINEAR],
          [0.45, 0.8, EASE_IN],
          [1, 0],
        ],
      },
      {
        sprite: STAR,
        tint: starTint,
        additive: true,
        size: 1.3,
        s: [
          [0, 0.5],
          [0.25, 1.15],
          [1, 0.1],
        ],
        r: [
          [0, 0],
          [1, 50],
        ],
      },
      ...repeat(sparks.length, (i): Layer => {
        // The angle is in degrees. It rotates the sprite and also gives the direction of flight,
        // so the streak points the way it moves.
        const angle = sparks[i];
        const [x, y] = [Math.cos((angle * Math.PI) / 180), Math.sin((angle * Math.PI) / 180)];
        // Sparks at even positions fly farther and are larger. With -46 degrees and a distance of
        // 84, the first spark ends near (58, -60).
        const distance = i % 2 ? 62 : 84;
        return {
          sprite: SPARK,
          tint: sparkTint,
          additive: true,
          angle,
          size: i % 2 ? 0.5 : 0.7,
          x: [
            [0, x * 8],
            [1, x * distance],
          ],
          y: [
            [0, y * 8],
            [1, y * distance],
          ],
          a: [
            [0, 1, LINEAR],
            [0.5, 1, EASE_IN],
            [1, 0],
          ],
        };
      }),
    ],
  );

/**
 * In the dust effects the cracks come first so that everything else covers them. The second dust
 * effect widens its shock wave to 175 by 80.6 pixels, and that size must stand after the spread to
 * take effect.
 */
export const heavyImpacts: SkeletonSource[] = [
  slash('effect/slash', [0xfff3d6, 0xffe08a, 0xffd36a], SPARK_ANGLES),
  slash('effect/slashLight', [0xbffaff, 0xe8ffff, 0x9ff6ff], FEW_SPARK_ANGLES, 0.34, trail),
  effect(
    'effect/huichen',
    'async',
    0.55,
    [150, 70],
    [cracks(0x3a3634), shockwave(0xfff0d0), ...dustRing(0xd8cdb8, 8, 0.62), ...stones(0xa39a8c, 4)],
  ),
  // Special attack of the robotic arm
  effect(
    'effect/huichen3',
    'async',
    0.5,
    [150, 70],
    [
      cracks(0x4a3a26),
      { ...shockwave(0xffb83a), size: [RADIUS_X * 2.5, RADIUS_Y * 2.6] },
      ...dustRing(0xf0dcb4, 7, 0.58),
      ...stones(0xffc258, 5),
    ],
  ),
];
