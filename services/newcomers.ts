const MINUTE = 60_000;
/**
 * Maximum fraction of the new accounts per minute that a single address may create. Otherwise, a script could lock out
 * other players.
 */
const SHARE = 1 / 4;

/**
 * Returns a function that decides whether another account may be created from the address `client`. If the address is
 * unknown, only the total limit `perMinute` applies.
 */
export function limitNewcomers(perMinute: number, now: () => number): (client?: string) => boolean {
  let start = 0;
  let total = 0;
  const counts = new Map<string, number>();
  return (client = '') => {
    // Start a new minute. This also happens if the clock was ahead and has been corrected.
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
