const DAY = 86_400_000;
const FIRST = Date.parse('2025-01-06T00:00+08:00');

export interface Run {
  /** From 1. Records of another run are cleared. */
  number: number;
  start: number;
  days: number;
}

/** The run of a returning event that is on now. One follows the other; `shift` days keep two events from turning together. */
export function runAt(now: number, days: number, shift = 0): Run {
  const passed = Math.floor(((now - FIRST) / DAY + shift) / days);
  return { number: passed + 1, start: FIRST + (passed * days - shift) * DAY, days };
}

/** A season of the ladder: seven stages of two days. */
export const seasonAt = (now: number): Run => runAt(now, 14);
