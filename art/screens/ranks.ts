/**
 * Badges for the seven tiers of the score ladder and the arena. They share the same shield, which is more ornate on
 * higher tiers.
 */
import { outlined, MATERIAL, gradientPath, iconInMaterial, type Material } from '../gear/materials';
import { gradient, QUALITY_COLORS } from '../kit';
import { starPoints } from '../shapes';
import type { Picture } from '../source';
import { withShadow } from './shared';

/** Emblems by tier, starting with the lowest. */
const EMBLEMS = ['knapsack', 'lantern-flame', 'whistle', 'boxing-glove', 'broom', 'family-house', 'modern-city'];
/**
 * Like `EMBLEMS`, this needs one entry per tier and is read at `tier - 1`. `QUALITY_COLORS` is
 * read at `tier` itself.
 */
const RIMS: Material[] = [
  MATERIAL.iron,
  MATERIAL.steel,
  MATERIAL.steel,
  MATERIAL.brass,
  MATERIAL.gold,
  MATERIAL.gold,
  MATERIAL.gold,
];

/** The outline of a shield. `inset` is the distance from its outer edge. */
const shield = (inset: number): string =>
  `M64 ${16 + inset}Q82 ${27 + inset * 0.8} ${103 - inset} ${26 + inset * 0.8}V64Q${102 - inset} ${98 - inset * 0.6} 64 ${118 - inset * 1.1}Q${26 + inset} ${98 - inset * 0.6} ${25 + inset} 64V${26 + inset * 0.8}Q46 ${27 + inset * 0.8} 64 ${16 + inset}Z`;

/**
 * Mirrors around x = 64, the middle of the 128-unit badge, and keeps the original half.
 */
const symmetric = (body: string): string => `${body}<g transform="translate(128,0) scale(-1,1)">${body}</g>`;

/** Leaves that extend from behind the shield, `n` on each side. */
function leaves(n: number, material: Material): string {
  // A leaf is drawn pointing left from its base at (40, 88) and then rotated. Positive angles turn
  // it upwards, so four leaves at -18°, 6°, 30° and 54° fan out from slightly below level, each
  // 1.5 units shorter than the one before.
  const leaf = (angle: number, length: number): string =>
    `<g transform="translate(40,88) rotate(${angle})">${gradientPath(`M0 0Q${-length * 0.5} -12 ${-length} 0Q${-length * 0.5} 11 0 0Z`, material)}</g>`;
  return symmetric(Array.from({ length: n }, (_, i) => leaf(-18 + i * 24, 36 - i * 1.5)).join(''));
}

const crown = (material: Material): string =>
  gradientPath('M41 27L38 8L51 16L64 3L77 16L90 8L87 27Q64 20 41 27Z', material) +
  [38, 64, 90].map((x, i) => `<circle cx="${x}" cy="${i === 1 ? 5 : 9}" r="3.600" fill="#fff3c0"/>`).join('');

function tierPicture(tier: number): string {
  const [light, dark] = QUALITY_COLORS[tier];
  const rim = RIMS[tier - 1];
  const [defs, face] = gradient([light, dark], [0.2, 0, 0.6, 1]);
  const outlineColor = '#2f2a3a';
  // Tiers 1 and 2 have no leaves, tiers 3 and 4 have three steel ones on each side, and higher
  // tiers have four gold ones.
  const back = tier >= 3 ? leaves(tier >= 5 ? 4 : 3, tier >= 5 ? MATERIAL.gold : MATERIAL.steel) : '';
  // Gives 1, 1, 2, 2, 3, 3, 3 stars for tiers 1 to 7. For example, 5 / 2.4 ≈ 2.08 is rounded up to
  // 3.
  const stars = Math.ceil(tier / 2.4);
  return withShadow(
    (back && outlined(back, { outlineColor, gapFillRadius: 0.8, shadow: false })) +
      outlined(gradientPath(shield(0), rim) + (tier >= 6 ? crown(MATERIAL.gold) : ''), {
        outlineColor,
        gapFillRadius: 1,
        shadow: false,
      }) +
      defs +
      `<path d="${shield(8)}" fill="${dark}"/><path d="${shield(9.5)}" fill="${face}"/>` +
      `<path d="M64 26Q47 36 34.500 35V64Q35 76 40 85Q60 62 64 26Z" fill="#fff" opacity=".22"/>` +
      outlined(iconInMaterial(EMBLEMS[tier - 1], MATERIAL.white, 37, 34, 54), {
        outlineColor: dark,
        outlineScale: 0.8,
        gapFillRadius: 0.7,
      }) +
      Array.from({ length: stars }, (_, i) =>
        star(64 + (i - (stars - 1) / 2) * 17, stars === 3 && i !== 1 ? 99 : 104, 8),
      ).join(''),
  );
}

/**
 * `tierPicture` uses this constant although it is defined later. That works because pictures are
 * drawn only when `svg` is called, after the module has loaded.
 */
const star = (x: number, y: number, r: number): string =>
  `<path d="M${starPoints(x, y, r, 0.48)}Z" fill="#ffe27a" stroke="#8d4f06" stroke-width="3" stroke-linejoin="round" paint-order="stroke"/>`;

export const ranks: Picture[] = [1, 2, 3, 4, 5, 6, 7].map((tier) => ({
  path: `img/rankPart/img_rankPart_${tier}`,
  bundle: 'async',
  atlas: 'ranks',
  w: 128,
  h: 128,
  density: 1.5,
  svg: () => tierPicture(tier),
}));
