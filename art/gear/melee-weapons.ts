/**
 * Drawings of melee weapons. They are upright, with the hand at (0, 0), and slightly larger than in the world. Item
 * icons show the same drawings diagonally.
 */
import {
  gradientRect,
  disc,
  lightSource,
  MATERIAL,
  iconInQualityColors,
  PALETTE,
  gradientPath,
  coloredIconAt,
  type Material,
} from './materials';
import { emoji, uniqueId } from '../kit';
import { cornersOf } from './pieces';

/**
 * Provides a table of functions that draw a melee weapon in the colours of a given quality. A
 * weapon is either a silhouette from the icon set, which `uprightSilhouette` turns, scales and
 * places on the hand, or a hand-made drawing of simple shapes. The result keeps solid shapes and
 * light apart, since the pictures put outlines around the shapes only. The bounds must be kept in
 * step with the drawing: the held picture takes its size from `box`, and the icon takes its scale
 * from `tiltedBounds` or, without it, from `box`.
 */
export interface MeleeDrawing {
  /**
   * Markup without outlines, which the pictures add themselves. Soft light belongs in `glow`,
   * because the outline filter would draw edges around it.
   */
  svg: string;
  /** Light around the weapon, drawn without outlines. */
  glow?: string;
  /** Bounding box: left, top, right, bottom. The y axis points down, so the tip has a negative y. */
  box: [number, number, number, number];
  /**
   * The square that the weapon fills when rotated by 45°: its centre, and half the length of its sides. By default, it
   * is calculated from `box`.
   */
  tiltedBounds?: { centre: [x: number, y: number]; half: number };
}

/**
 * `quality` is an index into `PALETTE`, so it must be from 0 to 7.
 */
type Draw = (quality: number) => MeleeDrawing;

/**
 * Without options, the icon's tip points to the upper right, and the hand is 13% of the length
 * above the lower end.
 */
interface SilhouetteOptions {
  /** Materials of the silhouette's pieces. See `iconInQualityColors`. */
  pieceMaterials?: string;
  /** Direction of the tip in the original icon, in degrees. 90 is up. */
  tipAngle?: number;
  /**
   * Height of the hand above the lower end, as a fraction of the weapon's length. A negative value lengthens the
   * handle.
   */
  gripHeight?: number;
}

/** Draws a silhouette from the icon set as an upright weapon of the given length. */
const uprightSilhouette =
  (
    icon: string,
    length: number,
    { pieceMaterials = '', tipAngle = 45, gripHeight = 0.13 }: SilhouetteOptions = {},
  ): Draw =>
  (quality) => {
    // The turn that brings the tip to the top, in radians. A tip at 45° needs -45°, which is
    // anticlockwise as y points down, and a tip at -90° needs half a turn. The `rotate` in the
    // markup below must use the same angle.
    const angle = ((tipAngle - 90) * Math.PI) / 180;
    // These turned corners serve for measuring only. The drawing itself is turned by its
    // transform.
    const points = cornersOf(icon, pieceMaterials).map(([x, y]): [number, number] => [
      x * Math.cos(angle) - y * Math.sin(angle),
      x * Math.sin(angle) + y * Math.cos(angle),
    ]);
    // The list must not be empty, or the result is infinite. The filtered list for the handle has
    // at least the lowest corner in it.
    const range = (list: number[]): [number, number] => [Math.min(...list), Math.max(...list)];
    const [left, right] = range(points.map(([x]) => x));
    const [top, bottom] = range(points.map(([, y]) => y));
    // Converts icon units to drawing units. A silhouette 400 units high and a length of 72 give
    // 0.18.
    const k = length / (bottom - top);
    // The handle is the lowest part of the silhouette. The hand is centred on it.
    const handleRange = range(points.filter(([, y]) => y > bottom - (bottom - top) * 0.16).map(([x]) => x));
    // The middle of the handle, not of the whole outline, because a one-sided head such as an
    // axe's would pull the hand off the handle.
    const gripX = (handleRange[0] + handleRange[1]) / 2;
    // Still in icon units. With a negative `gripHeight`, this point is below the silhouette, and
    // the added handle has to reach it.
    const gripY = bottom - gripHeight * (bottom - top);
    // The first term is `gripHeight` × `length`. For 46 and -0.45 it is -20.7, so the handle
    // starts at -29.7 and is 41.7 long, which ends it at 12. Its upper 9 units overlap the
    // silhouette, which is drawn later and covers them.
    const extraHandle =
      gripHeight < 0
        ? gradientRect(
            -3.3,
            (bottom - gripY) * k - 9,
            6.6,
            21 - (bottom - gripY) * k,
            MATERIAL.darkWood,
            3,
            [0, 0, 1, 0],
          )
        : '';
    // Lowest point of the weapon, measured from the hand: 12 with an added handle, otherwise a
    // part of the length, such as 72 × 0.13 = 9.36.
    const end = gripHeight < 0 ? 12 : (bottom - gripY) * k;
    // A slender weapon needs less space when rotated by 45° than its bounding box would.
    const tiltedPoints = [...points.map(([x, y]) => [(x - gripX) * k, (y - gripY) * k]), [0, end]].map(([x, y]) => [
      x - y,
      x + y,
    ]);
    // The ranges of x - y and x + y are the extents along the axes turned by 45°, but √2 times too
    // long. That is why `half` is multiplied by `SQRT1_2` below. The point (0, `end`) makes an
    // added handle count as well.
    const [u, v] = [range(tiltedPoints.map(([a]) => a)), range(tiltedPoints.map(([, b]) => b))];
    // Middle of both ranges. The centre follows from solving for x and y: 60 and -40 give x = (60
    // - 40) / 2 = 10 and y = (-40 - 60) / 2 = -50.
    const [cu, cv] = [(u[0] + u[1]) / 2, (v[0] + v[1]) / 2];
    // The transforms apply from right to left: turn the icon, move the grip to (0, 0), then scale.
    // `box` does the same sums on the turned corners, so both must change together.
    return {
      svg:
        extraHandle +
        `<g transform="scale(${k}) translate(${-gripX},${-gripY}) rotate(${tipAngle - 90})">${iconInQualityColors(icon, quality, pieceMaterials)}</g>`,
      box: [(left - gripX) * k, (top - gripY) * k, (right - gripX) * k, end],
      tiltedBounds: {
        centre: [(cu + cv) / 2, (cv - cu) / 2],
        half: (Math.max(u[1] - u[0], v[1] - v[0]) / 2) * Math.SQRT1_2,
      },
    };
  };

