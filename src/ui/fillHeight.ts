import { Component, Layout, ScrollView, type Node } from '../engine';

/** Between two lines at most, beyond their usual distance. */
const MAX_EXTRA_GAP = 64;

/**
 * A page whose lines leave room on a tall screen: one of them grows into it, and the rest lies between them and round
 * them. Where there is none, it rolls.
 */
export class FillHeight extends Component {
  /** The line that grows, up to this height. */
  grows = '';
  maxHeight = 0;

  private readonly scroll = this.node.getComponent(ScrollView)!;
  private readonly lines = this.scroll.content.getComponent(Layout)!;
  private readonly gap = this.lines.spacingY;
  private readonly pad = this.lines.top;
  private growing: Node | null = null;
  private minHeight = 0;

  override onLoad(): void {
    this.growing = this.scroll.content.getChildByName(this.grows);
    this.minHeight = this.growing?.height ?? 0;
  }

  override update(): void {
    this.refresh();
  }

  refresh(): void {
    const { scroll, lines, growing, gap, pad, minHeight, maxHeight } = this;
    const { content, view } = scroll;
    const between = new Set(content.children.filter((line) => line.active).map((line) => line.y)).size - 1;
    const grown = growing ? growing.height - minHeight : 0;
    const filled = content.height - lines.top - lines.bottom - between * lines.spacingY - grown;
    const room = Math.max(0, view.height - filled - 2 * pad - between * gap);
    const taken = growing ? Math.min(room, maxHeight - minHeight) : 0;
    const extraGap = Math.min((room - taken) / (between + 2), MAX_EXTRA_GAP);
    const margin = pad + (room - taken - extraGap * between) / 2;
    if (growing && Math.abs(taken - grown) > 0.5) growing.height = minHeight + taken;
    if (Math.abs(lines.spacingY - gap - extraGap) > 0.5) lines.set({ spacingY: gap + extraGap });
    if (Math.abs(lines.top - margin) > 0.5) lines.set({ top: margin, bottom: margin });
  }
}
