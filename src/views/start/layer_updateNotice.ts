import { Layout, ScrollView } from '../../engine';
import { fitPopup, list, node, popup, well } from '../../ui';
import { BaseView } from '../host/baseView';
import { showText } from './reading';

const WIDTH = 540;
/** Longer news are rolled. */
const HEIGHT = { least: 150, most: 610 };

/** News from the operator. */
export class layer_updateNotice extends BaseView {
  static readonly prefab = popup({ name: 'layer_updateNotice', h: 780, title: '更新公告' }, [
    node('n_body', {}, [
      well('n_well', { w: 600, h: HEIGHT.most }),
      list('n_scr', { w: 600, h: HEIGHT.most, content: 'lab_tip', gap: 8, pad: 18 }),
    ]),
  ]);

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
  }

  show(text: string): void {
    const content = this.find('lab_tip');
    showText(content, text, WIDTH);
    content.getComponent(Layout)!.refresh();
    const { node: window, view } = this.find('n_scr', ScrollView);
    const height = Math.min(Math.max(content.height, HEIGHT.least), HEIGHT.most);
    for (const part of [this.find('n_body'), this.find('n_well'), window, view]) part.height = height;
    window.y = height / 2;
    fitPopup(this.node, this.find('n_body'));
  }
}
