import { instantiate, Layout, type Node, type NodeSpec } from '../engine';
import { node, type Place } from './basics';

/** One piece, or several side by side. */
export type Line = NodeSpec | readonly NodeSpec[];

const settle = (node: Node): void => {
  node.children.forEach(settle);
  node.getComponent(Layout)?.refresh();
};

/** Texts and rows have their size only once they exist. */
function sizeOf(spec: NodeSpec): { width: number; height: number } {
  const { width, height } = spec;
  if (width !== undefined && height !== undefined) return { width, height };
  const made = instantiate(spec);
  settle(made);
  return made;
}

/**
 * Places pieces line by line, downwards from `top`, around x = 0. An x or y that a piece has moves it from there.
 * Answers the placed pieces and where the last of them ends.
 */
export function stack(lines: readonly Line[], top = 0, gap = 20): { placed: NodeSpec[]; end: number } {
  const placed: NodeSpec[] = [];
  let y = top;
  for (const line of lines) {
    const pieces = (Array.isArray(line) ? line : [line]) as readonly NodeSpec[];
    const sizes = pieces.map(sizeOf);
    const tall = Math.max(0, ...sizes.map((s) => s.height));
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
  return { placed, end: lines.length ? y + gap : y };
}

/** Leaves room between two lines, for instance for the names below cells. */
export const space = (h: number): NodeSpec => node('n_space', { w: 0, h });

/** A group of lines, as high as they are. */
export function column(name: string, lines: readonly Line[], place: Place & { gap?: number } = {}): NodeSpec {
  const { gap, ...rest } = place;
  const { placed, end } = stack(lines, 0, gap);
  const middle = placed.map((piece) => ({ ...piece, y: (piece.y ?? 0) - end / 2 }));
  return node(name, { w: 0, h: -end, ...rest }, middle);
}
