/**
 * Number of history entries that the game adds. Each of them lets the game intercept one "back". Browsers ignore
 * entries that are added without a user gesture.
 */
const ENTRIES = 2;

/** Number of the game's history entries below the current one. */
const depth = (): number => (history.state as { depth?: number } | null)?.depth ?? 0;

let isLeaving = false;

/**
 * Calls `ask` when the player uses the browser's back button or the corresponding gesture. If `isPlaying` returns
 * false, keeps going back instead until the browser leaves the page. This skips any history entries from an earlier
 * game.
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

/** Returns to the first history entry of this page. The next "back" then leaves the page. */
export function returnToFirstEntry(then: () => void): void {
  isLeaving = true;
  const entries = depth();
  if (!entries) return then();
  addEventListener('popstate', then, { once: true });
  history.go(-entries);
}
