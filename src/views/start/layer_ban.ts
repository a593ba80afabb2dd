import { settings } from '../../configs';
import { Label } from '../../engine';
import { button, COLOR, image, label, popup } from '../../ui';
import { BaseView } from '../host/baseView';

/** Shown if the account is banned. The player can only quit. */
export class layer_ban extends BaseView {
  static readonly prefab = popup({ name: 'layer_ban', w: 600, h: 560, title: '账号已封禁', close: null }, [
    image('img_lock', 'lock', { y: 96, w: 96, h: 96, color: COLOR.bad }),
    label('lbl_tip', '请联络客服', { style: 'heading', size: 34, y: 4 }),
    label('lbl_service', settings.customerService, { y: -42, w: 520 }),
    label('lbl_uuid', 'uuid:', { y: -88, font: 'text', color: COLOR.soft }),
    // Despite its name, this button quits the game.
    button('btn_kefu', '退出', { y: -186, tone: 'red' }),
  ]);

  private readonly lbl_uuid = this.find('lbl_uuid', Label);

  override onLoad(): void {
    this.bindBtn(this.find('btn_kefu'), () => this.gd.ad.channel.quitGame());
  }

  override start(): void {
    // Stop all saving.
    this.gd.isBanGame();
    this.lbl_uuid.text = `uid:${this.gd.ad.channel.userId}`;
  }
}
