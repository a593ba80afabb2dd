import { director } from './director';
import { env } from './env';

/** Milliseconds without a byte of any file after which a request fails. */
const TIMEOUT = 7000;
const CHECK_EVERY = 500;
const RETRY_AFTER = 400;

/** The server doesn't have this file any more: the page is older than what lies there. */
export class NotFound extends Error {}

/** Timeouts count checks, not time: a phone that slept has made none, so its requests don't fail when it wakes. */
let checks = 0;
/** At which check something came in last. */
let lastProgress = 0;

/** A request that waits for its answer. */
interface PendingRequest {
  from: number;
  controller: AbortController;
  fail: (error: Error) => void;
}
const open = new Set<PendingRequest>();
let timer = 0;
director._onTestReset(() => {
  checks = lastProgress = 0;
  requests.isPageOutdated = false;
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
  isPageOutdated: false,

  /** So many answers are still to come. */
  get pending(): number {
    return open.size;
  },

  /** Part of any file has come: the network is slow, but alive, so no request times out now. */
  noteProgress(): void {
    lastProgress = checks;
  },

  /** Runs a request. It fails when the network has been silent for too long; `signal` aborts it then. */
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

  /** The same, repeated once after a failure, unless the file is gone. */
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
