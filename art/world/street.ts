/** Objects in streets and on market squares. */
import {
  shadedEllipse,
  box,
  darken,
  softSpot,
  line,
  lighten,
  ellipse,
  path,
  shadedColumn,
  rect,
  shadow,
  shadedRect,
  emojiAt,
  muted,
  textAt,
} from '../shapes';
import type { ThingDrawings } from './nature';

const metal = '#6d777e';
/**
 * Sets attributes once for everything inside, since SVG children inherit fill and stroke. The
 * gantry and the hoop use it for outlines.
 */
const group = (body: string, more: string): string => `<g ${more}>${body}</g>`;

/** A pair of legs for benches and signs. */
const legs = (w: number, top: number, foot: number, inset: number, c = metal): string =>
  shadedColumn(inset, top, 8, foot - top, c, 3) + shadedColumn(w - inset - 8, top, 8, foot - top, c, 3);

/**
 * Leaning dark bars on a yellow board. The bars overshoot the board at both ends, and the clip
 * path cuts them to its rounded shape.
 */
const hazardStripes = (x: number, y: number, w: number, h: number): string => {
  // The id comes from position and width, without dots or minus signs. Two strips in one drawing
  // must differ in one of these: with w 100, roadworks gets s41492 and s44292.
  const id = `s${x}${y}${w}`.replace(/\W/g, '');
  let bars = '';
  // Bars are 15 wide, repeat every 30 and lean right by the full height. Starting one bar early
  // fills the upper left corner: at height 18 that bar's top runs from x - 12 to x + 3.
  for (let i = -1; i * 30 < w + h; i++) bars += path(`M${x + i * 30} ${y + h}l${h} -${h}h15l-${h} ${h}z`, '#34383f');
  return (
    `<defs><clipPath id="${id}">${rect(x, y, w, h, '#000', 4)}</clipPath></defs>` +
    shadedRect(x, y, w, h, '#d9a53a', 4) +
    `<g clip-path="url(#${id})" opacity=".85">${bars}</g>` +
    rect(x, y, w, 3, '#f3d58a', 2, 'opacity=".7"')
  );
};

/**
 * Builds from back to front: posts, dark interior, counter, crates, goods and finally the cloth
 * roof, which hides the tops of the posts. Crates and goods have a fixed pitch of 41 and don't
 * scale with w, so goods should hold four names, one per crate.
 */
function stall(w: number, h: number, cloth: string, goods: string[]): string {
  const n = 6;
  // Width of one cloth strip. For w 188 this is 180 / 6 = 30, and the roof runs from x 4 to 184.
  const sw = (w - 8) / n;
  return (
    shadow(w / 2, h - 10, w - 10, 30) +
    shadedColumn(14, 40, 7, h - 50, '#7b6046', 3) +
    shadedColumn(w - 21, 40, 7, h - 50, '#7b6046', 3) +
    rect(14, 62, w - 28, 50, '#2c2a2c', 0, 'opacity=".35"') +
    box(10, h - 86, w - 20, 78, 26, '#94714e', 5) +
    [0, 1, 2, 3].map((i) => rect(20 + i * 41, h - 82, 37, 20, '#5f4933', 4)).join('') +
    goods
      .map((name, i) =>
        [0, 1].map((k) => muted(emojiAt(name, 31 + i * 41 + k * 15, h - 62 - k * 3, 20), 0.95)).join(''),
      )
      .join('') +
    Array.from({ length: 3 }, (_, i) => rect(16 + i * 58, h - 46, 50, 30, darken('#94714e', 0.14), 3)).join('') +
    Array.from({ length: n }, (_, i) => {
      const x = 4 + i * sw;
      // Strips alternate between the stall's own colour and cream, starting with its own. The
      // extra 0.6 in width makes neighbours overlap, so no hairline gap shows between them.
      const c = i % 2 ? '#d8cdb4' : cloth;
      return (
        shadedRect(x, 10, sw + 0.6, 40, c, 0) + path(`M${x} 50h${sw + 0.6}v6q-${sw / 2} 12 -${sw} 0z`, darken(c, 0.12))
      );
    }).join('') +
    rect(4, 8, w - 8, 6, lighten(cloth, 0.3), 3)
  );
}

