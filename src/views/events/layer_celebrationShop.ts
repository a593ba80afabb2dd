/*
 * Binds the shared exchange pop-up to the celebration, whose coins must match in layout and logic.
 */
import { EventShop, eventShop } from './eventShop';

export class layer_celebrationShop extends EventShop {
  static readonly prefab = eventShop('layer_celebrationShop', 'celebration');
  protected readonly event = 'celebration';
}
