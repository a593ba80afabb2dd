/** Draws belts from a strap, a buckle with an emblem, and pouches. */
import { beltInfo } from '../../content/gear/belts';
import {
  gradientRect,
  disc,
  outlined,
  MATERIAL,
  PALETTE,
  gradientPath,
  iconInMaterial,
  type Material,
} from './materials';
import { gearIcons } from './wear';

/**
 * Turns a table of belt descriptions into icons, one for each row of the belt data. A description
 * names only what differs from a plain belt; `drawBelt` fills the gaps from the palette of the
 * row's quality and paints strap, decoration, pouches, buckle, emblem and extras in that order, so
 * later parts cover earlier ones. The row's id selects the description by position, except for the
 * last id, which goes to `swimRing`. Shapes share one coordinate space whose middle is x 48.
 */
interface Belt {
  /** Icon on the buckle. By default, the buckle is an empty frame. */
  emblem?: string;
  /**
   * Falls back to the main colour of the quality's palette, so a belt that sets this looks the
   * same strap-wise at any quality.
   */
  strap?: Material;
  /** Decoration of the strap. */
  weave?: 'plain' | 'rope' | 'studs' | 'stripes' | 'bullets' | 'silk';
  buckle?: 'square' | 'round' | 'wide' | 'none';
  /**
   * A single pouch hangs on the right; the second one is added on the left.
   */
  pouches?: 0 | 1 | 2;
  pouch?: Material;
  /**
   * SVG markup painted last, over the buckle and the emblem.
   */
  inFront?: string;
}

/** The y position of the strap at a given x. The strap is curved because it is seen slightly from above. */
const curve = (x: number): number => 44 + 9 * Math.cos(((x - 48) / 44) * (Math.PI / 2));
/**
 * Spaces `n` points evenly with both ends included: 9 points from 11 to 85 are 9.25 apart. `n`
 * must be at least 2, since 1 would divide zero by zero and give NaN coordinates.
 */
const alongStrap = (from: number, to: number, n: number, draw: (x: number, y: number) => string): string =>
  Array.from({ length: n }, (_, i) => from + ((to - from) * i) / (n - 1))
    .map((x) => draw(x, curve(x)))
    .join('');

function drawBelt(belt: Belt, quality: number): string {
  const { main, second, trim, outlineColor } = PALETTE[quality];
  const strap = belt.strap ?? main;
  // The first path is the far side of the loop, in the second colour. It has to come before the
  // front strap, which overlaps its ends.
  const parts = [
    gradientPath('M9 28Q48 12 87 28L87 34Q48 20 9 34Z', second),
    gradientPath(
      'M3 30Q3 26 8 28Q9 37 24 42Q48 49 72 42Q87 37 88 28Q93 26 93 30V47Q92 56 74 62Q48 70 22 62Q4 56 3 47Z',
      strap,
    ),
  ];
  const weave = belt.weave ?? 'plain';
  if (weave === 'plain')
    parts.push(
      '<path d="M7 49Q20 62 48 62Q76 62 89 49" fill="none" stroke="#fff" stroke-opacity=".35" stroke-width="1.800" stroke-dasharray="4 3"/>',
    );
  if (weave === 'rope')
    parts.push(
      alongStrap(
        10,
        86,
        12,
        (x, y) =>
          `<path d="M${x - 3} ${y - 10}Q${x + 6} ${y} ${x + 1} ${y + 13}" fill="none" stroke="#7a5c3a" stroke-width="2.200"/>`,
      ),
    );
  if (weave === 'studs') parts.push(alongStrap(11, 85, 9, (x, y) => disc(x, y + 3, 3, trim)));
  if (weave === 'stripes')
    parts.push(
      alongStrap(10, 86, 9, (x, y) =>
        gradientPath(`M${x - 4} ${y + 13}L${x + 1} ${y - 9}H${x + 6}L${x + 1} ${y + 13}Z`, trim),
      ),
    );
  // The two hanging tails are painted before the buckle and `inFront`, so a knot or buckle can
  // hide their upper ends.
  if (weave === 'silk')
    parts.push(
      gradientPath('M30 60Q24 74 30 92L40 86L46 92Q42 74 46 62Z', strap),
      gradientPath('M52 62Q58 74 54 90L63 84L71 88Q66 72 64 60Z', strap),
    );
  // The brass rectangle is the full 22 high, and the steel one covers its top 7 as the tip.
  if (weave === 'bullets')
    parts.push(
      alongStrap(
        9,
        87,
        11,
        (x, y) =>
          gradientRect(x - 2.6, y - 9, 5.2, 22, MATERIAL.brass, 2.6) +
          gradientRect(x - 2.6, y - 9, 5.2, 7, MATERIAL.steel, 2.6),
      ),
    );
  const pouch = belt.pouch ?? second;
  // The flap is one unit wider than the bag on each side, and the clasp sits at half the bag's
  // width of 21.
  const bag = (x: number, y: number): string =>
    gradientRect(x, y, 21, 26, pouch, 5) + gradientRect(x - 1, y, 23, 11, pouch, 4) + disc(x + 10.5, y + 11, 2.4, trim);
  // The right pouch covers x 70 to 91 and the left one 5 to 26, which mirror each other around 48.
  if (belt.pouches) parts.push(bag(70, 45));
  if (belt.pouches === 2) parts.push(bag(5, 45));
  // All variants are centred near (48, 52), the point where the emblem is placed. The object
  // builds every variant, then picks one.
  const buckle = {
    none: '',
    square: gradientRect(33, 37, 30, 30, trim, 6) + gradientRect(38, 42, 20, 20, second, 4),
    round: disc(48, 52, 19, trim) + disc(48, 52, 14.5, second),
    wide:
      gradientPath('M22 36H74L80 52L74 69Q48 78 22 69L16 52Z', trim) +
      gradientPath('M27 41H69L73.500 52L69 65Q48 72 27 65L22.500 52Z', second),
  }[belt.buckle ?? 'square'];
  parts.push(buckle);
  // Emblem width to suit the inner area of each buckle; the square one has 20 units inside and
  // gets 18. Half the width is subtracted from the centre, so a wide buckle's emblem starts at x
  // 34.5.
  const w = belt.buckle === 'wide' ? 27 : belt.buckle === 'round' ? 23 : 18;
  if (belt.emblem) parts.push(iconInMaterial(belt.emblem, trim, 48 - w / 2, 52 - w / 2, w));
  parts.push(belt.inFront ?? '');
  return outlined(`<g transform="translate(0,-2)">${parts.join('')}</g>`, { outlineColor, gapFillRadius: 1.2 });
}

