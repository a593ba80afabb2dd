/** Short effects for hits and explosions. */
import { EASE_IN, EASE_IN_OUT, LINEAR } from '../rig/keyframes';
import { seededRandom } from '../../content/world/random';
import type { SkeletonSource } from '../source';
import { repeat, effect, type Layer, type EffectSprite } from './effect';
import { BURST, CHUNK, CRACK, DOT, DROP, GLOW, PUFF, RING, SCRAP, SHARD, SPARK, SPLAT, STAR } from './sprites';

/**
 * The number becomes part of the effect's name, so each one may be used only once in the list
 * below. Gaps between the numbers do no harm.
 */
const impact = (n: number, seconds: number, size: number, layers: Layer[]): SkeletonSource =>
  effect(`bulletEffect/skillEffect_${n}`, 'resRemote', seconds, size, layers);

/** A flash that is brightest in its first frame and fades quickly. */
const flash = (tint: number, size: number, until = 0.4): Layer => ({
  sprite: GLOW,
  tint,
  additive: true,
  size,
  s: [
    [0, 0.6],
    [until, 1.1],
  ],
  a: [
    [0, 1, EASE_IN],
    [until, 0],
  ],
});

/**
 * The pieces share one sprite and one base size. The seed supplies the variation in direction,
 * distance, height and rotation.
 */
interface DebrisOptions {
  sprite: EffectSprite;
  /**
   * With a list, the pieces take the colours in turn and start again at the end: the fourth of
   * seven pieces gets the first of three colours.
   */
  tint: number | number[];
  n: number;
  /** Maximum distance and height that the pieces reach. */
  radius: number;
  /**
   * Base height of the arc. Each piece uses 60% to 100% of it, plus a share of its landing height.
   */
  rise: number;
  size: number;
  /**
   * Two sets of debris in one effect need different seeds, or their pieces would scatter in the
   * same pattern.
   */
  seed: number;
}

/** Pieces that fly outwards, rotate and fall to the ground. */
function debris({ sprite, tint, n, radius, rise, size, seed }: DebrisOptions): Layer[] {
  // All pieces draw from this one generator, in the order of the calls below. Adding, removing or
  // moving a call changes every value after it, and so the look of each effect that uses debris.
  const random = seededRandom(seed);
  return repeat(n, (i, ratio) => {
    // The pieces are spread around the circle, each shifted by up to 0.04 of a turn, which is
    // about 14 degrees either way.
    const a = Math.PI * 2 * (ratio + random.between(-0.04, 0.04));
    // The factor doesn't exceed 1, so no piece lands beyond the radius.
    const distance = radius * random.between(0.65, 1);
    // Halving y flattens the circle of landing points to match ground seen at an angle.
    const [x, y] = [Math.cos(a) * distance, Math.sin(a) * distance * 0.5];
    // Pieces that land farther up the screen need a higher peak, or they would not appear to fall.
    // With radius 80 and rise 46, the highest landing point is 40 and the lowest peak for it is 16
    // + 27.6 = 43.6. The maximum with zero keeps pieces that land lower down from losing height.
    const top = Math.max(0, y) * 0.4 + rise * random.between(0.6, 1);
    const s = random.between(0.75, 1.15);
    // A piece peaks at 38% of the clip, lands at 85% and begins to fade at 72%, so it is already
    // fading as it touches down. Pieces on the left turn the opposite way to those on the right.
    return {
      sprite,
      size,
      tint: typeof tint === 'number' ? tint : tint[i % tint.length],
      x: [
        [0, x * 0.15],
        [0.85, x],
      ],
      y: [
        [0, 0],
        [0.38, top, EASE_IN],
        [0.85, y],
      ],
      r: [
        [0, random.int(0, 180)],
        [0.85, random.int(300, 620) * (x < 0 ? 1 : -1)],
      ],
      s: [[0, s]],
      a: [
        [0, 1, LINEAR],
        [0.72, 1, EASE_IN],
        [1, 0],
      ],
    };
  });
}

/**
 * The radius is the horizontal reach. Vertically the cloud spreads half as far and also drifts up
 * by 12 pixels.
 */
