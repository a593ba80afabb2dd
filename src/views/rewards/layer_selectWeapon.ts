import { chooser, Chooser } from './chooser';

/** Opens a box that holds one of several pieces. */
export class layer_selectWeapon extends Chooser {
  static readonly prefab = chooser('layer_selectWeapon', '确定');
}
