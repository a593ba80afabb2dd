import { enums } from '../../configs';
import { EditBox, Label } from '../../engine';
import { button, field, image, label, popup, row } from '../../ui';
import { BaseView } from '../host/baseView';

const PRICE = 200;
/** Letters of a name. What can't be seen doesn't count. */
const LONGEST = 5;

/** A new name for the player: the first is free. */
export class layer_setName extends BaseView {
  static readonly prefab = popup({ name: 'layer_setName', w: 600, h: 500, title: '昵称修改' }, [
    label('lbl_prompt', '请输入新的昵称', { y: 96 }),
    field('editBox', '最多5个字', { y: 24, w: 440, max: 12 }),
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
  private isSendNet = false;
  private nextFunc: (() => void) | null = null;

  override onLoad(): void {
    this.bindBtn(this.find('btn_ok'), this.btn_ok_cb);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    this.find('img_gem').active = !this.isFree;
    this.find('lbl_costTip', Label).text = this.isFree ? '首次免费' : `x${PRICE}`;
  }

  /** Runs once, when the pop-up is done. */
  show(next: () => void): void {
    this.nextFunc = next;
  }

  private get isFree(): boolean {
    return this.gd.netData.setNameNum === 0;
  }

  private btn_ok_cb(): void {
    const { gd, isFree } = this;
    const { tipStr } = enums;
    if (this.isSendNet) return;
    if (!isFree && gd.netData.gem < PRICE) return this.showTip(tipStr.gemNotEnough);
    const name = this.editBox.text;
    const { length } = name.replace(/[\s\p{C}]/gu, '');
    if (!length) return this.showTip(tipStr.noString);
    if (length > LONGEST) return this.showTip(tipStr.limitStringFive);

    this.isSendNet = true;
    gd.VK_saveNickName(name, (answered, allowed) => {
      this.isSendNet = false;
      if (!this.valid) return;
      if (!answered) return this.showTip(tipStr.networkError);
      if (!allowed) return this.showTip(tipStr.errorNickName);
      if (!isFree) gd.costTopValue(PRICE, enums.topValueType.gem);
      gd.setPlayerName(name);
      this.showTip(tipStr.setNameSuccess);
      this.leave();
    });
  }

  private btn_close_cb(): void {
    if (!this.isSendNet) this.leave();
  }

  private leave(): void {
    const next = this.nextFunc;
    this.nextFunc = null;
    next?.();
    this.closeSelf();
  }
}
