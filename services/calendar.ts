import { ROTATING_EVENTS } from '../src/configs';

const DAY = 86_400_000;
const CALENDAR_START = Date.parse('2025-01-06T00:00+08:00');

export interface EventPeriod {
  /** From 1. Records of another period are cleared. */
  number: number;
  start: number;
  days: number;
}

/** The latest period of what begins every so many days, `offset` days after the calendar's start. */
function periodAt(now: number, days: number, every = days, offset = 0): EventPeriod {
  const passed = Math.floor(((now - CALENDAR_START) / DAY - offset) / every);
  return { number: passed + 1, start: CALENDAR_START + (passed * every + offset) * DAY, days };
}

/** Draw events take turns: one is always on, and for ten days a second. */
const ROTATION_DAYS = 26;
export const rotatingEventsAt = (now: number): (readonly [schedulePrefix: string, EventPeriod])[] =>
  Object.values(ROTATING_EVENTS).map(({ schedulePrefix, run: [days, offset] }) => [
    schedulePrefix,
    periodAt(now, days, ROTATION_DAYS, offset),
  ]);

/** Rounds of a season, and days of each. */
export const ROUNDS = 7;
export const ROUND_DAYS = 2;
const CYCLE = (ROUNDS + 1) * ROUND_DAYS;

/** A season of the ladders: seven rounds, and a pause as long as one, in which the last is paid. */
export const seasonAt = (now: number): EventPeriod => periodAt(now, ROUNDS * ROUND_DAYS, CYCLE);
/** When a season of the ladders begins. */
export const seasonStart = (season: number): number => CALENDAR_START + (season - 1) * CYCLE * DAY;

/** A season of the spring trial: ten days, and four to rest. */
export const springTrialAt = (now: number): EventPeriod => periodAt(now, 10, 14);
