/** Weapon types. The field `eMode` contains these numbers. */
export const weaponFamily = {
  blunt: 1,
  sword: 2,
  rifle: 3,
  sniper: 4,
  laser: 11,
  beamSword: 12,
  axe: 19,
  shotgun: 20,
} as const;

export const SHOTGUN_PELLETS = 3;

/** Names of weapon types in skill descriptions. */
export const WEAPON_FAMILY_NAMES: Readonly<Record<number, string>> = {
  [weaponFamily.blunt]: '钝器类',
  [weaponFamily.sword]: '刀类',
  [weaponFamily.rifle]: '步枪类',
  [weaponFamily.sniper]: '狙击枪类',
  [weaponFamily.laser]: '激光枪',
  [weaponFamily.beamSword]: '科技刀',
  [weaponFamily.axe]: '斧头类',
  [weaponFamily.shotgun]: '霰弹枪类',
};
