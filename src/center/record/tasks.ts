import type { Dict, Time } from './parts';

export interface TaskLoadEntry {
  /** Progress of the task. For the newcomers' six days, it is the task's goal instead. */
  targetNum: number;
  /** 0: in progress. 1: done. 2: reward claimed. */
  getState: number;
}

export interface TasksRecord {
  signInRecord: {
    /** Number of sign-in gifts that can be claimed today. */
    num: number;
    /** Number of gifts claimed in the current seven-day cycle. */
    signInnum: number;
    lastRecord: Time;
  };
  isFirstSignWeek: boolean;
  /** Time of the last login that was counted for the newcomers' six days. */
  signInRecordTime: Time;
  /** Points collected today and this week, which unlock chests. */
  liveness: { dailyL: number; weekL: number; lastDayRecord: Time; lastWeekRecord: Time };
  /** Chests claimed today and this week. The first chest is 0. */
  dayilyGetRecord: number[];
  weekGetRecord: number[];
  dayTaskLoad: Dict<TaskLoadEntry>;
  weekTaskLoad: Dict<TaskLoadEntry>;
  /** Current task of the main chain. `state` is 1 for in progress, 2 for done and 3 for claimed. */
  taskRecord: { id: number; state: number; type: number; num: number };
  /** Queue of the next main tasks. When it is empty, the chain continues after the last task. */
  tasksAhead: { id: number; state: number; num: number }[];
  /**
   * Counters that start on the first day: daily challenges, boss fights, equipped guns, companions sent to cook, and
   * equipped chips. `merges` contains merges that haven't counted for a main task yet.
   */
  specialTaskRecord: {
    dayC: number;
    bossC: number;
    weaponL: number;
    foodWork: number;
    equipChip: number;
    merges: number;
  };
  /** Counters for the tasks of the newcomers' six days, by `sixDayTaskType`. */
  sixDayActivityDt: Dict<number>;
  /**
   * Points from the newcomers' tasks, which unlock chests. `sixDayGetRecord` contains the claimed chests. The first
   * chest is 0.
   */
  sixDayLiveness: number;
  sixDayGetRecord: number[];
  /** Start of the newcomers' six days, or 0 if they haven't started. */
  sixDayStartTime: Time;
  /** The newcomers' tasks by day, from 1. */
  sixDayTaskLoad: Dict<TaskLoadEntry[]>;
  /** Time of the first login. The newcomers' six days may start later (see `sixDayStartTime`). */
  firstSignInTime: Time;
  /** Refunded amounts, by counter, which don't count towards the tasks when the player spends them again. */
  sixDayAgain: Dict<number>;
}

export const tasks = (): TasksRecord => ({
  signInRecord: { num: 0, signInnum: 0, lastRecord: 0 },
  isFirstSignWeek: true,
  signInRecordTime: 0,
  liveness: { dailyL: 0, weekL: 0, lastDayRecord: 0, lastWeekRecord: 0 },
  dayilyGetRecord: [],
  weekGetRecord: [],
  dayTaskLoad: {},
  weekTaskLoad: {},
  taskRecord: { id: 0, state: 1, type: 0, num: 0 },
  tasksAhead: [],
  specialTaskRecord: { dayC: 0, bossC: 0, weaponL: 0, foodWork: 0, equipChip: 0, merges: 0 },
  sixDayActivityDt: {},
  sixDayLiveness: 0,
  sixDayGetRecord: [],
  sixDayStartTime: 0,
  sixDayTaskLoad: {},
  firstSignInTime: 0,
  sixDayAgain: {},
});
