/** Pictures that are drawn over cells and buttons, such as red dots, ticks, locks and stars. */
import { gradient, QUALITY_COLORS, uniqueId } from '../kit';
import type { Picture } from '../source';
import { rect } from '../shapes';
import { picture } from './shared';

/** Creates a picture whose name doesn't start with "ui_". */
const namedPicture = (name: string, w: number, h: number, svg: () => string): Picture => ({
  path: `img/ui/${name}`,
  bundle: 'async',
  w,
  h,
  atlas: 'ui',
  svg,
});

/** A tick with a white outline, so that it stands out on cells of any colour. */
function tick(size: number, color: string, deep: string): string {
  // The tick is designed on a 48 unit square. At size 40 the factor is about 0.83, so the start
  // point 9 becomes 7.5. The vertical shift dy is not scaled.
  const k = size / 48;
  const d = `M${9 * k} ${25 * k}L${20 * k} ${36 * k}L${39 * k} ${12 * k}`;
  const line = (stroke: string, width: number, dy = 0): string =>
    `<path d="${d}" transform="translate(0,${dy})" fill="none" stroke="${stroke}" stroke-width="${width * k}" stroke-linecap="round" stroke-linejoin="round"/>`;
  // Widest line first, or it would cover the others. At size 48 the white line shows 3.5 on both
  // sides of the coloured one. The dark line is only 1 wider than the white one but lies 1.5
  // lower, so it appears mainly underneath, as a shadow.
  return line(deep, 17, 1.5) + line('#fff', 16) + line(color, 9);
}

function redDot(size: number): string {
  const c = size / 2;
  const [defs, fill] = gradient(['#ff6a55', '#dd2a20']);
  // At size 30 the shadow spans 2 to 30 and just fits the picture. The white disc has radius 13.5
  // and the red one 10, which leaves a white ring of 3.5.
  return (
    defs +
    `<circle cx="${c}" cy="${c + 1}" r="${c - 1}" fill="#5a1712" opacity=".45"/><circle cx="${c}" cy="${c - 0.5}" r="${c - 1.5}" fill="#fff"/>` +
    `<circle cx="${c}" cy="${c - 0.5}" r="${c - 5}" fill="${fill}"/><ellipse cx="${c - 2}" cy="${c - 4}" rx="4" ry="2.600" fill="#fff" opacity=".65"/>`
  );
}

/** The badge that marks reinforced gear, shown in the corner of its cell. */
function reinforcedBadge(size: number): string {
  const c = size / 2;
  const [defs, gold] = gradient(['#fff0a6', '#f09d1c']);
  // Gives the shield's outline, drawn inwards by d, so that the gold shape leaves a brown border.
  // The upper corners move down by only half of d.
  const shape = (d: number): string =>
    `M${c} ${2 + d}L${size - 4 - d} ${9 + d * 0.5}V${c + 2}Q${size - 5 - d} ${size - 9 - d} ${c} ${size - 2 - d}Q${5 + d} ${size - 9 - d} ${4 + d} ${c + 2}V${9 + d * 0.5}Z`;
  return (
    defs +
    `<path d="${shape(0)}" fill="#7a3f08"/><path d="${shape(2.5)}" fill="${gold}"/>` +
    `<path d="M${c - 7} ${c + 7}L${c} ${c + 1}L${c + 7} ${c + 7}M${c - 7} ${c - 1}L${c} ${c - 7}L${c + 7} ${c - 1}" fill="none" stroke="#8d4706" stroke-width="4" stroke-linecap="round" stroke-linejoin="round"/>`
  );
}

/** A label for the state of a hero, such as "working" or "dead". */
function heroState(text: string, light: string, dark: string, deep: string): string {
  const [defs, fill] = gradient([light, dark]);
  // The shapes use fixed sizes made for a picture of 84 by 34. The dark plate ends at 34 and the
  // coloured one at 31, leaving an edge of 3. The text's stroke is painted before its fill, so the
  // outline doesn't eat into the characters.
  return (
    defs +
    rect(0, 2, 84, 32, deep, 12) +
    rect(0, 0, 84, 31, fill, 12) +
    rect(6, 3, 72, 9, '#fff', 5, 'opacity=".28"') +
    `<text x="42" y="24" font-size="23" font-family="ZCOOL KuaiLe" text-anchor="middle" stroke="${deep}" stroke-width="4" stroke-linejoin="round" paint-order="stroke" fill="#fff">${text}</text>`
  );
}

