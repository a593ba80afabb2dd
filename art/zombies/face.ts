/** Heads of zombies. The neck is at (0, 0), the y axis points down, and the face looks to the left. */
import { uniqueId } from '../kit';
import { shape } from '../rig';
import type { Shape } from '../rig';
import { darken, softSpot, line, lighten, mix, ellipse, path } from '../shapes';

/**
 * Base tones from which the shading of the head is derived with `lighten`, `darken` and `mix`.
 * `ZombieFace.skin` is a plain string, so a colour outside this table works too.
 */
export const SKIN = {
  moss: '#86b58c',
  teal: '#76aaa3',
  clay: '#a3a07e',
  lilac: '#9b93b8',
  ash: '#9aa6b0',
  ice: '#8fc1da',
  bile: '#aab766',
  rust: '#b08a74',
} as const;

export type Eyes = 'wide' | 'tired' | 'mad' | 'hollow' | 'red';

export interface ZombieFace {
  skin: string;
  eyes?: Eyes;
  /** Factor for the width of cheeks and jaw, 1 by default. */
  jaw?: number;
  /**
   * Drawn inside the outline of the skull, and left out when `covered` is 'all'.
   */
  mark?: 'stitch' | 'scar' | 'spots' | 'none';
  /** Colour of the eyebrows. By default, there are none. */
  brows?: string;
  /** The part of the face that is hidden by a mask or a helmet, and therefore not drawn. */
  covered?: 'mouth' | 'all';
}

/**
 * Returns the gradient's definition and the fill that refers to it. The caller has to output both,
 * or the fill points to nothing. Each call takes a new id, so gradients of several heads in one
 * document don't replace each other.
 */
const radial = (inner: string, mid: string, outer: string, cx = 0.36, cy = 0.3, r = 0.8): [string, string] => {
  const id = uniqueId();
  return [
    `<radialGradient id="${id}" cx="${cx}" cy="${cy}" r="${r}"><stop offset="0" stop-color="${inner}"/>` +
      `<stop offset=".55" stop-color="${mid}"/><stop offset="1" stop-color="${outer}"/></radialGradient>`,
    `url(#${id})`,
  ];
};

/** The outline of the skull. `jaw` is a factor for the width of cheeks and chin. */
export const skull = (jaw = 1): string => {
  // Scales around x = -3, the middle of the face, which stays in place. With a jaw of 1.2, 42
  // becomes 45 × 1.2 - 3 = 51 and -42 becomes -50. The cranium uses fixed numbers, so eyes, hair
  // and ears still fit at other jaw widths.
  const x = (n: number): number => Math.round((n + 3) * jaw - 3);
  return (
    `M-49 -54C-49 -88 -31 -100 -3 -100C26 -100 43 -86 43 -56C43 -46 ${x(42)} -30 ${x(32)} -15C${x(25)} 0 ${x(10)} 5 -6 5` +
    `C${x(-20)} 5 ${x(-35)} -1 ${x(-42)} -18C${x(-47)} -30 -49 -42 -49 -54Z`
  );
};

/**
 * For 'hollow' the roles shift: the first colour fills a dark hole, and the second is a glow
 * inside it.
 */
const IRIS: Record<Eyes, [ball: string, iris: string]> = {
  wide: ['#fff6cf', '#f08a2c'],
  tired: ['#f4ecc4', '#d9853a'],
  mad: ['#fff3a8', '#e2492f'],
  hollow: ['#1b1626', '#ffe27a'],
  red: ['#ffd0b8', '#ff2f2f'],
};

/**
 * `r` is the radius of the eyeball, and the socket extends about 5 units beyond it. `side` changes
 * the size of calm pupils and the slant of angry lids.
 */
