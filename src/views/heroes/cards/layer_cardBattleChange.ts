import { component } from '../../../engine';
import { popup } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { pre_cardBattleChange } from './pre_cardBattleChange';

const PRESETS = [1, 2, 3];

/** Three line-ups of cards to change between. */
export class layer_cardBattleChange extends BaseView {
  static readonly prefab = popup(
    { name: 'layer_cardBattleChange', w: 712, title: '阵容切换' },
    PRESETS.map((i) => ({
      ...pre_cardBattleChange.prefab,
      name: `n_preset${i}`,
      components: [...pre_cardBattleChange.prefab.components!, component(pre_cardBattleChange)],
    })),
  );

  override onLoad(): void {
    this.bindBtn(this.find('btn_close'), this.closeSelf);
  }

  override start(): void {
    for (const i of PRESETS) this.find(`n_preset${i}`, pre_cardBattleChange).show(i, () => this.closeSelf());
  }
}
