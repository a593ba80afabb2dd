/*
 * Compares points and counters with their thresholds to decide whether the daily, weekly and
 * newcomer dots are lit. A dot lights for a reached chest that is unopened or for a finished task
 * that is unclaimed. `isHaveRed_task` ends by calling `checkSixDays`, which also rewrites
 * `sixDayRed`.
 */
import type { Bag, TaskLoadEntry } from '../record';
import { toolPart } from './part';

const DONE = 1;
const CLAIMED = 2;
/** Points for each chest of the day and of the week, from the first. */
const CHESTS = [20, 40, 60, 80, 100];
/**
 * A chest's position here is the index looked up in `sixDayGetRecord`, so reordering the list
 * would mix up opened chests.
 */
const SIX_DAY_CHESTS = [100, 200, 350, 500, 650, 800];

/**
 * With 65 points and chests 0 and 1 opened, chest 2 (60 points) makes this true; once 2 is in
 * `opened`, it is false until 80 points.
 */
const isChestReady = (chests: readonly number[], points: number, opened: readonly number[]): boolean =>
  chests.some((needed, chest) => points >= needed && !opened.includes(chest));
const isTaskDone = (tasks: Bag<TaskLoadEntry>): boolean =>
  Object.values(tasks).some(({ getState }) => getState === DONE);

/** Tasks and chests that wait to be claimed. */
export const taskDots = toolPart({
  isHaveRed_task(): void {
    const { liveness, dayilyGetRecord, weekGetRecord, dayTaskLoad, weekTaskLoad } = this.gd.netData;
    const isDay = isChestReady(CHESTS, liveness.dailyL, dayilyGetRecord) || isTaskDone(dayTaskLoad);
    const isWeek = isChestReady(CHESTS, liveness.weekL, weekGetRecord) || isTaskDone(weekTaskLoad);
    this.lightDot('isDayRed', isDay, 'onUpdateAllCanGetDayTaskReward_cb');
    this.lightDot('isWeekRed', isWeek, 'onUpdateAllCanGetDayTaskReward_cb');
    this.checkSixDays();
  },

  /** The newcomers' days that have come, each with goals for the same counters. */
  checkSixDays(): void {
    const { gd } = this;
    const { sixDayStartTime, sixDayTaskLoad, sixDayActivityDt, sixDayLiveness, sixDayGetRecord } = gd.netData;
    if (!sixDayStartTime || gd.mgr_tool.isCloseSixDay(sixDayStartTime, gd.serverTime)) {
      gd.mgr_game.sixDayRed = [];
      this.lightDot('isSixTaskRed', false, 'onUpdateAllCanGetSixDayTaskReward_cb');
      return;
    }
    const today = gd.mgr_tool.sixDayStartNum(sixDayStartTime, gd.serverTime);
    const days = Object.entries(gd.mgr_table.getT_sixDayActivityConfig()).filter(([day]) => Number(day) <= today);
    // Progress comes from the shared counter at the goal's index, while the claimed state is
    // looked up per day.
    const isDone = ([day, { target }]: (typeof days)[number]): boolean =>
      target.some((goal, i) => sixDayActivityDt[i] >= goal && sixDayTaskLoad[day]?.[i]?.getState !== CLAIMED);
    gd.mgr_game.sixDayRed = days.filter(isDone).map(([day]) => Number(day) - 1);
    // Chests count separately, so the dot can be lit while `sixDayRed` is empty.
    const isLit = gd.mgr_game.sixDayRed.length > 0 || isChestReady(SIX_DAY_CHESTS, sixDayLiveness, sixDayGetRecord);
    this.lightDot('isSixTaskRed', isLit, 'onUpdateAllCanGetSixDayTaskReward_cb');
  },
});
