/** Drawings of the trial bosses and of the chapter bosses from chapter 12 on. Four-legged bosses are in animals.ts. */
import { emoji } from '../kit';
import { placed, shadedEllipse, softSpot, line, ellipse, path, rect, textAt } from '../shapes';
import type { ZombieLook } from './body';
import { SKIN } from './face';
import { beard, combOver, fringe, longHair, moustache } from './hair';
import { brimmedHat, gasMask, headband, helmet, peakedCap, star } from './hats';
import { shadedBox, shaded } from './shading';
import { belt, buttons, lapels, pole, customShape, tie } from './wardrobe';

/**
 * Shared by the trim, weapons and coins of the bosses. Boss 196 also writes it straight into a
 * stroke attribute, so it must stay a colour that SVG can read.
 */
const gold = '#ffc53a';
/** Scale armour. */
const scales = (c: string, rows = 5): string =>
  Array.from({ length: rows * 9 }, (_, i) => {
    // Nine scales to a row, 13 apart, with rows 12 apart and every second row shifted by 6. For i
    // = 10 that is column 1 of row 1: x = -52 + 13 + 6 = -33 and y = -44.
    const [x, y] = [-52 + (i % 9) * 13 + (Math.floor(i / 9) % 2) * 6, -56 + Math.floor(i / 9) * 12];
    // A scale is 12 wide and 11.5 deep at its rounded tip, so neighbours nearly touch. The faint
    // outline keeps them apart to the eye.
    return shaded(`M${x} ${y}h12v7q-6 9 -12 0z`, c, 'stroke="#1d1a33" stroke-opacity=".18"');
  }).join('');
/**
 * The flag is drawn upright with the foot of its pole at the origin and then turned, so it leans
 * about its foot: -52 to the left, 58 to the right. To put it elsewhere, wrap it in a group that
 * moves it, as boss 113 does.
 */
const flag = (angle: number, c: string, text = ''): string =>
  `<g transform="rotate(${angle})">${pole(128, 0, '#f0e2b0', 5)}${shaded('M2 -126L56 -108L2 -64Z', c)}${line('M6 -116L42 -106L6 -78', '#ffe9a8', 3)}${textAt(16, -93, 16, text, '#fff3d0')}</g>`;
/**
 * SVG applies the rotation first and then the shift, so the rocket turns about the point (x, -20).
 * Boss 197 puts its box over these points, which makes the four rockets fan out of it. The stick
 * comes first so that the body covers its upper end.
 */
const rocket = (x: number, angle: number): string =>
  `<g transform="translate(${x},-20) rotate(${angle})">${pole(20, 70, '#d9a765', 4)}${shadedBox(-11, -64, 22, 60, 6, '#e2355a')}${shaded('M-13 -62L0 -90L13 -62Z', gold)}${rect(-11, -44, 22, 8, gold)}</g>`;

/**
 * The keys are boss numbers with gaps, such as 116, and a lookup of a missing number gives
 * undefined at run time. Within a part the strings are joined in painting order, so later shapes
 * cover earlier ones. The four numbers of `customShape` describe an area around the drawing as
 * left, top, width and height; adjust them when a drawing grows. Tall headgear comes with a
 * matching `extraHeadHeight`: 14 for the cap of boss 114, 70 for the feathers of boss 113.
 */
