/** Icons of armour, helmets and ornaments: coloured silhouettes from the icon set. */
import { armorInfo } from '../../content/gear/armor';
import { helmetInfo } from '../../content/gear/helmets';
import type { GearRow } from '../../content/gear/families';
import { ornamentInfo } from '../../content/gear/ornaments';
import type { Picture } from '../source';
import { outlined, iconInQualityColors, PALETTE, shine } from './materials';

const SIZE = 96;

/**
 * The name of an icon, or the name with its `pieceMaterials` if the default materials don't fit (see
 * `iconInQualityColors`).
 */
type Silhouette = string | readonly [icon: string, pieceMaterials: string];

export function silhouetteIcon(icon: string, quality: number, pieceMaterials = '', size = SIZE, margin = 3): string {
  const k = (size - 2 * margin) / 512;
  return outlined(
    `<g transform="translate(${margin},${margin - 1}) scale(${k})">${iconInQualityColors(icon, quality, pieceMaterials)}</g>`,
    {
      outlineColor: PALETTE[quality].outlineColor,
    },
  );
}

/**
 * One icon for each of the table rows 1 to 30. Later rows are reinforced copies that share these pictures. Rows are
 * sorted by grade, and each grade has one row for each of the three families.
 */
const ARMOR: Silhouette[] = [
  'polo-shirt',
  'layered-armor',
  'sleeveless-jacket',
  'moncler-jacket',
  'shoulder-armor',
  'life-jacket',
  'hoodie',
  'armor-vest',
  ['lab-coat', 'wwwwwwwwww'],
  'pirate-coat',
  'kevlar-vest',
  'hazmat-suit',
  'kimono',
  'breastplate',
  'ninja-armor',
  'robe',
  'abdominal-armor',
  'space-suit',
  'fur-shirt',
  'trench-body-armor',
  'leather-armor',
  'wing-cloak',
  'cape-armor',
  'leather-vest',
  'poncho',
  'chest-armor',
  'heart-armor',
  'shirt',
  'scale-mail',
  ['t-shirt', 'w'],
];

const HELMETS: Silhouette[] = [
  'brodie-helmet',
  'protection-glasses',
  'billed-cap',
  'mining-helmet',
  'sunglasses',
  'winter-hat',
  'full-motorcycle-helmet',
  'scuba-mask',
  'captain-hat-profile',
  'american-football-helmet',
  'gas-mask',
  'flower-hat',
  'samurai-helmet',
  'steampunk-goggles',
  'top-hat',
  'spartan-helmet',
  'ceremonial-mask',
  'headband-knot',
  'diving-helmet',
  '3d-glasses',
  'graduate-cap',
  'astronaut-helmet',
  'carnival-mask',
  'crown',
  'warlord-helmet',
  'light-helm',
  ['santa-hat', 'rwg'],
  'robot-helmet',
  'prank-glasses',
  'headphones',
];

const ORNAMENTS: Silhouette[] = [
  'whistle',
  'prayer-beads',
  'abacus',
  'stopwatch',
  'sport-medal',
  'house-keys',
  'watch',
  'pearl-necklace',
  'coffee-mug',
  'compass',
  'gem-pendant',
  'gamepad',
  'pocket-watch',
  'big-diamond-ring',
  'rolling-dices',
  'flashlight',
  ['heart-necklace', 'gm'],
  'ticket',
  'photo-camera',
  'feather-necklace',
  'lighter',
  'hourglass',
  'star-medal',
  'usb-key',
  'old-lantern',
  'fire-gem',
  'scissors',
  'pocket-radio',
  'linked-rings',
  'smartphone',
];

/** Creates the icons of all table rows that have their own picture. */
export function gearIcons(
  rows: Readonly<Record<string, GearRow>>,
  silhouettes: readonly Silhouette[],
  path: string,
  atlas: string,
  draw: (row: GearRow, silhouette: Silhouette) => string = (row, look) =>
    typeof look === 'string' ? silhouetteIcon(look, row.quality) : silhouetteIcon(look[0], row.quality, look[1]),
): Picture[] {
  return Object.values(rows)
    .filter((row) => row.id > 0 && row.id === row.imgId)
    .map((row) => ({
      path: `img/${path}${row.id}`,
      bundle: 'async',
      w: SIZE,
      h: SIZE,
      atlas,
      svg: () => shine(draw(row, silhouettes[row.id - 1]), row.quality),
    }));
}

export const armor = gearIcons(armorInfo.rows, ARMOR, 'ui_arOr/ui_armor_', 'gear-armor');
export const helmets = gearIcons(helmetInfo.rows, HELMETS, 'ui_helmet/ui_helmet_', 'gear-helmet');
export const ornaments = gearIcons(ornamentInfo.rows, ORNAMENTS, 'ui_arOr/ui_ornaments_', 'gear-ornament');
