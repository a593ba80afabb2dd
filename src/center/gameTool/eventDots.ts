/*
 * Works out whether timed events and game modes have something waiting for the player, and hands
 * each result to `lightDot` together with a flag name and an event name. The void methods combine
 * the schedule in `gd.mgr_game` with the player's progress in `gd.netData`. The boolean methods
 * answer for one part, such as sign-in or tasks, and change nothing, so they can also be asked on
 * their own. Results reflect the data at the time of the call, so a void method has to run again
 * after progress changes.
 */
import { defines } from '../../configs';
import type { DrawWindow } from '../gameMgr/features';
import type { ActivitySignState, ActivityTaskEntry } from '../record';
import { toolPart } from './part';

/**
 * The endless mode dot stays lit while `curUseNum` is below this: at 0 and 1, but no longer at 2.
 */
const ENDLESS_TRIES = 2;
/** States of a reward: of a task, of a great reward, of a sign-in cell. */
const READY = 1;
/**
 * Used for the cells of the celebration sign-in, where 2 means ready instead of 1. The two
 * constants aren't interchangeable.
 */
const CELL_READY = 2;

const isTaskReady = (tasks: readonly ActivityTaskEntry[]): boolean => tasks.some(({ state }) => state === READY);

/** A milestone is written "draws_reward". */
const isMilestoneReady = (milestones: readonly string[], draws: number, claimed: readonly number[]): boolean =>
  milestones.map((text) => parseInt(text, 10)).some((at) => at <= draws && !claimed.includes(at));

/** A free day that was reached, or a paid one once the track is bought. */
function isSignReady(track: ActivitySignState, { signReward, signBuyReward }: DrawWindow): boolean {
  // `signDay` itself counts as reached. With `signDay` 3 and days 1 and 2 claimed, day 3 still
  // waits, while day 4 doesn't.
  const waits = (days: number[], claimed: readonly number[]): boolean =>
    days.some((day) => day <= track.signDay && !claimed.includes(day));
  // Free days come from positions, so index 0 is day 1. Paid days are the keys of `signBuyReward`,
  // so they may have gaps.
  return (
    waits(
      signReward.map((_, i) => i + 1),
      track.freeReward,
    ) ||
    (track.superGift && waits(Object.keys(signBuyReward).map(Number), track.moneyReward))
  );
}

