/** Parts of houses: walls, roofs, windows, doors and signs. */
import { gradient } from '../kit';
import {
  placed,
  shadedEllipse,
  darken,
  softSpot,
  line,
  lighten,
  mix,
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
 * Options for all houses: the fraction of lit windows, and whether the roofs have snow. Change them temporarily to draw
 * another time of day or season.
 */
export const houseOptions = { litRatio: 0.14, hasSnow: false };
/**
 * Also used for the ridge in tileRoof, so that the ridge matches the snow below it.
 */
export const SNOW = '#dde7ee';

/** Returns a pseudo-random number from 0 to 1 that depends only on the arguments. */
const hashNoise = (a: number, b: number): number => {
  // The large factor makes nearby inputs land far apart, and subtracting the floor keeps the
  // fraction, which is 0 or more even when the sine is negative. The order of the arguments
  // matters: (a, b) and (b, a) give different numbers, which ivy uses for its two coordinates.
  const s = Math.sin(a * 127.1 + b * 311.7) * 43758.5453;
  return s - Math.floor(s);
};

/**
 * 'plaster' has no branch in wall: it is the plain gradient with the stain and shadows that the
 * other textures get too.
 */
export type WallTexture = 'plaster' | 'brick' | 'panel' | 'wood' | 'tin';

/** A front wall, brightest at the upper left, with damp at the bottom and the roof's shadow at the top. */
export function wall(x: number, y: number, w: number, h: number, c: string, texture: WallTexture = 'plaster'): string {
  // The gradient comes as two parts: its definition and the value to fill with. The definition has
  // to be part of the returned markup, or the fill refers to nothing.
  const [def, fill] = gradient([lighten(c, 0.14), c, darken(c, 0.16)], [0, 0, 0.5, 1]);
  let out = def + rect(x, y, w, h, fill);
  if (texture === 'brick') {
    for (let j = 0; j * 13 < h - 6; j++) {
      for (let i = 0; i * 34 < w; i++) {
        // Leaves out about 62% of the bricks, so that they look like patches in the plaster. The
        // width is part of the input, which gives walls of different widths different patterns,
        // while the same wall looks the same every time.
        if (hashNoise(i + 3, j + w) < 0.62) continue;
        const bx = x + i * 34 + (j % 2 ? 12 : 0);
        out += rect(
          bx,
          y + j * 13 + 2,
          Math.min(30, x + w - bx),
          10,
          hashNoise(j, i) < 0.5 ? lighten(c, 0.13) : darken(c, 0.13),
          2,
          'opacity=".8"',
        );
      }
    }
  }
  // Seams start at i = 1 because the wall's own edge serves as the first. A wall 296 wide gets
  // them at 64, 128, 192 and 256. Unlike these, the ribs of tin start at 0.
  if (texture === 'panel')
    for (let i = 1; i * 64 < w; i++) out += rect(x + i * 64, y, 2, h, darken(c, 0.2), 0, 'opacity=".6"');
  if (texture === 'panel')
    for (let j = 1; j * 58 < h; j++) out += rect(x, y + j * 58, w, 2, darken(c, 0.2), 0, 'opacity=".6"');
  if (texture === 'wood')
    for (let j = 1; j * 14 < h; j++) out += rect(x, y + j * 14, w, 2, darken(c, 0.22), 0, 'opacity=".6"');
  if (texture === 'tin')
    for (let i = 0; i * 12 < w; i++) out += rect(x + i * 12, y, 4, h, darken(c, 0.16), 0, 'opacity=".55"');
  // The stain starts between 20% and 70% of the width, at a place fixed by the wall's size. It and
  // the shadows are added after the texture so that they darken bricks and seams as well.
  const stain = x + w * (0.2 + hashNoise(w, h) * 0.5);
  return (
    out +
    path(`M${stain} ${y}q6 ${h * 0.3} 2 ${h * 0.5}q14 -${h * 0.1} 16 -${h * 0.5}z`, darken(c, 0.4), 'opacity=".13"') +
    rect(x, y, w, 9, '#1d2320', 0, 'opacity=".24"') +
    rect(x, y + h - 16, w, 16, darken(c, 0.34), 0, 'opacity=".45"') +
    rect(x + w - 8, y, 8, h, '#1d2320', 0, 'opacity=".1"')
  );
}

/** A flat roof with a parapet and gravel. `details` are the objects on it. */
export function flatRoof(x: number, y: number, w: number, roofHeight: number, c: string, details = ''): string {
  // The order matters: snow comes after `details` and half buries the objects, and the parapet
  // comes last because it is nearest to the viewer. It reaches down to y + roofHeight + 15, which
  // callers need to cover with wall.
  return (
    shadedRect(x, y, w, roofHeight + 12, lighten(c, 0.2), 7) +
    rect(x + 9, y + 8, w - 18, roofHeight - 8, mix(c, '#6f6d66', 0.5), 4) +
    rect(x + 9, y + 8, w - 18, 5, '#1d2320', 2, 'opacity=".25"') +
    details +
    (houseOptions.hasSnow
      ? rect(x + 9, y + 8, w - 18, roofHeight - 8, SNOW, 6, 'opacity=".86"') +
        ellipse(x + w * 0.3, y + roofHeight * 0.6, w * 0.16, roofHeight * 0.14, '#b4c4d2', 'opacity=".5"')
      : '') +
    shadedRect(x - 3, y + roofHeight, w + 6, 15, c, 5) +
    rect(x - 1, y + roofHeight, w + 2, 4, lighten(c, 0.45), 2, 'opacity=".8"')
  );
}

/** Snow on a sloping roof. The tiles are visible below its ragged lower edge. */
function roofSnow(x: number, y: number, w: number, h: number, s: number): string {
  const foot = y + h * 0.68;
  // The sides follow the slope of the roof. At 68% of the way down, the roof's edge has moved out
  // from s to about a third of it, so 0.36 keeps the snow just inside.
  const [left, right] = [x + s * 0.36, x + w - s * 0.36];
  const n = Math.max(4, Math.round(w / 46));
  const step = (right - left) / n;
  // Runs from right to left, hence the negative steps, and ends at `left`, where the path closes
  // up to the ridge. The depths repeat as 10, 25, 20, 15, which looks ragged without random
  // numbers.
  const hem = Array.from({ length: n }, (_, i) => `q${-step / 2} ${10 + ((i * 7) % 4) * 5} ${-step} 0`).join('');
  return (
    path(`M${x + s} ${y}H${x + w - s}L${right} ${foot}${hem}z`, SNOW, 'opacity=".93"') +
    line(`M${x + s + 14} ${y + h * 0.3}h${w * 0.3}`, '#b4c4d2', 4, 'opacity=".6"')
  );
}

/** A tiled roof that slopes towards the viewer. */
export function tileRoof(x: number, y: number, w: number, h: number, c: string, curl = 10): string {
  // How far the ridge is set in on both sides. The lines of tiles below use it too, so that they
  // widen with the roof.
  const s = 26;
  const [def, fill] = gradient([lighten(c, 0.2), c, darken(c, 0.22)]);
  const outline = `M${x + s} ${y}H${x + w - s}L${x + w + curl} ${y + h - 4}q-4 8 -14 6H${x + 4}q-10 2 -14 -6z`;
  let rows = '';
  // Rows are about 15 high, rounded to a whole number so that the last one ends at the eaves: a
  // height of 86 gives 6 rows.
  const n = Math.round(h / 15);
  for (let j = 1; j <= n; j++) {
    const k = j / n;
    // Moves from the ridge's inset to slightly beyond the wall as k goes from 0 to 1. With a curl
    // of 12, the middle row (k = 0.5) starts at x + 13 - 3 + 2 = x + 12.
    const left = x + s * (1 - k) - curl * k * 0.5 + 2;
    const right = x + w - s * (1 - k) + curl * k * 0.5 - 2;
    const cols = Math.round((right - left) / 18);
    let d = `M${left} ${y + h * k - 4}`;
    for (let i = 0; i < cols; i++) d += `q${(right - left) / cols / 2} 8 ${(right - left) / cols} 0`;
    // The light copy sits 2.4 higher than the dark line, which makes the tile edges look raised.
    rows +=
      line(d, darken(c, 0.34), 2.4, 'opacity=".75"') + placed(0, -2.4, line(d, lighten(c, 0.3), 1.4, 'opacity=".5"'));
  }
  // Snow has to follow the rows to hide them, and the ridge follows the snow so that its upper
  // edge is covered.
  return (
    def +
    path(outline, fill) +
    rows +
    (houseOptions.hasSnow ? roofSnow(x, y, w, h, s) : '') +
    shadedRect(x + s - 10, y - 5, w - s * 2 + 20, 11, houseOptions.hasSnow ? SNOW : darken(c, 0.08), 5) +
    rect(x, y + h + 1, w, 7, '#1d2320', 0, 'opacity=".28"')
  );
}

/** Corners of the hole in a broken pane, as fractions of the pane's width and height. */
const HOLE_OUTLINE = [
  [0.2, 0.24],
  [0.44, 0.3],
  [0.58, 0.1],
  [0.66, 0.32],
  [0.9, 0.4],
  [0.7, 0.56],
  [0.78, 0.84],
  [0.52, 0.66],
  [0.3, 0.9],
  [0.34, 0.58],
  [0.1, 0.52],
  [0.3, 0.42],
] as const;
type PaneKind = 'dark' | 'lit' | 'broken' | 'boards';
/**
 * x, y, w and h describe the glass. The frame adds 3 around it, and the sill adds 6 on both sides
 * and ends 8 below, so leave that much space between neighbours.
 */
export function pane(x: number, y: number, w: number, h: number, kind: PaneKind, frame = '#d2c7ae'): string {
  const glass = kind === 'lit' ? '#ffd583' : '#3f5262';
  // The crossbars come after the hole so that a broken pane keeps its bars, whereas boards replace
  // them. The shadow of the lintel darkens the top 14% whatever the kind.
  return (
    rect(x - 3, y - 3, w + 6, h + 6, frame, 3) +
    rect(x, y, w, h, kind === 'boards' ? '#2c3138' : glass, 2) +
    (kind === 'lit'
      ? softSpot(x + w / 2, y + h / 2, w * 0.75, h * 0.75, '#ffe7a8', 0.5) +
        rect(x + w * 0.62, y + 2, w * 0.3, h - 2, '#c98f52', 0, 'opacity=".55"')
      : '') +
    (kind === 'dark'
      ? path(`M${x} ${y + h}L${x + w * 0.7} ${y}h${w * 0.2}L${x + w * 0.24} ${y + h}z`, '#9fb8c4', 'opacity=".3"')
      : '') +
    (kind === 'broken'
      ? path(
          `M${HOLE_OUTLINE.map(([a, b]) => `${(x + w * a).toFixed(1)} ${(y + h * b).toFixed(1)}`).join('L')}z`,
          '#171b21',
        )
      : '') +
    (kind === 'boards'
      ? `<g transform="rotate(-7 ${x + w / 2} ${y + h / 2})">${shadedRect(x - 5, y + h * 0.2, w + 10, h * 0.22, '#94724f', 2)}${shadedRect(x - 4, y + h * 0.6, w + 8, h * 0.2, '#86663f', 2)}</g>`
      : rect(x + w / 2 - 1, y, 2.4, h, frame) + rect(x, y + h * 0.42, w, 2.4, frame)) +
    rect(x, y, w, h * 0.14, '#141821', 0, 'opacity=".4"') +
    shadedRect(x - 6, y + h + 3, w + 12, 5, lighten(frame, 0.2), 2)
  );
}

/** Rows of windows, each of them dark, lit, broken or boarded up. */
export function windows(
  x: number,
  y: number,
  w: number,
  cols: number,
  rows: number,
  pitch: number,
  size: [number, number],
  seed = 1,
  frame?: string,
): string {
  let out = '';
  for (let j = 0; j < rows; j++) {
    for (let i = 0; i < cols; i++) {
      // Depends on column, row and seed alone, so a house keeps its windows each time it is drawn.
      // Give houses different seeds, or grids of the same shape will match.
      const noise = hashNoise(i * 3 + seed, j * 7 + seed);
      // With a ratio of 0.14, roughly 14% are lit, 66% dark, 13% broken and 7% boarded up. The lit
      // test comes first, so a higher ratio takes from the dark ones until 0.8, then from the
      // broken ones, and 1 lights every window.
      const kind: PaneKind =
        noise < houseOptions.litRatio ? 'lit' : noise > 0.93 ? 'boards' : noise > 0.8 ? 'broken' : 'dark';
      // Centres each window in its share of the width: with x = 20, w = 240, 3 columns and windows
      // 38 wide, the first starts at 20 + 40 - 19 = 41. `pitch` is measured from top to top and so
      // includes the window's height.
      out += pane(x + ((i + 0.5) * w) / cols - size[0] / 2, y + j * pitch, size[0], size[1], kind, frame);
    }
  }
  return out;
}

/**
 * The height follows from the text size: 25 gives a board of 37.5 with the text's baseline at
 * 27.5, and the shadow ends 5 below the board. `w` is not fitted to the text, so a longer name
 * needs a wider sign or smaller letters.
 */
export const sign = (x: number, y: number, w: number, text: string, c: string, size = 25, ink = '#f6ecd3'): string =>
  rect(x + 2, y + 5, w, size * 1.5, '#1d2320', 6, 'opacity=".3"') +
  shadedRect(x, y, w, size * 1.5, c, 7) +
  `<rect x="${x + 4}" y="${y + 4}" width="${w - 8}" height="${size * 1.5 - 8}" rx="4" fill="none" stroke="${lighten(c, 0.35)}" stroke-width="1.6" opacity=".8"/>` +
  textAt(x + w / 2, y + size * 1.1, size, text, ink);

/** A striped awning with its shadow on the wall. */
export function awning(x: number, y: number, w: number, c: string, drop = 26): string {
  // Stripes are about 22 wide, but at least three, and then stretched to fill the width exactly:
  // 68 gives 3 stripes of 22.67. They are drawn 0.6 wider than that so that no thin gaps show
  // between them.
  const n = Math.max(3, Math.round(w / 22));
  const s = w / n;
  return (
    rect(x + 4, y + drop, w - 4, 18, '#1d2320', 0, 'opacity=".24"') +
    Array.from({ length: n }, (_, i) => {
      const fill = i % 2 ? '#e2d8c2' : c;
      return (
        shadedRect(x + i * s, y, s + 0.6, drop, fill, 0) +
        path(`M${x + i * s} ${y + drop}h${s + 0.6}v3q-${s / 2} 10 -${s} 0z`, darken(fill, 0.14))
      );
    }).join('') +
    rect(x, y, w, 4, lighten(c, 0.3), 2)
  );
}

/**
 * An open door with light inside, which marks houses that the player can enter. (cx, foot) is the middle of its lower
 * edge.
 */
export function doorway(cx: number, foot: number, w = 62, h = 84, frame = '#6a513c', isDouble = false): string {
  const [x, y] = [cx - w / 2, foot - h];
  const [def, fill] = gradient(['#3a2a20', '#8a5c34', '#f2b65c']);
  // `lean` is signed: 15 opens a leaf to the right from the left side, and -15 mirrors it for the
  // second leaf of a double door. The hinge side ends exactly at `foot`, the free side 4 lower,
  // which makes the leaf look as if it were open towards the viewer.
  const leaf = (lx: number, lean: number): string =>
    path(`M${lx} ${y}l${lean} 6v${h - 2}l${-lean} -4z`, lighten(frame, 0.16)) +
    ellipse(lx + lean * 0.7, foot - h * 0.45, 2.4, 2.4, '#e6cf8c');
  // The light falls on the floor before the leaves are added, so they stand in front of it, and
  // the step comes last to cover their lower ends. The frame adds 8 on both sides and the step 13,
  // which limits how close a shop window can be.
  return (
    rect(x - 8, y - 8, w + 16, h + 8, frame, 5) +
    rect(x - 8, y - 8, w + 16, 4, lighten(frame, 0.35), 2) +
    def +
    rect(x, y, w, h, fill, 2) +
    path(`M${x} ${foot}l${w * 0.2} -${h * 0.22}h${w * 0.6}l${w * 0.2} ${h * 0.22}z`, '#ffd894', 'opacity=".45"') +
    leaf(x, 15) +
    (isDouble ? leaf(x + w, -15) : '') +
    shadedRect(x - 13, foot - 3, w + 26, 9, '#b3ad9e', 2)
  );
}

/** A closed shutter, which marks doors and shops that the player can't enter. */
export function shutter(x: number, foot: number, w: number, h: number, c = '#8b8f8c'): string {
  // Slats are 9 apart, so a height of 60 gives six. The scrawled line needs 'none' as its fill,
  // because the curve would otherwise be filled as a shape.
  return (
    rect(x - 5, foot - h - 6, w + 10, h + 6, '#4d4a45', 3) +
    shadedRect(x, foot - h, w, h, c, 2) +
    Array.from({ length: Math.floor(h / 9) }, (_, i) =>
      rect(x, foot - h + i * 9, w, 2, darken(c, 0.3), 0, 'opacity=".7"'),
    ).join('') +
    path(
      `M${x + w * 0.2} ${foot - h * 0.3}q${w * 0.2} -${h * 0.4} ${w * 0.34} 0t${w * 0.3} -${h * 0.1}`,
      'none',
      'stroke="#a5564a" stroke-width="4" opacity=".55"',
    ) +
    rect(x + w / 2 - 8, foot - 10, 16, 4, darken(c, 0.5), 2)
  );
}

/**
 * The goods share the width equally and shrink when there are many: four in 108 get 27 each and a
 * size of 27 * 0.74, about 20, while 34 is the upper limit. An empty list gives an empty window.
 * The reflection follows the goods, so they appear behind glass.
 */
export function shopWindow(x: number, foot: number, w: number, h: number, goods: string[], frame = '#6a513c'): string {
  return (
    rect(x - 5, foot - h - 5, w + 10, h + 9, frame, 3) +
    rect(x, foot - h, w, h, '#364652', 2) +
    goods
      .map((name, i) =>
        muted(
          emojiAt(name, x + ((i + 0.5) * w) / goods.length, foot - 3, Math.min((w / goods.length) * 0.74, 34), h - 12),
          0.75,
        ),
      )
      .join('') +
    path(`M${x} ${foot}l${h * 0.8} -${h}h${w * 0.16}l-${h * 0.8} ${h}z`, '#c5dae0', 'opacity=".2"') +
    shadedRect(x - 7, foot + 2, w + 14, 6, lighten(frame, 0.2), 2)
  );
}

/**
 * The hose hangs down to y + 48, more than twice the height of the box, so keep the wall below
 * free.
 */
export const airConditioner = (x: number, y: number): string =>
  rect(x + 2, y + 4, 34, 22, '#1d2320', 3, 'opacity=".28"') +
  shadedRect(x, y, 34, 22, '#b3b5ad', 3) +
  ellipse(x + 12, y + 11, 8, 8, '#7b807c') +
  ellipse(x + 12, y + 11, 3, 3, '#a7aba5') +
  [5, 9, 13, 17].map((d) => rect(x + 23, y + d, 8, 1.6, '#7b807c')).join('') +
  line(`M${x + 30} ${y + 22}q2 14 -2 26`, '#8d8f88', 2);

/**
 * The legs start at y + 24, inside the tank, and are drawn first so that no gap shows. They end at
 * y + 40, which has to fit above the parapet.
 */
export const waterTower = (x: number, y: number): string =>
  [x + 4, x + 30].map((px) => rect(px, y + 24, 4, 16, '#5b656d')).join('') +
  shadedColumn(x, y, 38, 28, '#7f9298', 5) +
  ellipse(x + 19, y + 2, 19, 6, '#b3c3c6');

export const vent = (x: number, y: number): string =>
  rect(x + 3, y + 5, 28, 20, '#1d2320', 3, 'opacity=".3"') +
  shadedRect(x, y, 28, 20, '#9aa0a0', 3) +
  rect(x + 4, y + 5, 20, 3, '#666c6e') +
  rect(x + 4, y + 11, 20, 3, '#666c6e');

export function ivy(x: number, y: number, w: number, h: number, seed = 1): string {
  let out = '';
  // The number of leaves grows with the area: 26 × 90 gives 13.
  for (let i = 0; i < (w * h) / 190; i++) {
    const px = x + hashNoise(i, seed) * w;
    // The power pulls leaves towards the top, so the ivy thins out downwards: 0.5 becomes about
    // 0.35. Swapping the arguments gives a height unrelated to the leaf's x.
    const py = y + hashNoise(seed, i) ** 1.5 * h;
    const c = hashNoise(i, i + seed) < 0.5 ? '#62804d' : '#75935a';
    // Rounding to whole numbers keeps the markup short, and the plus sign turns the string from
    // toFixed back into a number.
    out +=
      ellipse(+px.toFixed(0), +py.toFixed(0), 7, 5.4, c) +
      ellipse(+(px - 2).toFixed(0), +(py - 2).toFixed(0), 3, 2, lighten(c, 0.25));
  }
  return out;
}

/**
 * y is the top of the rail, and the floor is 20 below it. Laundry and plants come after the bars
 * and so hang in front of them. The laundry reaches x + 42, which calls for a width of at least
 * that.
 */
export const balcony = (x: number, y: number, w: number, laundry = false): string =>
  rect(x, y + 26, w, 8, '#1d2320', 0, 'opacity=".25"') +
  shadedRect(x - 3, y + 20, w + 6, 8, '#b3a995', 2) +
  Array.from({ length: Math.floor(w / 9) }, (_, i) => rect(x + 2 + i * 9, y + 2, 2.6, 19, '#5d666b')).join('') +
  rect(x - 1, y, w + 2, 3.4, '#757f84', 1) +
  (laundry
    ? shadedRect(x + 8, y + 3, 16, 20, '#b5694f', 2) + shadedRect(x + 28, y + 3, 14, 16, '#d8cba8', 2)
    : shadedEllipse(x + 12, y + 14, 8, 8, '#6f9150') + shadedEllipse(x + w - 14, y + 15, 7, 7, '#7f9360'));

export const step = (x: number, foot: number, w: number): string => shadedRect(x, foot - 4, w, 10, '#a9a497', 3);

/** Draws a house of size w × h. `door` is the x position of the middle of the door. */
export type DrawHouse = (w: number, h: number, door: number) => string;

export interface FlatRoofHouse {
  wall: string;
  texture?: WallTexture;
  roof: string;
  /** Visible height of the roof, 44 by default. */
  roofHeight?: number;
  /**
   * Markup in the coordinates of the house, not of the roof. It is inserted unchanged, so objects
   * have to be placed within the roof's height.
   */
  roofDetails?: string;
}

/**
 * Draws a house with a flat roof, but without windows or doors. `top` and `foot` are the upper and lower ends of its
 * wall.
 */
export function flatRoofHouse(w: number, h: number, b: FlatRoofHouse): { top: number; foot: number; body: string } {
  const roofHeight = b.roofHeight ?? 44;
  // The wall starts higher, at roofHeight + 4, and its upper part is hidden by the parapet. With
  // 44 the wall starts at 48, the parapet ends at 63 and `top` is 62, so measure windows and signs
  // from `top` with some distance.
  const top = roofHeight + 18;
  const foot = h - 10;
  // Shadow, wall and roof overlap in this order. Callers put `body` first and add doors and
  // windows after it, or the wall would cover them. The height has to exceed roofHeight + 14 to
  // leave any wall.
  return {
    top,
    foot,
    body:
      shadow(w / 2, h - 11, w - 6, 30) +
      wall(12, roofHeight + 4, w - 24, foot - roofHeight - 4, b.wall, b.texture) +
      flatRoof(9, 4, w - 18, roofHeight, b.roof, b.roofDetails),
  };
}

/**
 * Both bars are 1.24 r long and 0.4 r thick, so their corners stay inside the disc: 22.3 by 7.2
 * for a radius of 18.
 */
export const cross = (x: number, y: number, r: number): string =>
  ellipse(x, y, r, r, '#efeee4') +
  rect(x - r * 0.2, y - r * 0.62, r * 0.4, r * 1.24, '#3f9c62', 2) +
  rect(x - r * 0.62, y - r * 0.2, r * 1.24, r * 0.4, '#3f9c62', 2);
