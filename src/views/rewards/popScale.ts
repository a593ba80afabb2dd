import { stopTweens, tween, type Node } from '../../engine';

/** Something has changed or was won: its node swells by a factor for a moment. `scale` is its usual one. */
export function popScale(node: Node, factor: number, scale = 1, delay = 0): void {
  stopTweens(node);
  node.scale = scale;
  tween(node)
    .delay(delay)
    .to(0.07, { scale: scale * factor })
    .to(0.14, { scale })
    .start();
}
