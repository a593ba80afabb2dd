/*
 * Sends the text of an edit box to the service as the player's new name. `start` shows the price,
 * a tap on the confirm button calls `rename`, and success ends in `leave`, which runs the caller's
 * callback and closes the pop-up. While a request is pending, neither button does anything.
 */
import { namePrice, rename } from '../../center/actions/profile';
import { enums } from '../../configs';
import { EditBox, Label } from '../../engine';
import { button, textInput, image, label, popup, row } from '../../ui';
import { BaseView } from '../host/baseView';
import { showFailure } from '../shop/showFailure';

/** Changes the player's name. The first change is free. */
export class layer_setName extends BaseView {
  static readonly prefab = popup({ name: 'layer_setName', w: 600, h: 500, title: '昵称修改' }, [
    label('lbl_prompt', '请输入新的昵称', { y: 96 }),
    textInput('editBox', '最多5个字', { y: 24, w: 440, max: 12 }),
    row(
      'n_cost',
      [
        image('img_gem', 'img/item/img_item_5', { w: 40, h: 40 }),
        label('lbl_costTip', '', { style: 'heading', size: 28 }),
      ],
      {
        y: -56,
        gap: 8,
      },
    ),
    button('btn_ok', '确定', { y: -150 }),
  ]);

  private readonly editBox = this.find('editBox', EditBox);
  /** Whether a request is pending. Taps are ignored until the service answers. */
  private isSendNet = false;
  private nextFunc: (() => void) | null = null;

  override onLoad(): void {
    this.bindBtn(this.find('btn_ok'), this.btn_ok_cb);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    const price = namePrice(this.gd);
    this.find('img_gem').active = price > 0;
    this.find('lbl_costTip', Label).text = price ? `x${price}` : '首次免费';
  }

  /** `next` is called once when the pop-up closes. */
  show(next: () => void): void {
    this.nextFunc = next;
  }

  private btn_ok_cb(): void {
    const { gd } = this;
    if (this.isSendNet) return;
    this.isSendNet = true;
    rename(gd, this.editBox.text, (renamed) => {
      // Cleared before the checks below, so that after a refusal the player can try again or close
      // the pop-up.
      this.isSendNet = false;
      // The answer can arrive after the view is gone, and then there is nothing left to update.
      if (!this.valid) return;
      if (!renamed.ok) return showFailure(this, renamed);
      this.showTip(enums.tipStr.setNameSuccess);
      this.leave();
    });
  }

  private btn_close_cb(): void {
    if (!this.isSendNet) this.leave();
  }

  private leave(): void {
    const next = this.nextFunc;
    // Emptied before the callback runs, so a second call of `leave` finds null and can't run it
    // twice.
    this.nextFunc = null;
    next?.();
    this.closeSelf();
  }
}
