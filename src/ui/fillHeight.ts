import { Component, Layout, ScrollView, type Node } from '../engine';

/** Maximum height that is added to the gap between two lines. */
const MAX_EXTRA_GAP = 64;

/**
 * Distributes the lines of a page over the height of a tall screen. One line may grow, and the remaining space is added
 * to the gaps. On a short screen, the page scrolls instead.
 */
export class FillHeight extends Component {
  /** Name of the line that may grow, up to `maxHeight`. */
  stretched = '';
  maxHeight = 0;

  private readonly scroll = this.node.getComponent(ScrollView)!;
  private readonly layout = this.scroll.content.getComponent(Layout)!;
  private readonly gap = this.layout.spacingY;
  private readonly pad = this.layout.top;
  private stretchedLine: Node | null = null;
  private minHeight = 0;

  override onLoad(): void {
    this.stretchedLine = this.scroll.content.getChildByName(this.stretched);
    this.minHeight = this.stretchedLine?.height ?? 0;
  }

  override update(): void {
    this.refresh();
  }

  refresh(): void {
    const { scroll, layout, stretchedLine, gap, pad, minHeight, maxHeight } = this;
    const { content, view } = scroll;
    const gapCount = new Set(content.children.filter((line) => line.active).map((line) => line.y)).size - 1;
    const grown = stretchedLine ? stretchedLine.height - minHeight : 0;
    const filled = content.height - layout.top - layout.bottom - gapCount * layout.spacingY - grown;
    const room = Math.max(0, view.height - filled - 2 * pad - gapCount * gap);
    const growth = stretchedLine ? Math.min(room, maxHeight - minHeight) : 0;
    const extraGap = Math.min((room - growth) / (gapCount + 2), MAX_EXTRA_GAP);
    const margin = pad + (room - growth - extraGap * gapCount) / 2;
    if (stretchedLine && Math.abs(growth - grown) > 0.5) stretchedLine.height = minHeight + growth;
    if (Math.abs(layout.spacingY - gap - extraGap) > 0.5) layout.set({ spacingY: gap + extraGap });
    if (Math.abs(layout.top - margin) > 0.5) layout.set({ top: margin, bottom: margin });
  }
}
