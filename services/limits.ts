/**
 * Limits for the total length of a player's requests, in characters: the average per second, and the maximum after a
 * pause. For comparison, an uploaded save has about 80,000 characters.
 */
const LETTERS_PER_SECOND = 50_000;
const MAX_AT_ONCE = 2_000_000;
const MAX_WAIT = (1000 * MAX_AT_ONCE) / LETTERS_PER_SECOND;
/** Above this number of players, inactive ones are forgotten. */
const MAX_REMEMBERED = 10_000;

/**
 * Returns a function that decides whether the server reads a player's request. This prevents a player from blocking the
 * server with long requests.
 */
export function limitLetters(now: () => number): (player: number, length: number) => boolean {
  /** For each player, the time when he can send `MAX_AT_ONCE` characters again. */
  const busyUntil = new Map<number, number>();
  return (player, length) => {
    const time = now();
    const left = (busyUntil.get(player) ?? 0) - time;
    // A value above `MAX_WAIT` is only possible if the clock has been set back. In this case, the player's earlier
    // requests are ignored.
    const end = time + (left > 0 && left <= MAX_WAIT ? left : 0) + (1000 * length) / LETTERS_PER_SECOND;
    if (end > time + MAX_WAIT) return false;
    if (busyUntil.size >= MAX_REMEMBERED)
      for (const [quiet, until] of busyUntil) if (until <= time) busyUntil.delete(quiet);
    busyUntil.set(player, end);
    return true;
  };
}
