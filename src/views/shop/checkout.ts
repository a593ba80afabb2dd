import { enums } from '../../configs';
import type { GD } from '../../center/GD';
import { input, Label, type Node } from '../../engine';
import { setButtonTone } from '../../ui';
import type { BaseView } from '../host/baseView';

/** Minimum number of seconds between payments from the same view. */
const PAYMENT_INTERVAL = 2;

/** Prevents a view from starting several payments at the same time, however quickly the player taps. */
export class Checkout {
  /** Whether the view started a payment within the last `PAYMENT_INTERVAL` seconds. */
  isBusy = false;

  constructor(private readonly view: BaseView) {}

  /** Starts a payment. `product` is undefined if the catalogue doesn't contain it. */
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

/** Formats a price for buttons, such as "30元". */
export const priceOf = (gd: GD, product: string): string => `${(gd.productIdToReward[product]?.price ?? 0) / 100}元`;

/** Shows a product's price on a button. If the player already owns the product, the button says so and is disabled. */
export function showPrice(view: BaseView, button: Node, product: string, isOwned = false): void {
  button.findDeep('lbl_cost')!.getComponent(Label)!.text = isOwned ? '已购买' : priceOf(view.gd, product);
  setButtonTone(button, isOwned ? 'on' : 'green');
  view.setBtnCanClick(button, !isOwned, false);
}
