/*
 * Shows one panel per card loadout in a popup, which closes when the player switches to another
 * loadout or presses the close button.
 */
import { component } from '../../../engine';
import { popup } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { pre_cardBattleChange } from './pre_cardBattleChange';

const LOADOUTS = [1, 2, 3];

/** Lets the player switch between three card loadouts. */
export class layer_cardBattleChange extends BaseView {
  /**
   * Each copy of the panel needs its own node name, by which `start` finds it, and the view
   * component added to its existing components.
   */
  static readonly prefab = popup(
    { name: 'layer_cardBattleChange', w: 712, title: '阵容切换' },
    LOADOUTS.map((i) => ({
      ...pre_cardBattleChange.prefab,
      name: `n_loadout${i}`,
      components: [...pre_cardBattleChange.prefab.components!, component(pre_cardBattleChange)],
    })),
  );

  override onLoad(): void {
    this.bindBtn(this.find('btn_close'), this.closeSelf);
  }

  override start(): void {
    for (const i of LOADOUTS) this.find(`n_loadout${i}`, pre_cardBattleChange).show(i, () => this.closeSelf());
  }
}