/**
 * A handle centred on x = 0, reaching 12 units below the hand by default. The gradient runs from
 * left to right, which makes it look round, and `half` as the radius rounds its ends.
 */
const shaft = (top: number, material: Material, half = 3, bottom = 12): string =>
  gradientRect(-half, top, 2 * half, bottom - top, material, half, [0, 0, 1, 0]);

/** A luminous tube with a bright core. */
const tube = (d: string, color: string, width: number): string =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>` +
  `<path d="${d}" fill="none" stroke="#fff" stroke-width="${width * 0.45}" stroke-linecap="round" stroke-linejoin="round"/>`;

/** The glow around a luminous blade. */
const halo = (top: number, bottom: number, color: string, r = 14): string => {
  // The id ties the blurred strip to its own filter, also when several drawings share a document.
  const id = uniqueId();
  // The strip is narrow compared with its blur, so the filter area is 7 times as wide as the
  // strip. With r = 14, the strip is 15.4 wide, and an area with small margins would cut the glow
  // off at the sides.
  return (
    `<defs><filter id="${id}" x="-3" y="-.5" width="7" height="2"><feGaussianBlur stdDeviation="${r * 0.36}"/></filter></defs>` +
    `<rect x="${-r * 0.55}" y="${top}" width="${r * 1.1}" height="${bottom - top}" rx="${r * 0.55}" fill="${color}" ` +
    `opacity=".75" filter="url(#${id})"/>`
  );
};

/**
 * The body starts at y = -34 and covers the end of the blade at y = -30. The three slanted lines
 * divide the blade into segments.
 */
const paperCutter: Draw = (q) => {
  // Only the body and the slider take their colours from the quality. Steel and black stay the
  // same.
  const { main, trim } = PALETTE[q];
  return {
    svg:
      gradientPath('M-5 -30V-64L5.500 -75V-30Z', MATERIAL.steel) +
      [-42, -50, -58].map((y) => `<path d="M-5 ${y}L5.500 ${y - 5}v1.200L-5 ${y + 1.2}Z" fill="#5a6a80"/>`).join('') +
      gradientRect(-7.5, -34, 15, 48, main, 4) +
      gradientRect(-2.2, -30, 4.4, 30, MATERIAL.black, 2) +
      gradientRect(-5, -18, 10, 8, trim, 2.5),
    box: [-8, -75, 8, 14],
  };
};

/**
 * The discs with radii 19 and 16 leave a ring of 3 units. The larger one sets the top of the box:
 * -60 - 19 = -79.
 */
const stationSign: Draw = (q) => {
  const { main, trim } = PALETTE[q];
  return {
    svg:
      shaft(-62, MATERIAL.steel, 2.6) +
      disc(0, -60, 19, trim) +
      disc(0, -60, 16, main) +
      gradientRect(-19, -38, 38, 11, MATERIAL.white, 3) +
      `<text x="0" y="-53.500" font-size="19" fill="#fff" text-anchor="middle">23</text>` +
      `<path d="M-14 -34.500h16M-14 -31h25" stroke="#7b6a9c" stroke-width="1.800" stroke-linecap="round"/>`,
    box: [-19, -79, 19, 12],
  };
};

/**
 * The icon's square reaches down to y = -32 and the plinth starts at -34, so they overlap by 2
 * units.
 */
const trophy: Draw = (q) => ({
  svg:
    shaft(-30, MATERIAL.darkWood, 3.4, 13) +
    gradientRect(-9, -34, 18, 7, PALETTE[q].second, 2) +
    coloredIconAt('trophy', -25, -82, 50, q),
  box: [-23, -80, 23, 13],
});

/**
 * The side nozzles come before the barrel, which hides their inner 2.5 units. The upper half of
 * the flat ellipse forms the dome.
 */
const hydrant: Draw = (q) => {
  const { main, second, trim } = PALETTE[q];
  return {
    svg:
      shaft(-34, MATERIAL.iron, 3.6, 13) +
      gradientRect(-20, -59, 10, 11, second, 3) +
      gradientRect(10, -59, 10, 11, second, 3) +
      gradientRect(-4, -82, 8, 8, trim, 2) +
      disc(0, -67, 12.5, main, 10) +
      gradientRect(-12.5, -67, 25, 32, main, 4, [0, 0, 1, 0]) +
      gradientRect(-15, -68, 30, 5, trim, 2) +
      gradientRect(-15, -38, 30, 6, trim, 2) +
      disc(0, -52, 6.5, trim) +
      disc(0, -52, 3, second),
    box: [-20, -82, 20, 13],
  };
};

/**
 * One long rod forms both handles, and the roller lies over its middle. The wide bands are 5 units
 * from either end of the roller.
 */
const rollingPin: Draw = (q) => {
  const { main, trim } = PALETTE[q];
  // Shades from left to right, so that the parts look round.
  const across = [0, 0, 1, 0];
  return {
    svg:
      gradientRect(-3.4, -74, 6.8, 88, MATERIAL.darkWood, 3.4, across) +
      gradientRect(-9, -60, 18, 44, MATERIAL.wood, 4, across) +
      gradientRect(-9, -55, 18, 5, main, 1, across) +
      gradientRect(-9, -26, 18, 5, main, 1, across) +
      gradientRect(-9, -48, 18, 1.8, trim, 0.5, across) +
      gradientRect(-9, -30, 18, 1.8, trim, 0.5, across),
    box: [-9, -74, 9, 14],
  };
};

/**
 * The lion is an emoji and looks the same at any quality, so the colours only show in the plinth.
 * The last disc covers the joint between them.
 */
const stoneLion: Draw = (q) => {
  const { main, trim } = PALETTE[q];
  return {
    svg:
      shaft(-32, MATERIAL.darkWood, 3.6, 13) +
      gradientRect(-21, -38, 42, 9, MATERIAL.stone, 2) +
      gradientRect(-17, -43, 34, 6, main, 2) +
      emoji('lion', -24, -89, 48) +
      disc(0, -41, 4.5, trim),
    box: [-23, -88, 23, 13],
  };
};

/**
 * The bell's mouth is at the top, where a smaller ellipse inside the rim shows the opening. The
 * ball behind it reaches y = -82 and sets the top of the box.
 */
const handBell: Draw = (q) => {
  const { main, second, trim } = PALETTE[q];
  return {
    svg:
      shaft(-34, MATERIAL.wood, 3.6, 13) +
      disc(0, -30, 6, trim, 4) +
      disc(0, -76, 6, second) +
      gradientPath('M-6 -32C-18 -38 -13 -60 -22 -70L22 -70C13 -60 18 -38 6 -32Z', main) +
      gradientPath('M-15.500 -50C-14.500 -54 -15 -57 -16 -60L16 -60C15 -57 14.500 -54 15.500 -50Z', trim) +
      disc(0, -70, 22, trim, 5) +
      disc(0, -70, 17, second, 3),
    glow: lightSource(0, -68, 32, '#9df3ee'),
    box: [-22, -82, 22, 13],
  };
};

/**
 * Sections of decreasing width, 8, 5.2 and 4, carry a lit tip. Neighbours overlap by 1 to 2 units,
 * so that the rod has no gaps.
 */
const pointer: Draw = (q) => {
  const { main, trim } = PALETTE[q];
  return {
    svg:
      gradientRect(-4, -12, 8, 26, MATERIAL.black, 3) +
      gradientRect(-4, -15, 8, 4, trim, 1.5) +
      gradientRect(-2.6, -36, 5.2, 22, MATERIAL.steel, 1.5, [0, 0, 1, 0]) +
      gradientRect(-2, -56, 4, 21, MATERIAL.iron, 1.5, [0, 0, 1, 0]) +
      gradientRect(-3.6, -76, 7.2, 22, main, 3.6) +
      `<rect x="-1.600" y="-73" width="3.200" height="16" rx="1.600" fill="#fff"/>`,
    glow: halo(-74, -56, '#c79bff', 13),
    box: [-9, -84, 9, 14],
  };
};

/**
 * The coloured back repeats the outer edge of the steel shape, so both must be edited together.
 * The box ends at x = 14 although the blade ends at 6, which leaves room for the halo.
 */
const razor: Draw = (q) => {
  const { main, second, trim } = PALETTE[q];
  return {
    svg:
      gradientPath('M-4 -12V-20L-13 -25V-68Q-13 -77 -4 -78L6 -74V-12Z', MATERIAL.steel) +
      gradientPath('M-13 -25V-68Q-13 -77 -4 -78L-7 -68V-23Z', main) +
      gradientRect(-5, -14, 11, 28, second, 4) +
      disc(0.5, -8, 2.6, trim) +
      disc(0.5, 7, 2.6, trim),
    glow: halo(-70, -28, '#b88cff', 18),
    box: [-16, -82, 14, 14],
  };
};

/**
 * The tubes keep their colours, and only the collar follows the quality. Their round ends reach y
 * = -17 + 2.75 = -14.25, and the outline filter closes the thin gap above the collar at -14.
 */
const neonTube: Draw = (q) => ({
  svg:
    gradientRect(-4.5, -8, 9, 22, MATERIAL.black, 3) +
    gradientRect(-11, -14, 22, 7, PALETTE[q].second, 3) +
    tube('M-5 -17V-58L0 -74L5 -58V-17', '#ffab1f', 5.5) +
    tube('M-13 -52L0 -62L13 -52', '#ff5f8f', 4.5),
  glow: halo(-68, -20, '#ffc94d', 17),
  box: [-17, -82, 17, 14],
});

/**
 * The guard is drawn last and covers the joint of blade and grip at y = -10. The rings are 11 wide
 * on a grip of 10, so they stick out by half a unit on both sides.
 */
const lightSword: Draw = (q) => {
  const { second, trim } = PALETTE[q];
  return {
    svg:
      gradientRect(-5, -78, 10, 68, ['#ffffff', '#ffd54f'], 5, [0, 0, 1, 0]) +
      `<rect x="-2" y="-74" width="4" height="62" rx="2" fill="#fff"/>` +
      gradientRect(-5, -10, 10, 25, MATERIAL.steel, 2.5, [0, 0, 1, 0]) +
      [-6, 0, 6].map((y) => gradientRect(-5.5, y, 11, 2.6, second, 1)).join('') +
      gradientRect(-7, -14, 14, 5.5, trim, 2),
    glow: halo(-74, -14, '#ffdf66', 16),
    box: [-13, -88, 13, 15],
  };
};

const lastMetro: Draw = (q) => {
  const { main, second, trim } = PALETTE[q];
  // A spacing of 11 and a height of 7.5 leave 3.5 units between the windows. They have to be added
  // after the body, or it would cover them.
  const windows = [-66, -55, -44, -33, -22]
    .map((y) => `<rect x="-5.500" y="${y}" width="11" height="7.500" rx="1.800" fill="#fff3b8"/>`)
    .join('');
  return {
    svg:
      gradientPath('M-10 -14V-70Q-10 -86 0 -90Q10 -86 10 -70V-14Z', main) +
      gradientPath('M-6 -72Q-5 -82 0 -84Q5 -82 6 -72Z', second) +
      windows +
      gradientRect(-13, -15, 26, 6, trim, 2) +
      gradientRect(-4, -10, 8, 24, MATERIAL.black, 3),
    glow: halo(-82, -18, '#ff7a5c', 18),
    box: [-14, -92, 14, 14],
  };
};

const cityLights: Draw = (q) => {
  const { main, second, trim } = PALETTE[q];
  // Three columns and ten rows of windows, counted row by row.
  const lights = Array.from({ length: 30 }, (_, i) => {
    // Window 7, for example, is in column 1 of row 2.
    const [col, row] = [i % 3, Math.floor(i / 3)];
    // A fixed pattern instead of chance, so the picture is the same each time. In each group of
    // five, the windows 1, 2 and 4 are lit: 7 % 5 = 2 is above 1, but 21 % 5 = 1 is not. As a row
    // has three windows, the pattern shifts from row to row.
    const lit = (i * 7) % 5 > 1;
    return `<rect x="${-7.2 + col * 5.2}" y="${-66 + row * 5.2}" width="3.800" height="3.400" rx=".8" fill="${lit ? '#ffe48a' : '#1b5468'}"/>`;
  }).join('');
  // The stepped blocks on both sides form the guard, and the trim covers their lower edge. A
  // second light sits near the tip at y = -98, since the halo alone ends its strip at -88.
  return {
    svg:
      gradientPath('M-10 -12V-68L-5 -72V-80L0 -98L5 -80V-72L10 -68V-12Z', main) +
      lights +
      gradientPath('M-20 -9V-17H-15V-22H-10V-9ZM20 -9V-20H14V-16H10V-9Z', second) +
      gradientRect(-20, -13, 40, 5.5, trim, 2) +
      gradientRect(-4, -9, 8, 23, MATERIAL.black, 3) +
      disc(0, 14, 4.5, trim),
    glow: halo(-88, -16, '#8ff6ee', 20) + lightSource(0, -94, 14, '#bffcf4'),
    box: [-21, -100, 21, 18],
  };
};

/** Drawings by picture number. */
export const MELEE_WEAPONS: Readonly<Record<number, Draw>> = {
  // Blades
  1: uprightSilhouette('meat-cleaver', 52, { pieceMaterials: 'iib' }),
  2: uprightSilhouette('machete', 66, { pieceMaterials: 'i--llll' }),
  8: uprightSilhouette('gladius', 72, { pieceMaterials: 'istt' }),
  9: uprightSilhouette('curvy-knife', 78, { pieceMaterials: 'istt', tipAngle: -45 }),
  10: uprightSilhouette('broadsword', 84),
  11: uprightSilhouette('shard-sword', 88),
  101: paperCutter,
  102: uprightSilhouette('katana', 88),
  103: uprightSilhouette('relic-blade', 90),
  104: uprightSilhouette('winged-sword', 94, { tipAngle: -90 }),
  // Blunt weapons
  3: uprightSilhouette('baseball-bat', 70, { pieceMaterials: 'b' }),
  7: uprightSilhouette('monkey-wrench', 70),
  18: uprightSilhouette('3d-hammer', 62, { pieceMaterials: 'rirrr' }),
  19: stationSign,
  20: trophy,
  21: hydrant,
  111: rollingPin,
  112: uprightSilhouette('thor-hammer', 72),
  113: stoneLion,
  114: handBell,
  // Axes
  4: uprightSilhouette('wood-axe', 46, { pieceMaterials: 'iibb', gripHeight: -0.45 }),
  5: uprightSilhouette('fire-axe', 68, { pieceMaterials: 'birrb' }),
  22: uprightSilhouette('battered-axe', 50, { pieceMaterials: 'imbb', gripHeight: -0.4 }),
  23: uprightSilhouette('battle-axe', 76),
  24: uprightSilhouette('war-axe', 78),
  25: uprightSilhouette('chainsaw', 80),
  121: uprightSilhouette('magic-axe', 56, { pieceMaterials: 'mis----', gripHeight: -0.3 }),
  122: uprightSilhouette('sharp-axe', 80),
  123: uprightSilhouette('stone-axe', 80),
  124: uprightSilhouette('halberd', 62, { gripHeight: -0.4 }),
  // Tech blades
  41: pointer,
  42: neonTube,
  43: uprightSilhouette('energy-sword', 86),
  131: razor,
  132: lightSword,
  133: lastMetro,
  134: cityLights,
};
