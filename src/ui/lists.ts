import { component, Layout, ScrollView, type NodeSpec } from '../engine';
import { node, type LayoutProps } from './basics';
import { CELL } from './cells';
import { FillHeight } from './fillHeight';

export interface ListOptions extends LayoutProps {
  w: number;
  /** Name of the node that the rows go into, and of the window that cuts them. */
  content?: string;
  view?: string;
  /** Cells side by side; one row below the other without it. */
  columns?: number;
  /** Width of such a cell. */
  cell?: number;
  gap?: number;
  /** Between rows of cells. */
  gapY?: number;
  /** Space before the first row and after the last. */
  pad?: number;
  /** Rolls sideways. */
  horizontal?: boolean;
  /** Width of a card in a row that is turned card by card: it never stops half-way between two. */
  cardWidth?: number;
  /** Its lines share the height of a tall screen; `stretched` names one that grows, up to `maxHeight`. */
  fillHeight?: true | { stretched: string; maxHeight: number };
}

/**
 * A list that scrolls. Its height is `h`, or follows from `top` and `bottom`. Rows that are added to the content are placed
 * by its layout; those of a list without columns stand at x = 0, its middle.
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
  // All three are anchored at the list's start, so that the content's position says how far it has scrolled.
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
