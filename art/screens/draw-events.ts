/** Pictures for the prize draws: a wheel with its pointer, and a shelf for pots. */
import { gradientRect, disc, MATERIAL, gradientPath } from '../gear/materials';
import { gradient, uniqueId } from '../kit';
import { placed, starPoints } from '../shapes';
import type { Picture } from '../source';
import { withShadow, picture, withOutlines } from './shared';

const WHEEL = 700;
/**
 * Keep this a multiple of 4, the length of `COLOURS`. Otherwise the pattern breaks where the last
 * sector meets the first, and two cream sectors could touch.
 */
const SECTORS = 16;
const SECTOR_ANGLE = 360 / SECTORS;
const COLOURS: readonly (readonly [string, string])[] = [
  ['#fff6dc', '#f3d79c'],
  ['#ff9a78', '#e0533c'],
  ['#fff6dc', '#f3d79c'],
  ['#7fc4ea', '#3f86c4'],
];

/** The sectors run clockwise, and the first one is centred at the top. */
function wheel(): string {
  const c = WHEEL / 2;
  // Measures degrees clockwise from the top, unlike plain `cos` and `sin`. For example,
  // `pointAt(0, 322)` is "350.0 28.0".
  const pointAt = (degrees: number, r: number): string => {
    const a = (degrees * Math.PI) / 180;
    return `${(c + r * Math.sin(a)).toFixed(1)} ${(c - r * Math.cos(a)).toFixed(1)}`;
  };
  // `userSpaceOnUse` centres each gradient on the wheel. By default it would be centred on the
  // bounding box of each sector, and the sectors would be shaded differently. The plain dark core
  // ends at 0.3 × 350 = 105, hidden under the hub of radius 206.
  const fills = COLOURS.map(([light, dark]) => {
    const id = uniqueId();
    const defs = `<radialGradient id="${id}" gradientUnits="userSpaceOnUse" cx="${c}" cy="${c}" r="${c}"><stop offset=".3" stop-color="${dark}"/><stop offset="1" stop-color="${light}"/></radialGradient>`;
    return { defs, fill: `url(#${id})` };
  });
  const sectors = Array.from({ length: SECTORS }, (_, i) => {
    // Going back by half a sector centres sector 0 at the top: it runs from -11.25° to 11.25°. The
    // `light` picture relies on this.
    const from = (i - 0.5) * SECTOR_ANGLE;
    return `<path d="M${c} ${c}L${pointAt(from, 322)}A322 322 0 0 1 ${pointAt(from + SECTOR_ANGLE, 322)}Z" fill="${fills[i % 4].fill}" stroke="#8a5a2c" stroke-width="3"/>`;
  });
  // Two lamps per sector, 11.25° apart. The shift by half a step puts them at 5.625°, 16.875° and
  // so on, so none sits on a border between sectors. Their radius of 334 is midway between the
  // sectors' edge at 322 and the rim at 346.
  const lamps = Array.from({ length: 2 * SECTORS }, (_, i) => {
    const [x, y] = pointAt((i + 0.5) * (SECTOR_ANGLE / 2), 334).split(' ');
    return `<circle cx="${x}" cy="${y}" r="7" fill="${i % 2 ? '#fff7c9' : '#ffd25e'}" stroke="#7a2b17" stroke-width="2"/>`;
  });
  // The hub has to come after the sectors, because it hides the point where they all meet.
  return (
    `<defs>${fills.map(({ defs }) => defs).join('')}</defs>` +
    withShadow(disc(c, c, 346, ['#e0563c', '#8f2417']), 5, 2) +
    sectors.join('') +
    `<circle cx="${c}" cy="${c}" r="322" fill="none" stroke="#5a1c10" stroke-width="5" opacity=".55"/>` +
    lamps.join('') +
    disc(c, c, 206, ['#4b6273', '#2c3b47']) +
    `<circle cx="${c}" cy="${c}" r="206" fill="none" stroke="#ffd25e" stroke-width="8"/>` +
    `<circle cx="${c}" cy="${c}" r="186" fill="none" stroke="#fff" stroke-width="2" opacity=".16"/>`
  );
}

/** Highlights the top sector. The centre of the picture is 264 units above the centre of the wheel. */
const LIGHT = { w: 140, h: 130 };
function light(): string {
  const id = uniqueId();
  // `side` is -1 or 1 and selects the left or right border of the sector, 11.25° from the
  // vertical. The wheel's centre lies below the picture, at (70, 329). The radii 210 and 320 keep
  // the shape just inside the visible sector, which reaches from 206 to 322.
  const pointAt = (side: number, r: number): string => {
    const a = (side * SECTOR_ANGLE * Math.PI) / 360;
    return `${(LIGHT.w / 2 + r * Math.sin(a)).toFixed(1)} ${(LIGHT.h / 2 + 264 - r * Math.cos(a)).toFixed(1)}`;
  };
  return (
    `<defs><radialGradient id="${id}"><stop offset=".2" stop-color="#fffbe0" stop-opacity=".95"/><stop offset="1" stop-color="#ffd83e" stop-opacity=".75"/></radialGradient></defs>` +
    `<path d="M${pointAt(-1, 210)}L${pointAt(-1, 320)}A320 320 0 0 1 ${pointAt(1, 320)}L${pointAt(1, 210)}A210 210 0 0 0 ${pointAt(-1, 210)}Z" fill="url(#${id})" stroke="#fff" stroke-width="5" stroke-linejoin="round"/>`
  );
}

/** The wheel's pointer, drawn pointing up. It rotates around the centre of the picture. */
const HAND = { w: 120, h: 400 };
/**
 * The discs and the star are centred at (60, 200), the middle of `HAND`. They must stay there, or
 * the pointer would wobble as it turns.
 */
const hand = (): string =>
  withShadow(
    withOutlines(
      gradientPath('M60 8L94 92H74V200H46V92H26Z', MATERIAL.gold) +
        disc(60, 200, 52, MATERIAL.gold) +
        disc(60, 200, 38, MATERIAL.red),
      0.6,
    ) + `<path d="M${starPoints(60, 200, 25)}Z" fill="#fff3b0"/>`,
    5,
    2,
  );

/** The pots stand on the shelf's upper edge. */
const SHELF = { w: 660, h: 34 };
/**
 * The brackets are drawn first, so the board covers their top 6 units. The shade below the board
 * comes last and darkens the brackets too.
 */
function shelf(): string {
  const [defs, shade] = gradient(['#000000', '#00000000']);
  return (
    defs +
    [60, 600].map((x) => placed(x - 12, 14, gradientRect(0, 0, 24, 18, MATERIAL.darkWood, 4))).join('') +
    withShadow(gradientRect(2, 2, 656, 18, ['#e2ad74', '#a5683f'], 6), 3) +
    `<rect x="6" y="20" width="648" height="9" fill="${shade}" opacity=".16"/>`
  );
}

export const drawEvents: Picture[] = [
  picture('wheel', 'wheel', WHEEL, WHEEL, wheel, { density: 1.4 }),
  picture('wheel_light', 'wheel', LIGHT.w, LIGHT.h, light),
  picture('wheel_hand', 'wheel', HAND.w, HAND.h, hand),
  picture('pot_shelf', 'wheel', SHELF.w, SHELF.h, shelf, { density: 1 }),
];
