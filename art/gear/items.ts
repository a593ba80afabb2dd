/**
 * Icons of resources, keys, tickets, coins and boxes. Everyday objects are emojis, and the other icons are drawn in a
 * matching style.
 */
import { ITEMS, type ItemInfo } from '../../src/configs';
import { itemInfo } from '../../content/gear/items';
import { entryOf } from '../../content/table';
import { emoji, uniqueId } from '../kit';
import type { Picture } from '../source';
import {
  gradientRect,
  disc,
  outlined,
  lightSource,
  MATERIAL,
  iconInQualityColors,
  gradientPath,
  iconInMaterial,
  type Material,
} from './materials';

/**
 * Builds the list of item icons. Small factories such as `coin`, `crate` and `ticket` take a tint
 * and an emblem and return a function that makes the SVG markup when it is called, so loading the
 * module only fills tables. For an item, the emoji from the configuration comes first, and its
 * entry in `DRAWINGS` is used if there is none. Shapes get their depth from one of two filters,
 * and a mark on top of a shape gets a filter pass of its own. Coordinates refer to a square cell
 * of 96 units.
 */
const SIZE = 96;
type Draw = () => string;

/** Adds the standard item shadow. Use it for objects that don't need outlines. */
export function withItemShadow(shape: string): string {
  // `pair` puts two of these filters into one picture, and `url(#…)` needs an id that occurs once.
  // The filter area reaches 10% above the shape but 20% below it, because the shadow falls
  // downwards and would otherwise be cut off.
  const id = uniqueId();
  return (
    `<defs><filter id="${id}" x="-.1" y="-.1" width="1.2" height="1.3" color-interpolation-filters="sRGB">` +
    '<feGaussianBlur in="SourceAlpha" stdDeviation="1.1"/><feOffset dx=".8" dy="3.800" result="below"/>' +
    '<feFlood flood-color="#241c2c" flood-opacity=".4"/><feComposite in2="below" operator="in" result="shadow"/>' +
    `<feMerge><feMergeNode in="shadow"/><feMergeNode in="SourceGraphic"/></feMerge></filter></defs><g filter="url(#${id})">${shape}</g>`
  );
}

/**
 * The question marks on crates and trays repeat this value in their markup, so change it there
 * too.
 */
const OUTLINE_COLOR = '#33283a';
/**
 * The default closes gaps of up to 2 units, fewer than `outlined` does by itself. Drawings with
 * deliberate gaps pass less: 0.3 closes only gaps of up to 0.6 units.
 */
const withOutlines = (shape: string, gapFillRadius = 1): string =>
  outlined(shape, { outlineColor: OUTLINE_COLOR, gapFillRadius });

/**
 * The emoji is centred and then raised by 2 units to leave room for the shadow. With a width of
 * 86, it starts at (5, 3) and ends at y = 89, which leaves 7 units below it.
 */
const emojiIcon =
  (name: string, w = 86): Draw =>
  () =>
    withItemShadow(emoji(name, (SIZE - w) / 2, (SIZE - w) / 2 - 2, w));

/**
 * Draws a white mark on top of a finished shape. It needs its own filter pass, because `outlined`
 * finds edges from opacity alone, and a mark inside an opaque shape would get none. `outlineScale`
 * also shrinks the gap radius, to 0.8 × 0.7 = 0.56.
 */
const emboss = (icon: string, x: number, y: number, w: number): string =>
  outlined(iconInMaterial(icon, MATERIAL.white, x, y, w), {
    outlineColor: OUTLINE_COLOR,
    outlineScale: 0.7,
    gapFillRadius: 0.8,
    shadow: false,
  });

/**
 * `rim` colours the border and `face` the area inside it. A rim has a lighter light end and a
 * darker dark end than its face, which keeps the two apart without a line between them.
 */
const TINTS = {
  silver: { rim: ['#ffffff', '#8d99ac'], face: ['#eef2f7', '#a9b4c5'] },
  gold: { rim: ['#fff3b5', '#d9880f'], face: ['#ffdb62', '#f0a51e'] },
  purple: { rim: ['#ecd3ff', '#6f38bd'], face: ['#c795ff', '#8a4cd8'] },
  blue: { rim: ['#d6efff', '#2a63b5'], face: ['#86c6ff', '#3f86df'] },
  red: { rim: ['#ffd3c7', '#a92318'], face: ['#ff8e76', '#dc412e'] },
  green: { rim: ['#e2ffca', '#3d8432'], face: ['#a4df74', '#5aae42'] },
  cyan: { rim: ['#ddfffc', '#1f9896'], face: ['#94f0ea', '#36bfbb'] },
} as const satisfies Record<string, { rim: Material; face: Material }>;
/**
 * `as const satisfies` keeps the literal keys, so an unknown tint in `DRAWINGS` is a type error.
 */
