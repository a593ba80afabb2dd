import { instantiate, Layout, type Node, type NodeSpec } from '../engine';
import { node, type LayoutProps } from './basics';
import { FillHeight } from './fillHeight';

/** A line that consists of one piece, or of several pieces side by side. */
export type LayoutLine = NodeSpec | readonly NodeSpec[];

/** Updates the layouts of a node and all its descendants immediately, innermost first. */
export const refreshLayout = (node: Node): void => {
  node.children.forEach(refreshLayout);
  node.getComponent(Layout)?.refresh();
  const fill = node.getComponent(FillHeight);
  if (!fill) return;
  fill.refresh();
  node.children.forEach(refreshLayout);
};

/** Returns the size of a piece. If the spec doesn't contain the size, the piece is created to measure it. */
function sizeOf(spec: NodeSpec): { width: number; height: number } {
  const { width, height } = spec;
  if (width !== undefined && height !== undefined) return { width, height };
  const made = instantiate(spec);
  refreshLayout(made);
  return made;
}

/**
 * Arranges lines in a column, centred on (0, middle). If a piece has its own x or y, these are added to its position.
 * Returns the arranged pieces and their total height.
 */
export function stack(lines: readonly LayoutLine[], gap = 20, middle = 0): { placed: NodeSpec[]; height: number } {
  const rows = lines.map((line) => {
    const pieces = (Array.isArray(line) ? line : [line]) as readonly NodeSpec[];
    const sizes = pieces.map(sizeOf);
    return { pieces, sizes, tall: Math.max(0, ...sizes.map((s) => s.height)) };
  });
  const height = rows.reduce((sum, { tall }) => sum + tall, gap * Math.max(0, rows.length - 1));
  const placed: NodeSpec[] = [];
  let y = middle + height / 2;
  for (const { pieces, sizes, tall } of rows) {
    let x = -(sizes.reduce((sum, s) => sum + s.width, 0) + gap * (pieces.length - 1)) / 2;
    pieces.forEach((piece, i) => {
      const { width, height } = sizes[i];
      const { anchorX = 0.5, anchorY = 0.5 } = piece;
      placed.push({
        ...piece,
        x: x + anchorX * width + (piece.x ?? 0),
        y: y - tall / 2 + (anchorY - 0.5) * height + (piece.y ?? 0),
      });
      x += width + gap;
    });
    y -= tall + gap;
  }
  return { placed, height };
}

/** Empty space between two lines, for example for the names below cells. */
export const spacer = (h: number): NodeSpec => node('n_space', { w: 0, h });

/** Creates a node with lines arranged in a column. */
export function column(
  name: string,
  lines: readonly LayoutLine[],
  layout: LayoutProps & { gap?: number } = {},
): NodeSpec {
  const { gap, ...rest } = layout;
  const { placed, height } = stack(lines, gap);
  return node(name, { w: 0, h: height, ...rest }, placed);
}