/**
 * Leaves room for the dark outline in star(), which adds 2.25 all round. The right tip at 37.5
 * then reaches 39.75 of the 40 available.
 */
const STAR = 'M20 3L25 14.500L37.500 16L28.200 24.500L30.800 37L20 30.700L9.200 37L11.800 24.500L2.500 16L15 14.500Z';
function star(light: string, dark: string, deep: string): string {
  const [defs, fill] = gradient([light, dark]);
  return (
    defs +
    `<path d="${STAR}" fill="${deep}" stroke="${deep}" stroke-width="4.500" stroke-linejoin="round"/>` +
    `<path d="${STAR}" fill="${fill}" stroke="${fill}" stroke-width="1" stroke-linejoin="round"/>` +
    `<path d="M20 5L24 15L20 19L9.500 17L15.500 15.500Z" fill="#fff" opacity=".45"/>`
  );
}

/** The jagged badge behind a discount. */
function discountBadge(size: number): string {
  const c = size / 2;
  // Alternates between an outer and an inner radius, clockwise from the top, which gives 14
  // spikes. With c 44 the radii are 42 and about 36, and the first point is 44.0 2.0. The number
  // of points has to stay even, or two outer points would meet where the path closes.
  const points = Array.from({ length: 28 }, (_, i) => {
    const r = i % 2 ? c * 0.82 : c - 2;
    const a = (i / 28) * 2 * Math.PI;
    return `${(c + r * Math.sin(a)).toFixed(1)} ${(c - r * Math.cos(a)).toFixed(1)}`;
  }).join('L');
  const [defs, face] = gradient(['#ffffff', '#d8d8d8']);
  // Scaling works from the origin, so the shape is moved back to keep its centre. With c 44 and k
  // 0.93 the shift is 3.08, and 44 * 0.93 + 3.08 is 44 again.
  const at = (k: number): string => `translate(${c * (1 - k)},${c * (1 - k)}) scale(${k})`;
  return (
    defs +
    `<path d="M${points}Z" fill="#8f8f8f" stroke="#8f8f8f" stroke-width="3" stroke-linejoin="round"/>` +
    `<path transform="${at(0.93)}" d="M${points}Z" fill="${face}" stroke="#fff" stroke-width="2" stroke-linejoin="round"/>`
  );
}

/** A question mark that hides the content of a cell. */
function covered(): string {
  const [defs, fill] = gradient(['#8c7bd1', '#5a49a6']);
  const [light, dark] = QUALITY_COLORS[4];
  // The three plates cover 5 to 114, 2 to 111 and 5 to 111 from top to bottom. This leaves a light
  // rim of 3 at the top and a dark one of 3 at the bottom.
  return (
    defs +
    rect(2, 5, 112, 109, '#3a2d75', 24) +
    rect(2, 2, 112, 109, light, 24, 'opacity=".9"') +
    rect(2, 5, 112, 106, fill, 23) +
    `<g fill="none" stroke="${dark}" stroke-width="9" stroke-linecap="round" opacity=".55" transform="translate(0,3)"><path d="M41 42A18 17 0 1 1 64 58Q58 62 58 70"/></g>` +
    `<path d="M41 42A18 17 0 1 1 64 58Q58 62 58 70" fill="none" stroke="#fff" stroke-width="10" stroke-linecap="round"/><circle cx="58" cy="88" r="6.500" fill="#fff"/>`
  );
}

