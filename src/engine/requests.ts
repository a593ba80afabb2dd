import { director } from './director';
import { env } from './env';

/** Milliseconds without a byte of any file after which one is given up. */
const TIMEOUT = 7000;
const CHECK_EVERY = 500;
const RETRY_AFTER = 400;

/** The server doesn't have this file any more: the page is older than what lies there. */
export class NotFound extends Error {}

/** Counts checks, not the clock: a phone that slept or stood still has not listened. */
let checks = 0;
/** At which check something came in last. */
let lastProgress = 0;

/** Somebody who waits for a file. */
interface PendingRequest {
  from: number;
  controller: AbortController;
  fail: (error: Error) => void;
}
const open = new Set<PendingRequest>();
let timer = 0;
director._onReset(() => {
  checks = lastProgress = 0;
  requests.isOutdated = false;
  open.clear();
});

function checkTimeouts(): void {
  checks++;
  for (const request of open) {
    if ((checks - Math.max(request.from, lastProgress)) * CHECK_EVERY < TIMEOUT) continue;
    close(request);
    request.fail(new Error('no answer'));
    request.controller.abort();
  }
}

function close(request: PendingRequest): boolean {
  const isOpen = open.delete(request);
  if (isOpen && !open.size) env.clearTimer(timer);
  return isOpen;
}

/** What brings the game its files: a phone's network that may break off, hang or be slow. */
export const requests = {
  /** A file was gone: only the page of today finds all of its own. */
  isOutdated: false,

  /** So many answers are still to come. */
  get pending(): number {
    return open.size;
  },

  /** A part of a file has come: the network is slow, perhaps, but alive, and whoever waits for his turn waits on. */
  noteProgress(): void {
    lastProgress = checks;
  },

  /** Gets something, or fails, also when nothing comes any more: then `signal` tells to give it up. */
  withTimeout<T>(get: (signal: AbortSignal) => Promise<T>): Promise<T> {
    return new Promise<T>((done, fail) => {
      const request = { from: checks, controller: new AbortController(), fail };
      if (!open.size) timer = env.setInterval(checkTimeouts, CHECK_EVERY);
      open.add(request);
      const attempt = async (): Promise<T> => get(request.controller.signal);
      attempt().then(
        (file) => close(request) && done(file),
        (error: Error) => close(request) && fail(error),
      );
    });
  },

  /** The same, tried twice: a short failure of the network is nobody's business. */
  async withRetry<T>(get: (signal: AbortSignal) => Promise<T>): Promise<T> {
    try {
      return await requests.withTimeout(get);
    } catch (error) {
      if (error instanceof NotFound) throw error;
      await new Promise<void>((resolve) => env.setTimeout(resolve, RETRY_AFTER));
      return requests.withTimeout(get);
    }
  },
};
