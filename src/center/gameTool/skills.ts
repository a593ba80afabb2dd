import type { SkillNumbers, SkillEntry } from '../../libs/payloads';
import { parseSkill } from './gearRules';
import { toolMixin } from './mixin';
import { SKILLS, skillOfCode } from './skillTable';

/**
 * The numbers of a unit's skills by skill id, usually [chance, value]. "modAtk" and "modAtkSpeed" have [weapon family,
 * percent], "modAtkGiddy" has [weapon family, chance, seconds], and "lArmor" has [percent of health, value]. "atkGiddy"
 * is split into "atkGiddy_melee" and "atkGiddy_lr".
 */
export type NumbersBySkill = Readonly<Record<string, SkillNumbers | undefined>>;
export type PropSkills = Readonly<Record<string, readonly SkillEntry[] | undefined>>;
/**
 * Additional effects of strengthened skills: a shorter charging time for laser beams, a longer range for sword waves.
 */
export interface LaserAndWaveBonuses {
  laserBulletBuff?: number;
  swordQiBuff?: number;
}

/** Stun chance of melee hits relative to that of shots. */
const MELEE_STUN_FACTOR = 5;

/** The prop that gives the skill, or 0. */
const propOf = ({ ojbId = 0 }: SkillEntry): number => ojbId;

/** Adds a skill to a unit's list and combines it according to its `merge`. Doesn't change the given entry. */
function mergeSkill(list: SkillEntry[], skill: SkillEntry): void {
  const { skillId, sB, sG, sO = 0 } = skill;
  const ojbId = propOf(skill);
  const findMatch = (isLike: (known: SkillEntry) => boolean): SkillEntry | undefined =>
    list.find((known) => known.skillId === skillId && isLike(known));
  let existing: SkillEntry | undefined;
  switch (SKILLS[skillId]?.merge) {
    case 'sum':
      existing = findMatch(() => true);
      if (!existing) return void list.push({ skillId, sB, sG });
      existing.sB += sB;
      existing.sG += sG;
      return;
    case 'best':
      existing = findMatch(() => true);
      if (!existing) return void list.push({ skillId, sB, sG });
      existing.sB = Math.max(existing.sB, sB);
      existing.sG = Math.max(existing.sG, sG);
      return;
    case 'byWeapon':
      existing = findMatch((x) => x.sB === sB);
      if (!existing) return void list.push({ skillId, sB, sG });
      existing.sG += sG;
      return;
    case 'each':
      return void list.push({ skillId, sB, sG });
    case 'keepProp':
      return void list.push({ skillId, sB, sG, ojbId });
    case 'keepThird':
      return void list.push({ skillId, sB, sG, sO });
    case 'raisesChance':
      existing = findMatch((x) => x.sG === sG && propOf(x) === ojbId);
      if (!existing) return void list.push({ skillId, sB, sG, ojbId });
      existing.sB += sB;
      return;
    case 'raisesPower':
      existing = findMatch((x) => x.sB === sB && propOf(x) === ojbId);
      if (!existing) return void list.push({ skillId, sB, sG, ojbId });
      existing.sG += sG;
      return;
    case 'raisesBoth':
      existing = findMatch((x) => x.sB === sB);
      if (!existing) return void list.push({ skillId, sB, sG, sO });
      existing.sG += sG;
      existing.sO = (existing.sO ?? 0) + sO;
  }
}

/** Raises the chance and duration of "modAtkGiddy". Its numbers are [weapon family, chance, seconds]. */
function strengthenStuns(list: readonly SkillEntry[], { sG, sO = 0 }: Readonly<SkillEntry>): void {
  for (const skill of list) {
    if (skill.skillId !== 'modAtkGiddy') continue;
    skill.sG += sG;
    skill.sO = (skill.sO ?? 0) + sO;
  }
}

/**
 * Combines the skills of gear, zombie cards, props and refined stats, and returns their descriptions. The rules are in
 * `SKILLS`.
 */
