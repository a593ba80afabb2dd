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

/* Most methods roll anew at each call whether a skill succeeds. A unit without the skill passes no list. */

/** `mode` of black holes opened by guns, and of sandstorms: these succeed less often. */
const LOWER_CHANCE_MODE = 2;

/**
 * For gear, cards and props, whose chances are percents. From 100 on they always succeed; `extra` is added below that.
 */
const rollItemChance = (chance: number, extra = 0): boolean => chance >= 100 || 100 * env.random() <= chance + extra;
/** For most hero skills, whose chances are 0 to 1. */
const rollShare = (chance: number): boolean => chance > 0 && chance <= 1 && env.random() < chance;
/** For the mechanical arm and explosions, whose chances are percents. */
const rollPercent = (chance: number): boolean => chance > 0 && 100 * env.random() < chance;

/** The last skill of that kind. Called at every hit, so it creates no objects. */
function lastOf(heroSkills: readonly RoleSkillEntry[], kind: number): RoleSkillEntry | undefined {
  let last: RoleSkillEntry | undefined;
  for (const skill of heroSkills) if (skill.skillType === kind) last = skill;
  return last;
}

/** The last skill of that kind that succeeds. */
function lastSuccessful(
  heroSkills: readonly RoleSkillEntry[],
  kind: number,
  chanceOf: (skill: RoleSkillEntry) => number,
): RoleSkillEntry | undefined {
  let lucky: RoleSkillEntry | undefined;
  for (const skill of heroSkills) if (skill.skillType === kind && rollShare(chanceOf(skill))) lucky = skill;
  return lucky;
}

/** Which skills act in an attack or a hit, and how strongly. */
export const skillRolls = toolMixin({
  // Skills of gear, zombie cards, props and refining: [chance, value] pairs

  /** All that succeed, added up. */
  getCommonNeedBySkill(pairs: SkillNumbers = []): number {
    let sum = 0;
    for (const [chance, value] of pairs) if (rollItemChance(chance)) sum += value;
    return sum;
  },
  /** The best that succeeds. */
  getCommonNeedBySkill2(pairs: SkillNumbers = [], extra = 0): number {
    let best = 0;
    for (const [chance, value] of pairs) if (rollItemChance(chance, extra) && value > best) best = value;
    return best;
  },
  /** Sum of the values whose threshold is above `now`; nothing is random. */
  getCommonNeedBySkill3(now: number, pairs: SkillNumbers = []): number {
    let sum = 0;
    for (const [threshold, value] of pairs) if (threshold > now) sum += value;
    return sum;
  },
  /** Whether any succeeds. */
  getCommonNeedByProp(pairs: SkillNumbers = []): boolean {
    return pairs.some(([chance]) => rollItemChance(chance));
  },
  /** Sum of the values for that family of weapons and for all families (0). */
  getModCommonUp(weapon: number, pairs: SkillNumbers = []): number {
    let sum = 0;
    for (const [family, value] of pairs) if (family === weapon || family === 0) sum += value;
    return sum;
  },
  /** The longest successful stun of that family of weapons; `triples` are [family, chance, seconds]. */
  getModAtkGiddy(weapon: number, triples: SkillNumbers = []): number {
    let longest = 0;
    for (const [family, chance, seconds] of triples) {
      if (family === weapon && rollItemChance(chance) && seconds > longest) longest = seconds;
    }
    return longest;
  },

  // Skills of props

  /** All that succeed. */
  getPropBySkill(entries: readonly SkillEntry[] = []): SkillEntry[] {
    return entries.filter(({ sB }) => rollItemChance(sB));
  },
  /** The best value that succeeds, and its prop, on which the strength may depend. */
  getPropBySkill2(entries: readonly SkillEntry[] = [], extra = 0): [value: number, prop: number] {
    let best: [number, number] = [0, 0];
    for (const { sB, sG, ojbId = 0 } of entries) if (rollItemChance(sB, extra) && sG > best[0]) best = [sG, ojbId];
    return best;
  },
  /** Both numbers of the entry with the highest second one; nothing is random. */
  getPropBySkill3(entries: readonly SkillEntry[] = []): [sB: number, sG: number, prop: number] {
    let best: [number, number, number] = [0, 0, 0];
    for (const { sB, sG, ojbId = 0 } of entries) if (sG > best[1]) best = [sB, sG, ojbId];
    return best;
  },

  // The hero's own skills

  /** Percent more with that family of weapons. */
  getRoleSkillModeHurt(weapon: number, heroSkills: readonly RoleSkillEntry[]): number {
    let sum = 0;
    for (const { skillType, sB, sG } of heroSkills)
      if (skillType === HERO_SKILLS.weapon.kind && sB === weapon) sum += sG;
    return sum;
  },
  /** By how much the hero's own hits are weaker. */
  getRoleSkillSubHurt(heroSkills: readonly RoleSkillEntry[]): [percent: number, points: number] {
    const skill = lastOf(heroSkills, HERO_SKILLS.weakness.kind);
    return skill ? [skill.sB, skill.sG] : [0, 0];
  },
  /** Strength of the arm's hit, and of its special one when that succeeds. */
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
  /** Its value in a list, which is empty when it fails. With `mode` 2 it succeeds a fifth as often. */
  getRoleSkill(heroSkills: readonly RoleSkillEntry[], kind: number, mode = 0): number[] {
    const skill = lastSuccessful(heroSkills, kind, ({ sB }) =>
      mode === LOWER_CHANCE_MODE ? sB / GUN_BLACK_HOLE_DIVISOR : sB,
    );
    return skill ? [skill.sG] : [];
  },
  /** The same as a number, 0 when it fails. With `mode` 2 it succeeds half as often. */
  getRoleSkillModAtk(heroSkills: readonly RoleSkillEntry[], kind: number, mode = 0): number {
    return (
      lastSuccessful(heroSkills, kind, ({ sB }) => (mode === LOWER_CHANCE_MODE ? sB / STORM_CHANCE_DIVISOR : sB))?.sG ??
      0
    );
  },
  /** Shares of the hero's health and attack that a summoned minion gets; empty when it fails. */
  getRoleSkillMonAtk(heroSkills: readonly RoleSkillEntry[], hasFixedChance = false): number[] {
    const skill = lastSuccessful(heroSkills, HERO_SKILLS.minions.kind, ({ sB }) =>
      hasFixedChance && sB > 0 && sB <= 1 ? MINION_CHANCE : sB,
    );
    return skill ? [skill.sG, skill.sO] : [];
  },
  /** Strength of a lightning strike and the number of its targets; empty when it fails. */
  getLeiqiangAtk(heroSkills: readonly RoleSkillEntry[]): number[] {
    const skill = lastSuccessful(heroSkills, HERO_SKILLS.lightning.kind, ({ sG }) => sG);
    return skill ? [skill.sB, skill.sO] : [];
  },

  /** Burning ground that the unit's shots leave where they end. */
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
