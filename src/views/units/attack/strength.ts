import { crystalBonus, type Weapon } from '../../../center/heroBuild';
import { SKILL_BY_WEAPON_KIND } from '../../../center/sorties/endlessSkills';
import { enums } from '../../../configs';
import type { HeroUnit } from '../hero/heroUnit';

/** Skills of endless defence: for everything, and for every blade. */
const ENDLESS_SKILLS = { all: 1, crit: 2, critDamage: 3, blades: 6 } as const;

/** Where six stand close together a bomb does less to each. */
const DUEL_BOMB = 1 / 4;

export interface Strength {
  /** Before the target's defence; not rounded. */
  atkNum: number;
  isCrit: boolean;
}

const percent = (n: number): number => 1 + n / 100;

/** What comes last in every attack. */
const finalFactor = (hero: HeroUnit): number =>
  percent(hero.gd.gameTool.getSkillNumBuff('hurtAdd', hero.curAllSkillDt)[0] + crystalBonus(hero.crystalPlan));

/** How hard one attack with that weapon is. */
export function strengthOf(hero: HeroUnit, { type, eMode }: Weapon): Strength {
  const { curRoleDt, curAllRoleSkillDt, curNeedAllSkillDt, rageBuffDt } = hero;
  const { gameTool } = hero.gd;
  const isBlade = type === enums.weaponType.melee;
  const { finalAtk, isCrit } = gameTool.getAtkNumByCrity(
    isBlade ? curRoleDt.atk1 : curRoleDt.atk2,
    curRoleDt.crit + hero.endlessBuff(ENDLESS_SKILLS.crit),
    curRoleDt.critDamage + hero.endlessBuff(ENDLESS_SKILLS.critDamage),
  );
  const [weaker, less] = gameTool.getRoleSkillSubHurt(curAllRoleSkillDt);
  const skilled =
    gameTool.getRoleSkillModeHurt(eMode, curAllRoleSkillDt) + gameTool.getModCommonUp(eMode, curNeedAllSkillDt.modAtk);
  const all = hero.endlessBuff(ENDLESS_SKILLS.all);
  const kind = eMode in SKILL_BY_WEAPON_KIND ? hero.endlessBuff(SKILL_BY_WEAPON_KIND[eMode]) : 0;
  const endless = isBlade
    ? percent(all + hero.endlessBuff(ENDLESS_SKILLS.blades) + kind)
    : percent(all) * percent(kind);
  const atkNum = (finalAtk * percent(skilled - weaker) - less) * (1 + rageBuffDt) * endless * finalFactor(hero);
  return { atkNum, isCrit };
}

/** A bomb of the hero's own skill, which makes so much of his arm. */
export function bombStrengthOf(hero: HeroUnit, factor: number): Strength {
  const { curRoleDt, curAllRoleSkillDt, rageBuffDt } = hero;
  const { gameTool } = hero.gd;
  const { finalAtk, isCrit } = gameTool.getAtkNumByCrity(curRoleDt.atk1 * factor, curRoleDt.crit, curRoleDt.critDamage);
  const [weaker, less] = gameTool.getRoleSkillSubHurt(curAllRoleSkillDt);
  const endless = percent(hero.endlessBuff(ENDLESS_SKILLS.all));
  const duelFactor = hero.side.isDuel ? DUEL_BOMB : 1;
  return {
    atkNum: (finalAtk * endless * percent(-weaker) - less) * (1 + rageBuffDt) * finalFactor(hero) * duelFactor,
    isCrit,
  };
}
