/*
 * Wraps the shared check-in panel in a popup and fills it for `keyDraw` on start. Closing emits
 * `upDateOpenBoxSignStatus` before the popup closes, for views that show the check-in status.
 */
import { popup } from '../../ui';
import { BaseView } from '../host/baseView';
import { EventSign, eventSign } from './eventSign';

/** The key draw's days. */
export class layer_openBoxTwoSign extends BaseView {
  static readonly prefab = popup({ name: 'layer_openBoxTwoSign', w: 712, title: '签到' }, [eventSign('n_sign', 680)]);

  override onLoad(): void {
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    this.find('n_sign', EventSign).show('keyDraw');
  }

  private btn_close_cb(): void {
    this.emit('upDateOpenBoxSignStatus');
    this.closeSelf();
  }
}
