/**
 * Projectiles, sword waves, laser beams and muzzle flashes of the player's weapons. Muzzle flashes point left, and
 * everything else points right.
 */
import type { Key } from '../../src/engine/skeleton/data';
import { gradient, uniqueId } from '../kit';
import { EASE_IN, EASE_IN_OUT, EASE_OUT, OVERSHOOT, STEPPED } from '../rig/keyframes';
import type { Part, Picture, SkeletonSource } from '../source';
import { gradientRect, disc, outlined, lightSource, MATERIAL, gradientPath } from './materials';

/**
 * The same name gives the file name under `img/bullet/`, so renaming a bullet also moves its
 * picture. The drawing is passed as a finished string, which means it is built as soon as the
 * module loads.
 */
const bullet = (name: string, w: number, h: number, svg: string): Picture => ({
  path: `img/bullet/${name}`,
  bundle: 'async',
  w,
  h,
  atlas: 'shots',
  overflow: true,
  svg,
});

/** A streak of light with a bright head on the right and a tail that fades to the left. */
function streak(w: number, thickness: number, color: string, core = '#fff'): string {
  // Prefix of the two gradient ids below. Several streaks can end up in one SVG document, where a
  // shared id would give one streak the colours of another.
  const id = uniqueId();
  // Streaks are laid out for a picture 24 high. A caller with a taller picture has to centre the
  // streak itself: `bullet_12` is 30 high and shifts it down by (30 - 24) / 2 = 3.
  const h = 24;
  // The outline starts as a point at `from` on the centre line, widens towards the right and
  // closes with a half circle of radius `t`. With w = 64 and t = 4 the half circle runs from (60,
  // 8) to (60, 16) and touches the right edge at x = 64. `t` may not exceed `h / 2`, or the shape
  // leaves the picture.
  const drop = (t: number, from: number): string =>
    `M${from} ${h / 2}Q${w * 0.6} ${h / 2 - t} ${w - t} ${h / 2 - t}A${t} ${t} 0 0 1 ${w - t} ${h / 2 + t}Q${w * 0.6} ${h / 2 + t} ${from} ${h / 2}Z`;
  // `to` is the suffix of the gradient's id and must match the `url(#…)` references below. The
  // stops are relative to the box of the filled shape, so each layer fades over its own length and
  // is opaque for its last quarter.
  const fade = (c: string, to: string): string => {
    const f = `${id}${to}`;
    return `<linearGradient id="${f}"><stop offset="0" stop-color="${c}" stop-opacity="0"/><stop offset=".75" stop-color="${c}"/></linearGradient>`;
  };
  // Three layers, from back to front: a faint wide glow, the coloured body and a thin core that
  // starts at 40% of the width. The glow is capped at half the height: a thickness of 8 would give
  // 13.6, which becomes 12.
  return (
    `<defs>${fade(color, 'a')}${fade(core, 'b')}</defs>` +
    `<g opacity=".4"><path d="${drop(Math.min(thickness * 1.7, h / 2), 0)}" fill="url(#${id}a)"/></g>` +
    `<path d="${drop(thickness, w * 0.08)}" fill="url(#${id}a)"/><path d="${drop(thickness * 0.5, w * 0.4)}" fill="url(#${id}b)"/>`
  );
}

/**
 * Gives the solid parts of a shell one common outline. Flames are drawn before this call and not
 * passed to it, so they stay behind the body and get no outline.
 */
const metal = (shape: string): string =>
  outlined(shape, { outlineColor: '#2c2733', outlineScale: 0.7, gapFillRadius: 0.6, shadow: false });

/**
 * The exhaust of a shell. (x, y) is the middle of its base and the tip lies `length` to the left,
 * so `flame(18, 18, 17, 6)` ends at x = 1. The base bulges to the right by `halfWidth`, which lets
 * the body drawn over it hide the seam. The pale inner flame has 60% of the length and half the
 * width.
 */
const flame = (x: number, y: number, length: number, halfWidth: number): string =>
  gradientPath(
    `M${x} ${y - halfWidth}Q${x - length * 0.5} ${y - halfWidth * 1.2} ${x - length} ${y}Q${x - length * 0.5} ${y + halfWidth * 1.2} ${x} ${y + halfWidth}A${halfWidth} ${halfWidth} 0 0 0 ${x} ${y - halfWidth}Z`,
    ['#ffb24a', '#ff5a2b'],
    [1, 0, 0, 0],
  ) +
  gradientPath(
    `M${x} ${y - halfWidth * 0.5}Q${x - length * 0.3} ${y - halfWidth * 0.6} ${x - length * 0.6} ${y}Q${x - length * 0.3} ${y + halfWidth * 0.6} ${x} ${y + halfWidth * 0.5}A${halfWidth * 0.5} ${halfWidth * 0.5} 0 0 0 ${x} ${y - halfWidth * 0.5}Z`,
    ['#fff8d0', '#ffd34a'],
    [1, 0, 0, 0],
  );