type Tint = keyof typeof TINTS;

/**
 * The radii 41 and 33 leave a rim of 8 units. The emblem's square is centred on the disc: 26 + 44
 * / 2 = 48 and 25 + 44 / 2 = 47.
 */
const coin =
  (tint: Tint, emblem: string): Draw =>
  () =>
    withOutlines(disc(48, 47, 41, TINTS[tint].rim) + disc(48, 47, 33, TINTS[tint].face)) + emboss(emblem, 26, 25, 44);

/** An octagonal icon for points, so that players can tell them from coins. */
const badge =
  (tint: Tint, emblem: string): Draw =>
  () => {
    // Takes 16 points in steps of 22.5°, starting at the top, and pulls each second one in to 84%
    // of the radius. With r = 43, the corners are 43 units from the centre and the points between
    // them 36.1, so the sides bend slightly inwards.
    const octagon = (r: number): string =>
      `M${Array.from({ length: 16 }, (_, i) => {
        const [a, d] = [(i * Math.PI) / 8, i % 2 ? r * 0.84 : r];
        return `${(48 + d * Math.sin(a)).toFixed(1)} ${(47 - d * Math.cos(a)).toFixed(1)}`;
      }).join('L')}Z`;
    return (
      withOutlines(gradientPath(octagon(43), TINTS[tint].rim) + gradientPath(octagon(35), TINTS[tint].face)) +
      emboss(emblem, 28, 27, 40)
    );
  };

/**
 * The arcs cut a notch into both short sides. The emblem ends at x = 61, left of the perforation
 * at x = 66. Everything is inside the rotated group, so that line, emblem and paper stay aligned.
 */
const ticket =
  (tint: Tint, emblem: string): Draw =>
  () =>
    `<g transform="rotate(-14 48 48)">${withOutlines(
      gradientPath('M8 26H88V40A8 8 0 0 0 88 56V70H8V56A8 8 0 0 0 8 40Z', TINTS[tint].rim) +
        gradientPath('M14 31H82V37A13 13 0 0 0 82 59V65H14V59A13 13 0 0 0 14 37Z', TINTS[tint].face),
    )}<path d="M66 33V63" stroke="#fff" stroke-width="2" stroke-dasharray="4 3.500"/>${emboss(emblem, 27, 31, 34)}</g>`;

/**
 * The rotation is inside the outline filter, so light edges and shadow keep their direction at any
 * angle.
 */
const key =
  (tint: Tint, shape: string, angle = 0): Draw =>
  () =>
    withOutlines(`<g transform="rotate(${angle} 48 47)">${iconInMaterial(shape, TINTS[tint].rim, 3, 1, 90)}</g>`, 0.6);

/**
 * This is a function and not a constant, so that each use gets a new filter id. The hand covers
 * the lower right corner, from (52, 50) to (94, 92), and is added last to lie on top.
 */
const finger = (): string => withItemShadow(emoji('backhand-index-pointing-up', 52, 50, 42));

interface CrateOptions {
  /**
   * Colour of the box, and of the lid if `lid` is omitted.
   */
  tint: Tint;
  /** Colour of the lid. It differs from `tint` if the crate can contain gear of two qualities. */
  lid?: Tint;
  /**
   * Name of an icon for the front. Without it, the crate shows a brass lock and a question mark.
   */
  emblem?: string;
  /** Adds a crest for masterpieces. `isReinforced` adds iron corners. */
  isMasterpiece?: boolean;
  isReinforced?: boolean;
  /**
   * Adds the pointing hand.
   */
  isChoice?: boolean;
}

