import { defines, enums, HERO_SKILLS, heroSkillOf, type EnumValue } from '../../configs';
import { roundUp } from '../../libs/tool/values';
import type { HeroRecord } from '../record';
import { toolMixin } from './mixin';

/** A hero's stats, not rounded. */
export interface RoleStats {
  id: number;
  name: string;
  /** Before breakthroughs, each of which adds five. */
  maxLevel: number;
  hp: number;
  /** Melee and ranged attack. */
  atk1: number;
  atk2: number;
  def: number;
  speed: number;
  /** Percent; so is `dodge`. */
  crit: number;
  /** Multiplier. */
  critDamage: number;
  dodge: number;
  /** Strength in a workshop. */
  work: number;
  info: string;
  foodCost: number;
  skillList: readonly number[];
}

/** Percent and flat bonus. */
export type Bonus = [percent: number, flat: number];

export type HeroState = EnumValue<'roleHeadType'>;

/** Best quality of a hero. */
export const SSR = 3;
/** Stars of a quality; the best quality has more. */
export const STARS_PER_QUALITY = 5;
const TOP_STAR = 10;
/** Companions in the party of the main line. */
export const PARTY_SIZE = 3;

const { roleHeadType } = enums;

/** Ratio for levels of that decade (10 to 19 are 1); outside the list the first one. */
const ratioOf = (ratios: readonly number[], decade: number): number => ratios[decade] ?? ratios[0];
/** Texts of a worker's skill, by the type of workshop. */
const WORK_TEXTS: Partial<Record<number, string>> = {
  3: '食品产出增加',
  4: '金钱产出增加',
  5: '子弹产出增加',
  6: '材料产出增加',
};

export const heroRules = toolMixin({
  /** The hero with one more star. Below the best quality a sixth star becomes the next quality with one star. */
  withNextStar(hero: HeroRecord): HeroRecord {
    const rises = hero.curQuality < SSR && hero.star >= STARS_PER_QUALITY;
    return rises ? { ...hero, star: 1, curQuality: hero.curQuality + 1 } : { ...hero, star: hero.star + 1 };
  },
  hasAllStars({ curQuality, star }: HeroRecord): boolean {
    return curQuality === SSR && star >= TOP_STAR;
  },

  /** A skin changes name, description and skills, never the numbers. */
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

  /** Gold for the next level. */
  getRoleUpLevelCost(level: number): number {
    return Math.ceil(level * ratioOf(defines.roleLevelCostRatio, Math.floor(level / 10)) * 500);
  },

  /** Manuals for the next level, from level 50 on. */
  getRoleBreakUpLevelCost(level: number): number {
    return Math.ceil(level * ratioOf(defines.roleLevelBreakCostRatio, Math.floor(level / 10) - 5));
  },

  /** Adds the bonuses of the title in use, written like "lrAtkB_3". */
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

  // Hero skills outside the fight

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

  /** Percent that the hero's skill adds to the rewards of a kill. */
  getKillRewardBuff(quality: number, uid: number): number {
    for (const { type, numbers } of this.getUnlockedSkills(uid, quality))
      if (type === HERO_SKILLS.killReward.kind) return numbers[1];
    return 0;
  },

  /** Percent that the companion's skill adds to the output of a workshop of that type. */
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
   * A hero's skills up to the first locked one, with the numbers of his breakthrough; `numbers[0]` is the skill's id.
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

  /** What a worker of that strength adds to a workshop; `output` is that of its first level. */
  getBuildWorkByRoleWord(work: number, output: number): number {
    return roundUp(0.005 * work * output);
  },

  /** What a worker's skill adds to a workshop of that type, in words without its number. */
  getRSkillStrByType(building: number): string {
    return WORK_TEXTS[building] ?? '';
  },

  // What each hero is doing

  /** The player's own hero always goes along. */
  getHeroState(uid: number): HeroState {
    if (!uid) return roleHeadType.follow;
    const { hp, workBuildId } = this.gd.heroOf(uid);
    if (hp <= 0) return roleHeadType.death;
    if (this.gd.netData.followFriends.includes(uid)) return roleHeadType.follow;
    if (workBuildId) return roleHeadType.work;
    return this.getDefenseLine(uid) ? roleHeadType.defense : roleHeadType.normal;
  },
  /** 1 north, 2 east, 0 none. */
  getDefenseLine(uid: number): number {
    const { northLines, eastLines } = this.gd.netData;
    return northLines.includes(uid) ? 1 : eastLines.includes(uid) ? 2 : 0;
  },

  // Order of lists

  /** The player's own hero, then all companions in the order of their numbers. */
  getHeroUids(): number[] {
    return [0, ...Object.keys(this.gd.netData.friendInfo).map(Number)];
  },
  /** Larger comes first: by level, quality, stars and id; the player's own hero before all others. */
  getHeroSortKeyWithoutFavourites(uid: number): number {
    const { id, level, curQuality, star } = this.gd.heroOf(uid);
    return this.getSortNumByRole(curQuality + star / 10, level, id, uid ? 0 : defines.roleSortNum[2]);
  },
  isFavouriteHero(uid: number): boolean {
    return this.gd.netData.concernRole.includes(uid);
  },
  /** The same, with favourites before everybody else. */
  getHeroSortKey(uid: number): number {
    return this.getHeroSortKeyWithoutFavourites(uid) + (this.isFavouriteHero(uid) ? defines.roleSortNum[4] : 0);
  },

  /** The order in which the gear screen steps through the heroes. */
  initRoleChangeList(): void {
    this.roleChangList = this.getHeroUids().map((uId) => ({ uId, sort: this.getHeroSortKey(uId) }));
    this.roleChangList.sort((a, b) => b.sort - a.sort);
  },

  /** Moves a hero in that order when he has become a favourite (1) or no longer is one (0). */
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
