/*
 * Adds no behaviour to `Duelist`, and only supplies the rules and prefab for the player's side.
 */
import type { Node } from '../../engine';
import { BAR_COLOR } from '../../ui';
import { heroPrefab } from './hero/heroPrefab';
import { Duelist } from './hero/duelist';
import { outline } from './hero/outline';
import { FIGHTER_RULES } from './hero/fighterRules';

/** A hero of the player's side in a duel. */
export class pre_pvpRole extends Duelist {
  /**
   * `outline` is copied before it is recoloured, because `pre_pvpEnemy` builds on the same object.
   */
  static readonly prefab = heroPrefab('pre_pvpRole', [{ ...outline, color: BAR_COLOR.hp }]);

  constructor(node: Node) {
    super(node, FIGHTER_RULES.ownDuelist);
  }
}
