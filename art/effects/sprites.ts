/** The basic pictures that effects are made of. Each effect tints the white ones. */
import { emoji, gradient, uniqueId } from '../kit';
import { placed, shadedEllipse, line, ellipse, path, starPoints } from '../shapes';
import type { EffectSprite } from './effect';

/** `name` is the file name of the picture in the game's assets. */
const sprite = (name: string, w: number, h: number, svg: () => string, density = 2): EffectSprite => ({
  name,
  w,
  h,
  svg,
  density,
});

/** `name` is the name of a Fluent Emoji. */
export const emojiSprite = (name: string, w: number, atlas?: string): EffectSprite => ({
  ...sprite(name, w, w, () => emoji(name, 0, 0, w)),
  atlas,
});

type Stop = [offset: number, opacity: number];
/** A circle with a radial opacity gradient. */
function radial(size: number, stops: Stop[], color = '#fff'): string {
  const id = uniqueId();
  return (
    `<defs><radialGradient id="${id}">` +
    stops.map(([o, a]) => `<stop offset="${o}" stop-color="${color}" stop-opacity="${a}"/>`).join('') +
    `</radialGradient></defs><circle cx="${size / 2}" cy="${size / 2}" r="${size / 2}" fill="url(#${id})"/>`
  );
}

export const GLOW = sprite(
  'glow',
  100,
  100,
  () =>
    radial(100, [
      [0, 1],
      [0.2, 0.78],
      [0.45, 0.36],
      [0.7, 0.11],
      [1, 0],
    ]),
  1,
);
/** An evenly lit area on the ground with a soft edge. */
export const POOL = sprite(
  'pool',
  120,
  120,
  () =>
    radial(120, [
      [0, 0.62],
      [0.6, 0.7],
      [0.84, 0.95],
      [0.92, 0.5],
      [1, 0],
    ]),
  1,
);
const ring = (size: number): string =>
  radial(size, [
    [0.5, 0],
    [0.78, 0.22],
    [0.9, 1],
    [0.95, 0.9],
    [1, 0],
  ]);
/** A ring for waves that spread outwards. */
export const RING = sprite('ring', 160, 160, () => ring(160), 1);
/**
 * The ring around the fingertip in the tutorial. It is in the UI atlas because the tutorial starts before the effects
 * are loaded.
 */
export const TOUCH: EffectSprite = { ...sprite('touch', 118, 118, () => ring(118), 1), atlas: 'ui' };
/** A thin streak of light that points to the right. */
export const SPARK = sprite('spark', 56, 8, () => path('M0 4Q36 0 52 1.600Q58 4 52 6.400Q36 8 0 4z', '#fff'));

/** The jagged fireball of bombs and shells. */
export const BURST = sprite(
  'burst',
  132,
  132,
  () => {
    const points = Array.from({ length: 22 }, (_, i) => {
      const r = i % 2 ? 38 : [60, 50, 57, 46][(i / 2) % 4];
      const a = (Math.PI * i) / 11 + 0.2;
      return `${(66 + Math.cos(a) * r).toFixed(1)} ${(66 + Math.sin(a) * r).toFixed(1)}`;
    });
    const id = uniqueId();
    return (
      `<defs><radialGradient id="${id}" gradientUnits="userSpaceOnUse" cx="58" cy="56" r="70"><stop offset=".4" stop-color="#fff"/>` +
      `<stop offset="1" stop-color="#c9b4b8"/></radialGradient></defs>` +
      path(`M${points.join('L')}z`, `url(#${id})`, `stroke="url(#${id})" stroke-width="9" stroke-linejoin="round"`)
    );
  },
  1.5,
);

/** A rounded cloud of smoke, dust or steam, lit from the upper left. */
export const PUFF = sprite(
  'puff',
  72,
  72,
  () =>
    `<g opacity=".94">` +
    [
      [45, 46, 22],
      [24, 42, 20],
      [38, 25, 20],
      [52, 32, 14],
    ]
      .map(([x, y, r]) => {
        const id = uniqueId();
        return (
          `<defs><radialGradient id="${id}" cx=".36" cy=".3" r=".78"><stop offset="0" stop-color="#fff"/>` +
          `<stop offset=".6" stop-color="#eceaee"/><stop offset="1" stop-color="#c9c7d2"/></radialGradient></defs>` +
          ellipse(x, y, r, r, `url(#${id})`)
        );
      })
      .join('') +
    '</g>',
  1.5,
);

