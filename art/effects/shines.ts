/** Light effects for prizes, upgrades and arriving heroes. */
import { EASE_IN, EASE_IN_OUT, LINEAR, STEPPED } from '../rig/keyframes';
import { QUALITY_COLORS } from '../kit';
import type { SkeletonSource } from '../source';
import { repeat, effect, type Layer } from './effect';
import { BAND, GLOW, RAYS, RING, SPARK, STAR } from './sprites';

/**
 * Expects a # and six digits: '#ffcf4a' becomes 0xffcf4a. A short form such as '#fff' would give
 * 0x000fff, which is a different colour.
 */
const hexToNumber = (hex: string): number => parseInt(hex.slice(1), 16);
/**
 * The quality is the index itself, with no offset. The callers below pass 1 to 7, so the table
 * needs an entry for each of these, with the light colour first and the dark one second.
 */
const tintOf = (quality: number): [light: number, dark: number] => [
  hexToNumber(QUALITY_COLORS[quality][0]),
  hexToNumber(QUALITY_COLORS[quality][1]),
];

/** Stars that sparkle one after another. */
const twinkle = (points: (readonly [x: number, y: number, size: number])[], tint: number): Layer[] =>
  points.map(([x, y, size], i): Layer => ({
    sprite: STAR,
    tint,
    additive: true,
    size,
    at: [x, y],
    s: [
      [0, 0],
      [0.12, 1],
      [0.3, 0],
      [1, 0],
    ],
    phase: i / points.length + 0.03,
  }));

/**
 * The order matters, because a halo takes its stars from the front: quality 2 gets only the first,
 * and quality 7 gets all six. Each point is at least 58 from the middle along one axis, half the
 * width of a cell, so the stars sparkle at its edge or beyond. The const assertion keeps the
 * entries as triples, which the star function requires.
 */
const CORNERS = [
  [-66, 58, 0.9],
  [70, -40, 0.7],
  [58, 68, 0.8],
  [-72, -52, 0.6],
  [4, 84, 0.7],
  [-4, -82, 0.8],
] as const;

/**
 * Light that rotates slowly behind an item cell, which is 116 units wide. The higher the quality of the item, the
 * larger and brighter the light.
 */
const halo = (quality: number): SkeletonSource => {
  const [light, dark] = tintOf(quality);
  // A direction of 1 turns the light fan from 0 to 60 degrees, and -1 turns the dark one from 15
  // to -45. The start at 15 keeps the two fans from lining up when the loop begins. The direction
  // must be a whole number, or the loop would end between two rays.
  const rays = (size: number, direction: number, alpha: number): Layer => ({
    sprite: RAYS,
    tint: direction > 0 ? light : dark,
    alpha,
    size,
    // The rays repeat every 60 degrees, so the loop has no visible jump.
    r: [
      [0, direction > 0 ? 0 : 15, LINEAR],
      [1, (direction > 0 ? 0 : 15) + direction * 60],
    ],
  });
  // Quality 2 has the glow and one star, 3 adds the light rays, and 5 adds the dark rays that turn
  // the other way. For quality 5 the glow has opacity 0.55 + 0.25 = 0.8 and size 2 + 0.7 = 2.7,
  // with four stars.
  return effect(`happyGet/hdlight_${quality}`, 'resRemote', 5, 260, [
    {
      sprite: GLOW,
      tint: dark,
      alpha: 0.55 + quality * 0.05,
      size: 2 + quality * 0.14,
      s: [
        [0, 1, EASE_IN_OUT],
        [0.25, 1.07, EASE_IN_OUT],
        [0.5, 1, EASE_IN_OUT],
        [0.75, 1.07, EASE_IN_OUT],
        [1, 1],
      ],
    },
    ...(quality > 4 ? [rays(1 + quality * 0.03, -1, 0.7)] : []),
    ...(quality > 2 ? [rays(0.72 + quality * 0.05, 1, 0.4 + quality * 0.07)] : []),
    ...twinkle(CORNERS.slice(0, quality - 1), 0xffffff),
  ]);
};