interface DustOptions {
  tint: number;
  n: number;
  radius: number;
  size: number;
  /**
   * Strength of the whole cloud. It is separate from the fade in the alpha track, which starts at
   * 1 for every puff.
   */
  alpha?: number;
  /**
   * Turns the whole ring, in radians. Explosions pass a random value so that their smoke doesn't
   * always lie the same way.
   */
  angle?: number;
}

/** Dust clouds that spread along the ground and fade. */
const dust = ({ tint, n, radius, size, alpha = 0.8, angle = 0.3 }: DustOptions): Layer[] =>
  repeat(n, (i, ratio) => {
    const a = Math.PI * 2 * ratio + angle;
    return {
      sprite: PUFF,
      tint,
      alpha,
      size: size * (i % 2 ? 0.8 : 1),
      x: [
        [0, Math.cos(a) * radius * 0.3],
        [1, Math.cos(a) * radius],
      ],
      y: [
        [0, Math.sin(a) * radius * 0.2],
        [1, Math.sin(a) * radius * 0.5 + 12],
      ],
      r: [
        [0, i * 80],
        [1, i * 80 + (i % 2 ? 60 : -60)],
      ],
      // Each puff consists of circles that would become visible if it only faded, so it also shrinks.
      s: [
        [0, 0.35],
        [0.3, 1, EASE_IN_OUT],
        [1, i % 2 ? 0.1 : 0.25],
      ],
      a: [
        [0, 1],
        [0.55, 0.9, EASE_IN],
        [1, 0],
      ],
    };
  });

/**
 * The ring is 62% as high as it is wide: a size of 110 gives 110 by 68.2 pixels. It keeps its full
 * strength for the first quarter of the clip and disappears at 60%, just when it stops growing.
 */
const shockwave = (tint: number, size: number, a = 0.9): Layer => ({
  sprite: RING,
  tint,
  additive: true,
  size: [size, size * 0.62],
  s: [
    [0, 0.2],
    [0.6, 1],
  ],
  a: [
    [0, a],
    [0.25, a, EASE_IN_OUT],
    [0.6, 0],
  ],
});

/**
 * Every distance and size in the explosion is derived from the radius, so changing that one number
 * scales fire, smoke, sparks and shock wave together.
 */
interface BlastOptions {
  /** Radius of the visible fireball. It doesn't affect the damage radius. */
  radius: number;
  /** Colours from the outside to the core. */
  colors: [number, number, number];
  smoke?: number;
  /**
   * Fixes the angle of the smoke ring and the directions and lengths of the sparks.
   */
  seed: number;
}

/** An explosion: a bright flash, then a jagged fireball that fades halfway through the clip and leaves only smoke. */
function blast({ radius, colors: [outer, middle, core], smoke = 0x9a8f92, seed }: BlastOptions): Layer[] {
  // Converts the radius to a scale for the fireball sprite. A radius of 104 gives 208 / 132, about
  // 1.58, and the outer layer uses 98% of that.
  const k = (radius * 2) / 132;
  // One of three stacked fireballs that swell, shrink and turn by 24 degrees. The centre is raised
  // by 16% of the radius. The end time must stay above 0.14, because the keys of the scale track
  // have to be in time order.
  const layer = (tint: number, size: number, until: number, angle: number): Layer => ({
    sprite: BURST,
    tint,
    size: k * size,
    at: [0, radius * 0.16],
    r: [
      [0, angle],
      [until, angle + 24],
    ],
    s: [
      [0, 0.45],
      [0.14, 1.06, EASE_IN_OUT],
      [until, 0.55],
    ],
    a: [
      [0, 1, LINEAR],
      [until * 0.6, 1, EASE_IN],
      [until, 0],
    ],
  });
  // The smoke angle takes the first random value and the sparks take the following ones, because
  // the array is built from top to bottom. Moving the dust below the sparks would change both. The
  // core fades out first, at 34% of the clip, then the middle at 44% and the outer fire at 52%.
  const random = seededRandom(seed);
  return [
    shockwave(outer, radius * 2.3, 0.8),
    ...dust({ tint: smoke, n: 6, radius: radius * 0.74, size: radius / 52, alpha: 0.96, angle: random() }),
    layer(outer, 0.98, 0.52, 0),
    layer(middle, 0.74, 0.44, 40),
    layer(core, 0.46, 0.34, 70),
    flash(middle, (radius * 3.4) / 100, 0.36),
    ...repeat(5, (i, ratio): Layer => {
      // Each spark gets its own random shift, so the five don't form a regular star.
      const a = Math.PI * 2 * ratio + random();
      // The sparks end near or beyond the edge of the fireball: 98.8 to 130 pixels for a radius of
      // 104. Unlike the dust, their circle isn't flattened.
      const distance = radius * random.between(0.95, 1.25);
      return {
        sprite: SPARK,
        tint: middle,
        additive: true,
        angle: (a * 180) / Math.PI,
        size: [radius * 0.7, 6],
        x: [
          [0, Math.cos(a) * distance * 0.3],
          [0.55, Math.cos(a) * distance],
        ],
        y: [
          [0, Math.sin(a) * distance * 0.3],
          [0.55, Math.sin(a) * distance],
        ],
        sx: [
          [0, 1.2],
          [0.55, 0.3],
        ],
        a: [
          [0, 1, EASE_IN],
          [0.55, 0],
        ],
      };
    }),
  ];
}

