/** The appearance of every hero: face, hair, headwear and clothes. */
import type { Shades } from '../rig';
import { darken, lighten, ellipse, rect } from '../shapes';
import * as clothes from './clothes';
import type { HeroFace } from './face';
import type { beard, HairStyle } from './hair';
import type { Hat } from './hats';

/**
 * `face`, `top`, `legs` and `shoes` are required, and the rest is optional. Colours are plain
 * strings, from which the light and dark shades are derived when the hero is drawn.
 */
export interface HeroLook {
  face: HeroFace;
  /** Draws the head instead of `face`, `hair`, `beard` and `hats`. `face` still determines the body's skin colour. */
  customHead?: () => string;
  /**
   * Style and colour. The style also counts for the height of the head picture, through
   * `HEADWEAR_HEIGHTS` in heads.ts.
   */
  hair?: [HairStyle, string];
  beard?: [keyof typeof beard, string];
  /** Headwear from the innermost to the outermost. */
  hats?: Hat[];
  /** Colours of the jacket and the sleeves. `bareArms` leaves the forearms or the whole arms bare. */
  top: string;
  /**
   * Falls back to the colour of `top`.
   */
  sleeves?: string;
  bareArms?: 'fore' | 'all';
  /**
   * Without gloves, the hands have the skin colour of `face`.
   */
  gloves?: string;
  legs: string;
  shoes: string;
  /** Details on the chest. `chest` is clipped to the outline of the body, but `overChest` isn't. */
  chest?: () => string;
  overChest?: () => string;
  /**
   * The import inside the type disappears at compile time, so this file doesn't load the packs.
   */
  onBack?: keyof typeof import('./packs').PACKS;
  /** Whether the hero has a robotic arm above the shoulder. */
  hasRoboticArm?: boolean;
  /** Factor for the width of the body, 1 by default. */
  girth?: number;
}

/**
 * The light shade comes first, and code that unpacks `Shades` relies on this order.
 */
export const shadesOf = (c: string): Shades => [lighten(c, 0.2), darken(c, 0.22)];

const WHITE = '#f3f1ec';
const BLACK = '#2b2a33';

/**
 * Keys are the ids from the cast. The type accepts any number, so a forgotten hero isn't a compile
 * error. In `chest` and `overChest` the parts are joined in painting order: whatever comes later
 * covers what comes before.
 */
