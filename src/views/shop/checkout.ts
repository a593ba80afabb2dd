import { enums } from '../../configs';
import type { GD } from '../../center/GD';
import { input, Label, type Node } from '../../engine';
import { setButtonTone } from '../../ui';
import type { BaseView } from '../host/baseView';

/** Seconds between two payments that one view starts. */
const PAYMENT_INTERVAL = 2;

/** Lets a view start payments: one at a time, however quickly the player taps. */
export class Checkout {
  /** A payment has just begun. */
  isBusy = false;

  constructor(private readonly view: BaseView) {}

  /** The catalogue may lack the product. */
  pay(product: string | undefined): void {
    const { view } = this;
    if (input.hasScreenJustChanged) return;
    const { payFrequently, networkError } = enums.tipStr;
    if (this.isBusy || !product) {
      view.showTip(this.isBusy ? payFrequently : networkError);
      return;
    }
    const reason = view.gd.whyNotSold(product);
    if (reason) {
      view.showTip(reason);
      return;
    }
    this.isBusy = true;
    view.scheduleOnce(() => (this.isBusy = false), PAYMENT_INTERVAL);
    view.gd.ad.channel.startPayItem(product);
  }
}

/** As buttons have it: "30元". */
export const priceOf = (gd: GD, product: string): string => `${(gd.productIdToReward[product]?.price ?? 0) / 100}元`;

/** Writes on a button what a product costs, or that it is the player's. */
export function showPrice(view: BaseView, button: Node, product: string, isOwned = false): void {
  button.findDeep('lbl_cost')!.getComponent(Label)!.text = isOwned ? '已购买' : priceOf(view.gd, product);
  setButtonTone(button, isOwned ? 'on' : 'green');
  view.setBtnCanClick(button, !isOwned, false);
}
