/*
 * The game's calendar is that of UTC+8, whatever zone the device is in. Instants are milliseconds; the earlier one comes
 * first. Nothing here reads a clock: callers pass the server time.
 */

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const ZONE = 8 * HOUR;

const dayOf = (t: number): number => Math.floor((t + ZONE) / DAY);
/** Day 0 was a Thursday; weeks begin on Monday. */
const weekOf = (t: number): number => Math.floor((dayOf(t) + 3) / 7);

/** Midnights between the two; negative when the first is the later one. */
export const costDay = (earlier: number, later: number): number => dayOf(later) - dayOf(earlier);

/** Also true when the first instant lies on a later day: a clock that was set back opens nothing. */
export const isToday = (earlier: number, later: number): boolean => costDay(earlier, later) < 1;

/** In the same week, Monday to Sunday. */
export const isSameWeek = (a: number, b: number): boolean => weekOf(a) === weekOf(b);

/** Number of the day on which `later` falls, the day of `earlier` being 1. */
export const sixDayStartNum = (earlier: number, later: number): number => costDay(earlier, later) + 1;

/** A six-day event that began on the day of `earlier` is over. */
export const isCloseSixDay = (earlier: number, later: number): boolean => costDay(earlier, later) >= 6;

/** The midnight with which the day of `t` began. */
export const getZeroTimInDay = (t: number): number => dayOf(t) * DAY - ZONE;

const two = (n: number): string => String(Math.floor(n)).padStart(2, '0');
/** Whole seconds first, so that the parts belong to one moment. */
const clock = (ms: number): string => {
  const t = Math.floor(ms / SECOND) * SECOND;
  return [(t / HOUR) % 24, (t / MINUTE) % 60, (t / SECOND) % 60].map(two).join(':');
};

/** "1天 01:01:01" */
export const setContinuedTime3 = (ms: number): string =>
  ms <= 0 ? '0天 00:00:00' : `${Math.floor(ms / DAY)}天 ${clock(ms)}`;

/** "01:01:01"; whole days are left out. */
export const setContinuedTime4 = (ms: number): string => (ms <= 0 ? '0:00:00' : clock(ms));

/** Time left until midnight. */
export const getNextDayTime = (now: number): string => setContinuedTime4(getZeroTimInDay(now) + DAY - now);
