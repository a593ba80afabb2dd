import {
  defines,
  enums,
  GUN_BLACK_HOLE_DIVISOR,
  HERO_SKILLS,
  MINION_CHANCE,
  STORM_CHANCE_DIVISOR,
} from '../../configs';
import { env } from '../../engine';
import type { SkillNumbers, FireBlastEntry, RoleSkillEntry, SkillEntry } from '../../libs/payloads';
import { toolMixin } from './mixin';

/*
 * Most methods decide at random on every call whether a skill triggers. The list of numbers can be omitted if the unit
 * doesn't have the skill.
 */

/** Value of `mode` for black holes from guns and for sandstorms. These trigger less often. */
const LOWER_CHANCE_MODE = 2;

/** Rolls for a skill of gear, cards or props. `chance` and `extra` are percentages, which are added up. */
const rollItemChance = (chance: number, extra = 0): boolean => chance >= 100 || 100 * env.random() <= chance + extra;
/** Rolls for most hero skills. `chance` is a fraction between 0 and 1. */
const rollShare = (chance: number): boolean => chance > 0 && chance <= 1 && env.random() < chance;
/** Rolls for the robotic arm and for explosions. `chance` is a percentage. */
const rollPercent = (chance: number): boolean => chance > 0 && 100 * env.random() < chance;

/** Returns the last skill of this kind. Called on every hit, so it avoids allocating memory. */
function lastOf(heroSkills: readonly RoleSkillEntry[], kind: number): RoleSkillEntry | undefined {
  let last: RoleSkillEntry | undefined;
  for (const skill of heroSkills) if (skill.skillType === kind) last = skill;
  return last;
}

/** Returns the last skill of this kind whose roll succeeds. */
function lastSuccessful(
  heroSkills: readonly RoleSkillEntry[],
  kind: number,
  chanceOf: (skill: RoleSkillEntry) => number,
): RoleSkillEntry | undefined {
  let lucky: RoleSkillEntry | undefined;
  for (const skill of heroSkills) if (skill.skillType === kind && rollShare(chanceOf(skill))) lucky = skill;
  return lucky;
}

