import { defines, enums, HERO_SKILLS, heroSkillOf, type EnumValue } from '../../configs';
import { roundUp } from '../../libs/tool/values';
import type { HeroRecord } from '../record';
import { toolMixin } from './mixin';

/** A hero's stats, not rounded. */
export interface RoleStats {
  id: number;
  name: string;
  /** Maximum level without breakthroughs. Each breakthrough adds five levels. */
  maxLevel: number;
  hp: number;
  /** Melee attack. `atk2` is the ranged attack. */
  atk1: number;
  atk2: number;
  def: number;
  speed: number;
  /** Chance of a critical hit in percent. `dodge` is also a percentage. */
  crit: number;
  /** Factor by which a critical hit multiplies the attack. */
  critDamage: number;
  dodge: number;
  /** Strength as a worker in a workshop. */
  work: number;
  info: string;
  foodCost: number;
  skillList: readonly number[];
}

export type Bonus = [percent: number, flat: number];

export type HeroState = EnumValue<'roleHeadType'>;

/** The best quality of a hero. */
export const SSR = 3;
/** Number of stars per quality. The best quality has more. */
export const STARS_PER_QUALITY = 5;
const TOP_STAR = 10;
/** Maximum number of companions in the party. */
export const PARTY_SIZE = 3;

const { roleHeadType } = enums;

/** Returns the price ratio for a group of ten levels, such as 10 to 19. Groups outside the list use the first ratio. */
const ratioOf = (ratios: readonly number[], decade: number): number => ratios[decade] ?? ratios[0];
/** Descriptions of a worker's skill by type of workshop. */
const WORK_TEXTS: Partial<Record<number, string>> = {
  3: '食品产出增加',
  4: '金钱产出增加',
  5: '子弹产出增加',
  6: '材料产出增加',
};

