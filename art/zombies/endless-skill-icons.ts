/** Icons of the skills that players buy with food in endless defence. */
import { iconSetSilhouette, gradient } from '../kit';
import { darken, lighten, path, rect } from '../shapes';
import type { Picture } from '../source';

/**
 * These base colours are the single source of an icon's palette. The rim, the well, the plate
 * under them and the shadow of the symbol are all lightened or darkened from it, so changing one
 * constant recolours whole icons.
 */
const RED = '#e2553c';
const AMBER = '#f0a02a';
const GREEN = '#58b347';
const BLUE = '#3f8fdc';
const STEEL = '#5a7690';
const BRONZE = '#b5713a';

/** In the order of the skills' numbers. `corner` is a second, smaller icon. */
const ICONS: [color: string, icon: string, corner?: string][] = [
  [RED, 'enrage'],
  [AMBER, 'bullseye'],
  [AMBER, 'bright-explosion'],
  [GREEN, 'dodging'],
  [BLUE, 'shield'],
  [RED, 'punch'],
  [GREEN, 'heart-plus'],
  ['#98a2ae', 'chest-armor', 'health-normal'],
  [GREEN, 'chest-armor', 'health-normal'],
  [STEEL, 'ak47'],
  [STEEL, 'spyglass'],
  [STEEL, 'sawed-off-shotgun'],
  [BRONZE, 'baseball-bat'],
  [BRONZE, 'machete'],
  ['#6a4a9c', 'machete', 'skull-crossed-bones'],
  [BRONZE, 'fire-axe'],
  ['#a8334a', 'fire-axe', 'drop'],
];

/**
 * The file number is the position in `ICONS` plus one: 'enrage' becomes fbSkill_1 and the last
 * entry fbSkill_17. Inserting or moving an entry therefore renumbers the ones after it.
 */
export const endlessSkillIcons: Picture[] = ICONS.map(([color, icon, corner], i) => ({
  path: `img/skill/fbSkill_${i + 1}`,
  bundle: 'async',
  atlas: 'battle-ui',
  w: 116,
  h: 116,
  density: 1.5,
  svg: () => {
    const [rimDefs, rim] = gradient([lighten(color, 0.55), color]);
    const [wellDefs, well] = gradient([lighten(color, 0.12), darken(color, 0.3)]);
    const [iconDefs, white] = gradient(['#ffffff', '#ffe9c4']);
    // The dark copy comes first and sits lower by 5.5% of the width, 4.4 units for a width of 80,
    // so it shows as a shadow below the pale one.
    const iconWithShadow = (name: string, x: number, y: number, w: number): string =>
      iconSetSilhouette(name, x, y + w * 0.055, w, darken(color, 0.62)) + iconSetSilhouette(name, x, y, w, white);
    // Later shapes cover earlier ones. The dark plate is 5 units lower than the rim and shows as a
    // thick bottom edge, and the well leaves 7 units of rim on each side.
    return (
      `${rimDefs}${wellDefs}${iconDefs}` +
      rect(3, 8, 110, 106, darken(color, 0.5), 28) +
      rect(3, 3, 110, 106, rim, 28) +
      rect(10, 10, 96, 92, well, 22) +
      path('M16 34Q16 16 34 16H78Q40 22 28 60Q16 60 16 34Z', '#fff', 'opacity=".14"') +
      iconWithShadow(icon, corner ? 14 : 18, corner ? 13 : 16, corner ? 74 : 80) +
      (corner ? iconWithShadow(corner, 64, 60, 40) : '')
    );
  },
}));
