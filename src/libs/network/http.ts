import { settings } from '../../configs';
import { env } from '../../engine';

/**
 * Result codes of calls to the services. The login check, and reports of damage to the new-year boss, have codes of their
 * own.
 */
export const callResult = {
  success: 1,
  /** The service has refused. */
  refused: 2,
  /** Not reached, too late, or no answer of the service's kind. */
  noAnswer: 3,
  /** Only when a ladder is fetched: the player has to upload a team first. */
  noTeam: 4,
  /** Only when a duel is reported: the ladder has to be fetched again. */
  ranksMoved: 4,
} as const;

export type NoAnswer = typeof callResult.noAnswer;

export interface Reply {
  status: number;
  /** Undefined when the text was no JSON. */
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

/** Calls `done` once, never before it returns: with the reply, or with null when none came, or came too late. */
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

/** Sends a body as JSON; answers as `withTimeout` does. */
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
    // A browser sends none with GET.
    body: method === 'POST' ? JSON.stringify(body) : undefined,
    signal: controller.signal,
  });
  withTimeout(url, pendingReply, done, () => controller.abort());
}
