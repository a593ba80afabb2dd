import { list, popup, well } from '../../ui';
import { BaseView } from '../host/baseView';
import { showText } from '../start/reading';
import { rules } from './rules';

const WIDTH = 540;

/** The rules of one mode. */
export class layer_normalRuler extends BaseView {
  static readonly prefab = popup({ name: 'layer_normalRuler', h: 660, title: '提示', mask: 'n_touchLimit' }, [
    well('n_bg', { w: 600, h: 490, y: -38 }),
    list('n_scr', { w: 600, h: 470, y: -38, content: 'n_ruler', gap: 12, pad: 20 }),
  ]);

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
  }

  show(index = 0): void {
    showText(this.find('n_ruler'), rules.layer_normalRuler[index] ?? '', WIDTH);
  }
}
