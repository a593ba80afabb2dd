/** Item cells, name tags and section titles in the colours of each quality. */
import { gradient, QUALITY_COLORS, uniqueId } from '../kit';
import { rect } from '../shapes';
import type { Picture } from '../source';

const CELL = 116;
const RADIUS = 24;

const picture = (path: string, w: number, h: number, svg: () => string, options: Partial<Picture> = {}): Picture => ({
  path: `img/${path}`,
  bundle: 'async',
  w,
  h,
  atlas: 'frames',
  svg,
  ...options,
});

/**
 * The number of dots shows the quality, for players who can't distinguish the colours. The dots are on the left edge
 * because the item's level and count cover the lower edge.
 */
const qualityDots = (quality: number): string =>
  Array.from({ length: quality }, (_, i) => {
    const y = 56 + (i - (quality - 1) / 2) * 9;
    return `<circle cx="8.500" cy="${y}" r="3.300" fill="#fff" stroke="${QUALITY_COLORS[quality][1]}" stroke-width="1.800"/>`;
  }).join('');

/** An item cell with a coloured rim, a thicker lower edge and a light area for the icon. */
function cell(quality: number, shape: (inset: number) => string): string {
  const [light, dark] = QUALITY_COLORS[quality];
  const [d1, rim] = gradient([light, dark]);
  const [d2, well] = gradient([
    [0, '#ffffff'],
    [1, light],
  ]);
  const id = uniqueId();
  const inner = shape(7);
  return (
    d1 +
    d2 +
    `<defs><clipPath id="${id}">${inner}</clipPath></defs>` +
    `<g transform="translate(0,3)" fill="${dark}" opacity=".55">${shape(0)}</g>` +
    `<g fill="${rim}">${shape(0)}</g>` +
    `<g fill="#fff" opacity=".38">${shape(0)}</g>` +
    `<g fill="${rim}" transform="translate(0,2)">${shape(0.8)}</g>` +
    `<g fill="${dark}" opacity=".35">${inner}</g>` +
    `<g fill="${well}" opacity=".72">${inner}</g>` +
    `<g clip-path="url(#${id})"><path d="M0 0H74L30 ${CELL}H0Z" fill="#fff" opacity=".16"/></g>` +
    qualityDots(quality)
  );
}

const roundedShape = (inset: number): string =>
  `<rect x="${2 + inset}" y="${2 + inset}" width="${CELL - 4 - 2 * inset}" height="${CELL - 7 - 2 * inset}" rx="${RADIUS - inset * 0.8}"/>`;

/** The shape of chip cells, which have cut corners. */
const cutCornerShape = (inset: number): string => {
  const [a, b, c, k] = [2 + inset, CELL - 2 - inset, CELL - 5 - inset, 20 - inset * 0.5];
  return `<path stroke-linejoin="round" d="M${a + k} ${a}H${b - k}L${b} ${a + k}V${c - k}L${b - k} ${c}H${a + k}L${a} ${c - k}V${a + k}Z"/>`;
};

/** The shape of prop cells, which have a curved rim. */
const bulgingShape = (inset: number): string => {
  const [a, b, c] = [2 + inset, CELL - 2 - inset, CELL - 5 - inset];
  const m = CELL / 2;
  return `<path d="M${a + 20} ${a + 4}Q${m} ${a - 2} ${b - 20} ${a + 4}Q${b - 4} ${a + 4} ${b - 4} ${a + 20}Q${b + 2} ${m} ${b - 4} ${c - 20}Q${b - 4} ${c - 4} ${b - 20} ${c - 4}Q${m} ${c + 2} ${a + 20} ${c - 4}Q${a + 4} ${c - 4} ${a + 4} ${c - 20}Q${a - 2} ${m} ${a + 4} ${a + 20}Q${a + 4} ${a + 4} ${a + 20} ${a + 4}Z"/>`;
};

/** Darkens a claimed or disabled cell. */
const cover = (shape: (inset: number) => string): string => `<g fill="#20262d" opacity=".62">${shape(0)}</g>`;

/**
 * Marks of special gear. Masterpieces (`firm` 1 or 3) have a crest and a stud. Reinforced gear (2 or 3) has metal
 * corners.
 */