export function eye(x: number, y: number, r: number, kind: Eyes, skin: string, side: 'far' | 'near'): string {
  const isNear = side === 'near';
  const [white, iris] = IRIS[kind];
  const deep = mix(darken(skin, 0.5), '#4a2348', 0.35);
  const socket = ellipse(x, y + 1.5, r + 5, r + 4.5, deep, 'opacity=".6"');
  // Hollow eyes end here, without iris, pupil, lid or halo, so `side` makes no difference to them.
  if (kind === 'hollow') {
    return (
      socket +
      ellipse(x, y, r + 1, r + 1, white) +
      softSpot(x, y, r, r, iris, 0.9) +
      ellipse(x - 1, y, 3.4, 3.4, '#fffbe0')
    );
  }
  const [defs, fill] = radial('#ffffff', white, mix(white, '#c79a5a', 0.5));
  // Angry eyes get the same small pupil on both sides. Otherwise the far pupil is smaller than the
  // near one, which adds depth to the turned head.
  const pupil = kind === 'mad' || kind === 'red' ? 2.6 : isNear ? 4 : 3;
  // Iris and pupil are shifted to the left of the ball's centre, so the zombie looks where its
  // face points. The highlight scales with the ball: at r = 12 it lies 5.4 units up and to the
  // left, with a radius of 2.4.
  const ball =
    `${defs}${ellipse(x, y, r, r, fill)}` +
    ellipse(x - 2.5, y + 1, r * 0.52, r * 0.52, iris) +
    ellipse(x - 3, y + 1, pupil, pupil, '#2a1630') +
    ellipse(x - r * 0.45, y - r * 0.45, r * 0.2, r * 0.2, '#fff', 'opacity=".9"');
  const halo = kind === 'red' ? softSpot(x, y, r * 2.1, r * 2.1, '#ff4a3a', 0.55) : '';
  // Tired eyes have half-closed lids, and angry ones have slanted lids.
  const lid =
    kind === 'tired'
      ? path(
          `M${x - r - 2} ${y + 1}A${r + 2} ${r + 2} 0 0 1 ${x + r + 2} ${y + 1}Q${x} ${y - 5} ${x - r - 2} ${y + 1}Z`,
          darken(skin, 0.14),
        )
      : kind === 'mad' || kind === 'red'
        ? path(
            isNear
              ? `M${x - r - 3} ${y - 1}L${x + r + 2} ${y - r - 1}L${x + r} ${y - r - 6}L${x - r - 2} ${y - r - 5}Z`
              : `M${x - r - 2} ${y - r}L${x + r + 3} ${y - 1}L${x + r + 1} ${y - r - 5}L${x - r} ${y - r - 6}Z`,
            darken(skin, 0.22),
          )
        : '';
  // The halo has to lie at the bottom and the lid on top, since the lid covers part of the
  // finished ball. Angry lids slope down towards the nose: the near one is low on its left, the
  // far one on its right, which together make a frown.
  return halo + socket + ball + lid;
}

/**
 * The minus sign before the y of the stitches is part of the text, so `77 - i * 5` must stay
 * positive. The three threads start at (18, -77), (24, -72) and (30, -67) and each cross the seam
 * upwards to the right.
 */
const MARKS = {
  none: '',
  stitch:
    line('M16 -84L34 -68', '#3b2748', 2.6) +
    [0, 1, 2].map((i) => line(`M${18 + i * 6} -${77 - i * 5}l6 -6`, '#3b2748', 2.4)).join(''),
  scar: line('M24 -34L36 -22', '#7d2f45', 4) + line('M24 -34L36 -22', '#c9546a', 1.8),
  spots:
    ellipse(28, -30, 4, 3, '#000', 'opacity=".16"') +
    ellipse(22, -20, 2.6, 2, '#000', 'opacity=".16"') +
    ellipse(-36, -72, 4, 3, '#000', 'opacity=".14"'),
} as const;

