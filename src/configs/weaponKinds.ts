/** Kinds of weapons that skills strengthen, as their texts call them. */
export const WEAPON_KINDS: Readonly<Record<number, string>> = {
  1: '钝器类',
  2: '刀类',
  3: '步枪类',
  4: '狙击枪类',
  11: '激光枪',
  12: '科技刀',
  19: '斧头类',
  20: '霰弹枪类',
};
