/** Hair, beards and glasses. They are drawn over the face, except for `longHair`, which is behind the head. */
import { darken, line, lighten, ellipse } from '../shapes';
import { shaded } from './shading';

/**
 * Presets that serve as defaults. The functions below take any colour and derive their highlights
 * from it.
 */
export const HAIR = {
  black: '#3a3048',
  brown: '#6b4535',
  grey: '#a6a6b4',
  white: '#e3e3ea',
  red: '#a8453a',
  pink: '#f27bb0',
};

export const messyHair = (c = HAIR.black): string =>
  shaded(
    'M-52 -62C-58 -92 -44 -108 -30 -106C-34 -116 -22 -120 -14 -112C-8 -124 8 -120 10 -112C22 -120 34 -112 32 -104C48 -100 54 -78 47 -56' +
      'C46 -66 40 -74 34 -80C32 -74 26 -72 22 -74C18 -80 14 -82 10 -82C6 -74 -2 -74 -6 -80C-12 -72 -20 -72 -24 -78C-32 -76 -40 -72 -44 -60C-46 -54 -50 -54 -52 -62Z',
    c,
  ) + line('M-30 -98q10 -9 22 -8M2 -104q12 -2 20 5', lighten(c, 0.35), 3, 'opacity=".6"');

export const partedHair = (c = HAIR.black): string =>
  shaded(
    'M-51 -56C-58 -92 -36 -112 -2 -111C32 -111 50 -88 46 -50C44 -62 40 -70 34 -78C14 -76 -4 -82 -12 -92C-16 -80 -40 -80 -45 -58Z',
    c,
  ) + line('M-6 -100q18 12 36 14', lighten(c, 0.35), 3, 'opacity=".5"');

/**
 * Two patches at the sides and a few strands leave the crown bare. The strands have the plain hair
 * colour, because here they are the hair and not a highlight on it.
 */
export const combOver = (c = HAIR.black): string =>
  shaded('M44 -72C54 -62 50 -38 42 -34C38 -42 38 -60 36 -72Z', c) +
  shaded('M-50 -72C-58 -60 -52 -42 -46 -40C-42 -48 -44 -62 -42 -74Z', c) +
  line('M38 -80C20 -106 -16 -108 -40 -88M36 -88C18 -112 -14 -114 -34 -98M40 -74C28 -98 -14 -100 -46 -80', c, 4);

export function perm(c = HAIR.brown): string {
  // Centre and radius of each curl. Later curls cover earlier ones, so the last three, which are
  // lower and further in, lie in front of the outer ring.
  const curls: [number, number, number][] = [
    [-50, -58, 13],
    [-54, -78, 14],
    [-42, -96, 15],
    [-22, -108, 16],
    [2, -111, 16],
    [26, -104, 16],
    [43, -88, 15],
    [50, -67, 14],
    [50, -46, 13],
    [-20, -92, 13],
    [4, -94, 13],
    [26, -88, 12],
  ];
  // Two half arcs make a circle, starting at its left end: the first curl runs from (-63, -58) to
  // (-37, -58) and back. The highlight is measured in `r`, so it fits curls of different sizes.
  return curls
    .map(
      ([x, y, r]) =>
        shaded(`M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0z`, c) +
        line(
          `M${x - r * 0.5} ${y - r * 0.1}a${r * 0.5} ${r * 0.5} 0 0 1 ${r * 0.8} ${-r * 0.3}`,
          lighten(c, 0.4),
          2.4,
          'opacity=".6"',
        ),
    )
    .join('');
}

/** Long hair behind the head. For the part in front, use `fringe`. */
export const longHair = (c = HAIR.black): string =>
  shaded(
    'M-50 -60C-62 -20 -58 10 -50 18C-42 14 -40 8 -36 14C-24 22 10 22 22 14C30 20 40 18 48 10C60 -10 56 -40 46 -66Z',
    c,
  );
/**
 * `longHair` has nothing above y = -66, so this shape also has to cover the crown. Without it, the
 * top of the skull would be bald.
 */
