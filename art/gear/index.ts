/** Pictures of all items, gear, weapons and their projectiles. */
import type { Picture, SkeletonSource } from '../source';
import { belts } from './belts';
import { chips } from './chips';
import { frames } from './frames';
import { items } from './items';
import { meleeIcons } from './melee-pictures';
import { props, refining } from './props';
import { gunIcons, heldGuns } from './gun-pictures';
import { bullets, shotSkeletons } from './shots';
import { armor, helmets, ornaments } from './wear';

/**
 * Joins the picture lists of the gear modules into one. Held melee weapons stay out of it, since
 * `heldMelee` is a list of skeleton parts, not of plain pictures.
 */
export const pictures: Picture[] = [
  ...meleeIcons,
  ...gunIcons,
  ...heldGuns,
  ...armor,
  ...belts,
  ...helmets,
  ...ornaments,
  ...chips,
  ...items,
  ...props,
  ...refining,
  ...frames,
  ...bullets,
];

/**
 * Passes on the same array, not a copy.
 */
export const skeletons: SkeletonSource[] = shotSkeletons;