function locked(size: number): string {
  const c = size / 2;
  const [defs, steel] = gradient(['#ffffff', '#b9c4d0']);
  const [goldDefs, gold] = gradient(['#ffe08a', '#ee9c1c']);
  // Both gradient definitions have to be output, one for the shackle and one for the body. The
  // body follows the shackle and covers its feet, which end at c - 1 while the gold starts at c -
  // 3.
  return (
    defs +
    goldDefs +
    `<circle cx="${c}" cy="${c}" r="${c - 1}" fill="#1c222a" opacity=".55"/>` +
    `<path d="M${c - 9} ${c - 1}V${c - 8}A9 9 0 0 1 ${c + 9} ${c - 8}V${c - 1}" fill="none" stroke="${steel}" stroke-width="5.500"/>` +
    rect(c - 14, c - 2, 28, 21, '#8d4f06', 6) +
    rect(c - 14, c - 3, 28, 19, gold, 6) +
    `<circle cx="${c}" cy="${c + 5}" r="3.200" fill="#7a3f08"/>` +
    rect(c - 1.6, c + 5, 3.2, 7, '#7a3f08', 1.5)
  );
}

/** Shown in empty lists: an open box with a sad face. */
function empty(w: number): string {
  const id = uniqueId();
  const c = w / 2;
  return (
    `<defs><radialGradient id="${id}"><stop offset=".3" stop-color="#fff" stop-opacity=".55"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>` +
    `<ellipse cx="${c}" cy="${c}" rx="${c}" ry="${c}" fill="url(#${id})"/>` +
    `<ellipse cx="${c}" cy="${w - 36}" rx="56" ry="11" fill="#8b6b49" opacity=".28"/>` +
    `<g fill="none" stroke="#a98d68" stroke-width="8" stroke-linecap="round" stroke-linejoin="round">` +
    `<path d="M${c - 46} ${c - 4}L${c - 40} ${w - 44}H${c + 40}L${c + 46} ${c - 4}Z" fill="#ead7b3"/>` +
    `<path d="M${c - 46} ${c - 4}L${c - 62} ${c - 24}M${c + 46} ${c - 4}L${c + 62} ${c - 24}"/></g>` +
    `<path d="M${c - 16} ${c + 22}h.1M${c + 16} ${c + 22}h.1" stroke="#a98d68" stroke-width="9" stroke-linecap="round"/>` +
    `<path d="M${c - 9} ${c + 38}Q${c} ${c + 31} ${c + 9} ${c + 38}" fill="none" stroke="#a98d68" stroke-width="6" stroke-linecap="round"/>`
  );
}

/**
 * The sizes appear twice in many entries, once for the picture and once for the drawing function,
 * and have to be changed together.
 */
export const overlays: Picture[] = [
  namedPicture('img_dagou', 48, 48, () => tick(48, '#49ab27', '#2a5a15')),
  namedPicture('img_xygou', 40, 40, () => tick(40, '#f0901a', '#8d4f06')),
  namedPicture('img_hongdian', 30, 30, () => redDot(30)),
  namedPicture('img_stub', 36, 40, () => reinforcedBadge(36)),
  namedPicture('img_bqshangzhen', 84, 34, () => heroState('上阵中', '#8fdc58', '#3f9a22', '#245a10')),
  namedPicture('img_gongzuoz', 84, 34, () => heroState('工作中', '#7cc4fb', '#2d78cc', '#173f75')),
  namedPicture('img_zhenwang', 84, 34, () => heroState('阵亡', '#a3abb6', '#5f6875', '#333a44')),
  namedPicture('img_fangshouzb', 84, 34, () => heroState('防守中', '#ffc14d', '#dc7f14', '#7a3f08')),
  // Nine-sliced because low-resolution atlases blur the picture's edges, which would otherwise be stretched into wide
  // stripes.
  { ...namedPicture('color_default', 8, 8, () => rect(0, 0, 8, 8, '#fff')), slice: [3, 3, 3, 3] },
  picture('star_gold', 40, 40, () => star('#fff0a0', '#f7a51e', '#8d4f06')),
  picture('star_red', 40, 40, () => star('#ffb3a0', '#e23a2a', '#6d120c')),
  picture('star_off', 40, 40, () => star('#b9ab96', '#94866f', '#6e614d')),
  picture('discount_badge', 88, 88, () => discountBadge(88)),
  picture('dot', 20, 20, () => `<circle cx="10" cy="10" r="9" fill="#fff"/>`),
  picture('covered', 116, 116, () => covered()),
  picture('locked', 56, 56, () => locked(56)),
  picture('empty', 180, 180, () => empty(180)),
];
