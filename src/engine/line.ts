import { env } from './env';

/** Milliseconds without a byte of any file after which one is given up. */
const SILENCE = 7000;
const LOOK_EVERY = 500;
const RETRY_AFTER = 400;

/** When something came in last. */
let heard = 0;
const open = new Set<AbortController>();

/** What brings the game its files: a phone's network that may break off, hang or be slow. */
export const line = {
  /** Files are on their way. */
  get isBusy(): boolean {
    return open.size > 0;
  },

  /** A part of a file has come: the line is slow, perhaps, but alive, and whoever waits for his turn waits on. */
  hear(): void {
    heard = env.now();
  },

  /** Gets something, or fails, also when nothing comes any more: then `stop` tells to give it up. */
  ask<T>(get: (stop: AbortSignal) => Promise<T>): Promise<T> {
    return new Promise<T>((done, fail) => {
      const from = env.now();
      const stop = new AbortController();
      open.add(stop);
      const end = (): void => {
        env.clearTimer(watch);
        open.delete(stop);
      };
      const watch = env.setInterval(() => {
        if (env.now() - Math.max(from, heard) < SILENCE) return;
        end();
        fail(new Error('no answer'));
        stop.abort();
      }, LOOK_EVERY);
      const ended =
        <A>(then: (answer: A) => void) =>
        (answer: A): void => {
          if (!open.has(stop)) return;
          end();
          then(answer);
        };
      const answer = async (): Promise<T> => get(stop.signal);
      answer().then(ended(done), ended(fail));
    });
  },

  /** A short failure of the network is nobody's business. */
  async insist<T>(get: (stop: AbortSignal) => Promise<T>): Promise<T> {
    try {
      return await line.ask(get);
    } catch {
      await new Promise<void>((go) => env.setTimeout(go, RETRY_AFTER));
      return line.ask(get);
    }
  },

  /** @internal For the harness: a new game hears nothing of what the last one has asked for. */
  _reset(): void {
    heard = 0;
    open.clear();
  },
};
