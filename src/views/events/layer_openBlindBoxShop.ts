/*
 * Binds the shared event shop to `blindBox`, in layout and logic.
 */
import { EventShop, eventShop } from './eventShop';

export class layer_openBlindBoxShop extends EventShop {
  static readonly prefab = eventShop('layer_openBlindBoxShop', 'blindBox');
  protected readonly event = 'blindBox';
}
