import { defines } from '../../configs';
import type { SkillEntry } from '../../libs/payloads';
import type { HeroRecord } from '../record';
import { parseSkill } from './gearRules';
import { toolPart } from './part';

/** What a collection gives every hero of a side. Names ending in B are percents. */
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
}

export const newTotals = (): BonusTotals => ({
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
});

/** What each success adds to a line of refining. */
const REFINED: Record<string, number> = { mAtk: 10, lrAtk: 1, hp: 15, def: 1 };
/** Kind of the hero skill that grows with the days. */
const GROWTH = 7;
/** Cells of this kind give health: in thousandths, by the crystal's quality from 1. */
const HEALTH_CELL = 1;
const CELL_HEALTH = [2, 3, 5, 8, 15, 30];

/** The texts that are reached in a list of [from, text]. */
const reached = (list: readonly (readonly [number, string])[], at: number): string[] =>
  list.filter(([from]) => from <= at).map(([, text]) => text);

/** Bonuses of cards, props and refining. The totals are kept; whoever changes a collection has them built anew. */
export const bonuses = toolPart({
  /** At every start, before anybody asks. */
  initBonuses(): void {
    this.initAllSelfCardInfo();
    this.initAllSelfPropInfo();
    this.initAllRefineInfo();
    this.initAllGetCardInfo();
  },

  initAllSelfCardInfo(): void {
    const { zombCardUseList, zombCardBag } = this.gd.netData;
    const cards = zombCardUseList.filter((card) => zombCardBag[card]);
    this.allCardEquipInfo = this.sumCards(cards.map((card) => [card, zombCardBag[card].level]));
  },
  /** Of each card only the last skill that its level reaches. */
  sumCards(cards: readonly (readonly [card: number, level: number])[]): BonusTotals {
    const totals = newTotals();
    for (const [card, level] of cards) {
      const { selfAdd, skill } = this.gd.mgr_table.getT_cardConfig()[card];
      totals[selfAdd[0]] += selfAdd[1][level - 1];
      const text = reached(skill, level).at(-1);
      if (text) totals.skillList.push(parseSkill(text));
    }
    return totals;
  },

  initAllSelfPropInfo(): void {
    const { propList, curPropListId, propBag } = this.gd.netData;
    const props = (propList[curPropListId] ?? []).filter((prop) => propBag[prop]);
    this.allPropEquipInfo = this.sumProps(props.map((prop) => [prop, propBag[prop].level, propBag[prop].star]));
  },
  /** Of each prop all skills that its stars reach. */
  sumProps(props: readonly (readonly [prop: number, level: number, star: number])[]): BonusTotals {
    const totals = newTotals();
    for (const [prop, level, star] of props) {
      const { selfAdd, skill } = this.gd.mgr_table.getT_propInfoConfig()[prop];
      totals[selfAdd[0]] += this.getPropStat(prop, level, star);
      for (const text of reached(skill, star)) if (text) totals.skillList.push({ ...parseSkill(text), ojbId: prop });
    }
    return totals;
  },
  getPropStat(prop: number, level: number, star: number): number {
    const { selfAdd } = this.gd.mgr_table.getT_propInfoConfig()[prop];
    return Math.ceil(selfAdd[1][level - 1] * (1 + (star - 1) * defines.propStarUpNum));
  },
  /** Some skills of a prop are as strong as the prop itself. */
  rePropInfo(skill: string, prop: number, ratio: number): number {
    const { skillList } = this.allPropEquipInfo;
    const owned = this.gd.netData.propBag[prop];
    if (!owned || !skillList.some(({ skillId, ojbId }) => skillId === skill && ojbId === prop)) return 0;
    return Math.ceil(this.getPropStat(prop, owned.level, owned.star) * ratio);
  },

  initAllRefineInfo(): void {
    const totals = newTotals();
    const tables = this.gd.mgr_table;
    for (const { id, refineSuccessNum, slotInfo } of Object.values(this.gd.netData.refineInfo)) {
      const [stat, base] = tables.getT_refineConfig()[id].selfAdd;
      totals[stat] += Math.ceil(base + refineSuccessNum * REFINED[stat]);
      for (const { skillId, skillNum } of Object.values(slotInfo)) {
        if (!skillId) break;
        const text = tables.getT_refineSkillConfig()[skillId].skillStr.replace('x', String(skillNum));
        if (text) totals.skillList.push(parseSkill(text));
      }
    }
    this.allRefineInfo = totals;
  },
  /** Summed values of the refined skills, for the list of bonuses. */
  initRefineSkill(): [skill: number, sum: number][] {
    const sums = new Map<number, number>();
    for (const { slotInfo } of Object.values(this.gd.netData.refineInfo)) {
      for (const { skillId, skillNum } of Object.values(slotInfo)) {
        if (!skillId) break;
        sums.set(skillId, (sums.get(skillId) ?? 0) + skillNum);
      }
    }
    return [...sums];
  },

  /** Owning a card is worth something, too. More health is felt at once. */
  initAllGetCardInfo(): void {
    const before = this.zombCardGetInfo[3];
    const order = ['mAtk', 'lrAtk', 'def', 'hp'];
    this.zombCardGetInfo = [0, 0, 0, 0];
    for (const card of Object.keys(this.gd.netData.zombCardBag)) {
      const [stat, amount] = this.gd.mgr_table.getT_cardConfig()[card].getAdd.split('_');
      const place = order.indexOf(stat);
      if (place >= 0) this.zombCardGetInfo[place] += Number(amount);
    }
    if (this.zombCardGetInfo[3] === before) return;
    for (const uid of [0, ...Object.keys(this.gd.netData.friendInfo).map(Number)]) this.updateRoleEquipDt(uid);
  },

  /** Growth that comes every so many days, up to a limit; the first step is there from the first day on. */
  getBuffNumByDay(days: number, step: number, most: number): number {
    return this.getPvPBuffNumByDay(Math.floor(this.gd.netData.surviveDay), days, step, most);
  },
  getPvPBuffNumByDay(day: number, days: number, step: number, most: number): number {
    return Math.min((Math.floor((day - 1) / days) + 1) * step, most);
  },

  /** Works out a hero's greatest health anew, with all that is worn and collected. */
  updateRoleEquipDt(uid: number): void {
    const { gd } = this;
    const hero = gd.heroOf(uid);
    const { armorBag, helmetBag, beltBag, slugsBag } = gd.netData;
    const [armor, helmet, belt] = [armorBag[hero.armor], helmetBag[hero.helmet], beltBag[hero.belt]];
    const chips = [hero.slug1, hero.slug2].map((key) => gd.mgr_table.getT_slugInfoConfig()[slugsBag[key]?.type ?? 0]);
    const collections = [this.allCardEquipInfo, this.allPropEquipInfo, this.allRefineInfo];

    let flat =
      this.getHeroStats(hero).hp +
      this.getArmorInfoByLevel(armor?.type ?? 0, armor?.level ?? 1).hp +
      this.getHelmetInfoByLevel(helmet?.type ?? 0, helmet?.level ?? 1).hp +
      this.getBeltInfoByLevel(belt?.type ?? 0, belt?.level ?? 1).hp +
      chips.reduce((sum, chip) => sum + chip.hp, 0) +
      this.zombCardGetInfo[3];
    let percent = 0;
    for (const { hp, hpB } of collections) {
      flat += hp;
      percent += hpB;
    }
    const skills = [this.getGearSkills(hero), this.getSuitSkillByRole(uid), ...collections.map((c) => c.skillList)];
    for (const { sB, sG } of skills.flat().filter(({ skillId }) => skillId === 'hp')) {
      percent += sB;
      flat += sG;
    }
    for (const { type, numbers } of this.getUnlockedSkills(uid, hero.curQuality)) {
      if (type === GROWTH) percent += this.getBuffNumByDay(numbers[1], numbers[2], numbers[3]);
    }
    gd.addMaxHpByFriend(flat * (1 + percent / 100) * (1 + this.getCrystalHealth(hero) / 1000), uid);
  },

  /** Skills of the eight pieces that a hero wears. */
  getGearSkills(hero: HeroRecord): SkillEntry[] {
    const { slugsBag } = this.gd.netData;
    const rows = this.gd.mgr_table.getT_slugInfoConfig();
    const chips = [hero.slug1, hero.slug2].flatMap((key) => rows[slugsBag[key]?.type] ?? []);
    return [...this.getWornGear(hero), ...chips].flatMap(({ eMode, quality }) => this.getCurSkillNum(eMode, quality));
  },

  /** Health of the crystal board in use, in thousandths. A full board counts twice. */
  getCrystalHealth({ crystalBag, crystalBag2, crystalBag3, curSelectCrystalBag }: HeroRecord): number {
    const { equipCrystal, isFullCharge } = [crystalBag, crystalBag2, crystalBag3][curSelectCrystalBag - 1];
    const points = equipCrystal.reduce((sum, { quality, crystalDt }) => {
      return sum + crystalDt.filter((cell) => cell.attribute === HEALTH_CELL).length * CELL_HEALTH[quality - 1];
    }, 0);
    return isFullCharge ? points * 2 : points;
  },
});