/**
 * The map call also passes an index, which is ignored as long as the function takes one parameter.
 */
export const halos: SkeletonSource[] = [2, 3, 4, 5, 6, 7].map(halo);

/** Lights up the row of a refined stat, starting from the middle. */
export const refineFlashes: SkeletonSource[] = [1, 2, 3, 4, 5, 6].map((rarity) => {
  const [light, dark] = tintOf(rarity);
  // Higher rarities run longer, from 0.54 to 0.74. The dark band opens sideways while two light
  // streaks leave the middle, the second turned by 180 degrees so that it also points outwards.
  return effect(
    `effect/citiao_${rarity}`,
    'async',
    0.5 + rarity * 0.04,
    [560, 90],
    [
      {
        sprite: BAND,
        tint: dark,
        alpha: 0.6,
        size: [600, 70],
        sx: [
          [0, 0.1],
          [0.3, 1],
        ],
        sy: [
          [0, 1.2],
          [1, 0.7],
        ],
        a: [
          [0, 1],
          [0.3, 0.9, EASE_IN_OUT],
          [1, 0],
        ],
      },
      ...repeat(2, (i): Layer => ({
        sprite: SPARK,
        tint: light,
        size: [260, 12],
        angle: i * 180,
        x: [
          [0, 0],
          [0.6, i ? -210 : 210],
        ],
        a: [
          [0, 1, LINEAR],
          [0.35, 1, EASE_IN],
          [0.7, 0],
        ],
      })),
      ...repeat(rarity, (i): Layer => {
        // Dividing by the rarity fits any number of stars into the same span. Rarity 4 starts them
        // at 0.06, 0.16, 0.26 and 0.36. A start stays below 0.46, so the last star is gone before
        // 0.92.
        const from = 0.06 + (i / rarity) * 0.4;
        // The row is centred, then shifted alternately so that it looks uneven. Rarity 3 gives x =
        // -102, 14 and 82 with y = -14, 18 and -14.
        return {
          sprite: STAR,
          tint: light,
          additive: true,
          size: 0.6 + rarity * 0.06,
          at: [(i - (rarity - 1) / 2) * 92 + (i % 2 ? 14 : -10), i % 2 ? 18 : -14],
          s: [
            [0, 0, STEPPED],
            [from, 0],
            [from + 0.18, 1],
            [from + 0.46, 0],
          ],
        };
      }),
    ],
  );
});

/** Shown over a figure or an icon after an upgrade: a ring expands and light rises. */
export const upgradeShine = effect('ui/upgradeShine', 'async', 0.9, 300, [
  {
    sprite: GLOW,
    tint: 0xffcf4a,
    size: 3,
    s: [
      [0, 0.4],
      [0.2, 1.05],
      [0.8, 0.9],
    ],
    a: [
      [0, 1],
      [0.25, 0.85, EASE_IN],
      [0.8, 0],
    ],
  },
  {
    sprite: RAYS,
    tint: 0xffe27a,
    size: 1.25,
    r: [
      [0, 0],
      [1, 50],
    ],
    s: [
      [0, 0.3],
      [0.3, 1],
    ],
    a: [
      [0, 1, LINEAR],
      [0.3, 0.9, EASE_IN],
      [0.9, 0],
    ],
  },
  {
    sprite: RING,
    tint: 0xfff0b8,
    size: 1.9,
    s: [
      [0, 0.2],
      [0.5, 1],
    ],
    a: [
      [0, 1, EASE_IN_OUT],
      [0.5, 0],
    ],
  },
  ...repeat(9, (i): Layer => {
    // Since 4 and 9 share no factor, each particle gets its own delay, in a mixed order: 0, 0.18,
    // 0.36, 0.135 and so on. The latest one ends at 0.36 + 0.6 = 0.96, still within the effect.
    const from = ((i * 4) % 9) * 0.045;
    const x = (i - 4) * 28;
    // Every third particle is a white star. The others are streaks, drawn pointing right and
    // therefore turned by 90 degrees to point upwards. The middle one starts lowest, at -96, and
    // rises 190, while the outermost start at -60 and rise 134.
    return {
      sprite: i % 3 ? SPARK : STAR,
      tint: i % 3 ? 0xffc23a : 0xffffff,
      size: i % 3 ? 1 : 0.8,
      angle: i % 3 ? 90 : 0,
      at: [x, -96 + Math.abs(i - 4) * 9],
      y: [
        [from, 0],
        [from + 0.6, 190 - Math.abs(i - 4) * 14],
      ],
      a: [
        [0, 0, STEPPED],
        [from, 1, LINEAR],
        [from + 0.34, 1, EASE_IN],
        [from + 0.6, 0],
      ],
    };
  }),
]);

