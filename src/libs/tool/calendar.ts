/*
 * The game's calendar always uses the time zone UTC+8. Times are in milliseconds, and the earlier time is the first
 * argument. These functions don't read the clock, so callers must pass the server time.
 */

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const ZONE = 8 * HOUR;

const dayOf = (t: number): number => Math.floor((t + ZONE) / DAY);
/** Day 0 was a Thursday. Weeks begin on Monday. */
const weekOf = (t: number): number => Math.floor((dayOf(t) + 3) / 7);

/** Number of midnights between two times. Negative if the first time is on a later day. */
export const costDay = (earlier: number, later: number): number => dayOf(later) - dayOf(earlier);

/**
 * Whether both times are on the same day. Also true if the first one is on a later day, so that players gain nothing by
 * setting the clock back.
 */
export const isToday = (earlier: number, later: number): boolean => costDay(earlier, later) < 1;

/** Whether both times are in the same week, from Monday to Sunday. */
export const isSameWeek = (a: number, b: number): boolean => weekOf(a) === weekOf(b);

/** Day number of `later`, where the day of `earlier` is day 1. */
export const sixDayStartNum = (earlier: number, later: number): number => costDay(earlier, later) + 1;

/** Whether a six-day event that began on the day of `earlier` is over. */
export const isCloseSixDay = (earlier: number, later: number): boolean => costDay(earlier, later) >= 6;

/** The start of the day that contains `t`. */
export const getZeroTimInDay = (t: number): number => dayOf(t) * DAY - ZONE;

const two = (n: number): string => String(Math.floor(n)).padStart(2, '0');
/** Rounds down to whole seconds first, so that hours, minutes and seconds match. */
const clock = (ms: number): string => {
  const t = Math.floor(ms / SECOND) * SECOND;
  return [(t / HOUR) % 24, (t / MINUTE) % 60, (t / SECOND) % 60].map(two).join(':');
};

/** Formats a duration with days: "1天 01:01:01". */
export const setContinuedTime3 = (ms: number): string =>
  ms <= 0 ? '0天 00:00:00' : `${Math.floor(ms / DAY)}天 ${clock(ms)}`;

/** Formats the hours, minutes and seconds of a duration: "01:01:01". Whole days are dropped. */
export const setContinuedTime4 = (ms: number): string => (ms <= 0 ? '0:00:00' : clock(ms));

/** Formats the time that is left until midnight. */
export const getNextDayTime = (now: number): string => setContinuedTime4(getZeroTimInDay(now) + DAY - now);
