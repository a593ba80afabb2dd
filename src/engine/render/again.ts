import type { Node } from '../node';
import { Skeleton } from '../skeleton/skeleton';
import type { Pen } from './pen';
import { drawSkeleton } from './skeleton';

/**
 * Draws a figure and what it holds once more, over what the picture has by now; its shadow stays where it lies. With a
 * colour only its outline is filled, (x, y) beside it.
 */
export function drawAgain(node: Node, pen: Pen, alpha: number, color: number | null = null, x = 0, y = 0): void {
  pen.wash = color;
  walk(node, pen, alpha, x, y);
  pen.wash = null;
}

function walk(node: Node, pen: Pen, above: number, x: number, y: number): void {
  if (!node.active || !node.opacity) return;
  const alpha = (above * node.opacity) / 255;
  const visual = node._visual;
  if (visual) {
    pen.alpha = alpha;
    pen.place(node, x, y);
    if (visual instanceof Skeleton) drawSkeleton(visual, pen, false);
    else visual.draw(pen);
  }
  const { children } = node;
  for (let i = 0; i < children.length; i++) walk(children[i], pen, alpha, x, y);
}
