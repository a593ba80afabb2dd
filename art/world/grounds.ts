/** Seamless ground tiles, kept plain so that units are easy to see. */
import type { SurfaceName } from '../../content/world/surfaces';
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
  rect,
  shadedRect,
  scatter,
} from '../shapes';

const softPatches = (
  w: number,
  h: number,
  n: number,
  seed: number,
  colors: string[],
  size: number,
  opacity = 0.3,
): string =>
  scatter(w, h, n, seed, (random) => {
    // The pair handed to scatter is the markup, drawn around 0 0, and a number that covers how far
    // it reaches. Patches differ in width, so here the number is the patch's own half-width: with
    // size 70 it lies between 28 and 70.
    const rx = random.between(0.4, 1) * size;
    return [ellipse(0, 0, rx, rx * random.between(0.3, 0.55), random.pick(colors), `opacity="${opacity}"`), rx];
  });

/**
 * Specks are at most 2.4 wide to each side by default, so the fixed 4 covers them. Raise it
 * together with `size`.
 */
const specks = (w: number, h: number, n: number, seed: number, colors: string[], size = 2.4): string =>
  scatter(w, h, n, seed, (random) => [
    ellipse(0, 0, random.between(0.4, 1) * size, size * 0.45, random.pick(colors), 'opacity=".5"'),
    4,
  ]);

/**
 * `len` sets the number of segments, not the exact length. With 60 the loop runs for x = 0, 14,
 * 28, 42 and 56, and five segments of 8 to 18 give a crack 40 to 90 wide, which is why asphalt
 * passes 100 as its reach.
 */
const crackLine = (random: { between(a: number, b: number): number }, len: number): string => {
  let d = 'M0 0';
  for (let x = 0; x < len; x += 14) d += `l${random.between(8, 18).toFixed(0)} ${random.between(-9, 9).toFixed(0)}`;
  return d;
};

function asphalt(): string {
  const c = '#62666a';
  return (
    rect(0, 0, 400, 400, c) +
    softPatches(400, 400, 26, 3, [lighten(c, 0.12), darken(c, 0.12)], 70, 0.28) +
    specks(400, 400, 190, 4, [lighten(c, 0.3), darken(c, 0.3)]) +
    scatter(400, 400, 3, 11, (random) => {
      // Drawn once and used twice. A second call would take new random numbers, and the highlight
      // would no longer follow the dark line.
      const crack = crackLine(random, 60);
      const shadow = line(crack, darken(c, 0.34), 2, 'opacity=".55"');
      return [shadow + placed(0, 1.6, line(crack, lighten(c, 0.2), 1, 'opacity=".5"')), 100];
    }) +
    // A repaired patch of road.
    rect(250, 60, 96, 54, darken(c, 0.11), 6) +
    rect(250, 60, 96, 3, lighten(c, 0.12), 1.5, 'opacity=".5"')
  );
}

/**
 * Rows of slabs, about half of them slightly lighter or darker. `shift` offsets every second row by a fraction of a
 * slab.
 */
