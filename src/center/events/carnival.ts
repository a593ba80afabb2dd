import { DAY } from '../record';
import { hubMixin } from '../hub/mixin';

const DAYS = 10;

/** The carnival never ends. Every ten days, a new round begins and the player's progress is reset. */
export const carnival = hubMixin({
  /** Starts the next round if it is due. */
  isNeedInitCarnivalNum(): void {
    const day = this.mgr_tool.sixDayStartNum(this.mgr_game.startCarnivalTime, this.serverTime);
    const curVersion = Math.ceil(day / DAYS);
    // If the clock has been set back, the progress is kept.
    if (curVersion > this.netData.carnivalInfo.curVersion) {
      this.netData.carnivalInfo = { curVersion, giftNum: 0, task: {}, exchangeReward: {} };
    }
    this.initCarnivalTime();
  },

  /** Milliseconds until the end of this round. */
  carnivalTimeLeft(): number {
    const { curVersion } = this.netData.carnivalInfo;
    return this.mgr_game.startCarnivalTime + curVersion * DAYS * DAY - this.serverTime;
  },
  /** The remaining time, formatted like "1天 02:03:04". */
  countTimeDayHourMinuteSecond(): string {
    return this.mgr_tool.setContinuedTime3(this.carnivalTimeLeft());
  },

  initCarnivalTime(): void {
    const left = this.carnivalTimeLeft();
    this.mgr_game.isInCarnivalTime = left > 0 && left < DAYS * DAY && this.isFeatureOpen('carnival');
    const { task } = this.netData.carnivalInfo;
    if (!this.mgr_game.isInCarnivalTime || Object.keys(task).length) return;
    for (const { id } of Object.values(this.mgr_table.getT_carnivalTaskConfig())) {
      task[id] = { curTargetNum: 0, isGet: false };
    }
  },

  /** Adds progress to all tasks of this type. */
  addCarnivalTask(type: number, n: number): void {
    if (!this.mgr_game.isInCarnivalTime) return;
    const { task } = this.netData.carnivalInfo;
    for (const { id, type: counted } of Object.values(this.mgr_table.getT_carnivalTaskConfig())) {
      if (counted === type && task[id]) task[id].curTargetNum += n;
    }
    this.gameTool.upDateCarnivalRedPoint();
    this.sendNetData();
  },
  isCarnivalTaskDone(): boolean {
    const { task } = this.netData.carnivalInfo;
    const rows = Object.values(this.mgr_table.getT_carnivalTaskConfig());
    return rows.some(({ id, targetNum }) => task[id] && !task[id].isGet && task[id].curTargetNum >= targetNum);
  },
  /** Marks a task as claimed. */
  completeTask(id: number): void {
    const task = this.netData.carnivalInfo.task[id];
    if (!task) return;
    task.isGet = true;
    this.sendNetData();
  },
});
