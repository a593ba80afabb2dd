import { list, popup, well } from '../../ui';
import { BaseView } from '../host/baseView';
import { rules } from '../settings/rules';
import { showText } from '../start/reading';

const WIDTH = 540;

/** The rules of the battle pass (page 0) and the four small ones. */
export class ui_passCheckHelp extends BaseView {
  static readonly prefab = popup({ name: 'ui_passCheckHelp', h: 660, title: '通行证规则' }, [
    well('n_bg', { w: 600, h: 490, y: -38 }),
    list('n_scr', { w: 600, h: 470, y: -38, content: 'n_ruler', gap: 12, pad: 20 }),
  ]);

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
  }

  show(page = 0): void {
    showText(this.find('n_ruler'), rules.ui_passCheckHelp[page] ?? '', WIDTH);
  }
}
