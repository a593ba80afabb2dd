import { list, popup, well } from '../../ui';
import { BaseView } from '../host/baseView';
import { showText } from './reading';

const WIDTH = 540;

/** News from the operator. */
export class layer_updateNotice extends BaseView {
  static readonly prefab = popup({ name: 'layer_updateNotice', h: 780, title: '更新公告' }, [
    well('n_well', { w: 600, h: 610, y: -38 }),
    list('n_scr', { w: 600, h: 590, y: -38, content: 'lab_tip', gap: 8, pad: 18 }),
  ]);

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
  }

  initShow(text: string): void {
    showText(this.find('lab_tip'), text, WIDTH);
  }
}
