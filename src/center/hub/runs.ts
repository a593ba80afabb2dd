/*
 * Replaces the saved record of an activity when the run number stored in it differs from the
 * current one in `headInfo`. The replacement is built with the current number, and some activities
 * also get new task points and task records. Nothing here calls `sendNetData`, so a caller must do
 * so afterwards for the reset to be saved.
 */
import {
  newActivityTasks,
  newBlindBoxInfo,
  newCelebrationInfo,
  newKeyDrawInfo,
  newKillRewardInfo,
  newOpenBoxInfo,
  newTaskPoints,
  newTurnTableInfo,
} from '../record';
import { hubPart } from './part';

/** Activities come in runs, which the operator numbers. A new run starts with a fresh record. */
export const runs = hubPart({
  /** Clears what belongs to another run than the one that is on. */
  clearActiveDataBySwitch(): void {
    const { netData } = this;
    const { headInfo } = this.ad.disanfang;
    // Any difference counts, not just a higher number: a record from run 5 is also replaced when
    // `headInfo` says 4.
    if (netData.celebrationInfo.curVersion !== headInfo.qingdNum) this.clearCelebrationInfo();
    if (netData.killRewardInfo.curVersion !== headInfo.NewhuntTwoNum) this.clearKillRewardInfo();
    if (netData.openBoxInfo.curVersion !== headInfo.openBoxNum) this.clearOpenBoxInfo();
    if (netData.turnTableInfo.curVersion !== headInfo.turnTableNum) this.clearTurnTableInfo();
    if (netData.openBoxTwoInfo.curVersion !== headInfo.NewcartonTwoNum) this.clearOpenBoxTwoInfo();
    if (netData.openBlindBoxDt.curVersion !== headInfo.openBlindBoxNum) this.clearOpenBlindBoxInfo();
  },

  /** Begins them all anew, whatever runs. */
  clearActiveDt(): void {
    this.clearTurnTableInfo();
    this.clearOpenBoxInfo();
    this.clearCelebrationInfo();
    this.clearKillRewardInfo();
    this.clearOpenBoxTwoInfo();
  },

  clearCelebrationInfo(): void {
    // The draw tickets and both coin balances are fields of this record, so unspent ones go with
    // it.
    this.netData.celebrationInfo = newCelebrationInfo(this.ad.disanfang.headInfo.qingdNum);
    this.netData.celebrationBoxTaskDt = newTaskPoints();
    this.netData.celebrationTaskRecord = newActivityTasks();
  },

  clearKillRewardInfo(): void {
    this.netData.killRewardInfo = newKillRewardInfo(this.ad.disanfang.headInfo.NewhuntTwoNum);
  },

  clearOpenBoxInfo(): void {
    this.netData.openBoxInfo = newOpenBoxInfo(this.ad.disanfang.headInfo.openBoxNum);
  },

  clearTurnTableInfo(): void {
    this.netData.turnTableInfo = newTurnTableInfo(this.ad.disanfang.headInfo.turnTableNum);
    this.netData.turnTableTaskDt = newTaskPoints();
    this.netData.turnTableTaskRecord = newActivityTasks();
  },

  clearOpenBoxTwoInfo(): void {
    const { NewcartonTwoNum } = this.ad.disanfang.headInfo;
    // The two counters come after the spread, so they are 0 whatever `newKeyDrawInfo` returns. The
    // `openBoxThree…` resources use this record too, so their balances are also replaced.
    this.netData.openBoxTwoInfo = { ...newKeyDrawInfo(NewcartonTwoNum, 0), boxDrawNum: 0, boxRewardNum: 0 };
    this.netData.openBoxTaskDt = newTaskPoints();
    this.netData.openBoxTaskRecord = newActivityTasks();
  },

  clearOpenBlindBoxInfo(): void {
    this.netData.openBlindBoxDt = newBlindBoxInfo(this.ad.disanfang.headInfo.openBlindBoxNum, 0);
    this.netData.blindBoxTaskDt = newTaskPoints();
    this.netData.blindBoxTaskRecord = newActivityTasks();
  },
});
