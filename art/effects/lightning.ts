/**
 * Lightning and its marks on the ground. The bolt strikes 30% of the way through the clip, which is when the game deals
 * the damage.
 */
import { EASE_IN, EASE_IN_OUT, LINEAR, STEPPED } from '../rig/keyframes';
import type { SkeletonSource } from '../source';
import { repeat, effect, type Layer } from './effect';
import { CROSSHAIR, ELECTRIC_ARC, BOLT, CRACK, GLOW, ORB, PUFF, RING, SPARK } from './sprites';

/**
 * The bolt's keys are offsets from this fraction. It must stay between 0.09 and 0.45, or keys
 * would fall before the start or after the bolt's end at 0.75. In a clip of 0.6 seconds, the
 * strike comes after 0.18 seconds.
 */
const HIT_TIME = 0.3;

/**
 * The stepped zero key keeps the ring invisible until the start time. Without it, a small ring
 * would show on the ground before the strike. A size of 176 gives a ring about 109 pixels high.
 */
const shockwave = (tint: number, size: number, from: number, until: number): Layer => ({
  sprite: RING,
  tint,
  additive: true,
  size: [size, size * 0.62],
  s: [
    [from, 0.2],
    [until, 1],
  ],
  a: [
    [0, 0, STEPPED],
    [from, 0.9, EASE_IN_OUT],
    [until, 0],
  ],
});

/**
 * The mark appears at once at full size, then fades during the last 30% of the clip. The start
 * time must be below 0.7 to keep the keys in order.
 */
const scorch = (size: number, from: number): Layer => ({
  sprite: CRACK,
  tint: 0x2b2a3a,
  size,
  a: [
    [0, 0, STEPPED],
    [from, 0.75, LINEAR],
    [0.7, 0.7, EASE_IN_OUT],
    [1, 0],
  ],
});

/**
 * The sparks stay hidden until the start time, then fly outwards, shorten and fade by 85% of the
 * clip. Their height is reduced to 70%, so they spread wider than they rise.
 */
const sparks = (tint: number, n: number, radius: number, from: number): Layer[] =>
  repeat(n, (i, ratio): Layer => {
    // The constant part turns the whole star by 14.4 degrees, so no spark starts out exactly
    // horizontal.
    const a = Math.PI * (0.08 + ratio * 2);
    // Every second spark flies only 75% as far: 60 pixels instead of 80.
    const distance = radius * (i % 2 ? 0.75 : 1);
    return {
      sprite: SPARK,
      tint,
      additive: true,
      angle: (a * 180) / Math.PI,
      size: [radius * 0.5, 6],
      x: [
        [from, Math.cos(a) * distance * 0.2],
        [0.85, Math.cos(a) * distance],
      ],
      y: [
        [from, Math.sin(a) * distance * 0.16],
        [0.85, Math.sin(a) * distance * 0.7],
      ],
      sx: [
        [from, 1],
        [0.85, 0.15],
      ],
      a: [
        [0, 0, STEPPED],
        [from, 1, EASE_IN],
        [0.85, 0],
      ],
    };
  });

/** A lightning bolt from the sky. It starts thin and faint, then flickers at full width. */
const bolt = (height: number, width: number): Layer[] => [
  {
    sprite: BOLT,
    pivot: [0.5, 0.03],
    size: [width, height],
    sx: [
      [0, 0.3, STEPPED],
      [HIT_TIME - 0.08, 1, STEPPED],
      [HIT_TIME + 0.12, -1, STEPPED],
      [HIT_TIME + 0.26, 0.8],
      [0.75, 0.4],
    ],
    a: [
      [0, 0.25],
      [HIT_TIME - 0.09, 0.5, STEPPED],
      [HIT_TIME - 0.08, 1, STEPPED],
      [HIT_TIME + 0.3, 1, EASE_IN],
      [0.75, 0],
    ],
  },
];

/**
 * Callers that show a bolt start the flash 0.05 before the strike. The bolt reaches full width at
 * 0.22, the flash follows at 0.25, and both are still visible at 0.3.
 */
const flash = (tint: number, size: number, from: number, until: number, at: Layer['at'] = [0, 0]): Layer => ({
  sprite: GLOW,
  tint,
  additive: true,
  size,
  at,
  s: [
    [from, 0.6],
    [until, 1.15],
  ],
  a: [
    [0, 0, STEPPED],
    [from, 1, EASE_IN],
    [until, 0],
  ],
});

