import type { Dict, Time } from './parts';

export interface TaskLoadEntry {
  /** Progress; in the six-day event the goal. */
  targetNum: number;
  /** 0 running, 1 done, 2 its reward was taken. */
  getState: number;
}

export interface TasksRecord {
  signInRecord: {
    /** Sign-in gifts that can be claimed today. */
    num: number;
    /** Those claimed in this week of seven. */
    signInnum: number;
    lastRecord: Time;
  };
  isFirstSignWeek: boolean;
  /** Last visit that was counted for the newcomers' six days. */
  signInRecordTime: Time;
  /** Points of the day and of the week, which open chests. */
  liveness: { dailyL: number; weekL: number; lastDayRecord: Time; lastWeekRecord: Time };
  /** Chests of the day and of the week that were claimed, from 0. */
  dayilyGetRecord: number[];
  weekGetRecord: number[];
  dayTaskLoad: Dict<TaskLoadEntry>;
  weekTaskLoad: Dict<TaskLoadEntry>;
  /** Running task of the main chain; its state is 1 running, 2 done, 3 taken. */
  taskRecord: { id: number; state: number; type: number; num: number };
  /** Main tasks that come next. After them the chain goes on behind the last one. */
  tasksAhead: { id: number; state: number; num: number }[];
  /**
   * Counters since the first day: daily challenges, boss fights, guns put on, cooks put to work, chips put on; and merges
   * that no main task has counted yet.
   */
  specialTaskRecord: {
    dayC: number;
    bossC: number;
    weaponL: number;
    foodWork: number;
    equipChip: number;
    merges: number;
  };
  /** Counters of the newcomers' six days, by `sixDayTaskType`. */
  sixDayActivityDt: Dict<number>;
  /** Points of their tasks, and the chests that were claimed for these, from 0. */
  sixDayLiveness: number;
  sixDayGetRecord: number[];
  /** Their first day; 0 until they begin. */
  sixDayStartTime: Time;
  /** By day from 1. */
  sixDayTaskLoad: Dict<TaskLoadEntry[]>;
  /** First visit. The newcomers' days may begin later: see `sixDayStartTime`. */
  firstSignInTime: Time;
  /** By counter: amounts that were refunded, and don't count when they are spent again. */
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
