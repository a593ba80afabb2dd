import { defines, enums } from '../../configs';
import { roundUp } from '../../libs/tool/values';
import { gamePart } from './part';

const { gameMode, task, topValueType } = enums;

/** Modes whose teams lose who falls. */
const WOUNDED_TEAMS = [gameMode.cataclysm, gameMode.bossTest, gameMode.newYearBossTest];

/** Healing with food in the camp. */
export const treatment = gamePart({
  /** Food that makes everybody whole again, or the one who is named. */
  getTreatCost(...uids: number[]): number {
    const { gd } = this;
    const missing = (uids.length ? uids : gd.gameTool.getHeroUids()).reduce((sum, uid) => {
      const { hp, maxHp } = gd.heroOf(uid);
      return sum + (1 - hp / maxHp);
    }, 0);
    return roundUp(missing / defines.treatHpCost);
  },

  /** As far as the food goes. */
  treatOne(uid: number): void {
    const { gd } = this;
    const { hp, maxHp } = gd.heroOf(uid);
    const cost = this.getTreatCost(uid);
    const paid = Math.min(cost, gd.getTopValueNumByType(topValueType.food));
    gd.costTopValue(paid, topValueType.food);
    gd.addHpByFriend(paid < cost ? hp + paid * defines.treatHpCost * maxHp : maxHp, uid);
    if (hp <= 0) this.comeBack(uid);
    this.countTreatment();
  },

  /** Everybody is whole again. */
  treatAll(): void {
    const { gd } = this;
    gd.costTopValue(this.getTreatCost(), topValueType.food);
    for (const uid of gd.gameTool.getHeroUids()) {
      gd.addHpByFriend(gd.heroOf(uid).maxHp, uid);
      this.comeBack(uid);
    }
    this.countTreatment();
  },

  /** Whoever had fallen out of a team takes his place in it. */
  comeBack(uid: number): void {
    if (!uid) return;
    this.gd.isAutoLoadFollow(uid);
    for (const mode of WOUNDED_TEAMS) this.gd.isGameModeAutoLoadFollow(mode, uid);
  },

  countTreatment(): void {
    if (this.gd.netData.taskRecord.type === task.treatRole) this.gd.addTaskRecordNum(1);
  },

  /** On coming home. */
  autoTreatMent(): void {
    const cost = this.getTreatCost();
    if (cost <= 0) return;
    if (this.gd.getTopValueNumByType(topValueType.food) < cost) {
      this.showTip('食物不足，自动治疗失败！');
      return;
    }
    this.treatAll();
    this.showTip('自动治疗成功！');
  },
});
