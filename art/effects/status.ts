/** Effects that show the status of a unit, such as healing, shields and rage. A unit is about 115 pixels tall. */
import { EASE_IN, EASE_IN_OUT, LINEAR, STEPPED } from '../rig/keyframes';
import type { SkeletonSource } from '../source';
import { repeat, effect, type Layer, type EffectSprite } from './effect';
import {
  BUBBLE,
  DOT,
  GLOW,
  GOLD_STAR,
  RISING_ARROW,
  emojiSprite,
  HEXAGON,
  PLUS,
  POOL,
  RING,
  SLASH,
  SPARK,
  STAR,
} from './sprites';

/**
 * Builds the data for short animated unit effects, each a stack of layers that pair a sprite with
 * keyframe tracks for position, scale, turn and alpha. The small helpers return layers for looks
 * that recur, and the lists below mix those with layers written in place. `unitEffect` puts
 * `effect/` before the name and passes the stack on to `effect`; the blind box burst calls
 * `effect` itself. Key times are fractions of the effect's length, so changing the seconds alters
 * the speed and leaves the keys valid. Positive y points up.
 */
const unitEffect = (
  name: string,
  seconds: number,
  size: readonly [number, number],
  layers: (Layer & { name?: string })[],
): SkeletonSource => effect(`effect/${name}`, 'async', seconds, size, layers);

/**
 * The layer that draws this emoji sets no `size`, so 40 and that layer's scale keys are the only
 * sizes given here. The same goes for the next two sprites.
 */
const ANGER = emojiSprite('anger-symbol', 40);
const SKULL = emojiSprite('skull', 54);
const BANDAGE = emojiSprite('adhesive-bandage', 52);

/** A ring of light that spreads from the feet. */
const ringAtFeet = (tint: number, size: number, until = 0.6): Layer => ({
  sprite: RING,
  tint,
  additive: true,
  size: [size, size * 0.42],
  s: [
    [0, 0.35],
    [until, 1],
  ],
  a: [
    [0, 0.9, EASE_IN_OUT],
    [until, 0],
  ],
});

/**
 * `alpha` sets the strength, while the `a` track gives only the shape of the fade and peaks at 1.
 * The track is 0 at the start and again from 0.8 on, so a glow neither pops in nor is cut off when
 * the effect ends.
 */
const glow = (tint: number, size: number, at: Layer['at'], alpha = 0.7): Layer => ({
  sprite: GLOW,
  tint,
  additive: true,
  alpha,
  size,
  at,
  a: [
    [0, 0],
    [0.15, 1, EASE_IN_OUT],
    [0.8, 0],
  ],
});

/** Small objects that rise one after another around a unit. */
const rising = (
  sprite: EffectSprite,
  size: number,
  points: [x: number, y: number, from: number][],
  height: number,
  tint?: number,
): Layer[] =>
  points.map(([x, y, from], i): Layer => ({
    sprite,
    size,
    ...(tint !== undefined && { tint }),
    at: [x, y],
    y: [
      [from, 0],
      [from + 0.5, height],
    ],
    x: [
      [from, 0, EASE_IN_OUT],
      [from + 0.25, i % 2 ? 5 : -5, EASE_IN_OUT],
      [from + 0.5, 0],
    ],
    s: [
      [from, 0.2],
      [from + 0.14, 1.1, EASE_IN_OUT],
      [from + 0.24, 0.95],
      [from + 0.5, 0.7],
    ],
    a: [
      [0, 0, STEPPED],
      [from, 1, LINEAR],
      [from + 0.34, 1, EASE_IN],
      [from + 0.5, 0],
    ],
  }));

/** Keyframes that change from `min` to `max` and back. */
const pulse = (min: number, max: number): Layer['s'] => [
  [0, min, EASE_IN_OUT],
  [0.5, max, EASE_IN_OUT],
  [1, min],
];

