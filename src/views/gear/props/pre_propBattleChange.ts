/*
 * Shows the owned props of one loadout in pooled cells and lets the player make that loadout the
 * current one. `show` must run first, as it sets the index and the callback that a tap relies on.
 * The owner must call `clearAll` before it closes, since the cells belong to the pool.
 */
import { selectLoadout } from '../../../center/actions/props';
import { enums } from '../../../configs';
import { Label } from '../../../engine';
import { button, card, label, node, setButtonText } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { pre_propInfoBtn } from './pre_propInfoBtn';

const LOADOUT_ROW = { w: 640, h: 224 };
const PITCH = 124;

/** One of the player's three prop loadouts. */
export class pre_propBattleChange extends BaseView {
  static readonly prefab = card('pre_propBattleChange', LOADOUT_ROW, [
    label('lbl_name', '', { style: 'heading', x: 24 - LOADOUT_ROW.w / 2, y: 78, align: 'left' }),
    label('lbl_none', '没有携带道具', { style: 'note', y: -34 }),
    node('n_content', { y: -36 }),
    button('btn_use', '使用', { size: 'small', x: 224, y: 74, label: 'lab' }),
  ]);

  private readonly btn_use = this.find('btn_use');
  private readonly cells: pre_propInfoBtn[] = [];
  private index = 0;
  private onUse: (() => void) | null = null;

  override onLoad(): void {
    this.bindBtn(this.btn_use, this.btn_use_cb);
  }

  show(index: number, onUse: () => void): void {
    this.index = index;
    this.onUse = onUse;
    const { netData, mgr_pool } = this.gd;
    // A missing loadout counts as empty, and props that aren't in the bag are left out.
    const props = (netData.propList[index] ?? []).filter((prop) => netData.propBag[prop]);
    this.find('lbl_name', Label).text = `方案${'一二三'[index - 1]}`;
    this.find('lbl_none').active = !props.length;
    props.forEach((prop, i) => {
      const cell = mgr_pool.createN_propInfoBtn().getComponent(pre_propInfoBtn)!;
      cell.show(prop, enums.equipBtnType.showBallet);
      // The third cell sits in the middle: for `i` from 0 to 4, x is -248, -124, 0, 124 and 248.
      cell.node.x = (i - 2) * PITCH;
      this.find('n_content').addChild(cell.node);
      this.cells.push(cell);
    });
    this.showState();
  }

  private showState(): void {
    const isInUse = this.gd.netData.curPropListId === this.index;
    setButtonText(this.btn_use, isInUse ? '使用中' : '使用');
    this.setBtnCanClick(this.btn_use, !isInUse, false);
  }

  private btn_use_cb(): void {
    const { gd, onUse } = this;
    selectLoadout(gd, this.index);
    this.showState();
    gd.showTip(enums.tipStr.changeSuccess);
    // Dropping the callback before running it means that a second tap can't run it again. It comes
    // last because in the loadout popup it closes the view and clears this row's cells.
    this.onUse = null;
    onUse?.();
  }

  clearAll(): void {
    for (const cell of this.cells.splice(0)) cell.clearMySelf();
  }
}
