/**
 * Hats, helmets and masks for the heads in face.ts. The top of the head is at y = -100, and its sides are at x = -49
 * and 43.
 */
import {
  placed,
  shadedEllipse,
  darken,
  softSpot,
  line,
  lighten,
  mix,
  ellipse,
  path,
  rect,
  starPoints,
} from '../shapes';
import { shaded } from './shading';

/**
 * The outline closes on itself: from the left edge at x = -54 over a crown at y = -124 to the
 * right edge at x = 49, then back along a lower edge that arches upwards to leave the face free.
 * It overlaps the sides of the head by 5 and 6.
 */
const DOME = 'M-54 -66C-58 -104 -34 -124 -2 -124C30 -124 54 -104 49 -64C20 -76 -28 -76 -54 -66Z';

/** A cap with its peak at the front. `bill` is the colour of the peak. */
export const cap = (c: string, badge = '', bill = c): string =>
  shaded('M-52 -68C-54 -104 -32 -120 -2 -120C32 -120 52 -100 48 -62C18 -74 -22 -76 -52 -68Z', c) +
  line('M-4 -119q20 18 22 48', darken(c, 0.3), 2.4, 'opacity=".45"') +
  shaded('M-50 -76C-66 -76 -82 -68 -80 -60C-66 -58 -32 -64 -10 -72C-22 -78 -38 -78 -50 -76Z', darken(bill, 0.08)) +
  placed(-26, -94, badge);

/** The peaked cap of a uniform. `height` raises its front. */
export const peakedCap = (c: string, band: string, badge = '', height = 0): string =>
  shaded(
    `M-60 -92C-64 ${-118 - height} -30 ${-132 - height} -2 -128C32 -128 62 -112 54 -86C20 -98 -34 -100 -60 -92Z`,
    c,
  ) +
  shaded('M-54 -94C-24 -102 24 -100 50 -88L48 -66C18 -76 -24 -78 -52 -70Z', band) +
  shaded('M-52 -76C-66 -70 -74 -62 -70 -56C-50 -56 -24 -66 -4 -74C-20 -80 -38 -80 -52 -76Z', '#2c2836') +
  line('M-64 -62q16 -2 40 -10', '#fff', 2.4, 'opacity=".35"') +
  placed(-26, -104 - height / 2, badge);

/**
 * The star is centred on the origin, so callers move it with `placed`. Coordinate pairs after the
 * first one of an SVG "M" count as line ends, so the list of points needs no further commands.
 */
export const star = (c = '#ffd25e', r = 8): string => shaded(`M${starPoints(0, 0, r)}z`, c);

/**
 * The order matters: the ridge starts 3 above the dome and runs down to y = -73, where the brim,
 * joined later, covers its lower end. The brim reaches 16 past the dome at the front but only 7 at
 * the back.
 */
export const hardHat = (c: string): string =>
  shaded(DOME, c) +
  shaded('M-12 -127q10 -5 20 0l4 54q-14 -4 -28 0z', lighten(c, 0.12)) +
  shaded('M-70 -64C-64 -76 -22 -84 10 -80C34 -78 56 -70 56 -62C30 -68 -26 -72 -58 -60C-66 -58 -72 -60 -70 -64Z', c) +
  line('M-40 -104q10 -12 24 -14', '#fff', 4, 'opacity=".5"');

/** A round helmet for riders and soldiers. */
export const helmet = (c: string, decoration = ''): string =>
  shaded(
    'M-57 -58C-62 -104 -36 -126 -2 -126C34 -126 58 -104 52 -50C48 -44 40 -46 38 -54C36 -64 20 -70 -6 -70C-30 -70 -44 -66 -48 -58C-50 -52 -56 -52 -57 -58Z',
    c,
  ) +
  line('M-42 -100q12 -16 30 -18', '#fff', 5, 'opacity=".45"') +
  decoration;

