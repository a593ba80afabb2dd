/** Ground pieces that are laid end to end, such as kerbs, road markings, walls and fences. */
import type { SurfaceName } from '../../content/world/surfaces';
import { gradient } from '../kit';
import {
  shadedEllipse,
  darken,
  line,
  lighten,
  mix,
  ellipse,
  path,
  shadedColumn,
  rect,
  shadedRect,
  scatter,
  textAt,
} from '../shapes';

/**
 * Base colour of both kerbs. Edge light, joints and the front face are all derived from it, so one
 * change recolours them together.
 */
const kerb = '#b5b1a2';

/** A horizontal kerb. Unlike a vertical one, it shows its front face. */
const kerbH = (): string =>
  rect(0, 0, 400, 9, kerb) +
  rect(0, 0, 400, 2, lighten(kerb, 0.4)) +
  rect(0, 9, 400, 6, darken(kerb, 0.34)) +
  rect(0, 15, 400, 5, '#2b2f35', 0, 'opacity=".3"') +
  [48, 148, 248, 348].map((x) => rect(x, 0, 2, 15, darken(kerb, 0.42), 0, 'opacity=".6"')).join('');
/**
 * The shadow starts right beside the 11-wide top, as no front face shows here. Joints sit 100
 * apart, and the one at 348 is followed by 448, which is 48 of the next piece, so the rhythm holds
 * across the seam.
 */
const kerbV = (): string =>
  rect(0, 0, 11, 400, kerb) +
  rect(0, 0, 2, 400, lighten(kerb, 0.4)) +
  rect(11, 0, 3, 400, '#2b2f35', 0, 'opacity=".3"') +
  [48, 148, 248, 348].map((y) => rect(0, y, 11, 2, darken(kerb, 0.42), 0, 'opacity=".6"')).join('');

const paint = '#d3cba6';
/** A stripe of road paint, worn thin in the middle. */
const stripe = (x: number, y: number, w: number, h: number): string =>
  rect(x, y, w, h, paint, 3, 'opacity=".62"') +
  rect(x + w * 0.3, y + h * 0.2, w * 0.24, h * 0.5, '#62666a', 3, 'opacity=".4"');

/** Closed shops along the upper edge of a map. */
function facade(): string {
  // The window count follows from the width: w = 160 gives floor(140 / 56) = 2, and below 76 there
  // are none. Sign, shutter and slats stretch with w, while all heights are fixed, so only the
  // width may differ between shops.
  const shop = (x: number, w: number, c: string, signColor: string, name: string, shutterColor: string): string =>
    shadedRect(x, 0, w, 162, c, 0) +
    rect(x, 0, w, 12, darken(c, 0.3)) +
    rect(x, 0, w, 3, lighten(c, 0.3)) +
    Array.from({ length: Math.floor((w - 20) / 56) }, (_, i) => {
      const wx = x + 18 + i * 56;
      return (
        rect(wx, 24, 36, 30, darken(c, 0.5), 3) +
        rect(wx + 3, 27, 30, 12, '#4f6070', 2) +
        rect(wx - 3, 54, 42, 4, lighten(c, 0.2), 2)
      );
    }).join('') +
    shadedRect(x + 10, 70, w - 20, 24, signColor, 5) +
    textAt(x + w / 2, 89, 19, name, '#efe6cf') +
    rect(x + 14, 98, w - 28, 64, shutterColor, 2) +
    Array.from({ length: 7 }, (_, i) => rect(x + 14, 104 + i * 8, w - 28, 2, darken(shutterColor, 0.3))).join('') +
    rect(x + w - 3, 0, 3, 162, '#262b36', 0, 'opacity=".5"');
  // Each shop starts where the last one ends: 0 + 160, 160 + 150, 310 + 170 = 480. Changing a
  // width means moving the shops after it and the shadow's length.
  return (
    shop(0, 160, '#86705f', '#7c4740', '五金店', '#767a7c') +
    shop(160, 150, '#6f7a80', '#4c6671', '理发', '#8a8478') +
    shop(310, 170, '#7f7a66', '#5f6b45', '老街茶馆', '#6e6a64') +
    rect(0, 160, 480, 10, '#23272f', 0, 'opacity=".45"')
  );
}

function hedge(): string {
  const c = '#5d7650';
  // The gradient comes as a definition and a fill that refers to it, so def must be part of the
  // returned markup as well. The filled body reaches 10 past both ends, which keeps its side edges
  // out of the seam.
  const [def, fill] = gradient([lighten(c, 0.1), darken(c, 0.32)]);
  return (
    ellipse(200, 66, 230, 8, '#1d2320', 'opacity=".25"') +
    def +
    rect(-10, 16, 420, 50, fill, 0) +
    scatter(400, 40, 30, 81, (random) => {
      // Size is drawn first, then the choice between a lit clump high up and a dark one lower
      // down, then a tint for the lit clump only. Another call to random in between would shift
      // the values that later calls receive.
      const s = random.between(13, 20);
      return [
        random() < 0.5
          ? shadedEllipse(0, 16, s, s * 0.8, mix(c, '#7f9260', random()))
          : ellipse(0, 30, s, s * 0.7, darken(c, 0.16), 'opacity=".5"'),
        22,
      ];
    })
  );
}

