export interface TextStore {
  /** Whether everything is lost when the game is closed. */
  readonly isTemporary?: boolean;
  get(key: string): string | null;
  /** Throws if the value couldn't be stored. */
  set(key: string, value: string): void;
  remove(key: string): void;
}

export type TimerHandle = number;

/** The game's access to the outside world: time, random numbers, storage, timers and network. Tests replace it. */
export interface Env {
  /** Device clock in milliseconds. */
  now(): number;
  /**
   * A monotonic clock in milliseconds for measuring durations. It also advances within a frame, and ignores changes to
   * the device's clock.
   */
  perfNow(): number;
  /** A random number, uniformly distributed in [0, 1). */
  random(): number;
  storage: TextStore;
  /** Timers in real time, which don't depend on the game speed or on nodes. Delays are in milliseconds. */
  setTimeout(fn: () => void, ms: number): TimerHandle;
  setInterval(fn: () => void, ms: number): TimerHandle;
  clearTimer(handle: TimerHandle): void;
  fetch(url: string, init?: RequestInit): Promise<Response>;
  log(...args: unknown[]): void;
  error(...args: unknown[]): void;
  /**
   * Receives errors thrown by hooks, timers, tweens and contact handlers. By default they are rethrown, so that tests
   * fail. In a browser window they are logged and the game continues, because an error in one unit must not stop all
   * others.
   */
  onError(error: unknown): void;
}

const memory = new Map<string, string>();

/** Keeps strings in memory until the game is closed. */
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
    // The browser forbids storage, so fall back to memory.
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
