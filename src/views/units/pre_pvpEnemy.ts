import type { Node } from '../../engine';
import { FILL } from '../../ui';
import { heroPrefab } from './hero/body';
import { Duellist } from './hero/duellist';
import { edge } from './hero/edge';
import { SIDES } from './hero/side';

export class pre_pvpEnemy extends Duellist {
  static readonly prefab = heroPrefab('pre_pvpEnemy', [{ ...edge, color: FILL.foe }], FILL.foe);

  constructor(node: Node) {
    super(node, SIDES.rival);
  }
}