function slabs(
  c: string,
  cols: number,
  rows: number,
  seed: number,
  size = 400,
  { shift = 0, gap = 2.5, vary = 0.07, cracks = 2 } = {},
): string {
  const w = size / cols;
  const h = size / rows;
  // This dark base is what shows as joints. Each slab leaves half a gap on every side, so the
  // halves at opposite edges of the tile add up to a full joint when the tile repeats.
  let out = rect(0, 0, size, size, darken(c, 0.24));
  let n = seed;
  // A Lehmer generator: the assignment stores the next state, and the division turns it into a
  // number between 0 and 1. The seed must not be 0, because the state would then stay 0. Products
  // stay below 2^53, so they are exact.
  const random = (): number => (n = (n * 16807) % 2147483647) / 2147483647;
  for (let j = 0; j < rows; j++) {
    for (let i = 0; i < cols; i++) {
      // One number per slab. An extra call inside the loops would recolour the slabs that follow.
      // With a small seed the first roll is tiny, for example 12 * 16807 / 2147483647 = 0.00009,
      // so the first slab is a lighter one.
      const roll = random();
      const fill = roll < 0.25 ? lighten(c, vary) : roll > 0.75 ? darken(c, vary) : c;
      // Odd rows move right by `shift` slabs. Keep the number of rows even when shifting, or two
      // unshifted rows meet where the tile repeats vertically.
      const x = i * w + (j % 2 ? shift * w : 0);
      const slab = (px: number): string =>
        rect(px + gap / 2, j * h + gap / 2, w - gap, h - gap, fill, 3) +
        rect(px + gap / 2 + 2, j * h + gap / 2, w - gap - 4, 1.6, lighten(c, 0.3), 0.8, 'opacity=".55"');
      // A slab that passes the right edge is drawn again one tile to the left, with the same
      // colour, so that the two parts join up. In paving, w is 50 and the last slab of an odd row
      // starts at 375 and ends at 425, so its copy starts at -25.
      out += slab(x) + (x + w > size ? slab(x - size) : '');
    }
  }
  // Cracks and stains come after the slabs so that they can run across the joints. A crack of 34
  // has three segments, at most 54 wide, which the 70 covers.
  return (
    out +
    scatter(size, size, cracks, seed + 5, (random) => [
      line(crackLine(random, 34), darken(c, 0.36), 1.8, 'opacity=".6"'),
      70,
    ]) +
    softPatches(size, size, 10, seed + 9, [darken(c, 0.2), lighten(c, 0.16)], 60, 0.13)
  );
}

function cobble(): string {
  const c = '#8c8778';
  return (
    rect(0, 0, 400, 400, darken(c, 0.26)) +
    Array.from({ length: 16 }, (_, j) =>
      Array.from({ length: 11 }, (_, i) => {
        const w = 400 / 10;
        // Odd rows start half a stone to the left, at -20, and therefore need an eleventh stone to
        // reach the right edge.
        const x = i * w - (j % 2 ? w / 2 : 0);
        // A shade from 0 to 1 that depends on column and row. `i % 10` gives stones 0 and 10 the
        // same shade, because in odd rows they are the two halves of one stone, at -20 and 380,
        // exactly one tile apart.
        const k = Math.sin((i % 10) * 12.9 + j * 78.2) * 0.5 + 0.5;
        const fill = mix(lighten(c, 0.1), darken(c, 0.12), k);
        // Even rows are full after ten stones. The eleventh would start at 400, outside the tile.
        return i === 10 && j % 2 === 0
          ? ''
          : rect(x + 1.5, j * 25 + 1.5, w - 3, 22, fill, 7) +
              rect(x + 6, j * 25 + 2.5, w - 14, 2, lighten(c, 0.34), 1, 'opacity=".4"');
      }).join(''),
    ).join('') +
    softPatches(400, 400, 9, 8, [darken(c, 0.3), '#7d8a5f'], 70, 0.14)
  );
}

/**
 * Three blades grow from one root at 0 0 and rise at most 14. `size` changes the stroke width, for
 * example 1.68 at 0.7, while the shape stays the same.
 */
const blades = (color: string, size = 1): string =>
  `<path d="M0 0q-3 -8 -7 -11M0 0q0 -9 1 -14M0 0q4 -7 8 -9" fill="none" stroke="${color}" stroke-width="${2.4 * size}" stroke-linecap="round"/>`;

/**
 * Uses `seed`, `seed + 1` and `seed + 2` for patches, tufts and flowers. Seeds of two grounds
 * should therefore differ by at least 3 if they are not to share a number; 21 and 26 do.
 */
function grass(c = '#788a64', seed = 21): string {
  return (
    rect(0, 0, 400, 400, c) +
    softPatches(400, 400, 30, seed, [lighten(c, 0.14), darken(c, 0.1), mix(c, '#a89a63', 0.35)], 80, 0.34) +
    scatter(400, 400, 46, seed + 1, (random) => [
      blades(random() < 0.5 ? lighten(c, 0.2) : darken(c, 0.16), random.between(0.7, 1)),
      16,
    ]) +
    scatter(400, 400, 7, seed + 2, (random) => [
      ellipse(0, 0, 2.6, 2.2, random.pick(['#e9e2c4', '#e3c76c'])) + ellipse(7, 3, 2, 1.7, '#e9e2c4'),
      12,
    ])
  );
}

