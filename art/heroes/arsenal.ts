/** Never shown itself: the rack from which heroes take what they hold. */
import { heldMelee } from '../gear/melee';
import type { Part, SkeletonSource } from '../source';

/** Weapons are drawn for the world; heroes are larger, and like them a little too large. */
const GRIP = 1.45;
const slotOf = (weaponId: number): string => `meleeWeapon_${weaponId}`;

export const rack: SkeletonSource = {
  path: 'spine/role/role_x',
  bundle: 'async',
  width: 0,
  height: 0,
  bones: [{ name: 'root', parent: -1 }],
  slots: heldMelee.map(({ weaponId }) => ({ name: slotOf(weaponId), bone: 0, attachment: slotOf(weaponId) })),
  parts: Object.fromEntries(
    heldMelee.map(({ weaponId, ...part }): [string, Record<string, Part>] => {
      const { x = 0, y = 0, width = 0, height = 0 } = part;
      const grown = { ...part, x: x * GRIP, y: y * GRIP, width: width * GRIP, height: height * GRIP };
      return [slotOf(weaponId), { [slotOf(weaponId)]: grown }];
    }),
  ),
  clips: {},
};