/**
 * Order matters: the entry at index 0 belongs to id 1, so inserting or moving entries changes the
 * art of other belts. The final entry only holds the place of the swim ring, and new belts must go
 * before it. Entries are evaluated at load, so `curve` must be defined above, and colours from a
 * fixed `PALETTE` index don't follow the row's quality.
 */
const BELTS: Belt[] = [
  {
    strap: MATERIAL.cloth,
    weave: 'rope',
    buckle: 'none',
    inFront:
      disc(46, 54, 9, MATERIAL.cloth) +
      gradientPath('M42 60L36 84L43 82L46 62ZM50 62L58 82L63 77L54 58Z', MATERIAL.cloth),
  },
  { buckle: 'square', pouches: 2, pouch: MATERIAL.leather },
  { weave: 'stripes', buckle: 'wide' },
  { buckle: 'square', emblem: 'star-medal', weave: 'studs' },
  {
    buckle: 'square',
    pouches: 2,
    emblem: 'screwdriver',
    pouch: MATERIAL.leather,
    inFront: gradientRect(74, 33, 4, 16, MATERIAL.red, 2) + gradientRect(82, 36, 4, 12, MATERIAL.steel, 1),
  },
  { buckle: 'wide', emblem: 'weight-lifting-up' },
  { strap: MATERIAL.leather, buckle: 'square' },
  {
    buckle: 'round',
    pouches: 2,
    pouch: MATERIAL.white,
    inFront: gradientPath('M78 61h5v-5h4v5h5v4h-5v5h-4v-5h-5z', MATERIAL.green),
  },
  {
    weave: 'stripes',
    buckle: 'round',
    emblem: 'mountains',
    inFront: disc(20, 66, 8, MATERIAL.steel) + '<circle cx="20" cy="66" r="4" fill="#234a86"/>',
  },
  { strap: MATERIAL.leather, weave: 'bullets', buckle: 'none' },
  {
    strap: MATERIAL.black,
    buckle: 'none',
    pouches: 0,
    inFront: [14, 28, 42, 56, 70]
      .map(
        (x, i) =>
          gradientRect(x, curve(x) + 2, 11, 22, MATERIAL.leather, 2) +
          gradientRect(x + 3.5, curve(x) - 15 + (i % 2) * 4, 4.5, 18, i % 2 ? MATERIAL.purple : MATERIAL.steel, 1.5),
      )
      .join(''),
  },
  { buckle: 'wide', emblem: 'shield', weave: 'studs' },
  { strap: MATERIAL.darkWood, buckle: 'square', emblem: 'cut-diamond', weave: 'studs' },
  { buckle: 'round', pouches: 2, emblem: 'photo-camera' },
  { buckle: 'wide', emblem: 'boxing-glove', strap: MATERIAL.darkWood },
  {
    weave: 'silk',
    buckle: 'none',
    inFront:
      disc(48, 55, 10, MATERIAL.red) +
      gradientPath('M44 54Q26 38 26 54Q26 68 44 58ZM52 54Q70 38 70 54Q70 68 52 58Z', MATERIAL.red),
  },
  { buckle: 'square', pouches: 2, emblem: 'firework-rocket', pouch: MATERIAL.gold },
  { buckle: 'wide', emblem: 'dragon-head', strap: MATERIAL.crimson },
  { strap: MATERIAL.white, weave: 'stripes', buckle: 'square', emblem: 'police-badge' },
  {
    buckle: 'none',
    inFront:
      gradientRect(18, 36, 60, 42, PALETTE[4].main, 8) +
      gradientRect(16, 36, 64, 20, PALETTE[4].second, 8) +
      gradientRect(41, 50, 14, 12, PALETTE[4].trim, 3) +
      gradientRect(28, 62, 18, 11, MATERIAL.white, 1),
  },
  { buckle: 'round', emblem: 'juggler', weave: 'studs' },
  { strap: MATERIAL.green, buckle: 'round', emblem: 'dragon-spiral', weave: 'studs' },
  { buckle: 'round', pouches: 2, emblem: 'gavel', strap: MATERIAL.black, pouch: MATERIAL.gold },
  { buckle: 'wide', emblem: 'weight', weave: 'studs' },
  { buckle: 'round', emblem: 'hearts', strap: MATERIAL.red, weave: 'silk' },
  { buckle: 'square', pouches: 2, emblem: 'time-bomb', pouch: MATERIAL.black },
  { buckle: 'round', emblem: 'life-buoy', strap: MATERIAL.white, weave: 'stripes', pouches: 2 },
  {
    strap: MATERIAL.black,
    buckle: 'none',
    inFront:
      gradientRect(26, 38, 26, 28, MATERIAL.steel, 4) +
      gradientRect(50, 36, 26, 32, PALETTE[7].main, 5) +
      gradientRect(58, 43, 10, 18, MATERIAL.red, 3),
  },
  { buckle: 'round', pouches: 2, emblem: 'sewing-needle', pouch: MATERIAL.pink },
  { buckle: 'none' },
];

