/** Appearance of the bosses of chapters 1 to 11. Each has a distinctive silhouette. */
import { emoji } from '../kit';
import { placed, shadedEllipse, darken, softSpot, line, ellipse, path, rect, textAt } from '../shapes';
import type { ZombieLook } from './body';
import { riotShield } from './city';
import { SKIN, eye } from './face';
import { beard, bun, combOver, fringe, glasses, longHair, moustache, perm } from './hair';
import { clothMask, hardHat, headband, helmet, peakedCap, star } from './hats';
import { shadedBox, shaded } from './shading';
import { apron, belt, buttons, held, lapels, pole, stain, customShape, tie, vest } from './wardrobe';

/**
 * Describes eleven bosses as data, keyed by zombie number. Each entry sets a build, a face and
 * colours, and adds functions that return SVG text, which `headOf` and `figureParts` place on the
 * head, the chest, the back and the near hand. Within a function the pieces are joined in painting
 * order, so later ones cover earlier ones. `onBack` and `held` bring their own box, which has to
 * enclose what they draw, while the head gets extra room from `extraHeadHeight`.
 */
const blood = '#a8263f';
/**
 * A glow, an orange flame and a yellow core. The flame stands on its origin, from 10 below to
 * about 50 above, so (x, y) is where it burns and `k` makes it grow upwards: at 0.6 it reaches
 * about 30 above that point.
 */
const fire = (x: number, y: number, k: number): string =>
  placed(
    x,
    y,
    softSpot(0, -10, 26, 30, '#ff8a3c', 0.5) +
      shaded(
        'M0 10C-22 6 -22 -12 -10 -24C-10 -14 -4 -14 -3 -22C0 -34 -8 -38 -6 -50C14 -42 26 -20 20 -2C18 8 10 10 0 10Z',
        '#ff6a2c',
      ) +
      path('M0 9C-11 6 -10 -6 -3 -13C-1 -5 5 -9 5 -20C15 -8 14 9 0 9Z', '#ffe27a'),
    k,
  );

/**
 * Fields left out take the defaults of `figureParts`: long sleeves, dark shoes and hands in the
 * colour of the skin. Chest pieces such as aprons and lapels are enlarged 1.3 to 1.5 times on the
 * giant build, whose shoulders are 98 wide, and stay unscaled on the slim and broad ones.
 */
