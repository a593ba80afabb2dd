import { director } from './director';
import { env } from './env';

/** Requests fail if no data has arrived for any file within this many milliseconds. */
const TIMEOUT = 7000;
const CHECK_EVERY = 500;
const RETRY_AFTER = 400;

/** Thrown if the server no longer has a file. This means that the page is older than the files on the server. */
export class NotFound extends Error {}

/**
 * Number of timeout checks so far. Timeouts are measured in checks instead of time, so that requests don't fail when a
 * phone wakes up after sleeping.
 */
let checks = 0;
/** Value of `checks` when data last arrived. */
let lastProgress = 0;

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
    request.fail(new Error('timed out'));
    request.controller.abort();
  }
}

function close(request: PendingRequest): boolean {
  const isOpen = open.delete(request);
  if (isOpen && !open.size) env.clearTimer(timer);
  return isOpen;
}

/** Runs requests for the game's files, and handles slow, stalled and lost connections. */
export const requests = {
  /** Whether a file no longer exists on the server. The page must be reloaded to find the current files. */
  isPageOutdated: false,

  get pending(): number {
    return open.size;
  },

  /**
   * Call this when part of any file has arrived. The network is then slow but working, so the timeouts of all requests
   * are postponed.
   */
  noteProgress(): void {
    lastProgress = checks;
  },

  /** Runs a request. If no data arrives for too long, the request fails and `signal` aborts it. */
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

  /** Like `withTimeout`, but retries once after a failure. There is no retry if the file no longer exists. */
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
