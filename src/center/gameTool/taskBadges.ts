/*
 * Turns the player's task progress into three badge states: daily, weekly and newcomer.
 * `isHaveRed_task` settles the first two and then runs `updateSixDayBadges`, which can also be
 * called alone. The newcomer pass also stores the days with a claimable goal in `sixDayRed`, so
 * that list and the badge are renewed together.
 */
import { isChestWaiting } from '../events/taskLists';
import type { Dict, TaskLoadEntry } from '../record';
import { toolMixin } from './mixin';

const DONE = 1;
const CLAIMED = 2;

const isTaskDone = (tasks: Dict<TaskLoadEntry>): boolean =>
  Object.values(tasks).some(({ getState }) => getState === DONE);

/** Badges for tasks and chests that can be claimed. */
export const taskBadges = toolMixin({
  isHaveRed_task(): void {
    const { dayTaskLoad, weekTaskLoad } = this.gd.netData;
    const isDailyWaiting = isChestWaiting(this.gd, 'daily') || isTaskDone(dayTaskLoad);
    const isWeeklyWaiting = isChestWaiting(this.gd, 'weekly') || isTaskDone(weekTaskLoad);
    this.updateBadge('isDayRed', isDailyWaiting, 'onUpdateAllCanGetDayTaskReward_cb');
    this.updateBadge('isWeekRed', isWeeklyWaiting, 'onUpdateAllCanGetDayTaskReward_cb');
    this.updateSixDayBadges();
  },

  /**
   * All newcomer days share the same counters, but each day has its own goals. Only days that have begun can have a
   * badge.
   */
  updateSixDayBadges(): void {
    const { gd } = this;
    const { sixDayStartTime, sixDayTaskLoad, sixDayActivityDt } = gd.netData;
    // Without a start time or after the event has closed, the day list is emptied too, or days
    // from an earlier call would stay marked.
    if (!sixDayStartTime || gd.mgr_tool.isCloseSixDay(sixDayStartTime, gd.serverTime)) {
      gd.mgr_game.sixDayRed = [];
      this.updateBadge('isSixTaskRed', false, 'onUpdateAllCanGetSixDayTaskReward_cb');
      return;
    }
    const today = gd.mgr_tool.sixDayStartNum(sixDayStartTime, gd.serverTime);
    const days = Object.entries(gd.mgr_table.getT_sixDayActivityConfig()).filter(([day]) => Number(day) <= today);
    // A day without a saved entry counts as unclaimed, so reaching the goal is enough.
    const isDone = ([day, { target }]: (typeof days)[number]): boolean =>
      target.some((goal, i) => sixDayActivityDt[i] >= goal && sixDayTaskLoad[day]?.[i]?.getState !== CLAIMED);
    // Config days count from 1 and this list from 0: day 3 is stored as 2.
    gd.mgr_game.sixDayRed = days.filter(isDone).map(([day]) => Number(day) - 1);
    const isLit = gd.mgr_game.sixDayRed.length > 0 || isChestWaiting(gd, 'sixDays');
    this.updateBadge('isSixTaskRed', isLit, 'onUpdateAllCanGetSixDayTaskReward_cb');
  },
});
