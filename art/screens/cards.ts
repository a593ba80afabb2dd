/** Pictures for the shop, gift and pass screens, and the stage that heroes stand on. */
import { disc, outlined, MATERIAL, gradientPath } from '../gear/materials';
import { emoji, iconSetSilhouette, gradient, uniqueId } from '../kit';
import { roundedRect } from '../ui/shared';
import { placed, rect } from '../shapes';
import type { Picture } from '../source';
import { withShadow, picture } from './shared';

/**
 * `light` to `dark` colours a face, `pale` ends a body gradient that starts at white, and `deep`
 * is kept for lower edges, outlines and shading. The drawing functions unpack the tuple by
 * position, so the order matters.
 */
type Hue = readonly [pale: string, light: string, dark: string, deep: string];
/**
 * Using `satisfies` instead of a type annotation checks that each hue has four colours but keeps
 * the exact keys. `HueName` is therefore a union of these names, and a misspelt hue doesn't
 * compile.
 */
const HUES = {
  violet: ['#f3e9ff', '#b98af0', '#7c48c8', '#4d2789'],
  blue: ['#e6f3ff', '#7fbdf6', '#3a7fd2', '#1d4f90'],
  green: ['#ecf8df', '#9bd86a', '#529f35', '#2c6418'],
  rose: ['#ffecec', '#ff9b8d', '#df4b42', '#8d2320'],
  amber: ['#fff4d9', '#ffcb57', '#ee9218', '#95540a'],
} as const satisfies Record<string, Hue>;
type HueName = keyof typeof HUES;

/** The background of a gift: a coloured header for the title above a pale body. */
function gift(color: HueName): string {
  const [pale, light, dark, deep] = HUES[color];
  const [defs, head] = gradient([light, dark]);
  const [bodyDefs, body] = gradient(['#ffffff', pale]);
  // The layers are painted from back to front. The `deep` plate lies 5 units lower than the `dark`
  // one, which leaves a visible lower edge and gives 5 + 127 = 132, the height registered in
  // `cards`. The body starts at y = 54, just above the header's end at 56.5, so no gap opens
  // between them.
  return (
    defs +
    bodyDefs +
    rect(0, 5, 96, 127, deep, 24) +
    rect(0, 0, 96, 127, dark, 24) +
    roundedRect(0, 0, 96, 56, 24, 2, '#fff', 'opacity=".5"') +
    roundedRect(0, 2.5, 96, 54, 23, 2, head) +
    roundedRect(5, 52, 86, 70, 12, 19, deep, 'opacity=".25"') +
    roundedRect(5, 54, 86, 68, 12, 19, body)
  );
}

/** The background of a cell in a reward track. */
function cell(color: HueName): string {
  const [pale, light, dark, deep] = HUES[color];
  const [defs, rim] = gradient([light, dark]);
  const [bodyDefs, body] = gradient(['#ffffff', pale]);
  // The faint `deep` plate and the body both end at y = 79, but the plate starts 2 units higher,
  // so it shows only as a thin line along the top of the body.
  return (
    defs +
    bodyDefs +
    rect(0, 4, 72, 84, deep, 20) +
    rect(0, 0, 72, 84, rim, 20) +
    rect(5, 5, 62, 74, deep, 16, 'opacity=".22"') +
    rect(5, 7, 62, 72, body, 16)
  );
}

/**
 * The plates and the clip follow this size, but the origin of the rays, the silhouettes and the
 * emoji have fixed coordinates and must be moved by hand if it changes.
 */
const PACK = { w: 620, h: 290 };
/** Shop packs. `things` are drawn on the right, and `strewn` are faint silhouettes in the background. */
const PACKS: readonly (readonly [HueName, things: readonly [string, string], strewn: readonly [string, string]])[] = [
  ['amber', ['backpack', 'flashlight'], ['canned-fish', 'camping-tent']],
  ['blue', ['shopping-cart', 'package'], ['bullets', 'first-aid-kit']],
  ['green', ['toolbox', 'wrench'], ['wrench', 'campfire']],
  ['violet', ['luggage', 'compass'], ['backpack', 'crossed-axes']],
];

