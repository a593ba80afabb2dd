/*
 * Binds `Duelist`, which holds the behaviour, to the rival's side and gives it the foe colour.
 */
import type { Node } from '../../engine';
import { BAR_COLOR } from '../../ui';
import { heroPrefab } from './hero/heroPrefab';
import { Duelist } from './hero/duelist';
import { outline } from './hero/outline';
import { SIDES } from './hero/side';

export class pre_pvpEnemy extends Duelist {
  /**
   * Spreading copies `outline`, so the shared object keeps its colour.
   */
  static readonly prefab = heroPrefab('pre_pvpEnemy', [{ ...outline, color: BAR_COLOR.foe }], BAR_COLOR.foe);

  constructor(node: Node) {
    super(node, SIDES.rival);
  }
}
