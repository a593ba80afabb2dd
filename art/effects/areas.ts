/** Damage areas on the ground and auras around units. They are translucent so that units inside them stay visible. */
import { EASE_IN_OUT, LINEAR, STEPPED } from '../rig/keyframes';
import { seededRandom } from '../../content/world/random';
import type { SkeletonSource } from '../source';
import { repeat, effect, type Layer, type Tracks, type EffectSprite } from './effect';
import {
  ELECTRIC_ARC,
  BEE,
  CRACK,
  DISC,
  DOT,
  FLAME,
  GLOW,
  GREEN_FLAME,
  POOL,
  PUFF,
  RING,
  SPARK,
  SPIKE,
  STAR,
  STENCH,
  WHIRL,
} from './sprites';

/**
 * Vertical scale of circles on the ground, which is seen at an angle. True perspective would flatten them more, but
 * then they would cover too little of the damage area, which isn't flattened at all.
 */
const SLANT = 0.74;

const area = (n: number, seconds: number, radius: number, layers: (Layer & { name?: string })[]): SkeletonSource =>
  effect(`bulletEffect/skillEffect_${n}`, 'resRemote', seconds, [radius * 2, radius * 2 * SLANT], layers);

/** Colours the ground inside the damage area. If the area is larger than the effect, the game enlarges the effect. */
const ground = (tint: number, radius: number, alpha: number, additive = false): Layer => ({
  sprite: POOL,
  tint,
  alpha,
  additive,
  size: [radius * 2.1, radius * 2.1 * SLANT],
  s: [
    [0, 1, EASE_IN_OUT],
    [0.5, 0.97, EASE_IN_OUT],
    [1, 1],
  ],
});

/**
 * Returns points spread evenly over the ground, from back to front. Each point also has a random number between 0 and
 * 1.
 */
function groundPoints(n: number, radius: number, seed: number): [x: number, y: number, noise: number][] {
  const random = seededRandom(seed);
  const firstAngle = random() * 6;
  return repeat(n, (i): [number, number, number] => {
    // Multiples of the golden angle (2.4 radians) fill a circle evenly.
    const a = firstAngle + i * 2.4;
    const distance = radius * Math.sqrt((i + 0.6) / n);
    return [Math.cos(a) * distance, Math.sin(a) * distance * SLANT, random()];
  }).sort((a, b) => b[1] - a[1]);
}

const FLICKER: Tracks = {
  sy: [
    [0, 0.82],
    [0.22, 1.12],
    [0.45, 0.76],
    [0.7, 1.04],
    [1, 0.82],
  ],
  sx: [
    [0, 1.04],
    [0.22, 0.92],
    [0.45, 1.08],
    [0.7, 0.94],
    [1, 1.04],
  ],
  r: [
    [0, -4],
    [0.5, 5],
    [1, -4],
  ],
};

interface FireOptions {
  radius: number;
  n: number;
  size: number;
  seed: number;
  sprite?: EffectSprite;
  tint?: number;
}

function fire({ radius, n, size, seed, sprite = FLAME, tint = 0xff7a2c }: FireOptions): Layer[] {
  return [
    ground(0x3a2620, radius, 0.3),
    ground(tint, radius, 0.36, true),
    ...groundPoints(n, radius * 0.84, seed).map(([x, y, noise], i): Layer => ({
      sprite,
      alpha: 0.9,
      at: [x, y - 8],
      pivot: [0.5, 0.06],
      size: size * (0.72 + ((i * 37) % 10) / 22),
      ...FLICKER,
      phase: noise,
    })),
    ...groundPoints(4, radius * 0.7, seed + 1).map(([x, y], i): Layer => ({
      sprite: DOT,
      tint: 0xffd98a,
      additive: true,
      size: 0.34,
      at: [x, y],
      y: [
        [0, 10],
        [1, 74 * size + 20],
      ],
      x: [
        [0, 0],
        [0.5, i % 2 ? 9 : -9],
        [1, 0],
      ],
      a: [
        [0, 0],
        [0.2, 1],
        [1, 0],
      ],
      phase: i / 4 + 0.1,
    })),
  ];
}

/** Clouds that swell, drift and fade. Each cloud starts at a different time. */
const clouds = (
  tint: number,
  n: number,
  radius: number,
  size: number,
  alpha: number,
  rise: number,
  seed: number,
): Layer[] =>
  groundPoints(n, radius, seed).map(([x, y, noise], i): Layer => ({
    sprite: PUFF,
    tint,
    alpha,
    size,
    at: [x, y],
    y: [
      [0, 0],
      [1, rise],
    ],
    r: [
      [0, noise * 360],
      [1, noise * 360 + (i % 2 ? 50 : -50)],
    ],
    s: [
      [0, 0.3],
      [0.4, 1],
      [1, 0.5],
    ],
    a: [
      [0, 0],
      [0.25, 1],
      [0.6, 0.9],
      [1, 0],
    ],
    phase: i / n + 0.02,
  }));

