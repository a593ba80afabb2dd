import { Label } from '../../engine';
import { toast } from '../../ui';
import { BaseView } from './baseView';

/** One line for a moment. */
export class ui_tip extends BaseView {
  static readonly prefab = toast('ui_tip', 'lbl_content');

  private readonly lbl_content = this.find('lbl_content', Label);

  show(text: string): void {
    this.lbl_content.text = text;
    this.scheduleOnce(() => this.closeSelf(), 1.8);
  }
}
