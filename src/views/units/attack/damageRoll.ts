import { crystalBoardPercent, type Weapon } from '../../../center/heroBuild';
import { SKILL_BY_WEAPON_FAMILY } from '../../../center/sorties/endlessSkills';
import { enums } from '../../../configs';
import type { HeroUnit } from '../hero/heroUnit';

/** Ids of skills in endless defence, by the stat that they improve. */
const ENDLESS_SKILLS = { all: 1, crit: 2, critDamage: 3, blades: 6 } as const;

/** Damage factor for bombs in duels, where one bomb can hit a whole team. */
const DUEL_BOMB_FACTOR = 1 / 4;

export interface DamageRoll {
  /** Unrounded damage, before the target's defence. */
  atkNum: number;
  isCrit: boolean;
}

const percentFactor = (n: number): number => 1 + n / 100;

/** Damage factor from skills and the crystal board. It applies to all attacks, including bombs. */
const finalFactor = (hero: HeroUnit): number =>
  percentFactor(
    hero.gd.gameTool.getSkillNumBuff('hurtAdd', hero.curAllSkillDt)[0] + crystalBoardPercent(hero.crystalBoard),
  );

/** Rolls the damage of one attack with this weapon. */
export function rollDamage(hero: HeroUnit, { type, eMode }: Weapon): DamageRoll {
  const { curRoleDt, curAllRoleSkillDt, curNeedAllSkillDt, rageBuffDt } = hero;
  const { gameTool } = hero.gd;
  const isBlade = type === enums.weaponType.melee;
  const { finalAtk, isCrit } = gameTool.getAtkNumByCrity(
    isBlade ? curRoleDt.atk1 : curRoleDt.atk2,
    curRoleDt.crit + hero.endlessSkillBonus(ENDLESS_SKILLS.crit),
    curRoleDt.critDamage + hero.endlessSkillBonus(ENDLESS_SKILLS.critDamage),
  );
  const [weaknessPercent, weaknessPoints] = gameTool.getRoleSkillSubHurt(curAllRoleSkillDt);
  const skillPercent =
    gameTool.getRoleSkillModeHurt(eMode, curAllRoleSkillDt) + gameTool.getModCommonUp(eMode, curNeedAllSkillDt.modAtk);
  const allPercent = hero.endlessSkillBonus(ENDLESS_SKILLS.all);
  const familyPercent = eMode in SKILL_BY_WEAPON_FAMILY ? hero.endlessSkillBonus(SKILL_BY_WEAPON_FAMILY[eMode]) : 0;
  const endlessFactor = isBlade
    ? percentFactor(allPercent + hero.endlessSkillBonus(ENDLESS_SKILLS.blades) + familyPercent)
    : percentFactor(allPercent) * percentFactor(familyPercent);
  const atkNum =
    (finalAtk * percentFactor(skillPercent - weaknessPercent) - weaknessPoints) *
    (1 + rageBuffDt) *
    endlessFactor *
    finalFactor(hero);
  return { atkNum, isCrit };
}

/** Rolls the damage of a bomb. Its base value is the hero's melee attack times `factor`. */
export function rollBombDamage(hero: HeroUnit, factor: number): DamageRoll {
  const { curRoleDt, curAllRoleSkillDt, rageBuffDt } = hero;
  const { gameTool } = hero.gd;
  const { finalAtk, isCrit } = gameTool.getAtkNumByCrity(curRoleDt.atk1 * factor, curRoleDt.crit, curRoleDt.critDamage);
  const [weaknessPercent, weaknessPoints] = gameTool.getRoleSkillSubHurt(curAllRoleSkillDt);
  const endlessFactor = percentFactor(hero.endlessSkillBonus(ENDLESS_SKILLS.all));
  const duelFactor = hero.fighterRules.isDuel ? DUEL_BOMB_FACTOR : 1;
  return {
    atkNum:
      (finalAtk * endlessFactor * percentFactor(-weaknessPercent) - weaknessPoints) *
      (1 + rageBuffDt) *
      finalFactor(hero) *
      duelFactor,
    isCrit,
  };
}