/**
 * Arcs turn around a pivot close to their left end, so they spread out from the centre. Stepped
 * changes of the vertical scale between 1 and -1 mirror them at once, which looks like flickering.
 * The ground burst, thunderBoom, has no bolt of its own, so its marks and sparks begin almost
 * immediately instead of waiting for the strike time.
 */
export const lightning: SkeletonSource[] = [
  // The lightning gun's shot: a ball of light that sends lightning to the right
  effect(
    'bulletEffect/leiqiang1',
    'resRemote',
    0.3,
    [150, 90],
    [
      flash(0x6fdcff, 1.3, 0, 0.6),
      ...repeat(3, (i): Layer => ({
        sprite: ELECTRIC_ARC,
        pivot: [0.05, 0.5],
        angle: (i - 1) * 34,
        size: i === 1 ? 1 : 0.66,
        sy: [
          [0, i % 2 ? 1 : -1, STEPPED],
          [0.35, i % 2 ? -1 : 1, STEPPED],
          [0.65, 1],
        ],
        sx: [
          [0, 0.3],
          [0.3, 1],
        ],
        a: [
          [0, 1, LINEAR],
          [0.5, 1, EASE_IN],
          [1, 0],
        ],
      })),
      {
        sprite: ORB,
        size: 0.8,
        s: [
          [0, 0.4],
          [0.25, 1.1],
          [1, 0],
        ],
      },
    ],
  ),
  effect(
    'bulletEffect/leiqiang2',
    'resRemote',
    0.6,
    [180, 330],
    [
      scorch(0.86, HIT_TIME),
      shockwave(0x7fdcff, 176, HIT_TIME, 0.8),
      ...bolt(330, 96),
      flash(0x8fe2ff, 2.4, HIT_TIME - 0.05, 0.75),
      ...sparks(0xc9f4ff, 7, 80, HIT_TIME),
    ],
  ),
  effect(
    'effect/thunderbolt',
    'async',
    0.5,
    [130, 420],
    [...bolt(420, 120), flash(0xb9a8ff, 1.7, HIT_TIME - 0.05, 0.8, [0, 6])],
  ),
  effect(
    'effect/thunderBoom',
    'async',
    0.6,
    [150, 110],
    [
      scorch(0.72, 0.05),
      shockwave(0xc3a8ff, 134, 0.05, 0.7),
      ...repeat(4, (i, ratio): Layer => {
        // The four puffs drift to a flattened ring, 46 pixels wide and 22 high on each side of its
        // centre, which itself rises by 16 pixels.
        const a = Math.PI * 2 * ratio + 0.6;
        return {
          sprite: PUFF,
          tint: 0xb9b2cf,
          size: 0.66,
          x: [
            [0, 0],
            [1, Math.cos(a) * 46],
          ],
          y: [
            [0, 0],
            [1, Math.sin(a) * 22 + 16],
          ],
          s: [
            [0, 0.3],
            [HIT_TIME, 1, EASE_IN_OUT],
            [1, 0.1],
          ],
          a: [
            [0, 0.9, LINEAR],
            [0.6, 0.85, EASE_IN],
            [1, 0],
          ],
        };
      }),
      ...repeat(4, (i): Layer => ({
        sprite: ELECTRIC_ARC,
        tint: 0xe9dcff,
        pivot: [0.05, 0.5],
        angle: [20, 152, 200, 338][i],
        size: 0.56,
        sy: [
          [0, 1, STEPPED],
          [0.2 + i * 0.04, -1, STEPPED],
          [0.4, 1],
        ],
        a: [
          [0, 1, LINEAR],
          [0.35, 1, EASE_IN],
          [0.62, 0],
        ],
      })),
      flash(0xcdb8ff, 2, 0, 0.55),
      ...sparks(0xefe4ff, 6, 66, 0.04),
    ],
  ),
  // A crosshair that closes in on its target
  effect('bulletEffect/miaozhun', 'resRemote', 0.5, 110, [
    {
      sprite: CROSSHAIR,
      s: [
        [0, 2.1],
        [0.45, 0.92, EASE_IN_OUT],
        [0.58, 1.06, EASE_IN_OUT],
        [0.7, 1],
      ],
      r: [
        [0, 90],
        [0.45, 0],
      ],
      a: [
        [0, 0],
        [0.2, 1, LINEAR],
        [0.8, 1, EASE_IN],
        [1, 0],
      ],
    },
    flash(0xff6a4a, 0.8, 0.45, 0.95),
  ]),
];
