import type { ActionResult } from '../../center/actions/result';
import { enums } from '../../configs';
import { showFailure } from '../shop/showFailure';
import type { BaseView } from './baseView';

/** Seconds that a service may take to answer before the player can go on. */
const TIMEOUT = 3;

/** Where a view asks the services: one question at a time, however quickly he taps. */
export class RequestGuard {
  /** A service is being asked. */
  isNetSend = false;
  private lastRequest = 0;
  private failed = '';

  constructor(private readonly view: BaseView) {}

  /**
   * Buttons rest until `answered`, but not for ever. A later answer counts all the same, unless he has heard that it has
   * `failed`: he may be elsewhere by now.
   */
  ask(what: (answered: (then: () => void) => void) => ActionResult | void, failed = ''): void {
    const { view } = this;
    const question = ++this.lastRequest;
    this.resetNetSend();
    this.isNetSend = true;
    this.failed = failed;
    view.scheduleOnce(this.waitOn, TIMEOUT);
    const answered = (then: () => void): void => {
      if (!view.valid) return;
      const isLate = !this.isNetSend || question !== this.lastRequest;
      if (!isLate) this.resetNetSend();
      if (!isLate || !failed) then();
    };
    const result = what(answered);
    if (result && !result.ok) answered(() => showFailure(view, result));
  }

  /** What must not happen while a service is being asked. */
  whenFree(then: () => void): void {
    if (this.isNetSend) this.view.showTip(enums.tipStr.waitNetwork);
    else then();
  }

  resetNetSend(): void {
    this.view.unschedule(this.waitOn);
    this.isNetSend = false;
  }

  private readonly waitOn = (): void => {
    this.isNetSend = false;
    this.view.showTip(this.failed || enums.tipStr.waitNetwork);
  };
}
