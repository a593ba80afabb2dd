import type { Node } from '../../engine';
import { FILL } from '../../ui';
import { heroPrefab } from './hero/body';
import { Duellist } from './hero/duellist';
import { edge } from './hero/edge';
import { SIDES } from './hero/side';

export class pre_pvpRole extends Duellist {
  static readonly prefab = heroPrefab('pre_pvpRole', [{ ...edge, color: FILL.hp }]);

  constructor(node: Node) {
    super(node, SIDES.own);
  }
}
