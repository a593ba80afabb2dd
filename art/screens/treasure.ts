/** Pictures of the gems and gold in the shop, and of the gifts for the first purchase. */
import { gradientRect, disc, MATERIAL, gradientPath, type Material } from '../gear/materials';
import { items } from '../gear/items';
import { emoji, uniqueId } from '../kit';
import { chests } from '../ui/chests';
import { placed } from '../shapes';
import type { Picture } from '../source';
import { reuse, withShadow, picture, withOutlines } from './shared';

/**
 * The drawings below use fixed coordinates for a canvas of 150 by 120, and only a few parts derive
 * their position from W. Changing W alone would move the shadows and the heap but leave everything
 * else in place.
 */
const W = 150;
const H = 120;

/**
 * The position is the centre of the gem and the angle is in degrees, clockwise when positive. Each
 * gem is drawn around its own origin before it is moved, so it turns about its centre.
 */
type Spot = readonly [x: number, y: number, size: number, angle?: number];
/** Draws a gem centred on each spot. */
const gems = (...spots: Spot[]): string =>
  spots.map(([x, y, w, angle = 0]) => placed(x, y, emoji('gem-stone', -w / 2, -w / 2, w), 1, angle)).join('');

/**
 * `w` is the full width. The ellipse spans y 103 to 117, so it stays inside the canvas height.
 */
const shadowBelow = (w = 116): string =>
  `<ellipse cx="${W / 2}" cy="110" rx="${w / 2}" ry="7" fill="#4a3a28" opacity=".28"/>`;

/**
 * SVG paints in order, so the large middle gem comes last to overlap the two behind it.
 */
const handful = (): string => shadowBelow(92) + withShadow(gems([50, 82, 52, -14], [102, 84, 50, 12], [76, 66, 62]));

const sack = (): string => {
  const cloth: Material = ['#e6c08a', '#a9713f'];
  // The order gives the depth: the first three gems are partly covered by the cloth and seem to
  // stick out of the opening, while the next one lies on the front. The last two lie on the ground
  // beside the sack.
  return (
    shadowBelow(100) +
    withShadow(
      gems([50, 40, 38, -24], [100, 40, 38, 22], [75, 32, 46]) +
        withOutlines(
          gradientPath('M40 52Q75 40 110 52Q124 84 118 102Q112 112 75 112Q38 112 32 102Q26 84 40 52Z', cloth) +
            gradientPath('M34 50Q38 40 48 46Q75 36 102 46Q112 40 116 50Q118 60 106 60Q75 50 44 60Q32 60 34 50Z', [
              '#f6dcae',
              '#c08a52',
            ]),
        ) +
        gems([76, 84, 36, 0]),
    ) +
    gems([118, 102, 22, 16], [30, 103, 20, -18])
  );
};

const casket = (): string => {
  const velvet: Material = ['#b04a86', '#6a1f52'];
  // The gems are painted between the lid and the front. The front starts at y 66, so a gem at y 64
  // with size 32, which reaches down to 80, loses its lower part and appears to lie inside.
  return (
    shadowBelow(120) +
    withShadow(
      withOutlines(
        gradientPath('M26 58L34 22Q35 16 42 16H108Q115 16 116 22L124 58Z', ['#c77f4a', '#8a4a28']) +
          gradientPath('M35 56L42 25H108L115 56Z', velvet),
      ) +
        gems([48, 56, 36, -18], [102, 56, 36, 18], [75, 50, 44], [62, 64, 32, 8], [90, 64, 32, -8]) +
        withOutlines(
          gradientRect(20, 66, 110, 42, ['#d68f55', '#8a4a28'], 8) +
            gradientRect(20, 66, 110, 8, MATERIAL.gold, 3) +
            [20, 116].map((x) => gradientRect(x, 94, 14, 14, MATERIAL.gold, 3)).join('') +
            gradientRect(65, 62, 20, 22, MATERIAL.gold, 5),
        ),
    )
  );
};

/**
 * The reused chest arrives as one finished drawing, so the gems can only go on top of it, not
 * between its parts.
 */
