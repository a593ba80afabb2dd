import type { ActionResult } from '../../center/actions/result';
import { enums } from '../../configs';
import { showFailure } from '../shop/showFailure';
import type { BaseView } from './baseView';

/** Seconds that a service may take to answer before the player can go on. */
const TIMEOUT = 3;

/** Where a view asks the services: one question at a time, however quickly the player taps. */
export class RequestGuard {
  /** A service is being asked. */
  isNetSend = false;
  private lastRequest = 0;
  private failureText = '';

  constructor(private readonly view: BaseView) {}

  /**
   * Sends a request; `ifFree` refuses others until `answered`, or until it takes too long. A late answer counts all the
   * same, unless the player was told `failureText` meanwhile: he may be elsewhere by now.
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

  /** What must not happen while a service is being asked. */
  ifFree(then: () => void): void {
    if (this.isNetSend) this.view.showTip(enums.tipStr.waitNetwork);
    else then();
  }

  /** Stops waiting for an answer: the next question may be asked. */
  resetNetSend(): void {
    this.view.unschedule(this.onTimeout);
    this.isNetSend = false;
  }

  private readonly onTimeout = (): void => {
    this.isNetSend = false;
    this.view.showTip(this.failureText || enums.tipStr.waitNetwork);
  };
}
