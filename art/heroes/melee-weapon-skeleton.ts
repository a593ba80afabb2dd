/** A skeleton that is never displayed. It only provides the pictures of melee weapons for the heroes' hands. */
import { heldMelee } from '../gear/melee-pictures';
import type { Part, SkeletonSource } from '../source';

/**
 * Scale of melee weapons in a hero's hand. It is greater than 1 because the game scales heroes down (`WORLD_SCALE`).
 */
const HELD_SCALE = 1.45;
const slotOf = (weaponId: number): string => `meleeWeapon_${weaponId}`;

export const meleeWeaponSkeleton: SkeletonSource = {
  path: 'spine/role/role_x',
  bundle: 'async',
  width: 0,
  height: 0,
  bones: [{ name: 'root', parent: -1 }],
  slots: heldMelee.map(({ weaponId }) => ({ name: slotOf(weaponId), bone: 0, attachment: slotOf(weaponId) })),
  parts: Object.fromEntries(
    heldMelee.map(({ weaponId, ...part }): [string, Record<string, Part>] => {
      const { x = 0, y = 0, width = 0, height = 0 } = part;
      const scaled = {
        ...part,
        x: x * HELD_SCALE,
        y: y * HELD_SCALE,
        width: width * HELD_SCALE,
        height: height * HELD_SCALE,
      };
      return [slotOf(weaponId), { [slotOf(weaponId)]: scaled }];
    }),
  ),
  clips: {},
};
