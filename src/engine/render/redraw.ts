import type { Node } from '../node';
import { Skeleton } from '../skeleton/skeleton';
import type { Batcher } from './batcher';
import { drawSkeleton } from './skeleton';

/**
 * Redraws a figure and the objects it holds, on top of the current frame and without the shadow. If `color` is set,
 * only draws the silhouette in this colour, offset by (x, y).
 */
export function redraw(node: Node, batcher: Batcher, alpha: number, color: number | null = null, x = 0, y = 0): void {
  batcher.solidColor = color;
  walk(node, batcher, alpha, x, y);
  batcher.solidColor = null;
}

function walk(node: Node, batcher: Batcher, parentAlpha: number, x: number, y: number): void {
  if (!node.active || !node.opacity) return;
  const alpha = (parentAlpha * node.opacity) / 255;
  const visual = node._visual;
  if (visual) {
    batcher.alpha = alpha;
    batcher.setTransform(node, x, y);
    if (visual instanceof Skeleton) drawSkeleton(visual, batcher, false);
    else visual.draw(batcher);
  }
  const { children } = node;
  for (let i = 0; i < children.length; i++) walk(children[i], batcher, alpha, x, y);
}
