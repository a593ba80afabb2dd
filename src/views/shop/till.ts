import { enums } from '../../configs';
import { input } from '../../engine';
import type { BaseView } from '../host/baseView';

/** Seconds between two payments. */
const PATIENCE = 2;

/** Where a view takes its player to pay: one purchase at a time, however quickly he taps. */
export class Till {
  /** A payment has just begun. */
  isBusy = false;

  constructor(private readonly view: BaseView) {}

  /** The catalogue may lack the product. */
  pay(product: string | undefined): void {
    const { view } = this;
    if (input.isHasty) return;
    const { payFrequently, networkError } = enums.tipStr;
    if (this.isBusy || !product) {
      view.showTip(this.isBusy ? payFrequently : networkError);
      return;
    }
    const why = view.gd.whyNotSold(product);
    if (why) {
      view.showTip(why);
      return;
    }
    this.isBusy = true;
    view.scheduleOnce(() => (this.isBusy = false), PATIENCE);
    view.gd.ad.channel.startPayItem(product);
  }
}
