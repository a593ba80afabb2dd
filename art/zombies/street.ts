/** Drawings of the zombies from the first chapters: old street, compound, school, hospital, park, port and mall. */
import { emoji } from '../kit';
import { placed, shadedEllipse, darken, softSpot, line, lighten, path, rect } from '../shapes';
import type { ZombieLook } from './body';
import { heldBullet } from './bullets';
import { SKIN } from './face';
import { HAIR, beard, bun, fringe, glasses, longHair, messyHair, moustache, partedHair, perm } from './hair';
import { brimmedHat, cap, chef, cross, hardHat, headband, helmet, hood, peakedCap, star } from './hats';
import { shadedBox, shaded } from './shading';
import {
  apron,
  belt,
  buttons,
  crate,
  flowers,
  held,
  lanyard,
  pole,
  stain,
  customShape,
  tie,
  vest,
  zip,
} from './wardrobe';

/**
 * Describes sixteen two-legged zombies as data keyed by monster id, with helpers for a bamboo
 * steamer and a bottle. skeletons.ts spreads this table into `LOOKS` first, so a later table with
 * the same id would replace an entry. Where a look gives no `extraHeadHeight` or `headWidth`,
 * `headIn` assumes 0 and 124, so tall or wide headgear has to state its own. Drawings are sums of
 * SVG strings, and the order of the terms is the order of the layers from back to front.
 */
const steamer = (y: number, w: number): string =>
  shadedBox(0, y, w, 20, 5, '#d9a765') +
  rect(0, y + 8, w, 2.5, darken('#d9a765', 0.3), 0, 'opacity=".6"') +
  rect(2, y + 1, w - 4, 3, lighten('#d9a765', 0.5), 2, 'opacity=".7"');

/**
 * Draws a bottle around the origin, with its neck up at angle 0. It turns about its own middle
 * before it is moved to (x, y). Angles above 90 point the neck downward: 62 gives right and up,
 * 118 right and down. The cap overlaps the neck by 1 px, so no gap shows.
 */
const bottle = (x: number, y: number, angle: number, c: string, capColor: string): string =>
  `<g transform="translate(${x},${y}) rotate(${angle})">${shaded('M-11 -6C-11 -20 -5 -22 -5 -30H5C5 -22 11 -20 11 -6V22Q11 30 3 30H-3Q-11 30 -11 22Z', c)}${rect(-11, 0, 22, 11, '#fff', 2, 'opacity=".75"')}${shadedBox(-6, -38, 12, 9, 2, capColor)}</g>`;

/**
 * The entries needn't be in order of id, since they are looked up by key. An id must stay unique
 * within the table.
 */
