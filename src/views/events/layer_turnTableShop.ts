/*
 * Binds the shared event shop to `turnTable`, in layout and logic.
 */
import { EventShop, eventShop } from './eventShop';

export class layer_turnTableShop extends EventShop {
  static readonly prefab = eventShop('layer_turnTableShop', 'turnTable');
  protected readonly event = 'turnTable';
}
