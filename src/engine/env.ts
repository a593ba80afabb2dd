/** Texts that are kept by name. */
export interface TextStore {
  /** It forgets everything when the game is closed. */
  readonly isTemporary?: boolean;
  get(key: string): string | null;
  /** Throws when the text could not be kept. */
  set(key: string, value: string): void;
  remove(key: string): void;
}

export type TimerHandle = number;

/** What comes from outside the game: time, random numbers, storage, timers, network. Tests replace it. */
export interface Env {
  /** Device clock in milliseconds. */
  now(): number;
  /** Milliseconds since some moment, also within a frame and when the device's clock is set: for measuring. */
  perfNow(): number;
  /** Uniform in [0, 1). */
  random(): number;
  storage: TextStore;
  /** Runtime timers: real time, not scaled by the game speed and tied to no node. Delays in milliseconds. */
  setTimeout(fn: () => void, ms: number): TimerHandle;
  setInterval(fn: () => void, ms: number): TimerHandle;
  clearTimer(handle: TimerHandle): void;
  fetch(url: string, init?: RequestInit): Promise<Response>;
  log(...args: unknown[]): void;
  error(...args: unknown[]): void;
  /**
   * Gets what a hook, a timer, a tween or a contact of the game has thrown. Thrown on, so that tests see it; a window
   * writes it down and plays on, since one broken unit must not stop all others.
   */
  onError(error: unknown): void;
}

const memory = new Map<string, string>();

/** Keeps texts for this run only. */
export const memoryStore = (map: Map<string, string> = memory): TextStore => ({
  get: (key) => map.get(key) ?? null,
  set: (key, value) => void map.set(key, value),
  remove: (key) => void map.delete(key),
});

function localStore(): TextStore {
  try {
    const local = globalThis.localStorage;
    if (local) {
      return {
        get: (key) => local.getItem(key),
        set: (key, value) => local.setItem(key, value),
        remove: (key) => local.removeItem(key),
      };
    }
  } catch {
    // A browser that forbids storage: the game plays on, for this run.
  }
  return { ...memoryStore(), isTemporary: true };
}

export const env: Env = {
  now: () => Date.now(),
  perfNow: () => performance.now(),
  random: () => Math.random(),
  storage: localStore(),
  setTimeout: (fn, ms) => globalThis.setTimeout(fn, ms) as unknown as number,
  setInterval: (fn, ms) => globalThis.setInterval(fn, ms) as unknown as number,
  clearTimer: (handle) => {
    globalThis.clearTimeout(handle);
    globalThis.clearInterval(handle);
  },
  fetch: (url, init) => globalThis.fetch(url, init),
  log: (...args) => console.log(...args),
  error: (...args) => console.error(...args),
  onError: (error) => {
    throw error;
  },
};