/** The edge of an aura. Damage areas that stay in one place have none. */
const edge = (tint: number, radius: number, alpha: number): Layer => ({
  sprite: RING,
  tint,
  alpha,
  size: [radius * 2.06, radius * 2.06 * SLANT],
  s: [
    [0, 0.98, EASE_IN_OUT],
    [0.5, 1, EASE_IN_OUT],
    [1, 0.98],
  ],
  a: [
    [0, 0.7, EASE_IN_OUT],
    [0.5, 1, EASE_IN_OUT],
    [1, 0.7],
  ],
});

/** A parent layer that is flattened like the ground, so that its children seem to rotate on the ground. */
const floor: Layer & { name: string } = { name: 'floor', sy: [[0, SLANT]] };

export const areas: SkeletonSource[] = [
  // Burst steam pipe
  area(1, 1.6, 90, [ground(0xffffff, 90, 0.24), ...clouds(0xf4f8ff, 9, 72, 0.95, 0.42, 46, 1)]),
  area(2, 0.8, 78, fire({ radius: 78, n: 9, size: 0.8, seed: 2 })),
  area(4, 2, 86, [
    ground(0x9fdcff, 86, 0.6),
    { sprite: CRACK, alpha: 0.55, size: [150, 92] },
    ...groundPoints(7, 74, 5).map(([x, y, noise], i): Layer => ({
      sprite: SPIKE,
      tint: i % 2 ? 0xcdf0ff : 0x9ddcff,
      at: [x, y - 6],
      angle: (i % 2 ? 9 : -9) - x * 0.24,
      pivot: [0.5, 0.05],
      size: 0.8 + noise * 0.5,
    })),
    ...repeat(3, (i): Layer => ({
      sprite: STAR,
      additive: true,
      size: 0.6,
      at: [[-44, 12, 50][i], [14, -22, 26][i]],
      s: [
        [0, 0],
        [0.15, 1],
        [0.3, 0],
        [1, 0],
      ],
      phase: i / 3 + 0.05,
    })),
    ...clouds(0xffffff, 3, 56, 0.6, 0.34, 18, 7),
  ]),
  area(5, 0.8, 66, fire({ radius: 66, n: 8, size: 0.74, seed: 8, sprite: GREEN_FLAME, tint: 0x3fd6a0 })),
  // Live cable in a puddle
  area(8, 0.6, 86, [
    ground(0x6fb4f5, 86, 0.42),
    ...groundPoints(6, 60, 12).map(([x, y, noise], i): Layer => ({
      sprite: ELECTRIC_ARC,
      at: [x, y],
      angle: noise * 180,
      size: 0.66,
      sy: [
        [0, 1, STEPPED],
        [0.1, -1, STEPPED],
        [0.2, 1, STEPPED],
        [1, 1],
      ],
      a: [
        [0, 1],
        [0.2, 1],
        [0.34, 0],
        [1, 0],
      ],
      phase: i / 6 + 0.03,
    })),
  ]),
  area(13, 0.9, 170, fire({ radius: 170, n: 17, size: 1.12, seed: 13 })),
  area(15, 1.1, 170, [
    ground(0xe0bd7c, 170, 0.34),
    floor,
    ...repeat(2, (i): Layer => ({
      parent: 'floor',
      sprite: WHIRL,
      tint: i ? 0xf6e0ae : 0xd3a65c,
      alpha: i ? 0.6 : 0.75,
      size: i ? 1.1 : 1.62,
      // The whirl has five arms, so it looks the same after a fifth of a turn.
      r: [
        [0, i * 30, LINEAR],
        [1, i * 30 + 72 * (i + 1)],
      ],
    })),
    ...repeat(9, (i): Layer => {
      const a = (i * 2 * Math.PI) / 9;
      const [from, to] = [
        [Math.cos(a) * 118, Math.sin(a) * 84],
        [Math.cos(a + 1) * 136, Math.sin(a + 1) * 98],
      ];
      return {
        sprite: i % 3 ? PUFF : DOT,
        tint: i % 2 ? 0xe9cb90 : 0xd5ac68,
        alpha: i % 3 ? 0.55 : 0.95,
        size: i % 3 ? 0.8 : 0.6,
        x: [
          [0, from[0]],
          [1, to[0]],
        ],
        y: [
          [0, from[1]],
          [1, to[1] + 26],
        ],
        s: [
          [0, 0.3],
          [0.5, 1],
          [1, 0.3],
        ],
        a: [
          [0, 0],
          [0.3, 1],
          [0.7, 1],
          [1, 0],
        ],
        phase: ((i * 4) % 9) / 9 + 0.02,
      };
    }),
  ]),
];