/** A crate that contains gear. */
const crate =
  ({ tint, lid = tint, emblem, isMasterpiece, isReinforced, isChoice }: CrateOptions): Draw =>
  () => {
    const { rim, face } = TINTS[tint];
    // Later parts cover earlier ones. The lid ends at y = 45 and the box starts at y = 38, so they
    // overlap without a gap. Empty strings stand for parts that the options leave out.
    const parts = [
      gradientRect(10, 38, 76, 48, rim, 8),
      gradientRect(16, 46, 64, 34, face, 5),
      gradientPath('M14 20Q16 12 24 12H72Q80 12 82 20L90 38Q91 45 84 45H12Q5 45 6 38Z', TINTS[lid].rim),
      gradientPath('M21 21Q22 17 27 17H69Q74 17 75 21L81 36H15Z', TINTS[lid].face),
      isReinforced
        ? [9, 75]
            .map((x) => gradientRect(x, 72, 13, 15, MATERIAL.black, 3) + disc(x + 6.5, 79.5, 2.2, MATERIAL.steel))
            .join('')
        : '',
      isReinforced
        ? gradientRect(5, 34, 15, 13, MATERIAL.black, 3) + gradientRect(76, 34, 15, 13, MATERIAL.black, 3)
        : '',
      isMasterpiece ? gradientPath('M30 14L34 1L42 8L48 -1L54 8L62 1L66 14Z', MATERIAL.gold) : '',
      emblem ? '' : gradientRect(38, 38, 20, 17, MATERIAL.brass, 4),
    ];
    // Added after the outlined parts, so that it gets its own dark edge. The text paints its
    // stroke first, which keeps the fill at full width.
    const mark = emblem
      ? emboss(emblem, 29, 44, 38)
      : '<text x="48" y="76" font-size="27" fill="#fff" stroke="#33283a" stroke-width="4" paint-order="stroke" text-anchor="middle">?</text>';
    // The crest reaches up to y = -1, so a masterpiece moves down by 4 units to fit into the cell.
    // The hand is outside the group and stays where it is on other crates.
    return `<g transform="translate(0,${isMasterpiece ? 4 : 0})">${withOutlines(parts.join(''), 0.6)}${mark}</g>${isChoice ? finger() : ''}`;
  };

/** A tray that contains chips. */
const tray =
  (tint: Tint, second: Tint = tint, isChoice = false): Draw =>
  () => {
    // Each position gives one upright and one level strip from 20 to 76. The chip covers 26 to 70,
    // so just the ends stick out, 6 units on each side.
    const pins = [30, 42, 54, 66]
      .map(
        (at) =>
          gradientRect(at - 2, 20, 5, 56, MATERIAL.brass, 1.5) + gradientRect(20, at - 2, 56, 5, MATERIAL.brass, 1.5),
      )
      .join('');
    // Tray and chip are filtered separately, so that the chip has its own edges and casts a shadow
    // on the tray. The two triangles meet on the diagonal: `tint` fills the upper left and
    // `second` the lower right, as for item 20 with silver and green.
    return (
      withOutlines(
        gradientRect(7, 9, 82, 78, MATERIAL.white, 14) + gradientRect(12, 14, 72, 68, ['#dfe5ee', '#aeb9c9'], 10),
        0.6,
      ) +
      withOutlines(
        pins +
          gradientRect(26, 26, 44, 44, TINTS[tint].rim, 6) +
          gradientPath('M31 31H65L31 65Z', TINTS[tint].face) +
          gradientPath('M65 31V65H31Z', TINTS[second].face),
        0.4,
      ) +
      '<text x="48" y="59" font-size="30" fill="#fff" stroke="#33283a" stroke-width="4.500" paint-order="stroke" text-anchor="middle">?</text>' +
      (isChoice ? finger() : '')
    );
  };

/** Hero shards. */
const shards =
  (tint: Tint): Draw =>
  () =>
    withOutlines(
      gradientPath('M22 8H52L47 30L58 44L44 60L50 88H22Q12 88 12 78V18Q12 8 22 8Z', TINTS[tint].rim) +
        gradientPath('M60 10H76Q86 10 86 20V50L70 44L56 28Z', TINTS[tint].rim) +
        gradientPath('M68 52L86 58V78Q86 88 76 88H58L53 62Z', TINTS[tint].rim),
      0.3,
    ) + emboss('person', 24, 22, 50);

/**
 * Each row holds the left edge, the top and the angle of a cartridge. Turning them around (48, 90)
 * spreads them like a fan. The tip ends at y + 26 and the case starts at y + 24, so no gap shows
 * between them.
 */
