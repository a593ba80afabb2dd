import { component, Layout, ScrollView, type NodeSpec } from '../engine';
import { node, type LayoutProps } from './basics';
import { CELL } from './cells';
import { FillHeight } from './fillHeight';

export interface ListOptions extends LayoutProps {
  w: number;
  /** Names of the node that holds the rows, and of the node that clips them. */
  content?: string;
  view?: string;
  /**
   * Number of columns, for a grid of cells. By default, the list has a single column of rows, each as wide as its
   * content.
   */
  columns?: number;
  /** Width of a cell in a list with columns. */
  cell?: number;
  gap?: number;
  /** Vertical gap between cells. By default, the same as `gap`. */
  gapY?: number;
  /** Padding at both ends of the list. */
  pad?: number;
  horizontal?: boolean;
  /** Width of a card. If set, the list scrolls from card to card and never stops between two. */
  cardWidth?: number;
  /**
   * Distributes the lines over the height of a tall screen. `stretched` is the name of a line that may grow up to
   * `maxHeight`.
   */
  fillHeight?: true | { stretched: string; maxHeight: number };
}

/**
 * A scrolling list. Its height is `h`, or is determined by `top` and `bottom`. Rows that code adds to the content are
 * arranged automatically. Without columns, rows are centred at x = 0.
 */
export function list(name: string, options: ListOptions, rows: readonly NodeSpec[] = []): NodeSpec {
  const {
    w,
    content = 'n_content',
    view = 'n_view',
    columns = 0,
    cell = CELL,
    gap = 12,
    pad = 12,
    horizontal,
    cardWidth = 0,
    fillHeight,
    ...rest
  } = options;
  const { gapY = gap, h = 0, y = 0, children = [], ...layout } = rest;
  const margin = (w - columns * cell - (columns - 1) * gap) / 2;
  const arrangement = horizontal
    ? component(Layout, { type: 'row', spacingX: gap, left: pad, right: pad })
    : columns
      ? component(Layout, {
          type: 'grid',
          spacingX: gap,
          spacingY: gapY,
          top: pad,
          bottom: pad,
          left: margin,
          right: margin,
        })
      : component(Layout, { type: 'column', spacingY: gap, top: pad, bottom: pad });
  // All three nodes are anchored at the start of the list, so that the content's position equals the scroll offset.
  const start = horizontal ? { anchorX: 0, anchorY: 0.5 } : { anchorX: 0.5, anchorY: 1 };
  const inner = node(content, { w, h, ...start }, rows, [arrangement]);
  const { top, bottom } = layout;
  const window = node(view, { w, h, top, bottom, ...start }, [inner]);
  const at = horizontal ? { x: (layout.x ?? 0) - w / 2, y } : { y: y + h / 2 };
  return node(
    name,
    { w, h, ...layout, ...start, ...at, children },
    [window],
    [
      component(ScrollView, { horizontal: !!horizontal, step: cardWidth && cardWidth + gap }),
      ...(fillHeight ? [component(FillHeight, fillHeight === true ? {} : fillHeight)] : []),
    ],
  );
}
