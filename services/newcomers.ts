const MINUTE = 60_000;
/** What one address gets of a minute's new accounts at most: a script can't keep all others out. */
const SHARE = 1 / 4;

/**
 * Answers whether another new account may be made, so many a minute. `client`: the address from which it is asked for;
 * without one it only counts with all others.
 */
export function limitNewcomers(perMinute: number, now: () => number): (client?: string) => boolean {
  let start = 0;
  let total = 0;
  const counts = new Map<string, number>();
  return (client = '') => {
    // Or the clock was ahead, and has been put right.
    if (Math.abs(now() - start) >= MINUTE) {
      start = now();
      total = 0;
      counts.clear();
    }
    const count = counts.get(client) ?? 0;
    if (total >= perMinute || (client && count >= perMinute * SHARE)) return false;
    total++;
    counts.set(client, count + 1);
    return true;
  };
}