const bullets: Draw = () =>
  withOutlines(
    [
      [20, 16, -10],
      [40, 8, 0],
      [60, 16, 10],
    ]
      .map(
        ([x, y, angle]) =>
          `<g transform="rotate(${angle} 48 90)">${gradientPath(`M${x} ${y + 26}Q${x} ${y + 6} ${x + 8} ${y}Q${x + 16} ${y + 6} ${x + 16} ${y + 26}Z`, ['#ffc3a0', '#b5602f'])}${gradientRect(x, y + 24, 16, 44, MATERIAL.brass, 2, [0, 0, 1, 0])}${gradientRect(x - 2, y + 66, 20, 6, ['#f0c860', '#a56c17'], 2)}</g>`,
      )
      .join(''),
    0.5,
  );

/**
 * The eight dots are one circle turned around the centre in steps of 45°, at a radius of 47 - 10.5
 * = 36.5, inside the disc's edge at 42.
 */
const paperCutting: Draw = () =>
  withOutlines(
    disc(48, 47, 42, MATERIAL.red) +
      iconInMaterial('flower-emblem', MATERIAL.gold, 15, 14, 66) +
      [0, 45, 90, 135, 180, 225, 270, 315]
        .map((a) => `<circle cx="48" cy="10.500" r="2.600" fill="#fff0d8" transform="rotate(${a} 48 47)"/>`)
        .join(''),
    0.3,
  );

/**
 * The halo stays outside the filter, which would otherwise give the soft light an edge. The rings
 * are drawn twice, 4 units wide in white and then 2 units wide in orange, which leaves a white
 * margin of 1 unit on both sides.
 */
const core: Draw = () =>
  lightSource(48, 47, 47, '#ffb347') +
  withOutlines(disc(48, 47, 25, ['#fff6c9', '#ff7a2d'])) +
  '<g fill="none" stroke="#fff" stroke-width="4"><ellipse cx="48" cy="47" rx="41" ry="14" transform="rotate(30 48 47)"/><ellipse cx="48" cy="47" rx="41" ry="14" transform="rotate(-30 48 47)"/></g>' +
  '<g fill="none" stroke="#f08a24" stroke-width="2"><ellipse cx="48" cy="47" rx="41" ry="14" transform="rotate(30 48 47)"/><ellipse cx="48" cy="47" rx="41" ry="14" transform="rotate(-30 48 47)"/></g>';

/**
 * Only the liquid and the stopper take the tint, and the glass looks the same on each flask. The
 * emblem is centred at (48, 68), on the liquid.
 */
const flask =
  (tint: Tint, emblem: string): Draw =>
  () =>
    withOutlines(
      gradientPath('M38 8H58V34L82 74Q88 88 74 88H22Q8 88 14 74L38 34Z', ['#ffffff', '#b9c9d8']) +
        gradientPath('M28 58H68L77 74Q81 83 73 83H23Q15 83 19 74Z', TINTS[tint].face) +
        gradientRect(34, 4, 28, 9, TINTS[tint].rim, 4),
      0.4,
    ) + emboss(emblem, 33, 53, 30);

/**
 * Each emoji has its own shadow, so the front one also casts a shadow on the one behind it.
 */
const pair =
  (back: string, front: string): Draw =>
  () =>
    withItemShadow(emoji(back, 6, 2, 68)) + withItemShadow(emoji(front, 42, 42, 50));

/**
 * The hand is added outside the rotated group and stays upright.
 */
const card: Draw = () =>
  `<g transform="rotate(-8 48 48)">${withOutlines(gradientRect(18, 5, 60, 82, TINTS.red.rim, 9) + gradientRect(24, 11, 48, 70, TINTS.red.face, 6), 0.4)}${emoji('man-zombie', 25, 22, 46)}</g>${finger()}`;

/**
 * Keyed by item id. An entry has no effect if the item has an emoji in the configuration. The
 * factories run while the module loads, so they must be defined above this table.
 */