const flame = (outer: readonly [string, string], middle: string, core: string): string => {
  const [defs, fill] = gradient([...outer]);
  return (
    defs +
    path('M24 2Q30 16 40 27Q50 41 42 55Q34 68 22 67Q7 65 4 50Q2 38 11 28Q13 36 18 36Q16 18 24 2z', fill) +
    path('M25 24Q29 33 34 40Q39 50 34 58Q29 65 22 64Q12 62 11 52Q11 46 15 42Q17 47 20 46Q20 34 25 24z', middle) +
    path('M23 44Q30 51 28 58Q25 63 21 62Q16 60 17 54Q19 50 23 44z', core)
  );
};
export const FLAME = sprite('flame', 48, 70, () => flame(['#ff9a35', '#f0502b'], '#ffc93f', '#fff6c9'));
/** The flame of burning chemicals. */
export const GREEN_FLAME = sprite('oddFlame', 48, 70, () => flame(['#63e0a4', '#1f9d8c'], '#b8f58a', '#fbffe0'));

/** A splinter of glass or ice. */
export const SHARD = sprite(
  'shard',
  20,
  32,
  () =>
    path('M9 0L20 18L11 32L0 13z', '#d7dde8') +
    path('M9 0L12 15L0 13z', '#fff') +
    path('M12 15L20 18L11 32z', '#aab4c8'),
);
/** An ice spike that grows out of the ground. */
export const SPIKE = sprite(
  'spike',
  30,
  42,
  () =>
    path('M8 41L0 29L6 20L13 0L21 16L24 20L30 30L23 41Q15 44 8 41z', '#c3cede') +
    path('M13 0L14 38L8 41L0 29L6 20z', '#fff') +
    path('M21 16L24 20L30 30L23 41L19 40z', '#e6ecf5'),
);
/** A crumb, stone or splinter of any material. */
export const CHUNK = sprite(
  'chunk',
  24,
  20,
  () =>
    path('M5 3Q13 -2 20 4Q26 11 19 17Q9 22 3 16Q-2 9 5 3z', '#c3bfc4') +
    path('M5 3Q13 -2 19 4Q21 9 14 12Q5 14 2 9Q2 5 5 3z', '#fff'),
);
export const SCRAP = sprite(
  'scrap',
  30,
  24,
  () => path('M2 5L26 0L30 15L22 24L6 21L0 14z', '#c8c2c2') + path('M2 5L26 0L28 9L3 15z', '#fff'),
);
export const DROP = sprite(
  'drop',
  18,
  26,
  () =>
    path('M9 0Q18 12 18 18Q17 26 9 26Q1 26 0 18Q0 12 9 0z', '#dcdce4') +
    path('M8 6Q4 13 4 18Q5 22 8 22Q4 14 8 6z', '#fff'),
);
/** A wet splash on the ground, seen at an angle. */
export const SPLAT = sprite(
  'splat',
  140,
  78,
  () =>
    path(
      'M30 30Q20 12 42 14Q54 0 70 10Q92 -2 98 16Q122 12 116 32Q138 40 118 50Q116 68 94 62Q82 80 64 66Q44 76 38 60Q12 62 22 46Q6 36 30 30z',
      '#d9d9e0',
    ) +
    ellipse(12, 62, 8, 5, '#d9d9e0') +
    ellipse(131, 18, 7, 4.5, '#d9d9e0') +
    path('M38 34Q34 20 52 22Q66 10 78 18Q60 20 54 30Q44 30 38 34z', '#fff'),
  1.5,
);
export const STAR = sprite('sparkle', 44, 44, () =>
  path('M22 0Q24.500 19.500 44 22Q24.500 24.500 22 44Q19.500 24.500 0 22Q19.500 19.500 22 0z', '#fff'),
);
export const DISC = sprite('disc', 96, 96, () => ellipse(48, 48, 46, 46, '#fff'), 1);
/** A round particle of light or dust. */
export const DOT = sprite('dot', 16, 16, () => shadedEllipse(8, 8, 7.5, 7.5, '#e8e8ec'));

/** A whirl with five arms. It looks the same after a fifth of a turn. */
export const WHIRL = sprite(
  'whirl',
  220,
  220,
  () => {
    const id = uniqueId();
    const arm = (thickness: number, from: number, to: number): string => {
      const side = (sign: number): string[] =>
        Array.from({ length: 15 }, (_, i) => {
          const t = i / 14;
          const r = from + (to - from) * t + sign * thickness * Math.sin(Math.PI * t) ** 0.8;
          const a = 2.5 * t ** 0.8;
          return `${(Math.cos(a) * r).toFixed(1)} ${(Math.sin(a) * r).toFixed(1)}`;
        });
      return path(`M${[...side(1), ...side(-1).reverse()].join('L')}z`, `url(#${id})`);
    };
    return (
      `<defs><radialGradient id="${id}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="108">` +
      `<stop offset=".1" stop-color="#fff"/><stop offset=".7" stop-color="#fff" stop-opacity=".7"/>` +
      `<stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>` +
      [0, 72, 144, 216, 288]
        .map((a) => placed(110, 110, arm(7, 14, 104), 1, a) + placed(110, 110, arm(3, 26, 96), 1, a + 32))
        .join('')
    );
  },
  1,
);

