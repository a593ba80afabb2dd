import type { NodeSpec } from '../../engine';
import { list, popup, well } from '../../ui';
import { BaseView } from '../host/baseView';
import { showText } from '../start/reading';
import type { rules } from './rules';

const WIDTH = 540;

export const rulesPopup = (name: keyof typeof rules, title = '提示'): NodeSpec =>
  popup({ name, h: 660, title, mask: 'n_touchLimit' }, [
    well('n_bg', { w: 600, h: 490, y: -38 }),
    list('n_scr', { w: 600, h: 470, y: -38, content: 'n_ruler', gap: 12, pad: 20 }),
  ]);

/** Rules to read, page by page as their openers count them. */
export abstract class RulesView extends BaseView {
  protected abstract readonly pages: readonly string[];

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
  }

  show(page = 0): void {
    showText(this.find('n_ruler'), this.pages[page] ?? '', WIDTH);
  }
}
