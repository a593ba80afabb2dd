/** Draws chips. The emblem of each chip shows the machine that it comes from. */
import { CHIPS, chipId, slugInfo } from '../../content/gear/chips';
import type { Picture } from '../source';
import { gradientRect, disc, outlined, MATERIAL, PALETTE, gradientPath, shine, iconInMaterial } from './materials';

/**
 * Builds a picture entry for each chip family at qualities 1 to 6, and draws it when `svg` is
 * called. A drawing stacks pins, body, plate and emblem before `shine` finishes it.
 */
const SIZE = 96;

/** Emblems of the chip families, in the order of `CHIPS`. */
const EMBLEMS = [
  'manual-meat-grinder',
  'speedometer',
  'combination-lock',
  'rice-cooker',
  'robot-grab',
  'vacuum-cleaner',
  'chicken-oven',
  'cctv-camera',
  'blender',
  'siren',
];

function chip(family: number, quality: number): string {
  const { main, second, trim, outlineColor } = PALETTE[quality];
  const pin = quality < 3 ? MATERIAL.steel : MATERIAL.gold;
  // Each position gives a vertical and a horizontal bar from 5 to 91. The body spans 14 to 82 and
  // is painted later, so 9 units of pin stick out on each side.
  const pins = [25, 38.5, 52, 65.5]
    .map((at) => gradientRect(at, 5, 5.5, 86, pin, 2) + gradientRect(5, at, 86, 5.5, pin, 2))
    .join('');
  const body =
    quality < 5
      ? gradientRect(14, 14, 68, 68, second, 9)
      : gradientPath('M26 14H70L82 26V70L70 82H26L14 70V26Z', second) +
        (quality === 6 ? [26, 70].map((x) => [26, 70].map((y) => disc(x, y, 4.5, trim)).join('')).join('') : '');
  const plate = gradientRect(20, 20, 56, 56, main, quality < 5 ? 6 : 13);
  const dot = quality < 5 ? disc(25.5, 25.5, 2.2, trim) : '';
  const emblem = iconInMaterial(EMBLEMS[family], MATERIAL.white, 25, 25, 46);
  return (
    outlined(pins + body + plate + dot, { outlineColor, gapFillRadius: 0.6 }) +
    outlined(emblem, { outlineColor, gapFillRadius: 0.9, outlineScale: 0.7, shadow: false })
  );
}

/**
 * `family` indexes both `CHIPS` and `EMBLEMS`, so a new family also needs an emblem at the same
 * index.
 */
export const chips: Picture[] = CHIPS.flatMap((_, family) =>
  [1, 2, 3, 4, 5, 6].map((quality) => ({
    path: `img/ui_slug/xinp_${slugInfo.rows[chipId(family, quality)].imgId}`,
    bundle: 'async' as const,
    w: SIZE,
    h: SIZE,
    atlas: 'gear-chip',
    svg: () => shine(chip(family, quality), quality, SIZE),
  })),
);