export const HEROES: Record<number, HeroLook> = {
  // Night clerk at a corner shop, with a name tag
  1: {
    face: { kind: 'man', browShape: 'soft' },
    hair: ['messy', '#2b2730'],
    hats: ['headlamp'],
    top: '#3d9bf2',
    legs: '#37415f',
    shoes: '#e8533f',
    // The name tag comes last, above the zip and the stripe. Its red line (x from 8 to 17) lies
    // inside the white plate (x from 6 to 21).
    chest: () =>
      clothes.neckline(WHITE) +
      clothes.zip('#1f5fa8') +
      clothes.band(-14, '#ffffff', 5) +
      rect(6, -34, 15, 9, '#fff', 2) +
      rect(8, -31, 9, 2, '#e8533f'),
    // The muffler would be cut off at the outline of the body if it were part of `chest`.
    overChest: () => clothes.muffler('#ff7a3c'),
    onBack: 'rucksack',
  },
  2: {
    face: { kind: 'man', old: true, mouth: 'flat', brows: '#a9a6a2' },
    hair: ['underHat', '#b7b3ae'],
    beard: ['moustache', '#b7b3ae'],
    hats: ['doorman'],
    top: '#8fb4d8',
    legs: '#3a4256',
    shoes: '#26242c',
    // The tie follows the collar so that its knot lies on top.
    chest: () =>
      clothes.collar('#a9c8e6') +
      clothes.tie('#2b3550') +
      clothes.pocket(6, -32, '#7fa6cc') +
      clothes.belt('#2a2a36') +
      clothes.star(-20, -28, 6, '#ffd24a'),
    girth: 1.06,
  },
  3: {
    face: { kind: 'man', mouth: 'grin', tan: true },
    hair: ['underHat', '#2b2730'],
    hats: ['rider'],
    top: clothes.DELIVERY_GREEN,
    gloves: BLACK,
    legs: '#2f3242',
    shoes: '#f4f4f4',
    // The light band is narrower than the dark one, 3 against 9, and must come second or it would
    // be hidden.
    chest: () => clothes.zip('#2d3142') + clothes.band(-22, '#2d3142', 9) + clothes.band(-19.6, '#f4f4f4', 3),
    onBack: 'box',
  },
  4: {
    face: { kind: 'woman', old: true, mouth: 'lips', blush: true, brows: '#5a4038' },
    hair: ['underHat', '#4a3330'],
    hats: ['kerchief'],
    top: '#c774b8',
    bareArms: 'fore',
    legs: '#6a4a5a',
    shoes: '#8a5a48',
    // The pocket sits on the apron and so has to follow it.
    chest: () => clothes.apron('#fbf3e2') + clothes.pocket(-16, -10, '#f2dfc0', 20),
    girth: 1.14,
  },
  5: {
    face: { kind: 'man', mouth: 'smirk', browShape: 'stern', tan: true },
    hair: ['underHat', '#2b2730'],
    beard: ['stubble', '#1e1a22'],
    hats: ['mechanic'],
    top: '#c8ccd6',
    bareArms: 'fore',
    legs: '#3f6fb4',
    shoes: '#4a3a34',
    // The bib has the same colour as `legs`, so the two look like one pair of overalls over a grey
    // shirt. The translucent ellipse is a stain.
    chest: () => clothes.bib('#3f6fb4') + ellipse(14, -4, 5, 3.4, '#23283a', 'opacity=".45"'),
    girth: 1.05,
  },
  6: {
    face: { kind: 'man', browShape: 'raised', brows: '#6a6468' },
    hair: ['short', '#6f6a70'],
    hats: ['glasses'],
    top: '#8c6a4c',
    sleeves: '#e9e2d4',
    legs: '#5a5260',
    shoes: '#5a3a2c',
    // The two thin bars are pens in the pocket. They end at y = -29, 1 below the pocket's -30, so
    // that they seem to stick out of it without a gap.
    chest: () =>
      clothes.neckline(WHITE) +
      clothes.collar(WHITE) +
      clothes.tie('#b5432f') +
      clothes.buttons('#f0d9a8') +
      clothes.pocket(6, -30, '#7a5a3e') +
      rect(10, -38, 2.6, 9, '#fff') +
      rect(15, -37, 2.6, 8, '#e8533f'),
    onBack: 'ruler',
  },
  7: {
    face: { kind: 'woman', mouth: 'grin', blush: true },
    hair: ['perm', '#6a2f5c'],
    hats: ['sunglasses'],
    top: '#ff5f9e',
    legs: '#ff5f9e',
    shoes: '#ffffff',
    // `top` and `legs` share one pink, which turns the outfit into a tracksuit.
    chest: () => clothes.zip('#ffffff') + clothes.band(-16, '#ffffff', 4) + clothes.band(-9, '#ffd24a', 4),
    onBack: 'speaker',
    girth: 1.1,
  },
  8: {
    face: { kind: 'woman', browShape: 'stern', mouth: 'smirk' },
    hair: ['long', '#7a2f24'],
    hats: ['firefighter'],
    top: '#c9362f',
    gloves: '#f0b429',
    legs: '#34384a',
    shoes: '#22222a',
    // The pale band lies in the middle of the first yellow one: it starts 3 lower and is 3 wide,
    // which leaves 3 of the 9 below it.
    chest: () =>
      clothes.zip('#5c1a1c') +
      clothes.band(-26, '#ffe34d', 9) +
      clothes.band(-23, '#f4f4ee', 3) +
      clothes.band(-4, '#ffe34d', 7),
    onBack: 'tank',
  },
  9: {
    face: { kind: 'woman', mouth: 'smirk', eyes: 'calm' },
    hair: ['bob', '#2a2438'],
    hats: ['earProtectors'],
    top: '#4b3a78',
    gloves: '#8f5fe0',
    legs: '#2b2740',
    shoes: '#8f5fe0',
    chest: () => clothes.zip('#b99aff') + clothes.strap('#241d3a') + clothes.star(12, -30, 6, '#c9b4ff'),
  },
  10: {
    face: { kind: 'woman', mouth: 'smile', blush: true },
    hair: ['bun', '#6a4632'],
    hats: ['nurse'],
    top: '#8fe0c8',
    bareArms: 'fore',
    legs: '#7fd0b8',
    shoes: '#f7f7f7',
    // The cross is centred on the white badge: -22 + 11 / 2 = -16.5 and -30 + 8 / 2 = -26. If the
    // badge moves, the cross must follow.
    chest: () =>
      clothes.neckline('#fddcc9') +
      clothes.pocket(2, -10, '#79cdb4', 18) +
      rect(-22, -30, 11, 8, '#fff', 2) +
      clothes.cross(-16.5, -26, '#2fae7c', 3),
  },
  11: {
    face: { kind: 'man', old: true, tan: true, mouth: 'smile', brows: '#77706a' },
    hair: ['underHat', '#8a847e'],
    hats: ['straw'],
    top: '#ff8a2b',
    sleeves: '#53607c',
    gloves: '#e8e4d8',
    legs: '#53607c',
    shoes: '#3f6a3a',
    // The neckline repeats the colour of `sleeves`, so the orange top looks like a vest over a
    // shirt.
    chest: () =>
      clothes.neckline('#53607c') +
      clothes.zip('#b4561a') +
      clothes.band(-28, '#f7f7c8', 7) +
      clothes.band(-12, '#f7f7c8', 7),
  },
  12: {
    face: { kind: 'man', mouth: 'flat', eyes: 'calm' },
    hair: ['tied', '#3a3040'],
    hats: ['hood', 'screenGlasses'],
    top: '#3b4266',
    legs: '#5a5f74',
    shoes: '#25d3e0',
    // A small screen with two lines of text. The lines must stay inside the dark rectangle, which
    // covers x from -16 to 4 and y from -36 to -24.
    chest: () =>
      clothes.pocket(-20, -14, '#333a5a', 28) +
      rect(-16, -36, 20, 12, '#12182c', 2) +
      rect(-13, -33, 8, 2, '#7ff0a0') +
      rect(-13, -29, 13, 2, '#25d3e0'),
    girth: 0.96,
  },
  13: {
    face: { kind: 'man', mouth: 'smile', browShape: 'stern' },
    hair: ['underHat', '#2b2730'],
    beard: ['moustache', '#2b2730'],
    hats: ['cook'],
    top: WHITE,
    legs: '#3a3a46',
    shoes: '#26242c',
    // The buttons are drawn twice, 16 apart, for a double-breasted jacket. The red band comes
    // after them.
    chest: () => clothes.buttons('#8a8a96', -14) + clothes.buttons('#8a8a96', 2) + clothes.band(4, '#d8403a', 12),
    overChest: () => clothes.muffler('#e8453c'),
    girth: 1.2,
  },
  14: {
    face: { kind: 'man', tan: true, mouth: 'grin' },
    hair: ['underHat', '#2b2730'],
    beard: ['stubble', '#1e1a22'],
    hats: ['builder'],
    top: '#f4f0e6',
    bareArms: 'all',
    gloves: '#c98a4a',
    legs: '#8a6a48',
    shoes: '#d9a23a',
    // The pouch follows the belt because it hangs over it. The faint ellipse is a smudge on the
    // shirt.
    chest: () =>
      clothes.band(-6, '#6a4a30', 9) +
      clothes.pocket(-34, -4, '#7c5636', 16) +
      ellipse(8, -28, 6, 4, '#9a8a78', 'opacity=".35"'),
    girth: 1.1,
  },
  15: {
    face: { kind: 'woman', browShape: 'stern', mouth: 'lips' },
    hair: ['underHat', '#2b2730'],
    hats: ['police'],
    top: '#2f4a86',
    gloves: '#ffffff',
    legs: '#26345e',
    shoes: '#1f2230',
    // The vest goes first, since the neckline, the tie, the stripe and the belt all have to be
    // visible on it.
    chest: () =>
      clothes.vest('#d6f43a') +
      clothes.neckline('#9fd0ff') +
      clothes.tie('#1f2f5c') +
      clothes.band(-16, '#f4f6f8', 6) +
      clothes.belt('#1f2230'),
  },
  16: {
    face: { kind: 'man', mouth: 'smile', brows: '#5c544e', tan: true },
    hair: ['short', '#6a625c'],
    hats: ['sunglasses'],
    top: '#2f9a6a',
    gloves: '#ffffff',
    legs: '#31404a',
    shoes: '#26242c',
    // The collar is a lighter green than `top`, so it stands out against the jacket.
    chest: () =>
      clothes.neckline(WHITE) +
      clothes.collar('#45b884') +
      clothes.tie('#ffcf4a') +
      clothes.buttons('#ffe9a8') +
      rect(8, -33, 13, 7, '#ffd24a', 2),
    onBack: 'wheel',
    girth: 1.08,
  },
  17: {
    face: { kind: 'man', mouth: 'smirk', old: true, tan: true, brows: '#8a7a68' },
    hair: ['underHat', '#8a7a68'],
    beard: ['full', '#8a7a68'],
    hats: ['bucket'],
    top: '#b9a878',
    sleeves: '#e06a4a',
    legs: '#5a6a4a',
    shoes: '#3a4a3a',
    // The neckline matches `sleeves` and shows the shirt under the vest. The four pockets form two
    // columns, at -33 and 12, and must follow the vest or it would cover them.
    chest: () =>
      clothes.neckline('#e06a4a') +
      clothes.vest('#a8935c') +
      clothes.pocket(-33, -28, '#8f7c4c') +
      clothes.pocket(12, -30, '#8f7c4c') +
      clothes.pocket(-33, -8, '#8f7c4c') +
      clothes.pocket(12, -8, '#8f7c4c'),
    onBack: 'rod',
    girth: 1.1,
  },
  18: {
    face: { kind: 'woman', mouth: 'grin', browShape: 'raised', blush: true },
    hair: ['buns', '#ff7ab8'],
    hats: ['pinkGoggles'],
    top: '#7a3fd0',
    gloves: '#ffd24a',
    legs: '#4a2a8a',
    shoes: '#ff7ab8',
    // The stars differ in size and colour, and the largest repeats the yellow of the zip and the
    // gloves.
    chest: () =>
      clothes.zip('#ffd24a') +
      clothes.star(13, -26, 8, '#ffd24a') +
      clothes.star(-22, -12, 5, '#ff8fd0') +
      clothes.star(20, -6, 4, '#8ff0ff'),
    onBack: 'rockets',
    girth: 0.94,
  },
  19: {
    face: { kind: 'woman', tan: true, mouth: 'smirk', browShape: 'stern' },
    hair: ['none', BLACK],
    hats: ['scarf'],
    top: '#d98a3d',
    gloves: '#7a4a2c',
    legs: '#8a5f3c',
    shoes: '#5a3a28',
    // The second colour of the belt is the colour of the goggles' glass in the `scarf` hat, so a
    // change there should be repeated here.
    chest: () => clothes.strap('#6a4428') + clothes.belt('#6a4428', '#7fe3f0') + clothes.pocket(10, -14, '#b8702c'),
    onBack: 'sapling',
  },
  20: {
    face: { kind: 'man', old: true, eyes: 'calm', brows: '#f1f1f1' },
    hair: ['tied', '#e8e9ec'],
    beard: ['long', '#f1f2f4'],
    hats: ['topknot'],
    top: '#fafafa',
    legs: '#2b2a33',
    shoes: '#2b2a33',
    // Three fastenings, 12 apart. Each bar runs from x = -18 to 4, so its knot is at the middle,
    // -7, and half the bar's height of 3 puts it at y + 1.5. The red sash comes last.
    chest: () =>
      [-34, -22, -10].map((y) => rect(-18, y, 22, 3, BLACK, 1.5) + ellipse(-7, y + 1.5, 3, 3, BLACK)).join('') +
      clothes.band(2, '#c9362f', 9),
  },
};