export const skills = toolMixin({
  getAllSkillBuffDt(lists: readonly (readonly SkillEntry[])[]): SkillEntry[] {
    const merged: SkillEntry[] = [];
    for (const list of lists) for (const skill of list) mergeSkill(merged, skill);
    return merged;
  },

  /** Percentage and points that a skill adds to a stat. */
  getSkillNumBuff(skillId: string, list: readonly SkillEntry[]): [percent: number, points: number] {
    const skill = list.find((entry) => entry.skillId === skillId);
    return skill ? [skill.sB, skill.sG] : [0, 0];
  },

  /**
   * Applies skills that strengthen other skills. Changes the given list, which must already be merged. An amplifier
   * from a prop strengthens only skills of the same prop. Other amplifiers don't strengthen skills of props.
   * "skillAllBuff" ignores the source.
   */
  getSkillRatioBuff(list: SkillEntry[]): [list: SkillEntry[], extras: LaserAndWaveBonuses] {
    const extras: LaserAndWaveBonuses = {};
    for (const amplifier of list) {
      const kind = SKILLS[amplifier.skillId]?.merge;
      if (kind !== 'raisesChance' && kind !== 'raisesPower' && kind !== 'raisesBoth') continue;
      const target = skillOfCode(kind === 'raisesChance' ? amplifier.sG : amplifier.sB);
      const amplifiers = target && SKILLS[target].amplifiers;
      if (!amplifiers || !amplifiers[kind]) continue;
      if (target === 'laserBullet' && kind === 'raisesBoth') extras.laserBulletBuff = amplifier.sO;
      if (target === 'swordQi' && kind === 'raisesBoth') extras.swordQiBuff = amplifier.sO;
      if (target === 'atkGiddy' && kind === 'raisesBoth') strengthenStuns(list, amplifier);
      for (const skill of list) {
        if (skill.skillId !== target || (kind !== 'raisesBoth' && propOf(skill) !== propOf(amplifier))) continue;
        if (kind === 'raisesChance') skill.sB += amplifier.sB;
        else if (kind === 'raisesBoth') {
          skill.sB += amplifier.sG;
          if (target !== 'laserBullet' && target !== 'swordQi') skill.sG += amplifier.sO ?? 0;
        } else if (target === 'lArmor') skill.sB += amplifier.sG;
        else skill.sG += amplifier.sG;
        if (amplifiers.once) break;
      }
    }
    return [list, extras];
  },

  /** Groups the numbers of a unit's skills by skill id. */
  getAllSkillIsNeed(list: readonly SkillEntry[]): NumbersBySkill {
    const numbersBySkill: Record<string, number[][]> = {};
    const put = (key: string, ...values: number[]): void => void (numbersBySkill[key] ??= []).push(values);
    for (const { skillId, sB, sG, sO = 0 } of list) {
      if (skillId === 'atkGiddy') {
        put('atkGiddy_melee', sB * MELEE_STUN_FACTOR, sG);
        put('atkGiddy_lr', sB, sG);
      } else if (skillId === 'modAtkGiddy') put(skillId, sB, sG, sO);
      else put(skillId, sB, sG);
    }
    return numbersBySkill;
  },

  /** Groups the skills from props by skill id. */
  getPropSkillIsNeed(list: readonly SkillEntry[]): PropSkills {
    const byId: Record<string, SkillEntry[]> = {};
    for (const { skillId, sB, sG, ojbId } of list) {
      if (ojbId) (byId[skillId] ??= []).push({ skillId, sB, sG, ojbId });
    }
    return byId;
  },

  /** Bonus from a skill that the player has chosen during this run of the endless defence. */
  getEndLessSkillNumBuff(id: number): [percent: number, points: number] {
    const taken = this.gd.mgr_game.endLessSkillList[id];
    return taken ? [taken.pNum, taken.fNum] : [0, 0];
  },

  /** Description of a skill. With `form` 1, returns the shorter description for the page of a prop. */
  getESkillStr(text: string, form = 0): string {
    const { skillId, sB, sG, sO = 0 } = parseSkill(text);
    const skill = SKILLS[skillId];
    const line = (form === 1 && skill?.shortLine) || skill?.line;
    return line?.(sB, sG, sO) ?? '';
  },

  /** Description of a suit: its title and the bonus of each tier. */
  getSuitSkillStr(texts: readonly string[]): [title: string, steps: string[]] {
    const steps: string[] = [];
    texts.forEach((text, i) => {
      const { skillId, sB, sG } = parseSkill(text);
      if (skillId === 'allAtk') steps.push((i ? '/' : '') + (sB > 0 ? `${sB}%` : sG > 0 ? sG : ''));
    });
    return [steps.length ? '近战、远程攻击+' : '', steps];
  },
});