/**
 * The width given to `streak` has to equal the width of the picture. If it were smaller, the head
 * would stop short of the right edge, and if it were larger, the head would be outside the
 * picture.
 */
export const bullets: Picture[] = [
  // Bullets of rifles, sniper rifles, shotguns and laser guns, followed by those of all guns of quality 5, 7 and 6.
  bullet('bullet_1', 64, 24, streak(64, 4, '#ffc23d')),
  bullet('bullet_2', 100, 24, streak(100, 4.5, '#ffe9a8')),
  bullet('bullet_3', 34, 24, streak(34, 4.5, '#ff9a3c')),
  bullet('bullet_4', 78, 24, streak(78, 4, '#7cc8ff')),
  bullet('bullet_5', 80, 24, streak(80, 5.5, '#ffb31f')),
  bullet('bullet_13', 92, 24, streak(92, 6, '#3fe6e0')),
  bullet('bullet_14', 86, 24, streak(86, 6, '#ff5138')),
  // Bomb, with its tip to the right
  bullet(
    'bullet_6',
    66,
    36,
    flame(18, 18, 17, 6) +
      metal(
        gradientPath('M14 6L24 12V24L14 30L18 18Z', MATERIAL.red) +
          gradientPath('M20 9H44Q58 10 64 18Q58 26 44 27H20Z', MATERIAL.green) +
          gradientPath('M46 9.500Q58 11 64 18Q58 25 46 26.500Z', MATERIAL.red) +
          gradientRect(28, 9, 5, 18, MATERIAL.gold, 0),
      ),
  ),
  // Bullet and shell of the robotic arm, and the incendiary shell of a rifle skill
  bullet('bullet_7', 70, 24, streak(70, 5, '#ff8a3c')),
  bullet(
    'bullet_8',
    72,
    30,
    flame(34, 15, 32, 8) +
      metal(
        gradientRect(28, 5, 26, 20, MATERIAL.iron, 5) +
          gradientPath('M52 5Q68 7 71 15Q68 23 52 25Z', MATERIAL.brass) +
          gradientRect(34, 5, 4, 20, MATERIAL.red, 0),
      ),
  ),
  bullet(
    'bullet_9',
    84,
    34,
    flame(62, 17, 60, 14) + lightSource(66, 17, 17, '#ffb04a') + disc(67, 17, 8.5, ['#fffbe0', '#ff9a35']),
  ),
  // Projectiles of pets: bullets, quills and sand
  bullet('bullet_10', 60, 24, streak(60, 4.5, '#9be85f')),
  bullet('bullet_11', 74, 24, streak(74, 6, '#b98cff')),
  bullet(
    'bullet_12',
    90,
    30,
    `<g transform="translate(0,3)">${streak(90, 8, '#e8bf74', '#fff3d2')}</g>` +
      [
        [18, 6, 2.2],
        [34, 25, 2.8],
        [48, 4, 2.4],
        [60, 26, 2],
        [28, 15, 1.8],
      ]
        .map(([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}" fill="#c99a52"/>`)
        .join(''),
  ),
  // Used by two hero skills: an explosive shell and a sandstorm
  bullet(
    'monBullet_21',
    62,
    40,
    flame(42, 20, 40, 15) + lightSource(42, 20, 20, '#ff9438') + disc(42, 20, 11, ['#fff6c4', '#ff7425']),
  ),
];

/** Creates a skeleton part. Its picture is stored in the skeleton's folder. */
const part = (
  skeleton: string,
  name: string,
  bundle: Picture['bundle'],
  w: number,
  h: number,
  svg: string,
  place: Partial<Part> = {},
): Part => ({
  picture: { path: `spine/${skeleton}/${name}`, bundle, w, h, atlas: 'shots', svg },
  ...place,
});

/** A crescent-shaped sword wave, about 60 × 120. Its tips point left. */
function swordWave(n: number, [edge, body, deep]: [string, string, string]): SkeletonSource {
  const name = `bulletType/swordWave_${n}`;
  // `defs` has to be part of the same drawing as the path that uses `fill`, which is why `blade`
  // starts with it.
  const [defs, fill] = gradient(
    [
      [0, deep],
      [0.55, body],
      [1, edge],
    ],
    [0, 0, 1, 0],
  );
  // The outer curve passes through x = 66 and the inner one through x = 42, so the crescent is 24
  // thick in the middle and narrows to a point at (8, 4) and (8, 124).
  const arc = 'M8 4Q66 22 66 64Q66 106 8 124Q42 100 42 64Q42 28 8 4Z';
  const soft = uniqueId();
  // The halo's picture is 12 wider and 16 higher than the blade's, and the shape is shifted by 8
  // to leave room for the blur. The filter region is enlarged as well, because the default margin
  // of 10% would cut the blur off with a straight edge.
  const halo =
    `<defs><filter id="${soft}" x="-.5" y="-.3" width="2" height="1.6"><feGaussianBlur stdDeviation="6"/></filter></defs>` +
    `<path d="${arc}" transform="translate(8,8)" fill="${body}" filter="url(#${soft})"/>`;
  // The white inner crescent spans x = 56 to 64 in the middle. That leaves 14 units of colour on
  // the inner side and a rim of 2 units on the outer side.
  const blade = `${defs}<path d="${arc}" fill="${fill}"/><path d="M20 12Q64 30 64 64Q64 98 20 116Q56 94 56 64Q56 34 20 12Z" fill="#fff" opacity=".85"/>`;
  // The blade and its echo use this same part, so a change to its picture or placement affects
  // both.
  const crescent = part(name, 'blade', 'async', 72, 128, blade);
  // The first and last values are equal, so the clip can repeat without a jump. `low` may also be
  // above 1: the blade gets 0.94 for its height and 1.1 for its width, so it widens while it
  // flattens.
  const flicker = (low: number): Key[] => [
    [0, 1, EASE_IN_OUT],
    [0.15, low, EASE_IN_OUT],
    [0.3, 1],
  ];
  // Slots and parents refer to bones by their position in `bones`, so reordering the bones means
  // updating these numbers. `parts` is keyed by slot and then by attachment, which is why the echo
  // slot holds an attachment called "blade". The halo sits on the blade's bone and therefore
  // scales with it.
  return {
    path: `spine/${name}`,
    bundle: 'async',
    width: 60,
    height: 120,
    bones: [
      { name: 'root', parent: -1 },
      { name: 'echo', parent: 0, x: -16, scaleX: 0.8, scaleY: 0.86 },
      { name: 'blade', parent: 0 },
    ],
    slots: [
      { name: 'halo', bone: 2, attachment: 'halo', alpha: 0.8, additive: true },
      { name: 'echo', bone: 1, attachment: 'blade', alpha: 0.35 },
      { name: 'blade', bone: 2, attachment: 'blade' },
    ],
    parts: {
      halo: { halo: part(name, 'halo', 'async', 84, 144, halo) },
      echo: { blade: crescent },
      blade: { blade: crescent },
    },
    clips: {
      animation: {
        duration: 0.3,
        bones: {
          blade: { sy: flicker(0.94), sx: flicker(1.1) },
          echo: {
            x: [
              [0, 6, EASE_OUT],
              [0.3, -14],
            ],
            sy: [
              [0, 1],
              [0.3, 0.82],
            ],
          },
        },
        slots: {
          echo: {
            alpha: [
              [0, 1],
              [0.3, 0.2],
            ],
          },
          halo: { alpha: flicker(0.6) },
        },
      },
    },
  };
}

/**
 * `length` and `muzzle` are distances, `charge` and `end` are times. The clip also has keys at
 * `charge + 0.16`, which is 0.42 here, so `end` must stay later than that to keep the keys in
 * order.
 */
const BEAM = { length: 1000, muzzle: 46, charge: 0.26, end: 0.52 };

/**
 * A laser beam. It charges at the muzzle, is brightest when the damage is dealt, and disappears before the next shot.
 */
function laserBeam(n: number, color: string, core: string): SkeletonSource {
  const name = `specialBullet/laserBeam_${n}`;
  const id = uniqueId();
  // The colours change only from top to bottom, so a picture 16 wide is enough and the part
  // stretches it to the full length. The stops mirror each other around the white centre at .5.
  const ray =
    `<defs><linearGradient id="${id}" x2="0" y2="1"><stop offset="0" stop-color="${color}" stop-opacity="0"/>` +
    `<stop offset=".3" stop-color="${color}" stop-opacity=".75"/><stop offset=".42" stop-color="${core}"/><stop offset=".5" stop-color="#fff"/>` +
    `<stop offset=".58" stop-color="${core}"/><stop offset=".7" stop-color="${color}" stop-opacity=".75"/>` +
    `<stop offset="1" stop-color="${color}" stop-opacity="0"/></linearGradient></defs><rect width="16" height="48" fill="url(#${id})"/>`;
  const { charge, end } = BEAM;
  // The stepped key keeps the ray hidden until `charge`, where it appears at full strength at
  // once. An interpolated key would let it fade in while the orb is still charging. It stays
  // opaque until 0.42 and is gone at 0.52.
  const rayAlpha: Key[] = [
    [0, 0, STEPPED],
    [charge, 1],
    [charge + 0.16, 1, EASE_IN],
    [end, 0],
  ];
  // The ray's part is moved by half its length, so its left end stays at the muzzle. Only `sy` is
  // animated for the ray, which changes its thickness but never its reach. The orb grows during
  // the charge, peaks shortly after it and turns throughout the clip.
  return {
    path: `spine/${name}`,
    bundle: 'async',
    width: BEAM.length,
    height: 40,
    bones: [
      { name: 'root', parent: -1 },
      { name: 'muzzle', parent: 0, x: BEAM.muzzle },
      { name: 'ray', parent: 1 },
      { name: 'orb', parent: 1 },
    ],
    slots: [
      { name: 'ray', bone: 2, attachment: 'ray' },
      { name: 'orb', bone: 3, attachment: 'orb', additive: true },
    ],
    parts: {
      ray: { ray: part(name, 'ray', 'async', 16, 48, ray, { x: BEAM.length / 2, width: BEAM.length, height: 48 }) },
      orb: { orb: part(name, 'orb', 'async', 64, 64, lightSource(32, 32, 32, color) + lightSource(32, 32, 15, core)) },
    },
    clips: {
      animation: {
        duration: end,
        bones: {
          ray: {
            sy: [
              [0, 0.1, STEPPED],
              [charge, 0.25, OVERSHOOT],
              [charge + 0.07, 1],
              [charge + 0.16, 0.85, EASE_IN],
              [end, 0.1],
            ],
          },
          orb: {
            sx: [
              [0, 0.1, EASE_OUT],
              [charge, 0.75, EASE_OUT],
              [charge + 0.05, 1.25],
              [end, 0.2],
            ],
            sy: [
              [0, 0.1, EASE_OUT],
              [charge, 0.75, EASE_OUT],
              [charge + 0.05, 1.25],
              [end, 0.2],
            ],
            r: [
              [0, 0],
              [end, 240],
            ],
          },
        },
        slots: {
          ray: { alpha: rayAlpha },
          orb: {
            alpha: [
              [0, 0.4],
              [charge, 1],
              [charge + 0.16, 1],
              [end, 0],
            ],
          },
        },
      },
    },
  };
}

/** The game scales muzzle flashes by this factor. */
const FLASH_SCALE = 3;

interface MuzzleFlashOptions {
  /**
   * Colour of the glow and the outer flames. The cores have fixed pale colours.
   */
  color: string;
  /** Length and half the width of the middle flame, at the size shown in the game. */
  length: number;
  halfWidth: number;
  /** Angles of the side flames in degrees, relative to the middle flame. */
  sideAngles: number[];
  /**
   * Adds a drifting puff of smoke and lengthens the clip from 0.12 to 0.2.
   */
  hasSmoke?: boolean;
}

/** The muzzle flash of a gun that points left. */
export function muzzleFlash(
  n: number | string,
  { color, length, halfWidth, sideAngles, hasSmoke }: MuzzleFlashOptions,
): SkeletonSource {
  const name = `bulletEffect/qiankou${n}`;
  // The muzzle is at the centre of a square picture, so a side flame fits at any angle, even
  // pointing backwards. A length of 30 gives 72, which leaves 6 units beyond the tip.
  const size = 2 * length + 12;
  // A flame of length `l` that points left and is then turned by `a` degrees around the centre. It
  // starts 3 units to the right of the centre so that the bases of all flames overlap. The curve
  // reaches half the height of its control point: t = 10 puts that at 15, and the flame extends
  // 7.5 to each side.
  const flameShape = (l: number, t: number, a: number, c: string): string =>
    `<path transform="rotate(${a} ${size / 2} ${size / 2})" d="M${size / 2 + 3} ${size / 2}Q${size / 2 - l * 0.25} ${size / 2 - t * 1.5} ${size / 2 - l} ${size / 2}Q${size / 2 - l * 0.25} ${size / 2 + t * 1.5} ${size / 2 + 3} ${size / 2}Z" fill="${c}"/>`;
  // The pale cores of the side flames come after the coloured middle flame, which would otherwise
  // cover their bases.
  const fire =
    lightSource(size / 2, size / 2, length * 0.55, color) +
    sideAngles.map((a) => flameShape(length * 0.62, halfWidth * 0.7, a, color)).join('') +
    flameShape(length, halfWidth, 0, color) +
    sideAngles.map((a) => flameShape(length * 0.36, halfWidth * 0.36, a, '#fff6d0')).join('') +
    flameShape(length * 0.66, halfWidth * 0.5, 0, '#fffbe8');
  // The picture keeps its full resolution while the part is made smaller by the factor the game
  // later applies. A picture of 72 is placed at 24 and appears at 72 again.
  const drawnSize = (w: number): Partial<Part> => ({ width: w / FLASH_SCALE, height: w / FLASH_SCALE });
  // The opacity is set on the group, not on each disc, so the overlaps of the discs don't show.
  const puff = `<g opacity=".55">${disc(14, 16, 9, MATERIAL.stone)}${disc(22, 13, 8, MATERIAL.stone)}${disc(23, 21, 7, MATERIAL.stone)}</g>`;
  // The smoke bone exists even without smoke, which keeps the bone numbers fixed. The smoke's
  // slot, part and keys all depend on `hasSmoke` and have to be added or left out together. The
  // fire is gone at 0.12, and the smoke fades until 0.2.
  return {
    path: `spine/${name}`,
    bundle: 'resRemote',
    width: size / FLASH_SCALE,
    height: size / FLASH_SCALE,
    bones: [
      { name: 'root', parent: -1 },
      { name: 'fire', parent: 0 },
      { name: 'smoke', parent: 0, x: -5 },
    ],
    slots: [
      ...(hasSmoke ? [{ name: 'smoke', bone: 2, attachment: 'smoke', alpha: 0.8 }] : []),
      { name: 'fire', bone: 1, attachment: 'fire', additive: true },
    ],
    parts: {
      fire: { fire: part(name, 'fire', 'resRemote', size, size, fire, drawnSize(size)) },
      ...(hasSmoke ? { smoke: { smoke: part(name, 'smoke', 'resRemote', 32, 32, puff, drawnSize(32)) } } : {}),
    },
    clips: {
      animation: {
        duration: hasSmoke ? 0.2 : 0.12,
        bones: {
          fire: {
            sx: [
              [0, 0.45, EASE_OUT],
              [0.04, 1.1],
              [0.12, 0.7],
            ],
            sy: [
              [0, 1.1],
              [0.04, 0.95],
              [0.12, 0.4],
            ],
          },
          ...(hasSmoke
            ? {
                smoke: {
                  x: [
                    [0, 0, EASE_OUT],
                    [0.2, -7],
                  ],
                  sx: [
                    [0, 0.5],
                    [0.2, 1.5],
                  ],
                  sy: [
                    [0, 0.5],
                    [0.2, 1.5],
                  ],
                },
              }
            : {}),
        },
        slots: {
          fire: {
            alpha: [
              [0, 1],
              [0.06, 1, EASE_IN],
              [0.12, 0],
            ],
          },
          ...(hasSmoke
            ? {
                smoke: {
                  alpha: [
                    [0, 0],
                    [0.05, 1],
                    [0.2, 0],
                  ],
                },
              }
            : {}),
        },
      },
    },
  };
}

/**
 * The number becomes part of each skeleton's path, so it must be unique within its kind. The angle
 * of 180 in the last flash adds a flame that points backwards.
 */
export const shotSkeletons: SkeletonSource[] = [
  swordWave(1, ['#f4fbff', '#9fd0ff', '#4f7fd0']),
  swordWave(2, ['#fff3cf', '#ff9a4a', '#d6302a']),
  swordWave(3, ['#eafffd', '#5ff0e6', '#8a5cf0']),
  laserBeam(1, '#ff7a3c', '#ffe08a'),
  laserBeam(2, '#4f9dff', '#b8f4ff'),
  muzzleFlash(1, { color: '#ffb031', length: 30, halfWidth: 7, sideAngles: [-42, 42] }),
  muzzleFlash(2, { color: '#ffd56a', length: 46, halfWidth: 7, sideAngles: [-78, 78] }),
  muzzleFlash(3, { color: '#ff8a2b', length: 36, halfWidth: 10, sideAngles: [-32, 32, -62, 62], hasSmoke: true }),
  muzzleFlash(4, { color: '#6fd0ff', length: 26, halfWidth: 8, sideAngles: [-60, 60, 180] }),
];