function dirt(): string {
  const c = '#94846a';
  return (
    rect(0, 0, 400, 400, c) +
    softPatches(400, 400, 34, 31, [lighten(c, 0.16), darken(c, 0.12)], 80, 0.3) +
    scatter(400, 400, 26, 32, (random) => {
      // Shared by the pebble and its shadow so that they match. The shadow is moved by 1 and 1.5,
      // which makes 7 the farthest reach, within the 9 below.
      const s = random.between(2.5, 6);
      return [
        ellipse(1, 1.5, s, s * 0.6, darken(c, 0.3), 'opacity=".5"') +
          ellipse(0, 0, s, s * 0.6, lighten(c, random.between(0.1, 0.3))),
        9,
      ];
    })
  );
}

function gravel(): string {
  const c = '#7d7870';
  return (
    rect(0, 0, 400, 400, c) +
    scatter(400, 400, 330, 41, (random) => {
      const s = random.between(4, 9);
      // The first draw decides between lighter and darker, and the second decides by how much, so
      // the stones spread evenly to both sides of the base colour.
      const tone = random() < 0.5 ? lighten(c, random.between(0, 0.25)) : darken(c, random.between(0, 0.25));
      return [ellipse(0, 1.5, s, s * 0.6, darken(c, 0.34)) + ellipse(0, 0, s, s * 0.58, tone), 12];
    })
  );
}

function water(): string {
  const c = '#4f7f8c';
  return (
    rect(0, 0, 400, 400, c) +
    softPatches(400, 400, 22, 51, [darken(c, 0.2), lighten(c, 0.1)], 110, 0.28) +
    scatter(400, 400, 26, 52, (random) => {
      // Half the width of a ripple. The path starts at -w, rises over the first half, and `t`
      // mirrors the curve so that the second half dips. The widest ripple reaches 40 to each side,
      // within the 42 below.
      const w = random.between(14, 40);
      return [
        line(
          `M${-w} 0q${w / 2} -6 ${w} 0t${w} 0`,
          lighten(c, 0.42),
          2.4,
          `opacity="${random.between(0.2, 0.55).toFixed(2)}"`,
        ),
        42,
      ];
    })
  );
}

function planks(size: number, c: string, rows: number, seed: number): string {
  const h = size / rows;
  let n = seed;
  // The same generator as in slabs, with its own state. Each board takes two numbers, first for
  // its tone and then for its joint, so an extra board at the end leaves the earlier ones
  // unchanged.
  const random = (): number => (n = (n * 16807) % 2147483647) / 2147483647;
  let out = rect(0, 0, size, size, darken(c, 0.4));
  for (let j = 0; j < rows; j++) {
    const tone = mix(lighten(c, 0.1), darken(c, 0.12), random());
    // The joint stays between 10% and 90% of the width, so the nails beside it never cross the
    // tile's edge. The boards themselves span the full width and continue into the next tile.
    const joint = random() * size * 0.8 + size * 0.1;
    out +=
      rect(0, j * h + 1, size, h - 2, tone) +
      rect(0, j * h + 1, size, 1.8, lighten(c, 0.34), 0, 'opacity=".45"') +
      rect(joint, j * h + 1, 2.2, h - 2, darken(c, 0.4)) +
      ellipse(joint - 7, j * h + h / 2, 1.6, 1.6, darken(c, 0.4)) +
      ellipse(joint + 9, j * h + h / 2, 1.6, 1.6, darken(c, 0.4)) +
      line(
        `M${(joint + size * 0.2) % (size * 0.8)} ${j * h + h * 0.6}q22 -5 46 0`,
        darken(c, 0.2),
        1.6,
        'opacity=".55"',
      );
  }
  return out;
}