/** The last belt is a swim ring. */
const swimRing = (quality: number): string => {
  const { main, second, outlineColor } = PALETTE[quality];
  // Each red piece spans 45 degrees, and the four are turned by 22, 112, 202 and 292 degrees,
  // leaving equal gaps in the second colour.
  const segments = [0, 1, 2, 3]
    .map(
      (i) =>
        `<g transform="rotate(${i * 90 + 22} 48 48)">${gradientPath('M48 8A40 40 0 0 1 76.300 19.700L62.900 33.100A21 21 0 0 0 48 27Z', MATERIAL.red)}</g>`,
    )
    .join('');
  // Each arc stops 0.01 short of its start because SVG omits an arc whose two ends coincide. The
  // circles run in opposite directions, which keeps the hole empty under the default fill rule.
  const ring = 'M48 8A40 40 0 1 0 48.010 8ZM48 27A21 21 0 1 1 47.990 27Z';
  return outlined(
    gradientPath(ring, second) +
      segments +
      `<path d="M24 24Q48 4 72 24" fill="none" stroke="#fff" stroke-opacity=".7" stroke-width="3"/>` +
      disc(48, 84, 3, main),
    { outlineColor, gapFillRadius: 0.6 },
  );
};

/**
 * An id beyond the table would give `drawBelt` no description and make it throw, so the rows and
 * `BELTS` must grow together.
 */
export const belts = gearIcons(
  beltInfo.rows,
  // Belts don't use silhouettes.
  BELTS.map(() => ''),
  'ui_belt/ui_belt_',
  'gear-belt',
  (row) => (row.id === BELTS.length ? swimRing(row.quality) : drawBelt(BELTS[row.id - 1], row.quality)),
);
