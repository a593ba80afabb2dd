import { copyNode } from '../prefab';
import type { Node } from '../node';
import { ScrollView, SNAP_TIME } from './scroll-view';

const DIM_OPACITY = 100;

/**
 * Shows one of several pages that lie side by side. Emits "pageturned" on its node after a swipe has changed the page.
 */
export class PageView extends ScrollView {
  override horizontal = true;
  /** Contains a dot, which is copied for each page. */
  indicator: Node | null = null;
  private pageIndex = 0;

  get pages(): readonly Node[] {
    return this.content.children;
  }
  get page(): number {
    return this.pageIndex;
  }

  addPage(page: Node): void {
    this.content.addChild(page);
    this.arrange();
  }

  removeAllPages(): void {
    this.content.destroyAllChildren();
    this.pageIndex = 0;
    this.arrange();
  }

  showPage(page: number, seconds = SNAP_TIME): void {
    this.pageIndex = Math.min(Math.max(page, 0), Math.max(0, this.pages.length - 1));
    this.scrollTo(this.pageIndex * this.view.width, seconds);
    this.showDots();
  }

  override onLoad(): void {
    this.arrange();
  }

  private arrange(): void {
    const { content, view, pages } = this;
    const width = view.width;
    content.setSize(Math.max(1, pages.length) * width, view.height);
    this.offset = this.pageIndex * width;
    const left = -content.anchorX * content.width;
    pages.forEach(
      (page, i) => (page.x = left + (i + page.anchorX) * width + (0.5 - page.anchorX) * (width - page.width)),
    );
    this.showDots();
  }

  private showDots(): void {
    const dots = this.indicator;
    if (!dots?.children.length) return;
    const count = this.pages.length;
    const step = dots.children[0].width * 1.8;
    while (dots.children.length < count) dots.addChild(copyNode(dots.children[0]));
    dots.children.forEach((dot, i) => {
      dot.active = i < count && count > 1;
      dot.x = (i - (count - 1) / 2) * step;
      dot.opacity = i === this.pageIndex ? 255 : DIM_OPACITY;
    });
  }

  /**
   * Returns false, so that the mouse wheel scrolls the outer list. Otherwise, the wheel could stop the view between two
   * pages.
   */
  override onWheel(): boolean {
    return false;
  }

  override onRelease(): void {
    const wasHeld = this.isHeld;
    super.onRelease();
    if (!wasHeld) return;
    const before = this.pageIndex;
    const { width } = this.view;
    this.showPage(this.snapTarget(before * width, width) / width);
    if (this.pageIndex !== before) this.node.emit('pageturned', this);
  }
}