/** A lightning bolt with a coloured halo. Its branches are thinner than its trunk. */
const zigzag = (trunk: string, branches: string, halo: string): string => {
  const id = uniqueId();
  return (
    `<defs><filter id="${id}" x="-1" y="-1" width="3" height="3"><feGaussianBlur stdDeviation="5"/></filter></defs>` +
    `<g filter="url(#${id})">${line(trunk + branches, halo, 10)}</g>` +
    line(branches, halo, 4) +
    line(trunk, halo, 7.5) +
    line(branches, '#fff', 1.6) +
    line(trunk, '#fff', 3.6)
  );
};
export const BOLT = sprite('bolt', 90, 300, () =>
  zigzag(
    'M58 4L44 38L56 50L36 96L55 112L32 158L50 172L34 214L50 226L40 262L45 292',
    'M36 96L18 122L24 134L12 154M55 112L72 134L66 146L78 164M34 214L20 232L23 244',
    '#7fa8ff',
  ),
);
/** A horizontal lightning bolt from left to right. */
export const ELECTRIC_ARC = sprite('arc', 132, 84, () =>
  zigzag('M12 42L30 32L42 48L58 30L72 50L86 36L100 46L120 40', 'M42 48L52 62L64 64M58 30L72 20L86 24', '#58c8ff'),
);

export const CRACK = sprite(
  'crack',
  170,
  90,
  () =>
    line(
      'M85 45L62 34L44 40L20 28M62 34L56 18M85 45L104 30L128 34L150 20M104 30L100 14M85 45L92 66L80 82M92 66L118 74M85 45L58 60L34 58L16 68',
      '#fff',
      4,
    ),
  1.5,
);

export const BEE = sprite(
  'bee',
  22,
  18,
  () =>
    ellipse(13, 5, 5, 6, '#e9f6ff', 'opacity=".85" transform="rotate(24 13 5)"') +
    shadedEllipse(11, 11, 9, 6, '#ffc62e') +
    path('M9 5.500Q7 11 9 16.500L12 17Q10 11 12 5.200zM15 6Q14 11 15 16L18 14Q17.500 11 18 8z', '#4a3420') +
    ellipse(4.5, 10, 1.3, 1.3, '#33251a'),
);
/** A bad smell, drawn as a wavy line. */
export const STENCH = sprite('vapour', 26, 64, () => line('M13 60Q-2 46 13 34T13 6', '#fff', 6, 'opacity=".9"'));
export const ORB = sprite(
  'orb',
  44,
  44,
  () =>
    radial(
      44,
      [
        [0.35, 1],
        [0.62, 0.9],
        [1, 0],
      ],
      '#5fd2ff',
    ) + ellipse(22, 22, 11, 11, '#fff'),
);
/**
 * Rings around a dot. There are no crosshair lines because a rotating cross could be mistaken for a real-world emblem.
 */
export const CROSSHAIR = sprite('aim', 92, 92, () => {
  const rings = (color: string, more: number): string =>
    `<g fill="none" stroke="${color}"><circle cx="46" cy="46" r="38" stroke-width="${5 + more}"/>` +
    `<circle cx="46" cy="46" r="21" stroke-width="${4 + more}" stroke-dasharray="16.5 5.49"/></g>` +
    ellipse(46, 46, 5 + more / 2, 5 + more / 2, color);
  return rings('#fff', 4) + rings('#ff4a34', 0);
});

