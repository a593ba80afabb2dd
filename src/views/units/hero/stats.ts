import { computeHeroStats, statSourcesOf, type StatSources } from '../../../center/heroBuild';
import { defines, enums, HERO_SKILLS, heroSkillOf } from '../../../configs';
import { SIDE_FIELDS } from '../shared/sideNames';
import { heroMixin } from './mixin';

const { gameMode, gameWeatherType } = enums;

/** Health factor that makes duels last longer. */
const DUEL_HEALTH_FACTOR = 10;

/**
 * A buff that a pet gives to its side. Kind 0 raises attack, 1 walking and attack speed, 2 critical damage, and 3
 * health.
 */
type PetBuff = readonly [kind: number, value: number];

export const stats = heroMixin({
  /** Returns all data from which the stats are computed. */
  getStatSources(): StatSources {
    return statSourcesOf(this.gd, this.id);
  },

  /** Recomputes all stats. By default, the current health doesn't change. */
  updateRoleDt(health?: number): void {
    const { gd, fighterRules } = this;
    const hp = health ?? this.curRoleDt.hp;
    const { mgr_game } = gd;
    const sources = this.getStatSources();
    const build = computeHeroStats(gd, sources);
    this.crystalBoard = sources.crystalBoard;
    // `teamBonuses` contains the bonuses from cards, props and refining, in this order.
    [, this.propBonuses] = sources.teamBonuses;
    const { stats, mWeaponInfo, lrWeaponInfo } = build;
    this.maxRoleHp = stats.hp * (fighterRules.isDuel ? DUEL_HEALTH_FACTOR : 1);
    this.curRoleDt = { ...stats, hp };
    this.initSpeed = stats.speed;
    this.reduceInjuries = build.reduceInjuries;
    this.mWeaponInfo = mWeaponInfo;
    this.lrWeaponInfo = lrWeaponInfo;
    this.curAllSkillDt = build.skills;
    this.curAllSkillBuffDt = build.laserAndWaveBonuses;
    this.curNeedAllSkillDt = build.numbersBySkill;
    this.curNeedPropSkillDt = build.propSkills;
    this.curAllRoleSkillDt = build.ownSkills;
    // Weapon id 0 means that the hero has no gun. Its row in the table still has a bullet cost, which must not count as
    // the lowest in the party.
    if (lrWeaponInfo.id) mgr_game.setCurMinBulletCost(lrWeaponInfo.cost);

    for (const { id, isPrimary, skillType, sB, sG } of build.ownSkills) {
      // If several heroes have a loot skill, only the best one counts.
      if (skillType === HERO_SKILLS.loot.kind) mgr_game.setColRewardBuff(Math.max(sG, mgr_game.colRewardBuff));
      // The robotic arm and bombs work only as a hero's first skill. Companions can't use them.
      else if (!isPrimary || heroSkillOf(skillType)?.raisesAttack?.[sources.fightsAs] === undefined) continue;
      else if (skillType === HERO_SKILLS.roboticArm.kind) this.isCombAtk = true;
      else if (skillType === HERO_SKILLS.bomb.kind) this.equipBomb(id, sB, sG);
    }
    this.initRoleDt = { ...this.curRoleDt };

    if (this.isRaining()) {
      const attackSpeedFactor = 1 - defines.weatherDt[gameWeatherType.rainyDay - 1][1];
      mWeaponInfo.atkSpeed /= attackSpeedFactor;
      lrWeaponInfo.atkSpeed /= attackSpeedFactor;
    }
    this.changeSpeedNum(this.initSpeed);
    if (!fighterRules.isDuel) gd.addMaxHpByFriend(this.maxRoleHp, this.id);
    if (this.isPlayer) this.improveBandages();
    this.onNewStats();
  },

  /** Applies the leader's skills to the bandages of his side. */
  improveBandages(): void {
    const { mgr_game, gameTool } = this.gd;
    const { bandageSkills, bandageBonus } = SIDE_FIELDS[this.fighterRules.side];
    const { useBandage = [] } = this.curNeedAllSkillDt;
    mgr_game[bandageSkills] = [...useBandage];
    mgr_game[bandageBonus] = gameTool.getSkillNumBuff('replyAdd', this.curAllSkillDt)[0] / 100;
  },

  isRaining(): boolean {
    const { gameModeType, curWeatherType } = this.gd.mgr_game;
    return gameModeType === gameMode.cataclysm && curWeatherType === gameWeatherType.rainyDay;
  },

  upDatePetSkillBuff([kind, value]: PetBuff): void {
    const { curRoleDt, initRoleDt } = this;
    const factor = 1 + value;
    if (kind === 0) {
      curRoleDt.atk1 = initRoleDt.atk1 * factor;
      curRoleDt.atk2 = initRoleDt.atk2 * factor;
    } else if (kind === 1) {
      this.mWeaponInfo.atkSpeed /= factor;
      this.lrWeaponInfo.atkSpeed /= factor;
      curRoleDt.speed *= factor;
      // The buff is part of the normal speed, so that it remains after a slow ends.
      this.initSpeed *= factor;
    } else if (kind === 2) curRoleDt.critDamage += value;
    else if (kind === 3) {
      // The maximum also increases, because bandages and the health bar depend on it.
      curRoleDt.hp *= factor;
      this.maxRoleHp *= factor;
      this.updateHp();
    }
  },
});
