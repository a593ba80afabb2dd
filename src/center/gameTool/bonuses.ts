import { defines } from '../../configs';
import type { SkillEntry } from '../../libs/payloads';
import { roundUp } from '../../libs/tool/values';
import { computeHeroStats, statSourcesOf } from '../heroBuild';
import { parseSkill } from './gearRules';
import { toolMixin } from './mixin';

/**
 * Bonuses that a collection (cards, props or refining) gives to every hero of a team. Fields whose names end in B are
 * percentages.
 */
export interface BonusTotals {
  mAtk: number;
  mAtkB: number;
  lrAtk: number;
  lrAtkB: number;
  def: number;
  defB: number;
  hp: number;
  hpB: number;
  crit: number;
  critDamage: number;
  dodge: number;
  skillList: SkillEntry[];
  /** Stat bonus of each prop. Some skills of a prop scale with its bonus. */
  props: Record<number, number>;
}

export const emptyBonuses = (): BonusTotals => ({
  mAtk: 0,
  mAtkB: 0,
  lrAtk: 0,
  lrAtkB: 0,
  def: 0,
  defB: 0,
  hp: 0,
  hpB: 0,
  crit: 0,
  critDamage: 0,
  dodge: 0,
  skillList: [],
  props: {},
});

/** Amount by which each successful refining raises a stat. */
const REFINED_PER_SUCCESS: Record<string, number> = { mAtk: 10, lrAtk: 1, hp: 15, def: 1 };

/** Returns the value for the given level. If the list is too short, returns its last value. */
const atLevel = (values: readonly number[], level: number): number => values[Math.min(level, values.length) - 1] ?? 0;
/** Returns the text of each [from, text] entry whose `from` is at most `at`. */
const reached = (list: readonly (readonly [number, string])[], at: number): string[] =>
  list.filter(([from]) => from <= at).map(([, text]) => text);

