/** Pictures of crystals, blind boxes and the reward boxes of the score ladder. */
import { gradientRect, disc, MATERIAL, gradientPath, type Material } from '../gear/materials';
import { iconSetSilhouette, gradient, uniqueId } from '../kit';
import { chests } from '../ui/chests';
import { overlays } from '../ui/overlays';
import { placed } from '../shapes';
import type { Picture } from '../source';
import { reuse, withShadow, picture, OUTLINE_COLOR, withOutlines } from './shared';

/**
 * Crystals by attribute: 1 health, 2 defence, 3 ranged attack, 4 melee attack. At small sizes, only the colour is
 * recognisable.
 */
const CRYSTALS: readonly (readonly [light: string, middle: string, dark: string, icon: string])[] = [
  ['#c9f79a', '#6bcb3f', '#2f7f1e', 'hearts'],
  ['#b7e2ff', '#4a9df0', '#1f5aa8', 'shield'],
  ['#ffefa8', '#f7b52c', '#a8660a', 'pistol-gun'],
  ['#ffc0b0', '#ec5440', '#8f1f18', 'broadsword'],
];
const CRYSTAL = 68;

/** A cut crystal that fills its cell. Adjacent crystals look like one piece. */
function crystal([light, middle, dark, icon]: (typeof CRYSTALS)[number]): string {
  const [defs, face] = gradient([light, middle], [0.1, 0, 0.7, 1]);
  const side = (d: string, fill: string, opacity: number): string =>
    `<path d="${d}" fill="${fill}" opacity="${opacity}"/>`;
  return (
    defs +
    `<rect x="1" y="1" width="66" height="66" rx="11" fill="${dark}"/><rect x="3" y="3" width="62" height="62" rx="9" fill="${middle}"/>` +
    side('M5 5H63L51 17H17Z', '#fff', 0.55) +
    side('M5 5L17 17V51L5 63Z', '#fff', 0.3) +
    side('M63 5L51 17V51L63 63Z', dark, 0.32) +
    side('M5 63L17 51H51L63 63Z', dark, 0.5) +
    `<rect x="16" y="16" width="36" height="36" rx="5" fill="${face}"/>` +
    iconSetSilhouette(icon, 19, 20.5, 30, dark) +
    iconSetSilhouette(icon, 19, 18.5, 30, '#fff')
  );
}

const BOX = 96;
interface ParcelColors {
  side: Material;
  lid: Material;
  band: Material;
}
/**
 * Colours of the blind boxes on each floor. The boxes of a floor form a ring, and the outermost ring is the first
 * floor.
 */
const PARCEL_COLORS: ParcelColors[] = [
  { side: ['#8fd0ff', '#3477c9'], lid: ['#bfe6ff', '#4a93e0'], band: ['#ffffff', '#c6d6e8'] },
  { side: ['#cf9cff', '#7a3fc4'], lid: ['#ead0ff', '#9a5be0'], band: ['#fff1a8', '#eea21c'] },
  { side: ['#ff9d7a', '#c73a2a'], lid: ['#ffc9a8', '#e85a3c'], band: ['#fff1a8', '#eea21c'] },
];

const parcel = ({ side, lid, band }: ParcelColors): string =>
  withShadow(
    withOutlines(
      gradientRect(14, 38, 68, 48, side, 8) +
        gradientRect(9, 24, 78, 20, lid, 7) +
        gradientRect(42, 24, 12, 62, band, 1) +
        gradientPath('M48 25Q28 27 27 15Q29 5 38 10Q46 15 48 25Q50 15 58 10Q67 5 69 15Q68 27 48 25Z', band),
      0.6,
    ) +
      `<text x="48" y="77" font-size="31" font-family="ZCOOL KuaiLe" text-anchor="middle" fill="#fff" stroke="${OUTLINE_COLOR}" stroke-width="5" paint-order="stroke" stroke-linejoin="round">?</text>`,
  );

/** The stairs to the next floor. */
function stairs(): string {
  const step = (i: number): string =>
    gradientRect(14 + i * 17, 70 - i * 15, 68 - i * 17, 16 + i * 15, ['#c3f3b0', '#3f9a3a'], 3);
  return withShadow(
    withOutlines(
      gradientRect(6, 8, 84, 82, ['#6f8796', '#33434f'], 16) + gradientRect(12, 14, 72, 68, ['#24313b', '#3a4d5a'], 11),
      0.6,
    ) +
      withOutlines([0, 1, 2, 3].map(step).join(''), 0.3) +
      withOutlines(gradientPath('M34 20L52 38H42V56H26V38H16Z', MATERIAL.gold), 0.3),
  );
}

/** The main prize, which replaces the stairs on the innermost floor. The board is complete when the player wins it. */
const jackpot = (): string =>
  withShadow(
    withOutlines(
      gradientRect(12, 40, 72, 46, ['#ffe27a', '#d9860f'], 8) +
        gradientRect(7, 28, 82, 20, ['#fff3b0', '#f0a51e'], 7) +
        gradientPath('M20 28L15 6L33 17L48 3L63 17L81 6L76 28Z', MATERIAL.red) +
        [15, 48, 81].map((x, i) => disc(x, i === 1 ? 5 : 8, 4, MATERIAL.gold)).join('') +
        disc(48, 62, 15, MATERIAL.red),
      0.6,
    ) + iconSetSilhouette('round-star', 36, 50, 24, '#fff6c9'),
  );

/** A locked chest of the score ladder. The player needs more runs to open it. */
function lockedChest(): string {
  const id = uniqueId();
  return (
    `<defs><filter id="${id}" color-interpolation-filters="sRGB"><feColorMatrix type="saturate" values=".12"/></filter></defs>` +
    `<g filter="url(#${id})" opacity=".9">${reuse(chests, 'chest_3')}</g>${placed(30, 28, reuse(overlays, 'locked'), 0.94)}`
  );
}

function readyChest(): string {
  const id = uniqueId();
  return (
    `<defs><radialGradient id="${id}"><stop offset=".3" stop-color="#fff2a6" stop-opacity=".95"/><stop offset="1" stop-color="#ffd24a" stop-opacity="0"/></radialGradient></defs>` +
    `<ellipse cx="56" cy="50" rx="56" ry="50" fill="url(#${id})"/>${placed(6, 8, reuse(chests, 'chest_3'), 0.9)}`
  );
}

export const boxes: Picture[] = [
  ...CRYSTALS.map((colors, i) => picture(`crystal_${i + 1}`, 'figures', CRYSTAL, CRYSTAL, () => crystal(colors))),
  ...PARCEL_COLORS.map((colors, i) => picture(`blind_box_${i + 1}`, 'gifts', BOX, BOX, () => parcel(colors))),
  picture('blind_box_next', 'gifts', BOX, BOX, stairs),
  picture('blind_box_last', 'gifts', BOX, BOX, jackpot),
  picture('rank_box_locked', 'ranks', 112, 100, lockedChest),
  picture('rank_box_ready', 'ranks', 112, 100, readyChest),
];