export const EARLY_BOSSES: Record<number, ZombieLook> = {
  101: {
    bodyType: 'giant',
    face: { skin: SKIN.rust, eyes: 'mad', jaw: 1.2, mark: 'scar', brows: '#3a2b2a' },
    // The moustache can't hide the mouth, because `headOf` adds the mouth after this layer in
    // portraits and skeletons have it in a slot of its own.
    inFrontOfHead: () => moustache('#3a2b2a') + headband('#f3efe6') + stain(20, -72, 5, blood),
    top: '#c9b8a8',
    legs: '#4a5470',
    sleeves: 'none',
    stance: 'carry',
    // The stains are passed into the apron and so scale with it. The first one, at (-8, -24),
    // lands at (-2 - 12, 4 - 36) = (-14, -32).
    chest: () =>
      placed(
        -2,
        4,
        apron('#f3e8dc', stain(-8, -24, 10, blood) + stain(10, -4, 8, blood) + stain(-16, 2, 5, blood)),
        1.5,
      ),
    onBack: customShape(
      -10,
      -86,
      100,
      130,
      () => line('M20 -84V-50', '#8b98b0', 5) + emoji('meat-on-bone', -6, -64, 92),
    ),
    held: customShape(
      -60,
      -122,
      86,
      150,
      () =>
        shadedBox(-7, -30, 14, 54, 5, '#6b4535') +
        shaded('M-52 -116H14Q20 -116 20 -110V-34H-46Q-56 -70 -52 -116Z', '#c9d4e0') +
        path('M-52 -116Q-56 -70 -46 -34H-36Q-46 -70 -42 -116Z', '#f4f8fc') +
        ellipse(8, -104, 5, 5, '#59657a') +
        stain(-34, -58, 9, blood),
    ),
  },
  102: {
    bodyType: 'giant',
    face: { skin: SKIN.clay, eyes: 'red', jaw: 1.12 },
    // The glasses follow the hair, so that no strand crosses the lenses.
    inFrontOfHead: () => combOver() + glasses('#c9a24a', '#ffe9a8'),
    top: '#5a4f6e',
    legs: '#453c57',
    stance: 'hulk',
    // The badge stays outside the enlarged group, so its numbers are plain chest units: the plate
    // covers x from 20 to 42 and y from -41 to -27.
    chest: () =>
      placed(0, 0, lapels('#5a4f6e', '#dfe5f0', tie('#e2492f')), 1.4) +
      placed(30, -34, shadedBox(-10, -7, 22, 14, 2, '#ffd25e') + textAt(1, 5, 11, '物业', '#5a3208')),
    onBack: customShape(-6, -116, 106, 150, () =>
      [
        [0, -70, 8],
        [10, -96, -4],
        [24, -50, 14],
      ]
        .map(
          ([x, y, r]) =>
            `<g transform="translate(${x},${y}) rotate(${r})">${shadedBox(0, 0, 62, 76, 3, '#f7f4ef')}${rect(8, 10, 46, 9, '#e2492f', 2)}${[28, 38, 48].map((l) => rect(8, l, 44, 4, '#aab1bd', 2)).join('')}</g>`,
        )
        .join(''),
    ),
    held: customShape(
      -64,
      -106,
      128,
      134,
      () =>
        `<circle cx="0" cy="-44" r="32" fill="none" stroke="#aab6c8" stroke-width="9"/><circle cx="-2" cy="-46" r="32" fill="none" stroke="#eef3f8" stroke-width="3"/>` +
        [-70, -20, 30, 80, 140]
          .map((a) => `<g transform="translate(0,-44) rotate(${a}) translate(0,-30)">${emoji('key', -20, -28, 40)}</g>`)
          .join(''),
    ),
  },
  103: {
    bodyType: 'slim',
    face: { skin: SKIN.lilac, eyes: 'red', jaw: 0.92 },
    // The bun needs the `extraHeadHeight` of 18, which moves the top of the head's box from -136
    // to -154 and makes the figure 12.6 taller (18 * 0.7).
    inFrontOfHead: () => bun('#2c2836', 22) + glasses('#ffd25e', '#ffb0a0'),
    extraHeadHeight: 18,
    top: '#2c2836',
    legs: '#2c2836',
    skirt: '#332b45',
    stance: 'carry',
    // Unscaled, as the slim build is just 44 wide at the shoulders. The star comes last, to sit on
    // the lapel.
    chest: () => lapels('#3a3048', '#f7f4ef') + placed(14, -34, star('#ffd25e', 7)),
    onBack: customShape(-14, -106, 120, 150, () =>
      [
        [0, -64, 0],
        [8, -86, 8],
        [2, -44, -6],
        [12, -106, 2],
      ]
        .map(
          ([x, y, r], i) =>
            `<g transform="translate(${x},${y}) rotate(${r})">${shadedBox(0, 0, 78, 22, 3, ['#c9473a', '#4a86c8', '#f0b53c', '#4f9a63'][i])}${rect(68, 3, 10, 16, '#f7f4ef', 2)}</g>`,
        )
        .join(''),
    ),
    held: customShape(
      -12,
      -164,
      26,
      196,
      () =>
        shadedBox(-6, -160, 13, 176, 2, '#f0c15c') +
        Array.from({ length: 15 }, (_, i) => rect(-6, -152 + i * 11, i % 5 ? 5 : 9, 2, '#7a4a1c')).join(''),
    ),
  },
  104: {
    bodyType: 'broad',
    face: { skin: SKIN.teal, eyes: 'red', covered: 'mouth' },
    // With `covered` set, `figureParts` creates no mouth part, so the mask is never crossed by an
    // opening mouth. The cap overlaps the mask and carries the round mirror. It ends at y = -121,
    // below the default top of -136, and therefore needs no extra height.
    inFrontOfHead: () =>
      clothMask('#8fd8c4') +
      shaded('M-53 -64C-56 -106 -32 -121 -2 -121C30 -121 52 -104 48 -60C18 -74 -24 -76 -53 -64Z', '#4fb09a') +
      line('M-50 -80Q0 -96 46 -76', '#2c6f66', 4) +
      shadedEllipse(-14, -90, 14, 14, '#dfe9f2') +
      ellipse(-15, -91, 5, 5, '#59657a'),
    top: '#4fb09a',
    legs: '#3d8f80',
    gloves: '#dff3ff',
    stance: 'carry',
    // The seam is derived from the same green as `top`, which is written out again here; change
    // both together.
    chest: () =>
      stain(-10, -30, 13, blood) + stain(16, -12, 9, blood) + line('M-30 -52L30 -52', darken('#4fb09a', 0.2), 4),
    // Four additional arms with syringes
    onBack: customShape(-110, -150, 240, 230, () =>
      [
        [-78, -112, -38],
        [86, -112, 42],
        [104, -30, 84],
        [70, 40, 122],
      ]
        .map(
          ([x, y, angle]) =>
            `<path d="M10 0Q${x * 0.3 + 20} ${y * 0.9} ${x} ${y}" fill="none" stroke="#8b98b0" stroke-width="8" stroke-linecap="round"/><g transform="translate(${x},${y}) rotate(${angle - 45})">${emoji('syringe', -26, -34, 60)}</g>`,
        )
        .join(''),
    ),
    held: customShape(
      -16,
      -128,
      34,
      158,
      () =>
        shadedBox(-6, -36, 12, 62, 4, '#59657a') +
        shaded('M-7 -36V-96Q-4 -124 12 -126Q14 -70 7 -36Z', '#e6edf5') +
        line('M9 -116Q10 -70 5 -42', '#fff', 3) +
        stain(2, -92, 7, blood),
    ),
  },
  105: {
    bodyType: 'giant',
    face: { skin: SKIN.rust, eyes: 'mad', jaw: 1.12, brows: '#7a2a3a' },
    // Hair may spread sideways up to 96 from the centre, the minimum that `figureParts` uses
    // without a larger `headWidth`.
    inFrontOfHead: () => perm('#f0b53c'),
    extraHeadHeight: 8,
    top: '#ffc53a',
    legs: '#c9344f',
    shoes: '#ffd25e',
    skirt: '#e2355a',
    stance: 'carry',
    // Scatters sequins without random numbers, so each drawing is the same. The 29 and 108 share
    // no factor, which gives all 26 a different x, while 17 * 4 = 68 puts them in four rows at y =
    // -54, -37, -20 and -3. The outline of the body clips those near the edge.
    chest: () =>
      Array.from({ length: 26 }, (_, i) =>
        ellipse(-54 + ((i * 29) % 108), -54 + ((i * 17) % 68), 4, 4, i % 2 ? '#fff3b0' : '#e08a1c', 'opacity=".85"'),
      ).join(''),
    onBack: customShape(-134, -140, 268, 200, () => {
      // A fan of seven feathers, each turned 13 degrees further than the last, 78 degrees in
      // total. The mirroring is applied outside the rotation, so a flipped wing opens to the other
      // side with the same positive steps.
      const wing = (angle: number, flip: number): string =>
        `<g transform="scale(${flip} 1) rotate(${angle})">` +
        Array.from(
          { length: 7 },
          (_, i) =>
            `<g transform="rotate(${i * 13})">${shaded('M0 0L-13 -122Q0 -134 13 -122Z', i % 2 ? '#e2355a' : '#ff5a7a')}</g>`,
        ).join('') +
        '</g>';
      // The left fan runs from 2 degrees right of upright to 76 degrees left, the right one from
      // 10 to 88 degrees right. The uneven angles keep the pair from looking like an exact mirror
      // image.
      return wing(-2, -1) + wing(10, 1);
    }),
    held: held('microphone', 76, -45, 0.22, 0.8),
  },
  106: {
    bodyType: 'broad',
    face: { skin: SKIN.clay, eyes: 'mad', jaw: 1.18, mark: 'scar' },
    inFrontOfHead: () => hardHat('#e2492f') + moustache('#59504a'),
    top: '#5f7fa8',
    legs: '#42536e',
    shoes: '#7a5230',
    gloves: '#e8e2d0',
    stance: 'hulk',
    // The stain follows the vest, otherwise the vest would cover it.
    chest: () => vest('#ffb52e', '#fff') + stain(-20, 0, 6, '#5a4a3a'),
    onBack: customShape(-150, -210, 250, 270, () => {
      // A girder along positive x, to be turned into place by the caller. The zigzag uses whole
      // steps of 18, so a length of 214 gets 11 of them, up to 198, and the last 16 show bare
      // rails.
      const truss = (length: number): string =>
        rect(0, -8, length, 6, '#f0a51e', 2) +
        rect(0, 10, length, 6, '#d98a12', 2) +
        Array.from({ length: Math.floor(length / 18) }, (_, i) => line(`M${i * 18} 12l9 -17l9 17`, '#ffc53a', 4)).join(
          '',
        );
      // The mast rises from y = 50 to -164 and the jib runs left from x = 70 to -134. The box
      // starts at x = -150, so a longer jib soon needs a wider box. Cables and hook have fixed
      // coordinates and don't follow the lengths of the girders.
      return (
        `<g transform="translate(26,50) rotate(-90)">${truss(214)}</g>` +
        `<g transform="translate(70,-156) rotate(180)">${truss(204)}</g>` +
        shadedBox(50, -168, 44, 30, 4, '#59657a') +
        line('M30 -196L-120 -160M30 -196L84 -166', '#59657a', 3) +
        line('M-116 -150V-92', '#3d4552', 3.5) +
        `<path d="M-116 -92v10a11 11 0 1 1 -12 10" fill="none" stroke="#59657a" stroke-width="8" stroke-linecap="round"/>`
      );
    }),
    held: customShape(
      -34,
      -128,
      68,
      156,
      () => pole(120, 24, '#8b98b0', 10) + shadedBox(-32, -126, 64, 36, 6, '#c9473a'),
    ),
  },
  107: {
    bodyType: 'giant',
    face: { skin: SKIN.lilac, eyes: 'mad', jaw: 1.08, brows: '#5a2a5a' },
    // Painted before the face, so the hair falls behind it. The fringe in front repeats the same
    // red and has to match.
    behindHead: () => longHair('#c9344f'),
    // The crown is 88 wide and starts at x = -46, which centres it at -2. Its top at y = -166 lies
    // above the default box, hence the extra 44, which raises the box to -180.
    inFrontOfHead: () => fringe('#c9344f') + placed(-46, -166, emoji('crown', 0, 0, 88)),
    extraHeadHeight: 44,
    top: '#ff7ab0',
    legs: '#5a2a5a',
    shoes: '#ffd25e',
    skirt: '#e0559f',
    gloves: '#5a2a5a',
    stance: 'carry',
    // The necklace sags in the middle: y is -42 for the fifth pearl and rises by 2 per pearl to
    // -50 at both ends. The labels come afterwards and hang over it.
    chest: () =>
      Array.from({ length: 9 }, (_, i) =>
        shadedEllipse(-44 + i * 11, -50 + Math.abs(i - 4) * -2 + 8, 11, 10, '#f7f4ef'),
      ).join('') +
      placed(-8, -30, `<g transform="rotate(10)">${emoji('label', 0, 0, 30)}</g>`) +
      placed(18, -24, emoji('label', 0, 0, 26)),
    onBack: customShape(
      -20,
      -130,
      150,
      200,
      () =>
        emoji('shopping-cart', -10, -50, 118) +
        emoji('package', 12, -76, 52) +
        emoji('wrapped-gift', 54, -84, 50) +
        emoji('package', 34, -122, 46) +
        emoji('shopping-bags', 70, -50, 50),
    ),
    held: customShape(
      -40,
      -14,
      80,
      96,
      () => line('M0 0L-16 18M0 0L16 18', '#5a2a5a', 4) + emoji('shopping-bags', -36, 8, 74),
    ),
  },
  108: {
    bodyType: 'giant',
    face: { skin: '#6b4a3a', covered: 'all' },
    // With the face covered entirely, this layer supplies the whole bear's head. The ears come
    // first so that the skull overlaps their inner edges, then muzzle, nose, mouth, teeth and eyes
    // build up on it. The mouth is painted on and doesn't open in clips, as a covered face gets no
    // mouth part.
    inFrontOfHead: () =>
      [-44, 38].map((x) => shadedEllipse(x, -92, 19, 18, '#6b4a3a') + ellipse(x, -90, 10, 9, '#c98a7a')).join('') +
      shaded(
        'M-58 -50C-58 -92 -34 -104 -3 -104C28 -104 52 -90 52 -50C52 -14 24 8 -4 8C-34 8 -58 -14 -58 -50Z',
        '#6b4a3a',
      ) +
      shadedEllipse(-14, -24, 30, 26, '#c9a488') +
      shadedEllipse(-20, -42, 11, 8, '#2c2024') +
      shaded('M-40 -24Q-14 -10 14 -24Q16 4 -12 8Q-40 4 -40 -24Z', '#6a1f35') +
      path('M-36 -22l6 14l7 -11zM-2 -18l5 13l8 -15zM-26 6l4 -11l5 12zM-8 7l4 -11l5 10z', '#fff8e0') +
      eye(-32, -62, 10, 'red', '#6b4a3a', 'far') +
      eye(8, -63, 13, 'red', '#6b4a3a', 'near') +
      line('M26 -40L44 -26M22 -30L38 -16', '#c9546a', 4) +
      shaded('M-6 -104L14 -158L34 -98Q14 -92 -6 -104Z', '#ffc53a') +
      line('M0 -118L28 -112M6 -134L22 -130', '#e2355a', 6) +
      shadedEllipse(14, -158, 9, 9, '#f7f4ef'),
    extraHeadHeight: 30,
    top: '#6b4a3a',
    legs: '#5c3f32',
    shoes: '#4a3228',
    gloves: '#4a3228',
    stance: 'hulk',
    // The light patch is clipped to the belly, which `chest` ensures; the star lies on top of it.
    chest: () =>
      shaded('M-34 -30Q-6 -44 26 -30Q34 10 -6 14Q-40 8 -34 -30Z', '#8a6450') + placed(22, -16, star('#ffc53a', 9)),
    // The ruff belongs here because clipping would cut off the balls that stick out past the
    // neckline. The sine lowers the middle ball by 12, from -56 to -44, so that the row hangs in a
    // curve.
    overBody: () =>
      Array.from({ length: 9 }, (_, i) =>
        shadedEllipse(-46 + i * 11, -56 + Math.sin((i / 8) * Math.PI) * 12, 10, 9, i % 2 ? '#e2355a' : '#f7f4ef'),
      ).join(''),
  },
  109: {
    bodyType: 'broad',
    face: { skin: SKIN.ash, eyes: 'red' },
    hasMouthBehindVisor: true,
    // The horns come before the helmet, which hides their roots. The visor is 28% opaque, and
    // `hasMouthBehindVisor` makes `headOf` paint the mouth before this layer, so that it shimmers
    // through. The horn tips at y = -150 need the extra height of 26.
    inFrontOfHead: () =>
      shaded('M-44 -104C-70 -110 -80 -134 -74 -150C-62 -136 -44 -132 -28 -118Z', '#e8e2d0') +
      shaded('M38 -104C64 -110 74 -134 68 -150C56 -136 40 -132 24 -118Z', '#d8d0bc') +
      helmet('#22283a', line('M-4 -125v50', '#e2492f', 9)) +
      path('M-58 -66C-40 -76 14 -76 40 -64L38 -22C14 -10 -36 -10 -56 -26Z', '#ff5a4a', 'opacity=".28"') +
      line('M-46 -62L-52 -34', '#fff', 4, 'opacity=".5"'),
    extraHeadHeight: 26,
    headWidth: 164,
    top: '#22283a',
    legs: '#1d2230',
    gloves: '#3d4552',
    stance: 'guard',
    // The belt follows the plate, so it stays visible where the two overlap.
    chest: () => shadedBox(-40, -54, 78, 46, 8, '#3a4258') + belt('#11151f', '#e2492f'),
    onBack: customShape(
      -10,
      -110,
      80,
      150,
      () =>
        pole(104, 30, '#59657a', 8) +
        `<g transform="translate(0,-100)">${shaded('M4 0Q34 -8 62 4L56 42Q30 30 4 40Z', '#e2492f')}</g>` +
        textAt(32, -72, 22, '队', '#fff'),
    ),
    held: riotShield(100, 150, '队长', '#c98f9a'),
    hidesHand: true,
  },
  110: {
    bodyType: 'giant',
    face: { skin: SKIN.rust, eyes: 'mad', jaw: 1.16, brows: '#2c2024' },
    // The headscarf covers the upper edge of the forehead and its trim has to come after it. It
    // ends at y = -122, inside the default box.
    inFrontOfHead: () =>
      beard('#3a2b2a', 30) +
      shaded('M-48 -82C-46 -116 -24 -122 -2 -122C24 -122 42 -112 44 -78C18 -90 -22 -92 -48 -82Z', '#c9473a') +
      line('M-44 -88q42 -16 86 4', '#ffe27a', 4),
    top: '#3a2f3a',
    legs: '#4a3f4e',
    sleeves: 'short',
    stance: 'carry',
    // The lettering is part of the apron's content and grows with it, from size 20 to 30.
    chest: () => placed(-2, 4, apron('#c9473a', textAt(-4, 0, 20, '烤', '#ffe27a')), 1.5),
    onBack: customShape(
      -70,
      -170,
      190,
      220,
      () =>
        [-34, -18, -2, 14, 30, 46]
          .map(
            (a) =>
              `<g transform="translate(20,-20) rotate(${a})">${line('M0 0V-120', '#d9a765', 4)}${[-112, -94, -76].map((y, i) => shadedBox(-9, y, 18, 15, 5, ['#b5563a', '#d97a45', '#a84a34'][i])).join('')}</g>`,
          )
          .join('') +
        [0, 26, 52, 76].map((x, i) => fire(x, -28 - (i % 2) * 8, 1 + (i % 3) * 0.2)).join('') +
        shadedBox(-16, -24, 104, 40, 6, '#4a4f5c') +
        rect(-16, -24, 104, 7, '#ff7a3c', 3) +
        [0, 20, 40, 60].map((x) => ellipse(x, 2, 5, 4, '#ffb63c')).join(''),
    ),
    held: customShape(
      -20,
      -140,
      42,
      168,
      () =>
        line('M0 20V-132', '#aab6c8', 6) +
        [-126, -100, -74].map((y, i) => shadedBox(-16, y, 32, 22, 7, ['#b5563a', '#d97a45', '#a84a34'][i])).join('') +
        fire(2, -112, 0.6),
    ),
  },
  111: {
    bodyType: 'giant',
    face: { skin: SKIN.ice, eyes: 'hollow', jaw: 1.14 },
    // Seaweed strands and the shell follow the beard, as they would vanish behind it otherwise.
    // The cap comes last and carries its own badge.
    inFrontOfHead: () =>
      beard('#4f9a6a', 64) +
      line('M-24 -6q-8 24 2 44M-6 2q6 20 -2 52M14 -4q10 18 2 38', '#2f6f4a', 5) +
      placed(14, -20, emoji('spiral-shell', 0, 0, 18)) +
      peakedCap('#f7f9fd', '#22304e', emoji('anchor', -13, -12, 26), 8),
    extraHeadHeight: 16,
    top: '#22304e',
    legs: '#1d2740',
    shoes: '#3a2f2a',
    stance: 'hulk',
    // Just the lapels are enlarged. The button rows keep plain chest units, 38 apart at x = -22
    // and 16, and are painted over the lapels.
    chest: () =>
      placed(0, 0, lapels('#22304e', '#b8d8e6'), 1.3) + buttons('#ffd25e', -22, 3) + buttons('#ffd25e', 16, 3),
    onBack: customShape(
      -16,
      -84,
      120,
      140,
      () => emoji('wheel', -4, -76, 100) + placed(30, 4, emoji('crab', 0, 0, 34)),
    ),
    held: customShape(
      -72,
      -150,
      144,
      180,
      () => line('M0 20V-8', '#8a6a3c', 8) + `<g transform="rotate(180 0 -66)">${emoji('anchor', -66, -132, 132)}</g>`,
    ),
  },
};
