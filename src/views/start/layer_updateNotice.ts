/*
 * Passes the text to the inherited `showText`, which formats it and sets the height.
 */
import { readingPopup, ReadingView } from './readingView';

/** Shows news from the operator. */
export class layer_updateNotice extends ReadingView {
  static readonly prefab = readingPopup('layer_updateNotice', '更新公告');

  show(text: string): void {
    this.showText(text);
  }
}
