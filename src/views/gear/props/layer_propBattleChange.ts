/*
 * Builds a popup with one row per loadout and gives each row a callback that closes the popup once
 * the player picks that loadout. On closing, the rows first hand back their pooled cells, then
 * `onResetRolePropInfo` tells the prop screen to redraw.
 */
import { component } from '../../../engine';
import { popup } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { pre_propBattleChange } from './pre_propBattleChange';

/**
 * Loadout numbers start at 1 and also serve as the keys into `propList`.
 */
const LOADOUTS = [1, 2, 3];
const row = (index: number): string => `n_loadout${index}`;

/** Lets the player switch between three prop loadouts. */
export class layer_propBattleChange extends BaseView {
  static readonly prefab = popup(
    { name: 'layer_propBattleChange', w: 692, title: '方案切换', gap: 14 },
    LOADOUTS.map((index) => ({
      ...pre_propBattleChange.prefab,
      name: row(index),
      components: [...(pre_propBattleChange.prefab.components ?? []), component(pre_propBattleChange)],
    })),
  );

  private readonly rows = LOADOUTS.map((index) => this.find(row(index), pre_propBattleChange));

  override onLoad(): void {
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    this.rows.forEach((row, i) => row.show(LOADOUTS[i], () => this.btn_close_cb()));
  }

  private btn_close_cb(): void {
    for (const row of this.rows) row.clearAll();
    this.emit('onResetRolePropInfo');
    this.closeSelf();
  }
}