/** Dark roofs that surround the maps in town. */
function roofs(): string {
  // Adds the layers from the shadow up, with `details` last so that the inner surface doesn't
  // cover them. `details` uses coordinates of the whole tile, not of the roof, so moving a roof
  // means moving its details too.
  const roof = (x: number, y: number, w: number, h: number, c: string, details: string): string =>
    rect(x + 5, y + 7, w, h, '#262b36', 7) +
    shadedRect(x, y, w, h, c, 6) +
    rect(x, y, w, 7, lighten(c, 0.2), 4) +
    rect(x, y, 6, h, lighten(c, 0.12), 3) +
    rect(x + 9, y + 11, w - 18, h - 20, darken(c, 0.1), 4) +
    details;
  const airConditioner = (x: number, y: number): string =>
    rect(x + 3, y + 4, 34, 24, '#2b303b', 3) +
    shadedRect(x, y, 34, 22, '#7b8189', 3) +
    ellipse(x + 12, y + 11, 7, 7, '#4a505b') +
    ellipse(x + 12, y + 11, 3, 3, '#7b8189');
  // (x, y) is near the middle of the tank's base, unlike the air conditioner and the skylight,
  // which are placed by their upper left corner.
  const tank = (x: number, y: number): string =>
    ellipse(x + 4, y + 6, 20, 14, '#2b303b') +
    rect(x - 18, y - 12, 36, 14, '#5b6a74') +
    ellipse(x, y + 2, 18, 9, '#5b6a74') +
    ellipse(x, y - 12, 18, 9, '#7c8a92');
  const skylight = (x: number, y: number): string =>
    rect(x, y, 44, 28, '#3c4654', 3) +
    rect(x + 4, y + 4, 16, 20, '#5c7483', 2) +
    rect(x + 24, y + 4, 16, 20, '#52697a', 2);
  // This tile is 480 wide and 400 high. The roofs keep 8 clear of its edges, for example 240 + 232
  // = 472, so nothing has to be drawn twice to hide a seam.
  return (
    rect(0, 0, 480, 400, '#33373f') +
    roof(8, 8, 218, 176, '#5d5f63', airConditioner(40, 40) + airConditioner(84, 40) + tank(170, 130)) +
    roof(240, 8, 232, 112, '#6a5b54', skylight(270, 44) + airConditioner(390, 42)) +
    roof(240, 134, 104, 122, '#565d66', tank(292, 200)) +
    roof(358, 134, 114, 122, '#5f6058', skylight(386, 180)) +
    roof(8, 198, 130, 194, '#645852', skylight(40, 240) + airConditioner(60, 330)) +
    roof(152, 270, 192, 122, '#5a6064', airConditioner(190, 312) + airConditioner(234, 312) + skylight(286, 320)) +
    roof(152, 198, 74, 60, '#5f6058', '') +
    roof(358, 270, 114, 122, '#5d565a', tank(414, 340))
  );
}

/** Dark treetops that surround the maps in the countryside. */
function woods(): string {
  const greens = ['#4d6249', '#53694c', '#465a46', '#5b6f4e'];
  return (
    rect(0, 0, 400, 400, '#34443a') +
    scatter(400, 400, 46, 61, (random) => {
      // One size drives shadow, crown and highlight. The largest tree reaches 4 + 54 = 58 to the
      // right, within the 66 below.
      const s = random.between(34, 54);
      const c = random.pick(greens);
      return [
        ellipse(4, 10, s, s * 0.86, '#2a382f', 'opacity=".8"') +
          shadedEllipse(0, 0, s, s * 0.86, c) +
          ellipse(-s * 0.3, -s * 0.36, s * 0.3, s * 0.18, lighten(c, 0.2), 'opacity=".5"'),
        66,
      ];
    })
  );
}

