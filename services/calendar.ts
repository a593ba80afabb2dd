import { DRAWS } from '../src/configs';

const DAY = 86_400_000;
const FIRST = Date.parse('2025-01-06T00:00+08:00');

export interface Run {
  /** From 1. Records of another run are cleared. */
  number: number;
  start: number;
  days: number;
}

/** The latest run of what begins every so many days, `late` days after the first of all. */
function runAt(now: number, days: number, every = days, late = 0): Run {
  const passed = Math.floor(((now - FIRST) / DAY - late) / every);
  return { number: passed + 1, start: FIRST + (passed * every + late) * DAY, days };
}

/** Draw events take turns, by the names of their switches: one is always on, and for ten days a second. */
const TURN = 26;
export const drawsAt = (now: number): (readonly [name: string, Run])[] =>
  Object.values(DRAWS).map(({ switches, run: [days, late] }) => [switches, runAt(now, days, TURN, late)]);

/** Rounds of a season, and days of each. */
export const ROUNDS = 7;
export const ROUND_DAYS = 2;
const CYCLE = (ROUNDS + 1) * ROUND_DAYS;

/** A season of the ladders: seven rounds, and a pause as long as one, in which the last is paid. */
export const seasonAt = (now: number): Run => runAt(now, ROUNDS * ROUND_DAYS, CYCLE);
export const startOf = (season: number): number => FIRST + (season - 1) * CYCLE * DAY;

/** A season of the spring trial: ten days, and four to rest. */
export const springAt = (now: number): Run => runAt(now, 10, 14);