export const auras: SkeletonSource[] = [
  area(6, 2.4, 118, [
    ground(0x8fd04a, 118, 0.3),
    edge(0xa9e85a, 118, 0.55),
    ...clouds(0xa5d96a, 8, 96, 0.95, 0.42, 20, 30),
  ]),
  area(7, 1.8, 112, [
    ground(0xf2c04a, 112, 0.16),
    edge(0xffd35a, 112, 0.5),
    ...repeat(9, (i): Layer => {
      const [a, distance] = [i * 2.4, [46, 78, 104][i % 3]];
      const direction = i % 2 ? 1 : -1;
      const path = repeat(9, (n) => a + (direction * n * Math.PI) / 4);
      return {
        sprite: BEE,
        x: path.map((angle, n) => [n / 8, Math.cos(angle) * distance, LINEAR]),
        y: path.map((angle, n) => [n / 8, Math.sin(angle) * distance * 0.66 + (n % 2 ? 12 : 2), LINEAR]),
        // Mirrors the bee so that it faces the way it flies.
        sx: path.map((angle, n) => [
          n / 8,
          Math.sin(angle + (direction * Math.PI) / 8) * direction > 0 ? 1 : -1,
          STEPPED,
        ]),
      };
    }),
  ]),
  area(11, 2.2, 112, [
    ground(0xb39a45, 112, 0.28),
    edge(0xcdb45a, 112, 0.5),
    ...groundPoints(8, 92, 40).map(([x, y], i): Layer => ({
      sprite: STENCH,
      tint: i % 2 ? 0xc2a83a : 0x98a336,
      at: [x, y],
      pivot: [0.5, 0],
      y: [
        [0, -6],
        [1, 36],
      ],
      r: [
        [0, 9],
        [0.5, -9],
        [1, 9],
      ],
      sy: [
        [0, 0.5],
        [0.4, 1],
        [1, 1.15],
      ],
      a: [
        [0, 0],
        [0.3, 0.85],
        [0.6, 0.7],
        [1, 0],
      ],
      phase: i / 8 + 0.02,
    })),
  ]),
];

/** Radius of the picture. The game draws it at a scale of 0.3, which matches the black hole's range of 150. */
const HOLE_RADIUS = 500;
export const blackHole = effect('bulletEffect/skillEffect_19', 'resRemote', 0.8, HOLE_RADIUS * 2, [
  { ...floor, sy: [[0, 0.86]] },
  { parent: 'floor', sprite: GLOW, tint: 0x3a1470, alpha: 0.75, size: HOLE_RADIUS / 46 },
  ...repeat(2, (i): Layer => ({
    parent: 'floor',
    sprite: WHIRL,
    tint: i ? 0xe59bff : 0x7a4cf0,
    additive: i > 0,
    alpha: i ? 0.8 : 0.95,
    size: i ? 2.7 : 4.4,
    r: [
      [0, i * 36, LINEAR],
      [1, i * 36 + 72 * (i + 1)],
    ],
  })),
  ...repeat(8, (i): Layer => {
    const a = (i * Math.PI) / 4 + 0.3;
    return {
      parent: 'floor',
      sprite: SPARK,
      tint: 0xd9c2ff,
      additive: true,
      size: 2.4,
      angle: (a * 180) / Math.PI + 160,
      x: [
        [0, Math.cos(a) * HOLE_RADIUS],
        [1, Math.cos(a + 0.9) * 120],
      ],
      y: [
        [0, Math.sin(a) * HOLE_RADIUS],
        [1, Math.sin(a + 0.9) * 120],
      ],
      s: [
        [0, 1],
        [1, 0.3],
      ],
      a: [
        [0, 0],
        [0.4, 1],
        [1, 1],
      ],
      phase: ((i * 3) % 8) / 8 + 0.04,
    };
  }),
  {
    parent: 'floor',
    sprite: RING,
    tint: 0xa860ff,
    additive: true,
    size: 2,
    s: [
      [0, 1, EASE_IN_OUT],
      [0.5, 1.08, EASE_IN_OUT],
      [1, 1],
    ],
  },
  { parent: 'floor', sprite: DISC, tint: 0x1a0a30, size: 2.8 },
]);