/**
 * Positions are relative to the point where an effect is attached, so moving one to another point
 * means shifting its `at` values. The `hudun` shell is centred at 92 and 178 tall, so it spans 3
 * to 181 above the feet, while the `shield` bubble spans -48 to 116. Light behind a body needs its
 * own entry, apart from the symbols in front. `rising` ends 0.5 after each start, so starts must
 * not pass 0.5: the latest, 0.46, ends at 0.96. Lists indexed by `i` need as many entries as their
 * `repeat` count.
 */
export const status: SkeletonSource[] = [
  // Healing: rising crosses, and light behind the body. Both effects are attached at belt height.
  unitEffect(
    'huixueLight',
    0.9,
    [110, 120],
    [{ ...ringAtFeet(0x8af05a, 120), at: [0, -34] }, glow(0x6fe04a, 1.5, [0, 14], 0.45)],
  ),
  unitEffect(
    'huixue',
    0.9,
    [110, 120],
    [
      ...rising(
        PLUS,
        0.86,
        [
          [-30, -14, 0],
          [26, -22, 0.12],
          [-6, 4, 0.26],
          [36, 8, 0.4],
          [-38, 22, 0.46],
        ],
        52,
      ),
    ],
  ),
  // Invulnerability: a golden shell around the whole body. The effect is attached at the feet.
  unitEffect(
    'hudun',
    1.6,
    [150, 190],
    [
      { sprite: POOL, tint: 0xffd24a, additive: true, alpha: 0.5, at: [0, 20], size: [160, 62], s: pulse(0.94, 1.04) },
      { sprite: BUBBLE, tint: 0xffcf3f, alpha: 0.72, at: [0, 92], size: [152, 178], s: pulse(0.98, 1.02) },
      { sprite: BUBBLE, tint: 0xffb52a, additive: true, at: [0, 92], size: [152, 178], a: pulse(0.15, 0.6) },
      ...repeat(5, (i): Layer => ({
        sprite: STAR,
        additive: true,
        tint: 0xfff0b0,
        size: 0.66,
        at: [[-58, 44, -20, 62, 14][i], [70, 132, 160, 58, 30][i]],
        s: [
          [0, 0],
          [0.12, 1],
          [0.26, 0],
          [1, 0],
        ],
        phase: i / 5 + 0.02,
      })),
    ],
  ),
  unitEffect(
    'shield',
    1.6,
    [150, 170],
    [
      { sprite: BUBBLE, tint: 0x6fc4ff, alpha: 0.62, at: [0, 34], size: [142, 164], s: pulse(0.985, 1.015) },
      ...repeat(5, (i): Layer => ({
        sprite: HEXAGON,
        tint: 0xb5e6ff,
        size: 0.72,
        at: [[-36, 34, -2, -34, 36][i], [66, 72, 34, 2, 6][i]],
        a: [
          [0, 0],
          [0.15, 0.9],
          [0.45, 0],
          [1, 0],
        ],
        phase: i / 5 + 0.02,
      })),
    ],
  ),
  // Rage: an anger symbol beside the head, and red light behind the body
  unitEffect(
    'kbtxLight',
    0.8,
    [130, 150],
    [{ sprite: GLOW, tint: 0xff3a22, additive: true, alpha: 0.45, size: 1.7, at: [-12, 0], s: pulse(0.9, 1.1) }],
  ),
  unitEffect(
    'kbtx',
    0.8,
    [130, 150],
    [
      ...repeat(6, (i): Layer => ({
        sprite: RISING_ARROW,
        tint: i % 2 ? 0xff7a3a : 0xff4a30,
        additive: true,
        size: [14, 60],
        at: [[-56, 28, -34, 44, -14, 8][i], [-66, -58, -40, -30, -70, -44][i]],
        y: [
          [0, 0],
          [1, 66],
        ],
        sy: [
          [0, 0.3],
          [0.5, 1],
          [1, 0.5],
        ],
        a: [
          [0, 0],
          [0.3, 0.9],
          [1, 0],
        ],
        phase: i / 6 + 0.03,
      })),
      {
        sprite: ANGER,
        at: [26, 54],
        s: [
          [0, 0.86, EASE_IN_OUT],
          [0.25, 1.2, EASE_IN_OUT],
          [0.5, 0.86, EASE_IN_OUT],
          [0.75, 1.2, EASE_IN_OUT],
          [1, 0.86],
        ],
      },
    ],
  ),
  // Stunned: stars that circle over the head. They are smaller when they pass behind it.
  unitEffect(
    'xuanyun',
    1.2,
    [90, 40],
    repeat(4, (i): Layer => {
      // Nine angles in steps of 45 degrees make one full turn, and the ninth equals the first plus
      // a whole circle, so the loop closes without a jump. Each star starts 90 degrees after the
      // one before: star 1 runs from 90 to 450 degrees.
      const path = repeat(9, (n) => (i * Math.PI) / 2 + (n * Math.PI) / 4);
      // All three tracks read the same angles, which keeps size and position in step. At 90
      // degrees a star is at y 10, the far side, with scale 0.86 - 0.24 = 0.62; at 270 degrees it
      // is at y -10 with scale 1.1. The differing radii, 36 and 10, flatten the circle.
      return {
        sprite: GOLD_STAR,
        size: 0.74,
        at: [0, 6],
        x: path.map((a, n) => [n / 8, Math.cos(a) * 36, LINEAR]),
        y: path.map((a, n) => [n / 8, Math.sin(a) * 10, LINEAR]),
        s: path.map((a, n) => [n / 8, 0.86 - Math.sin(a) * 0.24, LINEAR]),
        r: [
          [0, 0, LINEAR],
          [1, 360],
        ],
      };
    }),
  ),
  // One swing of a scythe
  unitEffect(
    'harvest',
    0.7,
    [150, 150],
    [
      {
        sprite: SLASH,
        tint: 0x2a0d1a,
        at: [0, 52],
        size: 1.24,
        r: [
          [0, 70],
          [0.25, -30],
        ],
        a: [
          [0, 0.9, LINEAR],
          [0.3, 0.9, EASE_IN],
          [0.6, 0],
        ],
      },
      {
        sprite: SLASH,
        tint: 0xff3e4a,
        at: [0, 52],
        size: 1.1,
        r: [
          [0, 80],
          [0.25, -24],
        ],
        a: [
          [0, 1, LINEAR],
          [0.3, 1, EASE_IN],
          [0.6, 0],
        ],
      },
      glow(0xff3040, 1.7, [0, 56], 0.8),
      {
        sprite: SKULL,
        at: [0, 62],
        y: [
          [0.15, 0],
          [1, 42],
        ],
        s: [
          [0, 0, STEPPED],
          [0.15, 0.3],
          [0.35, 1.15, EASE_IN_OUT],
          [0.5, 1],
        ],
        a: [
          [0, 0, STEPPED],
          [0.15, 1, LINEAR],
          [0.7, 1, EASE_IN],
          [1, 0],
        ],
      },
    ],
  ),
  unitEffect(
    'addSpeed',
    0.8,
    [110, 120],
    [
      ringAtFeet(0xffe14a, 130),
      glow(0xffd23a, 1.2, [0, 20], 0.6),
      ...repeat(5, (i): Layer => {
        // The start times are not in order of `i`: the outer arrows leave first, at 0 and 0.06,
        // and the middle one last, at 0.3. Every track runs for 0.6 after the start, so a start
        // above 0.4 would push keys past the end.
        const from = [0, 0.14, 0.3, 0.22, 0.06][i];
        // The stepped key holds alpha at 0 until the arrow's own start. Arrow 2 stays hidden until
        // 0.3, appears at 0.95, begins to fade at 0.6 and is gone at 0.9, just as it completes its
        // climb of 78.
        return {
          sprite: RISING_ARROW,
          tint: i % 2 ? 0xfff0a0 : 0xffc82a,
          size: [22, 64],
          at: [[-42, -20, 2, 24, 44][i], 14],
          y: [
            [from, 0],
            [from + 0.6, 78],
          ],
          sy: [
            [from, 0.4],
            [from + 0.2, 1.1],
            [from + 0.6, 0.8],
          ],
          a: [
            [0, 0, STEPPED],
            [from, 0.95, LINEAR],
            [from + 0.3, 0.95, EASE_IN],
            [from + 0.6, 0],
          ],
        };
      }),
    ],
  ),
  unitEffect(
    'firstAid',
    1,
    [110, 150],
    [
      ringAtFeet(0x9af06a, 130, 0.5),
      glow(0x8fe86a, 1.5, [0, 50], 0.6),
      {
        sprite: BANDAGE,
        at: [0, 62],
        y: [
          [0, 30],
          [0.25, 0, EASE_IN_OUT],
          [1, 10],
        ],
        r: [
          [0, -60],
          [0.25, 12, EASE_IN_OUT],
          [0.4, 0],
        ],
        s: [
          [0, 0.2],
          [0.2, 1.2, EASE_IN_OUT],
          [0.34, 1],
        ],
        a: [
          [0, 1, LINEAR],
          [0.7, 1, EASE_IN],
          [1, 0],
        ],
      },
      ...rising(
        PLUS,
        0.7,
        [
          [-38, 30, 0.1],
          [34, 24, 0.25],
          [-24, 66, 0.4],
          [40, 62, 0.46],
        ],
        44,
      ),
      ...rising(
        DOT,
        0.5,
        [
          [-12, 14, 0.05],
          [16, 40, 0.3],
        ],
        56,
        0xc9ff9a,
      ),
    ],
  ),
];