export const LATE_BOSSES: Record<number, ZombieLook> = {
  112: {
    bodyType: 'giant',
    face: { skin: SKIN.bile, covered: 'all' },
    // The hair is joined first, so the upper edge of the mask lies over it. The mask gets orange
    // glass in place of its green default, and its glow takes the same colour.
    inFrontOfHead: () => combOver('#59506a') + gasMask('#5a4a6e', '#ff9a3c'),
    top: '#5f6f4a',
    legs: '#46523a',
    gloves: '#ffd23c',
    stance: 'hulk',
    // The lapels, with the tie passed in as their filling, are enlarged 1.4 times for this wide
    // chest. The emoji is drawn from -11 with a size of 22, so its centre falls exactly on the
    // point (30, -24).
    chest: () =>
      placed(0, 0, lapels('#5f6f4a', '#e8e6c0', tie('#ff9a3c')), 1.4) +
      placed(30, -24, emoji('radioactive', -11, -11, 22)),
    onBack: customShape(-40, -210, 180, 270, () => {
      // `h` is the rise above y = 0, and the shaft runs on for 40 below it, behind the building.
      // With h = 142 the top is at y = -142 and the stripes start at -132 and -104, so they keep
      // their distance from the top at any height.
      const chimney = (x: number, h: number, w: number): string =>
        shadedBox(x, -h, w, h + 40, 5, '#c9ced6') +
        rect(x, -h + 10, w, 14, '#e2492f') +
        rect(x, -h + 38, w, 14, '#e2492f');
      // The glow is wider than the puff and painted before it, so it remains as a halo. A radius
      // of 17 gives a glow of 25.5 by 22.1 around a puff of 17 by 14.45.
      const smoke = (x: number, y: number, r: number): string =>
        softSpot(x, y, r * 1.5, r * 1.3, '#b6f36a', 0.5) + shadedEllipse(x, y, r, r * 0.85, '#a9c46a');
      // From back to front: smoke, chimneys, building, windows. Smoke joined later would cover the
      // chimney tops.
      return (
        smoke(22, -164, 17) +
        smoke(46, -184, 21) +
        smoke(74, -150, 15) +
        chimney(4, 142, 28) +
        chimney(44, 124, 26) +
        shadedBox(-6, -40, 90, 74, 8, '#7d8796') +
        [0, 22, 44, 66].map((x) => rect(x + 2, -26, 13, 15, '#ffd77a', 2)).join('')
      );
    }),
  },
  113: {
    bodyType: 'broad',
    face: { skin: '#f4f0ea', eyes: 'mad' },
    // The dark patches cover the eyes of the face, so a new pair is painted over them, with pupils
    // 3 to the left of centre to look forwards. The crown comes after the feathers to hide their
    // roots at y = -112. The short strokes follow the feathers along a sine arc. The beads in the
    // row of five rise towards the middle, at y = -84, -89, -94, -89 and -84, along the rim of the
    // crown.
    inFrontOfHead: () =>
      // Face paint and feathers of a Chinese opera warlord
      shaded('M-45 -58C-36 -78 -16 -74 -10 -50C-16 -34 -36 -34 -44 -44Z', '#2c2836', 'opacity=".85"') +
      shaded('M-8 -50C0 -78 24 -78 36 -60C34 -40 12 -34 0 -38Z', '#2c2836', 'opacity=".85"') +
      [
        [-27, 9],
        [10, 11],
      ]
        .map(
          ([x, r]) =>
            ellipse(x, -54, r, r - 1, '#fff6cf') +
            ellipse(x - 3, -53, 5, 5, '#e2492f') +
            ellipse(x - 3, -53, 2.2, 2.2, '#2a1630'),
        )
        .join('') +
      line('M-12 -96L-10 -60', '#e2355a', 7) +
      `<path d="M-30 -112C-60 -200 -120 -196 -134 -150" fill="none" stroke="#b5702c" stroke-width="8" stroke-linecap="round"/><path d="M26 -112C60 -204 120 -190 126 -134" fill="none" stroke="#b5702c" stroke-width="8" stroke-linecap="round"/>` +
      Array.from({ length: 6 }, (_, i) =>
        line(
          `M${-52 - i * 13} ${-158 - Math.sin(i / 1.6) * 26}l-4 8M${50 + i * 12} ${-160 - Math.sin(i / 1.6) * 24}l4 8`,
          '#f7f4ef',
          5,
        ),
      ).join('') +
      shaded('M-56 -74C-58 -112 -36 -132 -2 -134C32 -132 54 -112 50 -70C22 -88 -26 -90 -56 -74Z', gold) +
      [-46, -24, -2, 20, 42]
        .map((x, i) => shadedEllipse(x, -84 - (2 - Math.abs(i - 2)) * 5, 9, 9, i % 2 ? '#e2355a' : '#3c8fe0'))
        .join('') +
      [-30, -2, 26].map((x) => shadedEllipse(x, -118, 10, 10, '#e2355a')).join(''),
    extraHeadHeight: 70,
    headWidth: 200,
    top: '#2f6f9c',
    legs: '#c9344f',
    shoes: '#f7f4ef',
    skirt: '#c9344f',
    stance: 'carry',
    // The scales fill the whole chest, so they must come before the belt and the disc, which they
    // would otherwise cover.
    chest: () => scales('#3c8fc0') + belt('#c9344f', gold) + shadedEllipse(-4, -34, 12, 12, gold),
    onBack: customShape(
      -130,
      -140,
      270,
      190,
      () =>
        `<g transform="translate(0,10)">${flag(-52, '#e2355a')}${flag(58, '#e2355a')}${flag(-24, '#3f9a5a')}${flag(30, '#3f9a5a')}</g>`,
    ),
    held: customShape(
      -30,
      -190,
      60,
      230,
      () =>
        pole(140, 34, '#8a4a34', 8) +
        shaded('M0 -188Q16 -164 7 -136H-7Q-16 -164 0 -188Z', '#e6edf5') +
        shadedEllipse(0, -134, 13, 8, '#e2355a') +
        shaded('M-12 -130L-16 -108L0 -118L16 -108L12 -130Z', '#e2355a'),
    ),
  },
  114: {
    bodyType: 'giant',
    face: { skin: SKIN.ash, eyes: 'hollow', jaw: 1.06 },
    // The badge is centred on the origin because `peakedCap` moves it into place. The height of 10
    // lifts it by half as much, to y = -104 - 5 = -109.
    inFrontOfHead: () => moustache('#c9ced6') + peakedCap('#28406e', '#c9344f', shadedEllipse(0, 0, 9, 9, gold), 10),
    extraHeadHeight: 14,
    top: '#2f4f86',
    legs: '#22304e',
    skirt: '#28406e',
    stance: 'carry',
    // The front of a locomotive
    chest: () =>
      buttons(gold, -40, 3) +
      buttons(gold, 34, 3) +
      ellipse(-6, -28, 24, 23, '#59657a') +
      ellipse(-6, -28, 18, 17, '#fff3b0') +
      softSpot(-6, -28, 40, 36, '#fff3b0', 0.9) +
      ellipse(-9, -31, 7, 6, '#fff'),
    // Each bar ends further out than it starts, so the bars spread like the sloping sides of the
    // red shape: the one at x = -48 ends at about -59.6, and the one at 42 at about 50.2.
    overBody: () =>
      shaded('M-58 2H50L64 30H-74Z', '#c9344f') +
      [-48, -30, -12, 6, 24, 42].map((x) => line(`M${x} 4L${x * 1.22 - 1} 28`, '#7a2034', 5)).join(''),
    onBack: customShape(
      -10,
      -150,
      110,
      200,
      () =>
        softSpot(52, -124, 36, 26, '#dfe5ee', 0.6) +
        shadedEllipse(50, -122, 19, 14, '#cfd6e0') +
        shadedEllipse(70, -136, 13, 11, '#dfe5ee') +
        shaded('M30 -60L24 -108H60L54 -60Z', '#3a3f4e') +
        shadedBox(0, -62, 84, 88, 20, '#3d4552') +
        rect(0, -40, 84, 6, gold) +
        rect(0, 4, 84, 6, gold),
    ),
    held: customShape(
      -32,
      -20,
      64,
      104,
      () =>
        line('M0 0V14', '#3a3f4e', 6) +
        softSpot(0, 44, 32, 34, '#ff8a3c', 0.8) +
        shadedBox(-17, 16, 34, 52, 8, '#3a3f4e') +
        rect(-11, 26, 22, 32, '#ffd77a', 5) +
        ellipse(0, 44, 6, 9, '#ff7a2f'),
    ),
  },
  115: {
    bodyType: 'broad',
    face: { skin: '#d9974a', eyes: 'mad', jaw: 1.16, brows: '#4a2d1c' },
    // The hair is painted first so that the headband crosses its lower edge.
    inFrontOfHead: () =>
      shaded('M-44 -82C-50 -116 -10 -122 14 -112C38 -108 48 -86 44 -64C34 -80 -10 -92 -44 -82Z', '#ffe27a') +
      headband('#3c8fe0'),
    top: '#d9974a',
    legs: '#3c8fe0',
    shoes: '#d9974a',
    sleeves: 'none',
    stance: 'carry',
    // `top` has the same colour as the skin and there are no sleeves, so the torso looks bare and
    // these lines model its muscles. The blue shape matches the legs and comes last, covering the
    // lower end of the middle line, which runs 2 into it.
    chest: () =>
      line('M-36 -32Q-20 -18 -4 -30Q14 -18 34 -34M-4 -46V4M-18 -16h28M-17 -6h26', '#8a5220', 4, 'opacity=".7"') +
      ellipse(-20, -42, 12, 6, '#fff', 'opacity=".35"') +
      shaded('M-40 2H40V20H-40Z', '#3c8fe0'),
    // The ribbon meets in a point at (-6, -22). The medal is drawn from its corner, so with a size
    // of 34 its centre is at (-6, -11), straight below that point, and its upper edge overlaps the
    // ribbon by 6.
    overBody: () => line('M-22 -56L-6 -22L12 -56', '#e2355a', 6) + placed(-23, -28, emoji('1st-place-medal', 0, 0, 34)),
    held: customShape(
      -44,
      -132,
      88,
      232,
      () =>
        rect(-5, -124, 10, 216, '#aab6c8', 5) +
        [-122, 74].map((y) => shadedBox(-40, y, 80, 18, 8, '#2c3346')).join('') +
        [-102, 56].map((y) => shadedBox(-30, y, 60, 15, 7, '#e2492f')).join(''),
    ),
  },
  117: {
    bodyType: 'broad',
    face: { skin: SKIN.moss, eyes: 'red', jaw: 1.12, mark: 'scar' },
    // `helmet` paints its decoration last, so the band and the jagged leaves lie on top of the
    // shell. The leaves reach y = -148, 22 above the shell, and `extraHeadHeight` goes with them.
    inFrontOfHead: () =>
      helmet(
        '#566b40',
        line('M-52 -74q48 -22 100 2', '#3f5230', 7) +
          shaded('M-40 -112l-6 -22l14 10l2 -20l14 14l10 -18l8 20l16 -12l0 20z', '#7fae4a'),
      ),
    extraHeadHeight: 16,
    top: '#6f8a4f',
    legs: '#4a5c38',
    stance: 'carry',
    // The cartridges sit on the first strap only. It falls 54 over a width of 84, and steps of 12
    // across and 7.6 down keep close to that slope: the last one is at (36, -2.4). If the strap
    // moves, these steps have to change too.
    chest: () =>
      line('M-44 -52L40 2M44 -52L-40 2', '#3a2f2a', 9) +
      Array.from(
        { length: 7 },
        (_, i) =>
          `<g transform="translate(${-36 + i * 12},${-48 + i * 7.6}) rotate(-32)">${shadedBox(-4, -9, 8, 17, 3, gold)}</g>`,
      ).join(''),
    onBack: customShape(
      -60,
      -170,
      190,
      220,
      () =>
        [
          [-14, -20],
          [18, 0],
          [50, 18],
        ]
          .map(
            ([x, r]) =>
              `<g transform="translate(${x + 10},0) rotate(${r})">${shadedBox(-17, -134, 34, 150, 8, '#59694a')}${shadedBox(-21, -142, 42, 18, 6, '#3f4c34')}${ellipse(0, -138, 13, 6, '#1d2418')}${softSpot(0, -140, 18, 12, '#ff8a3c', 0.7)}</g>`,
          )
          .join('') + shadedBox(-22, -22, 100, 40, 8, '#465338'),
    ),
    held: customShape(
      -22,
      -94,
      48,
      118,
      () =>
        softSpot(0, -78, 22, 20, '#ff6a3c', 0.8) +
        shadedBox(-10, -78, 20, 72, 6, '#e2592f') +
        shadedBox(-14, -84, 28, 15, 5, '#3d4552') +
        shadedBox(-7, -8, 14, 28, 5, '#5a3a2a'),
    ),
  },
  118: {
    bodyType: 'giant',
    face: { skin: SKIN.clay, eyes: 'hollow', jaw: 1.06, brows: '#6f9a4a' },
    // The antlers belong behind the head so that the head and its moss cover their roots, which
    // start at y = -96.
    behindHead: () => {
      // One path holds three strokes, each with its own "M": the main beam and two branches that
      // start close to it. Both antlers use it, so a change here alters both sides.
      const antler =
        'M30 -96C60 -112 84 -130 82 -176M60 -116C78 -110 104 -116 112 -142M80 -146C70 -158 58 -164 56 -184';
      // The mirrored copy is also shifted by -6, which maps x to -x - 6. The axis is therefore x =
      // -3, the middle between the sides of the head, and the tip at 112 lands at -118.
      return `<path d="${antler}" fill="none" stroke="#c9a97a" stroke-width="12" stroke-linecap="round"/><g transform="translate(-6,0) scale(-1,1)"><path d="${antler}" fill="none" stroke="#dcc094" stroke-width="12" stroke-linecap="round"/></g>`;
    },
    // The strands lie on the beard and the mushrooms on the moss, so each pair needs this order. A
    // mushroom's point is near the middle of its picture: the one at (-30, -104) covers x = -39 to
    // -19 and y = -116 to -96.
    inFrontOfHead: () =>
      beard('#7fa35a', 74) +
      line('M-26 0q-6 22 4 40M-4 4q4 22 -2 50M16 -2q8 18 -2 40', '#54753a', 5) +
      shaded(
        'M-54 -62C-62 -108 -34 -124 -2 -122C34 -122 60 -102 50 -56C40 -74 24 -84 -2 -84C-28 -84 -44 -78 -54 -62Z',
        '#5c7d42',
      ) +
      [
        [-30, -104],
        [14, -108],
        [36, -88],
      ]
        .map(([x, y]) => placed(x, y, emoji('brown-mushroom', -9, -12, 20)))
        .join(''),
    extraHeadHeight: 56,
    headWidth: 196,
    top: '#6b5a3c',
    legs: '#4f4430',
    skirt: '#5c7d42',
    stance: 'carry',
    // Three rows of six leaves. A leaf is about 24 deep and the rows are 20 apart, so each row
    // covers the tips of the one above. Because six is even, i % 2 is the same all the way down a
    // column and the colours form stripes; an odd number per row would give a chequered pattern.
    chest: () =>
      Array.from({ length: 18 }, (_, i) =>
        shaded(
          `M${-58 + (i % 6) * 21} ${-56 + Math.floor(i / 6) * 20}q10 8 20 0l-8 22q-4 4 -8 0z`,
          i % 2 ? '#6f9a4a' : '#5c7d42',
        ),
      ).join(''),
    held: customShape(
      -60,
      -150,
      110,
      190,
      () =>
        pole(136, 34, '#8a6a3c', 11) +
        shaded('M-6 -134Q-34 -146 -54 -128Q-60 -104 -50 -84Q-28 -84 -6 -96Z', '#b6c2cf') +
        path('M-54 -128Q-60 -104 -50 -84L-42 -88Q-50 -106 -45 -124Z', '#f4f8fc') +
        shaded('M6 -130Q26 -130 32 -114Q26 -100 6 -100Z', '#8b98b0'),
    ),
  },
  119: {
    bodyType: 'slim',
    face: { skin: '#c9d6c0', eyes: 'red', jaw: 0.94, mark: 'stitch' },
    // The hair is split in two so that the face lies between the layers. Keep this colour equal to
    // that of the fringe.
    behindHead: () => longHair('#1d1a2b'),
    // Only the fringe goes over the forehead; the long hair would cover the face if it were joined
    // here.
    inFrontOfHead: () => fringe('#1d1a2b'),
    top: '#cfe6ea',
    legs: '#c9d6c0',
    shoes: '#c9d6c0',
    skirt: '#bfdde2',
    sleeves: 'short',
    stance: 'carry',
    // The remainder scatters the dots without random numbers, so the picture is the same each
    // time: i = 4 gives 52 % 48 = 4 and a dot at (-20, -18). The label comes afterwards so that no
    // dot shows through it.
    chest: () =>
      Array.from({ length: 8 }, (_, i) => ellipse(-24 + ((i * 13) % 48), -46 + i * 7, 2.4, 2.4, '#5fa3b0')).join('') +
      shadedBox(-12, -40, 20, 13, 2, '#fff') +
      textAt(-2, -30, 12, '0', '#e2492f'),
    // Vines that grow out of the boss's back
    onBack: customShape(
      -130,
      -150,
      280,
      250,
      () =>
        [
          'M6 0C-50 -40 -70 -110 -110 -120',
          'M10 -6C10 -70 60 -120 40 -142',
          'M10 0C60 -40 110 -60 124 -110',
          'M8 10C70 10 110 20 134 -10',
          'M4 20C50 50 90 80 126 64',
        ]
          .map(
            (d) =>
              `<path d="${d}" fill="none" stroke="#3f8a4a" stroke-width="15" stroke-linecap="round"/><path d="${d}" fill="none" stroke="#9cf06a" stroke-width="6" stroke-linecap="round"/>`,
          )
          .join('') +
        [
          [-110, -120],
          [40, -142],
          [124, -110],
          [134, -10],
          [126, 64],
        ]
          .map(
            ([x, y]) =>
              softSpot(x, y, 22, 22, '#b6ff5a', 0.8) +
              shadedEllipse(x, y, 11, 11, '#a7e257') +
              ellipse(x - 2, y, 4, 4, '#2a3a1a'),
          )
          .join(''),
    ),
    held: customShape(
      -42,
      -170,
      84,
      210,
      () =>
        pole(160, 36, '#aab6c8', 6) +
        line('M-30 -150H30', '#aab6c8', 6) +
        [-26, 26]
          .map(
            (x) =>
              softSpot(x, -118, 20, 26, '#b6ff5a', 0.7) +
              shadedBox(x - 13, -146, 26, 46, 8, '#d8f7c0') +
              shaded(`M${x - 10} -126h20v16q0 7 -7 7h-6q-7 0 -7 -7z`, '#8fe04a'),
          )
          .join(''),
    ),
  },
  169: {
    bodyType: 'giant',
    face: { skin: SKIN.rust, jaw: 1.24, eyes: 'mad' },
    // The cigar is drawn level and then turned by -14 degrees about (-32, -18), which brings its
    // burning end to about (-61, -11). The glow is outside that group with coordinates of its own,
    // so it has to be moved by hand together with the cigar. The bar across the glasses follows
    // the lenses to join them.
    inFrontOfHead: () =>
      shaded('M-50 -76C-50 -112 -24 -118 0 -116C30 -114 48 -96 46 -66C34 -82 -20 -92 -50 -76Z', '#2c2836') +
      line('M-36 -98q30 -14 66 6M-30 -106q28 -10 54 4', '#59507a', 3) +
      shaded('M-46 -66H-10Q-8 -42 -26 -42Q-44 -42 -46 -66Z', '#1d1a2b') +
      shaded('M-6 -66H32Q32 -40 14 -40Q-4 -42 -6 -66Z', '#1d1a2b') +
      line('M-46 -64H42', '#1d1a2b', 5) +
      line('M-38 -58l8 -5M4 -58l9 -5', '#fff', 4, 'opacity=".7"') +
      `<g transform="translate(-32,-18) rotate(-14)">${shadedBox(-30, -5, 34, 10, 4, '#8a5a34')}${ellipse(-30, 0, 5, 5, '#ff8a3c')}</g>` +
      softSpot(-64, -12, 12, 12, '#ff8a3c', 0.7),
    top: '#3a3f5c',
    legs: '#2c3048',
    stance: 'carry',
    // The chain is one curve drawn twice: a wide gold stroke and a thin dashed one on top that
    // suggests links. Both copies must keep the same path.
    chest: () =>
      placed(0, 0, lapels('#3a3f5c', '#f7f4ef', tie('#e2355a')), 1.45) +
      line('M-30 -56Q-6 6 28 -56', gold, 8) +
      line('M-30 -56Q-6 6 28 -56', '#fff3b0', 2.6, 'stroke-dasharray="5 6"'),
    onBack: customShape(
      -70,
      -160,
      170,
      220,
      () =>
        shadedBox(-48, -148, 130, 180, 34, '#7a3a34') +
        Array.from({ length: 8 }, (_, i) =>
          ellipse(-20 + (i % 3) * 36, -122 + Math.floor(i / 3) * 34, 5, 5, '#4f221f'),
        ).join('') +
        line('M-36 -130Q-30 -142 0 -140', '#fff', 6, 'opacity=".3"'),
    ),
    held: customShape(-50, -110, 100, 130, () => emoji('money-bag', -46, -100, 92)),
  },
  195: {
    bodyType: 'giant',
    face: { skin: '#e0b48a', eyes: 'wide', jaw: 1.12, brows: '#2c2836' },
    // The two gold wings mirror each other about x = -3, the middle of the head: -108 on one side
    // matches 102 on the other. The gem comes last so that it lies on the cap, from y = -128 to
    // -100.
    inFrontOfHead: () =>
      beard('#2c2836', 62) +
      shaded('M-108 -104Q-84 -116 -56 -98L-54 -88Q-84 -96 -106 -92Z', gold) +
      shaded('M102 -104Q78 -116 50 -98L48 -88Q78 -96 100 -92Z', gold) +
      shaded(
        'M-52 -76C-56 -120 -34 -126 -28 -142C-16 -152 12 -152 24 -142C30 -126 52 -118 48 -72C20 -86 -26 -88 -52 -76Z',
        '#c9344f',
      ) +
      line('M-50 -84Q0 -100 46 -80', gold, 9) +
      placed(-2, -116, emoji('gem-stone', -14, -12, 28)),
    extraHeadHeight: 36,
    headWidth: 190,
    top: '#e2355a',
    legs: '#c9344f',
    skirt: '#c9243f',
    stance: 'reach',
    // The disc and its character are joined before they are placed, so they move as one. The text
    // sits 8 below the centre of the disc because its y is the baseline.
    chest: () =>
      line('M-60 -30Q0 10 60 -34', gold, 7) +
      placed(-6, -34, ellipse(0, 0, 18, 18, gold) + textAt(0, 8, 24, '财', '#c9344f')),
    // The curve passes only halfway to its control point, so the middle of the belt sags to about
    // y = 15.5 and not to 26.
    overBody: () => line('M-58 6Q0 26 58 4', gold, 10),
    onBack: customShape(
      -40,
      -130,
      160,
      180,
      () =>
        [
          [30, -30],
          [66, -20],
          [48, -60],
          [20, -72],
          [78, -56],
        ]
          .map(([x, y]) => emoji('coin', x - 24, y - 24, 48))
          .join('') + emoji('red-envelope', 10, -122, 56),
    ),
    ammo: customShape(
      -36,
      -18,
      72,
      60,
      () =>
        softSpot(0, 10, 34, 26, '#ffe27a', 0.6) +
        shaded('M-32 0Q-22 12 -14 4Q0 -20 14 4Q22 12 32 0Q32 30 0 30Q-32 30 -32 0Z', gold) +
        ellipse(0, 2, 14, 8, '#fff0a0'),
    ),
  },
  196: {
    bodyType: 'broad',
    face: { skin: '#c9473a', eyes: 'red', jaw: 1.14, brows: '#2c1a1f' },
    // The helmet comes after the beard so that its rim stays on top. The spike and the plume are
    // its decoration, with the plume over the spike. The spike ends at y = -176, 50 above the
    // shell, hence the large `extraHeadHeight`. The red band and the stone come last, on the rim.
    inFrontOfHead: () =>
      beard('#2c2024', 44) +
      helmet(
        gold,
        shaded('M-14 -124L-2 -176L10 -124Z', gold) +
          shaded('M-2 -172Q-40 -196 -52 -156Q-26 -166 -2 -150Q24 -168 48 -152Q34 -196 -2 -172Z', '#e2355a'),
      ) +
      line('M-56 -62Q0 -88 50 -58', '#c9344f', 8) +
      shadedEllipse(-4, -84, 9, 9, '#3c8fe0'),
    extraHeadHeight: 48,
    headWidth: 128,
    top: '#3f9a8a',
    legs: '#2f6f66',
    skirt: '#c9344f',
    gloves: gold,
    stance: 'carry',
    // Built like the chest of boss 113, with a lion in place of the disc. Drawing it from -17 with
    // a size of 34 centres it on (-6, -32).
    chest: () => scales('#4fb5a2') + belt('#c9344f', gold) + placed(-6, -32, emoji('lion', -17, -17, 34)),
    onBack: customShape(
      -90,
      -120,
      200,
      190,
      () =>
        shaded('M-20 -30C-70 -20 -84 30 -70 60C-30 40 40 44 96 66C104 20 80 -30 30 -34Z', '#c9344f') +
        path('M-66 50C-30 34 40 36 90 56', 'none', `stroke="${gold}" stroke-width="7"`),
    ),
    held: customShape(
      -52,
      -190,
      104,
      230,
      () =>
        pole(176, 34, '#c9344f', 9) +
        shaded('M4 -184Q50 -176 46 -116Q30 -138 4 -132Z', '#e6edf5') +
        shaded('M-4 -176Q-26 -168 -28 -144Q-16 -150 -4 -146Z', '#c9d4e0') +
        shaded('M0 -190L8 -164H-8Z', '#fff') +
        shadedEllipse(0, -128, 10, 8, gold),
    ),
  },
  197: {
    bodyType: 'giant',
    face: { skin: SKIN.rust, eyes: 'wide', jaw: 1.12, mark: 'spots' },
    // A crown of 10 puts the top of the hat at y = -114, and the fuse starts just below it at
    // -112. Another crown height would need another start for the fuse. The glow and the star sit
    // at its upper end, with the glow painted first.
    inFrontOfHead: () =>
      moustache('#3a2b2a') +
      brimmedHat('#c9344f', gold, 60, 10) +
      line('M-2 -112Q8 -136 26 -138', '#d9a765', 5) +
      softSpot(28, -140, 24, 24, '#ffb63c', 0.9) +
      placed(28, -140, star('#fff3b0', 15)),
    extraHeadHeight: 30,
    top: '#c9344f',
    legs: '#8d2436',
    stance: 'reach',
    // Two rows of ten crackers, the second one 26 lower. Each step goes 12 across and 4.4 down, so
    // the first row runs from (-56, -44) to (52, -4.4). A cracker is drawn around the origin,
    // tilted and then shifted, so the tilt does not disturb the spacing.
    chest: () =>
      [0, 1]
        .map((r) =>
          Array.from(
            { length: 10 },
            (_, i) =>
              `<g transform="translate(${-56 + i * 12},${-44 + i * 4.4 + r * 26}) rotate(16)">${shadedBox(-5, -11, 10, 23, 3, i % 2 ? '#ff5a4a' : '#e2355a')}${rect(-5, -7, 10, 4, gold)}</g>`,
          ).join(''),
        )
        .join(''),
    onBack: customShape(
      -70,
      -140,
      190,
      200,
      () =>
        rocket(0, -26) +
        rocket(22, -6) +
        rocket(44, 14) +
        rocket(64, 34) +
        shadedBox(-8, -30, 84, 56, 8, '#ffb52e') +
        textAt(34, 8, 30, '炮', '#c9344f'),
    ),
    ammo: customShape(-34, -20, 72, 72, () => emoji('firecracker', -30, -16, 62)),
  },
};
