import { list, popup, well } from '../../ui';
import { BaseView } from '../host/baseView';
import { paragraphs } from '../start/reading';
import { rules } from './rules';

/** How the chain of daily gifts works. */
export class layer_activeHelp extends BaseView {
  static readonly prefab = popup({ name: 'layer_activeHelp', h: 560, title: '提示' }, [
    well('n_bg', { w: 600, h: 390, y: -38 }),
    list('n_scr', { w: 600, h: 370, y: -38, gap: 12, pad: 20 }, paragraphs(rules.layer_activeHelp[0], 540)),
  ]);

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
  }
}
