import type { Node } from '../../engine';
import { BAR_COLOR } from '../../ui';
import { heroPrefab } from './hero/heroPrefab';
import { Duelist } from './hero/duelist';
import { outline } from './hero/outline';
import { SIDES } from './hero/side';

export class pre_pvpRole extends Duelist {
  static readonly prefab = heroPrefab('pre_pvpRole', [{ ...outline, color: BAR_COLOR.hp }]);

  constructor(node: Node) {
    super(node, SIDES.own);
  }
}
