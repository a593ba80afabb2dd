import { defines, enums } from '../../configs';
import { env } from '../../engine';
import type { HeroDrawResult } from '../../libs/payloads';
import { randomInArray } from '../../libs/tool/values';
import { pickByWeight } from '../gameTool/random';
import { SSR } from '../gameTool/heroRules';
import { hubMixin } from './mixin';

const { carnivalTaskType, dayTaskType, sixDayTaskType, task, weekTaskType } = enums;
const SR = 2;
/** This hero is part of the first gift, and can't be drawn until the player has claimed that gift. */
const FIRST_GIFT_HERO = 15;

type Pool = 'pool1' | 'pool2' | 'pool3' | 'pool4' | 'pool5' | 'pool6' | 'pool7';

/**
 * Recruiting of companions. After a certain number of draws without a good hero, the next draw is guaranteed to yield
 * one.
 */
export const recruiting = hubMixin({
  /** Draws heroes and credits them. If the player already owns a hero, the player gets shards instead. */
  recruit(times: number): HeroDrawResult[] {
    this.countRecruiting(times);
    const results: HeroDrawResult[] = [];
    for (let i = 0; i < times; i++) {
      const hero = this.drawHero();
      if (hero) results.push(this.addRecruit(hero));
    }
    this.sendSpecialSave();
    return results;
  },

  /** Draws a hero and returns the hero's id, or 0 if the pool is empty. In that case, a guaranteed draw is lost. */
  drawHero(): number {
    const { netData, mgr_table } = this;
    const row = mgr_table.getT_roleGachaConfig()[1];
    let drawsSinceSSR = netData.roleGachaNum + 1;
    let drawsSinceSR = netData.roleGachaNum2 + 1;
    let poolName: Pool | 'floorPool' | 'floorPool2';
    if (drawsSinceSSR >= defines.roleGachaMaxReward) {
      poolName = 'floorPool';
      drawsSinceSSR = 0;
      this.setRoleGachaNum(0);
      this.setRoleGachaNum2(0);
    } else if (drawsSinceSR >= defines.roleGachaMaxReward2) {
      poolName = 'floorPool2';
      drawsSinceSR = 0;
      this.setRoleGachaNum2(0);
    } else poolName = `pool${pickByWeight(row.probability) + 1}` as Pool;

    const hero = randomInArray(this.recruitableHeroes(row[poolName]));
    if (!hero) {
      env.error('人物奖池为空：', poolName);
      return 0;
    }
    const { quality } = mgr_table.getT_roleConfig()[hero];
    this.setRoleGachaNum(quality === SSR ? 0 : drawsSinceSSR);
    this.setRoleGachaNum2(quality >= SR ? 0 : drawsSinceSR);
    return hero;
  },

  /**
   * Returns the heroes in a pool that can currently be drawn, or the whole pool if there are none. A player without
   * companions can't draw a copy of the player's own hero.
   */
  recruitableHeroes(pool: readonly number[]): readonly number[] {
    const { firsGiftReward, friendInfo, playerInfo } = this.netData;
    const isAlone = !Object.keys(friendInfo).length;
    const others = pool.filter(
      (hero) => (hero !== FIRST_GIFT_HERO || firsGiftReward >= 1) && (hero !== playerInfo.id || !isAlone),
    );
    return others.length ? others : pool;
  },

  addRecruit(rId: number): HeroDrawResult {
    const rNum = defines.roleGachaNum[this.mgr_table.getT_roleConfig()[rId].quality - 1];
    if (this.gameTool.isHaveRoleInMyself(rId)) {
      this.addRoleSuiPianBag(rId, rNum);
      return { rType: 2, rId, rNum };
    }
    this.addFriend(rId);
    return { rType: 1, rId, rNum };
  },

  countRecruiting(times: number): void {
    if (this.netData.taskRecord.type === task.gachaRole) this.addTaskRecordNum(times);
    this.countTaskInAllEvents(enums.eventTaskType.gachaRole, times);
    this.addTask(0, dayTaskType.gacha, times);
    this.addTask(1, weekTaskType.gacha, times);
    this.addSixDayTask(sixDayTaskType.gachaRole, times);
    this.addCarnivalTask(carnivalTaskType.gachaRole, times);
  },
});