function palisade(): string {
  let out = rect(0, 84, 400, 12, '#1d2320', 0, 'opacity=".26"');
  for (let i = 0; i < 20; i++) {
    const x = i * 20;
    // Heights cycle through 12, 18, 24, 15, 21, and 20 posts hold four whole cycles, so they carry
    // on in the next piece. The tip rises 11 above top, so top must not drop below 11 or the point
    // leaves the picture.
    const top = 12 + ((i * 7) % 5) * 3;
    // The tint repeats every 7 posts and the height every 5, so no two of the 20 posts share both.
    const c = mix('#8d6d4c', '#6f5640', ((i * 11) % 7) / 7);
    const [def, fill] = gradient([lighten(c, 0.2), c, darken(c, 0.36)], [0, 0, 1, 0]);
    out += def + path(`M${x + 0.5} 90V${top}l9.5 -11l9.5 11V90z`, fill);
  }
  // Cross rails come after the posts to lie in front of them, and the lashings come last to wrap
  // the upper rail.
  return (
    out +
    [34, 66].map((y) => rect(0, y, 400, 8, '#5b4632') + rect(0, y, 400, 2.4, '#a88a61')).join('') +
    Array.from({ length: 5 }, (_, i) => line(`M${i * 80 + 36} 32q6 7 2 13m4 -13q-5 7 1 13`, '#cdb98c', 2.6)).join('')
  );
}

function brickWall(): string {
  const c = '#8d6e5f';
  return (
    rect(0, 74, 400, 10, '#1d2320', 0, 'opacity=".3"') +
    rect(0, 14, 400, 62, darken(c, 0.25)) +
    Array.from({ length: 5 }, (_, j) =>
      Array.from({ length: 11 }, (_, i) => {
        // Odd rows move left by half a brick. They then run from -20 to 420, which is why there
        // are 11 bricks and not 10: the last one fills the right end. For j = 1, i = 2, x is 60
        // and the tint is 13 % 7 = 6, so 6/7.
        const x = i * 40 - (j % 2 ? 20 : 0);
        return rect(
          x + 1,
          15 + j * 12,
          38,
          10.4,
          mix(lighten(c, 0.08), darken(c, 0.14), ((i * 5 + j * 3) % 7) / 7),
          1.5,
        );
      }).join(''),
    ).join('') +
    rect(0, 2, 400, 14, '#a39a8a') +
    rect(0, 2, 400, 3, '#c9c1b0') +
    rect(0, 16, 400, 4, '#1d2320', 0, 'opacity=".25"')
  );
}

function meshFence(): string {
  let net = '';
  // Each step adds two crossing diagonals, 72 wide and 72 high. The loop starts left of zero so
  // that wires leaning in from outside cover the left edge. All wires form one path in one
  // translucent group, so crossings do not turn denser.
  for (let x = -90; x < 400; x += 15) net += `M${x} 84l72 -72M${x + 72} 84l-72 -72`;
  return (
    rect(0, 82, 400, 6, '#1d2320', 0, 'opacity=".24"') +
    `<g opacity=".55">${line(net, '#a9b2b5', 1.6)}</g>` +
    [20, 120, 220, 320].map((x) => shadedColumn(x - 4, 4, 8, 82, '#7e898e', 3)).join('') +
    rect(0, 10, 400, 5, '#8f9a9e', 2) +
    rect(0, 10, 400, 1.6, '#c3cccf')
  );
}

/**
 * Sleepers are drawn before the rails that cross them. The last one ends at 388, and the next
 * piece begins its first at 8, which keeps the gap of 20.
 */
function rails(): string {
  return (
    Array.from({ length: 10 }, (_, i) => shadedRect(i * 40 + 8, 12, 20, 78, '#6b5747', 2)).join('') +
    [24, 66]
      .map(
        (y) =>
          rect(0, y + 7, 400, 4, '#33322f', 0, 'opacity=".5"') +
          rect(0, y, 400, 7, '#8b8f92') +
          rect(0, y, 400, 2, '#c9cdcf'),
      )
      .join('')
  );
}

/** A row of treetops along the edge of a forest. The first one is drawn at both ends, so that the strip is seamless. */
const treetops = (length: number, seed: number, draw: (t: number, offset: number, r: number) => string): string => {
  // Offset and radius depend on i, not on t, so the copy at t = 9 matches the tree at t = 0.
  // Offsets are 0, 6, 12 or 18, radii 30 to 46 in steps of 4. With seed 1, i = 1 gives 12 and 42.
  let out = '';
  for (let i = 0; i < 9; i++)
    for (const t of i ? [i] : [0, 9])
      out += draw((t / 9) * length, ((i * 5 + seed) % 4) * 6, 30 + ((i * 7 + seed) % 5) * 4);
  return out;
};

