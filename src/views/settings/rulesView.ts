import type { NodeSpec } from '../../engine';
import { readingPopup, ReadingView } from '../start/readingView';
import type { rules } from './rules';

export const rulesPopup = (name: keyof typeof rules, title = '提示'): NodeSpec => readingPopup(name, title);

/** A pop-up that explains rules. `page` selects one of its texts. */
export abstract class RulesView extends ReadingView {
  protected abstract readonly pages: Readonly<Record<number, string>>;

  show(page = 0): void {
    this.showText(this.pages[page] ?? '');
  }
}
