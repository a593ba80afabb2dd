/*
 * Fills a pop-up with the text for a warning and keeps the caller's optional callback, which the
 * OK button runs before it closes the pop-up.
 */
import { enums, type EnumValue } from '../../configs';
import { Label } from '../../engine';
import { button, COLOR, label, popup, roundButton } from '../../ui';
import { BaseView } from '../host/baseView';
import { rules } from '../settings/rules';

/** Shows a warning, for example before a valuable trait is lost. `next` is called only if the player taps "OK". */
export class layer_normalTip extends BaseView {
  static readonly prefab = popup(
    { name: 'layer_normalTip', w: 600, h: 520, title: '提示', dimmerName: 'n_touchLimit' },
    [
      roundButton('n_symbol', 'info', { y: 86, w: 80, h: 80 }),
      label('n_ruler', '', { style: 'paragraph', size: 28, y: -22, w: 470, h: 130, color: COLOR.strong }),
      button('btn_ok', '确定', { y: -166 }),
    ],
  );

  private readonly n_ruler = this.find('n_ruler', Label);
  private nextFunc: (() => void) | null = null;

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
    this.bindBtn(this.find('btn_ok'), this.btn_ok_cb);
  }

  show(warning: EnumValue<'warning'> = enums.warning.goodTraits, next?: () => void): void {
    this.n_ruler.text = rules.layer_normalTip[warning];
    // A call without `next` clears the callback of an earlier call, so OK then only closes the
    // pop-up.
    this.nextFunc = next ?? null;
  }

  private btn_ok_cb(): void {
    // The callback is cleared before it runs, so a second tap on OK can't run it twice.
    const next = this.nextFunc;
    this.nextFunc = null;
    next?.();
    this.closeSelf();
  }
}