function pack([color, [big, small], strewn]: (typeof PACKS)[number]): string {
  const { w, h } = PACK;
  const [, light, dark, deep] = HUES[color];
  const [defs, face] = gradient([light, dark], [0, 0, 1, 1]);
  // Ids are shared by the whole document that an SVG is placed in. With a fixed id, two packs on
  // one page would both refer to the first clip path.
  const clip = uniqueId();
  // Returns the point where a ray from (520, 250) at angle `a` reaches the edge of the picture.
  const beam = (a: number): string => {
    const [x, y] = [Math.cos(a), Math.sin(a)];
    // The ray stops at whichever edge it meets first. The 250 is the distance up to the top edge,
    // so this works only for angles that point upwards. At 1.59π the right edge is 358 units away
    // and the top 260, so the ray ends at "593 0".
    const length = Math.min((x < 0 ? 520 : w - 520) / Math.abs(x), 250 / Math.abs(y));
    return `${(520 + length * x).toFixed(0)} ${(250 + length * y).toFixed(0)}`;
  };
  // Since y grows downwards, angles between π and 2π point up. The nine rays run from 185° (almost
  // level, to the left) over the top to 286°, in steps of 12.6°. Each is a thin triangle, 0.032
  // radians wide.
  const shine = Array.from({ length: 9 }, (_, i) => Math.PI * (1.03 + i * 0.07))
    .map((a) => `M520 250L${beam(a - 0.016)}L${beam(a + 0.016)}Z`)
    .join('');
  // There are three places for two silhouettes, so `i % 2` repeats the first one at the right. The
  // blue pack gets bullets, a first-aid kit and bullets again.
  const motif = [
    [24, 168, 96, -12],
    [168, 196, 84, 10],
    [316, 178, 92, -8],
  ]
    .map(([x, y, size, angle], i) => placed(x, y, iconSetSilhouette(strewn[i % 2], 0, 0, size, '#fff'), 1, angle))
    .join('');
  // The clip is inset by 6 units, which leaves the cream plate visible as a frame around the
  // coloured face. The two `things` are drawn after the clipped group, so they are neither cut off
  // at the frame nor faded, and the big one covers part of the small one.
  return (
    defs +
    `<defs><clipPath id="${clip}">${rect(6, 6, w - 12, h - 18, '#000', 24)}</clipPath></defs>` +
    rect(0, 6, w, h - 6, deep, 30) +
    rect(0, 0, w, h - 6, '#fff6e2', 30) +
    `<g clip-path="url(#${clip})">${rect(0, 0, w, h, face)}<path d="${shine}" fill="#fff" fill-opacity=".16"/><g opacity=".13">${motif}</g></g>` +
    withShadow(emoji(small, 424, 22, 74) + emoji(big, 478, 4, 122), 4)
  );
}

const CARD = { w: 240, h: 156 };
/** Colour and duration of each month card. The duration is in days, or "ever" for a card that never expires. */
const MONTH_CARDS = [
  ['blue', '7'],
  ['amber', '30'],
  ['violet', 'ever'],
] as const satisfies readonly (readonly [HueName, string])[];

/** A card that looks like a bank card, with gems in place of the chip. */
function monthCard([color, days]: (typeof MONTH_CARDS)[number]): string {
  const [pale, light, dark, deep] = HUES[color];
  const [defs, face] = gradient([light, dark], [0, 0, 1, 1]);
  const clip = uniqueId();
  // The "ever" card shows an infinity sign instead of a number. Its path is drawn twice: a `deep`
  // stroke 19 wide, then a white one 10 wide and 2 units higher. This leaves an outline that is
  // thicker below (6.5 units) than above (2.5).
  return withShadow(
    defs +
      `<defs><clipPath id="${clip}">${rect(8, 8, 224, 136, '#000', 18)}</clipPath></defs>` +
      rect(8, 12, 224, 136, deep, 18) +
      rect(8, 8, 224, 136, face, 18) +
      `<g clip-path="url(#${clip})"><path d="M8 8H116L52 144H8Z" fill="#fff" opacity=".16"/><path d="M136 8H160L96 144H72Z" fill="#fff" opacity=".12"/>` +
      `<circle cx="196" cy="128" r="62" fill="${deep}" opacity=".28"/><circle cx="232" cy="100" r="52" fill="${deep}" opacity=".22"/></g>` +
      `<rect x="9.500" y="9.500" width="221" height="133" rx="17" fill="none" stroke="${pale}" stroke-width="3" opacity=".8"/>` +
      emoji('gem-stone', 20, 16, 62) +
      emoji('gem-stone', 66, 42, 36) +
      (days === 'ever'
        ? `<path d="M152 82C138 62 112 66 112 84C112 102 138 106 152 84C166 62 196 64 196 84C196 104 166 104 152 82Z" transform="translate(16,10)" fill="none" stroke="${deep}" stroke-width="19"/>` +
          `<path d="M152 82C138 62 112 66 112 84C112 102 138 106 152 84C166 62 196 64 196 84C196 104 166 104 152 82Z" transform="translate(16,8)" fill="none" stroke="#fff" stroke-width="10"/>`
        : `<text x="168" y="118" font-size="76" font-family="ZCOOL KuaiLe" text-anchor="middle" fill="#fff" stroke="${deep}" stroke-width="10" stroke-linejoin="round" paint-order="stroke">${days}</text>`),
  );
}

