/**
 * Maximum number of characters that a player may send per second, and maximum number at once after a pause. Uploading a
 * save takes 80,000.
 */
const LETTERS_PER_SECOND = 50_000;
const MAX_AT_ONCE = 2_000_000;
const MAX_WAIT = (1000 * MAX_AT_ONCE) / LETTERS_PER_SECOND;
/** If more players than this are remembered, inactive ones are forgotten. */
const MAX_REMEMBERED = 10_000;

/**
 * Returns a function that decides whether the server reads a player's request. This prevents a player from blocking the
 * server with long requests.
 */
export function limitLetters(now: () => number): (player: number, length: number) => boolean {
  /** For each player, the time when his previous requests count as processed. */
  const busyUntil = new Map<number, number>();
  return (player, length) => {
    const time = now();
    const left = (busyUntil.get(player) ?? 0) - time;
    // If the wait is longer than the maximum, the clock was ahead and has been corrected.
    const end = time + (left > 0 && left <= MAX_WAIT ? left : 0) + (1000 * length) / LETTERS_PER_SECOND;
    if (end > time + MAX_WAIT) return false;
    if (busyUntil.size >= MAX_REMEMBERED)
      for (const [quiet, until] of busyUntil) if (until <= time) busyUntil.delete(quiet);
    busyUntil.set(player, end);
    return true;
  };
}
