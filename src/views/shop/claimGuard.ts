import type { ActionResult } from '../../center/actions/result';
import type { BaseView } from '../host/baseView';
import { showFailure } from './showFailure';

/**
 * Prevents a view from running several claims at the same time, however quickly the player taps. The next claim can
 * start after the rewards have been shown or the claim has failed.
 */
export class ClaimGuard {
  isBusy = false;

  constructor(private readonly view: BaseView) {}

  /**
   * Runs `claim`, which must call `done` after its rewards have been shown. `onDone` is called after that, or if the
   * claim fails.
   */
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
