import { defines, enums, type EquipType, type TopValueType } from '../../configs';
import { GEAR_FIELDS } from '../hub/gear';
import type { HeroRecord } from '../record';
import { GEAR_KINDS } from './gearPieces';
import { PARTY_SIZE } from './heroRules';
import { toolMixin } from './mixin';

const { mapType, topValueType: item } = enums;
/** Number of levels that each breakthrough adds to the level cap. */
const LEVELS_PER_BREAK = 5;

export type Price = readonly (readonly [type: TopValueType, amount: number])[];

/** Prices for improving heroes, and badges for heroes, cards and equipped gear that can be improved. */
export const heroGrowth = toolMixin({
  allHeroes(): HeroRecord[] {
    const { playerInfo, friendInfo } = this.gd.netData;
    return [playerInfo, ...Object.values(friendInfo)];
  },

  /** The maximum level of a hero before his next breakthrough. */
  getLevelCap({ id, breakNum }: HeroRecord): number {
    return this.gd.mgr_table.getT_roleConfig()[id].maxLevel + LEVELS_PER_BREAK * breakNum;
  },
  getLevelPrice(level: number): Price {
    const gold = [item.gold, this.getRoleUpLevelCost(level)] as const;
    return level < defines.firstLevelWithManuals
      ? [gold]
      : [gold, [item.breakUpLevelItem, this.getRoleBreakUpLevelCost(level)]];
  },
  getBreakthroughPrice({ level, breakNum }: HeroRecord): Price {
    return level < defines.firstLevelWithManuals
      ? this.getLevelPrice(level)
      : [[item.breakItem, defines.roleBreakCost[breakNum]]];
  },
  canAfford(price: Price): boolean {
    return price.every(([type, amount]) => this.gd.getTopValueNumByType(type) >= amount);
  },

  // Levels

  /** Updates the lowest level among heroes below their level cap. It is 0 if all heroes have reached their cap. */
  changeMinLevelRole(): void {
    const belowCap = this.allHeroes().filter((hero) => hero.level < this.getLevelCap(hero));
    this.gd.mgr_game.minLevel_role = belowCap.length ? Math.min(...belowCap.map(({ level }) => level)) : 0;
    this.isHaveRoleCanUpLevel();
  },
  isHaveRoleCanUpLevel(): void {
    const { minLevel_role: level } = this.gd.mgr_game;
    this.updateBadge(
      'isCanUpLevelRole',
      level > 0 && this.canAfford(this.getLevelPrice(level)),
      'onUpdateCanUpLevelRole',
    );
  },
  /** Whether the player can pay for the hero's next level or breakthrough. */
  isCanUpLevelByRoleId(uid: number): boolean {
    const hero = this.gd.heroOf(uid);
    const isBelowCap = hero.level < this.getLevelCap(hero);
    return isBelowCap ? this.canAfford(this.getLevelPrice(hero.level)) : this.isCanBreakRole(hero);
  },

  // Breakthroughs

  isCanBreakRole(hero: HeroRecord): boolean {
    const isAtCap = hero.level >= this.getLevelCap(hero) && hero.breakNum < defines.roleBreakCost.length;
    return isAtCap && this.canAfford(this.getBreakthroughPrice(hero));
  },
  isHaveRoleCanbreak(): void {
    const canBreak = this.allHeroes().some((hero) => this.isCanBreakRole(hero));
    this.updateBadge('isCanBreakRole', canBreak, 'onUpdateCanUpLevelRole');
  },

  // Stars

  /** Whether the player has the shards for the hero's next star or quality. */
  isCanUpStarRole(hero: HeroRecord): boolean {
    const { id, curQuality, star } = hero;
    if (this.hasAllStars(hero)) return false;
    const cost = this.gd.mgr_table.getT_roleQualityConfig()[curQuality].cost[star - 1];
    return (this.gd.netData.roleSuiPianBag[id] ?? 0) >= cost;
  },
  isCanUpStarByRoleId(uid: number): boolean {
    return this.isCanUpStarRole(this.gd.heroOf(uid));
  },
  isHaveRoleCanUpStar(): void {
    const canRise = this.allHeroes().some((hero) => this.isCanUpStarRole(hero));
    this.updateBadge('isCanUpStarRole', canRise, 'onUpdateCanUpStarRole');
  },

  // Equipped gear

  isCanUpLevelEquip(key: number, kind: EquipType): boolean {
    const piece = this.levelInfoOf(kind, key);
    return !!piece && piece.level < piece.cap && this.canAfford(this.getLevelUpPrice(piece, piece.level));
  },
  isCanUpLevelEquipRole(hero: HeroRecord): boolean {
    return GEAR_KINDS.some((kind) => this.isCanUpLevelEquip(hero[GEAR_FIELDS[kind]], kind));
  },
  /** Updates which heroes wear gear that can be levelled up. Runs only in the camp, where the badges are visible. */
  upDateAllCanUpLevelEquipRole(): void {
    const { mgr_game } = this.gd;
    if (mgr_game.curMapType !== mapType.camp) return;
    mgr_game.isCanUpLevelEquipRoleList = this.getHeroUids().filter((uid) =>
      this.isCanUpLevelEquipRole(this.gd.heroOf(uid)),
    );
    this.emit('onUpdateAllCanUpLevelEquipRole');
  },

  // The party, titles, cards

  /** Whether the party has a free place and a companion is available for it. */
  isHaveToFollowRole(): boolean {
    const { friendInfo, followFriends, northLines, eastLines } = this.gd.netData;
    const busy = [...followFriends, ...northLines, ...eastLines];
    if (followFriends.length >= PARTY_SIZE) return false;
    return Object.entries(friendInfo).some(
      ([uid, { hp, workBuildId }]) => hp > 0 && !workBuildId && !busy.includes(Number(uid)),
    );
  },

  isHaveRoleTitleRed(): void {
    const titles = this.gd.mgr_table.getT_roleTitleConfig();
    const isWaiting = Object.entries(this.gd.netData.roleTitleBag).some(
      ([id, { unLockType }]) => unLockType === 1 && !!titles[id]?.reward,
    );
    this.updateBadge('isShowRoleTitleRed', isWaiting, 'onUpdateGetRewardInRoleTitle', true);
  },

  isCanUpLevelCard(id: number | string): boolean {
    const { zombCardBag, zombCardDebrisBag, instituteDNA } = this.gd.netData;
    const row = this.gd.mgr_table.getT_cardConfig()[id];
    const { level } = zombCardBag[id];
    if (!row || level >= row.selfAdd[1].length) return false;
    const [shards, dna] = row.upLevelDt;
    return (zombCardDebrisBag[id] ?? 0) >= shards[level - 1] && instituteDNA >= dna[level - 1];
  },
  isHaveCardUpLevelRed(): void {
    const canRise = Object.keys(this.gd.netData.zombCardBag).some((id) => this.isCanUpLevelCard(id));
    this.updateBadge('isShowCardUpLevelRed', canRise, 'onUpdateCardUpLevelRed', true);
  },
});
