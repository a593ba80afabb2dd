import { director } from './director';
import { env } from './env';

/** Milliseconds without a byte of any file after which one is given up. */
const SILENCE = 7000;
const LOOK_EVERY = 500;
const RETRY_AFTER = 400;

/** The server doesn't have this file any more: the page is older than what lies there. */
export class Gone extends Error {}

/** Counts looks, not the clock: a phone that slept or stood still has not listened. */
let looks = 0;
/** At which look something came in last. */
let heard = 0;

/** Somebody who waits for a file. */
interface Wait {
  from: number;
  stop: AbortController;
  fail: (error: Error) => void;
}
const open = new Set<Wait>();
let watch = 0;
director._onReset(() => {
  looks = heard = 0;
  line.isOutdated = false;
  open.clear();
});

function look(): void {
  looks++;
  for (const wait of open) {
    if ((looks - Math.max(wait.from, heard)) * LOOK_EVERY < SILENCE) continue;
    close(wait);
    wait.fail(new Error('no answer'));
    wait.stop.abort();
  }
}

function close(wait: Wait): boolean {
  const isOpen = open.delete(wait);
  if (isOpen && !open.size) env.clearTimer(watch);
  return isOpen;
}

/** What brings the game its files: a phone's network that may break off, hang or be slow. */
export const line = {
  /** A file was gone: only the page of today finds all of its own. */
  isOutdated: false,

  /** So many answers are still to come. */
  get waitsFor(): number {
    return open.size;
  },

  /** A part of a file has come: the line is slow, perhaps, but alive, and whoever waits for his turn waits on. */
  hear(): void {
    heard = looks;
  },

  /** Gets something, or fails, also when nothing comes any more: then `stop` tells to give it up. */
  ask<T>(get: (stop: AbortSignal) => Promise<T>): Promise<T> {
    return new Promise<T>((done, fail) => {
      const wait = { from: looks, stop: new AbortController(), fail };
      if (!open.size) watch = env.setInterval(look, LOOK_EVERY);
      open.add(wait);
      const answer = async (): Promise<T> => get(wait.stop.signal);
      answer().then(
        (file) => close(wait) && done(file),
        (error: Error) => close(wait) && fail(error),
      );
    });
  },

  /** A short failure of the network is nobody's business. */
  async insist<T>(get: (stop: AbortSignal) => Promise<T>): Promise<T> {
    try {
      return await line.ask(get);
    } catch (error) {
      if (error instanceof Gone) throw error;
      await new Promise<void>((go) => env.setTimeout(go, RETRY_AFTER));
      return line.ask(get);
    }
  },
};