const chest = (): string =>
  placed(6, -6, reuse(chests, 'chest_2_open'), 1.24) +
  withShadow(gems([46, 40, 34, -16], [104, 40, 34, 16], [75, 30, 44], [60, 50, 32, 10], [90, 50, 32, -10]), 2);

/**
 * Each `y` places one shelf with its gems. For y = 40 the gem boxes end at 46.5 and 47, and the
 * board, painted afterwards from 43 to 47, hides their lower tips.
 */
const cabinet = (): string =>
  shadowBelow(128) +
  withShadow(
    withOutlines(
      gradientRect(22, 8, 82, 102, MATERIAL.steel, 9) +
        gradientRect(31, 17, 64, 84, ['#33415a', '#1c2538'], 5) +
        gradientPath('M104 12L140 20V106L104 108Z', ['#dfe6ee', '#8796ab']) +
        gradientPath('M110 22L134 27V98L110 100Z', ['#b9c5d4', '#7c8ba2']) +
        disc(123, 62, 8, MATERIAL.gold, 10),
    ) +
      [40, 68, 96]
        .map(
          (y) =>
            gems([43, y - 6, 25, -10], [83, y - 6, 25, 10], [63, y - 8, 30]) +
            gradientRect(31, y + 3, 64, 4, MATERIAL.iron, 1),
        )
        .join(''),
  ) +
  gems([116, 106, 24, 14], [16, 107, 20, -14]);

const cart = (): string => {
  const wheel = (x: number): string =>
    withOutlines(disc(x, 103, 13, MATERIAL.iron) + disc(x, 103, 7, MATERIAL.steel)) +
    `<circle cx="${x}" cy="103" r="2.500" fill="#33283a"/>`;
  // The load comes first so that the cart body covers its lower half, and the wheels come last
  // because they overlap the bottom edge at y 98.
  return (
    shadowBelow(134) +
    withShadow(
      gems(
        [30, 50, 34, -20],
        [120, 50, 34, 20],
        [52, 38, 40, -10],
        [98, 38, 40, 10],
        [75, 24, 48],
        [62, 56, 34],
        [90, 56, 34],
      ) +
        withOutlines(
          gradientPath('M8 54H142L128 98H22Z', ['#d9694f', '#8d2f24']) +
            gradientPath('M6 50H144Q148 50 147 56L146 62H4L3 56Q2 50 6 50Z', MATERIAL.steel) +
            [44, 75, 106].map((x) => gradientRect(x - 3, 62, 6, 34, ['#b04a38', '#74231b'], 1)).join(''),
        ) +
        wheel(42) +
        wheel(108),
    )
  );
};

/** A stack of `n` coins. (x, y) is the middle of its lower edge. */
function coins(x: number, y: number, n: number, r = 17): string {
  const edge: Material = ['#f2b230', '#b86f0b'];
  // Coins are painted from the bottom up, so each one covers most of the face below it. With y =
  // 104 and n = 3 the sides end at 104, 97 and 90.
  const stack = Array.from({ length: n }, (_, i) => {
    const top = y - i * 7;
    return (
      gradientPath(
        `M${x - r} ${top}V${top - 6}H${x + r}V${top}A${r} ${r * 0.42} 0 0 1 ${x - r} ${top}Z`,
        edge,
        [0, 0, 1, 0],
      ) + disc(x, top - 6, r, ['#fff0a2', '#f3a81f'], r * 0.42)
    );
  }).join('');
  // This is the height of the uppermost face, where the engraved ring belongs: 104 - 14 - 6 = 84
  // in the same example. `n` must be at least 1, or a ring appears without a coin.
  const top = y - (n - 1) * 7 - 6;
  return (
    stack +
    `<ellipse cx="${x}" cy="${top}" rx="${r * 0.64}" ry="${r * 0.26}" fill="none" stroke="#c9800f" stroke-width="1.800"/>`
  );
}

