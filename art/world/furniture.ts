/** Furniture for homes, shops and offices. */
import { crate } from './vehicles';
import type { ThingDrawings } from './nature';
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

/**
 * Draws each thing as a string of SVG parts for a given width and height. Parts are joined in
 * paint order, so shadows and glows come before what stands on them, and moving a part can hide it
 * or uncover another. Small helpers supply the repeated constructions: a muted emoji, a table, a
 * frame on the wall and a filled set of shelves. Many positions count from w or h, but others are
 * fixed numbers, so a new size for a thing usually means checking its drawing too.
 */
const wood = '#946f4d';
/**
 * Things that glow, such as candles and fire, pass a saturation of 1, while the faces in the photo
 * go down to 0.2.
 */
const item = (name: string, x: number, y: number, w: number, saturation = 0.8): string =>
  muted(emojiAt(name, x, y, w), saturation);

/** A whole table: its top, its front edge and two legs. */
const tableTop = (x: number, y: number, w: number, depth: number, foot: number, c: string): string =>
  [x + 6, x + w - 15].map((lx) => rect(lx, y + depth, 9, foot - y - depth, darken(c, 0.3), 2)).join('') +
  shadedRect(x, y, w, depth + 8, lighten(c, 0.2), 5) +
  rect(x, y + depth, w, 8, darken(c, 0.12), 3);

/**
 * Takes the size of the whole thing, not of the frame, whose right edge ends at w - 5 and bottom
 * edge at h - 9. The inner part is painted last and uses the same outer coordinates, so callers
 * must add the margin themselves: the photo starts at 9 and so leaves a border of 6.
 */
const framed = (w: number, h: number, c: string, inner: string): string =>
  rect(5, 7, w - 8, h - 12, '#1d2320', 4, 'opacity=".3"') + shadedRect(3, 3, w - 8, h - 12, c, 4) + inner;

/**
 * Each inner list is one row from top to bottom. An empty name leaves a gap but keeps its place in
 * the spacing. A row needs at least two entries, because the spacing divides by the length minus
 * one. For w = 126, three entries land at x = 27, 63 and 99. The side posts come last and cover
 * the ends of the boards.
 */
function shelves(w: number, h: number, c: string, goods: string[][]): string {
  // The 34 keeps room for the top and the foot. With h = 124 and three rows the step is 30.
  const step = (h - 34) / goods.length;
  return (
    shadow(w / 2, h - 9, w - 6, 20) +
    shadedRect(6, 8, w - 12, h - 16, darken(c, 0.36), 4) +
    shadedRect(6, 6, w - 12, 16, lighten(c, 0.25), 4) +
    goods
      .map((row, j) => {
        // Rows count from 1 here, since y is the board under the goods: 50, 80 and 110 in that
        // example. The last one always ends up at h - 14.
        const y = 20 + step * (j + 1);
        return (
          row.map((name, i) => (name ? item(name, 27 + i * ((w - 54) / (row.length - 1)), y, 25, 0.7) : '')).join('') +
          shadedRect(6, y - 1, w - 12, 7, c, 2)
        );
      })
      .join('') +
    [6, w - 13].map((x) => rect(x, 12, 7, h - 20, darken(c, 0.1), 2)).join('')
  );
}