function carpet(): string {
  const c = '#8a5a56';
  return (
    rect(0, 0, 320, 320, c) +
    Array.from({ length: 16 }, (_, i) => {
      const x = (i % 4) * 80 + (Math.floor(i / 4) % 2 ? 40 : 0);
      const y = Math.floor(i / 4) * 80 + 40;
      const star = (px: number): string =>
        path(`M${px} ${y - 22}l16 22l-16 22l-16 -22z`, mix(c, '#c99d72', 0.24)) +
        ellipse(px, y, 5, 5, mix(c, '#e0c08a', 0.45));
      // In even rows the first diamond is centred on x = 0 and half of it lies outside, so a copy
      // at 320 supplies the other half. Odd rows run from 40 to 280 and stay inside with their
      // half-width of 16.
      return star(x) + (x < 20 ? star(x + 320) : '');
    }).join('') +
    softPatches(320, 320, 8, 71, [darken(c, 0.3)], 60, 0.14)
  );
}

const steel = (): string =>
  slabs('#7d8892', 4, 4, 77, 320, { gap: 3, vary: 0.05, cracks: 0 }) +
  Array.from({ length: 16 }, (_, i) => {
    const x = (i % 4) * 80;
    const y = Math.floor(i / 4) * 80;
    // Rivets sit 9 from the edges of each plate, at 9 and 80 - 9 = 71. The 80 is 320 / 4 from the
    // call to slabs, so change them together.
    return [9, 71]
      .map((a) => ellipse(x + a, y + 9, 2, 2, '#59636d') + ellipse(x + a, y + 71, 2, 2, '#59636d'))
      .join('');
  }).join('');

/**
 * Each entry draws its tile when called. The result is markup without a size: the tiles from
 * floorboards on are 320 square, roofs is 480 × 400 and the others are 400 square. Code that
 * repeats a tile must use the same size. The type is partial, so looking up a surface can give
 * undefined.
 */
export const grounds: Partial<Record<SurfaceName, () => string>> = {
  asphalt,
  concrete: () =>
    slabs('#8b8c86', 2, 2, 12, 400, { gap: 4, vary: 0.03, cracks: 4 }) +
    specks(400, 400, 90, 13, ['#a3a49c', '#73746f']),
  paving: () => slabs('#a09c8c', 8, 8, 15, 400, { shift: 0.5 }),
  cobble,
  grass: () => grass(),
  meadow: () => grass('#83945f', 26),
  dirt,
  gravel,
  water,
  planks: () => planks(400, '#937654', 9, 5),
  // The glow spans 30 to 210 across and 50 to 170 down, well inside the tile, so it leaves no
  // seam.
  marble: () =>
    slabs('#b3aca0', 4, 4, 17, 400, { gap: 2, vary: 0.1, cracks: 1 }) + softSpot(120, 110, 90, 60, '#fff4dc', 0.12),
  roofs,
  woods,
  floorboards: () => planks(320, '#a3805a', 8, 9),
  whiteTile: () => slabs('#b9bfbc', 8, 8, 19, 320, { vary: 0.05, cracks: 1 }),
  checker: () =>
    rect(0, 0, 320, 320, '#b7ab97') +
    Array.from({ length: 32 }, (_, i) => {
      // Draws just the dark squares; the background serves as the light ones. For i = 5 the row is
      // 1, so x is 80 + 40 = 120 and y is 40. Eight rows, an even number, keep the pattern going
      // across the tile's edge.
      const x = (i % 4) * 80 + (Math.floor(i / 4) % 2 ? 40 : 0);
      return rect(x, Math.floor(i / 4) * 40, 40, 40, '#7f8a86') + rect(x, Math.floor(i / 4) * 40, 40, 1.6, '#9aa39f');
    }).join('') +
    softPatches(320, 320, 8, 72, ['#5f5a50'], 60, 0.13),
  carpet,
  lino: () =>
    slabs('#8fa598', 2, 2, 23, 320, { gap: 1.6, vary: 0.04, cracks: 0 }) +
    specks(320, 320, 70, 24, ['#a9bcb0', '#7b9084']),
  steel,
  cement: () =>
    rect(0, 0, 320, 320, '#85827a') +
    softPatches(320, 320, 22, 74, ['#96938a', '#73706a'], 70, 0.3) +
    specks(320, 320, 80, 75, ['#9f9c92', '#6b6963']),
};
