import { settings } from '../../configs';
import { app, env, type TimerHandle } from '../../engine';
import { signature } from './encrypt/signature';
import { request, type Reply } from './http';

/** Result code of a message without a response. */
export const NO_ANSWER = -1;
/** Milliseconds between a failure and the next attempt to send a message. */
const RETRY_AFTER = 3000;

/**
 * Receives the body and the code of the response. A code of 0 means success. Called exactly once per message, even if
 * there was no response.
 */
export type MessageDone = (body: unknown, code: number) => void;

interface AnswerHead {
  code?: number;
  /** Number of the message that was answered. */
  mid?: number | string;
  token?: string;
  uid?: number;
  /** Server time in seconds. */
  servertime?: number;
}

interface MessageResponse {
  head: AnswerHead;
  body?: unknown;
}

interface QueuedMessage {
  mid: number;
  route: string;
  body: object;
  done?: MessageDone;
  /** Time at which the message was queued. */
  time: number;
  sendNum: number;
  errorNum: number;
}

const responseOf = (reply: Reply | null): MessageResponse | null => {
  const response =
    reply && reply.status >= 200 && reply.status < 300 ? (reply.json as MessageResponse | null | undefined) : null;
  return response?.head instanceof Object ? response : null;
};

/**
 * Sends signed messages to a service. Each message has a number, and stays in a queue until it has been answered or has
 * failed.
 */
export class NetworkMgr {
  /** A message fails after this many attempts without a response, or after this many errors. */
  limitMessageNum = 1;
  /**
   * How often the queue is checked, and how long a message waits for a response before it is sent again or fails. Both
   * are in milliseconds.
   */
  intervalTime = 1000;
  overTime = 5000;
  /** While this is true, new messages wait until the next response has arrived, or until they are overdue. */
  isLock = false;
  /** Called with the header of every response. */
  dealHeadListener: ((head: AnswerHead) => void) | null = null;
  /** Descriptions of error codes. */
  errorNetCode: Record<number, string> = {};
  /** Code for an internal error of the service. The message stays in the queue, because it may still be answered. */
  errorServerCode = 500;
  /** Error codes that require a restart of the game. */
  errorRestartGameCode = [102];

  /** The player's id at the service, sent together with the token. */
  uid = 0;
  private token = '';
  /** Server time minus device time, in milliseconds. */
  serverTimeOff = 0;

  private mid = 0;
  /** Messages by number, from the oldest to the newest. */
  private readonly messageList = new Map<number, QueuedMessage>();
  private timer: TimerHandle = 0;

  xhrPost(route: string, body: object, done?: MessageDone): void {
    const message = { mid: ++this.mid, route, body, done, time: env.now(), sendNum: 0, errorNum: 0 };
    this.messageList.set(message.mid, message);
    this.timer ||= env.setInterval(() => this.checkPackage(), this.intervalTime);
    if (!this.isLock) this.sendMessage(message);
  }

  private sendMessage(message: QueuedMessage, tries = message.sendNum): void {
    const { mid, route, body } = message;
    if (tries >= this.limitMessageNum) {
      env.error(route, 'too many attempts to send this message');
      this.endMessage(message, null, NO_ANSWER);
      return;
    }
    message.sendNum++;
    const { uid, token } = this;
    const head = { route, mid: String(mid), uid, token, mi: signature(mid, uid, JSON.stringify(body)) };
    const type = { 'Content-Type': 'application/json;charset=utf-8' };
    request('POST', settings.storedValuesUrl, type, { head, body }, (reply) => {
      const response = responseOf(reply);
      if (response) this.checkRespone(response, mid);
      else this.onHttpError(message);
    });
  }

  private checkRespone({ head, body }: MessageResponse, sent: number): void {
    if (head.token) this.token = head.token;
    this.uid = head.uid ?? this.uid;
    if (head.servertime) this.serverTimeOff = head.servertime * 1000 - env.now();
    this.dealHeadListener?.(head);

    this.isLock = false;
    const { code = 0 } = head;
    if (code) env.error('----> 返回错误, code:', code, this.getErrorCodeMeaning(code));
    const message = this.messageList.get(Number(head.mid ?? sent));
    if (message) this.messageList.delete(message.mid);
    for (const waiting of [...this.messageList.values()]) if (!waiting.sendNum) this.sendMessage(waiting);
    message?.done?.(body, code);
  }

  private onHttpError(message: QueuedMessage): void {
    env.error('----> onHttpError', message.route);
    env.setTimeout(() => {
      if (this.messageList.has(message.mid)) this.sendMessage(message, ++message.errorNum);
    }, RETRY_AFTER);
  }

  /** Sends the oldest overdue message again. If it has no attempts left, it fails. */
  private checkPackage(): void {
    const due = [...this.messageList.values()].find(({ time }) => env.now() - time > this.overTime);
    if (due) this.sendMessage(due);
    if (this.messageList.size) return;
    env.clearTimer(this.timer);
    this.timer = 0;
  }

  private endMessage(message: QueuedMessage, body: unknown, code: number): void {
    if (this.messageList.delete(message.mid)) message.done?.(body, code);
  }

  /** Handles an error code that wasn't part of a response. */
  checkErrorCode(code: number, mid: number): void {
    env.error('----> 返回错误, code:', code, this.getErrorCodeMeaning(code));
    const message = this.messageList.get(mid);
    if (message && code !== this.errorServerCode) this.endMessage(message, null, code);
    if (this.errorRestartGameCode.includes(code)) app.restart();
  }

  getErrorCodeMeaning(code: number): string {
    return this.errorNetCode[code] ?? `服务器错误码： ${code}`;
  }
}

export const networkMgr = new NetworkMgr();
