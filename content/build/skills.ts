/** Checks skill texts of the form "id_a_b_c". The meaning of the numbers depends on the id. */
import { WEAPON_FAMILY_NAMES } from '../../src/configs';

/**
 * Skills whose numbers refer to neither a weapon family nor another skill. For their effects, see
 * `src/center/gameTool/skillTable.ts`.
 */
const PLAIN_SKILLS =
  'mAtk lrAtk allAtk hp def work crit dodge critDamage hArmor hurtAdd ignoreDef vertigoHurtAdd replyAdd mAtkReduce ' +
  'lrAtkReduce subBullet noMiss mSecKill passT shrapnelB doubleHit mDoubleHit laserBullet swordQi suckBlood ' +
  'lrSuckBlood killAddHp hitAddHp hitInjuryReduction invincible rageBuff thorns atkGiddy useBandage lArmor firstAid ' +
  'lrAtkNohurt thunderbolt bleeding harvest speed aniBook';
/** Skills whose first number is a weapon family. 0 means all families. */
const BY_WEAPON = ['modAtk', 'modAtkSpeed', 'modAtkGiddy'];
const WEAPONS = ['0', ...Object.keys(WEAPON_FAMILY_NAMES)];
/** Codes of the skills whose chance, power or both can be improved by other skills. */
const RAISE_CHANCE = '9 11 15 17 19 20 21 23 25 26 27 38 39 40 41 42 43 44'.split(' ');
const RAISE_POWER = '11 13 14 23 25 26 27 38 40 41 42 43 44'.split(' ');
const RAISE_BOTH = '17 19 20 21 22 29 30'.split(' ');
/** Skills that have no effect without their second number. */
const SKILLS_WITH_TWO_VALUES = ['noMiss', 'mSecKill'];

const plainSkills = new Set(PLAIN_SKILLS.split(' '));

/** Returns the error in a skill text, or null. An empty text means no skill. */
export function skillFault(text: string): string | null {
  if (text === '') return null;
  const [id, ...values] = text.split('_');
  // In refining skills, x stands for the rolled value.
  if (values.length > 3 || values.some((v) => v !== 'x' && !/^\d+(\.\d+)?$/.test(v)))
    return 'is not in the format id_a_b_c';
  const [first = '0', second = '0'] = values;
  if (BY_WEAPON.includes(id))
    return WEAPONS.includes(first) ? null : `refers to weapon family ${first}, which does not exist`;
  if (id === 'skillRatioBuff')
    return RAISE_CHANCE.includes(second) ? null : `refers to code ${second}, which can't be improved`;
  if (id === 'powerBuff')
    return RAISE_POWER.includes(first) ? null : `refers to code ${first}, which can't be improved`;
  if (id === 'skillAllBuff')
    return RAISE_BOTH.includes(first) ? null : `refers to code ${first}, which can't be improved`;
  if (!plainSkills.has(id)) return 'is unknown';
  return SKILLS_WITH_TWO_VALUES.includes(id) && Number(second) === 0 ? 'has no effect if its second number is 0' : null;
}
