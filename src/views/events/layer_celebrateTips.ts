/*
 * Asks for confirmation before a purchase and reports a yes through the callback given to `show`.
 * It neither checks nor spends the currency, which is left to the caller. Closing it with the
 * close button doesn't run the callback.
 */
import type { TopValueType } from '../../configs';
import { Label, Sprite } from '../../engine';
import { button, image, label, popup, row } from '../../ui';
import { BaseView } from '../host/baseView';

/** Asks whether the player wants to spend gems to unlock the next check-in day early. */
export class layer_celebrateTips extends BaseView {
  static readonly prefab = popup({ name: 'layer_celebrateTips', w: 520, title: '提前解锁' }, [
    row('n_cost', [label('lab_desc', '', { style: 'heading' }), image('img_item', null, { w: 56, h: 56 })], { h: 72 }),
    button('btn_yes', '立即解锁'),
  ]);

  private onConfirm?: () => void;

  override onLoad(): void {
    this.bindBtn(this.find('btn_yes'), this.btn_yes_cb);
    this.addCloseBtn(this.find('btn_close'));
  }

  show(type: TopValueType, amount: number, onConfirm?: () => void): void {
    this.onConfirm = onConfirm;
    const icon = this.find('img_item', Sprite);
    // Set before the picture is requested, so that the icon keeps its 56 by 56 layout size.
    icon.keepsSize = true;
    this.gd.gameTool.getImgByMaterial(type, icon);
    this.find('lab_desc', Label).text = `是否消耗${amount}`;
  }

  private btn_yes_cb(): void {
    // The pop-up closes first, so whatever the callback shows, such as a failure, doesn't compete
    // with it.
    const { onConfirm } = this;
    this.closeSelf();
    onConfirm?.();
  }
}
