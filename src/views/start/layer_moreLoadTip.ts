import { enums } from '../../configs';
import { Label } from '../../engine';
import { button, label, popup, roundButton } from '../../ui';
import { BaseView } from '../host/baseView';

const OTHER_DEVICE_TIP = '可能已在其他设备登录，会继续较新的进度';

/** Explains why the game can't continue. The player can only quit. */
export class layer_moreLoadTip extends BaseView {
  static readonly prefab = popup({ name: 'layer_moreLoadTip', w: 600, h: 520, title: '提示', close: null }, [
    roundButton('n_symbol', 'info', { y: 84, w: 80, h: 80 }),
    label('lbl_tip', '', { style: 'heading', size: 30, lineHeight: 46, y: -24, w: 520, h: 110 }),
    label('lbl_why', '', { style: 'note', y: -86, w: 520 }),
    button('btn_ok', '确定', { y: -166 }),
  ]);

  private readonly lbl_tip = this.find('lbl_tip', Label);

  override onLoad(): void {
    this.bindBtn(this.find('btn_ok'), () => this.gd.ad.channel.quitGame());
  }

  show(text: string): void {
    this.lbl_tip.text = text;
    // The service gives no reason. This text explains what happens to the player's progress.
    if (text === enums.banTip.unusualTip) this.find('lbl_why', Label).text = OTHER_DEVICE_TIP;
  }
}