/** The arc-shaped trail of a blade. It rises to the right. */
export const SLASH = sprite('slash', 150, 90, () => {
  const [defs, fill] = gradient(['#fff0', '#fff', [0.9, '#fff'], '#fff0'], [0, 0, 1, 0]);
  return defs + path('M2 74Q54 -8 148 18Q78 14 2 74z', fill);
});
export const PLUS = sprite('plus', 34, 34, () => {
  const [defs, fill] = gradient(['#b4f57e', '#4fb52e']);
  return (
    defs +
    path(
      'M12 2h10q2 0 2 2v6h6q2 0 2 2v10q0 2 -2 2h-6v6q0 2 -2 2h-10q-2 0 -2 -2v-6h-6q-2 0 -2 -2v-10q0 -2 2 -2h6v-6q0 -2 2 -2z',
      '#2e7a22',
      'opacity=".55" transform="translate(0 2)"',
    ) +
    path(
      'M12 1h10q2 0 2 2v6h6q2 0 2 2v10q0 2 -2 2h-6v6q0 2 -2 2h-10q-2 0 -2 -2v-6h-6q-2 0 -2 -2v-10q0 -2 2 -2h6v-6q0 -2 2 -2z',
      fill,
    ) +
    path('M12 3h8v2h-8zM3 11h7v2h-7z', '#f2ffe4', 'opacity=".8"')
  );
});
/** A rounded five-pointed star. Several of them circle over the head of a stunned unit. */
export const GOLD_STAR = sprite('goldStar', 36, 36, () => {
  const [defs, fill] = gradient(['#fff2a0', '#ffbf2e'], [0.2, 0, 0.8, 1]);
  const outline = `M${starPoints(18, 18.5, 14, 7.2 / 14)}z`;
  return (
    defs +
    path(outline, '#c47a12', 'stroke="#c47a12" stroke-width="6" stroke-linejoin="round" transform="translate(0 1.4)"') +
    path(outline, fill, `stroke="${fill}" stroke-width="4.4" stroke-linejoin="round"`)
  );
});
/** A bubble with a transparent middle and a bright edge. */
export const BUBBLE = sprite(
  'bubble',
  170,
  170,
  () => {
    const id = uniqueId();
    return (
      `<defs><radialGradient id="${id}"><stop offset=".4" stop-color="#fff" stop-opacity=".08"/><stop offset=".8" stop-color="#fff" stop-opacity=".3"/>` +
      `<stop offset=".95" stop-color="#fff" stop-opacity=".85"/><stop offset="1" stop-color="#fff" stop-opacity=".2"/></radialGradient></defs>` +
      `<circle cx="85" cy="85" r="83" fill="url(#${id})"/>` +
      path('M24 62Q36 26 74 18Q50 34 38 66Q30 76 24 62z', '#fff', 'opacity=".8"') +
      path('M138 120Q126 138 110 146Q124 130 130 116z', '#fff', 'opacity=".5"')
    );
  },
  1.5,
);
export const HEXAGON = sprite('hex', 60, 54, () =>
  path(
    'M16 3H44L57 27L44 51H16L3 27z',
    '#fff',
    'fill-opacity=".22" stroke="#fff" stroke-width="3.4" stroke-linejoin="round"',
  ),
);
export const RISING_ARROW = sprite('gust', 26, 78, () => {
  const [defs, fill] = gradient(['#fff', '#fff0']);
  return defs + path('M13 0L26 16L20 17L18 78H8L6 17L0 16z', fill);
});

/** A white rectangle. Tinted and stretched, it colours the whole view. */
export const WHITE_RECT = sprite('sheet', 16, 16, () => `<rect width="16" height="16" fill="#fff"/>`, 1);
/** A white rectangle that is more transparent in the middle. */
export const VIGNETTE = sprite(
  'vignette',
  240,
  240,
  () => {
    const id = uniqueId();
    return (
      `<defs><radialGradient id="${id}"><stop offset="0" stop-color="#fff" stop-opacity=".2"/><stop offset=".12" stop-color="#fff" stop-opacity=".28"/>` +
      `<stop offset=".3" stop-color="#fff" stop-opacity=".74"/><stop offset=".5" stop-color="#fff"/></radialGradient></defs>` +
      `<rect width="240" height="240" fill="url(#${id})"/>`
    );
  },
  1,
);
export const RAYS = sprite(
  'rays',
  260,
  260,
  () => {
    const fan = (firstAngle: number, halfWidth: number, radius: number): string => {
      const id = uniqueId();
      const rays = Array.from({ length: 6 }, (_, i) => {
        const a = `rotate(${firstAngle + i * 60} 130 130)`;
        return `<path transform="${a}" d="M130 130L${130 - halfWidth} ${130 - radius}H${130 + halfWidth}z" fill="url(#${id})"/>`;
      });
      return (
        `<defs><radialGradient id="${id}" gradientUnits="userSpaceOnUse" cx="130" cy="130" r="${radius}"><stop offset=".16" stop-color="#fff"/>` +
        `<stop offset=".55" stop-color="#fff" stop-opacity=".5"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>` +
        rays.join('')
      );
    };
    return fan(0, 19, 130) + fan(30, 10, 104);
  },
  1,
);
/** A horizontal band that fades out at both ends. */
export const BAND = sprite(
  'band',
  190,
  30,
  () => {
    const [defs, fill] = gradient(['#fff0', [0.16, '#fff'], [0.84, '#fff'], '#fff0'], [0, 0, 1, 0]);
    return `${defs}<rect width="190" height="30" fill="${fill}"/>`;
  },
  1,
);
export const BLACK_FLAME = sprite('blackFlame', 48, 70, () => flame(['#4a2a78', '#150a24'], '#7c3fd0', '#d9a4ff'));
