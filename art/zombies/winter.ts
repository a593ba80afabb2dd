/** Drawings of more zombies from chapters 3 and 4: the school in autumn and the hospital in winter. */
import { emoji } from '../kit';
import { placed, shadedEllipse, darken, softSpot, line, lighten, ellipse, path, rect, textAt } from '../shapes';
import type { ZombieLook } from './body';
import { heldBullet } from './bullets';
import { SKIN } from './face';
import { HAIR, combOver, fringe, glasses, longHair, moustache, perm } from './hair';
import { brimmedHat, cap, headband } from './hats';
import { shadedBox, shaded } from './shading';
import { stain, customShape, vest, zip } from './wardrobe';

/** An umbrella held like a shield, with its top pointing forwards. */
const umbrella = (c: string, other: string) =>
  customShape(-112, -136, 176, 216, () => {
    // One panel of the canopy, running from the tip at (-74, -12) to the rim at x = 18. Both
    // curved sides take their control point from the same formula, so the lower side of one panel
    // matches the upper side of the next and no gap opens. For an edge at y = -90 the control
    // point is at x = -34.
    const rib = (from: number, to: number, color: string): string =>
      shaded(
        `M-74 -12Q${-52 + Math.abs(from) * 0.2} ${from} 18 ${from}L18 ${to}Q${-52 + Math.abs(to) * 0.2} ${to} -74 -12Z`,
        color,
      );
    // Heights at which the ribs meet the rim, from top to bottom. Six edges make five panels:
    // slice(1) drops the first edge, so edges[i] is the one just before `to`. The first panel runs
    // from -90 to -56 in colour c, the next from -56 to -22 in the other colour.
    const edges = [-90, -56, -22, 12, 44, 66];
    return (
      `<g transform="rotate(30) scale(1.12)">` +
      line('M-70 -12H34', '#59657a', 5) +
      edges
        .slice(1)
        .map((to, i) => rib(edges[i], to, i % 2 ? other : c))
        .join('') +
      edges.map((y) => ellipse(18, y, 4, 4, '#f4f8fc')).join('') +
      line('M-60 -30Q-40 -66 -6 -76', '#fff', 5, 'opacity=".5"') +
      shadedEllipse(-76, -12, 5, 5, '#f4f8fc') +
      '</g>'
    );
  });

/**
 * The hanging end starts at y = 8 to 10, inside the band, and is painted after it, so the two join
 * without a gap. The darker colour sets it apart.
 */
const scarf = (c: string): string =>
  shaded('M-40 -8C-28 4 18 6 34 -8L38 10C18 22 -26 22 -42 8Z', c) + shaded('M6 10L26 8L32 44L12 46Z', darken(c, 0.14));

/**
 * Stripes 5 wide start every 12 units from x = -52, and the 7 units between them are left
 * unpainted for the colour of the top to show through. The front seam comes last so that it lies
 * over them.
 */
const pyjamas = (c: string): string =>
  Array.from({ length: 9 }, (_, i) => rect(-52 + i * 12, -62, 5, 84, c)).join('') +
  line('M-4 -54V14', darken(c, 0.25), 2.6);

/**
 * The keys have a gap: 39 has no entry, so looking it up gives undefined although the type
 * promises a look.
 */