export const STREET: Record<number, ZombieLook> = {
  1: {
    face: { skin: SKIN.moss, mark: 'stitch' },
    inFrontOfHead: () => messyHair(),
    top: '#eef1f7',
    legs: '#4a5470',
    chest: () => tie('#e2492f') + lanyard('#3c8fe0') + stain(16, -14, 5),
  },
  2: {
    face: { skin: SKIN.clay, eyes: 'tired', jaw: 1.1, mark: 'spots' },
    inFrontOfHead: () => perm(),
    extraHeadHeight: 6,
    top: '#a85a9c',
    legs: '#5a4a5e',
    sleeves: 'short',
    // In `held`, the two handles meet at the origin and end at y 20. The bag starts at y 18 and is
    // painted later, so it hides their ends.
    chest: () => flowers('#ffb3d9'),
    held: customShape(
      -34,
      -46,
      68,
      112,
      () =>
        placed(-14, -30, emoji('leafy-green', 0, 0, 40)) +
        shaded('M4 14L-8 -40L-2 -42L12 10Z', '#f3f7e6') +
        shaded('M-8 -38L-16 -46L-2 -44L6 -46L0 -34Z', '#6fb54a') +
        line('M0 0L-18 20M0 0L18 20', '#e2492f', 4) +
        shaded('M-24 18H24L20 58Q0 66 -20 58Z', '#ff7a5e') +
        line('M-12 26l2 28M0 26v30M12 26l-2 28', '#fff', 3, 'opacity=".35"'),
    ),
  },
  3: {
    bodyType: 'slim',
    face: { skin: SKIN.clay, mark: 'scar' },
    // The ears come before the helmet, which covers their bases. They reach up to about y -165,
    // far above the head, so `extraHeadHeight` is 32: `headIn` then scales the face in a 94 × 94
    // box by 94 / 151.6 = 0.62 instead of 0.70.
    inFrontOfHead: () =>
      shaded('M-34 -116C-48 -150 -40 -166 -30 -164C-20 -160 -18 -138 -16 -120Z', '#3fae72') +
      shaded('M14 -122C16 -152 28 -168 38 -162C46 -156 38 -132 32 -114Z', '#3fae72') +
      path('M-32 -122C-40 -144 -36 -154 -31 -154C-26 -150 -24 -138 -22 -124Z', '#ff9ab0') +
      helmet('#3fae72', line('M-20 -74q20 -8 44 4', '#3a3048', 4)),
    extraHeadHeight: 32,
    top: '#3fae72',
    legs: '#3d4552',
    // The crate has the same green as the helmet, the ears and the jacket. It is written out in
    // each place, so a new uniform colour means changing them all.
    chest: () => zip('#3a3048') + rect(-40, -22, 80, 7, '#3a3048'),
    onBack: crate(62, 66, '#3fae72', () => placed(14, -26, emoji('steaming-bowl', 0, 0, 38))),
  },
  4: {
    face: { skin: SKIN.rust, eyes: 'tired', jaw: 1.05 },
    // Three baskets are stacked with their tops 22 px apart, each 20 px high, which leaves a
    // dividing gap of 2 px. The buns end at y -151, just above the top basket at -150. This tower
    // needs the extra height of 62: `headIn` counts 62 × 0.55 = 34.1 and scales by 94 / 168.1 =
    // 0.56 in a 94 × 94 box.
    inFrontOfHead: () =>
      headband('#f7f4ef') +
      line('M-24 -176q-8 -8 0 -16M18 -174q10 -8 2 -18', '#fff', 6, 'opacity=".5"') +
      shadedEllipse(-22, -161, 13, 10, '#f6ead2') +
      shadedEllipse(4, -164, 13, 10, '#f6ead2') +
      placed(-38, 0, steamer(-106, 76) + steamer(-128, 74) + steamer(-150, 72)),
    extraHeadHeight: 62,
    top: '#4a86c8',
    legs: '#5b5f74',
    sleeves: 'short',
    chest: () => apron('#f3efe6', stain(4, -4, 5, '#c99a5a')),
    ammo: heldBullet(1),
  },
  56: {
    bodyType: 'slim',
    face: { skin: SKIN.lilac, eyes: 'tired', brows: '#f2f2f6', mark: 'spots' },
    inFrontOfHead: () => beard(HAIR.white, 30) + cap('#c9783c'),
    top: '#4a6a8c',
    legs: '#54585e',
    shoes: '#3f5a48',
    stance: 'carry',
    // In `onBack`, three bottles come before the net's green filling, so only their upper parts
    // stick out. The three pairs after it lie on top of the filling, and the threads come last to
    // hold everything in. A thread's control point is 12 px lower than its ends, so it sags by 6
    // px.
    chest: () => buttons('#2f475f', -4, 4) + shadedBox(8, -34, 18, 14, 3, '#3f5c7c') + stain(-20, -4, 6, '#34495e'),
    // Net full of bottles
    onBack: customShape(
      -36,
      -132,
      140,
      180,
      () =>
        bottle(4, -92, -14, '#8fd8f0', '#3c8fe0') +
        bottle(34, -100, 6, '#9fe066', '#e2492f') +
        bottle(62, -88, 20, '#ffd25e', '#f7f4ef') +
        shaded('M-14 -62C-4 -76 72 -76 84 -58C96 -16 92 22 78 38C56 48 12 48 -8 36C-22 8 -24 -30 -14 -62Z', '#3f9a74') +
        [-40, -14, 12]
          .map((y) => bottle(12, y + 16, 62, '#bfe8f4', '#3c8fe0') + bottle(54, y + 8, 118, '#c8efa0', '#e2492f'))
          .join('') +
        [-8, 12, 32, 52, 72].map((x) => line(`M${x - 8} -66L${x + 4} 40`, '#2a6e54', 3, 'opacity=".8"')).join('') +
        [-48, -26, -4, 18].map((y) => line(`M-18 ${y}Q36 ${y + 12} 88 ${y}`, '#2a6e54', 3, 'opacity=".8"')).join(''),
    ),
  },
  60: {
    bodyType: 'round',
    face: { skin: SKIN.moss, eyes: 'tired', jaw: 1.06, mark: 'spots' },
    inFrontOfHead: () => moustache('#5a4f4a') + brimmedHat('#d9b56a', '#a8632e', 70, 14),
    extraHeadHeight: 8,
    top: '#5f7a86',
    legs: '#4a5a4e',
    shoes: '#3a4a3c',
    stance: 'carry',
    chest: () => buttons('#dfe7ea', -4, 4) + shadedBox(6, -38, 18, 14, 3, '#54707c') + stain(-18, -8, 6, '#3d4f58'),
    // Bulging woven bag
    onBack: customShape(-30, -128, 134, 176, () => {
      // Outline of the bag, with an arched top that is highest near x 40. Its upper edge
      // determines where the stripes below may start.
      const bag =
        'M-12 -62C-4 -84 20 -92 40 -90C66 -88 84 -74 88 -48C94 -12 92 22 80 36C58 46 10 46 -10 34C-22 6 -20 -34 -12 -62Z';
      // The key and the teddy bear come first, so the bag hides their lower ends. Each upright
      // stripe starts 5 px lower per step away from the third, at y -78 for that one and -63 for
      // the last, to follow the arched top. The stripes are partly transparent, so the colours mix
      // where they cross.
      return (
        placed(6, -124, emoji('old-key', 0, 0, 44)) +
        placed(36, -122, emoji('teddy-bear', 0, 0, 46)) +
        shaded(bag, '#f4f6fa') +
        [-6, 10, 26, 42, 58, 74]
          .map((x, i) => rect(x, -78 + Math.abs(i - 2) * 5, 6, 104, '#3c78d8', 2, 'opacity=".7"'))
          .join('') +
        [-58, -42, -26, -10, 6, 22].map((y) => rect(-14, y, 102, 6, '#e2492f', 2, 'opacity=".7"')).join('') +
        line('M6 -80Q38 -66 72 -78', '#8a98ac', 6)
      );
    }),
  },
  5: {
    face: { skin: SKIN.ash, eyes: 'mad', jaw: 1.08 },
    // The dark cord starts at (-20, -6), under the round yellow end painted after it, so the two
    // look joined.
    inFrontOfHead: () =>
      peakedCap('#2f4f86', '#233c68', shadedEllipse(0, 0, 8, 8, '#ffd25e')) +
      line('M-20 -6q10 12 30 2', '#2c2836', 3) +
      shadedBox(-34, -20, 20, 12, 4, '#ffd25e') +
      shadedEllipse(-18, -11, 8, 8, '#ffc53a'),
    top: '#3f67a8',
    legs: '#2b3958',
    stance: 'carry',
    chest: () => tie('#22304e', '#8fb0dc') + buttons('#ffd25e', 14, 2) + belt(),
    held: customShape(-10, -74, 20, 96, () => pole(72, 18, '#3a3f4e', 11) + rect(-6, -8, 12, 6, '#ffd25e', 2)),
  },
  6: {
    bodyType: 'slim',
    face: { skin: SKIN.clay, eyes: 'tired', brows: '#f2f2f6', mark: 'spots' },
    inFrontOfHead: () =>
      beard(HAIR.white, 46) + shaded('M40 -72C54 -66 50 -40 42 -36C38 -46 38 -62 40 -72Z', HAIR.white),
    top: '#f4f1ea',
    legs: '#f0ece2',
    shoes: '#2c2836',
    stance: 'carry',
    // The three clasps run from x -12 to 4, so their middle is on the seam at x -4. In `held`, the
    // guard is painted after the blade and hides its lower end at y -8.
    chest: () =>
      line('M-4 -54V14', '#d8cfbd', 2.5) + [-40, -26, -12].map((y) => line(`M-12 ${y}h16`, '#c9473a', 4)).join(''),
    held: customShape(
      -20,
      -108,
      44,
      136,
      () =>
        shaded('M-4 -8L-3 -96L0 -106L3 -96L4 -8Z', '#e6edf5') +
        shadedBox(-12, -10, 24, 6, 3, '#ffd25e') +
        shadedBox(-4, -6, 8, 22, 3, '#8a4a34') +
        line('M0 16q10 6 6 18M0 16q-6 8 2 20', '#e2492f', 4),
    ),
  },
  7: {
    bodyType: 'round',
    face: { skin: SKIN.bile, jaw: 1.14, mark: 'spots' },
    inFrontOfHead: () => chef('#f7f4ef', 26),
    extraHeadHeight: 24,
    top: '#f3efe6',
    legs: '#6a7288',
    sleeves: 'short',
    // The glow lies under the green veins. Painted after them, it would wash them out.
    chest: () =>
      softSpot(-8, -16, 40, 32, '#a6ff4a', 0.75) +
      line('M-40 -34q34 14 76 2M-46 -16q40 16 88 4', '#7fb04a', 2.6, 'opacity=".6"') +
      stain(24, -30, 6, '#c98a3a'),
  },
  8: {
    face: { skin: SKIN.lilac, eyes: 'mad' },
    inFrontOfHead: () => bun(HAIR.brown) + glasses('#c9473a'),
    extraHeadHeight: 12,
    top: '#4f9a8a',
    legs: '#40384e',
    skirt: '#5a4a6e',
    chest: () => path('M-14 -54L-3 -36L8 -54Z', '#f7f4ef') + buttons('#f4e3b0'),
    onBack: customShape(
      -46,
      -106,
      130,
      146,
      () => `<g transform="rotate(8)">${emoji('triangular-ruler', -34, -92, 112)}</g>`,
    ),
    ammo: heldBullet(2, 60),
  },
  9: {
    bodyType: 'slim',
    face: { skin: SKIN.teal, eyes: 'hollow' },
    // The hair is in two parts so that the head can lie between them: the long strands behind it,
    // the fringe in front.
    behindHead: () => longHair(),
    // The nurse's cap covers the top of the fringe. It spans x -36 to 32 at its base, so the cross
    // sits at its middle, x -2.
    inFrontOfHead: () =>
      fringe() +
      shaded('M-36 -98L-30 -128H26L32 -98C10 -108 -14 -108 -36 -98Z', '#ffffff') +
      placed(-2, -114, cross('#2fa070', 8)),
    extraHeadHeight: 10,
    top: '#ffd3e0',
    legs: '#d8e6e6',
    shoes: '#f3f5f9',
    skirt: '#ffc2d4',
    sleeves: 'short',
    stance: 'carry',
    // In `held`, the needle reaches 2 px into the barrel, which is painted later and hides the
    // joint. The liquid is 4 px narrower than the barrel on each side, and the scale marks come
    // after it so that they stay readable.
    chest: () => buttons('#e06a8f') + placed(14, -34, cross('#2fa070', 5)),
    held: customShape(
      -22,
      -92,
      44,
      130,
      () =>
        line('M0 -90V-60', '#e8eef6', 3.5) +
        shadedBox(-12, -62, 24, 62, 5, '#d7ecff') +
        rect(-8, -34, 16, 32, '#7ee08a', 3) +
        line('M-12 -50h8M-12 -38h8M-12 -26h8', '#5b7ba8', 2.5) +
        shadedBox(-17, -2, 34, 6, 3, '#4a86e0') +
        shadedBox(-3, 2, 6, 22, 2, '#aab6c8') +
        shadedBox(-12, 22, 24, 7, 3, '#4a86e0'),
    ),
  },
  10: {
    bodyType: 'slim',
    face: { skin: SKIN.moss, eyes: 'wide', mark: 'scar' },
    // Turns the cap back to front. The mirroring is applied before the shift, so x becomes -x - 6
    // and the axis is at x -3, near the middle of the head, rather than at 0.
    inFrontOfHead: () => `<g transform="translate(-6,0) scale(-1,1)">${cap('#e2492f')}</g>`,
    top: '#e2592f',
    legs: '#3d4552',
    // In `onBack`, the parcels go from the bottom up and get smaller. Each overlaps the one below:
    // the second ends at -76 + 58 = -18, 18 px below the top of the first, and the third reaches
    // 12 px into the second.
    chest: () => zip('#f7f4ef') + rect(-40, -30, 80, 5, '#f7f4ef'),
    onBack: customShape(
      -20,
      -112,
      84,
      140,
      () => emoji('package', -6, -36, 72) + emoji('package', 6, -76, 58) + emoji('package', 14, -108, 44),
    ),
  },
  11: {
    bodyType: 'plain',
    face: { skin: SKIN.rust, eyes: 'wide', jaw: 1.06 },
    // The peak points to the left, and the headband comes last to cover the seam between peak and
    // hair.
    inFrontOfHead: () =>
      perm('#7a3a4a') +
      shaded('M-54 -78C-84 -80 -92 -64 -86 -58C-56 -70 -20 -76 8 -78C-10 -88 -34 -88 -54 -78Z', '#ff5aa8') +
      headband('#ff5aa8'),
    extraHeadHeight: 6,
    top: '#e0359a',
    legs: '#2c2836',
    shoes: '#f7f4ef',
    stance: 'carry',
    // Each pair is the position of one star. `join('')` is needed because an array turned into a
    // string directly would put commas between the SVG elements.
    chest: () =>
      [
        [-18, -40],
        [8, -44],
        [18, -26],
        [-6, -24],
        [-16, -8],
        [12, -8],
      ]
        .map(([x, y]) => placed(x, y, star('#ffe27a', 6)))
        .join(''),
    onBack: customShape(-12, -58, 96, 96, () => emoji('radio', -6, -52, 84)),
    held: held('folding-hand-fan', 92, -8, 0.62, 0.72),
  },
  12: {
    bodyType: 'broad',
    face: { skin: SKIN.clay, eyes: 'mad', jaw: 1.14, mark: 'scar' },
    inFrontOfHead: () => hardHat('#ffc53a'),
    top: '#6a7f9c',
    legs: '#4a4f66',
    shoes: '#7a5230',
    sleeves: 'none',
    gloves: '#e8e2d0',
    stance: 'hulk',
    // In `held`, the hammer head spans x -32 to 32 and covers the top of the handle. The lighter
    // box is its striking face and has the same top and height, so both must change together.
    chest: () => vest('#ff7a2f') + stain(-26, -6, 5, '#5a4a3a'),
    held: customShape(
      -34,
      -112,
      68,
      140,
      () =>
        pole(96, 22, '#9a6a3c', 9) +
        shadedBox(-32, -110, 64, 32, 7, '#7d8796') +
        shadedBox(-32, -110, 12, 32, 6, '#9aa6b5'),
    ),
  },
  13: {
    bodyType: 'slim',
    face: { skin: SKIN.ice, eyes: 'tired' },
    // The light blue spot is the shine of the phone in `held`, in the same colour. It comes
    // between hair and hood, so it tints the face and hair while the hood stays unlit.
    inFrontOfHead: () => partedHair(HAIR.black) + softSpot(-20, -10, 46, 40, '#8fe8ff', 0.5) + hood('#7d6ad0'),
    top: '#7d6ad0',
    legs: '#3a3f5c',
    shoes: '#f3f5f9',
    stance: 'bowed',
    chest: () => line('M-10 -50v20M4 -50v16', '#f7f4ef', 3) + shaded('M-18 -18H12L18 4H-24Z', darken('#7d6ad0', 0.16)),
    held: customShape(
      -30,
      -56,
      64,
      76,
      () =>
        softSpot(0, -20, 32, 36, '#8fe8ff', 0.8) +
        shadedBox(-14, -42, 26, 46, 5, '#2c2836') +
        rect(-11, -37, 20, 35, '#bff4ff', 2) +
        rect(-8, -32, 14, 4, '#3c8fe0', 1) +
        rect(-8, -25, 10, 4, '#ff7a9a', 1),
    ),
  },
  14: {
    bodyType: 'giant',
    face: { skin: SKIN.bile, jaw: 1.2 },
    // A ring light behind the head. With a radius of 76 and a stroke of 13 it is 2 × (76 + 6.5) =
    // 165 px wide, which is why `headWidth` is 166. In a 94 × 94 box the width then sets the scale
    // in `headIn`, 94 / 166 = 0.57, as the height would allow 0.64.
    behindHead: () =>
      softSpot(-4, -56, 98, 98, '#fff6d8', 0.6) +
      `<circle cx="-4" cy="-56" r="76" fill="none" stroke="#fffbe8" stroke-width="13"/><circle cx="-4" cy="-56" r="76" fill="none" stroke="#ffd9a0" stroke-width="3" opacity=".7"/>` +
      line('M-4 20V50', '#5a6070', 8),
    // Each path joins two half circles of radius 20 into a round bun of hair, with middles at
    // (-38, -96) and (34, -98). The fringe comes last and covers where they meet the head.
    inFrontOfHead: () =>
      shaded('M-58 -96a20 20 0 1 0 40 0a20 20 0 1 0 -40 0z', HAIR.pink) +
      shaded('M14 -98a20 20 0 1 0 40 0a20 20 0 1 0 -40 0z', HAIR.pink) +
      fringe(HAIR.pink),
    extraHeadHeight: 22,
    headWidth: 166,
    top: '#ffe27a',
    legs: '#7a5a9c',
    sleeves: 'short',
    stance: 'carry',
    chest: () =>
      softSpot(-8, -16, 46, 34, '#b6ff5a', 0.6) + stain(-22, -34, 7, '#d9532f') + stain(14, -22, 6, '#d9532f'),
    held: customShape(-34, -62, 68, 80, () => emoji('steaming-bowl', -32, -46, 64)),
  },
};
