/** Pictures of guns: item icons and held weapons. */
import { MUZZLES } from '../../content/gear/muzzles';
import { weaponInfo } from '../../content/gear/weapons';
import { entryOf } from '../../content/table';
import { boundsOf } from '../kit';
import type { Picture } from '../source';
import { outlined, PALETTE, shine, fadeAtEdge } from './materials';
import { GUNS } from './guns';

const SIZE = 96;
/** Maximum width and height of a gun in its icon. The remaining space is for the shadow. */
const MAX_EXTENT = SIZE - 7;

const rows = Object.values(weaponInfo.rows)
  .filter((row) => row.type === 2 && row.id === row.imgId)
  .map(({ id, quality, name }) => ({ id, quality, draw: entryOf(GUNS, id, name, 'art/gear/guns.ts') }));

export const gunIcons: Picture[] = rows.map(({ id, quality, draw }) => ({
  path: `img/ui_weapon/ui_lrangWeapon_${id}`,
  bundle: 'async',
  w: SIZE,
  h: SIZE,
  atlas: 'gear-gun',
  svg: () => {
    const { svg, glow = '' } = draw(id, quality);
    const { x, y, w, h } = boundsOf(`<g transform="rotate(32)">${svg}</g>`);
    const k = Math.min(1.45, MAX_EXTENT / w, MAX_EXTENT / h);
    const toCenter = `translate(${SIZE / 2},${SIZE / 2 - 1})`;
    const transform = `${toCenter} scale(${k}) translate(${-x - w / 2},${-y - h / 2}) rotate(32)`;
    const drawn = outlined(`<g transform="${transform}">${svg}</g>`, {
      outlineColor: PALETTE[quality].outlineColor,
      gapFillRadius: 1.4,
    });
    return shine(fadeAtEdge(`<g transform="${transform}">${glow}</g>`) + drawn, quality);
  },
}));

/** The gripping hand is in the middle of the picture because the gun rotates around it. */
export const heldGuns: Picture[] = rows.map(({ id, quality, draw }) => {
  const w = 2 * (28 - MUZZLES[id][0]);
  const h = 84;
  return {
    path: `img/weapon/lrangWeapon_${id}`,
    bundle: 'async',
    w,
    h,
    atlas: 'held-guns',
    overflow: true,
    svg: () => {
      const { svg, glow = '' } = draw(id, quality);
      const drawn = outlined(svg, {
        outlineColor: PALETTE[quality].outlineColor,
        outlineScale: 0.75,
        gapFillRadius: 1.2,
        shadow: false,
      });
      return `<g transform="translate(${w / 2},${h / 2})">${glow}${drawn}</g>`;
    },
  };
});
