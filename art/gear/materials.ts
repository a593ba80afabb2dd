/**
 * Makes flat shapes look three-dimensional, with dark gaps, light upper edges, dark lower edges and a shadow. Items of
 * high quality also shine.
 */
import { gradient, QUALITY_COLORS, uniqueId } from '../kit';
import { piecesOf, type IconPiece } from './pieces';

/** The colours of a gradient. */
export type Material = readonly [light: string, dark: string];

export const MATERIAL = {
  steel: ['#f4f8fd', '#8c9cb3'],
  iron: ['#8b9cb2', '#3f4d60'],
  black: ['#5b6173', '#23262f'],
  wood: ['#dba26a', '#8a5431'],
  darkWood: ['#a5683f', '#55301d'],
  leather: ['#b9744a', '#6b3a22'],
  brass: ['#ffe69a', '#c78a26'],
  gold: ['#fff0a8', '#e59a12'],
  red: ['#ff8d74', '#c22c1f'],
  crimson: ['#ef5448', '#8d1322'],
  blue: ['#7cc0ff', '#2559ad'],
  green: ['#a9dd7b', '#3f8a35'],
  purple: ['#c79bff', '#6a35b5'],
  cyan: ['#d8fffb', '#2cc4c6'],
  white: ['#ffffff', '#c3cbd8'],
  cloth: ['#e9dcc3', '#ad9873'],
  stone: ['#cfd0cc', '#85877f'],
  pink: ['#ffc0dc', '#e0609c'],
} as const satisfies Record<string, Material>;

/** Materials for each quality. `outlineColor` fills the gaps between parts. */
export const PALETTE: readonly { main: Material; second: Material; trim: Material; outlineColor: string }[] = [
  { main: MATERIAL.iron, second: MATERIAL.stone, trim: MATERIAL.white, outlineColor: '#2c3036' },
  {
    main: ['#93a4b9', '#52627a'],
    second: ['#d0a883', '#8d6a4c'],
    trim: ['#f3eee0', '#b3a88f'],
    outlineColor: '#31394a',
  },
  {
    main: ['#6fae55', '#2e6138'],
    second: ['#c48f5f', '#754a2c'],
    trim: ['#fbe6a2', '#c0913c'],
    outlineColor: '#1e3524',
  },
  {
    main: ['#4f8fd6', '#1f4286'],
    second: ['#eef4fb', '#93a8c4'],
    trim: ['#ffd780', '#dd8f2c'],
    outlineColor: '#13264f',
  },
  {
    main: ['#9d68e0', '#4b268f'],
    second: ['#5a5f78', '#262a3b'],
    trim: ['#ffe08a', '#d6962c'],
    outlineColor: '#26124f',
  },
  {
    main: ['#ffd44d', '#c9780d'],
    second: ['#8f4a22', '#4a2110'],
    trim: ['#fffbe0', '#f0c04e'],
    outlineColor: '#5a2c08',
  },
  {
    main: ['#f0503f', '#8f1424'],
    second: ['#57434f', '#231a24'],
    trim: ['#ffeaa0', '#eda01f'],
    outlineColor: '#3d0a16',
  },
  {
    main: ['#2b8ba0', '#0e3a55'],
    second: ['#ffffff', '#b9dfe8'],
    trim: ['#c9fff8', '#2fd3cf'],
    outlineColor: '#062838',
  },
];

/** Default direction of gradients, from the upper left to the lower right. */
const FROM_UPPER_LEFT = [0.1, 0, 0.6, 1];

export function fill(material: Material, dir = FROM_UPPER_LEFT): [defs: string, ref: string] {
  return gradient([...material], dir);
}

export function gradientPath(d: string, material: Material, dir?: number[]): string {
  const [defs, ref] = fill(material, dir);
  return `${defs}<path d="${d}" fill="${ref}"/>`;
}

export function gradientRect(
  x: number,
  y: number,
  w: number,
  h: number,
  material: Material,
  r = 2,
  dir = [0, 0, 0, 1],
): string {
  const [defs, ref] = fill(material, dir);
  return `${defs}<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${Math.min(r, w / 2, h / 2)}" fill="${ref}"/>`;
}

