/** Weather effects that cover the whole view. They are translucent so that units stay visible. */
import { EASE_IN_OUT, LINEAR } from '../rig/keyframes';
import { seededRandom } from '../../content/world/random';
import { line } from '../shapes';
import type { SkeletonSource } from '../source';
import { repeat, effect, type Layer, type EffectSprite } from './effect';
import { DOT, GLOW, WHITE_RECT, VIGNETTE } from './sprites';

/** Size of the covered area in design units. It is larger than the visible area in most windows. */
const [WIDTH, HEIGHT] = [2320, 1760];

/** `n` is the type of weather: 1 rain, 2 fog, 3 night, 4 blood moon. */
const weather = (n: number, seconds: number, layers: Layer[]): SkeletonSource =>
  effect(`weather/tianqi_${n}`, 'resRemote', seconds, [WIDTH, HEIGHT], layers);

const fullTint = (tint: number, alpha: number): Layer => ({
  sprite: WHITE_RECT,
  tint,
  alpha,
  size: [WIDTH, HEIGHT],
});

const TILE = 360;
/** A tile of rain that can be repeated without a visible seam. */
const RAIN: EffectSprite = {
  name: 'rain',
  w: TILE,
  h: TILE,
  density: 1,
  svg: () => {
    const random = seededRandom(11);
    return repeat(24, () => {
      const [x, y, length] = [random() * TILE, random() * TILE, random.between(26, 54)];
      const streak = (dx: number, dy: number): string =>
        line(
          `M${(x + dx).toFixed(1)} ${(y + dy).toFixed(1)}l${(-length * 0.2).toFixed(1)} ${length.toFixed(1)}`,
          '#fff',
          1.5,
        );
      return `<g opacity="${random.between(0.4, 0.9).toFixed(2)}">${[0, TILE].flatMap((dx) => [0, -TILE].map((dy) => streak(dx, dy))).join('')}</g>`;
    }).join('');
  },
};

/** One layer of rain. Its tiles fall by their own height in each cycle, so the loop has no visible jump. */
function rainLayer(size: number, alpha: number, cycles: number): Layer[] {
  const columns = Math.ceil(WIDTH / size) + 1;
  const rows = Math.ceil(HEIGHT / size) + 1;
  return repeat(columns * rows, (i): Layer => {
    const x = ((i % columns) - (columns - 1) / 2) * size;
    const y = (Math.floor(i / columns) - (rows - 1) / 2) * size;
    return {
      sprite: RAIN,
      tint: 0xdcecff,
      alpha,
      size: [size, size],
      at: [x, y],
      y: repeat(
        cycles,
        (n) =>
          [
            [n / cycles, size / 2, LINEAR],
            [(n + 1) / cycles, -size / 2, LINEAR],
          ] as [number, number, typeof LINEAR][],
      ).flat(),
    };
  });
}

export const weathers: SkeletonSource[] = [
  // The rain effect contains only the drops. The game itself darkens the street and draws the splashes.
  weather(1, 1.2, [...rainLayer(480, 0.34, 2), ...rainLayer(800, 0.5, 2)]),
  weather(2, 14, [
    fullTint(0xc9d2d6, 0.22),
    ...repeat(12, (i): Layer => ({
      sprite: GLOW,
      tint: i % 2 ? 0xe3eaec : 0xcdd8dc,
      alpha: 0.34,
      size: [1700, 680],
      at: [((i * 733) % 1700) - 850, ((i * 5) % 12) * 140 - 770],
      x: [
        [0, i % 2 ? 380 : -380],
        [1, i % 2 ? -380 : 380],
      ],
      a: [
        [0, 0],
        [0.25, 1],
        [0.75, 1],
        [1, 0],
      ],
      phase: i / 12 + 0.01,
    })),
  ]),
  weather(3, 6, [
    {
      sprite: VIGNETTE,
      tint: 0x0a1230,
      alpha: 0.4,
      size: [2800, 2800],
      s: [
        [0, 1, EASE_IN_OUT],
        [0.5, 1.04, EASE_IN_OUT],
        [1, 1],
      ],
    },
  ]),
  weather(4, 5, [
    fullTint(0x8a1020, 0.06),
    {
      sprite: VIGNETTE,
      tint: 0x5c0614,
      alpha: 0.34,
      size: [3200, 3200],
      a: [
        [0, 0.86, EASE_IN_OUT],
        [0.5, 1.1, EASE_IN_OUT],
        [1, 0.86],
      ],
    },
    { sprite: GLOW, tint: 0xff4a3a, additive: true, alpha: 0.42, size: 9, at: [230, 520] },
    ...repeat(12, (i): Layer => ({
      sprite: DOT,
      tint: 0xff7a5a,
      additive: true,
      alpha: 0.8,
      size: i % 2 ? 0.36 : 0.5,
      at: [((i * 233) % 720) - 360, ((i * 377) % 1240) - 640],
      x: [
        [0, 0],
        [0.5, i % 2 ? 40 : -40],
        [1, 0],
      ],
      y: [
        [0, 0],
        [1, 190],
      ],
      a: [
        [0, 0],
        [0.3, 1],
        [1, 0],
      ],
      phase: i / 12 + 0.02,
    })),
  ]),
];
