/*
 * Binds the shared event shop to `keyDraw`, in layout and logic.
 */
import { EventShop, eventShop } from './eventShop';

export class layer_openBoxTwoShop extends EventShop {
  static readonly prefab = eventShop('layer_openBoxTwoShop', 'keyDraw');
  protected readonly event = 'keyDraw';
}
