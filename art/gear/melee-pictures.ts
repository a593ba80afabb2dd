/** Pictures of melee weapons: item icons and held weapons. */
import { weaponInfo } from '../../content/gear/weapons';
import { entryOf } from '../../content/table';
import type { Part, Picture } from '../source';
import { MELEE_WEAPONS, type MeleeDrawing } from './melee-weapons';
import { outlined, PALETTE, shine, fadeAtEdge } from './materials';

const SIZE = 96;
const melee = Object.values(weaponInfo.rows).filter((row) => row.id > 0 && row.type === 1);

const drawingOf = (id: number): (typeof MELEE_WEAPONS)[number] =>
  entryOf(MELEE_WEAPONS, id, weaponInfo.rows[id].name, 'art/gear/melee-weapons.ts');

/** Draws a weapon diagonally and as large as the cell allows. */
function icon(
  { svg, glow = '', box: [left, top, right, bottom], tiltedBounds }: MeleeDrawing,
  quality: number,
): string {
  const { centre, half } = tiltedBounds ?? {
    centre: [(left + right) / 2, (top + bottom) / 2],
    half: ((right - left + bottom - top) / 2) * Math.SQRT1_2 * 0.87,
  };
  const transform =
    `translate(${SIZE / 2},${SIZE / 2 - 1}) rotate(45) scale(${(SIZE / 2 - 5) / half}) ` +
    `translate(${-centre[0]},${-centre[1]})`;
  return (
    fadeAtEdge(`<g transform="${transform}">${glow}</g>`) +
    outlined(`<g transform="${transform}">${svg}</g>`, {
      outlineColor: PALETTE[quality].outlineColor,
      gapFillRadius: 1.8,
    })
  );
}

export const meleeIcons: Picture[] = melee
  .filter((row) => row.id === row.imgId)
  .map(({ id, quality }) => ({
    path: `img/ui_weapon/ui_meleeWeapon_${id}`,
    bundle: 'async',
    w: SIZE,
    h: SIZE,
    atlas: 'gear-melee',
    svg: () => shine(icon(drawingOf(id)(quality), quality), quality, SIZE, true),
  }));

/** A held weapon as a skeleton part. Its grip is at the hand bone, and its tip points up. */
export interface HeldMelee extends Part {
  weaponId: number;
}

function heldPart(id: number, quality: number): Part {
  const { svg, glow = '', box } = drawingOf(id)(quality);
  const pad = glow ? 14 : 3;
  const [left, top] = [Math.floor(box[0]) - pad, Math.floor(box[1]) - pad];
  const w = Math.ceil(box[2]) + pad - left;
  const h = Math.ceil(box[3]) + pad - top;
  const picture: Picture = {
    path: `spine/role/role_x/meleeWeapon_${id}`,
    bundle: 'async',
    w,
    h,
    atlas: 'held',
    overflow: true,
    svg:
      `<g transform="translate(${-left},${-top})">${glow}` +
      `${outlined(svg, { outlineColor: PALETTE[quality].outlineColor, outlineScale: 0.75, gapFillRadius: 1.5, shadow: false })}</g>`,
  };
  return { picture, x: left + w / 2, y: -(top + h / 2) };
}

/** Pictures of all melee weapons as held in the hand. A reinforced weapon uses the picture of the original weapon. */
export const heldMelee: HeldMelee[] = melee.map(({ id, imgId, quality }) => {
  const { picture, ...place } = heldPart(imgId, quality);
  const own = picture as Picture;
  return { weaponId: id, ...place, picture: id === imgId ? own : own.path, width: own.w, height: own.h };
});
