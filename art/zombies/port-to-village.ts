/** Drawings of more zombies from chapters 6 to 8: port, mall and village. */
import { emoji } from '../kit';
import { placed, shadedEllipse, darken, softSpot, line, lighten, ellipse, path, rect, textAt } from '../shapes';
import type { ZombieLook } from './body';
import { heldBullet } from './bullets';
import { SKIN } from './face';
import { combOver, moustache, perm } from './hair';
import { brimmedHat, cap, headband, helmet, visor } from './hats';
import { shadedBox, shaded } from './shading';
import { apron, belt, buttons, held, stain, stripes, customShape, vest, zip } from './wardrobe';

/**
 * Holds the looks of nine two-legged zombies as data keyed by monster id, with helpers for a gull
 * and a sack. skeletons.ts merges this table into `LOOKS` after the street, city and winter ones,
 * so an id that also stands in those gets replaced by the entry here. From `LOOKS`,
 * `buildSkeleton` hands a look to `zombie` for the figure and `headIn` hands it to `headOf` for
 * the face. Drawings are SVG text, with y growing downward and later pieces painted over earlier
 * ones, so swapping two terms of a sum changes what is visible.
 */
const gull = (x: number, y: number, k: number): string =>
  placed(
    x,
    y,
    shaded('M-26 0C-24 -18 -2 -22 12 -12L34 -16L22 2C12 14 -20 16 -26 0Z', '#f7f9fd') +
      shaded('M-4 -8L32 -14L18 2Q4 4 -4 -8Z', '#9fb0c2') +
      shadedEllipse(-24, -12, 12, 11, '#f7f9fd') +
      shaded('M-34 -14L-50 -9L-33 -7Z', '#ffb52e') +
      ellipse(-27, -14, 2.6, 2.6, '#222'),
    k,
  );

/**
 * Draws a sack around the origin, about 100 wide and 52 high. SVG applies the rotation first and
 * the move second, so the sack tilts about its own middle and (x, y) is where that middle lands.
 * Seams and label are inside the group and tilt with it.
 */
const sack = (x: number, y: number, angle: number, c: string, text = ''): string =>
  `<g transform="translate(${x},${y}) rotate(${angle})">${shaded('M-44 -16Q-50 -26 -40 -26H40Q50 -26 44 -16Q52 0 44 16Q50 26 40 26H-40Q-50 26 -44 16Q-52 0 -44 -16Z', c)}${line('M-36 -18q4 18 0 36M36 -18q-4 18 0 36', darken(c, 0.2), 3)}${text && textAt(0, 8, 22, text, '#c9344f')}</g>`;

/**
 * A two-legged monster needs an entry in one of the look tables, or `buildSkeleton` throws while
 * skeletons.ts loads. An id that is also in `BIRDS` or `BEASTS` would get an animal's skeleton,
 * yet `headIn` would still draw its face from here.
 */
