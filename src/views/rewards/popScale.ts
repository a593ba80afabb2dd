import { stopTweens, tween, type Node } from '../../engine';

/** Briefly enlarges a node by `factor` to draw attention to a change or a reward. `scale` is its normal scale. */
export function popScale(node: Node, factor: number, scale = 1, delay = 0): void {
  stopTweens(node);
  node.scale = scale;
  tween(node)
    .delay(delay)
    .to(0.07, { scale: scale * factor })
    .to(0.14, { scale })
    .start();
}
