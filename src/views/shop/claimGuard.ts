import type { ActionResult } from '../../center/actions/result';
import type { BaseView } from '../host/baseView';
import { showFailure } from './showFailure';

/** Where a view gives something: the next thing when this one was seen or couldn't be had, however quickly he taps. */
export class ClaimGuard {
  isBusy = false;

  constructor(private readonly view: BaseView) {}

  /** `what` gives it, and calls `done` when nothing of it is open any more. Then, or after a refusal, `after` runs. */
  run(what: (done: () => void) => ActionResult, after?: () => void): void {
    if (this.isBusy) return;
    this.isBusy = true;
    const done = (): void => {
      this.isBusy = false;
      if (this.view.valid) after?.();
    };
    const result = what(done);
    if (result.ok) return;
    done();
    showFailure(this.view, result);
  }
}
