import { chooser, Chooser } from './chooser';

/** Opens a box from which the player takes one of several things. */
export class layer_selectWeapon extends Chooser {
  static readonly prefab = chooser('layer_selectWeapon', '确定');
}