/**
 * Both shapes are translucent, so the face or the helmet shows through. "down" spans the eyes, and
 * "up" lies across the forehead. The highlight is chosen by the same test and has to follow its
 * shape.
 */
export const visor = (c = '#8fd0ff', position: 'down' | 'up' = 'down'): string =>
  (position === 'down'
    ? path('M-58 -66C-40 -76 14 -76 40 -64L38 -26C14 -14 -36 -14 -56 -30Z', c, 'opacity=".34"')
    : path('M-56 -78C-40 -92 18 -92 44 -76L40 -104C16 -122 -34 -122 -54 -104Z', c, 'opacity=".5"')) +
  line(position === 'down' ? 'M-46 -62L-52 -34M-34 -66L-40 -30' : 'M-36 -106q14 -8 26 -8', '#fff', 4, 'opacity=".6"');

/**
 * `height` lifts only the puffs; their lower edge stays at about y = -80. The folds grow with it:
 * a height of 34 makes them 17 and 20.4 long. The band comes last so that it covers the lower ends
 * of the folds.
 */
export const chef = (c = '#f7f4ef', height = 34): string =>
  shaded(
    `M-48 -82C-66 -92 -66 ${-104 - height} -40 ${-104 - height}C-34 ${-122 - height} 0 ${-124 - height} 8 ${-108 - height}C34 ${-118 - height} 60 ${-98 - height} 44 -80Z`,
    c,
  ) +
  line(`M-22 -90v${-height * 0.5}M6 -92v${-height * 0.6}`, darken(c, 0.2), 3) +
  shaded('M-50 -92C-20 -102 20 -100 48 -88L46 -68C18 -78 -22 -80 -49 -70Z', darken(c, 0.06));

/** A hat with a wide brim. `width` is half the width of the brim. */
export const brimmedHat = (c: string, band: string, width = 78, crown = 34): string =>
  shaded(
    `M-44 -76C-44 ${-96 - crown} -20 ${-104 - crown} -2 ${-104 - crown}C20 ${-104 - crown} 40 ${-94 - crown} 40 -74Z`,
    c,
  ) +
  shaded('M-45 -90C-20 -100 16 -100 41 -88L41 -74L-45 -74Z', band) +
  shaded(
    `M${-width - 3} -68C${-width} -84 -40 -86 -2 -86C36 -86 ${width - 6} -82 ${width - 3} -64C${width - 20} -74 30 -78 -4 -78C-38 -78 ${-width + 14} -74 ${-width - 3} -68Z`,
    lighten(c, 0.08),
  ) +
  path(`M-50 -74Q-4 -84 44 -72Q-4 -62 -50 -74Z`, '#1d1a33', 'opacity=".25"');

/**
 * Only the top edge of the crown and the upper end of the highlight depend on `height`. With 48
 * the corners are at y = -142 and the highlight stops 8 below them. The brim is joined last to
 * cover the foot of the crown and the band.
 */
export const topHat = (c: string, band: string, height = 48): string =>
  shaded(`M-40 -80L-46 ${-94 - height}C-30 ${-104 - height} 26 ${-104 - height} 42 ${-94 - height}L36 -78Z`, c) +
  shaded('M-41 -96C-16 -104 16 -104 38 -94L36 -78L-40 -80Z', band) +
  shaded('M-66 -74C-56 -88 46 -88 62 -72C40 -66 -40 -66 -66 -74Z', lighten(c, 0.08)) +
  line(`M-30 -104L-34 ${-86 - height}`, '#fff', 4, 'opacity=".25"');

/**
 * The strip is 14 high at both ends and reaches 2 past each side of the head, so no skin shows
 * beside it.
 */
export const headband = (c: string): string =>
  shaded('M-51 -80C-24 -92 20 -92 45 -78L46 -64C18 -76 -22 -78 -51 -66Z', c);