/** A heap of coins, `w` wide and centred horizontally, with its lower edge at `y`. */
function heap(y: number, w: number, h: number): string {
  // The mound refers to its gradient by id, so each heap needs its own id to keep its fill when
  // several drawings share a document.
  const id = uniqueId();
  const rows = Math.round(h / 9);
  // Rows run from the top down, so lower coins overlap higher ones. `level` falls from just under
  // 1 to 0, and the row width follows an ellipse. For w = 112 and h = 72 there are 8 rows: the
  // first has level 0.875, a half width of about 27 and 3 coins, the last a half width of 56 and 6
  // coins.
  const lying = Array.from({ length: rows }, (_, row) => {
    const level = (rows - 1 - row) / rows;
    const halfWidth = (w / 2) * Math.sqrt(1 - level * level);
    // At least 1, because `n` is a divisor below.
    const n = Math.max(1, Math.round(halfWidth / 11));
    return Array.from({ length: n + 1 }, (_, i) => {
      const x = W / 2 + ((i / n) * 2 - 1) * halfWidth * 0.92 + (row % 2 ? 4 : -3);
      // The tilt looks random but depends only on the indices, so every build gives the same
      // picture. It ranges from -25 to 24 degrees; the first row gets -25, 12 and -1.
      return coin(x, y - h * level * 0.92 - 4, 12.5, ((i * 37 + row * 53) % 50) - 25);
    }).join('');
  }).join('');
  return (
    `<defs><radialGradient id="${id}" cx=".4" cy=".2" r=".9"><stop offset="0" stop-color="#ffd95e"/><stop offset="1" stop-color="#b86f0b"/></radialGradient></defs>` +
    `<path d="M${W / 2 - w / 2} ${y}Q${W / 2 - w * 0.4} ${y - h * 1.1} ${W / 2} ${y - h}Q${W / 2 + w * 0.4} ${y - h * 1.1} ${W / 2 + w / 2} ${y}Z" fill="url(#${id})"/>${lying}`
  );
}

/**
 * The darker ellipse, shifted down by 2.6, shows as the coin's rim. `heap` may use this constant
 * above its declaration because it runs only when a picture is drawn.
 */
const coin = (x: number, y: number, r: number, angle: number): string =>
  placed(
    x,
    y,
    `<ellipse cy="2.600" rx="${r}" ry="${r * 0.56}" fill="#a9620a"/><ellipse rx="${r}" ry="${r * 0.56}" fill="#ffd04a"/>` +
      `<ellipse rx="${r * 0.68}" ry="${r * 0.34}" fill="#ffe794"/>`,
    1,
    angle,
  );

const gold = [
  (): string => shadowBelow(96) + withShadow(coins(52, 104, 3, 20) + coins(98, 106, 2, 20) + coins(76, 110, 1, 20)),
  (): string =>
    shadowBelow(124) +
    withShadow(
      coins(40, 102, 5, 19) +
        coins(108, 102, 6, 19) +
        coins(74, 98, 8, 19) +
        coins(58, 110, 3, 19) +
        coins(94, 111, 2, 19),
    ),
  (): string => shadowBelow(132) + withShadow(heap(108, 112, 72) + gems([74, 32, 34, 8])),
];

/** Ids of the items that illustrate the gifts for the first purchase. */
const PRIZES = [22, 76, 26, 23, 34, 77];
/**
 * The 96-unit item drawing is scaled 2.5 times to fill the gift picture.
 */
const enlargedItem = (item: number): string =>
  `<svg width="240" height="240" viewBox="0 0 96 96">${reuse(items, `_${item}`)}</svg>`;

/**
 * Picture names come from positions counted from 1, so reordering a list gives existing names to
 * different drawings. Item 22, for example, becomes `first_gift_1`.
 */
export const treasure: Picture[] = [
  ...[handful, sack, casket, chest, cabinet, cart].map((draw, i) =>
    picture(`shop_gems_${i + 1}`, 'shop', W, H, draw, { overflow: true }),
  ),
  ...gold.map((draw, i) => picture(`shop_gold_${i + 1}`, 'shop', W, H, draw, { overflow: true })),
  ...PRIZES.map((item, i) =>
    picture(`first_gift_${i + 1}`, 'gifts', 240, 240, () => enlargedItem(item), { density: 1.25 }),
  ),
];
