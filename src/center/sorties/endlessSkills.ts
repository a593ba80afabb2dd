import { weaponFamily, enums } from '../../configs';
import { env } from '../../engine';
import { spend, failure, type ActionResult } from '../actions/result';
import type { GD } from '../GD';
import type { EndlessSkillEntry, FieldUnit } from '../gameMgr/state';
import type { NumbersBySkill } from '../gameTool/skills';
import type { Weapon } from '../heroBuild';

const { hurtFromId, roleState, tipStr, topValueType, weaponType } = enums;

/** `type` of skills that take effect once and aren't kept. */
const INSTANT = 0;
export const SKILLS_OFFERED = 3;
/** The skill that strengthens each family of weapons. */
export const SKILL_BY_WEAPON_FAMILY: Readonly<Record<number, number>> = {
  [weaponFamily.rifle]: 10,
  [weaponFamily.sniper]: 11,
  [weaponFamily.shotgun]: 12,
  [weaponFamily.blunt]: 13,
  [weaponFamily.sword]: 14,
  [weaponFamily.axe]: 16,
};
/** The skill that strengthens all melee weapons. */
const MELEE_SKILL = 6;
/**
 * Skills that only raise the chance of a gear skill, each with the id of that gear skill. Useless for heroes without
 * it.
 */
const CHANCE_SKILLS = [
  [15, 'mSecKill'],
  [17, 'suckBlood'],
] as const;
const WEAPON_SKILLS: readonly number[] = [
  MELEE_SKILL,
  ...CHANCE_SKILLS.map(([id]) => id),
  ...Object.values(SKILL_BY_WEAPON_FAMILY),
];

interface Fighter extends FieldUnit {
  curWeaponInfo: Weapon;
  curNeedAllSkillDt: NumbersBySkill;
}

/** Weapon skills that are useful for at least one living member of the party. */
function usableSkills({ mgr_game: { playerTs, allloadFriend } }: GD): ReadonlySet<number> {
  const party = [playerTs, ...[...allloadFriend.values()].map(({ ts }) => ts)] as (Fighter | null)[];
  return new Set(
    party.flatMap((one) => {
      if (!one || one.roleState === roleState.die) return [];
      const { curWeaponInfo, curNeedAllSkillDt: numbersBySkill } = one;
      const own = SKILL_BY_WEAPON_FAMILY[curWeaponInfo.eMode];
      if (curWeaponInfo.type !== weaponType.melee) return [own];
      return [
        own,
        MELEE_SKILL,
        ...CHANCE_SKILLS.filter(([, chance]) => numbersBySkill[chance]?.length).map(([id]) => id),
      ];
    }),
  );
}

/**
 * Draws the skills that are offered to the player, all different. Excludes weapon skills that the party can't use.
 * Before the first wave, also excludes healing skills.
 */
export function offerSkills(gd: GD, isBeforeFirstWave: boolean): EndlessSkillEntry[] {
  const { mgr_game } = gd;
  const usable = usableSkills(gd);
  const ids = mgr_game
    .getCanSelectList(isBeforeFirstWave ? INSTANT : undefined)
    .filter((id) => usable.has(id) || !WEAPON_SKILLS.includes(id));
  return Array.from({ length: Math.min(SKILLS_OFFERED, ids.length) }, () => {
    const [id] = ids.splice(Math.floor(env.random() * ids.length), 1);
    return { ...mgr_game.endLessAllSkillList[id] };
  });
}

/** Buys a skill, which either lasts for the rest of the run or heals immediately. */
export function takeSkill(gd: GD, skill: EndlessSkillEntry): ActionResult {
  const { mgr_game } = gd;
  if (!spend(gd, [[topValueType.food, skill.cost]])) return failure(tipStr.foodEnough);
  mgr_game.endLessSelectSkillNum = Math.max(mgr_game.endLessSelectSkillNum - 1, 0);
  mgr_game.upDateSkillLimit(skill.id);
  if (skill.type !== INSTANT) mgr_game.addEndLessSkill(skill);
  else gd.emit('onUpdateRoleHp', { targeId: 0, type: hurtFromId.endLessSkillAddHp, treatNum: skill.pNum });
  return { ok: true };
}
