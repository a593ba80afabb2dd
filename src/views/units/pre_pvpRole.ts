import { heroPrefab } from './hero/body';
import { Duellist } from './hero/duellist';
import { SIDES } from './hero/side';

export class pre_pvpRole extends Duellist {
  static readonly prefab = heroPrefab('pre_pvpRole');

  constructor() {
    super(SIDES.own);
  }
}