/** Bonuses of cards, props and refining. The totals are cached and rebuilt when a collection changes. */
export const bonuses = toolMixin({
  /** Called when the game starts, before anything reads the bonuses. */
  initBonuses(): void {
    this.allCardEquipInfo = this.sumCarriedCards();
    this.allPropEquipInfo = this.sumCarriedProps();
    this.allRefineInfo = this.sumRefined();
    this.initAllGetCardInfo();
  },

  /** Updates the maximum health of all heroes after a collection has changed. */
  updateHealth(): void {
    for (const uid of this.getHeroUids()) this.updateRoleEquipDt(uid);
  },

  /** Updates the bonuses of the active cards. */
  initAllSelfCardInfo(): void {
    this.allCardEquipInfo = this.sumCarriedCards();
    this.updateHealth();
  },
  sumCarriedCards(): BonusTotals {
    const { zombCardUseList, zombCardBag } = this.gd.netData;
    const cards = zombCardUseList.filter((card) => zombCardBag[card]);
    return this.sumCards(cards.map((card) => [card, zombCardBag[card].level]));
  },
  /** Adds up the bonuses of cards. Only the last unlocked skill of each card counts. */
  sumCards(cards: readonly (readonly [card: number, level: number])[]): BonusTotals {
    const totals = emptyBonuses();
    for (const [card, level] of cards) {
      const row = this.gd.mgr_table.getT_cardConfig()[card];
      if (!row) continue;
      const { selfAdd, skill } = row;
      totals[selfAdd[0]] += atLevel(selfAdd[1], level);
      const text = reached(skill, level).at(-1);
      if (text) totals.skillList.push(parseSkill(text));
    }
    return totals;
  },

  /** Updates the bonuses of the active props. */
  initAllSelfPropInfo(): void {
    this.allPropEquipInfo = this.sumCarriedProps();
    this.updateHealth();
  },
  sumCarriedProps(): BonusTotals {
    const { propList, curPropListId, propBag } = this.gd.netData;
    const props = (propList[curPropListId] ?? []).filter((prop) => propBag[prop]);
    return this.sumProps(props.map((prop) => [prop, propBag[prop].level, propBag[prop].star]));
  },
  /** Adds up the bonuses of props. Includes every skill that a prop has unlocked with its stars. */
  sumProps(props: readonly (readonly [prop: number, level: number, star: number])[]): BonusTotals {
    const totals = emptyBonuses();
    for (const [prop, level, star] of props) {
      const row = this.gd.mgr_table.getT_propInfoConfig()[prop];
      if (!row) continue;
      const { selfAdd, skill } = row;
      const bonus = roundUp(this.getPropBonus(prop, level, star));
      totals.props[prop] = bonus;
      totals[selfAdd[0]] += bonus;
      for (const text of reached(skill, star)) if (text) totals.skillList.push({ ...parseSkill(text), ojbId: prop });
    }
    return totals;
  },
  /** The bonus that a prop gives to its stat, not rounded. */
  getPropBonus(prop: number, level: number, star: number): number {
    const [, byLevel] = this.gd.mgr_table.getT_propInfoConfig()[prop].selfAdd;
    return atLevel(byLevel, level) * (1 + (star - 1) * defines.propStarUpNum);
  },
  /** Strength of a skill that scales with its prop's bonus. 0 if the team doesn't have this skill from this prop. */
  rePropInfo(skill: string, prop: number, ratio: number, side?: BonusTotals): number {
    const { skillList, props } = side ?? this.allPropEquipInfo;
    const isThere = skillList.some(({ skillId, ojbId }) => skillId === skill && ojbId === prop);
    return isThere ? roundUp(props[prop] * ratio) : 0;
  },

  initAllRefineInfo(): void {
    this.allRefineInfo = this.sumRefined();
    this.updateHealth();
  },
  sumRefined(): BonusTotals {
    const stats = Object.values(this.gd.netData.refineInfo);
    const successes = stats.map(({ id, refineSuccessNum }) => [id, refineSuccessNum] as const);
    return this.sumRefining(successes, this.getRefined());
  },
  /** Adds up the bonuses of refined stats and refined skills. */
  sumRefining(
    refined: readonly (readonly [refineId: number, successes: number])[],
    skills: readonly (readonly [skill: number, value: number])[],
  ): BonusTotals {
    const totals = emptyBonuses();
    const tables = this.gd.mgr_table;
    for (const [refineId, successes] of refined) {
      const row = tables.getT_refineConfig()[refineId];
      if (!row) continue;
      totals[row.selfAdd[0]] += this.getRefineBonus(refineId, successes);
    }
    for (const [skill, value] of skills) {
      const text = tables.getT_refineSkillConfig()[skill]?.skillStr.replace('x', String(value));
      if (text) totals.skillList.push(parseSkill(text));
    }
    return totals;
  },
  /** The stat bonus after the given number of successful refinings. */
  getRefineBonus(refineId: number, successes: number): number {
    const [stat, base] = this.gd.mgr_table.getT_refineConfig()[refineId].selfAdd;
    return Math.ceil(base + successes * (REFINED_PER_SUCCESS[stat] ?? 0));
  },
  /** The refined skills of all stats in slot order. Ignores the slots after a stat's first empty slot. */
  getRefined(): [skill: number, value: number][] {
    return Object.values(this.gd.netData.refineInfo).flatMap(({ slotInfo }) => {
      const slots = Object.values(slotInfo);
      const end = slots.findIndex(({ skillId }) => !skillId);
      return slots
        .slice(0, end < 0 ? undefined : end)
        .map(({ skillId, skillNum }): [number, number] => [skillId, skillNum]);
    });
  },
  /** Refined skills, each with the sum of its values. */
  initRefineSkill(): [skill: number, sum: number][] {
    const sums = new Map<number, number>();
    for (const [skill, value] of this.getRefined()) sums.set(skill, (sums.get(skill) ?? 0) + value);
    return [...sums];
  },

  /** Updates the bonuses for owning cards, active or not. */
  initAllGetCardInfo(): void {
    const before = this.zombCardGetInfo[3];
    this.zombCardGetInfo = this.sumBonusesForOwning(this.gd.netData.zombCardBag);
    if (this.zombCardGetInfo[3] !== before) this.updateHealth();
  },
  /** Bonuses for owning these cards: melee attack, ranged attack, defence, health. */
  sumBonusesForOwning(cards: object): number[] {
    const rows = Object.keys(cards).map((card) => this.gd.mgr_table.getT_cardConfig()[card].getAdd.split('_'));
    return ['mAtk', 'lrAtk', 'def', 'hp'].map((stat) =>
      rows.reduce((sum, [raised, amount]) => sum + (raised === stat ? Number(amount) : 0), 0),
    );
  },
  /** A bonus that starts at `step` and grows by `step` every `days` days, up to `max`. */
  getPvPBuffNumByDay(day: number, days: number, step: number, max: number): number {
    return Math.min((Math.floor((day - 1) / days) + 1) * step, max);
  },

  /** Recalculates a hero's maximum health from his gear and all collections. */
  updateRoleEquipDt(uid: number): void {
    this.gd.addMaxHpByFriend(computeHeroStats(this.gd, statSourcesOf(this.gd, uid)).stats.hp, uid);
  },
});
