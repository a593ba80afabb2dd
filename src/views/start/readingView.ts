/*
 * Builds a pop-up with a scrollable text and, once the text is laid out, sets its height to match
 * within fixed limits.
 */
import { Layout, ScrollView, type NodeSpec } from '../../engine';
import { fitPopup, list, node, popup, well } from '../../ui';
import { BaseView } from '../host/baseView';
import { showFormattedText } from './formattedText';

const PAGE = { w: 600, text: 540 };
/** Minimum and maximum height of the text area. Longer texts scroll. */
const HEIGHT = { min: 150, max: 660 };

export const readingPopup = (name: string, title: string): NodeSpec =>
  popup({ name, h: 780, title }, [
    node('n_body', {}, [
      well('n_well', { w: PAGE.w, h: HEIGHT.max }),
      list('n_scr', { w: PAGE.w, h: HEIGHT.max, content: 'n_text', gap: 12, pad: 20 }),
    ]),
  ]);

/** A pop-up that adapts to the height of its text. */
export abstract class ReadingView extends BaseView {
  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
  }

  protected showText(text: string): void {
    const content = this.find('n_text');
    showFormattedText(content, text, PAGE.text);
    // The layout must be refreshed before `content.height` is read below, or the height might not
    // yet reflect the new text.
    content.getComponent(Layout)!.refresh();
    const { node: window, view } = this.find('n_scr', ScrollView);
    // A text 100 high gets the minimum of 150, one of 400 keeps its height, and one of 900 gets
    // 660 and scrolls.
    const height = Math.min(Math.max(content.height, HEIGHT.min), HEIGHT.max);
    for (const part of [this.find('n_body'), this.find('n_well'), window, view]) part.height = height;
    window.y = height / 2;
    fitPopup(this.node, this.find('n_body'));
  }
}
