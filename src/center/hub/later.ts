import { hubPart } from './part';

/**
 * What the hub calls and nobody has written yet. Whoever writes a feature takes its names out of this file; a name that
 * stands in another file of this folder, too, is taken from there.
 */
export const later = hubPart({
  /** Credits what was paid for; with an order it ends in `vorn_confirmPurchase`. Until then the order stays open. */
  sendPayRewards(
    _productId: string | number,
    _gameOrder?: string | null,
    _isLoad = false,
    _done?: (delivered: true) => void,
  ): void {},
});