/** The seal on a month card: coloured if the player owns the card, grey otherwise. */
function seal(isOwned: boolean): string {
  const [rim, face, tail] = isOwned
    ? [MATERIAL.gold, MATERIAL.red, MATERIAL.crimson]
    : [MATERIAL.stone, ['#b4b8bd', '#7d838b'] as const, ['#a0a5ab', '#6a7077'] as const];
  // The radius alternates between 29 and 25 every 15°, which gives a rim with 12 teeth. Angle 0 is
  // at the top: point 0 is "36.0 3.0" and point 1 is "42.5 7.9".
  const edge = Array.from({ length: 24 }, (_, i) => {
    const [a, r] = [(i * Math.PI) / 12, i % 2 ? 25 : 29];
    return `${(36 + r * Math.sin(a)).toFixed(1)} ${(32 - r * Math.cos(a)).toFixed(1)}`;
  }).join('L');
  // The ribbon tails come first so that the rim covers their upper ends. The mark is added outside
  // `outlined`, so it gets no outline, but `withShadow` encloses everything and casts one common
  // shadow.
  return withShadow(
    outlined(
      gradientPath('M20 44L12 84L26 76L34 86L38 50Z', tail) +
        gradientPath('M52 44L60 84L46 76L38 86L34 50Z', tail) +
        gradientPath(`M${edge}Z`, rim) +
        disc(36, 32, 19, face),
      { outlineColor: '#33283a', gapFillRadius: 0.6, shadow: false },
    ) + iconSetSilhouette(isOwned ? 'check-mark' : 'plain-circle', 24, 20, 24, isOwned ? '#fff' : '#d6d9dd'),
    3,
  );
}

/** The icon of the special fund, which rewards players for spending fuel. */
const specialFund = (): string => emoji('money-bag', 0, 0, 72) + withShadow(emoji('fuel-pump', 36, 32, 38), 2);

/** The stage that a hero stands on. The hero's feet belong near the middle of the picture. */
function stage(): string {
  const [d1, top] = gradient(['#f7e3b6', '#d9b276']);
  const [d2, side] = gradient(['#b88a55', '#7b5433']);
  const id = uniqueId();
  return (
    d1 +
    d2 +
    `<defs><radialGradient id="${id}"><stop offset="0" stop-color="#fffbe6"/><stop offset="1" stop-color="#fff3c4" stop-opacity="0"/></radialGradient></defs>` +
    '<ellipse cx="160" cy="68" rx="158" ry="40" fill="#3b2a1c" opacity=".22"/>' +
    `<path d="M16 46V62A144 34 0 0 0 304 62V46Z" fill="${side}"/>` +
    Array.from({ length: 9 }, (_, i) => {
      // The angles stay within ±1.36 radians of the front, so the lines appear only on the visible
      // side of the stage. They crowd together towards the ends, as on a real cylinder: the middle
      // one starts at (160, 79) and the first at (21.1, 52.9).
      const x = 160 + 142 * Math.sin((i - 4) * 0.34);
      const y = 46 + 33 * Math.cos((i - 4) * 0.34);
      return `<path d="M${x.toFixed(1)} ${y.toFixed(1)}v14" stroke="#5e3d24" stroke-width="2.500" opacity=".5"/>`;
    }).join('') +
    `<ellipse cx="160" cy="46" rx="144" ry="35" fill="#fff2cf"/><ellipse cx="160" cy="47.500" rx="142" ry="33.500" fill="${top}"/>` +
    `<ellipse cx="160" cy="47" rx="112" ry="25" fill="none" stroke="#fff6dc" stroke-width="3" opacity=".8"/><ellipse cx="160" cy="46" rx="110" ry="24" fill="url(#${id})"/>`
  );
}

/**
 * The margins must add up to less than the picture's size. A gift uses 80 + 34 of 132 vertically
 * and 40 + 40 of 96 horizontally. Its header ends at 56.5, well inside the top margin.
 */
const sliced = (top: number, bottom: number, side: number): Partial<Picture> => ({ slice: [side, top, side, bottom] });

/**
 * Numbers in the names come from array positions, so reordering a list gives existing names
 * different pictures. Each `svg` is a function, so nothing is drawn, and no id taken, until it is
 * called.
 */
export const cards: Picture[] = [
  ...(['violet', 'blue', 'green'] as const).map((color, i) =>
    picture(`pass_cell_${i + 1}`, 'gifts', 72, 88, () => cell(color), sliced(30, 32, 28)),
  ),
  ...(['rose', 'violet', 'amber', 'blue'] as const).map((color, i) =>
    picture(`gift_card_${i + 1}`, 'gifts', 96, 132, () => gift(color), sliced(80, 34, 40)),
  ),
  ...PACKS.map((look, i) => picture(`shop_pack_${i + 1}`, 'shop', PACK.w, PACK.h, () => pack(look), { density: 1 })),
  ...MONTH_CARDS.map((look, i) =>
    picture(`month_card_${i + 1}`, 'gifts', CARD.w, CARD.h, () => monthCard(look), { density: 1.5 }),
  ),
  picture('month_seal_off', 'gifts', 72, 92, () => seal(false)),
  picture('month_seal_on', 'gifts', 72, 92, () => seal(true)),
  picture('fund_special', 'gifts', 72, 72, specialFund),
  picture('stage', 'figures', 320, 112, stage, { density: 1.25 }),
];
