import { settings } from '../../configs';
import { app, env, type TimerHandle } from '../../engine';
import { signature } from './encrypt/signature';
import { request, type Reply } from './http';

/** Code with which a message ends that was never answered. */
export const NO_ANSWER = -1;
/** Milliseconds between a failure and the next try. */
const RETRY_AFTER = 3000;

/** Gets what the service answered, and its code: 0 means success. Called once, also for a message that is given up. */
export type MessageDone = (body: unknown, code: number) => void;

interface AnswerHead {
  code?: number;
  /** Number of the message that is answered. */
  mid?: number | string;
  token?: string;
  uid?: number;
  /** In seconds. */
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
  /** When it came. */
  time: number;
  sendNum: number;
  errorNum: number;
}

const responseOf = (reply: Reply | null): MessageResponse | null => {
  const response =
    reply && reply.status >= 200 && reply.status < 300 ? (reply.json as MessageResponse | null | undefined) : null;
  return response?.head instanceof Object ? response : null;
};

/** Signed messages to one service. Each has a number and waits in a queue until it is answered or given up. */
export class NetworkMgr {
  /** A message is given up after so many sends, or so many failures. */
  limitMessageNum = 1;
  /** Milliseconds between two looks at the queue, and those after which a message is due again. */
  intervalTime = 1000;
  overTime = 5000;
  /** New messages wait until the next answer. */
  isLock = false;
  /** Hears the head of every answer. */
  dealHeadListener: ((head: AnswerHead) => void) | null = null;
  /** What error codes mean. */
  errorNetCode: Record<number, string> = {};
  /** The service has a fault, but may still answer the message. */
  errorServerCode = 500;
  /** Nothing helps but to start again. */
  errorRestartGameCode = [102];

  /** Who the service says the player is; the token proves it. */
  uid = 0;
  private token = '';
  /** Milliseconds by which the service's clock is ahead of the device's. */
  serverTimeOff = 0;

  private mid = 0;
  /** By number, the oldest first. */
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
      env.error(route, 'message send too much times');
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

  /** Sends the oldest message again that has waited too long. */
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

  /** Handles an error code that didn't come with an answer. */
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
