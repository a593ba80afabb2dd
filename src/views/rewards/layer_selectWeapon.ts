import { chooser, Chooser } from './chooser';

/** Opens a box from which the player chooses one reward. */
export class layer_selectWeapon extends Chooser {
  static readonly prefab = chooser('layer_selectWeapon', '确定');
}