/** A hood that leaves the face visible. */
export const hood = (c: string): string =>
  shaded(
    'M-56 -40C-66 -92 -42 -122 -2 -122C40 -122 62 -92 54 -36C50 -8 40 6 30 10C40 -10 44 -44 34 -66C22 -84 -28 -84 -42 -66C-50 -54 -46 -20 -38 2C-48 -4 -54 -20 -56 -40Z',
    c,
  ) + line('M-44 -88q16 -22 42 -24', lighten(c, 0.4), 4, 'opacity=".5"');

/** A surgical mask or a dust mask. */
export const clothMask = (c = '#bfe3e8'): string =>
  shaded('M-47 -36C-30 -42 10 -44 36 -38C36 -14 20 4 -6 4C-30 4 -46 -12 -47 -36Z', c) +
  line('M-38 -24q30 8 66 0M-34 -12q26 8 54 0', darken(c, 0.2), 2.4, 'opacity=".6"') +
  line('M34 -36L44 -46', lighten(c, 0.3), 3);

/**
 * Each lens is built from the back: dark rim, glass, glow, glint. The glow has a radius of 18
 * against 15 for the rim, so its light spills onto the mask. The dark openings sit slightly off
 * the centres of their filters, which turns them to the side.
 */
export const gasMask = (c = '#4a5260', glass = '#b6f36a'): string =>
  shaded('M-48 -62C-46 -82 -24 -84 -6 -80C14 -86 34 -80 36 -60C38 -30 22 4 -8 6C-36 4 -48 -30 -48 -62Z', c) +
  [-27, 12]
    .map(
      (x) =>
        ellipse(x, -54, 15, 14, darken(c, 0.4)) +
        ellipse(x, -54, 11, 10.5, glass) +
        softSpot(x, -54, 18, 16, glass, 0.4) +
        line(`M${x - 6} -57l5 -4`, '#fff', 3, 'opacity=".8"'),
    )
    .join('') +
  shadedEllipse(-12, -18, 15, 14, lighten(c, 0.1)) +
  ellipse(-14, -18, 8, 8, darken(c, 0.5)) +
  shadedEllipse(20, -8, 13, 13, mix(c, '#c9a24a', 0.4)) +
  ellipse(21, -8, 7, 7, darken(c, 0.35));

/**
 * Every vertical coordinate is an offset from `y`, so one number moves the whole pair. At -53 the
 * strap covers y = -58 to -49. The strap is drawn first, so the frame hides its middle and only
 * its ends show, 3 past each side of the head.
 */
export const goggles = (c = '#ff8a3c', glass = '#8fe0ff', y = -53): string =>
  rect(-52, y - 5, 98, 9, darken(c, 0.35), 3) +
  shaded(
    `M-46 ${y - 14}C-30 ${y - 20} 10 ${y - 20} 30 ${y - 14}C34 ${y} 30 ${y + 14} 20 ${y + 16}C6 ${y + 18} -2 ${y + 6} -9 ${y + 6}C-16 ${y + 6} -20 ${y + 17} -32 ${y + 15}C-44 ${y + 13} -48 ${y} -46 ${y - 14}Z`,
    c,
  ) +
  path(
    `M-40 ${y - 9}C-26 ${y - 13} 8 ${y - 13} 24 ${y - 9}C26 ${y + 2} 22 ${y + 9} 14 ${y + 10}C4 ${y + 10} 0 ${y} -9 ${y}C-18 ${y} -22 ${y + 10} -30 ${y + 9}C-40 ${y + 7} -41 ${y} -40 ${y - 9}Z`,
    glass,
  ) +
  line(`M-34 ${y - 4}l8 -4M6 ${y - 6}l9 -2`, '#fff', 3.4, 'opacity=".85"');

/**
 * Two bars of the same flat colour overlap in the middle, so no seam shows. With r = 9 each bar is
 * 18 long and 6 wide, centred on the origin.
 */
export const cross = (c: string, r: number): string =>
  rect(-r / 3, -r, (r * 2) / 3, r * 2, c, 1) + rect(-r, -r / 3, r * 2, (r * 2) / 3, c, 1);
