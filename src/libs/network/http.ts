import { settings } from '../../configs';
import { env } from '../../engine';

/** Result codes of service calls. The login check and the damage reports of the spring trial use other codes. */
export const callResult = {
  success: 1,
  /** The service rejected the request. */
  refused: 2,
  /** There was no connection, a timeout, or an invalid response. */
  noAnswer: 3,
  /** Only for requesting a ladder. The player must first upload a team. */
  noTeam: 4,
  /** Only for reporting a duel. The ladder has changed and must be requested again. */
  ranksMoved: 4,
} as const;

export type NoAnswer = typeof callResult.noAnswer;

export interface Reply {
  status: number;
  /** Undefined if the response isn't valid JSON. */
  json: unknown;
}

async function send(url: string, init: RequestInit): Promise<Reply> {
  const response = await env.fetch(url, init);
  const text = await response.text();
  try {
    return { status: response.status, json: JSON.parse(text) };
  } catch {
    return { status: response.status, json: undefined };
  }
}

/**
 * Passes the reply to `done`, or null after a failure or timeout. `done` is called exactly once, and always
 * asynchronously.
 */
export function withTimeout<Kind extends Reply>(
  url: string,
  pendingReply: Promise<Kind>,
  done: (reply: Kind | null) => void,
  tooLate?: () => void,
): void {
  let isOpen = true;
  const finish = (reply: Kind | null, why?: unknown): void => {
    if (!isOpen) return;
    isOpen = false;
    env.clearTimer(timer);
    if (reply?.status !== 200) env.error('Request failed with status:', reply?.status ?? 0, url, why ?? '');
    done(reply);
  };
  const timer = env.setTimeout(() => {
    finish(null, 'timeout');
    tooLate?.();
  }, settings.timeOut);
  pendingReply.then(finish, (error: unknown) => finish(null, error));
}

/** Sends a request with a JSON body. For `done`, see `withTimeout`. */
export function request(
  method: 'GET' | 'POST',
  url: string,
  headers: Record<string, string>,
  body: unknown,
  done: (reply: Reply | null) => void,
): void {
  const controller = new AbortController();
  const pendingReply = send(url, {
    method,
    headers: { 'Content-Type': 'application/json', ...headers },
    // GET requests can't have a body.
    body: method === 'POST' ? JSON.stringify(body) : undefined,
    signal: controller.signal,
  });
  withTimeout(url, pendingReply, done, () => controller.abort());
}