export const fringe = (c = HAIR.black): string =>
  shaded(
    'M-52 -50C-60 -90 -38 -112 -2 -112C34 -112 54 -88 48 -46C46 -34 44 -26 40 -20C42 -44 36 -66 24 -82C22 -66 16 -60 12 -56C12 -70 6 -80 0 -86C-6 -74 -22 -68 -34 -72C-42 -66 -46 -58 -47 -46Z',
    c,
  );

/**
 * The knot is a circle around (12, -116) with radius `size`. The cap is drawn after it and hides
 * its lower part. The cap's top is near y = -111, so a radius below about 5 would leave the knot
 * floating.
 */
export const bun = (c = HAIR.black, size = 17): string =>
  shaded(`M${12 - size} -116a${size} ${size} 0 1 0 ${2 * size} 0a${size} ${size} 0 1 0 ${-2 * size} 0z`, c) +
  shaded('M-51 -58C-56 -92 -36 -111 -2 -111C32 -111 50 -90 46 -52C40 -70 22 -84 -2 -86C-26 -86 -44 -74 -51 -58Z', c) +
  line('M-30 -92q24 -16 52 -6', lighten(c, 0.35), 3, 'opacity=".5"');

export const spikyHair = (c = HAIR.white): string =>
  shaded(
    'M-50 -62L-66 -84L-48 -84L-56 -108L-34 -100L-32 -126L-14 -108L-2 -132L10 -108L28 -124L28 -100L50 -108L44 -86L62 -82L46 -60C40 -74 24 -84 -2 -84C-28 -84 -42 -76 -50 -62Z',
    c,
  );

export const quiff = (c = HAIR.black): string =>
  shaded('M-44 -76C-70 -104 -52 -134 -20 -130C16 -136 50 -116 48 -56C42 -70 36 -78 26 -82C4 -78 -24 -78 -44 -76Z', c) +
  line('M-44 -104q14 -18 44 -14q22 2 32 18', lighten(c, 0.4), 4, 'opacity=".55"');

/**
 * `length` is the y coordinate of the tip, not a distance from the chin, which is at y = 5. The
 * upper edge stays fixed while the sides and strands stretch. At 40 the strands end at y = 28 and
 * 24, inside the beard.
 */
export const beard = (c = HAIR.white, length = 40): string =>
  shaded(
    `M-46 -30C-40 -22 -30 -28 -26 -34C-16 -38 0 -38 10 -34C18 -26 32 -30 40 -40C44 -10 30 ${length * 0.6} -6 ${length}C-34 ${length * 0.5} -48 0 -46 -30Z`,
    c,
  ) +
  line(
    `M-20 4q6 ${length * 0.4} 14 ${length * 0.6}M12 2q-2 ${length * 0.3} -10 ${length * 0.55}`,
    darken(c, 0.25),
    2.6,
    'opacity=".5"',
  );

/**
 * Centred on x = -11 like both mouths, because the face is turned to the left.
 */
export const moustache = (c = HAIR.black): string =>
  shaded('M-11 -32C-20 -38 -32 -32 -36 -20C-26 -20 -16 -22 -11 -27C-4 -22 8 -20 18 -20C14 -32 0 -38 -11 -32Z', c);

/**
 * The lenses sit on the eyes that `face` draws at x = -27 and 9, so they have to move together.
 * The last line joins the frames: the bridge starts at -27 + 14 = -13, and the temple runs from 10
 * + 16 = 26 to the ear at 43.
 */
export const glasses = (c = '#2c2836', glint = '#dff3ff'): string =>
  [
    [-27, 14],
    [10, 16],
  ]
    .map(
      ([x, r]) =>
        ellipse(x, -53, r, r - 1, glint, 'opacity=".22"') +
        `<ellipse cx="${x}" cy="-53" rx="${r}" ry="${r - 1}" fill="none" stroke="${c}" stroke-width="4"/>` +
        line(`M${x - r * 0.5} ${-56}l${r * 0.5} ${-r * 0.5}`, '#fff', 2.6, 'opacity=".8"'),
    )
    .join('') + line('M-13 -55q4 -4 8 0M26 -56L43 -60', c, 4);
