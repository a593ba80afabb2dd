/** Drawings of the two-legged zombies from chapters 9 to 19, except for the bosses. */
import { emoji } from '../kit';
import { placed, shadedEllipse, darken, softSpot, line, ellipse, path, rect, textAt } from '../shapes';
import type { ZombieLook } from './body';
import { heldBullet } from './bullets';
import { SKIN } from './face';
import { HAIR, combOver, glasses, messyHair, moustache, partedHair, quiff, spikyHair } from './hair';
import { brimmedHat, cap, gasMask, goggles, headband, helmet, hood, topHat, visor } from './hats';
import { shadedBox, shaded } from './shading';
import { belt, crate, held, lapels, stain, stripes, customShape, tie, vest, zip } from './wardrobe';

/** A transparent shield with a rim, held near its middle. */
export const riotShield = (w: number, h: number, text: string, c = '#9fd4ea') =>
  customShape(-w / 2 - 4, -h * 0.42, w + 8, h + 8, () => {
    // The origin lies 40% of the height below the top edge, which puts the grip above the middle.
    // For 76 by 124 the pane starts at -38, -49.6 and ends at y 74.4, while the frame passed to
    // `customShape` runs from -52.1 to 79.9, so a small margin remains on every side.
    const [x, y] = [-w / 2, -h * 0.4];
    // The opacity applies to the pane alone; the rim, the label band and the text are outside that
    // group and stay solid. The rim's stroke is 5 wide and set in by 3, so its outer edge lies 0.5
    // inside the pane. The band and text have fixed heights around the grip and don't grow with
    // `h`, and the text size doesn't adapt to `w`, so a longer label needs a wider shield.
    return (
      `<g opacity=".82">${shadedBox(x, y, w, h, 16, c)}</g>` +
      `<rect x="${x + 3}" y="${y + 3}" width="${w - 6}" height="${h - 6}" rx="14" fill="none" stroke="#e8f4fa" stroke-width="5"/>` +
      line(`M${x + 14} ${y + 20}l${w * 0.3} -8M${x + 14} ${y + 34}l${w * 0.45} -14`, '#fff', 5, 'opacity=".55"') +
      rect(x + 6, -12, w - 12, 27, '#22304e', 4) +
      textAt(0, 9, 22, text, '#fff')
    );
  });

/**
 * Each spot is the upper left corner of a 17 unit bee and not its centre, because the emoji is
 * drawn from 0,0.
 */
const bees = (spots: [number, number][]): string =>
  spots.map(([x, y]) => placed(x, y, emoji('honeybee', 0, 0, 17))).join('');

/**
 * Looks by zombie number, with gaps at 29 and 32. The head and chest drawings are functions and
 * run only when a figure is drawn, but `onBack`, `held` and `ammo` are built while this module
 * loads. A wrong number given to `heldBullet` therefore breaks the import and not just one
 * picture. In every drawing, the order of the joined strings is the order of painting, so a later
 * part covers an earlier one.
 */
