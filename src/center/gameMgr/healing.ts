import { defines, enums } from '../../configs';
import { roundUp } from '../../libs/tool/values';
import { gameMixin } from './mixin';

const { gameMode, task, topValueType } = enums;

/**
 * Modes in which heroes rejoin their team when they are healed. Currently, only the cataclysm removes fallen heroes
 * from its team.
 */
const MODES_TO_REJOIN = [gameMode.cataclysm, gameMode.bossTest, gameMode.newYearBossTest];

/** Healing with food in the camp. */
export const healing = gameMixin({
  /** Returns the amount of food needed to heal the given heroes fully, or all heroes if none are given. */
  getHealCost(...uids: number[]): number {
    const { gd } = this;
    const missing = (uids.length ? uids : gd.gameTool.getHeroUids()).reduce((sum, uid) => {
      const { hp, maxHp } = gd.heroOf(uid);
      return sum + (1 - hp / maxHp);
    }, 0);
    return roundUp(missing / defines.treatHpCost);
  },

  /** Heals a hero. If there isn't enough food, the hero is only partly healed. */
  healHero(uid: number): void {
    const { gd } = this;
    const { hp, maxHp } = gd.heroOf(uid);
    const cost = this.getHealCost(uid);
    const paid = Math.min(cost, gd.getTopValueNumByType(topValueType.food));
    gd.costTopValue(paid, topValueType.food);
    gd.addHpByFriend(paid < cost ? hp + paid * defines.treatHpCost * maxHp : maxHp, uid);
    if (hp <= 0) this.rejoinTeams(uid);
    this.countHealing();
  },

  /** Heals all heroes fully. The caller must check that there is enough food. */
  healHeroes(): void {
    const { gd } = this;
    gd.costTopValue(this.getHealCost(), topValueType.food);
    for (const uid of gd.gameTool.getHeroUids()) {
      gd.addHpByFriend(gd.heroOf(uid).maxHp, uid);
      this.rejoinTeams(uid);
    }
    this.countHealing();
  },

  /** Puts a healed hero back into the teams that he had to leave. */
  rejoinTeams(uid: number): void {
    if (!uid) return;
    this.gd.isAutoLoadFollow(uid);
    for (const mode of MODES_TO_REJOIN) this.gd.isGameModeAutoLoadFollow(mode, uid);
  },

  countHealing(): void {
    if (this.gd.netData.taskRecord.type === task.treatRole) this.gd.addTaskRecordNum(1);
  },

  /** Heals all heroes. If there isn't enough food, a toast says so and no hero is healed. */
  autoTreatMent(): void {
    const cost = this.getHealCost();
    if (cost <= 0) return;
    if (this.gd.getTopValueNumByType(topValueType.food) < cost) {
      this.showTip('食物不足，自动治疗失败！');
      return;
    }
    this.healHeroes();
    this.showTip('自动治疗成功！');
  },
});
