import { heroPrefab } from './hero/body';
import { Duellist } from './hero/duellist';
import { SIDES } from './hero/side';

export class pre_pvpEnemy extends Duellist {
  static readonly prefab = heroPrefab('pre_pvpEnemy');

  constructor() {
    super(SIDES.rival);
  }
}
