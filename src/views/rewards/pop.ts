import { stopTweens, tween, type Node } from '../../engine';

/** Something has grown: it swells for a moment. `scale` is its usual one. */
export function popScale(node: Node, by: number, scale = 1, after = 0): void {
  stopTweens(node);
  node.scale = scale;
  tween(node)
    .delay(after)
    .to(0.07, { scale: scale * by })
    .to(0.14, { scale })
    .start();
}