export function face({ skin, eyes = 'wide', jaw = 1, mark = 'none', brows, covered }: ZombieFace): string {
  const clip = uniqueId();
  const [defs, fill] = radial(lighten(skin, 0.45), skin, darken(skin, 0.42), 0.34, 0.24, 0.86);
  const [earDefs, ear] = radial(lighten(skin, 0.2), darken(skin, 0.1), darken(skin, 0.45));
  const outline = skull(jaw);
  const nearRadius = eyes === 'wide' ? 13.5 : 12;
  // Only 'all' removes features here. The mouth isn't drawn by this function in any case, because
  // it comes from `mouths`.
  const features =
    covered === 'all'
      ? ''
      : eye(-27, -52, eyes === 'wide' ? 10.5 : 11, eyes, skin, 'far') +
        eye(9, -53, nearRadius, eyes, skin, 'near') +
        path(
          'M-16 -40q-5 8 -1 10q5 1 8 -2',
          'none',
          `stroke="${darken(skin, 0.4)}" stroke-width="3" stroke-linecap="round"`,
        ) +
        (brows ? line('M-40 -69q10 -7 20 -1', brows, 5.5) + line('M-2 -71q12 -7 24 2', brows, 6) : '');
  // The ear comes before the skull, which hides its inner part. Shadows and marks are clipped to
  // the outline, so they can't spill over a narrow jaw. The features follow outside the clipped
  // group and aren't cut at the edge.
  return (
    `${defs}${earDefs}<clipPath id="${clip}"><path d="${outline}"/></clipPath>` +
    ellipse(43, -46, 8, 11, ear) +
    ellipse(44, -46, 4, 6, darken(skin, 0.5), 'opacity=".5"') +
    path(outline, fill) +
    `<g clip-path="url(#${clip})">` +
    // Shadow on the cheek and reflected light on the chin
    ellipse(30, -8, 26, 18, darken(skin, 0.5), 'opacity=".22"') +
    ellipse(-6, 9, 26, 7, lighten(skin, 0.6), 'opacity=".2"') +
    (covered === 'all' ? '' : MARKS[mark]) +
    `</g>${features}`
  );
}

const LIP = '#3a1531';
/**
 * The sides stop 2 units short of `h`, and the curved tip adds those 2: for h = 9 they are 7 long,
 * and the curve, with its control point 4 lower, reaches 2 further down.
 */
const tooth = (x: number, y: number, w: number, h: number): string =>
  `<path d="M${x} ${y}h${w}v${h - 2}q${-w / 2} 4 ${-w} 0z" fill="#f6ecc9"/>`;

/** The closed and the open mouth. They are separate parts, so that clips can switch between them. */
export const mouths = (skin: string): { mouth: Shape; wide: Shape } => ({
  mouth: shape([-32, -32, 42, 28], () => {
    const id = uniqueId();
    // The same path is the lip and the clip for the teeth. The upper teeth start above the lip and
    // the lower one ends below it, so their ends are cut along the curve and they seem to grow out
    // of the gums.
    const d = 'M-29 -20q4 -7 16 -7q13 0 19 6q1 9 -9 12q-8 2 -15 0q-10 -3 -11 -11z';
    return (
      `<clipPath id="${id}"><path d="${d}"/></clipPath><path d="${d}" fill="${LIP}" stroke="${darken(skin, 0.45)}" stroke-width="2"/>` +
      `<g clip-path="url(#${id})">${tooth(-22, -28, 7, 9)}${tooth(-6, -29, 7, 11)}${tooth(-13, -14, 6, 7)}</g>`
    );
  }),
  wide: shape([-36, -36, 50, 46], () => {
    const id = uniqueId();
    // The tongue is a whole ellipse around y = 5, close to the lower edge of the mouth. The clip
    // leaves just its upper part visible.
    const d = 'M-31 -18q3 -15 19 -15q17 0 21 15q2 16 -9 23q-11 5 -21 0q-10 -7 -10 -23z';
    return (
      `<clipPath id="${id}"><path d="${d}"/></clipPath><path d="${d}" fill="${LIP}" stroke="${darken(skin, 0.45)}" stroke-width="2.5"/>` +
      `<g clip-path="url(#${id})">${ellipse(-10, 5, 13, 9, '#c4405c')}${tooth(-25, -34, 8, 13)}${tooth(-14, -35, 8, 10)}` +
      `${tooth(-2, -35, 9, 14)}</g>`
    );
  }),
});
