/*
 * Displays a pot whose Spine data is requested when it is first shown. Every clip change goes
 * through one private method that remembers the latest name, so a smash that comes before the data
 * has arrived still plays once it does.
 */
import { component, Skeleton } from '../../engine';
import { node } from '../../ui';
import { BaseView } from '../host/baseView';

export const POT_SIZE = 104;

/** A pot on a shelf, either intact or broken. */
export class pre_openBox extends BaseView {
  static readonly prefab = node('pre_openBox', { w: POT_SIZE, h: POT_SIZE }, [
    node('sp_body', {}, [], [component(Skeleton)]),
  ]);

  private readonly sp_body = this.find('sp_body', Skeleton);
  private clip = 'start';

  show(isBroken: boolean): void {
    this.play(isBroken ? 'stay' : 'start');
    if (this.sp_body.data) return;
    this.gd.mgr_res.getSpineByCb(
      'luckyPot',
      (pot) => {
        // The load may finish after this view is gone. If no data came, the pot stays empty and
        // the next `show` requests it again.
        if (!pot || !this.valid) return;
        this.sp_body.data = pot;
        this.play(this.clip);
      },
      'ui/',
    );
  }

  /** `hasGreatPrize` means that the pot contained a special reward or the key. */
  smash(hasGreatPrize: boolean): void {
    this.play(hasGreatPrize ? 'open2' : 'open');
  }

  private play(clip: string): void {
    this.clip = clip;
    if (this.sp_body.data) this.sp_body.play(clip);
  }

  closeMySelf(): void {
    this.clearBindBtn(this.node);
    this.gd.mgr_pool.delOpenBoxToPool(this.node);
  }
}
