import { chooser, Chooser } from './chooser';

/** Exchanges a ticket for one of several rewards. */
export class layer_selectItem extends Chooser {
  static readonly prefab = chooser('layer_selectItem', '兑换');
}
