/** Families of weapons, as their rows number them in `eMode`. */
export const family = {
  blunt: 1,
  sword: 2,
  rifle: 3,
  sniper: 4,
  laser: 11,
  beamSword: 12,
  axe: 19,
  shotgun: 20,
} as const;

/** What a shotgun sends at once. */
export const PELLETS = 3;

/** As the texts of skills that strengthen one call them. */
export const WEAPON_KINDS: Readonly<Record<number, string>> = {
  [family.blunt]: '钝器类',
  [family.sword]: '刀类',
  [family.rifle]: '步枪类',
  [family.sniper]: '狙击枪类',
  [family.laser]: '激光枪',
  [family.beamSword]: '科技刀',
  [family.axe]: '斧头类',
  [family.shotgun]: '霰弹枪类',
};