/** Events that run for a while, and modes with tries for the day. */
export const eventDots = toolPart({
  isHaveTurnTableRed(): void {
    const { freeGiftNum } = this.gd.netData.turnTableInfo;
    const waits = this.gd.mgr_game.turnTableInfo.isInTime && (freeGiftNum >= 1 || this.turnTableTaskRed());
    this.lightDot('isShowTurnTableRed', waits, 'onUpdateTurnTableRed', true);
  },
  turnTableTaskRed(): boolean {
    return isTaskReady(this.gd.netData.turnTableTaskRecord);
  },

  // The new-year key draw

  isHaveOpenBoxTwoRed(): void {
    const { isInTime } = this.gd.mgr_game.openBoxTwoActiveDt;
    const waits = isInTime && (this.openBoxSignTwoRed() || this.openBoxTaskRed());
    this.lightDot('isShowOpenBoxTwoRed', waits, 'onUpdateOpenBoxTwoRed', true);
  },
  openBoxSignTwoRed(): boolean {
    return isSignReady(this.gd.netData.openBoxTwoInfo, this.gd.mgr_game.openBoxTwoActiveDt);
  },
  openBoxTaskRed(): boolean {
    return isTaskReady(this.gd.netData.openBoxTaskRecord);
  },

  // The blind box

  isHaveOpenBlindBoxRed(): void {
    const isOn = this.gd.mgr_game.blindBoxInfo.isInTime;
    // A reached milestone alone doesn't light this dot, as `openBlindBoxDrawNumRed` isn't part of
    // the condition.
    const waits = isOn && (this.openBlindBoxSignRed() || this.openBlindBoxRewardRed() || this.blindBoxTaskRed());
    this.lightDot('isShowOpenBlindBoxRed', waits, 'onUpdateOpenBlindBoxRed', true);
  },
  openBlindBoxSignRed(): boolean {
    return isSignReady(this.gd.netData.openBlindBoxDt, this.gd.mgr_game.blindBoxInfo);
  },
  openBlindBoxRewardRed(): boolean {
    // An entry waits until its `isGet` is set. Without entries, the result is false.
    return Object.values(this.gd.netData.openBlindBoxDt.getReward).some(({ isGet }) => !isGet);
  },
  openBlindBoxDrawNumRed(): boolean {
    const { getBigReward, drawNum } = this.gd.netData.openBlindBoxDt;
    // `getBigReward` has to hold draw counts, not positions: for a milestone starting with "50_",
    // 60 draws make it wait until 50 is in the list.
    return isMilestoneReady(this.gd.mgr_game.blindBoxInfo.spReward, drawNum, getBigReward);
  },
  blindBoxTaskRed(): boolean {
    return isTaskReady(this.gd.netData.blindBoxTaskRecord);
  },

  // Celebration and open box rest

  isHaveRed_celebration(): void {
    const isOn = this.gd.mgr_game.isStarCelebrate;
    const waits = isOn && (this.isHaveCelebrateDrawRed() || this.isHaveCelebrateSignRed() || this.celebrationTaskRed());
    this.lightDot('isCanShowCelebrationRed', waits, 'onUpdateCelebrateSignIn', true);
  },
  isHaveCelebrateDrawRed(): boolean {
    const { superRewardList } = this.gd.netData.celebrationInfo;
    // Checks the event again because this method can also be called without
    // `isHaveRed_celebration`.
    return this.gd.mgr_game.isStarCelebrate && Object.values(superRewardList).some(({ status }) => status === READY);
  },
  isHaveCelebrateSignRed(): boolean {
    const { signDay, freeReward, moneyReward } = this.gd.netData.celebrationInfo.celebrateSignInfo;
    // Both records are keyed by day, starting at 1. Days without an entry are skipped, and of a
    // paid day only the first cell is checked.
    for (let day = 1; day <= signDay; day++) {
      if (freeReward[day]?.status === CELL_READY || moneyReward[day]?.[0]?.status === CELL_READY) return true;
    }
    return false;
  },
  celebrationTaskRed(): boolean {
    return isTaskReady(this.gd.netData.celebrationTaskRecord);
  },
  isHaveCeleFloorRed(): boolean {
    const { drawNum, getFloorReward } = this.gd.netData.celebrationInfo;
    return isMilestoneReady(this.gd.mgr_game.allFloorReward, drawNum, getFloorReward);
  },
  isHaveOpenBoxRed(): void {
    const isOn = this.gd.mgr_game.activeInfo.isInTime;
    const waits = isOn && (this.openBoxSignRed() || this.openBoxFloorRed());
    this.lightDot('isShowOpenBoxRed', waits, 'onUpdateOpenBoxSignRed', true);
  },
  openBoxSignRed(): boolean {
    return isSignReady(this.gd.netData.openBoxInfo.openBoxSignInfo, this.gd.mgr_game.activeInfo);
  },
  openBoxFloorRed(): boolean {
    const { floorNum, getBigReward } = this.gd.netData.openBoxInfo;
    return isMilestoneReady(this.gd.mgr_game.activeInfo.spReward, floorNum, getBigReward);
  },

  // Modes

  isHaveEndlessRed(): void {
    const isOpen = this.gd.mgr_game.curDay >= defines.endLessModeUnLockDay;
    const waits = isOpen && this.gd.netData.gameModeEndLessDt.curUseNum < ENDLESS_TRIES;
    this.lightDot('isShowMapUIRed', waits, 'onUpdateEndlessRed');
  },
  /** The spring trial has no dot at its entry. */
  isHaveNewYearBossRed(): void {
    this.lightDot('isShowNewYearBossUIRed', false, 'onUpdateNewYearBossRed');
  },
  /** Nor on its rewards; but the days with one are marked. */
  isHaveNewYearBossKillRewardRed(): void {
    const { gd } = this;
    const { NianTwoStartTime: start } = gd.ad.disanfang.headInfo;
    const day = gd.mgr_tool.costDay(start, gd.serverTime);
    // The start has to be checked separately, since the upper limit on `day` alone would also let
    // times before the event pass.
    const isOn = gd.serverTime >= start && day <= defines.newYearBossTestDayNum;
    const waiting = Object.entries(gd.netData.newYearBossTest.killRewardRecord).filter(([, state]) => state === READY);
    // Several rewards can share a day, so keys such as "3_1" and "3_2" yield a single 3. Outside
    // the event, the empty list clears earlier marks. The list is set before the emit below so
    // that listeners read the new days.
    gd.mgr_game.newYearBossKillRedDay = isOn ? [...new Set(waiting.map(([key]) => parseInt(key, 10)))] : [];
    this.lightDot('isShowNewYearBossKillRed', false, 'onUpdateNianKillReward');
    this.emit('onUpdateNianKillRewardDayBtnRed');
  },
});
