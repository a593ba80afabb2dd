import type { GD } from '../../center/GD';
import type { Node } from '../../engine';
import { Edges } from '../../ui';

function moveDown(node: Node, by: number): void {
  const edges = node.getComponent(Edges);
  // What reaches down to the lower edge gets shorter; a band along the upper edge gets higher, and backgrounds stay.
  if (edges?.top) edges.top += by;
  else if (edges?.top === 0 && edges.bottom === null) node.height += by;
  for (const child of node.children) moveDown(child, by);
}

/** Where the phone's status bar lies over the game, all that hangs from the upper edge moves down. Before it is shown. */
export function avoidNotch(gd: GD, node: Node): void {
  if (gd.ad.isStatusBar()) moveDown(node, gd.defines.liuHaiPosY);
}