/** Determines which skills trigger on an attack or a hit, and how strong they are. */
export const skillRolls = toolMixin({
  // Skills of gear, zombie cards, props and refining: [chance, value] pairs

  /** Sum of the values of all skills that trigger. */
  getCommonNeedBySkill(pairs: SkillNumbers = []): number {
    let sum = 0;
    for (const [chance, value] of pairs) if (rollItemChance(chance)) sum += value;
    return sum;
  },
  /** The highest value of the skills that trigger. */
  getCommonNeedBySkill2(pairs: SkillNumbers = [], extra = 0): number {
    let best = 0;
    for (const [chance, value] of pairs) if (rollItemChance(chance, extra) && value > best) best = value;
    return best;
  },
  /** Sum of the values whose threshold is above `now`, regardless of chance. */
  getCommonNeedBySkill3(now: number, pairs: SkillNumbers = []): number {
    let sum = 0;
    for (const [threshold, value] of pairs) if (threshold > now) sum += value;
    return sum;
  },
  /** Whether at least one skill triggers. */
  getCommonNeedByProp(pairs: SkillNumbers = []): boolean {
    return pairs.some(([chance]) => rollItemChance(chance));
  },
  /** Sum of the values for this weapon family and for all families (0). */
  getModCommonUp(weapon: number, pairs: SkillNumbers = []): number {
    let sum = 0;
    for (const [family, value] of pairs) if (family === weapon || family === 0) sum += value;
    return sum;
  },
  /** The longest stun that triggers for this weapon family, in seconds. `triples` are [family, chance, seconds]. */
  getModAtkGiddy(weapon: number, triples: SkillNumbers = []): number {
    let longest = 0;
    for (const [family, chance, seconds] of triples) {
      if (family === weapon && rollItemChance(chance) && seconds > longest) longest = seconds;
    }
    return longest;
  },

  // Skills of props

  /** All skills that trigger. */
  getPropBySkill(entries: readonly SkillEntry[] = []): SkillEntry[] {
    return entries.filter(({ sB }) => rollItemChance(sB));
  },
  /**
   * The highest value of the skills that trigger, and the prop that gives it. The strength of the effect can depend on
   * the prop.
   */
  getPropBySkill2(entries: readonly SkillEntry[] = [], extra = 0): [value: number, prop: number] {
    let best: [number, number] = [0, 0];
    for (const { sB, sG, ojbId = 0 } of entries) if (rollItemChance(sB, extra) && sG > best[0]) best = [sG, ojbId];
    return best;
  },
  /** The numbers and the prop of the skill with the highest second number, regardless of chance. */
  getPropBySkill3(entries: readonly SkillEntry[] = []): [sB: number, sG: number, prop: number] {
    let best: [number, number, number] = [0, 0, 0];
    for (const { sB, sG, ojbId = 0 } of entries) if (sG > best[1]) best = [sB, sG, ojbId];
    return best;
  },

  // The hero's own skills

  /** Damage bonus in percent with this weapon family. */
  getRoleSkillModeHurt(weapon: number, heroSkills: readonly RoleSkillEntry[]): number {
    let sum = 0;
    for (const { skillType, sB, sG } of heroSkills)
      if (skillType === HERO_SKILLS.weapon.kind && sB === weapon) sum += sG;
    return sum;
  },
  /** Reduction of the damage that the hero deals. */
  getRoleSkillSubHurt(heroSkills: readonly RoleSkillEntry[]): [percent: number, points: number] {
    const skill = lastOf(heroSkills, HERO_SKILLS.weakness.kind);
    return skill ? [skill.sB, skill.sG] : [0, 0];
  },
  /**
   * Strength of the robotic arm's hit and of its special hit. The second number is 0 if the special hit doesn't
   * trigger.
   */
  getRoleSkillCombAtk(heroSkills: readonly RoleSkillEntry[]): [power: number, specialPower: number] {
    const result: [number, number] = [0, 0];
    for (const { skillType, sB, sG, sO } of heroSkills) {
      if (skillType !== HERO_SKILLS.roboticArm.kind) continue;
      result[0] = sB;
      if (rollPercent(sG)) result[1] = sO;
    }
    return result;
  },
  getRoleSkillFireBallAtk(heroSkills: readonly RoleSkillEntry[]): number {
    const skill = lastOf(heroSkills, HERO_SKILLS.blast.kind);
    return skill && rollPercent(skill.sG) ? skill.sB : 0;
  },
  /** A list with the skill's value. Empty if the skill doesn't trigger. `mode` 2 divides the chance by five. */
  getRoleSkill(heroSkills: readonly RoleSkillEntry[], kind: number, mode = 0): number[] {
    const skill = lastSuccessful(heroSkills, kind, ({ sB }) =>
      mode === LOWER_CHANCE_MODE ? sB / GUN_BLACK_HOLE_DIVISOR : sB,
    );
    return skill ? [skill.sG] : [];
  },
  /** The skill's value, or 0 if the skill doesn't trigger. `mode` 2 halves the chance. */
  getRoleSkillModAtk(heroSkills: readonly RoleSkillEntry[], kind: number, mode = 0): number {
    return (
      lastSuccessful(heroSkills, kind, ({ sB }) => (mode === LOWER_CHANCE_MODE ? sB / STORM_CHANCE_DIVISOR : sB))?.sG ??
      0
    );
  },
  /** The fractions of the hero's health and attack that a summoned minion gets. Empty if the skill doesn't trigger. */
  getRoleSkillMonAtk(heroSkills: readonly RoleSkillEntry[], hasFixedChance = false): number[] {
    const skill = lastSuccessful(heroSkills, HERO_SKILLS.minions.kind, ({ sB }) =>
      hasFixedChance && sB > 0 && sB <= 1 ? MINION_CHANCE : sB,
    );
    return skill ? [skill.sG, skill.sO] : [];
  },
  /** Strength of a lightning strike and its number of targets. Empty if the skill doesn't trigger. */
  getLeiqiangAtk(heroSkills: readonly RoleSkillEntry[]): number[] {
    const skill = lastSuccessful(heroSkills, HERO_SKILLS.lightning.kind, ({ sG }) => sG);
    return skill ? [skill.sB, skill.sO] : [];
  },

  /** Burning ground that the unit's shots leave at the point of impact. */
  getFireBDtBySkill(list: readonly SkillEntry[]): FireBlastEntry[] {
    return list
      .filter(({ skillId }) => skillId === 'fireB')
      .map(({ sB, sG }) => ({
        fireBRange: sB,
        fireBTime: sG,
        dotType: enums.dotType.burn,
        dotRatioNum: defines.fireBHurtRatio,
      }));
  },
});