/**
 * Within each effect the order of the layers is the drawing order. The bomb's wide shock wave and
 * outer dust come before the blast, so the fireball covers them.
 */
export const impacts: SkeletonSource[] = [
  // The hero's bomb. Its shock wave covers the damage area.
  effect(
    'bulletEffect/liangziboom',
    'resRemote',
    0.75,
    [290, 230],
    [
      { ...shockwave(0xffe0a0, 300, 1), size: [292, 156] },
      ...dust({ tint: 0xb9aaa0, n: 6, radius: 128, size: 1.5, alpha: 0.96, angle: 0.1 }),
      ...blast({ radius: 104, colors: [0xff5a2c, 0xffc03a, 0xfffbe0], seed: 6 }),
    ],
  ),
  // Crumbs of thrown food
  impact(3, 0.45, 90, [
    flash(0xffd98a, 0.9),
    ...dust({ tint: 0xf2e2c0, n: 3, radius: 24, size: 0.45 }),
    ...debris({ sprite: CHUNK, tint: [0xe8b465, 0xf6d9a0, 0xc98a45], n: 7, radius: 46, rise: 34, size: 0.6, seed: 3 }),
  ]),
  impact(9, 0.45, 100, [
    flash(0xc9f2ff, 1.1),
    ...debris({ sprite: SHARD, tint: [0xb9ecdf, 0x8fd6c4, 0xe2fff6], n: 9, radius: 54, rise: 42, size: 0.7, seed: 9 }),
    ...repeat(2, (i): Layer => ({
      sprite: STAR,
      additive: true,
      at: [i ? 14 : -12, i ? 22 : 10],
      size: 0.8,
      s: [
        [0, 0],
        [0.2 + i * 0.15, 1],
        [0.6, 0],
      ],
    })),
  ]),
  // A shell from the robotic arm
  impact(10, 0.6, 220, blast({ radius: 90, colors: [0xf2552c, 0xffb433, 0xfff3c0], seed: 10 })),
  impact(12, 0.55, 220, blast({ radius: 82, colors: [0xff6a2a, 0xffc83f, 0xfffbe0], smoke: 0xa08473, seed: 12 })),
  impact(14, 0.7, 300, blast({ radius: 100, colors: [0xf4612c, 0xffbc3a, 0xfff3c0], smoke: 0x8a7e84, seed: 14 })),
  impact(16, 0.5, 120, [
    flash(0x9fe6ff, 1.3),
    shockwave(0xbff0ff, 110, 0.7),
    ...dust({ tint: 0xe4f7ff, n: 4, radius: 34, size: 0.6, alpha: 0.7 }),
    ...debris({
      sprite: SHARD,
      tint: [0x8fd8ff, 0xd6f4ff, 0x6dbdf0],
      n: 8,
      radius: 56,
      rise: 40,
      size: 0.85,
      seed: 16,
    }),
  ]),
  impact(17, 0.5, 120, [
    flash(0xffe2b0, 0.9),
    ...dust({ tint: 0xdcc6a2, n: 4, radius: 36, size: 0.65 }),
    ...debris({ sprite: SCRAP, tint: [0xd2a06a, 0xb98350, 0xe6bf8c], n: 7, radius: 54, rise: 46, size: 0.8, seed: 17 }),
  ]),
  impact(18, 0.5, 200, blast({ radius: 80, colors: [0x3f8df0, 0x7fd4ff, 0xf0fdff], smoke: 0xb4c2d6, seed: 18 })),
  // A beehive. Honey and bees fly out.
  impact(20, 0.55, 120, [
    flash(0xffd35a, 1),
    {
      sprite: SPLAT,
      tint: 0xf2a92c,
      size: 0.62,
      s: [
        [0, 0.3],
        [0.2, 1.05],
        [1, 1],
      ],
      a: [
        [0, 0.9, LINEAR],
        [0.6, 0.9, EASE_IN_OUT],
        [1, 0],
      ],
    },
    ...debris({ sprite: SCRAP, tint: [0xc78a35, 0xe2ad52], n: 4, radius: 44, rise: 40, size: 0.66, seed: 20 }),
    ...debris({ sprite: DOT, tint: [0x4a3420, 0xffd23f], n: 6, radius: 58, rise: 58, size: 0.55, seed: 21 }),
  ]),
  impact(21, 0.6, 130, [
    flash(0xb8ff6a, 1.1),
    {
      sprite: SPLAT,
      tint: 0x8fdc3a,
      size: 0.85,
      s: [
        [0, 0.25],
        [0.18, 1.08],
        [1, 1],
      ],
      a: [
        [0, 0.85, LINEAR],
        [0.55, 0.8, EASE_IN_OUT],
        [1, 0],
      ],
    },
    ...debris({ sprite: DROP, tint: [0xa6ec4a, 0x74c92c], n: 7, radius: 56, rise: 48, size: 0.75, seed: 22 }),
    ...dust({ tint: 0xd9f5a8, n: 3, radius: 30, size: 0.5, alpha: 0.55 }),
  ]),
  // Bricks and plaster
  impact(22, 0.5, 130, [
    {
      sprite: CRACK,
      tint: 0x3a3436,
      alpha: 0.5,
      size: 0.7,
      s: [
        [0, 0.5],
        [0.12, 1],
      ],
      a: [
        [0, 1, LINEAR],
        [0.5, 1, EASE_IN_OUT],
        [1, 0],
      ],
    },
    ...dust({ tint: 0xcfc4b8, n: 5, radius: 42, size: 0.7 }),
    ...debris({
      sprite: CHUNK,
      tint: [0xb5654a, 0xa9a49c, 0xd08a6a],
      n: 7,
      radius: 56,
      rise: 44,
      size: 0.85,
      seed: 23,
    }),
  ]),
  // Sand thrown by a pet
  impact(23, 0.55, 170, [
    ...dust({ tint: 0xe6c588, n: 7, radius: 66, size: 0.95, alpha: 0.85 }),
    ...debris({ sprite: DOT, tint: [0xc9984e, 0xf3d99c], n: 8, radius: 80, rise: 46, size: 0.45, seed: 24 }),
  ]),
  // A broken wire
  impact(24, 0.4, 120, [
    flash(0x8fd0ff, 1.5),
    shockwave(0x9fdcff, 110, 0.8),
    ...repeat(8, (i, ratio): Layer => {
      // Odd sparks are shifted by 0.2 radians, about 11 degrees, which makes the gaps between the
      // eight uneven.
      const a = Math.PI * 2 * ratio + (i % 2) * 0.2;
      // Long blue sparks alternate with short white ones. Both kinds start 8 pixels from the
      // centre and stop moving at 70% of the clip, shortly before they vanish at 80%.
      const distance = i % 2 ? 36 : 54;
      return {
        sprite: SPARK,
        tint: i % 2 ? 0xffffff : 0xa8e2ff,
        additive: true,
        angle: (a * 180) / Math.PI,
        x: [
          [0, Math.cos(a) * 8],
          [0.7, Math.cos(a) * distance],
        ],
        y: [
          [0, Math.sin(a) * 8],
          [0.7, Math.sin(a) * distance],
        ],
        sx: [
          [0, 0.6],
          [0.25, 1],
          [0.8, 0.1],
        ],
        a: [
          [0, 1, EASE_IN],
          [0.8, 0],
        ],
      };
    }),
  ]),
];
