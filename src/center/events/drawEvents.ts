import { DRAW_EVENTS, type DrawEventId } from '../../configs';
import { env } from '../../engine';
import { drawReward } from '../gameTool/rewards';
import { hubMixin } from '../hub/mixin';
import { rowIdAt } from './turnTable';

/** A drawn reward. `rewardType` is 0 for common rewards and 1 for great ones. */
export interface DrawnReward {
  type: number;
  id: number;
  num: number;
  rewardType: 0 | 1;
}

/** Events that are configured in `configs/drawEvents`. Each draw costs a ticket. */
export const drawEvents = hubMixin({
  /** Loads the rewards, which depend on the number of draws that the player has made. */
  initDrawEvent(id: DrawEventId): void {
    const { draws, sign } = this.mgr_table.drawEventTables(id);
    const row = draws[rowIdAt(draws, this.netData[`${DRAW_EVENTS[id].name}Info`].drawNum)];
    if (!row || !sign) return;
    Object.assign(this.mgr_game.drawEventStates[id], {
      reward: { 0: row.commonReward, 1: row.supperReward },
      supperConfig: row.supperConfig,
      signReward: sign.freeReward,
      signBuyReward: Object.fromEntries(sign.moneyReward.map((rewards, i) => [i + 1, rewards])),
    });
  },
  drawFromEvent(id: DrawEventId): DrawnReward {
    this.initDrawEvent(id);
    const { reward, supperConfig } = this.mgr_game.drawEventStates[id];
    const rewardType = env.random() < supperConfig ? 1 : 0;
    const { cType, cId, cNum } = drawReward(reward[rewardType]);
    return { type: cType, id: cId, num: cNum, rewardType };
  },
});
