/** So many times in a row "back" asks: browsers don't count entries that a page adds without a touch. */
const ENTRIES = 2;

/** How many entries of this game lie below the current one. */
const depth = (): number => (history.state as { depth?: number } | null)?.depth ?? 0;

let isLeaving = false;

/**
 * A browser's back button, or the swipe from the edge that stands for it, asks before it leaves the game. `isPlaying`: there
 * is something to lose. Otherwise it leaves, also past what an earlier game has left in the history.
 */
export function guardBackButton(isPlaying: () => boolean, ask: () => void): void {
  const addEntries = (): void => {
    if (isLeaving || !isPlaying()) return;
    for (let next = depth() + 1; next <= ENTRIES; next++) history.pushState({ depth: next }, '');
  };
  for (const gesture of ['pointerup', 'touchend', 'keydown']) addEventListener(gesture, addEntries, true);
  addEventListener('popstate', () => {
    if (isLeaving) return;
    if (isPlaying()) ask();
    else history.back();
  });
}

/** Returns to the entry with which the player came, so that from there one "back" leaves the page. */
export function returnToFirstEntry(then: () => void): void {
  isLeaving = true;
  const entries = depth();
  if (!entries) return then();
  addEventListener('popstate', then, { once: true });
  history.go(-entries);
}