export const PORT_TO_VILLAGE: Record<number, ZombieLook> = {
  // Dock worker with sacks
  45: {
    bodyType: 'broad',
    face: { skin: SKIN.rust, eyes: 'mad', jaw: 1.14, brows: '#3a2f2c' },
    inFrontOfHead: () => headband('#f7f4ef') + shaded('M40 -74L62 -66L56 -52L42 -62Z', '#e6dfd0'),
    top: '#3c7fae',
    legs: '#4a4f66',
    sleeves: 'none',
    gloves: '#e8e2d0',
    stance: 'hulk',
    // The sacks in `onBack` overlap so that no gap shows between them. Their middles are at y
    // -112, -66 and -22 and each is 52 high, so before tilting neighbours share 6 and 8 px.
    chest: () => vest('#ff8a3c', '#fff3b0') + belt('#5a3a2a'),
    onBack: customShape(
      -66,
      -150,
      148,
      176,
      () => sack(12, -112, -8, '#e0c89a', '大米') + sack(18, -66, 6, '#cfae78') + sack(10, -22, -4, '#e0c89a'),
    ),
    ammo: heldBullet(29, -14),
  },
  // Man who feeds seagulls
  46: {
    bodyType: 'slim',
    face: { skin: SKIN.clay, eyes: 'tired', brows: '#f2f2f6', mark: 'spots' },
    // The gull sits on top of the hat, and `extraHeadHeight` makes room for it. `headIn` adds 30 ×
    // 0.55 = 16.5 to the usual height of 134, so in a box of 94 × 94 the face scale falls from
    // 0.70 to 94 / 150.5 = 0.62.
    inFrontOfHead: () => brimmedHat('#f4ecd0', '#3c7fae', 62, 10) + gull(2, -121, 0.8),
    extraHeadHeight: 30,
    top: '#f0dfae',
    legs: '#5f7390',
    shoes: '#7a5230',
    stance: 'carry',
    chest: () => stripes('#3c7fae', 14) + buttons('#7a5230'),
    held: customShape(
      -44,
      -62,
      90,
      96,
      () =>
        emoji('baguette-bread', -30, -66, 46) +
        shaded('M-26 -22H24L18 30Q0 36 -20 30Z', '#c99a5a') +
        shaded('M-28 -26L-18 -18L-8 -28L4 -18L14 -28L26 -20V-12H-28Z', lighten('#c99a5a', 0.3)),
    ),
    onBack: customShape(-8, -96, 84, 110, () => gull(30, -70, 0.66) + gull(40, -26, 0.56)),
  },
  // Welder
  48: {
    bodyType: 'plain',
    face: { skin: SKIN.ash, covered: 'all' },
    // Mask, window frame, glass and glints go from back to front. The glass is inset by 6 px on
    // all four sides, 54 × 18 in a frame of 66 × 30, so the two boxes have to be moved or resized
    // together.
    inFrontOfHead: () =>
      shaded('M-54 -60C-58 -104 -32 -122 -2 -122C32 -122 54 -102 48 -50L34 8C14 22 -30 20 -44 4Z', '#3d4a5c') +
      shadedBox(-46, -74, 66, 30, 7, '#1d2430') +
      rect(-40, -68, 54, 18, '#5fd08a', 4) +
      line('M-34 -64l14 -2M-12 -66h12', '#fff', 4, 'opacity=".7"') +
      line('M-30 -20h34M-28 -8h30', '#2a3444', 5) +
      line('M-44 -104q14 -12 30 -12', '#fff', 4, 'opacity=".35"'),
    extraHeadHeight: 4,
    top: '#7a5a3c',
    legs: '#4a5470',
    gloves: '#e0a23a',
    stance: 'carry',
    // In `held`, the glow and the flame share a middle near (-14, -74). The rod starts inside the
    // flame and is painted over it, and the grip then hides the rod's lower end.
    chest: () => placed(0, 0, apron('#a8743c', stain(-4, -4, 5, '#5a3a22'))),
    onBack: customShape(
      -8,
      -84,
      70,
      110,
      () =>
        shadedBox(6, -64, 24, 78, 11, '#3c8fe0') +
        shadedBox(32, -56, 22, 70, 10, '#d9dfe8') +
        line('M18 -64v-10h24v12', '#59657a', 5),
    ),
    held: customShape(
      -60,
      -96,
      110,
      130,
      () =>
        softSpot(-14, -74, 40, 40, '#8fe8ff', 0.95) +
        path('M-12 -112L-7 -84L18 -78L-6 -70L-14 -40L-20 -69L-50 -74L-21 -82Z', '#f4fdff') +
        line('M-12 -66L0 -10', '#59657a', 7) +
        shadedBox(-8, -18, 16, 40, 6, '#2c2836') +
        line('M2 20q14 14 36 6', '#2c2836', 6),
    ),
  },
  // Shop-window mannequin
  49: {
    bodyType: 'slim',
    face: { skin: '#e6d8c8', covered: 'all' },
    inFrontOfHead: () =>
      shaded('M-44 -60q12 -8 24 -2', 'none', 'stroke="#c4ae98" stroke-width="4"') +
      line('M-38 -52q10 6 20 0M0 -54q10 6 22 0', '#a8917a', 4) +
      line('M-18 -20q8 4 16 0', '#c98a84', 5) +
      line('M30 -94L16 -74L28 -62L20 -44', '#8a7462', 3) +
      line('M-14 -100Q6 -112 30 -98', '#fff', 5, 'opacity=".6"'),
    top: '#2f8f9c',
    legs: '#e6d8c8',
    shoes: '#e0559f',
    skirt: '#2f8f9c',
    gloves: '#e6d8c8',
    sleeves: 'short',
    stance: 'carry',
    // The triangle is a bare neckline in the colour of the skin. That colour is written out in
    // `face`, `legs`, `gloves` and here, so a new skin tone has to be changed in all four places.
    // The sign on the back reads "half price".
    chest: () => shaded('M-20 -56L-4 -30L14 -56Z', '#e6d8c8') + belt('#ffd25e', '#fff'),
    onBack: customShape(
      -2,
      -64,
      76,
      72,
      () =>
        line('M0 -50L22 -34', '#f4f1ea', 3) +
        `<g transform="rotate(12)">${shadedBox(14, -46, 52, 34, 5, '#ffd23c')}${textAt(40, -22, 20, '五折', '#c9344f')}</g>`,
    ),
  },
  // Salesman with a megaphone
  50: {
    face: { skin: SKIN.moss, eyes: 'wide', jaw: 1.05 },
    inFrontOfHead: () => combOver('#3a2f2c') + headband('#e2355a') + textAt(-4, -71, 15, '清仓', '#fff3b0'),
    top: '#fff3d0',
    legs: '#3d4552',
    stance: 'carry',
    // In `onBack`, the board is painted after its pole and hides the pole's top. The text is at x
    // 40, the middle of a board that runs from -2 to 82, and one group tilts all three parts by 14
    // degrees.
    chest: () => vest('#e2355a', '#ffd25e'),
    onBack: customShape(
      -10,
      -134,
      104,
      146,
      () =>
        `<g transform="rotate(14)">${rect(32, -110, 6, 118, '#8a6a3c', 3)}${shadedBox(-2, -132, 84, 44, 6, '#ffd23c')}${textAt(40, -101, 25, '大甩卖', '#c9344f')}</g>`,
    ),
    held: held('megaphone', 84, 70, 0.62, 0.62),
    ammo: heldBullet(15),
  },
  // Shopper with a trolley that stops nearly half of all bullets
  51: {
    bodyType: 'round',
    face: { skin: SKIN.lilac, eyes: 'mad', jaw: 1.08, brows: '#5a3a5e' },
    inFrontOfHead: () => perm('#8f4a9c'),
    extraHeadHeight: 6,
    top: '#3fae8a',
    legs: '#5a4a5e',
    shoes: '#f7f4ef',
    stance: 'guard',
    // The cart lies to the left of the origin about which it turns, so -18 degrees lowers its far
    // end: at x -112 by 112 × sin 18°, about 35 px.
    chest: () => zip('#f7f4ef') + stain(20, -20, 6, '#2f7a5e'),
    held: customShape(
      -136,
      -60,
      170,
      170,
      () => `<g transform="rotate(-18)">${emoji('shopping-cart', -112, -44, 118)}</g>`,
    ),
    hidesHand: true,
  },
  // Manager of the delivery station, who throws menus
  52: {
    bodyType: 'plain',
    face: { skin: SKIN.clay, eyes: 'red', jaw: 1.06, mark: 'scar' },
    inFrontOfHead: () =>
      moustache('#3a3048') + helmet('#ffc53a', line('M-46 -84q46 -16 92 4', '#2c2836', 6)) + visor('#8fd0ff', 'up'),
    extraHeadHeight: 6,
    top: '#ffc53a',
    legs: '#2c2836',
    stance: 'carry',
    // The text, "station manager", stands above the dark band so that the band doesn't cut it. In
    // `onBack`, the upper box ends at -96 + 46 = -50, exactly where the lower one starts, so a
    // change to either height must move the other box too.
    chest: () => zip('#2c2836') + rect(-40, -28, 80, 9, '#2c2836') + textAt(12, -36, 15, '站长', '#2c2836'),
    onBack: customShape(
      -16,
      -128,
      96,
      150,
      () =>
        shadedBox(-8, -50, 76, 68, 9, '#ffc53a') +
        rect(-8, -34, 76, 7, '#2c2836') +
        shadedBox(0, -96, 62, 46, 8, '#f0b02a') +
        placed(12, -92, emoji('steaming-bowl', 0, 0, 36)) +
        line('M60 -96V-124', '#59657a', 4) +
        shaded('M60 -124L84 -116L60 -106Z', '#e2492f'),
    ),
    ammo: heldBullet(30, -12),
  },
  // Farmer who throws burning straw
  54: {
    bodyType: 'plain',
    face: { skin: SKIN.rust, eyes: 'tired', brows: '#4a3a34', jaw: 1.06 },
    inFrontOfHead: () => brimmedHat('#e0b85a', '#a8453a', 80, 24) + line('M-26 -16L-54 -8', '#e0c27a', 4),
    extraHeadHeight: 14,
    top: '#8a9a5a',
    legs: '#5f6a4a',
    shoes: '#5a4a34',
    stance: 'carry',
    chest: () => zip('#5f6a3a') + stain(14, -12, 7, '#3a3428') + stain(-18, -32, 5, '#3a3428'),
    onBack: customShape(
      -20,
      -110,
      110,
      140,
      () =>
        softSpot(36, -70, 46, 42, '#ff8a3c', 0.5) +
        emoji('sheaf-of-rice', -8, -88, 92) +
        placed(36, -104, emoji('fire', 0, 0, 34)),
    ),
    ammo: heldBullet(31),
  },
  // Pig farmer with a bucket
  55: {
    bodyType: 'giant',
    face: { skin: SKIN.bile, eyes: 'wide', jaw: 1.16, mark: 'spots' },
    // The emoji is shifted by half its size, -11 for a width of 22, which puts its middle on the
    // point where the badge is placed.
    inFrontOfHead: () => cap('#5f7a9c', placed(0, 2, emoji('pig-nose', -11, -11, 22))) + moustache('#6b4535'),
    top: '#d9b48a',
    legs: '#3f5a78',
    shoes: '#2f6a4a',
    sleeves: 'short',
    stance: 'carry',
    // In `held`, the first string opens the tilted group and the last one closes it, so new
    // contents of the bucket belong between them. The three scraps get y 14, 10 and 14, since `i %
    // 2` lifts only the middle one.
    chest: () => placed(0, 4, apron('#5f7a9c', stain(-8, -16, 9, '#8a6a4a') + stain(10, 0, 7, '#8a6a4a')), 1.5),
    held: customShape(
      -40,
      -20,
      80,
      90,
      () =>
        `<g transform="rotate(34)"><path d="M-26 18Q0 -22 26 18" fill="none" stroke="#8b98b0" stroke-width="4"/>` +
        shaded('M-30 16H30L23 60Q0 68 -23 60Z', '#aab6c8') +
        ellipse(0, 17, 29, 8, '#e0b07a') +
        [-14, 2, 15].map((x, i) => ellipse(x, 14 - (i % 2) * 4, 7, 5, ['#e2592f', '#7fb04a', '#ffd25e'][i])).join('') +
        '</g>',
    ),
  },
};