export const furniture: ThingDrawings = {
  // The pillows end at y = 56, exactly where the blanket begins. The blanket is painted over the
  // sheet, and the three folds have fixed x positions that do not spread with w.
  bed: (w, h) =>
    shadow(w / 2, h - 9, w - 6, 26) +
    shadedRect(6, 4, w - 12, 46, wood, 8) +
    shadedRect(8, 30, w - 16, h - 40, '#c9c2b0', 8) +
    shadedRect(18, 34, 50, 22, '#e6e0d0', 9) +
    shadedRect(w - 68, 34, 50, 22, '#e6e0d0', 9) +
    shadedRect(8, 56, w - 16, h - 66, '#5f8290', 8) +
    rect(8, 56, w - 16, 9, '#93b0b9', 4) +
    [30, 62, 94].map((x) => line(`M${x} 68q4 12 -2 22`, darken('#5f8290', 0.2), 3)).join(''),
  // The two cushions leave a gap of 4 in the middle: with w = 140 they cover 18 to 68 and 72 to
  // 122. The armrests are painted after them and hide their outer edges; the left one is lighter
  // and the right one darker, for light from the left.
  sofa: (w, h) => {
    const c = '#9a5f4c';
    return (
      shadow(w / 2, h - 9, w - 6, 24) +
      shadedRect(12, 6, w - 24, 60, c, 16) +
      shadedRect(18, 46, (w - 40) / 2, 28, lighten(c, 0.14), 9) +
      shadedRect(w / 2 + 2, 46, (w - 40) / 2, 28, lighten(c, 0.14), 9) +
      shadedRect(14, 68, w - 28, 30, darken(c, 0.1), 6) +
      shadedRect(3, 34, 24, h - 42, lighten(c, 0.08), 11) +
      shadedRect(w - 27, 34, 24, h - 42, darken(c, 0.1), 11) +
      shadedRect(34, 26, 32, 28, '#d0a95c', 7)
    );
  },
  table: (w, h) =>
    shadow(w / 2, h - 9, w - 20, 22) +
    tableTop(6, 30, w - 12, 30, h - 8, wood) +
    item('pot-of-food', w / 2, 52, 42) +
    item('teacup-without-handle', 30, 54, 17) +
    item('chopsticks', w - 32, 56, 24),
  stove: (w, h) =>
    shadow(w / 2, h - 9, w - 6, 18) +
    box(5, 30, w - 10, h - 38, 24, '#b4b4aa', 5) +
    rect(14, 66, w - 28, 32, '#3b4046', 5) +
    rect(14, 58, w - 28, 4, '#8b8d88', 2) +
    [24, 44, 64].map((x) => ellipse(x, 57, 3, 3, '#5f6468')).join('') +
    item('shallow-pan-of-food', w / 2, 50, 48),
  tv: (w, h) =>
    shadow(w / 2, h - 9, w - 10, 18) +
    box(5, h - 48, w - 10, 40, 14, '#7f6046', 5) +
    rect(14, h - 26, 42, 12, '#5c4431', 2) +
    rect(w - 56, h - 26, 42, 12, '#5c4431', 2) +
    item('television', w / 2, h - 36, 76, 0.7),
  toilet: (w, h) => shadow(w / 2, h - 8, 48, 14) + item('toilet', w / 2, h - 6, w - 12, 0.5),
  bathtub: (w, h) => shadow(w / 2, h - 9, w - 10, 20) + item('bathtub', w / 2, h - 7, w - 12, 0.6),
  chair: (w, h) => shadow(w / 2, h - 8, 42, 12) + item('chair', w / 2, h - 6, w - 10, 0.8),
  // The pole starts at y = 40 but the shade reaches down to 44 and is painted later, so the top of
  // the pole stays hidden. The shade widens from 26 to 44.
  floorLamp: (w, h) =>
    shadow(w / 2, h - 8, 34, 11) +
    softSpot(w / 2, 36, 30, 34, '#ffd98a', 0.5) +
    shadedColumn(w / 2 - 3, 40, 6, h - 48, '#6c5a48', 2) +
    rect(w / 2 - 14, h - 13, 28, 7, '#6c5a48', 3) +
    path(`M${w / 2 - 13} 12h26l9 32h-44z`, '#e6c788') +
    path(`M${w / 2 - 13} 12h8l-8 32h-9z`, '#f8e3b4'),
  washer: (w, h) =>
    shadow(w / 2, h - 9, w - 8, 17) +
    box(5, 5, w - 10, h - 13, 20, '#bcc2c0', 6) +
    ellipse(w / 2, h - 34, 22, 21, '#7e888b') +
    ellipse(w / 2, h - 34, 17, 16, '#41545e') +
    ellipse(w / 2 - 5, h - 40, 7, 5, '#9cb6bf', 'opacity=".6"') +
    rect(14, 30, 22, 6, '#8b9598', 2) +
    ellipse(w - 20, 33, 4, 4, '#b5553f'),
  // The crossbars come after the reflection, so it seems to lie on the glass behind them. The
  // minus sign before h - 42 is literal text in the path, so h must not be below 42, or two signs
  // would meet. The sill is added outside the frame because it spans the full width.
  window: (w, h) =>
    framed(
      w,
      h,
      '#8b6c4f',
      rect(12, 12, w - 26, h - 30, '#6f93a6', 2) +
        path(`M12 ${h - 30}l${w - 50} -${h - 42}h22L32 ${h - 18}h-20z`, '#c5dae0', 'opacity=".4"') +
        rect(w / 2 - 4, 12, 5, h - 30, '#8b6c4f') +
        rect(12, h / 2 - 8, w - 26, 5, '#8b6c4f'),
    ) + shadedRect(0, h - 14, w, 9, '#a58664', 3),
  poster: (w, h) =>
    framed(
      w,
      h,
      '#cdbf9f',
      rect(9, 10, w - 20, 40, '#6d8f96', 2) +
        item('sunset', w / 2 - 2, 50, w - 22, 0.6) +
        rect(12, 56, w - 28, 4, '#8d7d62') +
        rect(12, 64, w - 36, 4, '#8d7d62'),
    ),
  photo: (w, h) =>
    framed(
      w,
      h,
      '#7b5a3f',
      rect(9, 9, w - 20, h - 24, '#e2d6ba', 2) +
        item('bust-in-silhouette', 22, h - 16, 20, 0.2) +
        item('bust-in-silhouette', 43, h - 16, 20, 0.2) +
        item('bust-in-silhouette', 33, h - 15, 14, 0.2),
    ),
  memorial: (w, h) =>
    softSpot(w / 2, h - 30, 54, 36, '#ffc56b', 0.45) +
    shadow(w / 2, h - 8, w - 24, 14) +
    item('teddy-bear', w / 2, h - 7, 52) +
    item('candle', 22, h - 7, 17, 1) +
    item('candle', w - 20, h - 8, 15, 1) +
    item('bouquet', w - 38, h - 4, 24) +
    item('candle', 36, h - 4, 13, 1),
  // The crack goes through the extra attributes as a stroke, with the fill set to none; otherwise
  // the open line would be filled as an area. It starts at x = 140 whatever the width is.
  partition: (w, h) => {
    const c = '#a8a08e';
    return (
      shadow(w / 2, h - 8, w - 2, 12) +
      shadedRect(2, 4, w - 4, 22, '#3a3f49', 2) +
      shadedRect(2, 26, w - 4, h - 34, c, 0) +
      rect(2, h - 20, w - 4, 12, '#6f5a45') +
      rect(2, 26, w - 4, 8, '#1d2320', 0, 'opacity=".22"') +
      path('M140 26l-10 24l12 12l-8 20', 'none', `stroke="${darken(c, 0.3)}" stroke-width="2.4"`)
    );
  },

  desk: (w, h) =>
    shadow(w / 2, h - 9, w - 10, 20) +
    box(5, h - 66, w - 10, 58, 24, wood, 5) +
    rect(14, h - 34, 42, 22, darken(wood, 0.2), 3) +
    rect(30, h - 25, 10, 3, lighten(wood, 0.4), 1) +
    item('desktop-computer', w / 2 + 8, h - 46, 66, 0.7) +
    item('hot-beverage', 26, h - 50, 22),
  schoolDesk: (w, h) =>
    shadow(w / 2, h - 8, w - 14, 16) +
    tableTop(5, 34, w - 10, 22, h - 8, '#a8845a') +
    item('open-book', w / 2 - 8, 54, 34) +
    item('pencil', w - 22, 54, 16),
  // The writing says "Meet today at 7:30" and "Do not make a sound". The ledge and the chalk
  // follow after the frame, so that they lie in front of its lower edge.
  blackboard: (w, h) =>
    framed(
      w,
      h,
      '#8b6c4f',
      rect(12, 12, w - 26, h - 32, '#3d5b4e', 3) +
        textAt(w / 2 - 20, 50, 24, '今天 7:30 集合', '#e6e4d2', 'opacity=".85"') +
        textAt(w / 2 + 10, 80, 18, '不要发出声音', '#e9c9a0', 'opacity=".8"') +
        line('M196 34l24 0M208 26l14 8l-14 8', '#e6e4d2', 3, 'opacity=".7"'),
    ) +
    shadedRect(20, h - 16, w - 44, 8, '#a58664', 3) +
    rect(40, h - 19, 14, 4, '#e6e4d2', 2),
  wardBed: (w, h) =>
    shadow(w / 2, h - 9, w - 10, 22) +
    shadedRect(8, 4, w - 16, 42, '#9fb0b2', 8) +
    shadedRect(16, 12, w - 32, 22, '#c4d0d0', 5) +
    shadedRect(8, 36, w - 16, 58, '#d6dad4', 8) +
    shadedRect(w / 2 - 28, 40, 56, 22, '#eceee6', 9) +
    shadedRect(8, 64, w - 16, 40, '#7fa394', 7) +
    rect(8, 64, w - 16, 8, '#b1cabf', 4) +
    [12, w - 22].map((x) => rect(x, 100, 9, 14, '#7f9093', 3)).join(''),
  // The pole and the bar follow w / 2, but the bag and the tube have fixed x positions. A
  // different width would pull them apart.
  drip: (w, h) =>
    shadow(w / 2, h - 8, 32, 10) +
    shadedColumn(w / 2 - 2, 12, 5, h - 22, '#9aa6a9', 2) +
    line(`M${w / 2 - 14} 14h28`, '#9aa6a9', 4) +
    shadedRect(6, 18, 15, 26, '#a9d0c8', 5) +
    line('M13 44q0 30 14 42', '#cfdcda', 2) +
    rect(w / 2 - 14, h - 13, 28, 6, '#7e8a8d', 3),
  // Seven strips of 17 run from x = 6 to 125, regardless of w, while the rail above them does
  // follow w.
  curtain: (w, h) =>
    shadow(w / 2, h - 8, w - 10, 10) +
    rect(4, 8, w - 8, 6, '#8d999b', 3) +
    Array.from({ length: 7 }, (_, i) => {
      // Odd strips hang 6 lower and have the lighter colour, which makes the flat strips read as
      // folds with an uneven hem.
      const x = 6 + i * 17;
      return shadedRect(x, 14, 17, h - 30 + (i % 2) * 6, i % 2 ? '#a8c3b9' : '#93b0a6', 4);
    }).join(''),
  // Every row has five entries, so the columns line up from shelf to shelf even where an empty
  // name leaves a gap.
  shelf: (w, h) =>
    shelves(w, h, '#8f979b', [
      ['canned-food', 'canned-food', '', 'jar', 'beverage-box'],
      ['bread', '', 'baby-bottle', 'canned-food', ''],
      ['', 'roll-of-paper', 'roll-of-paper', '', 'soap'],
    ]),
  bookcase: (w, h) =>
    shelves(w, h, wood, [
      ['books', 'green-book', 'blue-book'],
      ['orange-book', 'books', ''],
      ['closed-book', 'globe-showing-asia-australia', 'books'],
    ]),
  counter: (w, h) =>
    shadow(w / 2, h - 9, w - 6, 20) +
    box(5, 22, w - 10, h - 30, 24, '#9a7752', 5) +
    Array.from({ length: 4 }, (_, i) => rect(14 + i * 42, 54, 36, 34, darken('#9a7752', 0.16), 3)).join('') +
    item('abacus', 44, 44, 36) +
    shadedRect(w - 66, 8, 40, 26, '#5d666d', 4) +
    rect(w - 60, 12, 28, 9, '#a9d0b0', 2) +
    item('bell', 98, 40, 16),
  // Units are 12 high at steps of 17, which leaves gaps of 5. The first light repeats its three
  // colours by i % 3, so units 0, 3 and 6 are green; the second is green throughout.
  server: (w, h) =>
    shadow(w / 2, h - 9, w - 8, 16) +
    box(5, 5, w - 10, h - 13, 16, '#434c57', 5) +
    Array.from(
      { length: 7 },
      (_, i) =>
        rect(12, 28 + i * 17, w - 24, 12, '#2b323b', 2) +
        ellipse(20, 34 + i * 17, 2.4, 2.4, ['#7fe08a', '#ffb347', '#7fc4ff'][i % 3]) +
        ellipse(28, 34 + i * 17, 2.4, 2.4, '#7fe08a') +
        rect(38, 32 + i * 17, w - 56, 3, '#55606c', 1),
    ).join(''),
  labBench: (w, h) =>
    shadow(w / 2, h - 9, w - 6, 22) +
    box(5, 40, w - 10, h - 48, 26, '#b6bfc0', 5) +
    [16, 72, 128].map((x) => rect(x, 78, 46, 32, '#8f9c9f', 3) + rect(x + 16, 84, 14, 4, '#d8dedd', 2)).join('') +
    item('microscope', 34, 62, 40) +
    item('alembic', 94, 64, 40, 0.9) +
    item('test-tube', 146, 60, 28, 0.9) +
    item('petri-dish', 168, 64, 18),
  wheelchair: (w, h) => shadow(w / 2, h - 8, 56, 14) + item('manual-wheelchair', w / 2, h - 6, w - 10, 0.7),
  suitcases: (w, h) =>
    shadow(w / 2, h - 8, w - 16, 16) +
    item('luggage', 34, h - 7, 42, 0.7) +
    item('backpack', 74, h - 7, 38, 0.7) +
    item('handbag', 100, h - 6, 30, 0.7),
  arcade: (w, h) =>
    shadow(w / 2, h - 9, w - 8, 20) +
    shadedRect(6, 4, w - 12, h - 12, '#5c4a80', 7) +
    shadedRect(10, 8, w - 20, 20, '#d9a53a', 4) +
    textAt(w / 2, 24, 15, '大冒险', '#59324a') +
    rect(14, 34, w - 28, 42, '#1f2a3a', 4) +
    item('alien-monster', w / 2, 68, 30, 1) +
    box(6, 84, w - 12, 26, 16, '#7a64a8', 5) +
    ellipse(30, 92, 5, 4, '#d9534a') +
    ellipse(48, 93, 4, 3, '#f0c25a') +
    ellipse(60, 93, 4, 3, '#7fd08a') +
    rect(26, 118, 36, 16, '#3c3058', 3),
  // The seats are painted after the rail and legs and cover their upper edge. Each cushion starts
  // at y = 44, while the backrest ends at 48, so no gap opens between them.
  seats: (w, h) =>
    shadow(w / 2, h - 8, w - 14, 16) +
    rect(12, 62, w - 24, 6, '#59636b', 2) +
    [22, w - 30].map((x) => rect(x, 66, 8, h - 74, '#59636b', 2)).join('') +
    [0, 1, 2]
      .map((i) => shadedRect(8 + i * 56, 8, 50, 40, '#4f7f8c', 8) + shadedRect(8 + i * 56, 44, 50, 20, '#6d9ba6', 6))
      .join(''),
  // The text means "To be continued". The hills move with h, but their right end is fixed at x =
  // 220, so they do not widen with w.
  screen: (w, h) =>
    framed(
      w,
      h,
      '#34383f',
      rect(10, 10, w - 22, h - 28, '#cfd6d2', 3) +
        path(`M10 ${h - 18}l60 -50l40 30l50 -50l60 44V${h - 18}z`, '#8fa7a8') +
        textAt(w / 2, 46, 26, '未完待续', '#4b5a60'),
    ),
  clock: (w, h) =>
    ellipse(w / 2 + 2, h / 2 + 3, 22, 22, '#1d2320', 'opacity=".3"') +
    shadedEllipse(w / 2, h / 2, 22, 22, '#7b5a3f') +
    ellipse(w / 2, h / 2, 17, 17, '#ece5d2') +
    line(`M${w / 2} ${h / 2}v-11M${w / 2} ${h / 2}l8 5`, '#3b3f45', 3),
  // Doors are 32 wide at steps of 36. The slanted shape at the end starts at x = 82, the left edge
  // of the third door (10 + 2 * 36), and must stay last to look like a door standing open in front
  // of it.
  lockers: (w, h) =>
    shadow(w / 2, h - 9, w - 6, 18) +
    box(4, 4, w - 8, h - 12, 18, '#6f8a92', 5) +
    [0, 1, 2, 3]
      .map(
        (i) =>
          rect(10 + i * 36, 28, 32, h - 44, darken('#6f8a92', 0.12), 3) +
          rect(10 + i * 36, 28, 32, 3, '#9db3b9', 1) +
          [38, 44, 50].map((y) => rect(17 + i * 36, y, 18, 2.4, '#4a5f66')).join('') +
          rect(35 + i * 36, 82, 4, 12, '#d8d3c4', 2),
      )
      .join('') +
    path(`M82 28l16 8v${h - 56}l-16 -6z`, '#86a0a8'),
  workbench: (w, h) =>
    shadow(w / 2, h - 9, w - 8, 20) +
    rect(12, 6, w - 24, 50, '#6b5a49', 4) +
    item('wrench', 34, 44, 28) +
    item('hammer', 68, 44, 28) +
    item('carpentry-saw', 106, 44, 34) +
    item('screwdriver', 142, 44, 24) +
    tableTop(4, 58, w - 8, 22, h - 8, '#9a7752') +
    crate(30, h - 40, 46, 32) +
    shadedRect(w - 70, h - 34, 44, 26, '#8a4a3f', 4),
  // The thirteen bars reach from x = 8 to 206 by fixed steps. The crossbars and then the lock are
  // painted over them.
  bars: (w, h) =>
    shadow(w / 2, h - 8, w - 4, 9) +
    Array.from({ length: 13 }, (_, i) => shadedColumn(8 + i * 16, 10, 6, h - 18, '#69737b', 2)).join('') +
    [8, h / 2 - 8, h - 22].map((y) => shadedRect(2, y, w - 4, 10, '#7d878e', 3)).join('') +
    shadedRect(w / 2 - 8, h / 2 - 14, 22, 24, '#a8905c', 4),
  // Eight bolts sit on a circle of radius 55, between the plate of 50 and the edge of 62. They are
  // 45 degrees apart, and since y points down, i = 2 is the lowest. The handle is moved to the
  // centre first so that its bars turn around their own middle; three bars at 0, 60 and 120
  // degrees make six spokes.
  vault: (w, h) =>
    ellipse(w / 2 + 3, h / 2 + 3, 64, 64, '#1d2320', 'opacity=".35"') +
    shadedEllipse(w / 2, h / 2, 62, 62, '#7d888f') +
    ellipse(w / 2, h / 2, 50, 50, '#5f6a72') +
    shadedEllipse(w / 2, h / 2, 44, 44, '#98a3a9') +
    Array.from({ length: 8 }, (_, i) =>
      ellipse(w / 2 + 55 * Math.cos((i * Math.PI) / 4), h / 2 + 55 * Math.sin((i * Math.PI) / 4), 4, 4, '#c4cdd0'),
    ).join('') +
    `<g transform="translate(${w / 2},${h / 2})">${[0, 60, 120].map((a) => `<g transform="rotate(${a})">${rect(-28, -3, 56, 6, '#d0b367', 3)}</g>`).join('')}${ellipse(0, 0, 9, 9, '#e6cf8c')}</g>`,
  machine: (w, h) =>
    shadow(w / 2, h - 10, w - 8, 26) +
    box(8, 54, w - 16, h - 62, 30, '#6f8578', 6) +
    shadedRect(24, 10, 56, 62, '#82988b', 6) +
    shadedColumn(108, 14, 18, 54, '#9aa3a0', 4) +
    ellipse(117, 14, 13, 5, '#c4cac6') +
    item('gear', 52, 62, 42, 0.3) +
    rect(28, 106, 50, 32, '#2f3b37', 4) +
    line('M34 124l10 -8l8 10l12 -14', '#8fe0a0', 3) +
    [100, 120, 140].map((x, i) => ellipse(x, 112, 6, 6, ['#b5553f', '#d9a53a', '#5f9a68'][i])).join('') +
    rect(94, 126, 56, 8, '#55685e', 3),
  // The pot comes after the fire and the legs, so it hides whatever of them reaches up behind it.
  pot: (w, h) =>
    softSpot(w / 2, h - 20, 46, 24, '#ff9b4a', 0.5) +
    shadow(w / 2, h - 8, w - 20, 16) +
    item('fire', w / 2, h - 6, 36, 1) +
    [18, w - 24].map((x) => rect(x, 40, 6, h - 48, '#59636b', 2)).join('') +
    item('pot-of-food', w / 2, h - 28, 74),
  // Two equal ellipses, 3 apart in height, give the seat its thickness; the darker lower one also
  // covers the tops of the legs.
  stool: (w, h) =>
    shadow(w / 2, h - 7, 36, 11) +
    [13, 32].map((x) => rect(x, 18, 6, h - 25, '#7a5a3d', 2)).join('') +
    ellipse(w / 2, 18, 20, 9, '#7a5a3d') +
    ellipse(w / 2, 15, 20, 9, '#b08a5e'),
};
