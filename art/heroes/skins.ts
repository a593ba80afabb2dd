/** The appearance of each hero skin. */
import { emoji } from '../kit';
import { line, ellipse, path, rect } from '../shapes';
import * as clothes from './clothes';
import type { HeroLook } from './looks';

/**
 * Shared by skins 1002 and 1009, so a change recolours both.
 */
const BLACK = '#2b2a33';

/**
 * Keyed by skin number; the showcase clips in stance.ts use the same numbers. Drawings are
 * functions, so loading the table draws nothing and each call builds new markup. Within a drawing,
 * later pieces cover earlier ones, and negative y is up.
 */
export const SKIN_LOOKS: Record<number, HeroLook> = {
  1001: {
    face: { kind: 'man', mouth: 'smirk', tan: true },
    hair: ['underHat', '#2b2730'],
    hats: ['welder'],
    top: '#8a5a3a',
    sleeves: '#c9b89c',
    gloves: '#e9973a',
    legs: '#4a4658',
    shoes: '#2f2a36',
    // The pocket comes after the apron because it would otherwise be covered by it.
    chest: () => clothes.apron('#6f452b') + clothes.pocket(-16, -12, '#5c3822', 20) + ellipse(10, -28, 3, 3, '#e9973a'),
    hasRoboticArm: true,
  },
  1002: {
    face: { kind: 'man', mouth: 'flat', browShape: 'stern' },
    hair: ['underHat', '#2b2730'],
    beard: ['moustache', '#2b2730'],
    hats: ['taoist'],
    top: '#f2b632',
    legs: BLACK,
    shoes: BLACK,
    // The dark path turns the pale disc into a two-part swirl. It follows the right edge from y =
    // -28 to -12, then returns through the centre at -20 in two arcs of radius 4, the lower one
    // bulging left and the upper one right.
    chest: () =>
      clothes.collar(BLACK) +
      line('M-7 -36V12', BLACK, 5) +
      clothes.belt(BLACK, '#d8342e') +
      ellipse(14, -20, 8, 8, '#fff6e0') +
      path('M14 -28a8 8 0 0 1 0 16a4 4 0 0 1 0 -8a4 4 0 0 0 0 -8', BLACK),
    onBack: 'charms',
  },
  1003: {
    face: { kind: 'woman', mouth: 'grin', browShape: 'stern', blush: true },
    hair: ['underHat', '#7a2f24'],
    hats: ['lion'],
    top: '#e6392e',
    gloves: '#ffd24a',
    legs: '#ffd24a',
    shoes: '#e6392e',
    chest: () => clothes.band(-30, '#ffd24a', 5) + clothes.band(-16, '#35c3a0', 5) + clothes.band(-4, '#fff6e2', 9),
    overChest: () => clothes.muffler('#fff6e2'),
    onBack: 'ribbons',
  },
  1004: {
    face: { kind: 'man', mouth: 'grin', browShape: 'raised' },
    hats: ['bolt'],
    top: '#2c3350',
    gloves: '#ffd93a',
    legs: '#2c3350',
    shoes: '#ffd93a',
    // All steps of the bolt after the first point are relative, so changing `M-10 -20` moves it as
    // a whole. It reaches down to y = 11, and the belt is drawn over it.
    chest: () =>
      clothes.band(-24, '#ffd93a', 6) +
      path('M-10 -20h12l-6 11h9l-17 20l5 -14h-9z', '#ffd93a') +
      clothes.belt('#1c2138', '#8ff0ff'),
    onBack: 'coil',
  },
  1005: {
    face: { kind: 'woman', mouth: 'smirk', eyes: 'calm', brows: '#8a7ab8' },
    hats: ['fox'],
    top: '#f4f6fb',
    gloves: '#b8a4e8',
    legs: '#8f7fd0',
    shoes: '#f4f6fb',
    chest: () => clothes.zip('#b8a4e8') + clothes.band(-6, '#b8a4e8', 8) + clothes.star(13, -28, 6, '#e0455a'),
    onBack: 'fur',
  },
  1006: {
    face: { kind: 'woman', mouth: 'grin', browShape: 'raised', blush: true },
    hair: ['tied', '#2b2730'],
    hats: ['lanterns'],
    top: '#e8332e',
    legs: '#b8242a',
    shoes: '#ffc93a',
    // The square is centred on the disc at (4, -6) and has the same red as `top`, so it looks like
    // a hole. Change both colours together.
    chest: () =>
      clothes.collar('#ffc93a') +
      line('M-7 -36Q8 -26 26 -20', '#ffc93a', 3.4) +
      ellipse(4, -6, 11, 11, '#ffc93a') +
      rect(-1, -11, 10, 10, '#e8332e', 2) +
      clothes.band(6, '#ffc93a', 6),
    onBack: 'rockets',
    girth: 0.94,
  },
  1007: {
    face: { kind: 'man', browShape: 'stern', mouth: 'flat' },
    hats: ['ninja'],
    top: '#413866',
    gloves: '#e63b52',
    legs: '#2d2748',
    shoes: '#1f1b33',
    // The second strap crosses over the first, and the belt covers both where they meet it.
    chest: () =>
      line('M-30 -54L8 10', '#2d2748', 9) + line('M18 -54L-22 10', '#554a80', 9) + clothes.belt('#e63b52', '#d9dde6'),
    onBack: 'scarfEnds',
  },
  1008: {
    face: { kind: 'woman', tan: true, eyes: 'calm', mouth: 'lips' },
    hair: ['long', '#3a2430'],
    hats: ['apsara'],
    top: '#37a8c0',
    bareArms: 'all',
    gloves: '#ffc93a',
    legs: '#e86a4a',
    shoes: '#ffc93a',
    chest: () =>
      clothes.neckline('#f2bd92') +
      clothes.band(-30, '#ffc93a', 5) +
      ellipse(-6, -20, 7, 7, '#ff6a4d') +
      clothes.belt('#ffc93a', '#37c6c0'),
    onBack: 'silk',
  },
  1009: {
    face: { kind: 'man', old: true, eyes: 'calm', brows: '#f1f1f1' },
    beard: ['long', '#f1f2f4'],
    hats: ['panda'],
    top: '#fbf8f2',
    sleeves: BLACK,
    gloves: BLACK,
    legs: BLACK,
    shoes: BLACK,
    // The circle is barely lighter than `top`, so it reads as a soft highlight. It spans y = -24
    // to 12, so the band has to come after it.
    chest: () => ellipse(-4, -6, 18, 18, '#ffffff') + clothes.band(0, '#4fae5c', 8),
    girth: 1.22,
  },
  1010: {
    face: { kind: 'man', mouth: 'smile', browShape: 'raised' },
    hair: ['short', '#2b2730'],
    hats: ['spaceHelmet'],
    top: '#eef1f7',
    gloves: '#ff9a3c',
    legs: '#e0e5ef',
    shoes: '#ff9a3c',
    // The panel spans y = -30 to -12, which puts both lamps at its mid-height, -21.
    chest: () =>
      rect(-22, -30, 30, 18, '#c4ccde', 4) +
      ellipse(-15, -21, 4, 4, '#ff6a6a') +
      ellipse(-4, -21, 4, 4, '#4fc3ff') +
      clothes.band(-4, '#ff9a3c', 7),
    onBack: 'oxygen',
    girth: 1.18,
  },
  1011: {
    face: { kind: 'man' },
    // The emoji is drawn 128 wide from its top left corner, so the shift places it from x = -68 to
    // 60, with its bottom edge at y = 4.
    customHead: () => `<g transform="translate(-68 -124)">${emoji('robot', 0, 0, 128)}</g>`,
    top: '#b9a6dc',
    sleeves: '#8f98b8',
    gloves: '#ff5f7e',
    legs: '#8f98b8',
    shoes: '#ff5f7e',
    // The trace starts and ends at y = -24, the middle of the screen, because its vertical steps
    // cancel out: -7 + 13 - 6 = 0. It leaves 4 units free on both sides.
    chest: () =>
      rect(-24, -36, 36, 24, '#3a3558', 6) +
      line('M-20 -24h8l4 -7l6 13l4 -6h6', '#7ff0ff', 2.6) +
      clothes.band(-4, '#8a78b4', 6) +
      ellipse(20, -30, 4, 4, '#ffd24a'),
    girth: 1.14,
  },
  1012: {
    face: { kind: 'man', mouth: 'smirk', browShape: 'stern' },
    hats: ['vampire'],
    top: '#2c2740',
    sleeves: '#3a3454',
    gloves: '#ffffff',
    legs: '#2c2740',
    shoes: '#1a1728',
    // `replace` has no g flag, so it moves just the first circle at y = -34, which is within the
    // height of the white cravat (-44 to -22), up to -60. The pattern depends on the exact text
    // from `clothes.buttons`; if that changes, nothing matches and no error appears.
    chest: () =>
      clothes.neckline('#ffffff') +
      clothes.vest('#2c2740') +
      path('M-14 -44Q-7 -36 0 -44Q4 -30 -2 -22L-7 -28L-12 -22Q-18 -30 -14 -44Z', '#f4f4f8') +
      ellipse(-7, -38, 4, 4, '#e63b52') +
      clothes.buttons('#e63b52', -10).replace(/cy="-34"/, 'cy="-60"'),
    // Two separate closed shapes form the collar wings. They mirror each other roughly around x =
    // -4, not 0, so move both when shifting the collar.
    overChest: () => path('M-34 -30L-40 -66Q-24 -58 -18 -44ZM24 -30L34 -68Q18 -58 10 -44Z', '#d8304a'),
    onBack: 'nightCape',
  },
};