/** The burst of light when a blind box opens. The game draws it at a scale of 0.3. */
export const blindBoxBurst = effect('effect/mangheboom', 'async', 0.7, 700, [
  {
    sprite: RING,
    tint: 0xffd85a,
    additive: true,
    size: 4.4,
    s: [
      [0, 0.15],
      [0.6, 1],
    ],
    a: [
      [0, 1, EASE_IN_OUT],
      [0.6, 0],
    ],
  },
  ...repeat(10, (i, ratio): Layer => {
    // This angle is in radians, unlike the layer's `angle`, which is converted to degrees below.
    // It is also distinct from the `a` property, which holds the alpha keys.
    const a = Math.PI * 2 * ratio;
    // Alternating distances give two rings of particles. The longer one, 340, stays within half of
    // the effect's size of 700; at the game's scale of 0.3 it is 102.
    const distance = i % 2 ? 250 : 340;
    // Even particles are tinted sparks turned to their direction of flight, and they don't spin,
    // because that would break the alignment. Odd ones are stars that keep their own colours and
    // spin by 200 degrees. Movement stops at 0.8, but the fade lasts until 0.9.
    return {
      sprite: i % 2 ? GOLD_STAR : SPARK,
      ...(i % 2 ? {} : { tint: 0xfff0b4, additive: true }),
      size: i % 2 ? 2 : 4,
      angle: i % 2 ? 0 : (a * 180) / Math.PI,
      x: [
        [0, Math.cos(a) * 60],
        [0.8, Math.cos(a) * distance],
      ],
      y: [
        [0, Math.sin(a) * 60],
        [0.8, Math.sin(a) * distance],
      ],
      r: [
        [0, 0],
        [1, i % 2 ? 200 : 0],
      ],
      s: [
        [0, 0.4],
        [0.3, 1],
        [0.9, 0.2],
      ],
      a: [
        [0, 1, LINEAR],
        [0.6, 1, EASE_IN],
        [0.9, 0],
      ],
    };
  }),
  {
    sprite: GLOW,
    tint: 0xffe9a0,
    additive: true,
    size: 6,
    s: [
      [0, 0.4],
      [0.2, 1.1],
      [0.7, 0.8],
    ],
    a: [
      [0, 1],
      [0.25, 1, EASE_IN],
      [0.8, 0],
    ],
  },
]);