const DRAWINGS: Readonly<Record<number, Draw>> = {
  2: pair('wood', 'nut-and-bolt'),
  3: bullets,
  6: key('blue', 'key', 215),
  8: key('purple', 'key', 215),
  9: key('gold', 'key', 215),
  13: pair('purse', 'coin'),
  14: pair('briefcase', 'coin'),
  // A safe with a plain knob as its dial
  15: () =>
    withOutlines(
      `<g transform="translate(1,0) scale(${94 / 512})">${iconInQualityColors('strongbox', 5)}</g>` +
        disc(39.2, 41.1, 22.5, MATERIAL.brass) +
        disc(39.2, 41.1, 12, MATERIAL.gold),
    ),
  16: shards('purple'),
  17: crate({ tint: 'silver', lid: 'green' }),
  18: crate({ tint: 'green' }),
  19: crate({ tint: 'silver' }),
  20: tray('silver', 'green'),
  21: tray('purple'),
  22: crate({ tint: 'purple', emblem: 'crossed-swords', isChoice: true }),
  23: crate({ tint: 'gold', emblem: 'crossed-swords', isChoice: true }),
  24: ticket('red', 'party-popper'),
  26: crate({ tint: 'purple', emblem: 'crossed-swords', isMasterpiece: true, isChoice: true }),
  27: crate({ tint: 'blue' }),
  28: crate({ tint: 'purple' }),
  29: tray('silver'),
  30: tray('green'),
  31: tray('blue'),
  34: crate({ tint: 'gold', emblem: 'crossed-swords', isMasterpiece: true, isChoice: true }),
  35: paperCutting,
  36: coin('silver', 'cartwheel'),
  38: crate({ tint: 'purple', isMasterpiece: true }),
  39: ticket('gold', 'cycle'),
  40: crate({ tint: 'gold' }),
  41: badge('gold', 'podium'),
  42: shards('gold'),
  43: crate({ tint: 'purple', isReinforced: true }),
  45: core,
  47: badge('purple', 'breaking-chain'),
  48: pair('orange-book', 'up-arrow'),
  49: key('cyan', 'boss-key'),
  50: coin('purple', 'swap-bag'),
  51: coin('gold', 'swap-bag'),
  52: emojiIcon('collision'),
  53: ticket('purple', 'cardboard-box-closed'),
  55: key('purple', 'skeleton-key'),
  56: key('gold', 'skeleton-key'),
  57: flask('green', 'fizzing-flask'),
  58: flask('purple', 'padlock'),
  59: badge('blue', 'crossed-swords'),
  60: ticket('purple', 'cycle'),
  61: badge('green', 'swap-bag'),
  62: key('red', 'boss-key'),
  63: coin('purple', 'asian-lantern'),
  64: coin('gold', 'asian-lantern'),
  65: tray('red', 'red', true),
  // Written out because `emojiIcon` can't add the hand.
  66: () => withItemShadow(emoji('rocket', 5, 2, 84)) + finger(),
  67: card,
  68: coin('purple', 'cardboard-box-closed'),
  69: coin('gold', 'cardboard-box-closed'),
  70: coin('silver', 'party-popper'),
  71: coin('gold', 'party-popper'),
  72: badge('purple', 'cardboard-box-closed'),
  73: badge('red', 'party-popper'),
  74: badge('cyan', 'cartwheel'),
  75: ticket('cyan', 'crystal-growth'),
  76: crate({ tint: 'purple', emblem: 'crossed-swords', isReinforced: true, isChoice: true }),
  77: crate({ tint: 'gold', emblem: 'crossed-swords', isMasterpiece: true, isReinforced: true, isChoice: true }),
};

/**
 * The emoji is the sixth field of an item's row, so the skipped places must match the order of
 * fields in `ItemInfo`. Items without an emoji get no entry, which lets the lookup below fall
 * through to `DRAWINGS`.
 */
const EMOJIS = new Map(
  Object.values<ItemInfo>(ITEMS).flatMap(([id, , , , , emoji]) => (emoji ? [[id, emojiIcon(emoji)] as const] : [])),
);

/** Item 52 is a score. It has a picture but no row in the item table. */
const DAMAGE_SCORE = 52;
/**
 * Belongs to the first atlas although its id is above 12.
 */
const VOUCHER = 78;

/**
 * The score is appended by hand, so a row 52 in the item table would produce its picture twice.
 * Without that row, its name falls back to an empty string. As an example of the atlas rule, ids
 * 12 and 78 go to `items-first` and id 13 goes to `items`.
 */
export const items: Picture[] = [...Object.keys(itemInfo.rows).map(Number), DAMAGE_SCORE].map((id) => ({
  path: `img/item/img_item_${id}`,
  bundle: 'async',
  w: SIZE,
  h: SIZE,
  // These items appear on the first screens, so they have their own atlas.
  atlas: id <= 12 || id === VOUCHER ? 'items-first' : 'items',
  svg: EMOJIS.get(id) ?? entryOf(DRAWINGS, id, itemInfo.rows[id]?.name ?? '', 'art/gear/items.ts'),
}));
