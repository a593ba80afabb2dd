import { list, popup, well } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { rules } from '../../settings/rules';
import { showText } from '../../start/reading';

const WIDTH = 540;

/** How the lab works (page 1), and what its levels are for (2). */
export class layer_instituteInfo extends BaseView {
  static readonly prefab = popup({ name: 'layer_instituteInfo', h: 660, title: '提示' }, [
    well('n_bg', { w: 600, h: 490, y: -38 }),
    list('n_scr', { w: 600, h: 470, y: -38, content: 'n_text', gap: 12, pad: 20 }),
  ]);

  private page = 1;

  show(page: number): void {
    this.page = page;
  }

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
  }

  override start(): void {
    showText(this.find('n_text'), rules.layer_instituteInfo[this.page - 1] ?? '', WIDTH);
  }
}
