/** Letters that a player may send: so many a second, and so many at once after a pause. A save has 80,000. */
const LETTERS_PER_SECOND = 50_000;
const MAX_AT_ONCE = 2_000_000;
const MAX_WAIT = (1000 * MAX_AT_ONCE) / LETTERS_PER_SECOND;
/** Players who are remembered before those who are quiet are forgotten. */
const MAX_REMEMBERED = 10_000;

/** Answers whether a player's request is read: nobody keeps the server busy with long ones. */
export function limitLetters(now: () => number): (player: number, length: number) => boolean {
  /** When what each has sent is worked off. */
  const busyUntil = new Map<number, number>();
  return (player, length) => {
    const time = now();
    const left = (busyUntil.get(player) ?? 0) - time;
    // More than the most: the clock was ahead, and has been put right.
    const end = time + (left > 0 && left <= MAX_WAIT ? left : 0) + (1000 * length) / LETTERS_PER_SECOND;
    if (end > time + MAX_WAIT) return false;
    if (busyUntil.size >= MAX_REMEMBERED)
      for (const [quiet, until] of busyUntil) if (until <= time) busyUntil.delete(quiet);
    busyUntil.set(player, end);
    return true;
  };
}
