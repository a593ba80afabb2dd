import { hidePlayerGroupButton } from '../../../center/actions/profile';
import { button, image, label, popup } from '../../../ui';
import { BaseView } from '../../host/baseView';

/** Invites the player to a chat group outside the game. Currently, no button opens this pop-up. */
export class layer_playerGroup extends BaseView {
  static readonly prefab = popup({ name: 'layer_playerGroup', w: 560, title: '玩家群' }, [
    image('img_symbol', 'chat', { w: 120, h: 120 }),
    label('lbl_desc', '加入玩家群，和其他幸存者交流', { w: 480 }),
    button('btn_hide', '隐藏入口图标', { tone: 'blue', w: 260 }),
  ]);

  override onLoad(): void {
    this.bindBtn(this.find('btn_close'), this.closeSelf);
    this.bindBtn(this.find('btn_hide'), this.btn_hide_cb);
  }

  /**
   * `mode` 1 omits the text and the button that hides the entry icon. They are also omitted if the icon is already
   * hidden.
   */
  show(mode = 0): void {
    if (mode !== 1 && !this.gd.netData.isHidePlayerGroup) return;
    this.find('lbl_desc').opacity = 0;
    this.find('btn_hide').destroy();
  }

  private btn_hide_cb(): void {
    const { gd } = this;
    hidePlayerGroupButton(gd);
    this.closeSelf();
  }
}