const quay = (): string =>
  rect(0, 0, 400, 12, '#b0a998') +
  rect(0, 0, 400, 3, '#d0c9b8') +
  rect(0, 12, 400, 46, '#6f6a60') +
  Array.from({ length: 3 }, (_, j) =>
    Array.from({ length: 6 }, (_, i) =>
      rect(i * 80 - (j % 2 ? 40 : 0) + 1.5, 13 + j * 15, 77, 12.6, mix('#7d776b', '#666156', ((i + j * 2) % 3) / 2), 2),
    ).join(''),
  ).join('') +
  rect(0, 52, 400, 8, '#3f5f5a', 0, 'opacity=".6"') +
  rect(0, 58, 400, 12, '#2c4f5c', 0, 'opacity=".55"');

/** A beach with shallow water. */
const shore = (): string =>
  path('M0 0H400V22q-30 14 -70 6t-80 6t-90 -4t-80 8t-80 -8z', '#a3946f') +
  path('M0 22q40 14 80 8t80 -8t90 4t80 -6t70 -6v10q-30 14 -70 8t-80 6t-90 -4t-80 8t-80 -8z', '#7fa19c', 'opacity=".7"');

const parkingBays = (): string =>
  [0, 100, 200, 300].map((x) => rect(x + 46, 6, 7, 138, paint, 3, 'opacity=".6"')).join('') +
  rect(0, 2, 400, 7, paint, 3, 'opacity=".5"');

const bridgeRail = (): string =>
  rect(0, 50, 400, 8, '#1d2320', 0, 'opacity=".3"') +
  Array.from({ length: 8 }, (_, i) => shadedColumn(i * 50 + 20, 8, 10, 44, '#8d9296', 3)).join('') +
  shadedRect(0, 4, 400, 11, '#a34f45', 3) +
  shadedRect(0, 30, 400, 7, '#8d9296', 3);

/**
 * The record is partial, so a surface name without an entry yields undefined. Entries are
 * functions, and nothing is drawn until one is called.
 */
export const strips: Partial<Record<SurfaceName, () => string>> = {
  kerbH,
  kerbV,
  // Dashes of 110 repeat every 200, leaving gaps of 90 both inside the piece and across its seam.
  dashH: () => stripe(34, 0, 110, 10) + stripe(234, 0, 110, 10),
  dashV: () => stripe(0, 34, 10, 110) + stripe(0, 234, 10, 110),
  // Six stripes at a pitch of 40 span 240. The 9 left free at either end is half of the 18 between
  // stripes.
  zebraH: () => Array.from({ length: 6 }, (_, i) => stripe(0, i * 40 + 9, 70, 22)).join(''),
  zebraV: () => Array.from({ length: 6 }, (_, i) => stripe(i * 40 + 9, 0, 22, 70)).join(''),
  facade,
  quay,
  rails,
  parkingBays,
  hedge,
  palisade,
  brickWall,
  meshFence,
  shore,
  eaves: () =>
    shadedRect(0, 0, 480, 26, '#6a6c70', 0) +
    rect(0, 0, 480, 4, '#9a9ca0') +
    rect(0, 26, 480, 14, '#1d2320', 0, 'opacity=".2"'),
  bridgeRail,
  // All shadows are laid down before any crown, so none darkens a neighbouring treetop. Both
  // passes need the same length and seed, or shadows and crowns would no longer line up. Dividing
  // the offset by 6 gives 0 to 3, and % 3 keeps it within the three greens.
  thicketH: () =>
    treetops(400, 1, (x, off, r) => ellipse(x + 5, 88 - off, r * 1.1, r * 0.6, '#1d2320', 'opacity=".3"')) +
    treetops(400, 1, (x, off, r) =>
      shadedEllipse(x, 62 - off, r * 1.15, r, ['#4d6249', '#56704d', '#5b7650'][(off / 6) % 3]),
    ),
  // Here the offset moves a tree sideways, and each shadow is drawn with its own crown, so it can
  // fall on trees drawn earlier.
  thicketV: () =>
    treetops(
      400,
      2,
      (y, off, r) =>
        ellipse(60 + off, y + 10, r * 1.1, r, '#1d2320', 'opacity=".3"') +
        shadedEllipse(54 + off, y, r * 1.1, r, ['#4d6249', '#56704d', '#5b7650'][(off / 6) % 3]),
    ),
  /** A shadow cast by buildings or a wall on its left. */
  shadeV: () =>
    Array.from({ length: 8 }, (_, i) => rect(0, 0, 40 - i * 5, 400, '#1a1f2a', 0, 'opacity=".07"')).join(''),
};
