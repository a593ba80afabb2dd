import { ROTATING_EVENTS } from '../src/configs';

const DAY = 86_400_000;
const CALENDAR_START = Date.parse('2025-01-06T00:00+08:00');

export interface EventPeriod {
  /** Number of the period, starting at 1. When it changes, the game resets the player's progress in the event. */
  number: number;
  start: number;
  days: number;
}

/**
 * Returns the latest period of an event. It lasts `days` days and starts every `every` days. The first one starts
 * `offset` days after the start of the calendar.
 */
function periodAt(now: number, days: number, every = days, offset = 0): EventPeriod {
  const passed = Math.floor(((now - CALENDAR_START) / DAY - offset) / every);
  return { number: passed + 1, start: CALENDAR_START + (passed * every + offset) * DAY, days };
}

/**
 * The draw events repeat after this many days. At least one of them is always active, and on ten of these days, two
 * are.
 */
const ROTATION_DAYS = 26;
export const rotatingEventsAt = (now: number): (readonly [schedulePrefix: string, EventPeriod])[] =>
  Object.values(ROTATING_EVENTS).map(({ schedulePrefix, run: [days, offset] }) => [
    schedulePrefix,
    periodAt(now, days, ROTATION_DAYS, offset),
  ]);

/** Rounds per season, and days per round. */
export const ROUNDS = 7;
export const ROUND_DAYS = 2;
const CYCLE = (ROUNDS + 1) * ROUND_DAYS;

/**
 * Returns the current season of the ladders: seven rounds, followed by a break of two days in which players get the
 * rewards of the last round.
 */
export const seasonAt = (now: number): EventPeriod => periodAt(now, ROUNDS * ROUND_DAYS, CYCLE);
/** Returns the start of a season of the ladders. */
export const seasonStart = (season: number): number => CALENDAR_START + (season - 1) * CYCLE * DAY;

/** Returns the current season of the spring trial. It lasts ten days, followed by a break of four days. */
export const springTrialAt = (now: number): EventPeriod => periodAt(now, 10, 14);