/**
 * Shown when a figure arrives: a column of light, rings that spread over the ground, and rising sparks. The effect is
 * placed at the figure's feet. Layers without a tint take the colour of the effect's node.
 */
export const arrival = effect(
  'ui/arrival',
  'async',
  1.1,
  [420, 760],
  [
    {
      sprite: GLOW,
      additive: true,
      size: [520, 170],
      s: [
        [0, 0.2],
        [0.2, 1.1],
        [1, 0.8],
      ],
      a: [
        [0, 1, EASE_IN_OUT],
        [0.4, 0.8, EASE_IN],
        [1, 0],
      ],
    },
    // Columns of light with soft sides. Their lower ends are hidden by the light on the ground.
    ...[
      { size: [210, 2200] as const, tint: undefined, alpha: 0.62 },
      { size: [84, 2200] as const, tint: 0xffffff, alpha: 0.7 },
    ].map((column): Layer => ({
      ...column,
      sprite: BAND,
      additive: true,
      at: [0, 1095],
      sx: [
        [0, 0.04],
        [0.14, 1.15],
        [0.34, 0.9, EASE_IN_OUT],
        [1, 0.02],
      ],
      a: [
        [0, 1],
        [0.4, 0.9, EASE_IN],
        [0.9, 0],
      ],
    })),
    {
      sprite: GLOW,
      tint: 0xffffff,
      additive: true,
      size: [330, 92],
      sx: [
        [0, 0.1],
        [0.14, 1.1],
        [0.34, 0.9, EASE_IN_OUT],
        [1, 0.1],
      ],
      a: [
        [0, 1],
        [0.4, 0.9, EASE_IN],
        [0.9, 0],
      ],
    },
    ...repeat(2, (i): Layer => ({
      sprite: RING,
      additive: true,
      size: [560, 180],
      s: [
        [0, 0.1, STEPPED],
        [i * 0.16, 0.1],
        [0.55 + i * 0.2, 1],
      ],
      a: [
        [0, 0, STEPPED],
        [i * 0.16, 1, EASE_IN_OUT],
        [0.55 + i * 0.2, 0],
      ],
    })),
    ...repeat(14, (i): Layer => {
      // The same mixing with 5 and 14: the delays are 0, 0.15, 0.3, 0.03 and so on up to 0.39, and
      // the last particle ends at 0.94. A step that shares a factor with 14 would make several
      // start together.
      const from = ((i * 5) % 14) * 0.03;
      const x = (i - 6.5) * 27;
      // The middle of an even count lies between two particles, at 6.5. The two beside it rise 538
      // and the outermost 274, which gives the shower a peak.
      const height = 560 - Math.abs(i - 6.5) * 44;
      // Picture and tint follow different remainders, so both stars and streaks occur in white and
      // in the node's colour: particle 0 is a white star, while 3 is a coloured one.
      return {
        sprite: i % 3 ? SPARK : STAR,
        tint: i % 2 ? undefined : 0xffffff,
        additive: true,
        size: i % 3 ? 1.3 : 0.9,
        angle: i % 3 ? 90 : 0,
        at: [x, -10 + Math.abs(i - 6.5) * 5],
        y: [
          [from, 0],
          [from + 0.55, height],
        ],
        a: [
          [0, 0, STEPPED],
          [from, 1, LINEAR],
          [from + 0.3, 1, EASE_IN],
          [from + 0.55, 0],
        ],
      };
    }),
  ],
);
