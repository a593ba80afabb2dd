import { defines, enums } from '../../configs';
import { gamePart } from './part';

const { gameMode, task, topValueType } = enums;

/** Healing with food in the camp. */
export const treatment = gamePart({
  /** Food that makes everybody whole again. */
  getTreatCost(): number {
    const { playerInfo, friendInfo } = this.gd.netData;
    const missing = [playerInfo, ...Object.values(friendInfo)].reduce((sum, { hp, maxHp }) => sum + 1 - hp / maxHp, 0);
    return Math.ceil(missing / defines.treatHpCost);
  },

  /** Everybody is whole again; whoever had fallen out of a team takes his place in it. */
  treatAll(): void {
    const { gd } = this;
    gd.costTopValue(this.getTreatCost(), topValueType.food);
    for (const uid of [0, ...Object.keys(gd.netData.friendInfo).map(Number)]) {
      gd.addHpByFriend(gd.heroOf(uid).maxHp, uid);
      if (!uid) continue;
      gd.isAutoLoadFollow(uid);
      for (const mode of [gameMode.cataclysm, gameMode.bossTest, gameMode.newYearBossTest]) {
        gd.isGameModeAutoLoadFollow(mode, uid);
      }
    }
    if (gd.netData.taskRecord.type === task.treatRole) gd.addTaskRecordNum(1);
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
