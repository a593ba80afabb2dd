import type { ActionResult } from '../../center/actions/result';
import { enums } from '../../configs';
import { showFailure } from '../shop/showFailure';
import type { BaseView } from './baseView';

/** Seconds to wait for an answer before the player can send another request. */
const TIMEOUT = 3;

/** Prevents a view from sending several requests to the services at the same time, however quickly the player taps. */
export class RequestGuard {
  /** Whether a request is pending. */
  isNetSend = false;
  private lastRequest = 0;
  private failureText = '';

  constructor(private readonly view: BaseView) {}

  /**
   * Sends a request. Until `answered` is called or the request times out, `ifFree` refuses other actions. A late answer
   * is still processed if there is no `failureText`. Otherwise it is ignored, because the player has already seen this
   * text and may have moved on.
   */
  ask(send: (answered: (then: () => void) => void) => ActionResult | void, failureText = ''): void {
    const { view } = this;
    const requestId = ++this.lastRequest;
    this.resetNetSend();
    this.isNetSend = true;
    this.failureText = failureText;
    view.scheduleOnce(this.onTimeout, TIMEOUT);
    const answered = (then: () => void): void => {
      if (!view.valid) return;
      const isLate = !this.isNetSend || requestId !== this.lastRequest;
      if (!isLate) this.resetNetSend();
      if (!isLate || !failureText) then();
    };
    const result = send(answered);
    if (result && !result.ok) answered(() => showFailure(view, result));
  }

  /** Runs `then` if no request is pending. Otherwise, asks the player to wait. */
  ifFree(then: () => void): void {
    if (this.isNetSend) this.view.showTip(enums.tipStr.waitNetwork);
    else then();
  }

  /** Stops waiting for an answer, so that the next request can be sent. */
  resetNetSend(): void {
    this.view.unschedule(this.onTimeout);
    this.isNetSend = false;
  }

  private readonly onTimeout = (): void => {
    this.isNetSend = false;
    this.view.showTip(this.failureText || enums.tipStr.waitNetwork);
  };
}
