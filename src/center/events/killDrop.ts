import { defines } from '../../configs';
import { hubMixin } from '../hub/mixin';
import { DAY } from '../record';

/** The event in which zombies drop paper cuttings. Its shop stays open for one day after the end. */
export const killDrop = hubMixin({
  initKillRewardStartTime(): void {
    const { start, days } = this.eventRun('killDrop');
    const info = this.mgr_game.killRewardActivityInfo;
    const { serverTime: now, netData } = this;
    info.endTime1 = start + days * DAY;
    info.endTime2 = info.endTime1 + DAY;
    const isOpen = now > start && !this.isSwitchedOff('killDrop');
    info.isStart1 = isOpen && now <= info.endTime1;
    info.isStart2 = isOpen && now <= info.endTime2;
    const { killRewardInfo } = netData;
    if (!info.isStart1 || this.mgr_tool.isToday(killRewardInfo.moneyNumTime, now)) return;
    Object.assign(killRewardInfo, { moneyNumTime: now, moneyNumOneDay: 0 });
    this.sendNetData();
  },

  /** Adds paper cuttings. A negative number spends them. */
  setPartMoneyNum(n: number): void {
    const info = this.netData.killRewardInfo;
    info.partMoney = Math.max(info.partMoney + n, 0);
    this.sendNetData();
  },
  /** Adds to the number of paper cuttings that zombies have dropped today. */
  setMoneyNumOneDay(n: number): void {
    const info = this.netData.killRewardInfo;
    info.moneyNumOneDay = Math.min(info.moneyNumOneDay + n, defines.killRewardMaxMoneyOneDay);
    this.sendNetData();
  },
});
