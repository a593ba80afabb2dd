/** Families of weapons, as their rows number them in `eMode`. */
export const weaponKind = {
  blunt: 1,
  sword: 2,
  rifle: 3,
  sniper: 4,
  laser: 11,
  beamSword: 12,
  axe: 19,
  shotgun: 20,
} as const;

/** Of one shot. */
export const SHOTGUN_PELLETS = 3;

/** As the texts of skills name them. */
export const WEAPON_KIND_NAMES: Readonly<Record<number, string>> = {
  [weaponKind.blunt]: '钝器类',
  [weaponKind.sword]: '刀类',
  [weaponKind.rifle]: '步枪类',
  [weaponKind.sniper]: '狙击枪类',
  [weaponKind.laser]: '激光枪',
  [weaponKind.beamSword]: '科技刀',
  [weaponKind.axe]: '斧头类',
  [weaponKind.shotgun]: '霰弹枪类',
};