function firmMarks(quality: number, firm: number): string {
  const [light, dark] = QUALITY_COLORS[quality];
  const [d, metal] = gradient(['#ffffff', light, dark], [0, 0, 1, 1]);
  const [d2, gold] = gradient(['#fff6c4', '#e89a18'], [0, 0, 1, 1]);
  const corners = [0, 1, 2, 3].map((i) => `rotate(${i * 90} 58 56.500)`);
  const braces = corners
    .map(
      (transform) =>
        `<path transform="${transform}" d="M2 34V26Q2 2 26 2H34L27 11H24Q12 12 11 25V28Z" fill="${metal}" stroke="${dark}" stroke-width="1.200"/>`,
    )
    .join('');
  const crests = `<path d="M40 1H76L70 9Q58 13 46 9Z" fill="${gold}" stroke="#a5610e" stroke-width="1.200"/><path d="M58 -1L61.500 4.500L58 10L54.500 4.500Z" fill="#fff7d8"/>`;
  const stud = `<circle cx="106" cy="56" r="4.600" fill="${gold}" stroke="#a5610e" stroke-width="1.200"/>`;
  return d + d2 + (firm >= 2 ? braces : '') + (firm !== 2 ? stud + `<g transform="translate(0,2)">${crests}</g>` : '');
}

/** The combinations of quality and `firm` that special gear can have. */
const FIRM_LEVELS: readonly (readonly [quality: number, firm: number])[] = [
  [4, 1],
  [4, 2],
  [5, 1],
  [5, 2],
  [5, 3],
  [6, 1],
  [6, 3],
  [7, 3],
];

/** Background of the name in the detail pop-up. It is stretched to the length of the name. */
function nameTag(quality: number): string {
  const [light, dark] = QUALITY_COLORS[quality];
  const [d, fill] = gradient([light, dark]);
  return (
    d +
    `<path d="M14 4H146L158 26L146 48H14Q4 48 4 38V14Q4 4 14 4Z" fill="${dark}" transform="translate(0,3)"/>` +
    `<path d="M14 4H146L158 26L146 48H14Q4 48 4 38V14Q4 4 14 4Z" fill="${fill}"/>` +
    `<path d="M14 6H145L148 12H6.500Q8 6 14 6Z" fill="#fff" opacity=".45"/>` +
    `<path d="M30 12L34.500 22L45 23.500L37 30.500L39.500 41L30 35.500L20.500 41L23 30.500L15 23.500L25.500 22Z" fill="#fff" opacity=".9"/>`
  );
}

/** Titles of the catalogue's sections, by quality. */
const TIERS = ['普通', '精良', '优秀', '史诗', '传说', '神话'];

function title(tier: number): string {
  const [light, dark] = QUALITY_COLORS[tier];
  const [d, fill] = gradient([light, dark]);
  const wing = (flip: string): string =>
    `<g transform="${flip}"><path d="M8 20H74V50H8L22 35Z" fill="${dark}"/><path d="M60 50L74 50V58Z" fill="#000" opacity=".3"/></g>`;
  const stars = Array.from({ length: tier }, (_, i) => {
    const x = 150 + (i - (tier - 1) / 2) * 17;
    return `<path d="M${x} 2l2.300 5.200 5.700.600-4.300 3.800 1.300 5.600-5-3-5 3 1.300-5.600-4.300-3.800 5.700-.600z" fill="#fff3b0" stroke="#a5610e" stroke-width="1"/>`;
  }).join('');
  return (
    d +
    wing('') +
    wing('translate(300,0) scale(-1,1)') +
    rect(56, 14, 188, 46, dark, 12) +
    rect(56, 11, 188, 45, fill, 12) +
    rect(62, 13, 176, 10, '#fff', 5, 'opacity=".4"') +
    `<text x="150" y="46" font-size="32" font-family="ZCOOL KuaiLe" fill="#fff" stroke="${dark}" stroke-width="5" paint-order="stroke" text-anchor="middle" letter-spacing="6">${TIERS[tier - 1]}</text>` +
    stars
  );
}

export const frames: Picture[] = [
  ...QUALITY_COLORS.map((_, q) =>
    picture(`ui_frame/frame_${q}`, CELL, CELL, () => (q === 0 ? cover(roundedShape) : cell(q, roundedShape))),
  ),
  ...FIRM_LEVELS.map(([q, firm]) =>
    picture(`ui_frame/frame_${q}_${firm}`, CELL, CELL, () => cell(q, roundedShape) + firmMarks(q, firm)),
  ),
  ...[0, 1, 2, 3, 4, 5, 6].map((q) =>
    picture(`ui_frame/xinpFrame_${q}`, CELL, CELL, () => (q === 0 ? cover(cutCornerShape) : cell(q, cutCornerShape))),
  ),
  ...[1, 2, 3].map((q) => picture(`prop/daojFrame_${q}`, CELL, CELL, () => cell(q + 3, bulgingShape))),
  ...[1, 2, 3, 4, 5, 6, 7].map((q) =>
    picture(`ui_frame/img_pzbqian_${q}`, 162, 54, () => nameTag(q), { slice: [50, 0, 20, 0] }),
  ),
  ...TIERS.map((_, i) => picture(`ui_frame/img_item_pro_${i + 1}`, 300, 62, () => title(i + 1))),
];
