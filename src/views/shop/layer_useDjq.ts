/*
 * Turns a yes-or-no pop-up into a callback: `show` stores the function, and both buttons go
 * through `answer`, which passes on the decision once.
 */
import { input, Label } from '../../engine';
import { button, cell, label, popup } from '../../ui';
import { BaseView } from '../host/baseView';

/** Asks whether the player wants to pay with vouchers. Closing the pop-up means paying with money. */
export class layer_useDjq extends BaseView {
  static readonly prefab = popup({ name: 'layer_useDjq', w: 580, title: '使用代金券' }, [
    cell('n_djq', { quality: 5, icon: ['img_icon', 'img/item/img_item_78'], count: ['lbl_num', 100] }),
    label('lbl_tip', '是否消耗100代金券？', { style: 'heading', w: 480 }),
    label('lbl_other', '关闭则不用代金券，直接付款', { style: 'note' }),
    button('btn_ok', '确定'),
  ]);

  private nextFunc: ((withVouchers: boolean) => void) | null = null;

  override onLoad(): void {
    this.bindBtn(this.find('btn_ok'), () => this.answer(true));
    this.bindBtn(this.find('btn_close'), () => this.answer(false));
  }

  /**
   * Must be called after opening, since it supplies the callback and replaces the amounts of 100
   * in the layout.
   */
  show(vouchers: number, next: (withVouchers: boolean) => void): void {
    this.nextFunc = next;
    this.find('lbl_tip', Label).text = `是否消耗${vouchers}代金券？`;
    this.find('lbl_num', Label).text = String(vouchers);
  }

  private answer(withVouchers: boolean): void {
    // Ignores a confirmation right after a screen change. The pop-up stays open and keeps its
    // callback, so the player can tap again.
    if (withVouchers && input.hasScreenJustChanged) return;
    const next = this.nextFunc;
    // Cleared before the call, so a second tap can't answer twice.
    this.nextFunc = null;
    this.closeSelf();
    next?.(withVouchers);
  }
}
