import { env } from '../../engine';
import { drawReward } from '../gameTool/rewards';
import { hubPart } from '../hub/part';
import { rowAt } from './turnTable';

/** A reward that was drawn: common (0) or great (1). */
export interface Drawn {
  type: number;
  id: number;
  num: number;
  rewardType: 0 | 1;
}

/** The new-year key draw. Its screen counts draws, keys and coins. */
export const keyDraw = hubPart({
  initOpenBoxTwo(): void {
    // The first day is open from the start.
    this.netData.openBoxTwoInfo.lastLoginTime ||= this.serverTime;
    this.initOpenBoxTwoReward();
  },

  /** What the tables offer after so many draws. */
  initOpenBoxTwoReward(): void {
    const rows = this.mgr_table.getT_openBoxTwoConfig();
    const row = rows[rowAt(rows, this.netData.openBoxTwoInfo.drawNum)];
    const sign = this.mgr_table.getT_openBoxTwoSignConfig()[1];
    if (!row || !sign) return;
    Object.assign(this.mgr_game.openBoxTwoActiveDt, {
      reward: { 0: row.commonReward, 1: row.supperReward },
      supperConfig: row.supperConfig,
      signReward: sign.freeReward,
      signBuyReward: Object.fromEntries(sign.moneyReward.map((rewards, i) => [i + 1, rewards])),
    });
  },

  selectOpenBoxTwoReward(): Drawn {
    this.initOpenBoxTwoReward();
    const { reward, supperConfig } = this.mgr_game.openBoxTwoActiveDt;
    const rewardType = env.random() < supperConfig ? 1 : 0;
    const { cType, cId, cNum } = drawReward(reward[rewardType]);
    return { type: cType, id: cId, num: cNum, rewardType };
  },
});
