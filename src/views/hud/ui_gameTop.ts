import { Label, viewport } from '../../engine';
import { HUD, label, node } from '../../ui';
import { BaseView } from '../host/baseView';

/**
 * The main HUD. So far it tells day and time; resources, windows, the side buttons and the controls of the battle are
 * still to come.
 */
export class ui_gameTop extends BaseView {
  static readonly prefab = node('ui_gameTop', {}, [label('lbl_dayStr', '', { style: 'title', top: HUD.top / 2 })]);

  private readonly lbl_dayStr = this.find('lbl_dayStr', Label);

  override onLoad(): void {
    this.on('onUpdateDayTime', this.showDay);
    this.showDay();
    const { mgr_game } = this.gd;
    const edges = [viewport.height / 2, -viewport.height / 2, viewport.width / 2] as const;
    mgr_game.setGameWindow(...edges);
    mgr_game.setGameViewWindow(...edges);
  }

  /** Nobody can play the tutorial yet, and the record of somebody within it is thrown away at the next launch. */
  override start(): void {
    if (this.gd.isNewGuide) this.gd.doneAllGuide();
  }

  private showDay(): void {
    const { curDay, isNight } = this.gd.mgr_game;
    this.lbl_dayStr.text = `第 ${curDay} 天 ${isNight ? '夜晚' : '白天'}`;
  }
}