/**
 * Parts are painted in the order in which they are joined, so later ones lie in front. Feet are
 * measured up from h and tops down from 0, which means that a greater h mostly lengthens posts.
 * Many x values are fixed and fit one width, so check them when a size in THINGS changes.
 */
export const street: ThingDrawings = {
  // The shadow lies at x 22 under the post and not at w / 2, because the arm reaches out to the
  // right. The glow comes last so that it also tints the lamp head.
  lamp: (w, h) =>
    shadow(22, h - 9, 26, 12) +
    shadedColumn(17, 22, 9, h - 31, '#59636b', 3) +
    rect(12, h - 26, 19, 18, '#4b545c', 4) +
    line(`M21 26q0 -16 18 -16h8`, '#59636b', 7) +
    shadedRect(36, 8, 26, 10, '#4b545c', 4) +
    rect(39, 17, 20, 5, '#ffe3a0', 2) +
    softSpot(49, 22, 15, 12, '#ffe3a0', 0.7),
  // The pairs mix text and numbers, so TypeScript sees both members as either type. String(c) and
  // +y settle that without changing the values.
  trafficLight: (_w, h) =>
    shadow(28, h - 9, 24, 11) +
    shadedColumn(23, 60, 9, h - 69, '#59636b', 3) +
    shadedRect(12, 4, 32, 78, '#3d4750', 8) +
    [
      ['#a9483e', 20],
      ['#b98b3a', 43],
      ['#4c8f5a', 66],
    ]
      .map(
        ([c, y]) =>
          ellipse(28, +y, 9, 9, darken(String(c), 0.2)) +
          ellipse(26, +y - 2, 5, 4, lighten(String(c), 0.2), 'opacity=".6"'),
      )
      .join(''),
  postbox: (w, h) => shadow(w / 2, h - 9, 46, 14) + muted(emojiAt('postbox', w / 2, h - 7, w - 8), 0.75),
  bin: (w, h) =>
    shadow(w / 2, h - 9, 42, 14) +
    box(9, 10, w - 18, h - 18, 14, '#5d7a66', 6) +
    rect(14, 14, w - 28, 6, '#2b3138', 3) +
    [18, 27, 36].map((x) => rect(x, 34, 4, 24, darken('#5d7a66', 0.2), 2)).join(''),
  // Legs start at the height of the upper backrest board and are drawn first, so boards and seat
  // cover them where they cross.
  bench: (w, h) =>
    shadow(w / 2, h - 9, w - 10, 18) +
    legs(w, 20, h - 8, 18, '#4f5961') +
    [10, 23].map((y) => shadedRect(6, y, w - 12, 10, '#96704c', 4)).join('') +
    shadedRect(4, 42, w - 8, 9, '#a67d55', 4) +
    shadedRect(4, 51, w - 8, 5, '#7a5a3d', 2),
  // The posts stand at x 16 and 146 while the roof ends at w - 42. The right post, 8 wide, stays
  // beneath the roof as long as w is at least 196. The pole with the sign stands apart, to the
  // right of the roof.
  busStop: (w, h) =>
    shadow(w / 2, h - 9, w - 12, 22) +
    rect(18, 38, w - 60, 92, '#8fb0bb', 0, 'opacity=".45"') +
    path('M30 128l50 -88h22l-50 88z', '#fff', 'opacity=".16"') +
    shadedRect(28, 112, 110, 10, '#96704c', 4) +
    rect(34, 122, 6, 38, metal) +
    rect(126, 122, 6, 38, metal) +
    [16, 146].map((x) => shadedColumn(x, 26, 8, h - 35, metal, 3)).join('') +
    shadedRect(120, 50, 26, 54, '#c9c2ae', 3) +
    rect(124, 56, 18, 26, '#6f9aa5', 2) +
    shadedRect(4, 14, w - 46, 20, '#4f7f8c', 6) +
    rect(4, 14, w - 46, 5, '#86b0bb', 3) +
    shadedColumn(w - 26, 12, 7, h - 21, metal, 3) +
    muted(emojiAt('bus-stop', w - 20, 60, 38), 0.7),
  // The character is added after the emoji and so covers whatever is at that place on the sign.
  stopSign: (w, h) =>
    shadow(w / 2, h - 8, 20, 10) +
    shadedColumn(w / 2 - 4, 30, 8, h - 38, metal, 3) +
    muted(emojiAt('stop-sign', w / 2, 56, 52), 0.75) +
    textAt(w / 2, 39, 24, '停', '#f1e7d2'),
  // The cone widens from 8 at the top to 28 at the foot and is centred on w / 2. The pale band has
  // fixed coordinates around x 21, so the two line up at a width of 42.
  cone: (w, h) =>
    shadow(w / 2, h - 7, 36, 12) +
    shadedRect(4, h - 15, w - 8, 9, '#3f4449', 4) +
    path(`M${w / 2 - 4} 4h8l10 ${h - 18}h-28z`, '#d9703a') +
    path('M14 20h14l3 9h-20z', '#e9e2d0') +
    path(`M${w / 2 - 4} 4h3l-5 ${h - 18}h-8z`, '#f19a62', 'opacity=".6"'),
  // The two boards use different y values, which also keeps their clip path ids apart. The warning
  // light is drawn after them, with its glow on top.
  roadworks: (w, h) =>
    shadow(w / 2, h - 9, w - 12, 16) +
    legs(w, 16, h - 8, 18, '#7c848a') +
    hazardStripes(4, 14, w - 8, 18) +
    hazardStripes(4, 42, w - 8, 16) +
    ellipse(24, 9, 6, 6, '#ffb347') +
    softSpot(24, 9, 15, 15, '#ffb347', 0.6),
  // Body, foot, cap and side pieces are all centred on x 21, whereas the shadow follows w / 2.
  // They agree at a width of 42.
  hydrant: (w, h) =>
    shadow(w / 2, h - 8, 34, 12) +
    shadedColumn(11, 14, 20, h - 22, '#b9493f', 6) +
    shadedRect(6, h - 16, 30, 9, '#94382f', 3) +
    shadedEllipse(21, 14, 12, 10, '#c9564a') +
    shadedRect(2, 26, 38, 11, '#a8423a', 5) +
    ellipse(21, 31, 5, 5, '#d9c9a0'),
  // A dark layer over the pane dims the glass before the shine is added. The crossbars come after
  // both, so the reflection stays behind them.
  phoneBooth: (w, h) =>
    shadow(w / 2, h - 9, 70, 20) +
    box(8, 6, w - 16, h - 14, 16, '#a8473f', 6) +
    rect(16, 40, w - 32, 92, '#6d8b96', 3) +
    rect(16, 40, w - 32, 92, '#23303a', 3, 'opacity=".25"') +
    path('M20 128l30 -84h12l-30 84z', '#fff', 'opacity=".2"') +
    [62, 86, 110].map((y) => rect(16, y, w - 32, 4, '#94392f')).join('') +
    shadedRect(14, 22, w - 28, 14, '#e2d8bf', 2) +
    textAt(w / 2, 34, 13, '电话', '#8a352d'),
  // The hills end at x 12 + 110 + 106 = 228, which is the right edge of the panel when w is 240.
  // The jagged shape near the end has the colour of the frame and lies over picture and text, so
  // the poster looks torn.
  billboard: (w, h) =>
    shadow(w / 2, h - 9, 200, 18) +
    shadedColumn(36, 120, 12, h - 128, '#5b656d', 3) +
    shadedColumn(w - 48, 120, 12, h - 128, '#5b656d', 3) +
    shadedRect(4, 8, w - 8, 122, '#4b545c', 6) +
    shadedRect(12, 16, w - 24, 106, '#d9c8a2', 3) +
    path(`M12 90q60 -40 110 -6t106 -14V122H12z`, '#7fa08a') +
    muted(emojiAt('house-with-garden', 62, 108, 62), 0.7) +
    textAt(150, 58, 30, '新家园', '#8a4a3a') +
    textAt(150, 84, 17, '明年春天入住', '#6f5a45') +
    path('M172 16l18 30l-14 12l22 22l-6 -30l16 -14l-10 -20z', '#4b545c', 'opacity=".55"') +
    line('M20 118q20 -16 14 -30', '#4f6b43', 5),
  // The second bicycle stands 54 further right and is drawn later, so it overlaps the first.
  bikes: (w, h) =>
    shadow(w / 2, h - 9, w - 14, 16) +
    muted(emojiAt('bicycle', 50, h - 7, 86), 0.7) +
    muted(emojiAt('bicycle', 104, h - 7, 86), 0.55),
  barrier: (w, h) =>
    shadow(w / 2, h - 9, w - 6, 20) +
    box(5, 14, w - 10, h - 22, 12, '#a39f94', 5) +
    path(`M5 ${h - 8}v-16h${w - 10}v16z`, darken('#a39f94', 0.16)) +
    [16, 58, 100].map((x) => path(`M${x} 46l14 -17h18l-14 17z`, '#4a7396', 'opacity=".85"')).join('') +
    line('M120 26l6 10l-5 8', '#6f6c64', 2),
  // Bags are 42 wide but placed 39 apart, so neighbours overlap by 3. Rows rise by 17 or less
  // while a bag is 20 high, which closes the gaps between rows too.
  sandbags: (w, h) => {
    const bag = (x: number, y: number, c: string): string =>
      shadedRect(x, y, 42, 20, c, 10) +
      line(`M${x + 8} ${y + 6}h18`, lighten(c, 0.4), 2, 'opacity=".6"') +
      rect(x + 36, y + 6, 4, 8, darken(c, 0.3), 2);
    // Adding y to the index makes rows start with different colours. For h 90 the rows lie at y
    // 62, 45, 28 and 14 and start with colours 2, 0, 1 and 2. y has to be a whole number of 0 or
    // more, or the lookup finds no colour.
    const row = (y: number, x0: number, n: number): string =>
      Array.from({ length: n }, (_, i) => bag(x0 + i * 39, y, ['#a8976d', '#9a8a63', '#b0a077'][(i + y) % 3])).join('');
    // A dark block goes behind the bags so that the ground doesn't show through between their
    // rounded ends. Rows are painted from the bottom up, which lets upper bags rest on lower ones.
    return (
      shadow(w / 2, h - 10, w - 6, 24) +
      rect(14, 30, w - 28, 36, '#6c6046', 8) +
      row(h - 28, 4, 4) +
      row(h - 45, 22, 3) +
      row(h - 62, 6, 4) +
      row(h - 76, 28, 3)
    );
  },
  // Each zigzag of the truss is 42 wide, equal to the step, so the nine pieces join into one line
  // from x 36 to 414. The board is painted over it. The arrow is drawn around y 70 and moved up by
  // 19 to 51, close to the board's middle at 50.
  gantry: (w, h) =>
    shadow(24, h - 9, 40, 16) +
    shadedColumn(16, 10, 16, h - 18, '#6d777e', 4) +
    shadedRect(10, h - 24, 28, 16, '#545d64', 4) +
    shadedRect(20, 28, w - 34, 12, '#7d878e', 4) +
    shadedRect(20, 66, w - 34, 8, '#6d777e', 3) +
    line(Array.from({ length: 9 }, (_, i) => `M${36 + i * 42} 68l21 -30l21 30`).join(''), '#7d878e', 4) +
    shadedRect(120, 12, 270, 76, '#3f7a5c', 8) +
    group(`<rect x="126" y="18" width="258" height="64" rx="5"/>`, 'fill="none" stroke="#e4e2d2" stroke-width="3"') +
    textAt(220, 62, 34, '安全区', '#eeeadb') +
    path('M318 62h32v-12l22 20l-22 20v-12h-32z', '#eeeadb', 'transform="translate(0,-19)"'),
  // Rails come first so that the boards cover them. Boards 0, 3 and 6 are darker, and the last one
  // ends at about x 164, whatever w is.
  fence: (w, h) =>
    shadow(w / 2, h - 8, w - 4, 10) +
    [24, 42].map((y) => shadedRect(2, y, w - 4, 9, '#8d7152', 3)).join('') +
    Array.from({ length: 8 }, (_, i) => {
      const x = 6 + i * 20.6;
      const c = i % 3 ? '#a4835e' : '#94754f';
      return path(`M${x} ${h - 8}V18l7 -9l7 9V${h - 8}z`, c) + rect(x, 18, 2.4, h - 26, lighten(c, 0.3));
    }).join(''),
  // First comes a dark, broken outline, then the bricks on top. What remains visible of the
  // outline between them looks like mortar.
  wallBit: (w, h) => {
    const c = '#8d6e5f';
    let out =
      shadow(w / 2, h - 9, w - 4, 20) +
      path(`M4 ${h - 8}V30l24 -8l30 6l26 -18l40 4l22 16l34 -6l26 14V${h - 8}z`, darken(c, 0.28));
    for (let j = 0; j < 6; j++)
      for (let i = 0; i < 6; i++) {
        // Odd rows move 14 to the left to give a brick bond. The steps of 34 and 13 exceed the
        // brick size of 31 by 11, which leaves joints of 3 and 2.
        const x = 6 + i * 34 - (j % 2 ? 14 : 0);
        const y = h - 24 - j * 13;
        // Skips bricks that would stick out at the sides, and thins the top row to columns 2 and 5
        // for a ragged edge. With w 200 those two lie at x 60 and 162, and the latter ends at 193,
        // just within the limit of 196.
        if (x < 4 || x + 31 > w - 4 || (j === 5 && i % 3 !== 2)) continue;
        out += rect(x, y, 31, 11, (i + j) % 3 ? c : lighten(c, 0.12), 2);
      }
    return out + shadedEllipse(w - 30, h - 12, 15, 8, '#9a7a68') + shadedEllipse(24, h - 11, 11, 6, '#86685a');
  },
  stallGreens: (w, h) => stall(w, h, '#5f8a5b', ['leafy-green', 'carrot', 'tomato', 'eggplant']),
  stallFruit: (w, h) => stall(w, h, '#c08c3c', ['red-apple', 'tangerine', 'watermelon', 'pear']),
  // Table and foot are measured from h and the canopy from the top. The canopy comes last and
  // hides the upper end of the pole.
  parasol: (w, h) =>
    shadow(w / 2, h - 10, 120, 28) +
    shadedColumn(w / 2 - 4, 30, 8, h - 40, '#d8cdb4', 3) +
    shadedRect(w / 2 - 46, h - 66, 92, 14, '#a67d55', 7) +
    shadedRect(w / 2 - 46, h - 54, 92, 5, '#7a5a3d', 2) +
    rect(w / 2 - 16, h - 18, 32, 10, '#59636b', 5) +
    Array.from({ length: 6 }, (_, i) => {
      // Left edge of a panel relative to the pole. Values run from -80 to 55, and a panel's right
      // edge, a + 27, is the left edge of the next, so the six share their seams. The last two are
      // darkened to shade the right side.
      const a = -80 + i * 27;
      const c = i % 2 ? '#e0d6bf' : '#4c8a86';
      return path(
        `M${w / 2} 6Q${w / 2 + a * 0.8} 22 ${w / 2 + a} 66q13 10 27 0Q${w / 2 + (a + 27) * 0.8} 22 ${w / 2} 6z`,
        i > 3 ? darken(c, 0.14) : c,
      );
    }).join(''),
  lanternPost: (w, h) =>
    shadow(22, h - 8, 22, 10) + shadedColumn(18, 14, 8, h - 22, '#7a4a35', 3) + line('M22 22h30', '#7a4a35', 6),
  // Has neither post nor shadow and ignores the size passed in, because it is a thing apart from
  // lanternPost.
  lantern: () => softSpot(50, 54, 26, 34, '#ffb45a', 0.4) + muted(emojiAt('red-paper-lantern', 50, 86, 34), 0.85),
  // The basin is a lower ellipse, a straight wall and an upper ellipse. The ellipses are 208 wide
  // and the wall is w - 22, so the sides are flush at a width of 230. Water is drawn before the
  // column, which therefore rises out of it.
  fountain: (w, h) =>
    shadow(w / 2, h - 12, w - 8, 40) +
    ellipse(w / 2, h - 40, 104, 34, '#7f7c72') +
    rect(11, h - 62, w - 22, 22, '#a8a497') +
    ellipse(w / 2, h - 62, 104, 32, '#b9b5a7') +
    ellipse(w / 2, h - 60, 92, 25, '#587a80') +
    ellipse(w / 2 - 20, h - 64, 44, 9, '#8fb0b5', 'opacity=".5"') +
    shadedColumn(w / 2 - 13, 44, 26, h - 104, '#a8a497', 6) +
    ellipse(w / 2, 48, 46, 14, '#b9b5a7') +
    ellipse(w / 2, 46, 38, 9, '#6d8f95') +
    shadedEllipse(w / 2, 26, 16, 18, '#b3afa1') +
    line(`M${w - 60} ${h - 76}q14 4 16 18`, '#6d8354', 4),
  // The thin lines are joints in the plinth. The plaque is drawn over them, and its own two darker
  // lines stand in for writing.
  statue: (w, h) =>
    shadow(w / 2, h - 10, 104, 24) +
    box(8, h - 28, w - 16, 20, 8, '#7d776c', 3) +
    box(18, h - 78, w - 36, 56, 14, '#8d867a', 3) +
    rect(18, h - 46, w - 36, 2, '#5d574e', 0, 'opacity=".55"') +
    rect(w / 2 - 1, h - 64, 2, 18, '#5d574e', 0, 'opacity=".55"') +
    shadedRect(w / 2 - 22, h - 52, 44, 18, '#c9a357', 3) +
    rect(w / 2 - 16, h - 46, 32, 2.4, '#7d5f2c') +
    rect(w / 2 - 16, h - 41, 22, 2.4, '#7d5f2c') +
    muted(emojiAt('horse', w / 2, h - 64, w - 16, h - 70), 0.16, 0.9),
  slide: (w, h) => shadow(w / 2, h - 10, w - 20, 26) + muted(emojiAt('playground-slide', w / 2, h - 7, w - 14), 0.72),
  // Backboard, rim and net have fixed coordinates, and only the post and its shadow follow h. The
  // net is drawn after the rim, from which it hangs.
  hoop: (_w, h) =>
    shadow(30, h - 9, 40, 16) +
    shadedColumn(24, 40, 11, h - 49, '#59636b', 4) +
    line('M29 60l34 -18', '#59636b', 7) +
    shadedRect(40, 8, 74, 52, '#d8d3c4', 4) +
    group('<rect x="64" y="24" width="28" height="22"/>', 'fill="none" stroke="#b5553f" stroke-width="4"') +
    line('M60 62h38', '#c9603f', 6) +
    line('M63 64l6 26M95 64l-6 26M71 64l4 26M87 64l-4 26M66 76h26', '#e0dccd', 2),
  // Eight strips share w - 8, so with w 328 each is 40 wide plus the small overlap. There is one
  // post, on the left, and it starts at y 50 behind the cloth, which reaches down to 80 before its
  // scallops.
  awning: (w, h) =>
    shadow(26, h - 8, 30, 12) +
    shadedColumn(20, 50, 11, h - 58, '#7b6046', 4) +
    Array.from({ length: 8 }, (_, i) => {
      const x = 4 + i * ((w - 8) / 8);
      const c = i % 2 ? '#d8cdb4' : '#597f8c';
      const sw = (w - 8) / 8 + 0.6;
      return shadedRect(x, 12, sw, 68, c, 0) + path(`M${x} 80h${sw}v7q-${sw / 2} 13 -${sw} 0z`, darken(c, 0.14));
    }).join('') +
    rect(4, 10, w - 8, 7, '#8db0ba', 3) +
    line('M20 20q60 16 140 4t150 6', '#fff', 3, 'opacity=".2"'),
  // The slanted struts end at y 78, the lower edge of the front beam, and are drawn before it so
  // that it covers their ends. Fifteen ribs at steps of 29 reach x 426, so the roof needs a width
  // of at least 430 to hold them.
  platformRoof: (w, h) =>
    shadow(w / 2, h - 9, 56, 18) +
    shadedColumn(w / 2 - 12, 70, 24, h - 78, '#5f7680', 5) +
    line(`M${w / 2} 140L${w / 2 - 70} 78M${w / 2} 140L${w / 2 + 70} 78`, '#5f7680', 10) +
    shadedRect(4, 14, w - 8, 58, '#7f8e94', 6) +
    Array.from({ length: 15 }, (_, i) => rect(16 + i * 29, 16, 4, 44, '#93a2a8', 2)).join('') +
    shadedRect(4, 62, w - 8, 16, '#4f626b', 4) +
    shadedRect(w / 2 + 60, 84, 120, 34, '#2f3d45', 4) +
    rect(w / 2 + 90, 78, 5, 8, '#4f626b') +
    rect(w / 2 + 146, 78, 5, 8, '#4f626b') +
    textAt(w / 2 + 120, 108, 20, '3 站台', '#f0c25a'),
  lampLight: (w, h) => softSpot(w / 2, h / 2, w / 2, h / 2, '#ffd98a', 0.34),
  fairyLights: (w) => {
    // Height of the wire at x, so that bulbs hang from it. The wire below is a curve from y 14
    // with its control point at 82, so its middle lies halfway between, at 48. This gives the
    // same: 14 + 34 at x = w / 2, and 14 at the ends. For w 240 the first bulb, at x 20, gets
    // about 24.
    const drop = (x: number): number => 14 + 34 * (1 - ((x - w / 2) / (w / 2)) ** 2);
    const bulb = (x: number, i: number): string => {
      // Four colours for six bulbs, so the last two repeat the first two.
      const c = ['#ffcf6b', '#f2936b', '#9fd0a0', '#8fc3d8'][i % 4];
      return (
        softSpot(x, drop(x) + 11, 17, 17, c, 0.55) +
        ellipse(x, drop(x) + 11, 6, 8, c) +
        ellipse(x - 2, drop(x) + 8, 2, 3, '#fff', 'opacity=".7"') +
        rect(x - 3, drop(x) - 1, 6, 6, '#4b4038', 2)
      );
    };
    // The wire comes first and the sockets cover it. Bulbs sit at x 20 to 220, which is
    // symmetrical for a width of 240.
    return (
      line(`M2 14Q${w / 2} 82 ${w - 2} 14`, '#4b4038', 3) +
      Array.from({ length: 6 }, (_, i) => bulb(20 + i * 40, i)).join('')
    );
  },
};
