import type { ActionResult } from '../../center/actions/result';
import type { BaseView } from '../host/baseView';
import { showFailure } from './showFailure';

/** Lets a view run one claim at a time, however quickly the player taps: the next one when this one is shown or refused. */
export class ClaimGuard {
  isBusy = false;

  constructor(private readonly view: BaseView) {}

  /** `claim` calls `done` when its rewards were shown. Then, or after a refusal, `onDone` runs. */
  run(claim: (done: () => void) => ActionResult, onDone?: () => void): void {
    if (this.isBusy) return;
    this.isBusy = true;
    const done = (): void => {
      this.isBusy = false;
      if (this.view.valid) onDone?.();
    };
    const result = claim(done);
    if (result.ok) return;
    done();
    showFailure(this.view, result);
  }
}