export function disc(cx: number, cy: number, r: number, material: Material, ry = r): string {
  const [defs, ref] = fill(material);
  return `${defs}<ellipse cx="${cx}" cy="${cy}" rx="${r}" ry="${ry}" fill="${ref}"/>`;
}

/** A soft halo with a white centre. */
export function lightSource(cx: number, cy: number, r: number, color: string): string {
  const id = uniqueId();
  return (
    `<defs><radialGradient id="${id}"><stop offset="0" stop-color="#fff"/><stop offset=".35" stop-color="${color}"/>` +
    `<stop offset="1" stop-color="${color}" stop-opacity="0"/></radialGradient></defs>` +
    `<circle cx="${cx}" cy="${cy}" r="${r}" fill="url(#${id})"/>`
  );
}

/** Fades out light towards the edge of the icon. */
export function fadeAtEdge(light: string, size = 96): string {
  const id = uniqueId();
  return (
    `<defs><radialGradient id="${id}g"><stop offset=".65" stop-color="#fff"/><stop offset="1"/></radialGradient>` +
    `<mask id="${id}"><circle cx="${size / 2}" cy="${size / 2}" r="${size / 2}" fill="url(#${id}g)"/></mask></defs>` +
    `<g mask="url(#${id})">${light}</g>`
  );
}

interface OutlineOptions {
  /** Colour of the gaps between pieces and of the lower edge. There is no outline around the whole shape. */
  outlineColor: string;
  /** Scale of the gaps, edges and shadow, 1 by default. */
  outlineScale?: number;
  /** Gaps between pieces are filled if they are at most twice as wide as this. */
  gapFillRadius?: number;
  shadow?: boolean;
}

/** Adds edges and a shadow to a shape, and fills the gaps between its pieces. */
export function outlined(
  shape: string,
  { outlineColor, outlineScale: u = 1, gapFillRadius = 2.2, shadow = true }: OutlineOptions,
): string {
  const id = uniqueId();
  const tint = (color: string, opacity: number, within: string, out: string): string =>
    `<feFlood flood-color="${color}" flood-opacity="${opacity}"/><feComposite in2="${within}" operator="in" result="${out}"/>`;
  const edge = (from: string, dx: number, dy: number, out: string): string =>
    `<feOffset in="${from}" dx="${dx * u}" dy="${dy * u}" result="${out}o"/>` +
    `<feComposite in="${from}" in2="${out}o" operator="out" result="${out}"/>`;
  return (
    `<defs><filter id="${id}" x="-.15" y="-.15" width="1.3" height="1.4" color-interpolation-filters="sRGB">` +
    `<feMorphology in="SourceAlpha" operator="dilate" radius="${gapFillRadius * u}" result="wide"/>` +
    `<feMorphology in="wide" operator="erode" radius="${gapFillRadius * u}" result="whole"/>` +
    tint(outlineColor, 1, 'whole', 'seams') +
    edge('SourceAlpha', 1.2, 1.5, 'upper') +
    tint('#fff', 0.62, 'upper', 'light') +
    edge('whole', -1.1, -2, 'lower') +
    tint(outlineColor, 0.5, 'lower', 'shade') +
    (shadow
      ? `<feGaussianBlur in="whole" stdDeviation="${1.1 * u}" result="soft"/>` +
        `<feOffset in="soft" dx="${0.8 * u}" dy="${3.8 * u}" result="below"/>${tint('#241c2c', 0.4, 'below', 'shadow')}`
      : '') +
    `<feMerge>${shadow ? '<feMergeNode in="shadow"/>' : ''}<feMergeNode in="seams"/><feMergeNode in="SourceGraphic"/>` +
    `<feMergeNode in="shade"/><feMergeNode in="light"/></feMerge></filter></defs><g filter="url(#${id})">${shape}</g>`
  );
}