export const CITY: Record<number, ZombieLook> = {
  17: {
    bodyType: 'plain',
    face: { skin: SKIN.ash, eyes: 'mad' },
    hasMouthBehindVisor: true,
    // The visor has to follow the helmet so that it lies over the helmet's front edge.
    inFrontOfHead: () => helmet('#2f3a52', line('M-4 -125v50', '#46557a', 8)) + visor('#a9dcf2'),
    top: '#2f3a52',
    legs: '#262f45',
    gloves: '#22283a',
    stance: 'guard',
    chest: () => shadedBox(-22, -50, 42, 44, 8, '#3f4c6b') + belt('#1d2434', '#8b98b0'),
    held: riotShield(76, 124, '防暴'),
    hidesHand: true,
  },
  18: {
    face: { skin: SKIN.rust, eyes: 'wide', mark: 'scar' },
    // The badge emoji starts at -8, -8 and is 16 wide, which centres it on the point that `placed`
    // moves it to.
    inFrontOfHead: () => moustache('#5a4038') + cap('#ffb52e', placed(0, 2, emoji('fuel-pump', -8, -8, 16))),
    top: '#e2492f',
    legs: '#c23a28',
    // The zip crosses the stripe in the same yellow, and the stain goes on last so that it dirties
    // the finished suit.
    chest: () => rect(-40, -30, 80, 9, '#ffd25e') + zip('#ffd25e') + stain(14, -10, 7, '#4a2d33'),
    onBack: customShape(-10, -58, 74, 92, () => emoji('fuel-pump', -8, -54, 78)),
    ammo: heldBullet(4),
  },
  19: {
    face: { skin: SKIN.ice, eyes: 'tired' },
    // Icicles hang from the brim, so they are drawn after the hat. Each is 10 wide at the top with
    // its tip below `x`, and the lengths come out as 16, 23, 30, 16 and 23. No icicle stands
    // between -22 and 22, which keeps the middle of the face free.
    inFrontOfHead: () =>
      brimmedHat('#e8c677', '#3c8fe0', 74, 22) +
      [-56, -40, -22, 22, 42].map((x, i) => shaded(`M${x - 5} -70h10l-5 ${16 + (i % 3) * 7}z`, '#dff6ff')).join(''),
    extraHeadHeight: 8,
    top: '#f7f9fd',
    legs: '#6f86a8',
    sleeves: 'none',
    chest: () =>
      line('M-16 -54q2 22 -10 30M12 -54q0 22 12 30', '#cfd9e6', 4) + shaded('M-24 8L-16 -8L-6 12Z', '#bfeaff'),
    onBack: crate(74, 62, '#f4f8fc', () => rect(0, -12, 70, 10, '#3c8fe0') + textAt(35, 19, 21, '冰棍', '#3c8fe0')),
    ammo: heldBullet(5),
  },
  20: {
    face: { skin: SKIN.clay, eyes: 'tired', mark: 'spots', jaw: 1.04 },
    inFrontOfHead: () => brimmedHat('#7a8f5a', '#5c6e42', 58, 12),
    top: '#c9b48c',
    legs: '#5f7350',
    shoes: '#3d5a3a',
    stance: 'carry',
    // The two vest panels leave a gap that shows the shirt, 18 wide at the top (-12 to 6) and 10
    // at the bottom (-8 to 2). The pockets must come after the panels they sit on.
    chest: () =>
      shaded('M-34 -60H-12L-8 16H-34Z', '#7a8f5a') +
      shaded('M34 -60H6L2 16H34Z', '#6c8050') +
      shadedBox(8, -30, 14, 12, 3, '#8fa56a') +
      shadedBox(-26, -30, 14, 12, 3, '#8fa56a') +
      shadedBox(8, -12, 14, 12, 3, '#8fa56a'),
    onBack: customShape(
      -8,
      -44,
      70,
      76,
      () =>
        shadedBox(0, -30, 46, 50, 8, '#3c8fe0') +
        rect(0, -30, 46, 9, '#dfeeff', 4) +
        placed(6, -58, emoji('fish', 0, 0, 38)),
    ),
    held: customShape(
      -70,
      -178,
      90,
      208,
      () =>
        `<path d="M0 24L-2 -60Q-6 -140 -54 -168" fill="none" stroke="#5a3a2a" stroke-width="6" stroke-linecap="round"/>` +
        line('M-54 -168L-60 -70', '#f4f8fc', 1.8) +
        ellipse(-60, -66, 6, 6, '#e2492f') +
        rect(-66, -66, 12, 5, '#fff') +
        shadedEllipse(9, -4, 10, 10, '#aab6c8'),
    ),
  },
  21: {
    bodyType: 'round',
    face: { skin: SKIN.bile, covered: 'all' },
    // The face is fully covered, so the mask and hood make up the whole look of the head. The hood
    // comes second to overlap the mask's edge, and its colour equals `top` so that the suit reads
    // as one piece.
    inFrontOfHead: () => gasMask('#4a5260') + hood('#ffd23c'),
    top: '#ffd23c',
    legs: '#e8b52e',
    shoes: '#3d4552',
    gloves: '#4fae6a',
    // The 20 unit emoji starts at -10, -10, so the sign is centred on 18, -26.
    chest: () => zip('#a87a1a') + placed(18, -26, emoji('biohazard', -10, -10, 20)),
    onBack: customShape(
      -8,
      -74,
      80,
      108,
      () =>
        softSpot(34, -40, 44, 34, '#a6ff4a', 0.55) +
        shadedBox(4, -50, 50, 70, 10, '#5f9a3a') +
        rect(4, -32, 50, 6, '#3f6e28') +
        rect(4, 2, 50, 6, '#3f6e28') +
        shaded('M4 -44q10 -10 24 -4q16 -8 26 2v16q-6 10 -10 0q-8 14 -14 0q-10 8 -14 -2q-8 4 -12 -2z', '#b6ff5a'),
    ),
  },
  22: {
    bodyType: 'slim',
    face: { skin: SKIN.teal, eyes: 'wide', mark: 'scar' },
    // The glow goes under the lamp's bright lens. The headphone band is made of two strokes, one
    // ending at 40, -104 and the next starting at 40, -106; at 9 units wide they overlap into one
    // curve. The ear pad is drawn afterwards and hides the band's lower end at 48, -74.
    inFrontOfHead: () =>
      messyHair(HAIR.brown) +
      headband('#b6f36a') +
      softSpot(-28, -74, 30, 24, '#fffbd0', 0.9) +
      ellipse(-28, -73, 9, 8, '#fffdf0') +
      line('M-14 -124Q22 -132 40 -104', '#2c2836', 9) +
      line('M40 -106Q50 -92 48 -74', '#2c2836', 9) +
      shadedEllipse(47, -62, 17, 21, '#ff5a7a') +
      ellipse(49, -62, 8, 11, '#2c2836'),
    extraHeadHeight: 14,
    top: '#b6f36a',
    legs: '#2c2836',
    shoes: '#ff5a7a',
    sleeves: 'none',
    // The number's x of -3 is the middle of the white bib, which runs from -14 to 8. Moving the
    // bib means moving the text as well.
    chest: () =>
      rect(-40, -26, 80, 7, '#2c2836') + shadedBox(-14, -44, 22, 15, 2, '#fff') + textAt(-3, -32, 13, '42', '#2c2836'),
  },
  23: {
    bodyType: 'slim',
    face: { skin: SKIN.lilac, eyes: 'mad', brows: '#2c2836' },
    // The hat comes last so that it sits on the parted hair.
    inFrontOfHead: () => partedHair() + moustache() + topHat('#332b45', '#e2492f', 44),
    extraHeadHeight: 40,
    top: '#2c2836',
    legs: '#2c2836',
    gloves: '#f7f9fd',
    // The third argument is a bow tie from x -12 to 6. Its upper and lower edges pinch together at
    // x -3, where only 1 unit remains as the knot.
    chest: () => lapels('#332b45', '#f7f9fd', shaded('M-12 -48l9 5l9 -5v11l-9 -5l-9 5z', '#e2492f')),
    onBack: customShape(
      -34,
      -20,
      96,
      116,
      () =>
        shaded('M-14 -14C10 -18 30 -8 34 6C44 40 54 70 58 88C34 80 10 92 -24 84C-14 50 -18 20 -14 -14Z', '#c9344f') +
        shaded('M4 -10C20 20 26 60 24 86L40 84C38 50 30 14 16 -10Z', darken('#c9344f', 0.2)),
    ),
    ammo: heldBullet(7, 20),
  },
  24: {
    face: { skin: SKIN.moss, eyes: 'wide', jaw: 1.04 },
    inFrontOfHead: () => quiff('#2c2836'),
    extraHeadHeight: 8,
    top: '#f7f4ef',
    legs: '#ece6da',
    shoes: '#c9344f',
    stance: 'carry',
    // The bow tie has the same outline as number 23's, in another red. The rose is added after the
    // lapels so that it lies on the cloth.
    chest: () =>
      lapels('#f7f4ef', '#ff9ab8', shaded('M-12 -48l9 5l9 -5v11l-9 -5l-9 5z', '#c9344f')) +
      placed(14, -40, emoji('rose', -8, -8, 18)),
    onBack: customShape(
      -6,
      -156,
      112,
      166,
      () =>
        line('M4 4Q20 -40 26 -70M4 4Q40 -40 62 -62M4 4Q36 -70 54 -104', '#fff', 2, 'opacity=".8"') +
        [
          [26, -90, '#ff5a7a'],
          [66, -82, '#ff7a5e'],
          [54, -124, '#e2355a'],
        ]
          .map(([x, y, c]) =>
            placed(+x, +y, shaded('M0 24C-34 2 -26 -24 -10 -22Q-2 -20 0 -12Q2 -20 10 -22C26 -24 34 2 0 24Z', `${c}`)),
          )
          .join(''),
    ),
    held: held('microphone', 62, -45, 0.22, 0.8),
  },
  25: {
    face: { skin: SKIN.clay, covered: 'all' },
    // A cardboard box replaces the covered face, so it has to supply its own eyes and mouth. The
    // tape is centred on the box at x -5 and runs from the flap at -138 down to -98, across the
    // edge between flap and front. Each eye is a dark hole, a yellow iris and a pupil painted in
    // that order; the iris is shifted by 2 and the pupil by 3, so the gaze goes to the left.
    inFrontOfHead: () =>
      shadedBox(-64, -122, 118, 122, 5, '#d9a56a') +
      shaded('M-64 -122H54L44 -138H-50Z', '#ecc48e') +
      rect(-16, -138, 22, 40, '#f4e3b0', 0, 'opacity=".8"') +
      [-34, 12]
        .map(
          (x) =>
            ellipse(x, -66, 15, 14, '#2a1630') +
            ellipse(x - 2, -66, 8, 8, '#ffe27a') +
            ellipse(x - 3, -66, 3, 3, '#2a1630'),
        )
        .join('') +
      shaded('M-40 -34L-30 -42L-18 -34L-6 -42L6 -34L18 -42L26 -34L18 -22L6 -30L-6 -22L-18 -30L-30 -22Z', '#2a1630') +
      textAt(24, -94, 17, '易碎', '#c9344f'),
    extraHeadHeight: 24,
    top: '#5f7fa8',
    legs: '#42536e',
    gloves: '#f0883a',
    chest: () => vest('#f0a51e', '#fff'),
    ammo: heldBullet(8),
  },
  26: {
    bodyType: 'giant',
    face: { skin: SKIN.rust, eyes: 'mad', jaw: 1.16, mark: 'scar' },
    inFrontOfHead: () => combOver('#3a2f2c') + headband('#f7f4ef'),
    top: '#f7f4ef',
    legs: '#4a6a9c',
    sleeves: 'none',
    gloves: '#e8e2d0',
    stance: 'hulk',
    // The overall straps end at -62 + 44 = -18, which is 6 units below the top of the front panel
    // at -24. This overlap keeps a gap from opening between them. The right strap is slightly
    // darker for shading.
    chest: () =>
      shaded('M-60 -24H60V20H-60Z', '#4a7ac0') +
      rect(-34, -62, 13, 44, '#4a7ac0') +
      rect(22, -62, 13, 44, '#416cab') +
      stain(0, -36, 7, '#b09a6a'),
    onBack: customShape(
      -66,
      -158,
      150,
      212,
      () =>
        shadedBox(-46, -150, 118, 190, 14, '#cfe0e6') +
        rect(-46, -74, 118, 5, '#7f98a6') +
        shadedBox(52, -128, 8, 36, 4, '#7f98a6') +
        shadedBox(52, -56, 8, 50, 4, '#7f98a6') +
        line('M-30 -138L-30 -90', '#fff', 7, 'opacity=".7"') +
        placed(6, -136, emoji('red-apple', 0, 0, 24)) +
        shadedBox(-22, -126, 24, 28, 2, '#ffe27a') +
        rect(-60, -24, 140, 9, '#c9473a', 3),
    ),
  },
  27: {
    bodyType: 'broad',
    face: { skin: SKIN.moss, eyes: 'mad', jaw: 1.18, brows: '#3a2f2c' },
    inFrontOfHead: () => spikyHair('#ffb52e') + headband('#e2355a'),
    extraHeadHeight: 4,
    top: SKIN.moss,
    legs: '#e2355a',
    shoes: '#f7f9fd',
    sleeves: 'none',
    stance: 'hulk',
    // `top` is the skin colour and there are no sleeves, so the torso looks bare. The muscle lines
    // are a darkened form of that same colour; if the skin changes, `face`, `top` and this line
    // have to change together. The white straps and red trunks come later and cover the lines
    // where they meet.
    chest: () =>
      line(
        'M-34 -30Q-20 -20 -4 -30Q12 -20 32 -32M-4 -44V4M-16 -14h24M-15 -4h22',
        darken(SKIN.moss, 0.38),
        3.4,
        'opacity=".75"',
      ) +
      line('M-30 -56L-22 -16M26 -56L18 -16', '#f7f9fd', 10) +
      shaded('M-40 2H40V20H-40Z', '#e2355a'),
  },
  28: {
    bodyType: 'slim',
    face: { skin: SKIN.ash, eyes: 'tired', mark: 'spots' },
    // The hair consists of two side locks and two thin strands, which leaves the crown bald. The
    // glasses go on last, over the locks.
    inFrontOfHead: () =>
      shaded('M-50 -64C-58 -84 -50 -100 -42 -92C-46 -80 -44 -72 -44 -62Z', HAIR.black) +
      shaded('M34 -92C56 -92 54 -50 44 -34C40 -52 40 -74 34 -92Z', HAIR.black) +
      line('M-14 -99q4 -14 -2 -20M4 -99q0 -12 8 -16', HAIR.black, 3) +
      glasses('#2c2836', '#8fe8ff'),
    top: '#c9473a',
    legs: '#4a6a9c',
    // The checked cloth comes from two layers: stripes first, then three upright bars, 18 units
    // apart, whose 0.55 opacity lets the stripes show through at the crossings. The solid zip has
    // to follow them.
    chest: () =>
      stripes('#8d2f3a', 14) +
      [-22, -4, 14].map((x) => rect(x, -60, 5, 76, '#f0b0a0', 0, 'opacity=".55"')).join('') +
      zip('#f4e3b0'),
    onBack: customShape(
      -6,
      -48,
      74,
      84,
      () =>
        shadedBox(0, -40, 52, 66, 14, '#3a3f5c') +
        shadedBox(8, -8, 34, 26, 6, '#4a5078') +
        placed(12, -34, emoji('laptop', 0, 0, 28)),
    ),
    ammo: heldBullet(9, 20),
  },
  30: {
    face: { skin: SKIN.moss, eyes: 'hollow', mark: 'scar' },
    // The band and the two patches are passed into `helmet` as its detail, not added after it. One
    // patch is darker than the helmet's green and the other lighter, for a camouflage look.
    inFrontOfHead: () =>
      helmet(
        '#5f7a45',
        line('M-50 -76q46 -20 96 2', '#465c34', 6) +
          ellipse(-18, -100, 9, 6, '#465c34', 'opacity=".6"') +
          ellipse(20, -94, 12, 7, '#7f9a5c', 'opacity=".7"'),
      ),
    top: '#6f8a4f',
    legs: '#566b40',
    shoes: '#3a2f2a',
    stance: 'carry',
    skirt: '#5f7a45',
    // The cartridges step 12 to the right and 11 down, close to the slope of the strap, which
    // falls 50 over 52. The first is centred at -11.5, -34, where the strap is at about -34.1, so
    // all three stay on it. A change to the strap's ends needs new steps here.
    chest: () =>
      line('M-28 -50L24 0', '#3a2f2a', 7) +
      belt('#3a2f2a') +
      [-16, -4, 8].map((x, i) => shadedBox(x, -40 + i * 11, 9, 12, 2, '#ffd25e')).join(''),
    held: customShape(
      -22,
      -74,
      48,
      96,
      () =>
        softSpot(0, -62, 20, 18, '#ff6a3c', 0.7) +
        shadedBox(-8, -62, 16, 58, 5, '#e2592f') +
        shadedBox(-11, -66, 22, 12, 4, '#3d4552') +
        shadedBox(-6, -6, 12, 24, 4, '#5a3a2a'),
    ),
    onBack: customShape(
      -6,
      -62,
      66,
      96,
      () => shadedBox(0, -40, 48, 60, 10, '#566b40') + shadedBox(-2, -58, 52, 20, 10, '#8a7a52'),
    ),
  },
  31: {
    bodyType: 'broad',
    face: { skin: SKIN.ash, eyes: 'red', covered: 'mouth' },
    // The face cloth reaches up to about -44 and is drawn before the helmet, so the helmet lies on
    // top wherever the two overlap.
    inFrontOfHead: () =>
      shaded('M-48 -38C-30 -44 14 -46 40 -40C40 -12 20 8 -6 8C-32 8 -46 -10 -48 -38Z', '#2c2836') +
      helmet('#2c3346', rect(-46, -84, 92, 6, '#ffd25e', 3)),
    top: '#3a4258',
    legs: '#2c3346',
    gloves: '#1f2433',
    stance: 'carry',
    // The lettering has the colour of the armour plate, so it is readable only on the yellow band,
    // which spans y -34 to -19.
    chest: () =>
      shadedBox(-36, -54, 72, 52, 8, '#252c3e') +
      rect(-30, -34, 60, 15, '#ffd25e', 2) +
      textAt(0, -22, 13, '押运', '#252c3e'),
    onBack: customShape(
      -6,
      -40,
      88,
      84,
      () =>
        shadedBox(0, -22, 72, 54, 8, '#cfd9e6') +
        rect(0, 0, 72, 5, '#8b98b0') +
        shadedBox(28, -32, 18, 12, 5, '#8b98b0') +
        shadedBox(28, -2, 14, 12, 2, '#ffd25e'),
    ),
    held: customShape(
      -16,
      -84,
      34,
      112,
      () =>
        shadedBox(-5, -82, 10, 66, 4, '#59657a') +
        shadedBox(-9, -44, 18, 22, 4, '#7a5230') +
        shadedBox(-7, -20, 14, 40, 5, '#7a5230'),
    ),
  },
  33: {
    bodyType: 'plain',
    face: { skin: SKIN.clay, eyes: 'hollow' },
    hasMouthBehindVisor: true,
    // The veil is see-through, so the face stays visible behind it. Its nine threads start 13
    // apart at the top, from -56 to 48, but only 9.5 apart at the bottom, from -42 to 34, and so
    // follow the veil as it narrows. The hat comes next to cover their upper ends, and the bees
    // are last so that nothing hides them.
    inFrontOfHead: () =>
      path('M-62 -70C-66 -30 -54 6 -40 14C-10 22 20 20 38 10C54 -10 60 -40 58 -70Z', '#2c2836', 'opacity=".34"') +
      Array.from({ length: 9 }, (_, i) =>
        line(`M${-56 + i * 13} -70L${-42 + i * 9.5} 14`, '#1d1a33', 1.6, 'opacity=".4"'),
      ).join('') +
      brimmedHat('#f4ecd0', '#c9a24a', 84, 16) +
      bees([
        [-80, -110],
        [44, -120],
        [52, -24],
      ]),
    extraHeadHeight: 10,
    top: '#f7f4ea',
    legs: '#ece6d4',
    shoes: '#8a6a3c',
    gloves: '#d9a54a',
    chest: () => zip('#c9b48c') + stain(14, -16, 6, '#e0a03a'),
    onBack: customShape(
      -10,
      -84,
      94,
      118,
      () =>
        [0, 1, 2].map((i) => shadedBox(2, -36 + i * 20 - 14, 66, 21, 4, i % 2 ? '#ffd25e' : '#f0b53c')).join('') +
        shadedBox(-2, -62, 74, 13, 4, '#c98a3a') +
        rect(22, 12, 26, 6, '#4a2d1c', 3) +
        bees([
          [10, -82],
          [56, -34],
        ]),
    ),
    ammo: heldBullet(12),
  },
  34: {
    bodyType: 'round',
    face: { skin: SKIN.ice, eyes: 'wide', jaw: 1.1 },
    // The goggles follow the bathing cap and its white stripe so that they are worn over both.
    inFrontOfHead: () =>
      shaded('M-52 -66C-54 -104 -32 -119 -2 -119C30 -119 50 -104 46 -62C18 -76 -26 -78 -52 -66Z', '#e2355a') +
      line('M-44 -90q40 -18 84 0', '#fff', 5) +
      goggles('#2c6fd0', '#bff4ff', -84),
    top: SKIN.ice,
    legs: '#e2355a',
    shoes: SKIN.ice,
    sleeves: 'none',
    // `top` and `shoes` share the face's skin colour, so chest and feet look bare and only these
    // small marks give the body detail. The trunks come last, as a band from y 4 to 24.
    chest: () =>
      ellipse(-22, -36, 4, 3, '#5b8fb0') +
      ellipse(14, -36, 4, 3, '#5b8fb0') +
      ellipse(-8, -4, 3, 4, '#4a7a9c') +
      shaded('M-70 4H70V24H-70Z', '#e2355a'),
    // The ring is drawn over the body, while `chest` drawings belong to the torso itself. Its path
    // is an open curve that hangs from -56, -14 to 54, -14, so nothing closes it across the belly.
    overBody: () => {
      // The visible front half of a swimming ring.
      const ring = (c: string, dash = ''): string =>
        `<path d="M-56 -14Q-50 12 0 12Q50 12 54 -14" fill="none" stroke="${c}" stroke-width="17" ${dash}/>`;
      // Both calls stroke the same path. The white one is continuous; the orange one has dashes of
      // 20 with gaps of 32, so a patch returns every 52 units and white shows in between. In the
      // opposite order the white would hide the patches.
      return (
        ring('#f7f9fd', 'stroke-linecap="round"') +
        ring('#ff8a3c', 'stroke-dasharray="20 32"') +
        line('M-50 -16Q-44 4 0 5', '#fff', 3, 'opacity=".6"')
      );
    },
    onBack: customShape(
      -40,
      -30,
      100,
      76,
      () =>
        shaded('M-30 -20q40 -16 70 6l-6 44q-34 14 -62 -6z', '#f7f9fd') +
        line('M-20 -10l56 12M-22 6l54 12', '#3c8fe0', 6),
    ),
    ammo: heldBullet(13),
  },
  35: {
    face: { skin: SKIN.bile, eyes: 'wide', mark: 'stitch' },
    // The goggles are pushed up over the hair, so they have to be drawn after it.
    inFrontOfHead: () => spikyHair('#e8f0ff') + goggles('#3d4552', '#b6ff5a', -80),
    extraHeadHeight: 6,
    top: '#f7f9fd',
    legs: '#4a5470',
    skirt: '#eef2f9',
    gloves: '#7a5ad0',
    // The test tube is 14 units high and placed at y -40, so it ends at -26, exactly on the upper
    // edge of the pocket line. Move both together, or the tube will float above the pocket.
    chest: () =>
      lapels('#f7f9fd', '#7a5ad0', tie('#ffd25e', '#7a5ad0')) +
      rect(8, -26, 13, 3, '#8b98b0') +
      placed(9, -40, emoji('test-tube', 0, 0, 14)),
    onBack: customShape(
      -8,
      -84,
      88,
      116,
      () =>
        softSpot(32, -34, 44, 46, '#7effc0', 0.6) +
        shadedBox(8, -62, 44, 84, 20, '#b6ffe0') +
        path('M12 -20h36v30q-4 10 -18 10t-18 -10z', '#3fd08a') +
        [
          [22, -2, 4],
          [36, -10, 5],
          [28, 8, 3],
        ]
          .map(([x, y, r]) => ellipse(x, y, r, r, '#d8ffe8'))
          .join('') +
        shadedBox(4, -72, 52, 13, 5, '#59657a') +
        shadedBox(4, 18, 52, 12, 5, '#59657a'),
    ),
    ammo: heldBullet(14),
  },
};