export const heroRules = toolMixin({
  /**
   * Returns the hero with one more star. Below the best quality, a sixth star becomes the first star of the next
   * quality.
   */
  withNextStar(hero: HeroRecord): HeroRecord {
    const rises = hero.curQuality < SSR && hero.star >= STARS_PER_QUALITY;
    return rises ? { ...hero, star: 1, curQuality: hero.curQuality + 1 } : { ...hero, star: hero.star + 1 };
  },
  hasAllStars({ curQuality, star }: HeroRecord): boolean {
    return curQuality === SSR && star >= TOP_STAR;
  },

  /** A skin changes the name, description and skills, but not the stats. */
  getRoleInfoByLevelAndStar(id: number, level: number, quality: number, star: number, skin = 0): RoleStats {
    const tables = this.gd.mgr_table;
    const row = tables.getT_roleConfig()[id];
    const qualityRow = tables.getT_roleQualityConfig()[quality];
    const { name, info, skillList } = skin ? tables.getT_roleSkinConfig()[skin] : row;
    const index = level - 1;
    const factor = (list: number[][]): number => list[row.quality - 1][star - 1];
    return {
      id: row.id,
      name,
      maxLevel: row.maxLevel,
      hp: row.hp[index] * factor(qualityRow.hp),
      atk1: row.atk1[index] * factor(qualityRow.mAtk),
      atk2: row.atk2[index] * factor(qualityRow.lrAtk),
      def: row.def[index] * factor(qualityRow.def),
      speed: row.speed[index],
      crit: row.crit[index],
      critDamage: row.critDamage[index],
      dodge: row.dodge[index],
      work: row.work[index] * qualityRow.work[star - 1],
      info,
      foodCost: row.foodCost,
      skillList,
    };
  },

  getHeroStats({ id, level, curQuality, star, curUseSkin }: HeroRecord): RoleStats {
    return this.getRoleInfoByLevelAndStar(id, level, curQuality, star, curUseSkin);
  },

  /** Price of the next level in gold. */
  getRoleUpLevelCost(level: number): number {
    return Math.ceil(level * ratioOf(defines.roleLevelCostRatio, Math.floor(level / 10)) * 500);
  },

  /** Price of the next level in manuals. Only levels from 50 on cost manuals. */
  getRoleBreakUpLevelCost(level: number): number {
    return Math.ceil(level * ratioOf(defines.roleLevelBreakCostRatio, Math.floor(level / 10) - 5));
  },

  /** Adds the bonuses of the active title to the given stats. `buffs` contains texts such as "lrAtkB_3". */
  getCurAddBuffByRoleTitle(
    buffs: readonly string[],
    melee: Bonus,
    ranged: Bonus,
    crit: Bonus,
    critDamage: Bonus,
    defence: Bonus,
    dodge: Bonus,
  ): void {
    const targets: Record<string, [bonus: Bonus, part: 0 | 1]> = {
      mAtk: [melee, 1],
      mAtkB: [melee, 0],
      lrAtk: [ranged, 1],
      lrAtkB: [ranged, 0],
      def: [defence, 1],
      defB: [defence, 0],
      crit: [crit, 1],
      critDamage: [critDamage, 1],
      dodge: [dodge, 1],
    };
    for (const text of buffs) {
      const [stat, amount] = text.split('_');
      const [bonus, part] = targets[stat] ?? [];
      if (bonus) bonus[part!] += Number(amount);
    }
  },

  // Hero skills outside combat

  getCurRoleSkillList(uid: number): readonly number[] {
    const { id, curUseSkin } = this.gd.heroOf(uid);
    const tables = this.gd.mgr_table;
    return (curUseSkin ? tables.getT_roleSkinConfig()[curUseSkin] : tables.getT_roleConfig()[id]).skillList;
  },

  getRoleSkillIntroStr(skill: number, sB: number, sG: number, sO: number): string {
    const { name, type } = this.gd.mgr_table.getT_roleSkillConfig()[skill];
    const text = heroSkillOf(type)?.text(sB, sG, sO);
    return text ? `${name}:${text}` : '';
  },

  /** Percentage that the hero's skill adds to the rewards of a kill. */
  getKillRewardBuff(quality: number, uid: number): number {
    for (const { type, numbers } of this.getUnlockedSkills(uid, quality))
      if (type === HERO_SKILLS.killReward.kind) return numbers[1];
    return 0;
  },

  /** Percentage that the companion's skill adds to the output of this type of workshop. */
  getWorkBuffBySkill(building: number, uid: number): number {
    let percent = 0;
    for (const { type, numbers } of this.getUnlockedSkills(uid, this.gd.heroOf(uid).curQuality)) {
      if (type !== HERO_SKILLS.workshop.kind) continue;
      if (numbers[1] !== building) break;
      percent = numbers[2];
    }
    return percent;
  },

  /**
   * A hero's skills before the first locked one. `numbers` starts with the skill's id. The other numbers depend on the
   * hero's breakthroughs.
   */
  getUnlockedSkills(uid: number, quality: number): { type: number; numbers: number[] }[] {
    const rows = this.getCurRoleSkillList(uid).map((id) => this.gd.mgr_table.getT_roleSkillConfig()[id]);
    const locked = rows.findIndex((row) => row.unLockQua > quality);
    const { breakNum } = this.gd.heroOf(uid);
    return (locked < 0 ? rows : rows.slice(0, locked)).map(({ type, skillStr }) => ({
      type,
      numbers: skillStr[breakNum].split('_').map(Number),
    }));
  },

  /** Output that a worker of strength `work` adds to a workshop. `output` is the workshop's output at level 1. */
  getBuildWorkByRoleWord(work: number, output: number): number {
    return roundUp(0.005 * work * output);
  },

  /** Description of the worker skill for this type of workshop, without the percentage. */
  getRSkillStrByType(building: number): string {
    return WORK_TEXTS[building] ?? '';
  },

  // Current activity of each hero

  /** The player's own hero always counts as a member of the party. */
  getHeroState(uid: number): HeroState {
    if (!uid) return roleHeadType.follow;
    const { hp, workBuildId } = this.gd.heroOf(uid);
    if (hp <= 0) return roleHeadType.death;
    if (this.gd.netData.followFriends.includes(uid)) return roleHeadType.follow;
    if (workBuildId) return roleHeadType.work;
    return this.getDefenseLine(uid) ? roleHeadType.defense : roleHeadType.normal;
  },
  /** The hero's line of defence: 1 north, 2 east, 0 none. */
  getDefenseLine(uid: number): number {
    const { northLines, eastLines } = this.gd.netData;
    return northLines.includes(uid) ? 1 : eastLines.includes(uid) ? 2 : 0;
  },

  // Sort order of lists

  /** The player's own hero, followed by all companions in the order of their uids. */
  getHeroUids(): number[] {
    return [0, ...Object.keys(this.gd.netData.friendInfo).map(Number)];
  },
  /**
   * Sort key of a hero. Larger keys are listed first. Sorts by level, quality, stars and id, with the player's own hero
   * at the top.
   */
  getHeroSortKeyWithoutFavourites(uid: number): number {
    const { id, level, curQuality, star } = this.gd.heroOf(uid);
    return this.getSortNumByRole(curQuality + star / 10, level, id, uid ? 0 : defines.roleSortNum[2]);
  },
  isFavouriteHero(uid: number): boolean {
    return this.gd.netData.concernRole.includes(uid);
  },
  /** Sort key of a hero in lists that show favourites first. */
  getHeroSortKey(uid: number): number {
    return this.getHeroSortKeyWithoutFavourites(uid) + (this.isFavouriteHero(uid) ? defines.roleSortNum[4] : 0);
  },

  /** Builds the order in which the gear screen cycles through the heroes. */
  initRoleChangeList(): void {
    this.roleChangList = this.getHeroUids().map((uId) => ({ uId, sort: this.getHeroSortKey(uId) }));
    this.roleChangList.sort((a, b) => b.sort - a.sort);
  },

  /**
   * Moves a hero to his new position in `roleChangList` after the player has marked (1) or unmarked (0) him as a
   * favourite.
   */
  changeRoleListIndex(uid: number, isFavourite: 0 | 1): void {
    const entry = this.roleChangList.find(({ uId }) => uId === uid);
    if (entry) entry.sort += isFavourite ? defines.roleSortNum[4] : -defines.roleSortNum[4];
    this.roleChangList.sort((a, b) => b.sort - a.sort);
  },

  getRoleListIndex(uid: number): number {
    return Math.max(
      this.roleChangList.findIndex(({ uId }) => uId === uid),
      0,
    );
  },
});