const star = (x: number, y: number, r: number, color = '#fff'): string => {
  const k = r * 0.16;
  return (
    `<path d="M${x} ${y - r}Q${x + k} ${y - k} ${x + r} ${y}Q${x + k} ${y + k} ${x} ${y + r}` +
    `Q${x - k} ${y + k} ${x - r} ${y}Q${x - k} ${y - k} ${x} ${y - r}Z" fill="${color}"/>`
  );
};

/**
 * Adds sparkles to items of quality 4 or higher, and a glow to those of quality 5 or higher. The number of sparkles
 * increases with the quality. If the item points to the upper right, the sparkles are mirrored to keep its tip free.
 */
export function shine(shape: string, quality: number, size = 96, pointsUpperRight = false): string {
  if (quality < 4) return shape;
  const sparkles = [
    [0.84, 0.2, 0.075],
    [0.15, 0.78, 0.055],
    [0.14, 0.18, 0.06],
    [0.88, 0.7, 0.045],
  ]
    .slice(0, quality - 3)
    .map(([x, y, r]) => star((pointsUpperRight ? 1 - x : x) * size, y * size, r * size))
    .join('');
  if (quality < 5) return shape + sparkles;
  const id = uniqueId();
  const glow =
    `<defs><radialGradient id="${id}"><stop offset="0" stop-color="#fff" stop-opacity="${quality > 5 ? 0.95 : 0.8}"/>` +
    `<stop offset=".55" stop-color="${QUALITY_COLORS[quality][0]}" stop-opacity=".55"/>` +
    `<stop offset="1" stop-color="${QUALITY_COLORS[quality][0]}" stop-opacity="0"/></radialGradient></defs>` +
    `<circle cx="${size / 2}" cy="${size / 2}" r="${size / 2}" fill="url(#${id})"/>`;
  return glow + shape + sparkles;
}

/** Materials that don't depend on the quality. */
const FIXED_MATERIALS: Record<string, Material> = {
  w: MATERIAL.white,
  i: MATERIAL.steel,
  k: MATERIAL.black,
  b: MATERIAL.wood,
  l: MATERIAL.leather,
  g: MATERIAL.gold,
  r: MATERIAL.red,
};

/**
 * Colours a silhouette from the icon set according to the quality. `pieceMaterials` contains one letter per piece,
 * starting with the largest piece: m for `main`, s for `second`, t for `trim`, or a key of `FIXED_MATERIALS`. "-" omits
 * a piece. For ".", or if a piece has no letter, the material depends on the piece's size.
 */
export function iconInQualityColors(name: string, quality: number, pieceMaterials = ''): string {
  const { main, second, trim } = PALETTE[quality];
  const byLetter: Record<string, Material> = { m: main, s: second, t: trim, ...FIXED_MATERIALS };
  return piecesOf(name)
    .map((piece: IconPiece, i) => {
      const letter = pieceMaterials[i];
      if (letter === '-') return '';
      const material =
        letter === undefined || letter === '.'
          ? i === 0
            ? main
            : piece.area > 0.06
              ? second
              : trim
          : byLetter[letter];
      return gradientPath(piece.d, material);
    })
    .join('');
}

/**
 * Returns an icon in the colours of a quality, for use inside another drawing. (`x`, `y`) is its upper left corner, and
 * `w` is its width.
 */
export const coloredIconAt = (
  name: string,
  x: number,
  y: number,
  w: number,
  quality: number,
  pieceMaterials = '',
): string =>
  `<g transform="translate(${x},${y}) scale(${w / 512})">${iconInQualityColors(name, quality, pieceMaterials)}</g>`;

/**
 * Returns a silhouette in a single material, for use inside another drawing. (`x`, `y`) is its upper left corner, and
 * `w` is its width.
 */
export const iconInMaterial = (name: string, material: Material, x: number, y: number, w: number): string =>
  `<g transform="translate(${x},${y}) scale(${w / 512})">${piecesOf(name)
    .map((piece) => gradientPath(piece.d, material))
    .join('')}</g>`;
