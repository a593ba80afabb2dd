/*
 * Pauses the game while it asks whether to quit, and resumes it only if the player cancels.
 */
import { button, label, popup } from '../../ui';
import { BaseView } from '../host/baseView';

export class layer_quitGame extends BaseView {
  static readonly prefab = popup({ name: 'layer_quitGame', w: 580, h: 400, title: '提示', close: null }, [
    label('lbl_content', '是否退出游戏', { style: 'heading', size: 34, y: 24 }),
    button('btn_no', '取消', { x: -128, y: -102, tone: 'blue' }),
    button('btn_yes', '确定', { x: 128, y: -102, tone: 'red' }),
  ]);

  override onLoad(): void {
    this.gd.mgr_game.pauseGame();
    this.bindBtn(this.find('btn_yes'), () => this.gd.ad.channel.quitGame());
    this.bindBtn(this.find('btn_no'), this.btn_no_cb);
  }

  private btn_no_cb(): void {
    // This balances the pause in `onLoad`. Without it, the game would stay paused after the pop-up
    // has closed.
    this.gd.mgr_game.resumeGame();
    this.closeSelf();
  }
}