export const WINTER: Record<number, ZombieLook> = {
  37: {
    bodyType: 'slim',
    face: { skin: SKIN.teal, eyes: 'tired' },
    behindHead: () => longHair(HAIR.brown),
    inFrontOfHead: () => fringe(HAIR.brown),
    top: '#ffb0c8',
    legs: '#4a5470',
    skirt: '#f58fb0',
    shoes: '#ffd25e',
    stance: 'guard',
    // The pale band is painted after the zip and crosses it. It spans x = -40 to 40, which is past
    // the sides of a body of normal size.
    chest: () => zip('#fff') + rect(-40, -20, 80, 6, '#fff', 0, 'opacity=".7"'),
    onBack: customShape(
      -8,
      -40,
      62,
      74,
      () => shadedBox(0, -32, 46, 56, 12, '#3c8fe0') + shadedBox(8, -2, 30, 20, 5, '#ffd25e'),
    ),
    held: umbrella('#e0559f', '#fff0f6'),
    hidesHand: true,
  },
  38: {
    bodyType: 'broad',
    face: { skin: SKIN.rust, eyes: 'wide', jaw: 1.06, mark: 'spots' },
    // The emoji is 18 wide and starts at (-9, -9), so it is centred on its own origin before
    // placed() receives it. Keep the offset at half the width if the size changes.
    inFrontOfHead: () => moustache('#4a3a34') + cap('#2c6f9c', placed(0, 2, emoji('fire', -9, -9, 18))),
    top: '#2c6f9c',
    legs: '#245a80',
    gloves: '#e8e2d0',
    // The fourth argument replaces the default wine red of stain() with a dark, sooty colour.
    chest: () => vest('#ff8a3c', '#fff') + stain(8, -18, 6, '#3a3048'),
    // A gas bottle on each shoulder
    onBack: customShape(-62, -172, 176, 200, () => {
      // Draws a bottle around its own origin. SVG applies the rotation first and then the move, so
      // the bottle tilts about that origin wherever x puts it. The neck ends at y = -46 but the
      // body starts at -52, and the body is painted later, which hides the joint.
      const bottle = (x: number, angle: number): string =>
        `<g transform="translate(${x},-58) rotate(${angle})">` +
        softSpot(0, -70, 24, 22, '#bfe8ff', 0.7) +
        shadedBox(-7, -66, 14, 20, 3, '#8b98b0') +
        shadedBox(-27, -52, 54, 92, 20, '#e2592f') +
        rect(-27, -18, 54, 17, '#fff3d0') +
        textAt(0, -4, 15, '煤气', '#c9344f') +
        line('M-16 -38V30', '#fff', 5, 'opacity=".45"') +
        '</g>';
      // The bottles lean away from each other, 12 degrees to the right and 8 to the left. Their
      // centres are 70 apart and each is 54 wide, which leaves 16 between them at the height of
      // the origin.
      return bottle(64, 12) + bottle(-6, -8);
    }),
  },
  40: {
    face: { skin: SKIN.clay, eyes: 'wide', jaw: 1.04 },
    // The camera must come after the hat to cover its brim, and the glow before the lens so that
    // it shines from behind it. The lens circles shrink from 21 to 14 to 5 while their centres
    // move left from -64 to -70, which turns the lens forwards.
    inFrontOfHead: () =>
      brimmedHat('#c9b48c', '#e2492f', 66, 14) +
      // Camera in front of the face
      shadedBox(-70, -76, 74, 46, 8, '#2c2836') +
      shadedBox(-46, -92, 30, 18, 4, '#3d4552') +
      softSpot(-66, -54, 40, 36, '#fffbd0', 0.8) +
      shadedEllipse(-64, -53, 21, 21, '#59657a') +
      ellipse(-67, -53, 14, 14, '#8fd0ff') +
      ellipse(-70, -57, 5, 5, '#fff'),
    extraHeadHeight: 8,
    top: '#8f7a4a',
    legs: '#6f7a5a',
    stance: 'carry',
    // The two halves of the waistcoat leave a strip of the top visible, 14 wide at the neck and 8
    // at the hem. The pairs are the top left corners of pockets 16 wide, so the left column ends
    // at x = -12, still on its panel.
    chest: () =>
      shaded('M-34 -60H-10L-6 16H-34Z', '#b59a5c') +
      shaded('M34 -60H4L2 16H34Z', '#a88c50') +
      [
        [-28, -34],
        [10, -34],
        [-28, -12],
        [10, -12],
      ]
        .map(([x, y]) => shadedBox(x, y, 16, 16, 3, '#d0b878'))
        .join(''),
    onBack: customShape(
      -24,
      -150,
      110,
      190,
      () =>
        [-16, 4, 26]
          .map((angle) => `<g transform="translate(20,-96) rotate(${angle})">${rect(-3, 0, 6, 128, '#3d4552', 3)}</g>`)
          .join('') +
        shadedBox(4, -124, 34, 30, 5, '#2c2836') +
        shadedBox(-8, -38, 62, 56, 12, '#5a4f3a'),
    ),
    ammo: heldBullet(26),
  },
  41: {
    bodyType: 'round',
    face: { skin: SKIN.moss, eyes: 'mad', jaw: 1.06, brows: '#8a4a34' },
    inFrontOfHead: () => perm('#c9643a') + headband('#7affc0'),
    extraHeadHeight: 8,
    top: '#8f5ad0',
    legs: '#8f5ad0',
    shoes: '#f7f9fd',
    stance: 'carry',
    // The band repeats the colour of the headband. The zip is painted over it, and the emoji,
    // centred by an offset of half its width, comes last.
    chest: () =>
      rect(-70, -40, 140, 9, '#7affc0') + zip('#f7f9fd') + placed(20, -18, emoji('paw-prints', -13, -13, 26)),
    // Dog leads (the dog is on the zombie's back)
    held: customShape(-92, -60, 150, 150, () =>
      [-78, -56, -30]
        .map(
          (x, i) =>
            `<path d="M0 0Q${x * 0.5} ${20 + i * 20} ${x} ${50 + i * 14}" fill="none" stroke="${['#e2355a', '#ffd25e', '#3c8fe0'][i]}" stroke-width="5"/>` +
            `<circle cx="${x}" cy="${58 + i * 14}" r="9" fill="none" stroke="#cfd9e6" stroke-width="5"/>`,
        )
        .join(''),
    ),
    onBack: customShape(-4, -92, 98, 110, () => shadedBox(6, -22, 68, 36, 12, '#ff9ad5') + emoji('poodle', 2, -82, 78)),
  },
  42: {
    bodyType: 'plain',
    face: { skin: SKIN.ash, eyes: 'wide', mark: 'scar' },
    // The dark ellipses turn the glasses into sunglasses, so they follow glasses(), and the white
    // glints follow them. The scarf is part of this drawing rather than of the chest so that it
    // can cover the lower face.
    inFrontOfHead: () =>
      combOver() +
      glasses('#2c2836', '#3a3048') +
      ellipse(-27, -53, 12, 11, '#2c2836') +
      ellipse(10, -53, 14, 13, '#2c2836') +
      line('M-34 -58l8 -5M2 -58l9 -6', '#fff', 3, 'opacity=".7"') +
      scarf('#e2492f'),
    top: '#e8b84a',
    legs: '#3d4552',
    // Tickets for sale inside the coat
    chest: () =>
      shaded('M-14 -56H10L20 16H-24Z', '#3a3048') +
      [-44, -28, -12, 4]
        .map(
          (y, i) =>
            shadedBox(-15 + (i % 2) * 3, y, 13, 12, 2, '#fff3b0') + shadedBox(3 - (i % 2) * 2, y, 13, 12, 2, '#ffd0e4'),
        )
        .join(''),
    onBack: customShape(
      -14,
      -128,
      104,
      140,
      () =>
        `<g transform="rotate(10)">${rect(28, -100, 6, 110, '#8a6a3c', 3)}${shadedBox(-8, -118, 80, 46, 6, '#fff3d0')}${textAt(32, -86, 27, '专家号', '#c9344f')}</g>`,
    ),
    ammo: heldBullet(27, -10),
  },
  43: {
    bodyType: 'slim',
    face: { skin: SKIN.ice, eyes: 'tired', brows: '#f2f2f6', mark: 'spots' },
    // The turned-up edge is a lighter shade of the same green and overlaps the bottom of the cap.
    // Change both colour values together. The bobble reaches y = -140, above the crown at -124.
    inFrontOfHead: () =>
      shaded('M-52 -66C-58 -100 -36 -124 -2 -124C32 -124 54 -102 48 -62C20 -76 -26 -78 -52 -66Z', '#3c9a8a') +
      shaded('M-54 -84C-24 -98 24 -96 50 -80L50 -60C20 -74 -24 -76 -54 -62Z', lighten('#3c9a8a', 0.3)) +
      shadedEllipse(-2, -128, 13, 12, '#f7f9fd'),
    extraHeadHeight: 20,
    top: '#f4f8fc',
    legs: '#e6eef6',
    shoes: '#e2492f',
    stance: 'guard',
    chest: () => pyjamas('#5a9ae0'),
    // Drip stand
    held: customShape(
      -58,
      -176,
      116,
      220,
      () =>
        rect(-3.5, -166, 7, 200, '#aab6c8', 3) +
        line('M-36 -158Q-34 -168 0 -166Q34 -168 36 -158', '#aab6c8', 6) +
        line('M-22 40L0 30L22 40', '#8b98b0', 6) +
        [-36, 36]
          .map(
            (x, i) =>
              shadedBox(x - 17, -156, 34, 50, 11, '#e6f4ff') +
              path(`M${x - 14} -136h28v17q0 10 -10 10h-8q-10 0 -10 -10z`, ['#7ee0c8', '#ff9ab0'][i]) +
              line(`M${x - 9} -148v28`, '#fff', 4),
          )
          .join('') +
        `<path d="M36 -106Q54 -60 10 -20" fill="none" stroke="#ff9ab0" stroke-width="3"/>`,
    ),
    ammo: heldBullet(28),
  },
};
